/*
 * Splits an effect into a record of what it is made of and a CharacterAffect with the counters
 * that change in battle. UpdateAffectCondition decides whether it is at work, UpdateAffectDuration
 * counts turns while it is, and ReduceUsableCount takes uses. The last two merely mark a finished
 * effect with IsDelete; taking it off the character is left to the caller. Values go from the
 * level through an optional restriction to a sum with the merged effects. For a stored battle,
 * Resume comes before ResumeCondition.
 */
namespace Qov.dtbattle;

/// <summary>What an effect is made of.</summary>
public sealed record CharacterAffectParam
{
    public required AffectTable.Param Row { get; init; }
    public required int[] generalValues { get; init; }
    public required AffectSourceType source { get; init; }

    /// <summary>From 1 to 10 for what grows with its ability; -1 for the rest.</summary>
    public int level { get; init; } = -1;

    public int usableCountMax { get; init; } = -1;
    public int sourceAbilityIdHash { get; init; }
    public int abilityAffectListIndex { get; init; }
    public int resumeCheckKey { get; init; }
    public DTSkillHpConfigAttrType hpConfigType { get; init; }

    /// <summary>The buff that gave it.</summary>
    public int buffUniqueId { get; init; } = GameConst.InvalidBuffUniqueId;

    /// <summary>Ends it after so many turns; 0 or less for never.</summary>
    public int affectDurationTurns { get; init; } = -1;

    public int sourceAffectIdHash => HashString.Hash(Row.affectId);
    public BaseAffectType baseAffect => Row.baseAffect;
    public AffectCondition condition => Row.prvs;

    /// <summary>A value at the effect's level. Abilities keep two of each, for the first and the tenth level.</summary>
    public int GetGeneralValue(int valIndex)
    {
        if (valIndex is < 0 or >= GameConst.AffectParamCount)
            return 0;
        // Skills and buffs keep one number per index, so their level plays no part. An array that
        // is too short gives 0.
        if (source is AffectSourceType.Skill or AffectSourceType.Buff)
            return generalValues.ElementAtOrDefault(valIndex);
        // The two numbers of a value lie side by side: index 2 reads entries 4 and 5.
        return GetAffectParamValue(level, generalValues.ElementAtOrDefault(2 * valIndex), generalValues.ElementAtOrDefault(2 * valIndex + 1));
    }

    public static int GetAffectParamValue(int level, int paramLvMin, int paramLvMax) => Abilities.GetAffectParamValue(level, paramLvMin, paramLvMax);
}

/// <summary>One effect on a character.</summary>
public sealed class CharacterAffect(CharacterAffectParam param)
{
    /// <summary>Others of the same kind that count with this one, each as often as this one does.</summary>
    readonly List<CharacterAffect> merged = [];

    /// <summary>What the limits for minds have left of the values.</summary>
    int[]? restriction;

    public CharacterAffectParam Param => param;
    public BaseAffectType BaseAffect => param.baseAffect;

    /// <summary>-1 until it is at work for the first time.</summary>
    public int DurationTurns { get; set; } = GameConst.DTAffectDurationInitialValue;

    /// <summary>-1 for no limit.</summary>
    public int UsableCount { get; set; } = param.usableCountMax;

    /// <summary>It is at work.</summary>
    public bool IsPrvs { get; private set; }
    public bool IsDelete { get; set; }
    /// <summary>
    /// How often the effect counts under a condition that counts something; 0 under the others.
    /// </summary>
    public int AmpliAffectNum { get; private set; }
    public long reciveDamageLog { get; set; }
    public long reciveBarrierLog { get; set; }

    /// <summary>Whether it works depends on a count, and so does how often.</summary>
    public bool IsAmpliAffect => param.condition is AffectCondition.PRVS_DEFEAT or AffectCondition.PRVS_ASSIST_USE or AffectCondition.PRVS_MEMBER_COUNT
        or AffectCondition.PRVS_STYPE_COUNT or AffectCondition.PRVS_UNDER_DEFEAT_DT or AffectCondition.PRVS_DEAD_PARTY;

    public bool AddThisTurn => DurationTurns == 0;
    public bool IsFromBuff => param.buffUniqueId != GameConst.InvalidBuffUniqueId;

    /// <param name="limit">False for the value before the limits for minds.</param>
    public int GetGeneralValue(int valIndex, bool limit = true)
    {
        // A restriction replaces this effect's own value, while merged effects apply theirs
        // themselves: 30 here with 20 and 10 merged gives 60. An effect must not reach itself
        // through merged, or the sum would never end.
        int value = limit && restriction is not null && valIndex is >= 0 and < GameConst.AffectParamCount ? restriction[valIndex] : param.GetGeneralValue(valIndex);
        foreach (var other in merged)
            value += other.GetGeneralValue(valIndex, limit);
        return value;
    }

