namespace Qov;

/// <summary>State of a PvP home; the home polls it and sends its battle-notice flag in pollingFlg.</summary>
public partial class PvpHomeInfoRequest() : RequestParam<PvpHomeInfoResponse>("/pvp/home")
{
    public string eventCampaignId = "";
    public int pollingFlg;

    /// <summary>For <see cref="pollingFlg"/>: who asks doesn't show news, they are kept for the home.</summary>
    public static int Quiet => 2;
}

public partial class PvpHomeInfoResponse : ResponseParamBase
{
    public string endDate = "", finishDate = "";
    public List<PvpTeamInfo> pvpTeamList = [];
    public PvpUserInfo? pvpUserInfo;
    public uint todaysPoint;
    public int recoveryTimes, selectedTeamId, pollingTimes;
    public List<DefenseInfo> damageInfo = [];
    public List<EventCampaignInfo> eventCampaignList = [];
    public bool forceDefeatFlg;
    public PvpBattleType battleType;

    /// <summary>An attack on one of the player's teams.</summary>
    public partial class DefenseInfo : Record
    {
        public int type;
        public string enemyName = "";
        public int damage, teamNo;
    }
}

/// <summary>Check, while polling, whether something was gained.</summary>
public partial class PvpHomeAcqusitionCheckRequest() : RequestParam<PvpHomeAcqusitionCheckResponse>("/pvp/home_acqusition_check")
{
    public string eventCampaignId = "";
}

public partial class PvpHomeAcqusitionCheckResponse : ResponseParamBase { public int result; }

/// <summary>Point tables of the second PvP home.</summary>
public partial class Pvp2GetConfigRequest() : RequestParam<Pvp2GetConfigResponse>("/pvp/get_pvp_config")
{
    public string eventCampaignId = "";
}

public partial class Pvp2GetConfigResponse : ResponseParamBase
{
    public List<TeamPowerBasePoint> teamPowerBasePointList = [];
    public List<winningStreakPointRate> winningStreakPointRateList = [];
}

/// <summary>The opponents offered; reChoiceFlg asks for a new choice.</summary>
public partial class PvpOpponentInfoRequest() : RequestParam<PvpOpponentInfoResponse>("/pvp/enemy_player_list")
{
    public string eventCampaignId = "";
    public int teamNo, reChoiceFlg;
}

public partial class PvpOpponentInfoResponse : ResponseParamBase
{
    public List<PvpOpponentTeamInfo> pvpTeamList = [];
    public UserInfo? userInfo;
}

/// <summary>Start a battle against one opponent's team.</summary>
public partial class PvpBattleStartRequest() : RequestParam<PvpBattleStartResponse>("/pvp/pvp_start")
{
    public string eventCampaignId = "";
    public int teamNum, enemyuId, enemyTeamNum;
}

public partial class PvpBattleStartResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public PvpTeamInfo? pvpTeamInfo, pvpEnemyTeamInfo;
    public PvpEnemyInfo? pvpEnemyInfo;
    public int winningStreak;
    public BattleModeInfo? battleModeInfo;
    public int userRank, winningStreakAtkRate, winningStreakDefRate, seed;
    public AreaMapTimeType dayNight;
}

/// <summary>Report the battle's result.</summary>
public partial class PvpBattleEndRequest() : RequestParam<PvpBattleEndResponse>("/pvp/pvp_end")
{
    public ResultType result;
    public List<DefeatEnemyInfo> defeatedEnemyList = [];
    public int teamNo;
    public string battleTime = "";
    public int battleTurn;
    public List<MyTeamInfo> myTeamInfoList = [];
    public int myTeamPower, enemyTeamPower;

    public partial class MyTeamInfo : Record { public int hp; }
}

public partial class PvpBattleEndResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public PvpTeamInfo? pvpTeamInfo;
    public int getRankingPoint, enemyuId, winningStreak, feverRate, feverGauge, getFeverRankingPoint, totalWin, totalLose;
    public int totalHpBonusPoint, restStatueBonusPoint;
    public List<PvpEventRewardInfo> eventRewardList = [];

    public partial class PvpEventRewardInfo : Record
    {
        public ItemSetInfo? itemSetInfo;
        public int necessaryEventPoint;
        public string rewardTitle = "", rewardTitleReplace = "";
    }
}

/// <summary>Start the fever time.</summary>
public partial class PvpFeverModeStartRequest() : RequestParam<PvpFeverModeStartResponse>("/pvp/fever_mode")
{
    public string eventCampaignId = "";
}

