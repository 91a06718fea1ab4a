namespace Qov.dtbattle;

public enum DTStageFinishCameraType { None, BlowFinish, CheapFinish }

public enum CameraInterpolationMode { None, Default }

/// <summary>What of the display is shown.</summary>
public enum ShowMode { ShowAll, EraseAll, SkillErase }

/// <summary>A command to the battle's display.</summary>
public class BattleUICommand : CustomEventMessageData
{
    public ObjectHandle handle { get; set; }
}

/// <summary>Lets the player choose: the display calls back with the button, then completes the command.</summary>
public sealed class BattleUIInputCommand : BattleUICommand
{
    public Action<DTBattleButtonType> touchCallbackFunc { get; private set; } = static _ => { };

    public void Begin(ObjectHandle who, Action<DTBattleButtonType> press)
    {
        Begin();
        handle = who;
        touchCallbackFunc = press;
    }
}

public sealed class BattleCameraCommand : BattleUICommand
{
    public ObjectHandle subTargetHandle { get; init; }
    public DTCameraMode cameraMode { get; init; } = DTCameraMode.Overview;
    public DTStageFinishCameraType finishCameraType { get; init; }
    public CameraInterpolationMode interpolatoinMode { get; init; } = CameraInterpolationMode.Default;
}

public sealed class BattleUICommonCommand : BattleUICommand
{
    public int areaTurnNum { get; set; }
    public int stageTurnNum { get; set; }
    public int restTurnNum { get; set; }
    public int getItemNum { get; set; }
    public int addItemNum { get; set; }
    public int areaIdx { get; set; }
    public int areaMaxNum { get; set; }
    public string goalPurposeTextLabel { get; set; } = "";
}

public sealed class BattleUIActionStatueName : BattleUICommand
{
    public string actionStatueName { get; set; } = "";
}

public sealed class BattleUIReversal : BattleUICommand
{
    public int reversalGauge { get; set; }
    public bool canUseReversal { get; set; }
    public int restReversalTurn { get; set; }
}

public sealed class BattleUISkillUICommand : BattleUICommand
{
    public List<BattleUISkillButtonInfo> skillButtonInfoList { get; init; } = [];
}

/// <summary>A skill's button; only one with a skill tells more than its place.</summary>
public readonly record struct BattleUISkillButtonInfo(DTBattleButtonType buttonType)
{
    public bool skillAttached { get; init; }
    public bool canUseSkill { get; init; }
    public SkillStatus? skill { get; init; }
    public int skillWait { get; init; }
}

public sealed class BattleUITeamCommand : BattleUICommand
{
    public TeamCharacterInfo teamCharacterInfo { get; set; } = null!;
    public Character character { get; set; } = null!;

    /// <summary>The panel that he had when the battle was stored; below 0 he takes the first free one.</summary>
    public int idxInTeamUI { get; set; } = -1;
}

public enum OrderChangeType { Reset, PreviewPush, PreviewPop }

public sealed class BattleUIOrderCommand : BattleUICommand
{
    public OrderChangeType changeType { get; init; }

    /// <summary>Those whose action is decided, and those who follow.</summary>
    public List<BattleUIOrderInfo> decideOrderList { get; } = new(GameConst.DTActionGaugeOrderUIMaxShowNum);
    public List<BattleUIOrderInfo> reserveOrderList { get; } = new(GameConst.DTActionGaugeOrderUIMaxShowNum);
}

/// <param name="countDownTimer">Turns until the next big attack; -1 for a secret.</param>
public readonly record struct BattleUIOrderInfo(Character character, SkillParameter skill, int countDownTimer, bool isBlink);

public sealed class BattleUIShowBuffCommand : BattleUICommand
{
    public CharacterAffectBuff characterAffectBuff { get; set; } = null!;
    public CharacterAffectGroup characterAffectGroup { get; set; } = null!;
}

public sealed class BattleUICutCommand : BattleUICommand
{
    public string showNameLabel { get; init; } = "";
}

/// <summary>A layer over everything waits for a tap.</summary>
public sealed class BattleUIEventCommand : BattleUICommand
{
    public required Action onClickEventFunc { get; init; }
}

public enum BattleUISpSkillCutSceneControl { Begin, End }

/// <summary>A special skill's own scene begins or ends.</summary>
public sealed class BattleUISpSkillEventCommad : BattleUICommand
{
    public BattleUISpSkillCutSceneControl controlType { get; set; }
    public bool keepPreviousCamera { get; set; }
    public DTSkillCutSceneType cutSceneType { get; set; }
}
