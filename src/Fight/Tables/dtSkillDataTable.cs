using System.Globalization;

namespace Qov.dtbattle;

public enum DTSkillProcessType { NONE, DAMAGE, BUFF, HEAL, WORLD, CALVORN, AFFECT, CHANGE, DEAD_CHANGE, ERACE, RECOVERY, DEAD, GORVEMNILE }
public enum DTSkillTargetType { NONE, ENEMY, ENEMY_ALL, TEAM, TEAM_ALL, TEAM_MINE, TEAM_OTHER, TEAM_OTHER_ALL, ALL }
public enum DTSkillHpConfigAttrType { NONE, RUZEL, VMP, PHYSICAL, WEXEL_PHY, MIND, FIRE, ELECTOCAL, UV, FUSION, NODEF }

/// <summary>The resistance that may keep a buff away. With HIT it lands exactly when the skill does.</summary>
public enum DTBuffResistCategory
{
    NONE, RUZEL, BIND, ATKDOWN, DEFDOWN, HITDOWN, AVODOWN, CTDOWN, SPDDOWN, SRIP, STUN, VAMPIRE, MIND, HIT, AGING, NODEF, CHANGESTYPE,
}

/// <summary>What takes a buff away.</summary>
public enum DTBuffEraceType
{
    NONE, SYSTEM, BIND_TYPE, DOWN_TYPE, SLIP_TYPE, UP_TYPE, HEAL_TYPE, COUNTER_TYPE, SEAL_TYPE, ZENDRITH_TYPE, CHANGE_STYPE,
}
public enum DTBuffEraceTiming { TURN_END, TURN_BEGINING }

/// <summary>One skill.</summary>
public sealed partial class dtSkillData : Record
{
    [Called("skill")] public string dtSkillId = "";

    /// <summary>The skill's record for display; the number at its end names what the character plays.</summary>
    [Plain] public string viewSkillId = "";

    [Names("text")] public string dtSkillName = "", dtSkillProfileText = "";
    public SkillType dtSkillType;
    public SkillButtonType dtButtonType;

    /// <summary>What it takes from the action gauge.</summary>
    public int skillWait;

    [Names("damage rank")] public int damageRank;

    /// <summary>Uses in a battle; below 1 there is no limit.</summary>
    public int dtLimitCount;

    /// <summary>The turns it rests: at level 0 and at level 10.</summary>
    public int dtMinCoolTurn, dtMaxCoolTurn;

    /// <summary>In percent. With the flag it can't miss.</summary>
    public int hitRate, hitFlag;
    public int criticalRate;

    /// <summary>What it gives to the reversal gauge.</summary>
    public int gubbubuRate;

    /// <summary>How the skill is announced: A, A2, B…</summary>
    [Names("way to film")] public string dtCamera = "";

    public BoolType dtPositioning;
    public int dtRange;
    [Names("half of a skill")] public string mainSkillCategory = "", subSkillCategory = "";

    /// <summary>Usable by the one who stopped time; usable by those whose time is skipped.</summary>
    public int useZendrith, useGorv;
    public int forceNormalCamera;

    /// <summary>What whoever answers attacks looks at: one of the <see cref="Classes"/>.</summary>
    [Names("class of skills")] public string skillClass = "";

    public int dtRangeMin, dtRangeMax;

    /// <summary>It strikes with what he holds; it comes from afar; it helps, or strikes nobody.</summary>
    public static readonly string[] Classes = ["blow", "ray", "aid"];

    /// <summary>How many turns it rests.</summary>
    public int CoolTurnAt(int level) => dtMinCoolTurn + (int)MathF.Ceiling((dtMaxCoolTurn - dtMinCoolTurn) / 10f * level);

    /// <summary>The number after the last underscore; -1 for none.</summary>
    public int SkillManageId => SkillInfo.SkillIdStrToSkillId(viewSkillId);
}

/// <summary>What one half of a skill does, and to whom.</summary>
public sealed partial class dtSkillCategory : Record
{
    [Called("half of a skill")] public string dtSkillCategoryId = "";
    public DTSkillTargetType TargetType;
    public DTSkillProcessType ProcessType;

    /// <summary>How long what it gives lasts.</summary>
    public int turn;

    /// <summary>
    /// DAMAGE, HEAL: the kind of damage. BUFF: ids of buffs. AFFECT: an effect and its two values. ERACE: a kind of buff, and how many.
    /// RECOVERY: the percentage of the HP that comes back.
    /// </summary>
    [Plain] public List<string> paramList = [];

    public string GetParam(int index) => paramList.ElementAtOrDefault(index) ?? "";

    /// <summary>Of an effect that it gives. Nobody changes the array.</summary>
    public int[] EffectValues => field ??= [GetNumber(1), GetNumber(2), .. new int[GameConst.AffectParamCount - 2]];

