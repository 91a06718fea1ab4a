using System.Collections;

namespace Qov;

/// <summary>The stages of a chapter, which slide over the chapters.</summary>
public partial class VorlanStageSelectUI2Controller : Component, IQuestList
{
    [Authored(Plays = "In>Open Out>End")] Animator windowAnimator;
    [Authored] BaseImgButtonCallbackEvent chapterButton, backButton;
    [Authored] VorlanChapterBannerController chapterButtonController;
    [Authored] BaseScrollRectController scrollRect;

    List<StageInfo> stageList = [];

    int Next => stageList.FindIndex(static stage => stage.clearFlg == BoolType.False);

    ChapterInfo? chapter;
    Action? closed;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        scrollRect.loadThumnail = (row, index) =>
            row.Get<VorlanStageBannerController>()?.UpdateUI(stageList[index], chapter, index == Next);
        scrollRect.onClickThumnail = (_, index) => Choose(stageList[index], this, isOnMap: false);
        this.On(chapterButton, static () => HistoryManager.Instance.ExecBack());
        this.On(backButton, static () => HistoryManager.Instance.ExecBack());
    }

    /// <summary>Without an answer it stays closed, and the player has been told.</summary>
    /// <param name="chosen">Whose stages.</param>
    /// <param name="whenClosed">The screen below is free again.</param>
    public IEnumerator Open(ChapterInfo chosen, Action whenClosed)
    {
        var reply = Api.Ask(new StageListRequest { chapterId = chosen.chapterId, stageType = chosen.stageType });
        yield return reply;
        if (!reply.Succeeded)
        {
            whenClosed();
            if (reply.IsOk)
                yield return ResponseParameterCode.CheckResponseStatusError(reply.Status);
            yield break;
        }
        chapter = chosen;
        closed = whenClosed;
        stageList = reply.Param.stageList;
        RequestResponseManager.Instance.ClearResponseCache<StageListResponse>();
        Quest.ClearBannerStageList();
        chapterButtonController.UpdateUI(chosen);
        scrollRect.Init(stageList.Count);
        int focus = stageList.FindIndex(static stage => stage.stageId == Quest.selectedStageInfo?.stageId);
        if (Next is var next and >= 0 && (focus < 0 || stageList[focus].clearFlg == BoolType.True))
            focus = next; // where all is cleared, the player stays with the one that he has played again
        scrollRect.FocusThumbnail(focus);
        windowAnimator.ResetTriggers();
        windowAnimator.SetTrigger("In");
        HistoryManager.Instance.AddHistoryData(new AnimatorHistoryData(windowAnimator, "Out", OnClose));
    }

    void OnClose()
    {
        Quest.Close(this);
        Quest.ChooseStage(null);
        closed?.Invoke();
    }

    /// <summary>Tells what waits in the stage, or what its lock takes.</summary>
    /// <param name="list">Where it stands.</param>
    /// <param name="isOnMap">The player comes back to the map from the battle.</param>
    public static void Choose(StageInfo stage, IQuestList list, bool isOnMap)
    {
        Quest.ChooseStage(stage, isOnMap);
        if (VorlanCondition.GetConditionStage(stage) == VorlanCondition.ConditionType.Item)
        {
            Quest.ShowStages(list);
            VorlanChapterSelectUIController.OpenSupport(VorlanQuestSceneManager.SupportUIType.ItemConditionStage);
        }
        else
            VorlanChapterSelectUIController.OpenWindow("VorlanStageSelectInformationUI");
    }

    public void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent) =>
        VorlanCondition.Spend(stageList.SelectMany(static stage => stage.startConditionItemList), spent);
}
