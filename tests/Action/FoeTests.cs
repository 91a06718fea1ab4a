/*
 * Lets each foe fight one hero by hand and checks that it can strike, be hurt, recover and fall.
 * The constructor loads the tables and managers that attacks, bullets and reactions need. Fighter
 * builds either side complete with body, skill and a shape that receives blows, Strike starts the
 * hero's attack, and StepUntil runs the game until something has happened or patience ends. ByHand
 * goes through these stages in order, each starting from where the last one left the foe.
 */
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.Tests.Battle;

/// <summary>Those whom nobody owns are met only in fights. There each of them strikes, takes blows, and ends, in both battles.</summary>
public sealed class FoeTests : EngineTest
{
    /// <summary>
    /// Seconds of game time that each single wait may take, not the whole fight.
    /// </summary>
    const float Patience = 12;

    public FoeTests()
    {
        ActionWorld.Create();
        ActionWorld.UseTables();
        ActionText.Use();
        ActionText.UseKeys();
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        new SceneObject("time").Add<FrameEventPlayerManager>();
        VorlanQuestManager.CreateInstance();
        BulletManager.CreateInstance();
        BulletParameter.Use(GameTables.Table<BulletParameter>("bullet_parameter"));
        ModelTable.Use(GameTables.Table<ModelTable>("model_table"));
        // Foes differ in build, and each build looks up its reactions in a table of its own, so
        // all three are loaded.
        foreach (var (build, table) in new[] { (DamageRactionTableType.DMG_REACT_TYPE_NORMAL, "reaction_table_normal"),
            (DamageRactionTableType.DMG_REACT_TYPE_MINI, "reaction_table_mini"),
            (DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW, "reaction_table_mini_no_blow") })
            ReactionTable.Use(build, GameTables.Table<ReactionTable>(table));
    }

    static CharacterObject Fighter(string model, CharacterSide side, float z)
    {
        var made = ActionWorld.Fighter(side);
        var item = made.Object;
        item.Position = new(0, 0, z);
        // Whoever stands beyond the origin is turned round, so that the two face each other.
        item.LocalAngles = new(0, z > 0 ? 180 : 0, 0);
        item.Add<GamePlayPad>();
        item.Add<CapsuleShape>().Radius = 0.3f;
        item.Add<Body>();
        var controller = item.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) = (item.Add<StateMachine>(), item.Add<AnimatorController>());
        item.Add<QovMotionFrameEventController>();
        item.Add<TimelineFrameEventController>();
        item.Add<CharacterBulletsController>();
        made.SetCharacterId(model);
        var status = (CharacterStatus)made.Status!;
        status.SetSkill(SkillSlotType.Attack, new SkillInfo { skillId = $"SKILL_{model[..4]}_00", skillLevel = 1 });
        // Both sides start at 10000, and the test takes anything below that as a hit.
        status.InitializeHp(10000);
        status.InitializePowers(1000, 400);
        var ball = new SceneObject("receiver", item) { Layer = (int)GameConst.GetAttackReceiveCollisionLayer(side) };
        ball.Add<AttackReceiverCollision>();
        // The ball isn't solid: it only catches blows, while the capsule above gives the figure
        // its body.
        var shape = ball.Add<BallShape>();
        (shape.IsSolid, shape.Center, shape.Radius) = (false, new(0, 0.9f, 0), 0.7f);
        return made;
    }

    /// <summary>
    /// The attack collisions are driven by hand around each step: frame and fixed step before it,
    /// frame end after it. The condition is asked once more at the end, so it must have no side
    /// effects, and what the last step brings still counts.
    /// </summary>
    static bool StepUntil(Func<bool> isDone)
    {
        for (double end = Clock.Time + Patience; Clock.Time < end && !isDone();)
        {
            AttackCollisionManager.Instance.OnFrame();
            AttackCollisionManager.Instance.OnFixedStep();
            Game.Step();
            AttackCollisionManager.Instance.OnFrameEnd();
        }
        return isDone();
    }

    /// <summary>Steps before somebody first, wherever the fight has led them.</summary>
    static void Strike(CharacterObject hero, CharacterObject foe)
    {
        // Refilled, so that the foe's earlier blows can't fell the hero before he strikes.
        hero.Status!.SetHp(10000);
        hero.Position = foe.Position - new System.Numerics.Vector3(0, 0, 1.5f);
        hero.ForceChangeTargetObject(foe);
        hero.ActionController!.ChangeActionSetDirect(GameConst.BattleAttackActionName, 0, ActionSetPriority.ActionFlow);
    }

    [Theory]
    [MemberData(nameof(ActionText.Foes), MemberType = typeof(ActionText))]
    public void ByHand(string model)
    {
        var foe = Fighter(model, CharacterSide.Enemy, 1.5f);
        var hero = Fighter("4000_0_ilvaro", CharacterSide.Player, 0);
        foe.ForceChangeTargetObject(hero);
        var controller = foe.ActionController!;
        // Waits for the foe to settle, but doesn't insist on it; the attack starts after 12
        // seconds at the latest.
        StepUntil(() => controller.CurrentActionId == GameConst.BattleIdleActionName);

        controller.ChangeActionSetDirect(GameConst.BattleAttackActionName, 0, ActionSetPriority.ActionFlow);
        Assert.True(StepUntil(() => hero.Status!.GetHp() < 10000), "it strikes nobody");
        Assert.True(StepUntil(() => controller.CurrentActionId == GameConst.BattleIdleActionName), "its attack never ends");

        Strike(hero, foe);
        Assert.True(StepUntil(() => foe.Status!.GetHp() < 10000), "nothing hurts it");
        // Being hurt throws it out of its idle action, and only a reaction that ends brings it
        // back there.
        Assert.True(StepUntil(() => controller.CurrentActionId == GameConst.BattleIdleActionName), "it doesn't come to itself");

        // With one HP left the next hit is enough, so this wait tests the fall itself and not how
        // much the hero can deal.
        foe.Status!.SetHp(1);
        Strike(hero, foe);
        Assert.True(StepUntil(foe.Status.IsRetired), "no battle with it ends");
    }
}
