/*
 * Launches three kinds of bullet at a target 9 m ahead and checks how they move, what ends them
 * and whom they seek. The constructor builds that world anew for each test: managers and action
 * sets, then bullet rows, then both fighters and the thrower's launcher. Tests let frames of a
 * sixtieth of a second pass with Step, or hand messages and touches straight to a bullet. The bow
 * test flies a Stone instead, which has just enough of IBullet for the parabola action to drive
 * it.
 */
using System.Numerics;
using GwSystem.GwTool;
using static Qov.AttackData;

namespace Qov.Tests.Battle;

/// <summary>How bullets fly, and what ends them.</summary>
public sealed class BulletTests : EngineTest
{
    /// <summary>
    /// These serve as bulletId, as the ending of the names Flight makes, and as the expected text
    /// in the rows below.
    /// </summary>
    const int Plain = 1, Tied = 2, Fragile = 3;

    readonly CharacterObject thrower, target;
    readonly CharacterBulletsController bullets;

    public BulletTests()
    {
        ActionWorld.Create();
        FrameEventManager.CreateInstance();
        BulletManager.CreateInstance();
        StatueActionResourceManager.CreateInstance();
        StatueActionResourceManager.Instance.RegistCommonActionSetData(new ActionSetSet([Flight(Plain), Flight(Tied), Flight(Fragile)]),
            BattleType.Battle);
        int owner = HashString.Hash("thrower");
        // This must be the hash of the id the thrower gets below, for it ties the rows to him.
        // Tied and Fragile leave lifeTime at zero and outlive the time case.
        BulletParameter.Use(new()
        {
            param =
            [
                new() { ownerModelIdHash = owner, bulletId = Plain, poolSize = 3, lifeTime = 0.5f, dieAtCharaHit = true },
                new() { ownerModelIdHash = owner, bulletId = Tied, poolSize = 1, dieAtOwnerDamageReaction = true },
                new()
                {
                    ownerModelIdHash = owner, bulletId = Fragile, poolSize = 1, dieAtBulletErasableAttackHit = true, dieAtMapHit = true,
                },
            ],
        });
        (thrower, target) = (ActionWorld.Fighter(CharacterSide.Player), ActionWorld.Fighter(CharacterSide.Enemy));
        // A bullet covers 0.1 m a frame, so even in the longest flight here, 38 frames, it gets
        // 3.8 m far and cannot reach him by itself.
        target.Position = new Vector3(0, 0, 9);
        thrower.SetCharacterId("thrower");
        thrower.ForceChangeTargetObject(target);
        bullets = thrower.Object.Add<CharacterBulletsController>();
        Step(1);
    }

    static MachineTemplate Flight(int bullet) =>
        new($"bullet_{bullet}", new MachineState("Fly", new BulletProcessMoveAhead { moveSpeed = 6 }) { On = ["Entry_0"] });

