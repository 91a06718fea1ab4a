using System.Runtime.InteropServices;

namespace Qov.dtbattle;

/// <summary>An effect at work that a buff gave, with its first values.</summary>
public readonly record struct AffectBuffParameter(HashString buffId, ObjectHandle sourceHandle, int Value, int Second, int Third);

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
        if (owner is not null)
            Expect();
    }

    /// <summary>What comes and goes during a fight.</summary>
    void Expect()
    {
        const int Buffs = 16, Effects = 24;
        Expect(Effects);
        while (idleBuffs.Count < Buffs)
            idleBuffs.Push(CharacterAffectBuff.Create());
        buffs.EnsureCapacity(Buffs);
        playBuffs.EnsureCapacity(Buffs);
        goneBuffs.EnsureCapacity(Buffs);
        found.EnsureCapacity(Buffs);
        restored.EnsureCapacity(2 * Effects);
        effectRecords.Fill(Effects);
        buffRecords.Fill(Buffs);
    }

    protected override void Update(CharacterAffect affect) => affect.UpdateAffectCondition(this, isBattleLoad: false);

    protected override void OnUsedUp(CharacterAffect affect)
    {
        if (BuffOf(affect) is { } buff)
            Remove(buff);
    }

    CharacterAffectBuff? BuffOf(CharacterAffect affect)
    {
        foreach (var buff in buffs)
            if (buff.buffUniqueId == affect.Param.buffUniqueId)
                return buff;
        return null;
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

    /// <summary>The values of all of them added up, until the next are asked for; none without any.</summary>
    public ReadOnlySpan<int> GetBaseAffectParameter(BaseAffectType type)
    {
        bool any = false;
        Array.Clear(added);
        foreach (var affect in GetBaseAffectList(type))
        {
            any = true;
            for (int i = 0; i < added.Length; i++)
                added[i] += affect.GetGeneralValue(i);
        }
        return any ? added : default;
    }

    readonly int[] added = new int[GameConst.AffectParamCount];
    readonly List<AffectBuffParameter> found = [];

    /// <summary>
    /// Each that is at work, until the next are asked for. Who has it by nature, or from the air, gives it to himself.
    /// </summary>
    public ReadOnlySpan<AffectBuffParameter> GetBaseAffectParameterList(BaseAffectType type)
    {
        found.Clear();
        foreach (var affect in GetBaseAffectList(type))
            if (!affect.IsFromBuff)
                Add(affect, default, Owner?.Handle ?? default);
            else if (BuffOf(affect) is { } buff)
                Add(affect, buff.buffId, buff.sourceHandle);
        return CollectionsMarshal.AsSpan(found);

        void Add(CharacterAffect affect, HashString buffId, ObjectHandle source) =>
            found.Add(new(buffId, source, affect.GetGeneralValue(0), affect.GetGeneralValue(1), affect.GetGeneralValue(2)));
    }

    public bool IsBaseAffectThisTurn(BaseAffectType type)
    {
        foreach (var first in GetBaseAffectList(type))
            return first.AddThisTurn;
        return false;
    }

    public bool GetAffectChainRate(out double chainRate)
    {
        int? most = null;
        foreach (var affect in GetBaseAffectList(BaseAffectType.BASE_DT_CHAIN_FIXCON))
            most = Math.Max(most ?? int.MinValue, affect.GetGeneralValue(0));
        chainRate = (most ?? 0) / 100d;
        return most is not null;
    }

    /// <summary>The type that an effect gives instead of the statue's own.</summary>
    public StatueType? GetAffectedStatueType()
    {
        StatueType? last = null;
        foreach (var affect in GetBaseAffectList(BaseAffectType.BASE_DT_CHANGE_STYPE))
            last = (StatueType)affect.GetGeneralValue(0);
        return last;
    }

    /// <summary>None if he answers nobody.</summary>
    public CounterAffect? Counter => GetBaseAffectParameter(BaseAffectType.BASE_DT_COUNTER_SKL) is { IsEmpty: false } values
        ? new(values[0], values[1], values[2], values[3], values[4]) : null;

    public bool CheckCounterTargetSkillClass(int checkSkillClass) => Counter?.Answers(checkSkillClass) == true;

    /// <summary>What barriers leave of a hit. Those that stop everything come first, then the larger ones.</summary>
    public long CalcDamageWithBarrierAffect(long damage)
    {
        if (!HasBaseAffect(BaseAffectType.BASE_DT_BARRIER))
            return damage;
        var barriers = Gather(BaseAffectType.BASE_DT_BARRIER);
        for (int i = 1; i < barriers.Count; i++)
            for (int place = i; place > 0 && Rank(barriers[place]).CompareTo(Rank(barriers[place - 1])) > 0; place--)
                (barriers[place - 1], barriers[place]) = (barriers[place], barriers[place - 1]);
        foreach (var barrier in barriers)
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
        PutAway(barriers);
        return damage;

        static (bool stopsAll, int kind, int value, int turns) Rank(CharacterAffect barrier) =>
            (barrier.GetGeneralValue(0) == 0, barrier.GetGeneralValue(1), barrier.GetGeneralValue(0), barrier.DurationTurns);
    }

    public void AddReciveDamageLog(BaseAffectType type, long damage)
    {
        foreach (var affect in GetBaseAffectList(type))
            affect.reciveDamageLog += damage;
    }
}
