namespace Qov.dtbattle;

/// <summary>An effect at work that a buff gave.</summary>
public readonly record struct AffectBuffParameter(HashString buffId, int[] affectParameters, ObjectHandle sourceHandle,
    CharacterAffect affect);

/// <summary>
/// Everything that works on a character: effects of abilities, minds and skills, and buffs with theirs. Whoever changes it
/// sums it up anew, and the formulas read the sums.
/// </summary>
public sealed partial class CharacterAffectGroup : AffectGroup<CharacterAffect>
{
    readonly List<CharacterAffectBuff> buffs = [];

    /// <summary>None outside of battles, where whatever depends on one rests.</summary>
    public Character? Owner { get; private set; }

    public List<CharacterAffectBuff> GetBuffList() => buffs;

    /// <summary>The buffs as the turn has left them, for the presentation.</summary>
    public List<CharacterAffectBuff> GetPlayBuffList() => playBuffs;

    readonly List<CharacterAffectBuff> playBuffs = [];

    public void Setup(Character? owner, BaseStatueInfo statueInfo, AssistStatueAddParamCalculator.AddParam bonus,
        CharacterManager.CorrectionParameter? streak)
    {
        Owner = owner;
        if (owner is { battle: { BattleMode: BattleMode.PVP } battle } && streak is not null
            && battle.teamManager.GetTeamType(owner.Handle) == TeamType.Player)
            winStreak = (streak.pvpWinningStreakAtkRate / 10, streak.pvpWinningStreakDefRate / 10);
        AssistStatueBonusConfig[DTCharacterStatusConfigType.HpPower].fixedValue += bonus.hp;
        AssistStatueBonusConfig[DTCharacterStatusConfigType.OffensePower].fixedValue += bonus.atk;
        AssistStatueBonusConfig[DTCharacterStatusConfigType.DefensePower].fixedValue += bonus.def;
        Describe(statueInfo, bonus);
    }

    protected override CharacterAffect Create(in CharacterAffectParam param)
    {
        var affect = new CharacterAffect(param);
        affect.UpdateAffectCondition(this, isBattleLoad: false);
        return affect;
    }

    protected override void Update(CharacterAffect affect) => affect.UpdateAffectCondition(this, isBattleLoad: false);

    protected override void OnUsedUp(CharacterAffect affect)
    {
        if (buffs.Find(buff => buff.buffUniqueId == affect.Param.buffUniqueId) is { } buff)
            Remove(buff);
    }

    /// <summary>An effect that a skill or the game itself gives, without a buff.</summary>
    public CharacterAffect? AddSkillAffect(string affectId, int[] values, int usableCount, int durationTurns, bool calcAffect = true)
    {
        var param = new CharacterAffectParam
        {
            Row = null!, source = AffectSourceType.Skill, usableCountMax = usableCount, generalValues = values,
        };
        var affect = AddAffect(affectId, param, calcAffect);
        affect?.AffectDurationTurns = durationTurns;
        return affect;
    }

    /// <summary>The values of all of them added up; none without any.</summary>
    public int[]? GetBaseAffectParameter(BaseAffectType type)
    {
        int[]? sum = null;
        foreach (var affect in GetBaseAffectList(type))
        {
            sum ??= new int[GameConst.AffectParamCount];
            for (int i = 0; i < sum.Length; i++)
                sum[i] += affect.GetGeneralValue(i);
        }
        return sum;
    }

    /// <summary>Each that is at work; who has it by nature, or from the air, gives it to himself.</summary>
    public List<AffectBuffParameter> GetBaseAffectParameterList(BaseAffectType type)
    {
        var found = new List<AffectBuffParameter>();
        foreach (var affect in GetBaseAffectList(type))
            if (!affect.IsFromBuff)
                found.Add(new(default, affect.Values(), Owner?.Handle ?? default, affect));
            else if (buffs.Find(buff => buff.buffUniqueId == affect.Param.buffUniqueId) is { } buff)
                found.Add(new(buff.buffId, affect.Values(), buff.sourceHandle, affect));
        return found;
    }

    public bool IsBaseAffectThisTurn(BaseAffectType type) => GetBaseAffectList(type).FirstOrDefault() is { AddThisTurn: true };

    public bool GetAffectChainRate(out double chainRate)
    {
        chainRate = 0;
        if (!HasBaseAffect(BaseAffectType.BASE_DT_CHAIN_FIXCON))
            return false;
        chainRate = GetBaseAffectList(BaseAffectType.BASE_DT_CHAIN_FIXCON).Max(static affect => affect.GetGeneralValue(0)) / 100d;
        return true;
    }

    /// <summary>The type that an effect gives instead of the statue's own.</summary>
    public StatueType? GetAffectedStatueType() =>
        HasBaseAffect(BaseAffectType.BASE_DT_CHANGE_STYPE) ? (StatueType)GetBaseAffectList(BaseAffectType.BASE_DT_CHANGE_STYPE).Last()
            .GetGeneralValue(0) : null;

    /// <summary>None if he answers nobody.</summary>
    public CounterAffect? Counter => GetBaseAffectParameter(BaseAffectType.BASE_DT_COUNTER_SKL) is { } values
        ? new(values[0], values[1], values[2], values[3], values[4]) : null;

    public bool CheckCounterTargetSkillClass(int checkSkillClass) => Counter?.Answers(checkSkillClass) == true;

    /// <summary>What barriers leave of a hit. Those that stop everything come first, then the larger ones.</summary>
    public long CalcDamageWithBarrierAffect(long damage)
    {
        if (!HasBaseAffect(BaseAffectType.BASE_DT_BARRIER))
            return damage;
        var barriers = GetBaseAffectList(BaseAffectType.BASE_DT_BARRIER).OrderBy(static barrier => barrier.GetGeneralValue(0) == 0 ? 0 : 1)
            .ThenByDescending(static barrier => barrier.GetGeneralValue(1)).ThenByDescending(static barrier => barrier.GetGeneralValue(0))
                .ThenByDescending(static barrier => barrier.DurationTurns);
        foreach (var barrier in barriers.ToList())
        {
            int uses = 1;
            long left = barrier.UsableBarrierValue;
            if (barrier.GetGeneralValue(0) == 0)
                damage = 0;
            else if (barrier.GetGeneralValue(1) == (int)AffectBarrierType.Threshold)
                damage = left >= damage ? 0 : damage;
            else
            {
                if (left > 0)
                {
                    barrier.reciveBarrierLog += damage;
                    damage = Math.Max(damage - left, 0);
                }
                if (barrier.UsableBarrierValue <= 0)
                    uses = barrier.Param.usableCountMax;
            }
            ReduceAffectUsableCount(barrier, uses);
            if (damage < 1)
                break;
        }
        return damage;
    }

    public void AddReciveDamageLog(BaseAffectType type, long damage)
    {
        foreach (var affect in GetBaseAffectList(type))
            affect.reciveDamageLog += damage;
    }
}
