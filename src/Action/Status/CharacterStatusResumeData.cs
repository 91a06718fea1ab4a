namespace Qov;

/// <summary>A character as a stored battle remembers it.</summary>
public partial class CharacterStatusResumeData : Record
{
    public int hp, killOtherCharacterCount;

    /// <summary>Thousandths of its strength that it has from a united team, or has given to it.</summary>
    public int uniteBonus;

    // What only some statues have
    public int familiarGauge, fearPoint, fearPointPatternIndex;
    public float familiarGaugeHighModeSecLeft;
    public List<int> expertMemorizedSkillIdList = [];

    /// <summary>By slot.</summary>
    public List<SkillResumeData> skill = [];

    public List<BuffResumeData> abnormal = [];
    public List<AffectResumeData> affectList = [];
}

public partial class SkillResumeData : Record
{
    public float coolTime;
    public int usableCount;
}

/// <summary>A buff with the time that it had left; 0 for one that lasts.</summary>
public partial class BuffResumeData : Record
{
    public string buffId = "";
    public int level;
    public float seconds;
}

/// <summary>An ability's effect that can be used up.</summary>
public partial class AffectResumeData : Record
{
    public string affectId = "";
    public int usableCount;
}