    public int GetNumber(int index, int otherwise = 0) =>
        int.TryParse(GetParam(index), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : otherwise;

    public DTSkillHpConfigAttrType hpConfigAttr =>
        ProcessType is DTSkillProcessType.DAMAGE or DTSkillProcessType.HEAL
            ? EnumUtil.Parse<DTSkillHpConfigAttrType>(GetParam(0)) : DTSkillHpConfigAttrType.NONE;
}

public sealed partial class dtBuff : Record
{
    [Called("buff of turns")] public string dtBuffId = "";
    [Names("text")] public string dtBuffText = "";
    public DTBuffResistCategory resist;
    public DTBuffEraceType eraceId;
    [Plain] public string icon = "";
    [Names("look of a buff")] public string buffEffectId = "";
    public DTBuffEraceTiming eraceTiming;
    [Names("effect of an ability")] public string affectID = "";

    /// <summary>How often the effect works; -1 sets no limit.</summary>
    public int giveLimit;

    public int maxStackNum;

    /// <summary>The effect's values; names stand as their hashes.</summary>
    public List<int> paramList = [];

    /// <summary>All of them. Nobody changes the array.</summary>
    public int[] Params => field ??= [.. Enumerable.Range(0, GameConst.AffectParamCount).Select(GetParam)];

    public bool ableStack => maxStackNum > 1;
    public int GetParam(int index)
    {
        if (index >= 0 && index < paramList.Count)
            return paramList[index];
        return index is >= 0 and < GameConst.AffectParamCount ? 0 : GameConst.InvalidAffectParam;
    }
}

/// <summary>How a buff looks: as it comes, while it lasts, as it goes.</summary>
public sealed partial class dtBuffEff : Record
{
    [Called("look of a buff")] public string dtBuffEffectId = "";
    [Names("timeline")] public string buffEffectIn = "", buffEffectLoop = "", buffEffectOut = "";
    [Names("action set")] public string action = "";
}

/// <summary>The classes of skills that a counter answers.</summary>
public sealed partial class dtCounterData : Record
{
    [Called("counter of blows")] public string dtCounterId = "";
    public List<int> paramList = [];
}

/// <summary>All skills and buffs of the turn-based battle. Of two records with one id the first counts.</summary>
public sealed partial class dtSkillDataTable : Record
{
    static Dictionary<int, dtSkillData> skills = [];
    static Dictionary<int, dtSkillCategory> categories = [];
    static Dictionary<int, dtBuff> buffs = [];
    static Dictionary<int, dtBuffEff> buffEffects = [];
    static Dictionary<int, dtCounterData> counters = [];

    public List<dtSkillData> skillDataList = [];
    public List<dtSkillCategory> categoryList = [];
    public List<dtBuff> buffList = [];
    public List<dtBuffEff> buffEffList = [];
    public List<dtCounterData> counterList = [];

    [MasterTable("dtbattle_skill_data_table")]
    public static void Use(dtSkillDataTable table)
    {
        skills = ById(table.skillDataList, static row => row.dtSkillId);
        categories = ById(table.categoryList, static row => row.dtSkillCategoryId);
        buffs = ById(table.buffList, static row => row.dtBuffId);
        buffEffects = ById(table.buffEffList, static row => row.dtBuffEffectId);
        counters = ById(table.counterList, static row => row.dtCounterId);
        // Now, and not in the midst of a fight
        foreach (var category in table.categoryList)
            _ = category.EffectValues;
        foreach (var buff in table.buffList)
            _ = buff.Params;
    }

    static Dictionary<int, T> ById<T>(List<T> rows, Func<T, string> id) where T : Record
    {
        var found = new Dictionary<int, T>(rows.Count);
        foreach (var row in rows)
            if (!found.TryAdd(HashString.Hash(id(row)), row))
                Log.Warning($"{typeof(T).Name} {id(row)} stands in the table twice");
        return found;
    }

    public static dtSkillData? GetSkillData(string? skillId) => GetSkillData(HashString.Hash(skillId));
    public static dtSkillData? GetSkillData(int skillIdHash) => skills.GetValueOrDefault(skillIdHash);
    public static dtSkillCategory? GetSkillCategory(string? id) => categories.GetValueOrDefault(HashString.Hash(id));
    public static dtBuff? GetBuffData(string? buffId) => GetBuffData(HashString.Hash(buffId));
    public static dtBuff? GetBuffData(int hash) => buffs.GetValueOrDefault(hash);
    public static dtBuffEff? GetBuffEffData(string? buffEffId) => buffEffects.GetValueOrDefault(HashString.Hash(buffEffId));
    public static dtCounterData? GetCounterData(int hash) => counters.GetValueOrDefault(hash);
}
