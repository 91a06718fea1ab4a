namespace Qov;

/// <summary>
/// The game that shortens a download: a needle swings over a gauge; the first tap sets the strength, the second one should
/// stop the needle in the marked zone. The download screen feeds it the progress and takes the scene away when all is there.
/// </summary>
public partial class MiniGame2Controller : Component
{
    /// <summary>What the controller is about to be; "length" counts the others.</summary>
    public enum LoadMode { none = -1, loading, game, length }

    const float DefaultSpeed = 5;

    MiniGame2FlowManager flowManager = new();
    bool end;

    /// <summary>Degrees of the swing in one frame.</summary>
    [Authored] float gaugeSpeed = 2;

    public MiniGame2UIController uiController { get; private set; } = null!;

    /// <summary>The bar was full when the last frame ended.</summary>
    public bool EndCheck { get; private set; }

    public LoadMode isLoadingMode { get; private set; } = LoadMode.none;

    public float loadingValue { get; set; }
    public int totalFileSizeKb { get; set; }
    public int completeFileSizeKb { get; set; }

    public float nowSpeed => gaugeSpeed;

    protected override void OnFirstFrame()
    {
        end = EndCheck = false;
        flowManager = new MiniGame2FlowManager();
        uiController = Object.Parent!.Find("MiniGame2UIController")!.Get<MiniGame2UIController>()!;
        uiController.MiniGameController = this;
        uiController.uiImageScreenGroup.SetActive(true);
        uiController.uiImg_ShotGaugeBG.SetActive(true);
        uiController.uiImageScreenGroup.changeAnime(UiControllerImageScreenGroup.AnimeState.Reset);
        SetMode(LoadMode.loading);
        flowManager.AddFlow(new MiniGame2FlowModeCheck { MiniGameManager = this });
        FlowInit();
        if (gaugeSpeed == 0)
            gaugeSpeed = DefaultSpeed;
        uiController.uiImg_ShotGaugeBG.SetCurrentBar(-1);
        uiController.uiImg_ShotGaugeBG.ChangeMaterScale(-1);
    }

    public void SetMode(LoadMode mode)
    {
        isLoadingMode = mode == LoadMode.game ? mode : LoadMode.loading;
        uiController.uiProgressBarGroup.SetActive(true);
        if (mode == LoadMode.game)
            uiController.uiProgressBarGroup.FinishActive();
    }

    /// <summary>Queues one shot.</summary>
    public void FlowInit()
    {
        flowManager.AddFlow(new MiniGame2FlowMoveGauge { MiniGameManager = this });
        flowManager.AddFlow(new MiniGame2FlowSecontTouch { MiniGameManager = this });
        flowManager.AddFlow(new MiniGame2FlowResult { MiniGameManager = this });
    }

    public bool LoadEnd() => uiController.uiProgressBarGroup.LoadSuccess();

    /// <summary>Ends the game; from now on nothing here moves.</summary>
    public void EndProcess()
    {
        Log.Debug("finish!");
        end = true;
    }

    protected override void OnFrame()
    {
        if (end)
            return;
        flowManager.Update();
        if (isLoadingMode == LoadMode.loading)
            EndCheck = LoadEnd();
        uiController.uiProgressBarGroup.ChangeBarValue(loadingValue, completeFileSizeKb, totalFileSizeKb);
    }

    protected override void OnFrameEnd()
    {
        if (!end)
            flowManager.OnFrameEnd();
    }
}
