namespace Qov;

public enum SpecialRetireCondition { None, Enemy, Map }

/// <summary>When a statue falls in a scene of its own: by somebody's hand, or somewhere.</summary>
public sealed partial class SpecialRetireData : Record
{
    public SpecialRetireCondition condition;

    /// <summary>Who: a statue id, or the three digits of a character. Or where: a part of the map's name.</summary>
    [Plain] public string conditionParam1 = "";

    /// <summary>With which skill; "0" for any.</summary>
    [Plain] public string conditionParam2 = "";

    [Names("shot")] public int longExcelCameraId = GameConst.InvalidExcelCameraId, shortExcelCameraId = GameConst.InvalidExcelCameraId;

    /// <param name="killer">A statue id; null for nobody.</param>
    public bool Fits(string map, string? killer, string? skillId) => condition switch
    {
        SpecialRetireCondition.Map => conditionParam1.Length > 0 && map.Contains(conditionParam1, StringComparison.Ordinal),
        SpecialRetireCondition.Enemy => killer is not null && IsMeant(killer)
            && (conditionParam2 == "0" || (conditionParam2.Length > 0 && skillId == conditionParam2)),
        _ => false,
    };

    /// <summary>Three digits stand for a character in all costumes.</summary>
    bool IsMeant(string statueId) => conditionParam1.Length == 3
        ? statueId.Length >= 4 && statueId.StartsWith(conditionParam1, StringComparison.Ordinal)
        : conditionParam1.Contains('_') && conditionParam1 == statueId;
}

public sealed partial class SpecialSkillSceneData : Record
{
    /// <summary>Of the skill that it belongs to.</summary>
    public int spSkillVariation;

    /// <summary>Who else comes: whose voice he has, and his model.</summary>
    [Names("statue")] public string spSkillSceneParam1 = "";
    [Names("figure")] public string spSkillSceneParam2 = "";
}

/// <summary>Scenes that only some statues have.</summary>
public sealed partial class StatueSpecialSceneDataTable : Record
{
    public sealed partial class Data : Record
    {
        [Names("statue")] public string statueId = "";
        public SpecialRetireData? specialRetireData, dtSpecialRetireData;
        public SpecialSkillSceneData? spcialSkillSceneData;
    }

    static Dictionary<string, Data> scenes = [];

    public List<Data> dataList = [];

    [MasterTable]
    public static void Use(StatueSpecialSceneDataTable table) =>
        scenes = table.dataList.DistinctBy(static data => data.statueId).ToDictionary(static data => data.statueId);

    public static Data? GetSpecialSceneData(string statueId) => scenes.GetValueOrDefault(statueId);

    /// <summary>Who else comes into a statue's scene of its special skill, by his number and his model; mostly nobody.</summary>
    public static (int Person, string Model)? GetGuest(string statueId, int spSkillVariation)
    {
        if (GetSpecialSceneData(statueId)?.spcialSkillSceneData is not { spSkillSceneParam2: { Length: > 0 } model } scene
            || scene.spSkillVariation != spSkillVariation
            || !int.TryParse(StatueActionResourceUtil.GetPersonalIdFromCharacterId(model), out int person))
            return null;
        return (person, model);
    }
}