    public int[] Values()
    {
        var values = new int[GameConst.AffectParamCount];
        for (int i = 0; i < values.Length; i++)
            values[i] = GetGeneralValue(i);
        return values;
    }

    /// <summary>
    /// The first call creates an array of zeros that stands in for all values at once, so an index
    /// that is not set reads as 0 from then on.
    /// </summary>
    public void SetRestrictionParameters(int index, int value) => (restriction ??= new int[GameConst.AffectParamCount])[index] = value;
    public void AddAffectParam(CharacterAffect affect) => merged.Add(affect);

    /// <summary>In place of those before.</summary>
    public void CountWith(IReadOnlyList<CharacterAffect> others)
    {
        merged.Clear();
        merged.AddRange(others);
    }

    /// <summary>This one, and those that count with it.</summary>
    public IEnumerable<CharacterAffect> WithMerged => merged.Prepend(this);

    /// <summary>
    /// A barrier of 500 that has taken 200 has 300 left; damage beyond its value leaves 0, not
    /// less.
    /// </summary>
    public long UsableBarrierValue => Math.Max(GetGeneralValue(0) - reciveBarrierLog, 0);

    /// <summary>Asks anew whether it is at work.</summary>
    public void UpdateAffectCondition(CharacterAffectGroup group, bool isBattleLoad)
    {
        // With no uses left it is off whatever its condition says; -1 passes as unlimited.
        IsPrvs = UsableCount != 0 && Holds(group, isBattleLoad);
        // Happens at the first time at work. If the condition lapses and holds again later, the
        // turns already counted stay.
        if (IsPrvs && DurationTurns == GameConst.DTAffectDurationInitialValue)
            DurationTurns = 0;
    }

    bool Holds(CharacterAffectGroup group, bool isBattleLoad)
    {
        // The number that many of the conditions below compare with.
        int value = GetGeneralValue(2);
        // These three need nothing but the statue's own data, so they are answered before an owner
        // or a running battle is asked for.
        switch (param.condition)
        {
            case AffectCondition.PRVS_NONE:
                return true;
            case AffectCondition.PRVS_CHARA:
                return group.StatueBaseParameter.characterTypeId == value;
            case AffectCondition.PRVS_ATRBT:
                // The value is a bit position: 3 tests the bit worth 8. IsDefined turns away
                // numbers that are no attribute before they are used for the shift.
                return Enum.IsDefined((StatueAttributeType)value) && (group.StatueBaseParameter.statueAttributeFlag & (1 << value)) > 0;
        }
        // Cleared before the early returns, so that no old count survives when the condition
        // fails.
        AmpliAffectNum = 0;
        // isBattleLoad lifts the demand for a running battle, not that for an owner.
        if (group.Owner is not { } owner || (!isBattleLoad && !owner.battle.IsBattle))
            return false;

        var (battle, handle, status) = (owner.battle, owner.Handle, owner.Status);
        var board = battle.Blackboard;
        switch (param.condition)
        {
            case AffectCondition.PRVS_KIVAKI: return battle.reversalManager.IsActive(handle);
            case AffectCondition.PRVS_DYING: return status.IsMoribundHp;
            // Fallen comrades do not count as company.
            case AffectCondition.PRVS_ALONE: return Team().All(other => other == owner || other.IsDead);
            case AffectCondition.PRVS_HALF_HP: return status.LeftHpRate <= 0.5f;
            case AffectCondition.PRVS_FULL_HP: return status.LeftHpRate >= 1;
            case AffectCondition.PRVS_SP_SKILL_USE_COUNT: return status.Skills.GetStatus(DTBattleButtonType.SpSkill2) is { Stock: > 0 };
            // The value is in thousandths: 700 holds from 70 percent of HP upwards.
            case AffectCondition.PRVS_OVER_HP: return status.LeftHpRate >= value / 1000f;
            case AffectCondition.PRVS_UNDER_HP: return status.LeftHpRate <= value / 1000f;
            case AffectCondition.PRVS_EVENT: return board.QuestCategoryId == value;
            // Asks for a running battle even during loading: a missing enemy list counts as 0 and
            // would fulfil this at once.
            case AffectCondition.PRVS_UNDER_ENEMY: return battle.IsBattle && value >= Enemies();
            case AffectCondition.PRVS_OVER_ENEMY: return battle.IsBattle && value <= Enemies();
            case AffectCondition.PRVS_UNDER_CHAIN: return value >= board.CurrentChainNum;
            case AffectCondition.PRVS_OVER_CHAIN: return value <= board.CurrentChainNum;
            case AffectCondition.PRVS_STATE: return group.HasAffect(value);
            case AffectCondition.PRVS_USE_GORVEMNILE: return battle.timeSkipManager.IsTimeSkipTeam(handle);
            case AffectCondition.PRVS_GORVEMNILE: return battle.timeSkipManager.IsTimeSkipEnemyTeam(handle);
            case AffectCondition.PRVS_USE_ZENDRITH: return battle.timeStopManager.IsTimeStopCharacter(handle);
            case AffectCondition.PRVS_ZENDRITH: return battle.timeStopManager.IsTimeStopOtherCharacter(handle);
        }
        // Reached by conditions that the switch above does not answer. Three living members give 3
        // and the effect works; a count of 0 turns it off.
        AmpliAffectNum = param.condition switch
        {
            AffectCondition.PRVS_MEMBER_COUNT => Team().Count(static member => !member.IsDead),
            AffectCondition.PRVS_STYPE_COUNT => Team().Count(member => member.Status.StatueType == status.StatueType),
            AffectCondition.PRVS_DEAD_PARTY => Team().Count(static member => member.IsDead),
            AffectCondition.PRVS_UNDER_DEFEAT_DT => board.GetPrivateCharaInfo(handle)?.killCharaNum ?? 0,
            _ => 0,
        };
        return AmpliAffectNum > 0;

        IEnumerable<Character> Team() => board.GetMyTeamList(handle) ?? [];
        int Enemies() => board.GetOpposeTeamList(handle)?.Count(static enemy => !enemy.IsDead) ?? 0;
    }

