namespace Qov;

/// <summary>A skill of a statue or mind. The server sends its id and level, the client's skill tables know the rest.</summary>
public partial class SkillInfo : Record
{
    public string skillId = "", name = "";
    public SkillType skillType;
    public SkillButtonType bottunType;
    public int skillLevel, magnificationLv01, magnificationLv10, pvpMagnificationLv01, pvpMagnificationLv10, coolDown, limitCount;
    public List<SkillParam> skillParamList = [];

    /// <summary>The record has been completed from the tables.</summary>
    public bool isInit { get; set; }

    public partial class SkillParam : Record { public int paramNum, param; }
}

/// <summary>An ability of a statue or mind. As with skills, the tables complete what the server sends.</summary>
public partial class AbilityInfo : Record
{
    public string abilityId = "";
    public int abilityLevel;
    public string abilityName = "";
    public List<AbilityParam> abilityParamList = [];

    /// <summary>The record has been completed from the tables.</summary>
    public bool isInit { get; set; }

    /// <summary>One effect, with the values it has at level 1 and at level 10.</summary>
    public partial class AbilityParam : Record
    {
        public string affectId = "";
        public int giveLimit;
        public int paramListLv1_0, paramListLv1_1, paramListLv1_2, paramListLv1_3, paramListLv1_4, paramListLv1_5, paramListLv1_6,
            paramListLv1_7;
        public int paramListLv10_0, paramListLv10_1, paramListLv10_2, paramListLv10_3, paramListLv10_4, paramListLv10_5, paramListLv10_6,
            paramListLv10_7;

        public bool IsValid => !string.IsNullOrEmpty(affectId);
    }
}

/// <summary>An ability in the turn-based battle, which has a table of its own.</summary>
public partial class DtAbilityInfo : AbilityInfo;

/// <summary>A bonus that a mind gives for a time.</summary>
public partial class DtTokkouInfo : DtAbilityInfo { public string tokkouStart = "", tokkouEnd = ""; }

public partial class TokkouInfo : AbilityInfo { public string tokkouStart = "", tokkouEnd = ""; }

public enum SkillType
{
    NONE, SKILL_TYPE_COMBO, SKILL_TYPE_NORMAL, SKILL_TYPE_SPECIAL, SKILL_TYPE_PASS, SKILL_TYPE_CHANGE, SKILL_TYPE_DEAD_CHANGE,
}

/// <summary>The icon on a skill's button, as an index into the battle's icons.</summary>
public enum SkillButtonType { Normal = 1, ONE_ATTACK = 7, STAR = 37 }
