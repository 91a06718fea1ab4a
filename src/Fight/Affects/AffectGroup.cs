using static Qov.BaseAffectType;

namespace Qov;

/// <summary>What conditions and boosts read of the statue itself.</summary>
public readonly record struct StatueBaseParam(int characterTypeId, int statueAttributeFlag, int hpMax, int offense, int defense);

/// <summary>All that works on a character, as menus see it: they ask for its powers by the rules of either battle.</summary>
public abstract class AffectGroup
{
    /// <summary>The first entries of the sums of both battles.</summary>
    protected enum Power { Hp, Offense, Defense }

    enum Way { Plain, Stack, Boost }

    static readonly Dictionary<BaseAffectType, (Power power, Way way, bool isRate)> powers = new()
    {
        [BASE_HP_CON] = (Power.Hp, Way.Plain, false),
        [BASE_HP_RATECON] = (Power.Hp, Way.Plain, true),
        [BASE_ATK_CON] = (Power.Offense, Way.Plain, false),
        [BASE_ATK_RATECON] = (Power.Offense, Way.Plain, true),
        [BASE_DEF_CON] = (Power.Defense, Way.Plain, false),
        [BASE_DEF_RATECON] = (Power.Defense, Way.Plain, true),
        [BASE_ATK_STACK_CON] = (Power.Offense, Way.Stack, false),
        [BASE_ATK_STACK_RATECON] = (Power.Offense, Way.Stack, true),
        [BASE_DEF_STACK_CON] = (Power.Defense, Way.Stack, false),
        [BASE_DEF_STACK_RATECON] = (Power.Defense, Way.Stack, true),
        [BASE_DEF_BOOST_ATK] = (Power.Offense, Way.Boost, false),
        [BASE_HP_BOOST_ATK] = (Power.Offense, Way.Boost, false),
        [BASE_ATK_BOOST_DEF] = (Power.Defense, Way.Boost, false),
        [BASE_HP_BOOST_DEF] = (Power.Defense, Way.Boost, false),
        [BASE_DEF_BOOST_HP] = (Power.Hp, Way.Boost, false),
        [BASE_ATK_BOOST_HP] = (Power.Hp, Way.Boost, false),
    };

    /// <summary>One for a panel that counts by the rules of a battle. Each battle brings its own.</summary>
    public static Dictionary<BattleType, Func<AffectGroup>> OfPanels { get; } = [];

    public StatueBaseParam StatueBaseParameter { get; private set; }

    /// <param name="bonus">What the statue's assists add.</param>
    public void Describe(BaseStatueInfo statue, AssistStatueAddParamCalculator.AddParam bonus)
    {
        int flags = 0;
        foreach (var tribe in statue.tribeTypeList)
            flags |= 1 << ((int)tribe.tribeTypeId % 32);
        StatueBaseParameter = new(statue.charaTypeId, flags, (int)statue.hp + bonus.hp, statue.atk + bonus.atk, statue.def + bonus.def);
    }

    /// <summary>What is added to HP, attack and defence, in this order.</summary>
    public abstract AffectConfigInfo Powers { get; }

    // Values that count only where turns are taken

    public virtual int AddedSpeed(int speed) => 0;
    public virtual int AddedEvasion(int evasion) => 0;
    public virtual int AddedHitrate(int hitrate) => 0;
    public virtual int AddedCriticalRate(int rate) => 0;

    public abstract void AddAffect(AbilityInfo? ability, AffectSourceType sourceType, bool calcAffect);

    /// <summary>Minds give together no more than the table allows.</summary>
    public abstract void Restriction();

    /// <summary>Sums up what is at work.</summary>
    public abstract void CalcAffect();

    /// <summary>False for an effect that doesn't change powers.</summary>
    protected bool AddPower(BaseAffectType type, int value, int cap)
    {
        if (!powers.TryGetValue(type, out var place))
            return false;
        if (place.way == Way.Stack)
            Powers.infos[(int)place.power].Stack(value, cap, place.isRate);
        else
            Powers.Add((int)place.power, place.way == Way.Boost ? CalcParamBoostValue(value, type) : value, place.isRate);
        return true;
    }

    /// <summary>What adds up only to a cap is complete.</summary>
    protected void FoldPowers()
    {
        foreach (ref var info in Powers.infos.AsSpan())
            info.Fold();
    }

    /// <summary>A share of one of the statue's own values.</summary>
    int CalcParamBoostValue(int permillage, BaseAffectType type) => AffectFixAndRateConfigInfo.Round(permillage * 0.001f * type switch
    {
        BASE_HP_BOOST_ATK or BASE_HP_BOOST_DEF => StatueBaseParameter.hpMax,
        BASE_ATK_BOOST_DEF or BASE_ATK_BOOST_HP => StatueBaseParameter.offense,
        _ => StatueBaseParameter.defense,
    });
}
