namespace Qov;

/// <summary>
/// The room behind all screens of formation and growth. It stays while they change: a visit begins and ends with it,
/// and with it what they share.
/// </summary>
public partial class FormationShareBGController : Component
{
    public enum BgType { Disable, Default, Focus }

    /// <summary>Whose teams are edited.</summary>
    public enum BgMode { Default, PvP, DT }

    static readonly string[] bgAnimeTrigger = ["normal", "vs", "NewBattle"];

    [Authored] SceneObject bgDefault, bgFocus;
    [Authored(Plays = "normal vs NewBattle")] Animator bgDefaultAnimator, bgFocusAnimator;

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;

    /// <summary>Asks the room, wherever it is, for one of its looks.</summary>
    public static void UpdateBackGroundUI(BgType type)
    {
        var mode = Formation.isDtEditMode ? BgMode.DT : BgMode.Default;
        if (Formation.isPvPEditMode)
            mode = BgMode.PvP;
        Common.PushEvent(new CommonUIManager.EventParameter(UIEventType.ChangeFormationShareBG) { bgType = (int)type, bgMode = (int)mode });
    }

    protected override void OnCreate()
    {
        Formation.DataBase.Setup();
        GameSceneSetManager.Instance.messageManager.RegistCallbackFunc(Formation.sceneEventCallback);
        Common.RegistEvent(UIEventType.ChangeFormationShareBG, OnChangeFormationShareBG);
    }

    /// <summary>What the player has seen and how he sorts is saved before all is forgotten.</summary>
    protected override void OnDestroyed()
    {
        GameSceneSetManager.Instance.messageManager.UnRegistCallbackFunc(Formation.sceneEventCallback);
        Common.RemoveEvent(UIEventType.ChangeFormationShareBG, OnChangeFormationShareBG);
        Common.StartStepRoutine(Formation.OnSaveAllMindNewFlagRelease());
        Formation.DataBase.StartCoruetinSaveAllSortParameter();
        Formation.Clear();
        BuildSceneManager.Instance.Clear();
    }

    void OnChangeFormationShareBG(CommonUIManager.EventParameter parameter) => ChangeBG((BgType)parameter.bgType, (BgMode)parameter.bgMode);

    void ChangeBG(BgType type, BgMode mode)
    {
        bgDefault.Active = type == BgType.Default;
        bgFocus.Active = type == BgType.Focus;
        if (type != BgType.Disable)
            (type == BgType.Focus ? bgFocusAnimator : bgDefaultAnimator).SetTrigger(bgAnimeTrigger[(int)mode]);
    }
}
