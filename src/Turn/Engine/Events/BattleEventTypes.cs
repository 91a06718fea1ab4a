/*
 * Names the messages between a battle and its presentation, one enum for each direction or
 * receiver; the values carry no data, so a character event travels with a command object in
 * BattleCharacterPlayCommandInfo, and BattleCommandList hands both to the battle manager's Show.
 */
namespace Qov.dtbattle;

/// <summary>What the presentation tells the battle manager.</summary>
public enum BattleProxyEventType
{
    /// <summary>
    /// Numbers follow the order from 0, so a default value is a real event here, and a member put
    /// in between shifts all after it.
    /// </summary>
    ForceChangeBattleScene, TargetChanged, AutoModeChanged, SpeedModeChanged, ReversalUse, ShowSkillInfo, HideSKillInfo, ShowBuffInfo,
    HideBuffInfo, ShowGiveup, HideGiveup, Retire, Continue, ContinueRevive, Calmivorn, CalmivornEnd,
}

/// <summary>What the battle tells those who show its characters.</summary>
public enum CharacterProxyEventType
{
    /// <summary>
    /// None is 0, so a default BattleCharacterPlayCommandInfo names no event. GoOn logs a failed
    /// event by its member name, so renaming one changes the log.
    /// </summary>
    None, LoadCharaResource, UnloadCharaRersource, ReplaceLoadCharaResource, UnLoadAllCharaResource, CreateCharacter, CreateHomeCharacter,
    DisposeCharacter, SetupCharacter, DeadCharacter, ResurectionAction, ResumeDownAction, SkillActSetup, ChangeCamera, SetScriptCamera,
    MoveSkillActCharacter, ActCharacter, ActCharacterDirect, ActResultCharacters, TurnEndSetup, TurnEndCharacters,
    TurnEndBuffActCharacters, SetPosCharacter, StepMoveCharacter, MovePosCharacter, AllCharaShow, AllCharaShowPush, AllCharaShowPop,
    CharaShow, ShowCharaForForcusMode, CommandSelectCharacter, ShowCharaRoot, HideCharaRoot, WaitCharacterRetired, WaitAllCharacterRetired,
    BossIntroduce, BossIntroduceSkip, ChangeCharacter, ReversalMode, OverKillFinish, TimeStopMode, ExSpSkillCutScene, AllCharaPause,
    ColliderSizeSet, MyPageTouch, SetCharaPlayShowState, CharaBuffReflesh, CharaAllBuffReflesh, CharaBuffClear, CharaPrepareBuffReflesh,
    TimeSkipMode, TimeSkipCansel,
}

/// <summary>What the battle tells its display.</summary>
public enum BattleUIEventType
{
    CameraSet, WaitCommand, CurrentActCursorShow, TargetCursorShow, CommonInfoUpdate, ResetAreaStart, SkillIconUpdate, ReversalUpdate,
    ReversalUseUpdate, OverkillUpdate, UpdateCharacter, RemoveCharacter, UpdateCharaAffinity, HideAffinity, UpdateOrderUI,
    UpdateActionStatueName, AutoModeUpdate, ShowDamage, ShowTurnMaxDamage, SetChainInfo, SetAndShowChainInfo, ShowChainInfo, ShowCountDown,
    /// <summary>
    /// ExSpSkillCutScene is 29 here but 41 in CharacterProxyEventType: a cast between the two would
    /// pick another event.
    /// </summary>
    ShowBuffText, ShowBuffResist, InitMapSetting, InitSetting, ShowUI, ShowCutScene, ExSpSkillCutScene, ForceCancelInputWait, BossCutStart,
    ShowTouchEventUI, HideTouchEventUI, ShowMap, HideMap, ShowActionObj, HideActionObj,
}