public partial class PvpFeverModeStartResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public string feverEndDate = "";
    public int feverGauge, feverAddTime, feverAddFlag, feverRate;
}

/// <summary>Restore a PvP team's HP by a recovery kind or an item.</summary>
public partial class Pvp2RecoveryHpRequest() : RequestParam<Pvp2RecoveryHpResponse>("/pvp/recover_hp_pvp")
{
    public int typeId, itemId;
    public string eventCampaignId = "";
    public int teamNum;
}

public partial class Pvp2RecoveryHpResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public List<ItemInfo> itemList = [];
}

/// <summary>The PvP teams and mind-slot state.</summary>
public partial class PvpTeamInfoPvpRequest() : RequestParam<PvpTeamInfoPvpResponse>("/pvp/team_info_pvp");

public partial class PvpTeamInfoPvpResponse : ResponseParamBase
{
    public List<PvpTeamInfo> pvpTeamList = [];
    public MindSeqInfo? mindSeqInfo;
}

/// <summary>Save every PvP team in one request.</summary>
public partial class PvpSetTeamAllRequest() : RequestParam<PvpSetTeamAllResponse>("/pvp/set_team_all_pvp")
{
    public List<EquipPvpTeamInfo> teamList = [];
}

public partial class PvpSetTeamAllResponse : ResponseParamBase { public List<PvpTeamInfo> pvpTeamList = []; }

/// <summary>A team as it is after a change.</summary>
public abstract class ChangedPvpTeamResponse : ResponseParamBase { public PvpTeamInfo? pvpTeamInfo; }

/// <summary>Put a statue at a position of a PvP team.</summary>
public partial class PvpStatueChangeRequest() : RequestParam<PvpStatueChangeResponse>("/pvp/statue_select_pvp")
{
    public int teamNum, statueSeq, statueuId;
}

public partial class PvpStatueChangeResponse : ChangedPvpTeamResponse;

/// <summary>Change a PvP team's leader.</summary>
public partial class PvpLeaderChangeRequest() : RequestParam<PvpLeaderChangeResponse>("/pvp/leader_change_pvp")
{
    public int teamNum;
    public TeamStatueRole statueSeq;
}

public partial class PvpLeaderChangeResponse : ChangedPvpTeamResponse;

/// <summary>Equip one mind.</summary>
public partial class PvpEquipMindRequest() : RequestParam<PvpEquipMindResponse>("/pvp/equip_mind_pvp")
{
    public int teamNum, statueSeq, equipSeq, minduId;
}

public partial class PvpEquipMindResponse : ChangedPvpTeamResponse;

/// <summary>Set the minds of one statue.</summary>
public partial class PvpEquipMultipleMindsRequest() : RequestParam<PvpEquipMultipleMindsResponse>("/pvp/equip_multiple_minds_pvp")
{
    public int teamNum, statueSeq;
    public List<MultiEquipMindReqInfo> mindList = [];
}

public partial class PvpEquipMultipleMindsResponse : ChangedPvpTeamResponse;

/// <summary>Set the assists of one statue.</summary>
public partial class PvpEquipMultipleAssistRequest() : RequestParam<PvpEquipMultipleAssistResponse>("/pvp/equip_multiple_assist_pvp")
{
    public int teamNum, statueSeq;
    public List<MultiEquipStatueReqInfo> statueList = [];
}

public partial class PvpEquipMultipleAssistResponse : ChangedPvpTeamResponse;

/// <summary>Automatic formation of a PvP team.</summary>
public partial class PvpAutoFomationRequest() : RequestParam<PvpAutoFomationResponse>("/pvp/auto_set_and_equip")
{
    public int teamNum;
    public AutChangePlan changePlan;
}

public partial class PvpAutoFomationResponse : ChangedPvpTeamResponse;

/// <summary>Set a PvP team's statues (no sender).</summary>
public partial class PvpSetTeamRequest() : RequestParam<PvpSetTeamResponse>("/pvp/set_team_pvp")
{
    public int teamNum, leaderstatueuId, memberLeftStatueuId, memberRightStatueuId;
}

public partial class PvpSetTeamResponse : ChangedPvpTeamResponse;

/// <summary>A whole team to save; unlike other teams it can't be made the main one.</summary>
public partial class EquipPvpTeamInfo : Record
{
    public int teamNum;
    public EquipStatueSetting? leaderStatueInfo, memberLeftStatueInfo, memberRightStatueInfo;
}

public enum ResultType { Success, Fail }
