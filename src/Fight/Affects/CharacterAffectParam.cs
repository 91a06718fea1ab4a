namespace Qov;

/// <summary>What an effect is made of.</summary>
public readonly record struct CharacterAffectParam()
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

    /// <summary>The buff that gave it.</summary>
    public int buffUniqueId { get; init; } = GameConst.InvalidBuffUniqueId;

    public int sourceAffectIdHash => HashString.Hash(Row.affectId);
    public BaseAffectType baseAffect => Row.baseAffect;
    public AffectCondition condition => Row.prvs;

    /// <summary>A value at the effect's level. Abilities keep two of each, for the first and the tenth level.</summary>
    public int GetGeneralValue(int valIndex)
    {
        if (valIndex is < 0 or >= GameConst.AffectParamCount)
            return 0;
        if (source is AffectSourceType.Skill or AffectSourceType.Buff)
            return generalValues.ElementAtOrDefault(valIndex);
        int first = generalValues.ElementAtOrDefault(2 * valIndex), tenth = generalValues.ElementAtOrDefault(2 * valIndex + 1);
        return GetAffectParamValue(level, first, tenth);
    }

    public static int GetAffectParamValue(int level, int paramLvMin, int paramLvMax) =>
        Abilities.GetAffectParamValue(level, paramLvMin, paramLvMax);
}
