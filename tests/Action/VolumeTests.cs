/*
 * Plays attack volumes, a thrown fighter and bullets through a world advanced by hand, and reads
 * the outcome from hit points, fear points and volume handles. The constructor builds the world
 * and a player-side attacker; tests place targets with Standing, enter volumes with Strike or
 * launch bullets, and let Step carry contacts through to damage. The managers are shared
 * instances, so a test creates those it needs beyond the common ones before using them, and
 * Dispose clears the volumes that are left.
 */
using System.Numerics;
using GwSystem.GwMotora;
using GwSystem.GwTool;
using static Qov.AttackData;

namespace Qov.Tests.Battle;

/// <summary>The volumes of attacks as they stand in the world, step by step.</summary>
public sealed class VolumeTests : EngineTest
{
    /// <summary>
    /// Strike enters its volumes under this fighter's handle and side, which is why the default
    /// side in Standing is the enemy's.
    /// </summary>
    readonly CharacterObject attacker;

    public VolumeTests()
    {
        ActionWorld.Create();
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        attacker = ActionWorld.Fighter(CharacterSide.Player);
    }

    /// <summary>
    /// A test may end with a volume still alive, as the one about slots does, so the shared manager
    /// is emptied before the base class tears down the rest.
    /// </summary>
    public override void Dispose()
    {
        AttackCollisionManager.Instance.Clear();
        base.Dispose();
    }

    /// <summary>Everybody in it is hit, however many they are; again only when the interval is over.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.1f, 3)]
    public void A_volume_hits_whoever_stands_in_it(float interval, int times)
    {
        var struck = Enumerable.Range(0, 17).Select(i => Standing(i * 0.1f)).ToList();
        // With an interval of 0.1 the hits fall at about 0, 0.1 and 0.2 seconds, and the volume is
        // over at 0.25 before a fourth, so each target loses 30. An interval of 0 means no
        // repetition, not a hit at every step.
        Strike(0.25f, new() { fixedDamageBase = 10, option = Option.FixedDamageAbsolute, hitInterval = interval });
        Step(40);
        Assert.All(struck, one => Assert.Equal(ActionWorld.Hp - 10 * times, one.Status!.GetHp()));
    }

    /// <summary>
    /// Five targets stand within reach, and HitOnce lets exactly one of them lose hit points. Which
    /// one is left open.
    /// </summary>
    [Fact]
    public void Some_blows_hit_only_the_first()
    {
        var struck = Enumerable.Range(0, 5).Select(i => Standing(i * 0.1f)).ToList();
        Strike(0.25f, new() { fixedDamageBase = 10, option = Option.FixedDamageAbsolute | Option.HitOnce });
        Step(20);
        Assert.Single(struck, static one => one.Status!.GetHp() < ActionWorld.Hp);
    }

    /// <summary>The shortest blow lives one step, and its slot is the next one's: who still holds the old one ends nothing.</summary>
    [Fact]
    public void A_slot_is_used_again_and_nobody_ends_anothers_blow()
    {
        var struck = Standing(0);
        var volumes = AttackCollisionManager.Instance;
        // Epsilon is the smallest float above zero, so the volume has a lifetime that any step
        // uses up, yet it must still land its 10 damage.
        int first = Strike(float.Epsilon, new() { fixedDamageBase = 10, option = Option.FixedDamageAbsolute });
        // The serial has to be read while the first volume still holds the slot; later the same
        // handle answers for another volume.
        int serial = volumes.GetSerial(first);
        Step(3);
        Assert.Equal((ActionWorld.Hp - 10, false), (struck.Status!.GetHp(), volumes.IsCollisionHandle(first)));

        // The handle alone can't tell the two volumes apart, as both get the same number. The
        // request below carries the old serial and must therefore leave the new volume alone,
        // whose one second outlasts the three steps.
        Assert.Equal(first, Strike(1, new() { skillPowerRate = 1 }));
        volumes.RequestDelete(first, serial);
        Step(3);
        Assert.True(volumes.IsCollisionHandle(first));
    }