    static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            Game.Step();
    }

    [Theory]
    [InlineData("time", "1")]
    [InlineData("it hits somebody", "1")]
    [InlineData("its thrower is hit", "2")]
    [InlineData("a blow that strikes bullets down", "3")]
    [InlineData("a plain blow", "")]
    [InlineData("a wall", "3")]
    public void What_ends_which_bullet(string cause, string ended)
    {
        // The order counts below: all[2] is the Fragile one, and an empty text of ended ids means
        // that all three still fly.
        BulletObject[] all = [.. new[] { Plain, Tied, Fragile }.Select(id => bullets.LaunchBullet(id)!)];
        Step(2);
        foreach (var bullet in all)
            Meet(bullet, cause);
        Assert.Equal(ended, string.Join(' ', all.Where(static bullet => !bullet.Living).Select(static bullet => bullet.BulletId)));
        // A wall ends the Fragile bullet too, but that must not pass for being struck down.
        Assert.Equal(cause == "a blow that strikes bullets down", all[2].ErasedByAttack);
    }

    void Meet(BulletObject bullet, string cause)
    {
        var blow = new SceneObject("blow").Add<AttackCollision>();
        var option = cause == "a plain blow" ? Option.None : Option.BulletErasable;
        blow.Setup(target.Handle, new() { option = option });
        switch (cause)
        {
            // Three times 12 frames and the 2 before make 38, or 0.63 s, which is past the 0.5 s
            // of Plain.
            case "time": Step(12); break; // for all three in turn
            case "it hits somebody":
                ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, bullet.Object, new AttackDealtMessageData(target, blow));
                break;
            case "its thrower is hit": ObjectMessage.SendMessage(ObjectMessage.Type.BulletOwnerDamageReaction, bullet.Object); break;
            case "a wall": Touch(bullet, new SceneObject("wall") { Layer = (int)CollisionLayer.MapWall }); break;
            default: Touch(bullet, blow.Object); break;
        }
    }

    /// <summary>
    /// Hands the touch over directly, so the two shapes need not meet in space. The bullet must
    /// already have its BoxShape.
    /// </summary>
    static void Touch(BulletObject bullet, SceneObject other) =>
        ((ITouch)bullet).OnTouch(bullet.Get<BoxShape>()!, other.Add<BoxShape>(), isNew: true);

    /// <summary>When all fly, the one that flew first is thrown again; it hurts as much as its thrower can now.</summary>
    [Fact]
    public void The_oldest_is_thrown_again()
    {
        ((CharacterStatus)thrower.Status!).InitializePowers(100, 1);
        var first = bullets.LaunchBullet(Plain)!;
        // Six frames bring the first one to 0.6 m, far from the end of its 30 frames of life. The
        // next two launches use up the pool of three, so the fourth must take one that still
        // flies.
        Step(6);
        bullets.LaunchBullet(Plain);
        bullets.LaunchBullet(Plain);
        ((CharacterStatus)thrower.Status!).InitializePowers(300, 1);
        // The thrower's power is 300 by now, but the bullet keeps the 100 he had when it left him.
        // Thrown again, it takes the 300 and starts from 0.
        Assert.Equal((100, 0.6f), (first.Status.GetOffensePower(), MathF.Round(first.Position.Z, 1)));
        Assert.Same(first, bullets.LaunchBullet(Plain));
        Assert.Equal((300, 0f, target.Handle), (first.Status.GetOffensePower(), first.Position.Z, first.TargetObjectHandle));
    }

    /// <summary>Two are magnetic, one of them more: he draws what flies past him, whosever it is, once it has left its thrower.</summary>
    [Fact]
    public void Somebody_magnetic_draws_bullets()
    {
        ActionWorld.UseTables();
        BulletParameter.Find(Plain)!.checkMagnetForcePull = true;
        // The weaker one stands nearer to the path, 2 m aside against 4, so that the level must
        // decide and not the distance.
        var (weak, strong) = (Magnetic(1, new Vector3(-2, 0, 3)), Magnetic(2, new Vector3(4, 0, 3)));
        BattleManager.Instance.characterStatusManager.MagneticForcePullBulletEnableHandles.AddRange([weak.Handle, strong.Handle]);
        var bullet = bullets.LaunchBullet(Plain)!;
        Step(12);
        Assert.Equal((0f, target.Handle), (bullet.Position.X, bullet.TargetObjectHandle));
        // That makes 26 frames in all, so the bullet is still within its 30 frames of life when it
        // is checked.
        Step(14);
        Assert.True(bullet.Position.X > 0.1f, $"{bullet.Position}");
        Assert.Equal((strong.Handle, 2), (bullet.TargetObjectHandle, bullet.Magnet?.level));

        static CharacterObject Magnetic(int level, Vector3 place)
        {
            var made = ActionWorld.Fighter(CharacterSide.Player);
            made.Position = place;
            ObjectMessage.SendMessage(ObjectMessage.Type.DealDamage, made.Object, new DealDamageMessageData(1, default, default, 0,
                made.Handle, default, level, 0, default, CharacterSide.Enemy));
            return made;
        }
    }

    [Fact]
    public void Who_is_killed_by_some_blows_goes_off()
    {
        ActionWorld.UseTables();
        ObjectMessage.SendMessage(ObjectMessage.Type.Kill, thrower.Object,
            new DealDamageMessageData(9, DamageAttribute.BodyBomb, default, 0, target.Handle, thrower.Handle, 0, 0, default,
            CharacterSide.Player));
        // Nothing in this test launches a bullet, so the one that lives must come from the Kill
        // message. The thrower receives it, but the bomb appears where the target stands.
        var bomb = Assert.Single(GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Bullet).OfType<BulletObject>(),
            static bullet => bullet.Living);
        Assert.Equal((target.Handle, target.Position), (bomb.TargetObjectHandle, bomb.Position));
    }

    /// <summary>For a skill that reaches 3 m: nearer it flies shorter and lower, but never in less than a quarter of a second.</summary>
    [Theory]
    [InlineData(9, 0.5f, 1)]
    [InlineData(3, 0.25f, 0.5f)]
    [InlineData(0.3f, 0.25f, 0.05f)]
    public void A_bow_is_as_long_as_its_way(float distance, float seconds, float height)
    {
        ((CharacterStatus)thrower.Status!).SetSkill(SkillSlotType.Attack, new SkillInfo { skillId = "SKILL_0000_00", isInit = true });
        target.Position = new Vector3(0, 0, distance);
        var stone = new SceneObject("stone").Add<Stone>();
        (stone.Thrower, stone.Target) = (thrower, target);
        stone.Object.Add<StateMachine>().Install(new("bow", new MachineState("Fly", new BulletProcessMoveParabola())));
        float highest = 0;
        int frames = 0;
        // The limit of 60 frames ends the loop for a stone that doesn't arrive; it then fails on
        // the time, as 1 s is twice the longest expected.
        for (; stone.Position.Z < distance - 0.001f && frames < 60; frames++)
        {
            Step(1);
            highest = MathF.Max(highest, stone.Position.Y);
        }
        // Whole frames are counted, hence the tolerance of a good two frames. The expected heights
        // are a sixth of the distance up to 1 m: 3 m gives 0.5, 9 m stays at 1.
        Assert.Equal(seconds, frames / 60f, 0.04f);
        Assert.Equal(height, highest, 0.02f);
    }

    [Fact]
    public void One_falls_on_each_around_the_target_first()
    {
        var near = Enumerable.Range(1, 4).Select(Enemy).ToList(); // at 1 to 4 m, one of them behind
        thrower.ForceChangeTargetObject(near[3]);
        FrameEventManager.Instance.RegistFrameEventData("test", new FrameEventAssetData
        {
            BLETList =
            [
                new()
                {
                    animName = "SALVO", bulletId = Plain, launchAllEnemyInRange = true,
                    enemyCheckRadius = 4, enemyCheckAngleLimit = 90, enemyCheckCountLimit = 2,
                },
            ],
        });
        var player = new TimelineFrameEventPlayer(thrower);
        player.ChangeFrameEvent(HashString.Hash("SALVO"));
        player.Update();
        var flying = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Bullet).OfType<BulletObject>()
            .Where(static bullet => bullet.Living);
        // Of those at -1, 2, 3 and 4 m, the one behind is outside the angle, and three remain for
        // two places. The current target at 4 m has the first, the nearest other the second. No
        // frame has passed since, so the bullets still stand where they appeared.
        Assert.Equal([2f, 4f], flying.Select(static bullet => bullet.Position.Z).Order());

        static CharacterObject Enemy(int distance)
        {
            var made = ActionWorld.Fighter(CharacterSide.Enemy);
            made.Position = new Vector3(0, 0, distance == 1 ? -1 : distance);
            return made;
        }
    }
}

/// <summary>Something thrown that only its actions lead.</summary>
public sealed partial class Stone : BaseObject, IBullet
{
    public VisibleObject? Thrower { get; set; }
    public VisibleObject? Target { get; set; }
    public float SkillRange => 3;
    public float LifeTime => 0;
    public bool IsMoveForbid => false;
    public void UpdateTarget() { }
    public void SetOutTimeline(int timelineId) { }
    public void StartDying() { }
    public void LaunchChildBullet(int bulletId, int entryId, Vector3 positionOffset, Quaternion rotationOffset) { }
}
