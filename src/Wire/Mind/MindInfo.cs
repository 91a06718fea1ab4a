namespace Qov;

/// <summary>A mind as the catalogue of units knows it; MindInfo is one that a player owns.</summary>
public partial class BaseMindInfo : Record
{
    [Names("mind")] public string mindId = "";

    /// <summary>Text labels.</summary>
    [Names("text")] public string name = "", description = "";

    public int rare, cost, level, maxLevel, exp;
    public MindType mindType;

    /// <summary>What a sale pays: money, and an item, -1 for none.</summary>
    public int sellVm, sellGet, sellRing;

    /// <summary>As a material: the experience it gives, and the rarity of statue that it awakens instead, 0 for none.</summary>
    public int materialExp, stack;

    public BonusCondition bonusCondition;
    public int bonusRate;

    /// <summary>How many of this mind one statue may carry; 0 for any number.</summary>
    public int limitCount;

    /// <summary>Who may carry the mind. What is empty or 0 sets no limit.</summary>
    public List<string> limitCharaList = [];
    public List<StatueAttributeType> limitTribeList = [];
    public StatueType limitStatueType;
    public List<int> limitCharacteristicList = [];

    public List<CharacteristicInfo> characteristicList = [];
    public SkillInfo? skillInfo;
    public AbilityInfo? abilityInfo, pvpAbilityInfo;
    public TokkouInfo? tokkouInfo;

    /// <summary>The same for the turn-based battle.</summary>
    public SkillInfo? dtSkillInfo;
    public DtAbilityInfo? dtAbilityInfo, dtPvpAbilityInfo;
    public DtTokkouInfo? dtTokkouInfo;

    public virtual bool IsValid => !string.IsNullOrEmpty(mindId);
}

/// <summary>A mind in a player's storage.</summary>
public partial class MindInfo : BaseMindInfo
{
    public int minduId, newFlg, protectedFlg;

    /// <summary>Above 0 while a statue in a team carries the mind.</summary>
    public int useFlg;

    /// <summary>Another mind of the same kind and level. What it gives is one record for both.</summary>
    public MindInfo Alike() => (MindInfo)Twin();
}

/// <summary>A mind in one of a statue's slots.</summary>
public partial class EquipMindInfo : MindInfo
{
    /// <summary>The mind slot, from 1; 0 is none.</summary>
    public int seq;

    public override bool IsValid => base.IsValid && seq != 0;
}

/// <summary>What several minds on one statue give together.</summary>
public partial class MindLinkInfo : Record
{
    public string mindLinkId = "";

    /// <summary>The minds, by their unique ids.</summary>
    public List<int> dataList = [];

    public AbilityInfo? abilityInfo;
}

public enum MindType { None, Ability, Skill, Boost, Kakusei, PvP }

/// <summary>For whom a material gives more experience.</summary>
public enum BonusCondition
{
    Invalid, None, Statue, Mind, Brave, Intelli, Tenacity, Rarity3, Rarity4, Rarity5, Impossible, Unity, Maverick, Dual,
}
