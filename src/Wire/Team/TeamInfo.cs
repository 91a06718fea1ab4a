/*
 * Models a saved team as nested records: TeamInfo holds a TeamOrder, which holds a StatueSetting
 * for each of three roles, which holds the statue with its minds and assists. Questions about a
 * member pass down that chain, and a missing link anywhere yields null, false or 0 instead of an
 * exception. TeamOrder.GetStatueSetting is where a role becomes a field, so the other lookups
 * depend on it.
 */
namespace Qov;

/// <summary>One of the player's saved teams.</summary>
public partial class TeamInfo : Record
{
    public int teamNum;

    /// <summary>The battle system that the team is for.</summary>
    public BattleType stageType;

    public int mainFlg, useFlg;
    public TeamOrder? teamOrder;
    public List<VemoLinkInfo> vemoLinkList = [];

    public virtual bool IsPvPTeam => false;
    /// <summary>
    /// The flag alone isn't enough: a team with mainFlg 1 and stageType Battle is not the main team
    /// when dtMode is true.
    /// </summary>
    public bool IsMainTeam(bool dtMode) => mainFlg == 1 && stageType == (dtMode ? BattleType.DTBattle : BattleType.Battle);
    /// <summary>
    /// A team without an order counts as empty.
    /// </summary>
    public bool IsEmptyMember => teamOrder?.IsEmptyMember ?? true;
    public StatueSetting? GetStatueSetting(TeamStatueRole role) => teamOrder?.GetStatueSetting(role);
    public StatueInfo? GetStatueInfo(TeamStatueRole role) => teamOrder?.GetStatueInfo(role);
    /// <summary>
    /// Index 0 is the leader, 1 left, 2 right, because None takes the 0 in TeamStatueRole. Index -1
    /// or 3 matches no role and gives null.
    /// </summary>
    public StatueInfo? GetStatueInfo(int index) => GetStatueInfo((TeamStatueRole)(index + 1));
}

/// <summary>A team for battles against players. It tires, and rests until a given time.</summary>
public partial class PvpTeamInfo : TeamInfo
{
    public int hp;
    public string recoveryTime = "";
    public int fatiguCount;

    /// <summary>Made at the first question for the rest time.</summary>
    public LocalCalcTimeInfo? recoveryCalcInfo { get; set; }

    public override bool IsPvPTeam => true;
}

public partial class TeamOrder : Record
{
    public StatueSetting? leaderStatue, memberLeftStatue, memberRightStatue;

    /// <summary>
    /// Goes by valid statues, not by settings: a setting whose statue is null or invalid still
    /// counts as an empty place.
    /// </summary>
    public bool IsEmptyMember =>
        !IsExistsStatue(TeamStatueRole.Leader) && !IsExistsStatue(TeamStatueRole.Left) && !IsExistsStatue(TeamStatueRole.Right);
    public bool IsExistsStatue(TeamStatueRole role) => GetStatueSetting(role)?.IsExistsStatue ?? false;
    public StatueInfo? GetStatueInfo(TeamStatueRole role) => GetStatueSetting(role)?.statueInfo;
    /// <summary>
    /// Returns 0 for an empty place, the same id that empties a place in EquipStatueSetting.
    /// </summary>
    public int GetStatueUID(TeamStatueRole role) => GetStatueInfo(role) is { IsValid: true } statue ? statue.statueuId : 0;

    public StatueSetting? GetStatueSetting(TeamStatueRole role) => role switch
    {
        TeamStatueRole.Leader => leaderStatue,
        TeamStatueRole.Left => memberLeftStatue,
        TeamStatueRole.Right => memberRightStatue,
        _ => null,
    };
}

/// <summary>One member of a team with all it carries.</summary>
public partial class StatueSetting : Record
{
    /// <summary>
    /// May stay 0 while statueInfo is set, as in teams made by PresetTeamTable; the lookups here
    /// read the id from statueInfo.
    /// </summary>
    public int statueuId;
    public StatueInfo? statueInfo;
    public List<EquipMindInfo> equipMindList = [];
    public List<MindLinkInfo> mindLinkList = [];
    public List<AssistStatueEquipInfo> assistStatueList = [];
    public string AiId = "";

    public bool IsExistsStatue => statueInfo is { IsValid: true };
    public int GetCurrentEquipMindNum() => equipMindList.Count;
    public int GetCurrentMindCost() => equipMindList.Sum(mind => mind.cost);
    /// <summary>
    /// Searches by slot number, not list position, and gives null for a slot without a mind.
    /// </summary>
    public EquipMindInfo? GetEquipMindInfo(int seq) => equipMindList.Find(mind => mind.seq == seq);
    public AssistStatueEquipInfo? GetLeaderAssistStatue() => assistStatueList.Find(assist => assist.IsLeader);
}

/// <summary>What a team gains from who stands in it together.</summary>
public partial class VemoLinkInfo : Record
{
    public int charaLinkId, type;
    public List<Data> dataList = [];
    public string name = "";
    public int matchType;
    public string abilityId = "";
    public AbilityInfo? abilityInfo;

    public partial class Data : Record { public int dataId; }
}

/// <summary>
/// The order matters: TeamInfo.GetStatueInfo casts index + 1 to this type.
/// </summary>
public enum TeamStatueRole { None, Leader, Left, Right }
public enum TeamType { Invalid, Default, PvP }
public enum AutChangePlan { TotalPower = 1, Attack, Defense, Hp }
