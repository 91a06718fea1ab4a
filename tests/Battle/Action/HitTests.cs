/*
 * Checks damage in two parts: what the calculator makes of offence, defence and rates, and what
 * the receiver does to hit points once blows have touched it. No world is stepped; Blow makes an
 * attack without a shape, and the tests call the calculator or the receiver directly.
 */
using static Qov.AttackData;

namespace Qov.Tests.Battle;

public class HitTests : EngineTest
{
    /// <summary>
    /// Full health of each fighter, and so the limit that healing is checked against.
    /// </summary>
    const int Hp = 1000;

    readonly CharacterObject attacker, receiver;

    public HitTests()
    {
        // The managers must exist before Fighter runs, as it registers each fighter with the
        // object manager and joins him to a side.
        foreach (var create in new Action[] { () => BattleManager.CreateInstance(), () => GameObjectManager.CreateInstance(),
            () => AttackCollisionManager.CreateInstance(), () => PauseManager.CreateInstance(), () => TeamManager.CreateInstance() })
            create();
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        (attacker, receiver) = (Fighter(CharacterSide.Player), Fighter(CharacterSide.Enemy));
    }

    /// <summary>Chance makes a blow up to 5 % weaker or stronger, or critical: the weakest of many tells what it is worth.</summary>
    [Theory]
    [InlineData("plain", 100, 60, 100, 0, 116)]
    [InlineData("twice the skill", 100, 60, 200, 0, 227)]
    [InlineData("well defended", 100, 700, 100, 0, 45)]
    [InlineData("past any defence", 100, 700, 100, 1, 138)]
    [InlineData("too weak to hurt", 1, 9999, 10, 0, 1)]
    public void A_blow_costs(string what, int offense, int defense, int rate, float ignored, int worth)
    {
        ((CharacterStatus)receiver.Status!).InitializePowers(0, defense);
        var blow = Blow(new() { offensePower = offense, skillPowerRate = rate, defensePowerIgnoreRate = ignored, damageDivisionRate = 1 });
        // Critical hits only raise the damage, so the least of 60 draws leaves them out.
        int least = Enumerable.Range(0, 60).Min(_ => AttackDamageCalculator.CalculateDamage(blow, receiver).damage);
        // For a worth of 116 the least must lie between 109 and 116. The factor 0.94 lies just
        // under the 5 % spread, which leaves room for rounding down.
        Assert.True(least >= (int)(worth * 0.94) && least <= worth, $"{what}: {least}");
    }

    /// <summary>Fixed damage, to know what is left of 500 HP.</summary>
    [Theory]
    [InlineData("once by each blow", 100, Option.None, AttackReceiver.Status.Default, 400)]
    [InlineData("more than is left", 700, Option.None, AttackReceiver.Status.Default, 0)]
    [InlineData("spares the last HP", 700, Option.CannotKill, AttackReceiver.Status.Default, 1)]
    [InlineData("heals", -100, Option.None, AttackReceiver.Status.Default, 600)]
    [InlineData("heals no further than full", -700, Option.None, AttackReceiver.Status.Default, Hp)]
    [InlineData("goes through him", 100, Option.None, AttackReceiver.Status.Through, 500)]
    [InlineData("meant for friends", 100, Option.HitOnlyFriend, AttackReceiver.Status.Default, 500)]
    public void A_blow_is_felt(string what, int damage, Option option, AttackReceiver.Status status, int left)
    {
        var felt = receiver.Get<AttackReceiver>()!;
        receiver.Status!.SetHp(500);
        // The status is set before the first touch, so that Through is in force when the blow
        // arrives.
        felt.ReceiveStatus = status;
        var blow = Blow(new() { fixedDamageBase = damage, option = option | Option.FixedDamageAbsolute });
        // The three touches belong to one blow and count once: 500 less 100 leaves 400, not 200.
        for (int i = 0; i < 3; i++) // the volume touches him for three steps
            felt.OnAttackCollide(blow);
        felt.ApplyAttackReaction();
        // The second call must find nothing left to apply, or the same blow would cost twice.
        felt.ApplyAttackReaction();
        Assert.True(left == receiver.Status.GetHp(), $"{what}: {receiver.Status.GetHp()}");
    }

    /// <summary>
    /// The blow is tied to the attacker by handle, through which his side can be found; that is why
    /// a blow meant for friends leaves the enemy receiver at 500.
    /// </summary>
    AttackCollision Blow(AttackData data)
    {
        var blow = new SceneObject("blow").Add<AttackCollision>();
        blow.Setup(attacker.Handle, data);
        return blow;
    }

    /// <summary>
    /// The receiver component is added here because the tests fetch it from the fighter, and hit
    /// points start at the full 1000.
    /// </summary>
    static CharacterObject Fighter(CharacterSide side)
    {
        var fighter = new SceneObject("fighter").Add<CharacterObject>();
        fighter.Object.Add<AttackReceiver>();
        GameObjectManager.Instance.Add(fighter, GameObjectManager.ObjectType.Normal);
        fighter.JoinSide(side);
        ((CharacterStatus)fighter.Status!).InitializeHp(Hp);
        return fighter;
    }
}
