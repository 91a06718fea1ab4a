/*
 * Lets figures of the turn battle take requests, blows, pauses and bullets, and looks at the
 * action set, the numbers shown and the bullets that follow. The constructor fills the shared
 * tables, and Figure builds a figure that already stands idle. A request is only noted when made
 * and takes effect in a later frame, so tests ask, call Step and then look. Manager and the tables
 * are shared between tests, which is why Dispose cleans up. Sixty steps make one second.
 */
using GwSystem.GwMotora;
using Qov.Tests.Battle;
using Qov.Tests.Screens;
using static Qov.AttackReactionType;

namespace Qov.dtbattle.Tests;

/// <summary>Figures of the turn battle do what they are asked for, with the game's own sets.</summary>
public sealed class ActingTests : ScreenTest
{
    /// <summary>When a number appeared, and which.</summary>
    sealed class Numbers : IBattlePresentation
    {
        public readonly List<(double Time, long Damage)> Shown = [];

        void IBattlePresentation.PushEvent(BattleUIEventType type, EventMessageData data)
        {
            // The cast holds only for this type of event; others are passed over.
            if (type == BattleUIEventType.ShowDamage)
                Shown.Add((Clock.Time, ((ShownDamage)data).Damage));
        }
    }

    static CharacterProxyManager Manager => CharacterProxyManager.Instance;

