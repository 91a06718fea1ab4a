using System.Globalization;

namespace Qov;

/// <summary>A statue as the catalogue of units knows it; StatueInfo is one that a player owns.</summary>
public partial class BaseStatueInfo : Record
{
    [Names("statue")] public string statueId = "";

    /// <summary>Text labels.</summary>
    [Names("text")] public string name = "", description = "";

    public int rare, rareMax, appearedPart;
    [Names("person")] public int charaTypeId;
    public List<TribeType> tribeTypeList = [];
    public StatueType statueType;
    public int kivGauge, wexelRange;

    /// <summary>One model name, or two for a statue that fights as a pair.</summary>
    [Names("figure")] public List<string> modelDataList = [];

    public int mindCapacity, useAttr, attckType, maxLevel, sellVm, level, bounds, exp;
    public long hp;
    public int eng, atk, def, speed, evasion, hitrate, criticalRate;
    public StEffRateInfo? stEffRateInfo;
    public UseStageType useStageType;

    public List<SkillInfo> skillList = [];
    public SkillInfo? assistSkillInfo;
    public List<AbilityInfo> abilityList = [];
    public AbilityInfo? leaderAbilityInfo;
    public List<AbilityInfo> assistAbilityList = [];
    public List<CharacteristicInfo> characteristicList = [];

    /// <summary>The same for the turn-based battle.</summary>
    public List<SkillInfo> dtSkillList = [];
    public SkillInfo? dtAssistSkillInfo;
    public List<DtAbilityInfo> dtAbilityList = [];
    public DtAbilityInfo? dtLeaderAbilityInfo;

    public virtual bool IsValid => !string.IsNullOrEmpty(statueId);

    /// <summary>Whether two ids name one figure, evolved or not: what is asked of a statue holds for what becomes of it.</summary>
    public static bool IsSameFigure(string? id, string other) =>
        id is { Length: >= 4 } && other.StartsWith(id[..4], StringComparison.Ordinal);

    /// <summary>The character in its costume: the number that the statue id begins with. Files and voices are named after it.</summary>
    public int personalSituationId =>
        statueId.Length >= 4 && int.TryParse(statueId.AsSpan(0, 4), NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : 0;
}

public partial class EnemyStatueInfo : BaseStatueInfo;

public partial class TribeType : Record { public StatueAttributeType tribeTypeId; }

public partial class CharacteristicInfo : Record { public int id, level; }

/// <summary>How well a unit resists each kind of ailment, in percent.</summary>
public partial class StEffRateInfo : Record
{
    public string stRateId = "", text = "";
    public int ruzelAttack, bind, atkDown, defDown, hitDown, avoDown, ctDown, spdDown, sripDamage, stun, vampireAttack, mindAttack;
    public int aging, nodef, changeSType;
}

public enum StatueType { None, Brave, Intelli, Tenacity, Unity, Maverick }
public enum StatueAttributeType { None, Vampire, Glomvar = 4 }
public enum UseStageType { Both, Battle, DtBattle }
