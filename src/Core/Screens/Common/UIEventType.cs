namespace Qov;

/// <summary>What screens tell each other through <see cref="CommonUIManager"/>, without knowing each other.</summary>
public enum UIEventType
{
    DecideMindSelectUI, EnterStatueSelectUI, LeaveStatueSelectUI, ChangedStatueSelectUI,
    BattleUION, BattleUIOFF,

    /// <summary>With sortType or filterType.</summary>
    ExecSortUI, ExecFilterUI,

    /// <summary>The player's record has changed.</summary>
    UpdateUserInfo,

    /// <summary>With bgType and bgMode.</summary>
    ChangeFormationShareBG,
    ChangeMainTeam, MypageNotify, ShopSelectSTONE, ShopSelectAP, UserDataMove, BackFromAwakeMovie,

    /// <summary>A <see cref="HistoryManager.HistoryManagerEvent"/>: the back key was pressed.</summary>
    BackKey,
    BattleBossRetireCutin, BattleFinishCutin, RaidBattleAppearCutStart, RaidBattleFinishCutin, RaidBattleResultItemPopupStart,
    BattleFailedCutin, RaidBattleFailedCutin, ChatAgreement,
    ErrorSet, ErrorConfirmed,
    VSBattleVSCutOpen, VSBattleVSCutClose, VSBattleStartCutOpen, PvPBattleIsOver, PvPUpdateFatigue,

    /// <summary>A <see cref="MultWindowEventParameter"/>: another text for the open dialog.</summary>
    CommonWindowChangeText,
    CommonWindowForceClose,

    /// <summary>An <see cref="EmergencyInfoParameter"/>: a notice from the server.</summary>
    EmergencyInfoUpdate,
    BattleResultCutComment, OpenStatueAttributeUI, ShowBattleGuideUI, HideBattleGuideUI,
}
