/*
 * Strikes a receiver with hand-made blows and checks his HP, his reaction and his place. Blow
 * makes a volume owned by the attacker, Touch hands it to OnAttackCollide as often as it is to
 * overlap, and ApplyAttackReaction then settles what was gathered. Tests that look at the reaction
 * or the movement first call Controller, and after settling they call UpdateAction so that the
 * reaction becomes the current action. The pair test makes its own two fighters and uses the
 * shared attacker only to own the blows.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.AttackData;
using Status = Qov.AttackReceiver.Status;

namespace Qov.Tests.Battle;

/// <summary>Whom blows hit, how often, and what is left of him.</summary>
public sealed class HitTests : EngineTest
{
    readonly CharacterObject attacker, receiver;
    readonly AttackReceiver felt;

    /// <summary>
    /// xUnit makes a new instance for each row, so HP, status and positions don't carry over from
    /// one row to the next.
    /// </summary>
    public HitTests()
    {
        ActionWorld.Create();
        (attacker, receiver) = (ActionWorld.Fighter(CharacterSide.Player), ActionWorld.Fighter(CharacterSide.Enemy));
        // The Counter row needs its blow to come from the front; CounterType2 answers from any
        // side.
        attacker.Position = new Vector3(0, 0, 2); // before him
        felt = receiver.Get<AttackReceiver>()!;
    }

    /// <summary>A blow of 100 touches him for three steps; he has 500 HP.</summary>
    [Theory]
    [InlineData("once by each blow", 100, Option.None, Status.Default, 400)]
    [InlineData("more than is left", 700, Option.None, Status.Default, 0)]
    [InlineData("spares the last HP", 700, Option.CannotKill, Status.Default, 1)]
    [InlineData("heals", -100, Option.None, Status.Default, 600)]
    [InlineData("heals no further than full", -700, Option.None, Status.Default, ActionWorld.Hp)]
    [InlineData("armour moves less and bleeds as much", 100, Option.None, Status.Armor, 400)]
    [InlineData("goes through him", 100, Option.None, Status.Through, 500)]
    [InlineData("answered from the front", 100, Option.None, Status.Counter, 500)]
    [InlineData("answered from wherever", 100, Option.None, Status.CounterType2, 500)]
    [InlineData("meant for friends", 100, Option.HitOnlyFriend, Status.Default, 500)]
    [InlineData("meant for another", 100, Option.HitTargetOnly, Status.Default, 500)]
    [InlineData("only to strike down bullets", 100, Option.NotHitCharacter, Status.Default, 500)]
    public void A_blow_is_felt(string what, int damage, Option option, Status status, int left)
    {
        // Half of the full 1000 leaves room both ways: healing 100 gives 600, while healing 700
        // would give 1200 and is held at ActionWorld.Hp.
        receiver.Status!.SetHp(500);
        felt.ReceiveStatus = status;
        var small = new AttackData { reactionType = AttackReactionType.DamageSmall, option = option | Option.FixedDamageAbsolute };
        // The same volume touches three times but costs HP once: 500 - 100 = 400, not 200.
        Touch(Blow(small with { fixedDamageBase = damage }), 3);
        felt.ApplyAttackReaction();
        // The row's name stands on both sides only so that a failure tells which row it was.
        // CounterSucceed must be true for the two counter statuses and false for the others.
        Assert.Equal((what, left, status is Status.Counter or Status.CounterType2), (what, receiver.Status.GetHp(), felt.CounterSucceed));
    }

    [Theory]
    [InlineData(45, false)]
    [InlineData(44, true)]
    public void A_narrow_blow_misses_who_stands_aside(float limit, bool misses)
    {
        (attacker.Position, receiver.Position) = (default, new Vector3(1, 9, 1)); // how high doesn't matter
        // Seen from above he stands at 45 degrees, one metre ahead and one aside, so a limit of 45
        // still hits and 44 misses. If the 9 m of height counted, the angle would be about 84 and
        // both rows would miss.
        Touch(Blow(new() { fixedDamageBase = 1, option = Option.FixedDamageAbsolute, hitAngleLimit = limit }), 1);
        felt.ApplyAttackReaction();
        Assert.Equal(misses, receiver.Status!.GetHp() == ActionWorld.Hp);
    }

    /// <summary>Each word is a blow: S small, B big, T throws, W heals; behind it what it costs, and ! if it can't kill. He has 500 HP.
    /// </summary>
    [Theory]
    [InlineData("S100", 0, "DAMAGE_S", 400)]
    [InlineData("S100 B100 S50", 0, "DAMAGE_B", 250)] // all hurt, the worst is seen
    [InlineData("T10 B400", 0, "DAMAGE_BLOW", 90)]
    [InlineData("S300 S300", 0, "DIE", 0)]
    [InlineData("S300! B300", 0, "DAMAGE_B", 1)] // one that spares him spares him from the whole frame
    [InlineData("W100 S100", 0, "DAMAGE_S", 500)]
    [InlineData("S10", 99, "FORCE_DOWN", 490)] // he has been struck too often
    [InlineData("S600", 99, "DIE", 0)]
    public void The_blows_of_a_frame_are_felt_together(string blows, int before, string reaction, int left)
    {
        // Made before the blows, so that there is a controller to take up the reaction once they
        // are settled.
        var controller = Controller();
        receiver.Status!.SetHp(500);
        // At 99 one small blow is enough to force him down, but a deadly one still ends in DIE.
        felt.ForceDownValue = before;
        foreach (string word in blows.Split(' '))
        {
            // Trim takes the letter and the mark off both ends: "S300!" gives 300.
            int value = int.Parse(word.Trim('S', 'B', 'T', 'W', '!'));
            // Each word gets a volume of its own; touching again with the same one would not hurt
            // twice. The reaction goes by the kind of blow and not by its damage, so T10 beats
            // B400.
            Touch(Blow(new()
            {
                fixedDamageBase = word[0] == 'W' ? -value : value,
                option = Option.FixedDamageAbsolute | (word[^1] == '!' ? Option.CannotKill : Option.None),
                reactionType = word[0] switch
                {
                    'S' => AttackReactionType.DamageSmall,
                    'B' => AttackReactionType.DamageBig,
                    'T' => AttackReactionType.DamageBlow,
                    _ => AttackReactionType.None,
                },
            }), 1);
        }
        // Settles the words as one sum: S300! and B300 make 600 against 500 HP, and the mark on
        // the first leaves him 1. Settled singly, the second would have killed him.
        felt.ApplyAttackReaction();
        // No time passes here; the call only lets the controller turn the reaction into its
        // current action.
        controller.UpdateAction(0, actionPause: false);
        Assert.Equal((HashString.Create(reaction), left), (controller.CurrentActionId, receiver.Status.GetHp()));
    }

    /// <summary>He stands 6 m before his attacker.</summary>
    [Theory]
    [InlineData(Option.PullWarp, 10, 1.5f)] // no nearer than this
    [InlineData(Option.PullWarp, 1, 5)]
    [InlineData(Option.PullMove, 2, 2)]
    [InlineData(Option.None, 0, 6)]
    public void Some_blows_draw_him_near(Option option, float power, float left)
    {
        receiver.Object.Add<CapsuleShape>();
        receiver.Object.Add<Body>();
        var controller = Controller();
        // He stays at the origin, so the distance is 6. PullWarp takes its power off that: 6 - 1 =
        // 5, while 10 would carry him past the attacker and is held at 1.5.
        attacker.Position = new Vector3(0, 0, -6);
        Touch(Blow(new()
        {
            fixedDamageBase = 1, option = option | Option.FixedDamageAbsolute, reactionType = AttackReactionType.DamageBig,
            hitBackPower = power,
        }), 1);
        felt.ApplyAttackReaction();
        controller.UpdateAction(0, actionPause: false);
        // A pull may take time, so he gets a little over two seconds to come to rest before the
        // distance is measured.
        for (int i = 0; i < 130; i++)
            Game.Step();
        // The difference keeps its sign, so being drawn past the attacker would fail too.
        Assert.Equal(left, receiver.Position.Z - attacker.Position.Z, 0.05f);
    }

    /// <summary>It stands, or reels from a big blow; whatever else it is asked for counts as begun.</summary>
    QovCharacterActionController Controller()
    {
        StatueActionResourceManager.CreateInstance();
        // The action sets are found by name, "common_act_" and then the reaction. Only IDLE and
        // DAMAGE_B have states here.
        StatueActionResourceManager.Instance.RegistCommonActionSetData(new ActionSetSet([new("common_act_IDLE", new MachineState("Stand")),
            ActionText.Machine("""<State name="Reel" entry="0 1" loop="yes"/>""", "common_act_DAMAGE_B")]), BattleType.Battle);
        ReactionTable.Use(default, GameTables.Table<ReactionTable>("reaction_table_normal"));
        var controller = receiver.Object.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) =
            (receiver.Object.Add<StateMachine>(), receiver.Object.Add<AnimatorController>());
        return controller;
    }

    /// <summary>Two who fight together live from the same HP: whichever is struck, they lose them once, and fall together.</summary>
    [Theory]
    [InlineData(100, 900)]
    [InlineData(1100, 0)]
    public void A_pair_is_hurt_once(int damage, int left)
    {
        foreach (bool isMainStruck in (bool[])[true, false])
        {
            var (main, sub) = (ActionWorld.Fighter(CharacterSide.Enemy), ActionWorld.Fighter(CharacterSide.Enemy));
            // Only one of the two is struck, while both are settled below. If the loss were booked
            // for each, 100 would leave 800 instead of 900.
            main.FightWith(sub);
            (isMainStruck ? main : sub).Get<AttackReceiver>()!.OnAttackCollide(
                Blow(new() { fixedDamageBase = damage, option = Option.FixedDamageAbsolute }));
            foreach (var one in (CharacterObject[])[sub, main])
                one.Get<AttackReceiver>()!.ApplyAttackReaction();
            Assert.Equal((left, left), (main.Status!.GetHp(), sub.Status!.GetHp()));
        }
    }

    /// <summary>
    /// Stands for a volume that overlaps him for several steps: the same object comes again, which
    /// is what lets the receiver count it once.
    /// </summary>
    void Touch(AttackCollision blow, int steps)
    {
        for (int i = 0; i < steps; i++)
            felt.OnAttackCollide(blow);
    }

    /// <summary>
    /// Sets the owner's side over whatever the data held, because options such as HitOnlyFriend
    /// depend on whose blow it is.
    /// </summary>
    AttackCollision Blow(AttackData data)
    {
        var blow = new SceneObject("blow").Add<AttackCollision>();
        blow.Setup(attacker.Handle, data with { ownerSide = attacker.Side });
        return blow;
    }
}
