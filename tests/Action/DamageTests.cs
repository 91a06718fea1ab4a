/*
 * Checks what one blow between two fighters costs, and how life scales when its maximum changes.
 * The constructor builds the world, one affinity row and both fighters. A test then describes a
 * blow as AttackData and gives it to Strike, which rolls the dice until the blow is critical or
 * not, as asked. Powers are equal in each blow, so results differ only by skill, affinity, mode
 * and abilities. Affinity table and battle mode are shared statics, which Dispose sets back.
 */
using static Qov.AttackData;

namespace Qov.Tests.Battle;

/// <summary>What blows cost.</summary>
public sealed class DamageTests : EngineTest
{
    /// <summary>
    /// With these two, a plain blow of rate 150 and full share costs 400. The critical 600, the 480
    /// by affinity and the softened 200 and 40 all derive from it, so a change here moves them.
    /// </summary>
    const int Strength = 1000, Defense = 400;

    readonly CharacterObject attacker, receiver;

    public DamageTests()
    {
        ActionWorld.Create();
        VSBattleManager.CreateInstance();
        StatueAffinityTable.Use(new()
        {
            param =
            [
                new()
                {
                    attacker = StatueType.Brave, receiver = StatueType.Tenacity, statueTypeAffinity = StatueTypeAffinity.Win,
                    damagePercent = [120, 110],
                },
            ],
        });
        (attacker, receiver) = (ActionWorld.Fighter(CharacterSide.Player), ActionWorld.Fighter(CharacterSide.Enemy));
        ((CharacterStatus)attacker.Status!).InitializeHp(5000);
    }

    public override void Dispose()
    {
        // Table and mode outlive this object and would change the numbers of whichever test runs
        // next.
        StatueAffinityTable.Use(new());
        BattleManager.Instance.battleMode = BattleManager.BattleMode.None;
        base.Dispose();
    }

    [Theory]
    [InlineData("plain", 150, 1, 0, Option.None, 400)]
    [InlineData("a quarter of the skill", 150, 0.25f, 0, Option.None, 100)]
    [InlineData("no share at all still hurts", 150, 0, 0, Option.None, 1)]
    [InlineData("no share of help is none", -150, 0, 0, Option.None, 0)]
    [InlineData("help", -150, 1, 0, Option.None, -200)]
    [InlineData("fixed, with a tenth of the striker's HP", 10, 1, 100, Option.FixedDamage, 600)]
    [InlineData("fixed help", 10, 1, -100, Option.FixedDamage, -600)]
    [InlineData("of the HP that he has left", 10, 1, 100, Option.FixedDamageNowHp, 200)]
    [InlineData("fixed and nothing else", 10, 1, 77, Option.FixedDamageAbsolute, 77)]
    [InlineData("more than there can be", 2_000_000_000, 1, 1, Option.FixedDamage, GameConst.HpDamageMax)]
    public void A_blow_costs(string what, int rate, float share, int fixedBase, Option option, int damage)
    {
        // 1000 of 5000 HP keep the two fixed kinds apart: 100 + 10% of 5000 is 600, 100 + 10% of
        // 1000 is 200. In the last case the rate asks for 100,000,000,000, more than an int holds,
        // so the result must stop at HpDamageMax.
        attacker.Status!.SetHp(1000);
        var blow = new AttackData { skillPowerRate = rate, damageDivisionRate = share, fixedDamageBase = fixedBase, option = option };
        Assert.Equal((what, damage), (what, Strike(blow).damage));
    }

    /// <summary>Half of the HP stays half when their maximum changes, and who lives goes on living.</summary>
    [Theory]
    [InlineData(500, 2000, 1000)]
    [InlineData(500, 100, 50)]
    [InlineData(1, 10, 1)]
    [InlineData(0, 2000, 0)]
    public void Hp_keep_their_share(int hp, int most, int left)
    {
        var life = new CharacterLife();
        life.Begin(1000);
        life.SetHp(hp);
        // 1 of 1000 would be 0.01 of 10, so any life left is raised to at least 1, while 0 stays
        // 0.
        life.ChangeMost(most);
        Assert.Equal(left, life.Hp);
    }

