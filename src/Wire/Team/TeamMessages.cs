namespace Qov;

/// <summary>The player's teams and mind-slot state.</summary>
public partial class TeamInfoRequest() : RequestParam<TeamInfoResponse>("/team/team_info");

public partial class TeamInfoResponse : ResponseParamBase
{
    /// <summary>Missing: the list stays as it was.</summary>
    public List<TeamInfo>? teamList;

    public MindSeqInfo? mindSeqInfo;
}

/// <summary>A team as it is after a change.</summary>
public abstract class ChangedTeamResponse : ResponseParamBase { public TeamInfo? teamInfo; }

/// <summary>Set the three statues of a team (and whether it is the main team).</summary>
public partial class SetTeamRequest() : RequestParam<SetTeamResponse>("/team/set_team")
{
    public int teamNum, mainFlg, leaderstatueuId, memberLeftStatueuId, memberRightStatueuId;
}

public partial class SetTeamResponse : ChangedTeamResponse;

/// <summary>Save every team with its minds and assists in one request.</summary>
public partial class SetTeamAllRequest() : RequestParam<SetTeamAllResponse>("/team/set_team_all")
{
    public List<EquipTeamInfo> teamList = [];
}

public partial class SetTeamAllResponse : ResponseParamBase { public List<TeamInfo> teamList = []; }

/// <summary>Put a statue at a position of a team.</summary>
public partial class StatueChangeRequest() : RequestParam<StatueChangeResponse>("/team/statue_select")
{
    public int teamNum, statueSeq, statueuId;
}

public partial class StatueChangeResponse : ChangedTeamResponse;

/// <summary>Make the statue at a role the leader.</summary>
public partial class LeaderChangeRequest() : RequestParam<LeaderChangeResponse>("/team/leader_change")
{
    public int teamNum;
    public TeamStatueRole statueSeq;
}

public partial class LeaderChangeResponse : ChangedTeamResponse;

/// <summary>Equip one mind in one slot.</summary>
public partial class EquipMindRequest() : RequestParam<EquipMindResponse>("/team/equip_mind")
{
    public int teamNum, statueSeq, equipSeq, minduId;
}

public partial class EquipMindResponse : ChangedTeamResponse;

/// <summary>Set the minds of one statue.</summary>
public partial class EquipMultipleMindsRequest() : RequestParam<EquipMultipleMindsResponse>("/team/equip_multiple_minds")
{
    public int teamNum, statueSeq;
    public List<MultiEquipMindReqInfo> mindList = [];
}

public partial class EquipMultipleMindsResponse : ChangedTeamResponse;

/// <summary>Set the assist statues of one statue.</summary>
public partial class EquipMultipleAssistRequest() : RequestParam<EquipMultipleAssistResponse>("/team/equip_multiple_assist")
{
    public int teamNum, statueSeq;
    public List<MultiEquipStatueReqInfo> statueList = [];
}

public partial class EquipMultipleAssistResponse : ChangedTeamResponse;

/// <summary>Automatic formation of a team by a plan.</summary>
public partial class AutoFomationRequest() : RequestParam<AutoFomationResponse>("/team/auto_set_and_equip")
{
    public int teamNum;
    public AutChangePlan changePlan;
}

public partial class AutoFomationResponse : ChangedTeamResponse;

/// <summary>Open the next mind slot.</summary>
public partial class UnlockMindRequest() : RequestParam<UnlockMindResponse>("/team/unlock_mind_seq");

public partial class UnlockMindResponse : ResponseParamBase { public MindSeqInfo? mindSeqInfo; }

/// <summary>Store the sort orders and clear the new marks of statues and minds in one request.</summary>
public partial class SaveAllFlgRequest() : RequestParam<SaveAllFlgResponse>("/team/save_all_flg")
{
    public int statueSortType, mindSortType;
    public List<int> releaseStatueList = [], releaseMindList = [];
}

public partial class SaveAllFlgResponse : ResponseParamBase;

/// <summary>A whole team to save.</summary>
public partial class EquipTeamInfo : Record
{
    public int teamNum, mainFlg;
    public EquipStatueSetting? leaderStatueInfo, memberLeftStatueInfo, memberRightStatueInfo;
}

/// <summary>A statue with its minds and assists; the id 0 empties a place.</summary>
public partial class EquipStatueSetting : Record
{
    public int statueuId;
    public List<MultiEquipMindReqInfo> equipMindList = [];
    public List<MultiEquipStatueReqInfo> assistStatueList = [];
}

public partial class MultiEquipMindReqInfo : Record { public int equipSeq, minduId; }

public partial class MultiEquipStatueReqInfo : Record { public int equipSeq, statueuId; }
