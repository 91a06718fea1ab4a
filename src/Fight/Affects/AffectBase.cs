namespace Qov;

/// <summary>One effect on a character, as far as both battles know it alike: its values, limits, counts and uses.</summary>
/// <typeparam name="T">The class itself.</typeparam>
public abstract class AffectBase<T> where T : AffectBase<T>
{
    CharacterAffectParam param;

    /// <summary>What the limits for minds have left of the values.</summary>
    int[]? restriction;

    /// <summary>Others of the same kind that count with this one, each as often as this one does.</summary>
    public IReadOnlyList<T> Merged => merged;
    readonly List<T> merged = [];

    /// <summary>One that has gone serves again: nothing of its last use may stay.</summary>
    public virtual void Begin(in CharacterAffectParam param)
    {
        this.param = param;
        restriction = null;
        IsPrvs = false;
        merged.Clear();
        Renew();
    }

    void Renew()
    {
        UsableCount = param.usableCountMax;
        AmpliAffectNum = 0;
        IsDelete = false;
    }

    public ref readonly CharacterAffectParam Param => ref param;
    public BaseAffectType BaseAffect => param.baseAffect;

    /// <summary>-1 for no limit.</summary>
    public int UsableCount { get; set; }

    /// <summary>It is at work.</summary>
    public bool IsPrvs { get; protected set; }
    public bool IsDelete { get; set; }
    public int AmpliAffectNum { get; protected set; }

    /// <summary>Whether it works depends on a count, and so does how often.</summary>
    public bool IsAmpliAffect => param.condition is AffectCondition.PRVS_DEFEAT or AffectCondition.PRVS_ASSIST_USE
        or AffectCondition.PRVS_MEMBER_COUNT or AffectCondition.PRVS_STYPE_COUNT
        or AffectCondition.PRVS_UNDER_DEFEAT_DT or AffectCondition.PRVS_DEAD_PARTY;

    public bool IsFromBuff => param.buffUniqueId != GameConst.InvalidBuffUniqueId;

    /// <param name="limit">False for the value before the limits for minds.</param>
    public int GetGeneralValue(int valIndex, bool limit = true)
    {
        int value = limit && restriction is not null && valIndex is >= 0 and < GameConst.AffectParamCount
            ? restriction[valIndex] : param.GetGeneralValue(valIndex);
        foreach (var other in merged)
            value += other.GetGeneralValue(valIndex, limit);
        return value;
    }

    public void SetRestrictionParameters(int index, int value) => (restriction ??= new int[GameConst.AffectParamCount])[index] = value;
    public void AddAffectParam(T affect) => merged.Add(affect);

    /// <summary>In place of those before.</summary>
    public void CountWith(ReadOnlySpan<T> others)
    {
        merged.Clear();
        merged.AddRange(others);
    }

    /// <summary>Whether the buff gave it, or one that counts with it.</summary>
    public bool ComesFrom(int buffUniqueId)
    {
        foreach (var other in merged)
            if (other.ComesFrom(buffUniqueId))
                return true;
        return param.buffUniqueId == buffUniqueId;
    }

    /// <summary>False when there is no count to take from: without a limit nothing is used up.</summary>
    public bool ReduceUsableCount(int reduceCount)
    {
        if (IsDelete || UsableCount <= 0)
            return false;
        UsableCount = Math.Max(0, UsableCount - reduceCount);
        IsDelete = UsableCount == 0;
        return true;
    }

    public virtual void Recover() => Renew();

    /// <summary>What conditions on the statue itself say; null for all others.</summary>
    protected bool? HoldsFor(in StatueBaseParam statue)
    {
        int value = GetGeneralValue(2);
        return param.condition switch
        {
            AffectCondition.PRVS_NONE => true,
            AffectCondition.PRVS_CHARA => statue.characterTypeId == value,
            AffectCondition.PRVS_ATRBT => EnumUtil.IsMember<StatueAttributeType>(value) && (statue.statueAttributeFlag & (1 << value)) > 0,
            _ => null,
        };
    }

    /// <summary>What conditions on its HP say; null for all others.</summary>
    protected bool? HoldsAt(float leftHpRate) => param.condition switch
    {
        AffectCondition.PRVS_HALF_HP => leftHpRate <= 0.5f,
        AffectCondition.PRVS_FULL_HP => leftHpRate >= 1,
        AffectCondition.PRVS_OVER_HP => leftHpRate >= GetGeneralValue(2) / 1000f,
        AffectCondition.PRVS_UNDER_HP => leftHpRate <= GetGeneralValue(2) / 1000f,
        _ => null,
    };
}