    [Fact]
    public void Luck_advantage_and_players_change_it()
    {
        var plain = new AttackData { skillPowerRate = 150, damageDivisionRate = 1, absorbHpRate = 0.5f, option = Option.Absorb };
        Assert.Equal((600, 300), Strike(plain, isCritical: true) is { critical: true } lucky ? (lucky.damage, lucky.absorbHp) : default);
        var tenacious = new BaseStatueInfo { statueType = StatueType.Tenacity, hp = 1000 };
        ((CharacterStatus)receiver.Status!).SetStatueInfo(new(tenacious, CharacterSide.Enemy));
        // The blow brings its own type, since this test gives the attacker no statue. Brave
        // against Tenacity takes 120 percent: 400 × 1.2 = 480.
        var brave = plain with { option = Option.OverrideStatueType, overrideStatueType = StatueType.Brave };
        Assert.Equal((480, StatueTypeAffinity.Win), Strike(brave) is var strong ? (strong.damage, strong.statueTypeAffinity) : default);
        BattleManager.Instance.battleMode = BattleManager.BattleMode.PVP;
        Assert.Equal(83, Strike(plain).damage);

        BattleManager.Instance.battleMode = BattleManager.BattleMode.None;
        ActionWorld.UseTables();
        // The receiver is Tenacity, so this one must change nothing; the next makes 480 × 1.1 =
        // 528.
        attacker.Affect.AddAffect(Bane(StatueType.Intelli), AffectSourceType.Statue, calcAffect: true);
        Assert.Equal(480, Strike(brave).damage);
        attacker.Affect.AddAffect(Bane(StatueType.Tenacity), AffectSourceType.Statue, calcAffect: true);
        Assert.Equal(528, Strike(brave).damage);
    }

    /// <summary>Whatever protects him, he feels a tenth of each blow.</summary>
    [Theory]
    [InlineData(-500, 200)]
    [InlineData(-990, 40)]
    public void Nobody_is_invincible(int permille, int damage)
    {
        ActionWorld.UseTables();
        // Values are permille: -500 leaves 400 × 0.5 = 200. -990 would leave 4, but the floor of a
        // tenth makes it 40.
        receiver.Affect.AddAffect(Ability("AF_DAMAGE_TAKEN_RATE", permille), AffectSourceType.Statue, calcAffect: true);
        Assert.Equal(damage, Strike(new() { skillPowerRate = 150, damageDivisionRate = 1 }).damage);
    }

    /// <summary>A tenth more damage, against one type only.</summary>
    static AbilityInfo Bane(StatueType whom) => Ability("AF_DAMAGE_RATE_AGAINST", 100, (int)whom);

    static AbilityInfo Ability(string effect, int value, int whom = 0) => new()
    {
        abilityId = "AB_TEST", abilityLevel = 1, isInit = true,
        abilityParamList = [new() { affectId = effect, giveLimit = -1, paramListLv1_0 = value, paramListLv1_1 = whom }],
    };

    AttackDamageInfo Strike(AttackData data, bool isCritical = false)
    {
        ((CharacterStatus)receiver.Status!).InitializePowers(0, Defense);
        var blow = new SceneObject("blow").Add<AttackCollision>();
        blow.Setup(attacker.Handle, data with { offensePower = Strength });
        // Seeds are tried from 0 upwards, so a run can be repeated. The loop has no limit: the
        // wanted outcome must be possible for this attacker.
        for (int seed = 0; ; seed++)
        {
            AttackDamageCalculator.Dice.SetSeed(seed);
            var info = AttackDamageCalculator.CalculateDamage(blow, receiver);
            if (info.critical == isCritical)
                return info;
        }
    }
}