    /// <summary>It costs whom he is thrown against, neither himself nor who has thrown him.</summary>
    [Fact]
    public void Who_is_thrown_throws_others_down()
    {
        StatueActionResourceManager.CreateInstance();
        StatueActionResourceManager.Instance.RegistCommonActionSetData(new ActionSetSet([new("common_act_DAMAGE_BLOW",
            new MachineState("Fly", new SetCharacterCrashCollision()) { On = ["Entry_0"] })]), BattleType.Battle);
        // All three are enemies of the attacker, so near is hurt by one of his own side. At 0.4 he
        // is within reach of the thrown one, at 3 far is not.
        var (thrown, near, far) = (Standing(0), Standing(0.4f), Standing(3));
        var controller = thrown.Object.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) = (thrown.Object.Add<StateMachine>(), thrown.Object.Add<AnimatorController>());
        // The request names the attacker and the power of the throw, since the crash happens later
        // and away from him. He must come out of it unhurt although his handle goes with it.
        controller.RequestChangeActionSet(new(GameConst.BattleDamageBlowActionName, 0, (int)ActionSetPriority.Damage, 0)
        {
            attackerObjectHandle = attacker.Handle, offensePower = 1000,
        });
        controller.UpdateAction(0, actionPause: false);
        Step(20);
        Assert.Equal([false, true, false, false],
            new[] { thrown, near, far, attacker }.Select(static one => one.Status!.GetHp() < ActionWorld.Hp));
    }

    /// <summary>
    /// A stone from the ceiling has no thrower. It hurts the team where it ends: as its table says, or an action of
    /// its own.
    /// </summary>
    [Theory]
    [InlineData("by its table")]
    [InlineData("Entry_0")]
    [InlineData("Ignite")]
    public void A_stone_hurts_as_it_ends(string chosen)
    {
        const int id = 7;
        StatueActionResourceManager.CreateInstance();
        // The state Choose is entered only on the event named by the case. No event is called "by
        // its table", so there the state stays unused and the parameter table alone decides how
        // the stone ends.
        StatueActionResourceManager.Instance.RegistCommonActionSetData(new ActionSetSet([new($"bullet_{id}", new MachineState("Lie"),
            new MachineState("Choose", new BulletSetOutTimeline { timelineId = "BURST" }) { On = [chosen] })]), BattleType.Battle);
        FrameEventManager.CreateInstance();
        new SceneObject("time").Add<FrameEventPlayerManager>();
        // Of the three animations only BURST carries an attack, so lost hit points prove that the
        // stone ended with BURST and not with FADE.
        FrameEventManager.Instance.RegistFrameEventData("test", new FrameEventAssetData
        {
            FrameMax = [.. ((string[])["FLY", "FADE", "BURST"]).Select(static name => new TFrameInfo { animName = name, frameMax = 30 })],
            ATKHList =
            [
                new()
                {
                    animName = "BURST", timeHit = true, damage = 100, reactionType = AttackReactionType.DamageSmall, endSec = 0.1f,
                    shapeScale = new Vector3(8, 4, 8),
                },
            ],
        });
        // Where an action is to choose, the table says FADE, which hurts nobody. Damage in those
        // cases can come only from the action overruling the table.
        string end = chosen == "by its table" ? "BURST" : "FADE";
        BulletParameter.Use(new()
        {
            param = [new() { bulletId = id, frameEventIdLoop = HashString.Hash("FLY"), frameEventIdOut = HashString.Hash(end) }],
        });
        BulletManager.CreateInstance();
        var (hero, enemy) = (Standing(0, CharacterSide.Player), Standing(0));
        // The default handle stands for no thrower, so the attack power is passed at launch
        // instead of being taken from a character.
        int pool = BulletManager.Instance.AddBulletPool(id, 1, NotEnoughMode.UseMostOldObject, default);
        var stone = BulletManager.Instance.LaunchMapGimmickBullet(pool, entryId: 0, default, default, attack: 2000)!;
        Step(3);
        // The message goes out in all three cases, and the hero must still be unhurt after it:
        // igniting may choose the ending but must not start it.
        ObjectMessage.SendMessage(ObjectMessage.Type.BulletIgnite, stone.Object);
        Step(3);
        Assert.Equal(ActionWorld.Hp, hero.Status!.GetHp());
        stone.StartDying();
        Step(10);
        // Both stand on the same spot, so only their sides can account for the hero being hurt and
        // the enemy being spared.
        Assert.Equal((true, ActionWorld.Hp), (hero.Status.GetHp() < ActionWorld.Hp, enemy.Status!.GetHp()));
    }

    /// <summary>
    /// The bullet's attack gives no fear points of its own, only a shape name, and the points must
    /// still arrive at the thrower's fear stage by way of the pool's owner handle.
    /// </summary>
    [Fact]
    public void What_a_frightening_one_throws_frightens_too()
    {
        const int id = 7;
        ActionWorld.UseTables();
        StatueActionResourceManager.CreateInstance();
        FrameEventManager.CreateInstance();
        FrameEventManager.Instance.RegistFrameEventData("test", new FrameEventAssetData
        {
            ATKHList =
            [
                new() { animName = "LAND", shapeName = "GetFearPoint_1", timeHit = true, endSec = 0.1f, shapeScale = new Vector3(8, 4, 8) },
            ],
        });
        BulletParameter.Use(new() { param = [new() { bulletId = id }] });
        BulletManager.CreateInstance();
        // The character id and the statue data both have to name 4010, a statue that gathers fear,
        // before the bullet is thrown.
        attacker.SetCharacterId("4010_0_somebody");
        attacker.SetFromServerData(new(new StatueInfo { statueId = "4010_01", hp = 1000 }, CharacterSide.Player));
        attacker.ForceChangeTargetObject(Standing(0));
        int pool = BulletManager.Instance.AddBulletPool(id, 1, NotEnoughMode.UseMostOldObject, attacker.Handle);
        // The parameter names no frame events for this bullet, so the test plays LAND on it by
        // hand. The update comes before the steps so that the attack is there when they look for
        // contacts.
        var landing = new TimelineFrameEventPlayer(BulletManager.Instance.LaunchBullet(pool, entryId: 0));
        landing.ChangeFrameEvent(HashString.Hash("LAND"));
        landing.Update();
        Step(3);
        Assert.Equal(8, attacker.FearStage!.FearPoint);
    }

    /// <summary>Each flight is like the first: after a blow has struck the shot down, and when its thrower has gone and another throws
    /// it.</summary>
    [Fact]
    public void What_is_thrown_again_hurts_again()
    {
        const int id = 7;
        StatueActionResourceManager.CreateInstance();
        FrameEventManager.CreateInstance();
        BulletParameter.Use(new() { param = [new() { bulletId = id, dieAtBulletErasableAttackHit = true }] });
        BulletManager.CreateInstance();
        var (hero, enemy) = (Standing(0, CharacterSide.Player), Standing(0));
        // In the second round the roles are swapped. The hero is still at full health then,
        // because the first round hurt only the enemy, so the same sum holds for both.
        foreach (var (thrower, struck) in ((CharacterObject, CharacterObject)[])[(hero, enemy), (enemy, hero)])
        {
            // A pool of one makes the second flight use the same bullet again, so whatever the
            // first left behind would show.
            int pool = BulletManager.Instance.AddBulletPool(id, 1, NotEnoughMode.UseMostOldObject, thrower.Handle);
            for (int flight = 1; flight <= 2; flight++)
            {
                var shot = BulletManager.Instance.LaunchBullet(pool, entryId: 0)!;
                // The side is read from the shot after launch, so it follows the present thrower.
                // A side kept from the former one would let the second round miss its target.
                shot.RegistAttackCollisionData(default, new Vector3(8, 4, 8),
                    new() { fixedDamageBase = 10, option = Option.FixedDamageAbsolute | Option.FromBullet, ownerSide = shot.Side });
                Step(3);
                Assert.Equal((thrower, ActionWorld.Hp - 10 * flight), (shot.Thrower, struck.Status!.GetHp()));
                // The struck one's blow is handed to the shot as a touch directly, without relying
                // on the world to find the contact. The next launch has to undo this erasure, or
                // the second flight would not cost another 10.
                var blow = new SceneObject("blow").Add<AttackCollision>();
                blow.Setup(struck.Handle, new() { option = Option.BulletErasable });
                ((ITouch)shot).OnTouch(shot.Get<BoxShape>()!, blow.Object.Add<BoxShape>(), isNew: true);
                Assert.True(shot.ErasedByAttack);
            }
            // The pool belongs to one thrower, so it goes before the next round makes one for the
            // other under the same bullet id.
            BulletManager.Instance.RemoveBulletPool(pool);
        }
    }

    /// <summary>
    /// Sets the owner's side for the caller and returns the volume's handle, which is the slot
    /// number and may come back for a later volume.
    /// </summary>
    int Strike(float seconds, AttackData attack)
    {
        attack.ownerSide = attacker.Side;
        return AttackCollisionManager.Instance.Entry(seconds, CharacterBoneList.Bone.NULL, default, new Vector3(8, 4, 8),
            CollisionLayer.PlayerAtk, attacker.Handle, ref attack);
    }

    /// <summary>
    /// The fighter is touched through a child object whose layer follows from his side. The ball is
    /// not solid, so neighbours 0.1 apart overlap without being pushed away.
    /// </summary>
    static CharacterObject Standing(float x, CharacterSide side = CharacterSide.Enemy)
    {
        var made = ActionWorld.Fighter(side);
        made.Position = new Vector3(x, 0, 1);
        var ball = new SceneObject("receiver", made.Object) { Layer = (int)GameConst.GetAttackReceiveCollisionLayer(side) };
        ball.Add<AttackReceiverCollision>();
        ball.Add<BallShape>().IsSolid = false;
        return made;
    }

    /// <summary>
    /// The order matters: volumes advance, the world moves, receivers then apply what has reached
    /// them, and only after that does the attack manager close the frame. Returning true keeps the
    /// walk going past objects without a receiver.
    /// </summary>
    static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            AttackCollisionManager.Instance.OnFixedStep();
            Game.Step();
            GameObjectManager.Instance.CheckAllObject(static (_, item) =>
            {
                item.Get<AttackReceiver>()?.ApplyAttackReaction();
                return true;
            }, GameObjectManager.ObjectType.Normal);
            AttackCollisionManager.Instance.OnFrameEnd();
        }
    }
}