    public void UpdateAffectDuration(int turnCount)
    {
        // While the condition does not hold, turns neither pass nor end the effect.
        if (!IsPrvs || IsDelete)
            return;
        DurationTurns += turnCount;
        // With a limit of 3, three calls of one turn each end an effect that started at 0.
        IsDelete = (param.affectDurationTurns > 0 && DurationTurns >= param.affectDurationTurns) || UsableCount == 0;
    }

    /// <summary>False when there is no count to take from: without a limit nothing is used up.</summary>
    public bool ReduceUsableCount(int reduceCount)
    {
        if (IsDelete || UsableCount <= 0)
            return false;
        // Taking 3 from 2 leaves 0 and marks the effect. IsPrvs stays as it was until the
        // condition is asked again.
        UsableCount = Math.Max(0, UsableCount - reduceCount);
        IsDelete = UsableCount == 0;
        return true;
    }

    /// <summary>
    /// Makes the effect count as unused, with its full number of uses. IsPrvs waits for the next
    /// UpdateAffectCondition.
    /// </summary>
    public void Recover()
    {
        (AmpliAffectNum, DurationTurns, UsableCount) = (0, GameConst.DTAffectDurationInitialValue, param.usableCountMax);
        IsDelete = false;
    }

    /// <summary>
    /// A negative saved count on an effect with a limit means full: with a limit of 3, -1 becomes
    /// 3, while 0 stays used up.
    /// </summary>
    public void ResumeUsableCount(int usableCount) => UsableCount = usableCount < 0 && param.usableCountMax >= 0 ? param.usableCountMax : usableCount;

    /// <summary>
    /// Holds the saved state between Resume and ResumeCondition; null when nothing is waiting.
    /// </summary>
    int? savedAtWork;

    /// <summary>
    /// Puts back the saved answer in place of one worked out anew, and does so once. A saved 3
    /// means at work, and counts three times if the condition is one that counts.
    /// </summary>
    internal void ResumeCondition()
    {
        if (savedAtWork is { } times)
            (IsPrvs, AmpliAffectNum) = (times > 0, IsAmpliAffect ? times : 0);
        savedAtWork = null;
    }

    /// <summary>
    /// The condition is merely kept here, so an UpdateAffectCondition before ResumeCondition does
    /// not overwrite what was saved.
    /// </summary>
    internal void Resume(CharacterAffectResumeData saved)
    {
        savedAtWork = saved.atWork;
        ResumeUsableCount(saved.usableCount);
        (DurationTurns, reciveDamageLog, reciveBarrierLog) = (saved.durationTurns, saved.reciveDamageLog, saved.reciveBarrierLog);
    }
}
