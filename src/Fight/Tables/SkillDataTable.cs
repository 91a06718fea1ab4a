namespace Qov;

/// <summary>A skill of the action battle.</summary>
public sealed partial class SkillData : Record
{
    /// <summary>The number at its end names the action set: "SKILL_4000_02" plays "SKILL_02", and 0 is the plain attack.</summary>
    [Called("skill")] public string skillId = "";

    /// <summary>Text labels.</summary>
    [Names("text")] public string name = "", detail = "";

    public SkillType skillType;
    public SkillButtonType buttonType = SkillButtonType.ONE_ATTACK;

    /// <summary>Percent of the attacker's strength at the first and at the tenth level; below 0 it heals.</summary>
    public int magnificationLv01 = 100, magnificationLv10 = 100, pvpMagnificationLv01 = 100, pvpMagnificationLv10 = 100;

    /// <summary>Seconds.</summary>
    public int coolDown;

    /// <summary>Uses in a battle; 0 sets no limit.</summary>
    public int limitCount;

    /// <summary>From how far it can begin, in hundredths of a metre.</summary>
    public int range;

    /// <summary>When it can be used although nothing else can.</summary>
    public SkillUsableCondition usableCondition;

    /// <summary>It calls somebody.</summary>
    public bool summons;

    /// <summary>What it gives back: percent of the most HP, or of the damage that it absorbs.</summary>
    public int recoverPercent;
}

public sealed partial class SkillDataTable : Record
{
    static Dictionary<string, SkillData> rows = [];

    public List<SkillData> skillDataList = [];

    [MasterTable]
    public static void Use(SkillDataTable table) => rows = table.skillDataList.ToDictionary(static row => row.skillId);

    /// <summary>Empty for a skill that the table doesn't know.</summary>
    public static SkillData GetParametor(string? id) => rows.GetValueOrDefault(id ?? "") ?? new SkillData();
}