    public ActingTests()
    {
        ActionText.Use();
        // The mode is shared by all battles, so Dispose sets it back to Battle.
        StatueActionResourceManager.Instance.SetResourceLoadMode(BattleType.DTBattle);
        ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_NORMAL, GameTables.Table<ReactionTable>("reaction_table_normal"));
        ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_MINI, GameTables.Table<ReactionTable>("reaction_table_mini"));
        ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW,
            GameTables.Table<ReactionTable>("reaction_table_mini_no_blow"));
        // The model's id picks the table of reactions: the same blow can end differently for
        // "plain", "small" and "heavy".
        ModelTable.Use(new()
        {
            param = [Model("plain", default), Model("small", DamageRactionTableType.DMG_REACT_TYPE_MINI),
            Model("heavy", DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW)]
        });
    }

    public override void Dispose()
    {
        Manager.Clean();
        StatueActionResourceManager.Instance.SetResourceLoadMode(BattleType.Battle);
        base.Dispose();
    }

    static ModelTable.Param Model(string id, DamageRactionTableType build) => new() { modelId = id, damageReactionTableType = build };

    /// <summary>
    /// Makes a figure with the components its actions need and ties object and proxy together by
    /// one handle. The model is added under that handle before the proxy is created for it.
    /// </summary>
    static CharacterProxy Figure(string model = "plain", CharacterAttribute attribute = CharacterAttribute.Default)
    {
        var item = new SceneObject(model);
        item.Add<AnimatorController>();
        item.Add<StateMachine>();
        item.Add<QovMotionFrameEventController>();
        var handle = TeamManager.CreateHandle();
        Manager.AddModel(handle, item.Add<CharacterObject>());
        var proxy = Manager.CreateCharacterProxy(handle, attribute, model);
        proxy.Init(new StatueInfo());
        // The figure starts idle, and the two steps let this take effect, so that a test's own
        // request is the next one.
        proxy.RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, [handle]);
        Step(2);
        return proxy;
    }

    static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            Game.Step();
    }

    static HashString Set(string name) => HashString.Create(name);

    /// <summary>
    /// A number after the colon is the priority, otherwise it is 0. Eight wishes are kept for a
    /// frame, so a ninth is lost even with priority 5. In the last case the unknown set wins as the
    /// later of two equals, and since it can't be played the figure stays idle; GET_UP doesn't step
    /// in.
    /// </summary>
    [Theory]
    [InlineData("DAMAGE_S GET_UP", "GET_UP")] // of equal ones the last
    [InlineData("DAMAGE_S:1 GET_UP", "DAMAGE_S")]
    [InlineData("GET_UP GET_UP GET_UP GET_UP GET_UP GET_UP GET_UP GET_UP DAMAGE_S:5", "GET_UP")] // the ninth isn't heard
    [InlineData("GET_UP NOBODY_KNOWS_IT", "IDLE")]
    public void TheMostUrgentWishIsGranted(string wishes, string granted)
    {
        var figure = Figure();
        foreach (string[] wish in wishes.Split(' ').Select(static wish => wish.Split(':')))
            figure.RequestChangeActionSet(Set(wish[0]), 0, default, [], priority: wish.Length > 1 ? int.Parse(wish[1]) : 0);
        Step(1);
        Assert.Equal(Set(granted), figure.CurrentActionSetId);
    }

    /// <summary>
    /// A heavy blow throws only the small build, while the heavy build just staggers even when the
    /// blow would throw others. For a Stand figure a big blow means vanishing, but a small one is
    /// taken as usual.
    /// </summary>
    [Theory]
    [InlineData("plain", DamageSmall, "DAMAGE_S")]
    [InlineData("plain", DamageHeavy, "DAMAGE_HVY")]
    [InlineData("small", DamageHeavy, "DAMAGE_BLOW")] // blown away sooner
    [InlineData("heavy", DamageBlow, "DAMAGE_HVY")] // never
    [InlineData("plain", DamageBig, "DAMAGE_VANISH", CharacterAttribute.Stand)] // who fights beside a statue is gone
    [InlineData("plain", DamageSmall, "DAMAGE_S", CharacterAttribute.Stand)]
    public void ABlowIsTakenAsTheBuildAllows(string model, AttackReactionType blow, string set,
        CharacterAttribute attribute = CharacterAttribute.Default)
    {
        var figure = Figure(model, attribute);
        figure.StartPlayDamage(blow);
        Step(1);
        Assert.Equal(Set(set), figure.CurrentActionSetId);
    }

    [Fact]
    public void WhoFallsHearsNothingElseUntilSomebodyRevivesHim()
    {
        var figure = Figure();
        figure.StartPlayDead(DIE_DOWN);
        Step(1);
        // Even a priority of 99 is ignored once the figure is down. After OnResurection the same
        // wish is granted with priority 0.
        figure.RequestChangeActionSet(Set("GET_UP"), 0, default, [], priority: 99);
        Step(1);
        Assert.Equal(Set("DIE_DOWN"), figure.CurrentActionSetId);
        figure.OnResurection();
        figure.RequestChangeActionSet(Set("GET_UP"), 0, default, []);
        Step(1);
        Assert.Equal(Set("GET_UP"), figure.CurrentActionSetId);
    }

    /// <summary>Two reasons overlap: what its clip brings goes on when both are gone.</summary>
    [Fact]
    public void OnlyTheLastReasonEndsAPause()
    {
        var figure = Figure();
        var keys = figure.GetCharacterObject()!.Get<QovMotionFrameEventController>()!.FrameEventPlayer;
        figure.SetSpSkillPause(true);
        figure.SetBeginTimeStopPause(true);
        // One reason is taken back while the other still holds. With a single flag for both, the
        // keys would run on here.
        figure.SetBeginTimeStopPause(false);
        Assert.True(keys.Paused);
        Assert.True(figure.IsPause(pauseCheck: true));
        figure.SetSpSkillPause(false);
        Assert.False(keys.Paused);
        Assert.False(figure.IsPause(pauseCheck: true));
    }

    /// <summary>One attack strikes four times, but its damage was split in three: the fourth blow is felt without a number.</summary>
    [Fact]
    public void BlowsAreFeltInTheirTime()
    {
        var (striker, struck) = (Figure(), Figure());
        var numbers = new Numbers();
        var battle = new BattleManager(TurnWorld.Quest(1), numbers);
        // The total of 1001 is split by 30, 30 and 40 percent: 300, 300, and the last part takes
        // what rounding left over, 401.
        List<SkillResultInfo> results = [new() { sourceHandle = striker.Handle, targetHandle = struck.Handle, hpDamageTotal = 1001 }];
        striker.RequestChangeActionSet(Set("SKILL_01"), 0, default, [struck.Handle], skillManageId: 1);
        // The attack must be running before its skill begins, so the request gets its frame first.
        Step(1);
        striker.BeginSkill(battle, results, [struck.Handle]);
        striker.SetSkillDamageDivideRate([30, 30, 40], isCreateCharacterSkill: false);
        double begin = Clock.Time;
        // Four blows 0.2 s apart fall at 0, 0.2, 0.4 and 0.6 s, so the 38 steps below take in the
        // last one.
        striker.OnAttackHitEvent(new()
        {
            handle = striker.Handle, hitHandle = striker.Handle, hitCount = 4, hitIntervalSec = 0.2f, reactionType = DamageSmall,
        });
        Step(38); // 0.63 s
        Assert.Equal([300, 300, 401], numbers.Shown.Select(static shown => shown.Damage));
        // Each number may come about two frames late, but not early.
        Assert.All(numbers.Shown, (shown, i) => Assert.InRange(shown.Time - begin - i * 0.2, -0.001, 0.035));
        Assert.Equal(Set("DAMAGE_S"), struck.CurrentActionSetId);
        // The fourth blow at 0.6 s started the reaction anew. Had it gone unfelt, the clip would
        // be playing since 0.4 s, for more than 0.2 s.
        Assert.True(struck.GetCharacterObject()!.Get<AnimatorController>()!.Current!.playedSec < 0.1f);
    }

    /// <summary>He would stand among the enemies for turns.</summary>
    [Fact]
    public void WhomASkillHasCalledLeavesThoughItWasAnswered()
    {
        var (striker, called, struck) = (Figure(), Figure(), Figure());
        // The striker's result says that the blow was answered with a counter; the called figure
        // acts on the striker's behalf.
        striker.CurrentSkillResult = [new() { targetHandle = struck.Handle, damageAttribute = DTDamageAttribute.CounterRevenge }];
        called.SetCreateCharacterSkill(striker, default, default);
        called.RequestChangeActionSet(Set("SKILL_01"), 0, default, [struck.Handle]);
        Step(1);
        called.OnAttackHitEvent(new() { handle = called.Handle, hitHandle = called.Handle, hitCount = 1 });
        Step(30);
        // After its hit the called figure is held in a pause and doesn't leave by itself.
        Assert.True(called.IsPause(pauseCheck: true));
        // The event names the striker, not the called figure, yet it is the called one that must
        // be gone afterwards.
        Manager.Handle(CharacterProxyEventType.MovePosCharacter, new CharacterMoveCommand { handle = striker.Handle });
        Assert.Null(Manager.GetCharacterProxy(called.Handle));
    }

    /// <summary>The turn waits for each of these, and nobody else plays them.</summary>
    [Theory]
    [MemberData(nameof(ActionText.Foes), MemberType = typeof(ActionText))]
    public void ThoseOfTheNightStrikeReelAndLeave(string model)
    {
        ActionText.UseKeys();
        // Some of these figures may strike with bullets, so the real table is needed before the
        // attack.
        BulletParameter.Use(GameTables.Table<BulletParameter>("bullet_parameter"));
        var (striker, struck) = (Figure(model), Figure());
        var numbers = new Numbers();
        var battle = new BattleManager(TurnWorld.Quest(1), numbers);
        struck.GetCharacterObject()!.Position = new(0, 0, 2);
        striker.RequestChangeActionSet(Set("ATTACK"), 0, default, [struck.Handle], skillManageId: 1);
        Step(1);
        striker.BeginSkill(battle, [new() { sourceHandle = striker.Handle, targetHandle = struck.Handle, hpDamageTotal = 10 }],
            [struck.Handle]);
        // StepUntil gives false when the limit of 15 runs out, so a figure that hangs fails the
        // test instead of blocking it.
        Assert.True(Game.StepUntil(() => !striker.RequestedActionSetRunning, 15), "its blow never ends");
        Assert.NotEmpty(numbers.Shown);

        // The stages follow each other on one figure: the blow must be over before it is hit, and
        // the reaction before it dies.
        striker.StartPlayDamage(DamageHeavy);
        Step(1);
        Assert.True(Game.StepUntil(() => !striker.RequestedActionSetRunning, 15), "it doesn't come to itself");

        striker.StartPlayDead(DIE);
        Assert.True(Game.StepUntil(() => striker.Retired, 15), "it stays on the field");
    }

    /// <summary>Nothing can hurt the target: what was thrown at it hangs in the air, and ends with the skill.</summary>
    [Fact]
    public void WhatIsThrownInVainStops()
    {
        const int Bell = 411001;
        // The pool holds a single bullet for this model, so the name looked up in Way can mean
        // only that one.
        BulletParameter.Use(new() { param = [new() { ownerModelIdHash = HashString.Hash("plain"), bulletId = Bell, poolSize = 1 }] });
        var (thrower, target) = (Figure(), Figure());
        // Far enough away that the bullet is still on its way while it is measured.
        target.GetCharacterObject()!.Position = new(0, 0, 30);
        thrower.CurrentSkillTargetList = [target.Handle];
        // The result marks the attack as one that can't hurt the target; this is what lets the
        // skill be cancelled below.
        thrower.CurrentSkillResult = [new() { targetHandle = target.Handle, damageAttribute = DTDamageAttribute.GorvemnileInvalidAtk }];
        thrower.LaunchBullet(Bell, 0);
        Assert.True(Way() > 0.5f);
        Assert.True(thrower.ExecSkillCanselInvalidAtk());
        Assert.Equal(0, Way());
        // Stopped isn't ended: the bullet hangs still but counts as active until OnEndDamageDraw.
        Assert.True(thrower.IsActiveBulletExist(Bell));
        thrower.OnEndDamageDraw();
        Assert.False(thrower.IsActiveBulletExist(Bell));
        // After a second and a half the bullet's object must be out of sight. It may be switched
        // off or gone, and the check accepts either.
        Step(90);
        Assert.False(Scenes.FindObject($"blt_{Bell}") is { ActiveInHierarchy: true });

        // Lets ten frames pass and gives how far the bullet flew along z meanwhile, so each call
        // also moves the game on.
        static float Way()
        {
            var bullet = Scenes.FindObject($"blt_{Bell}")!;
            float before = bullet.Position.Z;
            Step(10);
            return bullet.Position.Z - before;
        }
    }
}
