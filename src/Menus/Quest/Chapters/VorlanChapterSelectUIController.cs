/*
 * Loads the chapters of the chosen category and shows them as a list beside the painting of the
 * selected one. OnLoad builds ChapterLists, picks the chapter to start on and, if a stage is still
 * chosen, goes straight on to the stages. Taps end in OnClickThumnail, which opens the stages or
 * the map, or the window for the condition of a locked chapter. The selected index, the shown list
 * and the running painting load belong together, so changes of chapter or mode set the index
 * first.
 */
using System.Collections;

namespace Qov;

/// <summary>The chapters of a category, each a wing of the museum. A tap opens its stages.</summary>
public partial class VorlanChapterSelectUIController : Component, IQuestList
{
    const string Ok = "Client_Mes_OK", ModeChange = "QuestChapterModeChange";
    const int MapsKept = 20;

    /// <summary>Gives way to the stages.</summary>
    [Authored] SceneObject chapterGroup;
    [Authored] BaseScrollRectController scrollRectScript;
    [Authored] WingPicture mapImage;

    /// <summary>Whoever taps the painting wants to walk there: it leads to the chapter's map, the card to its list.</summary>
    [Authored] BaseImgButtonCallbackEvent wingButton;
    [Authored] BaseTextBox chapterComment;
    [Authored] VorlanStageSelectUI2Controller stageSelectController;

    /// <summary>On shows the chapters of the action battle, off those of the turn battle.</summary>
    [Authored] BaseToggle? modeChangeToggle;

    readonly ChapterMaps maps = new(MapsKept);
    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Empty until the reply comes, so that Shown can be asked at any time.
    /// </summary>
    ChapterLists chapters = new([], BattleType.DTBattle);
    /// <summary>
    /// The latest painting load, for ShowList and SelectChapter to wait on.
    /// </summary>
    Routine? mapLoader;
    /// <summary>
    /// A place in Shown, not in all chapters: it means another chapter once the mode changes.
    /// </summary>
    int selectIdx;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;

    List<ChapterInfo> Shown => chapters.Shown;

    protected override void OnFirstFrame()
    {
        // Rows read Shown when they are filled, so after a mode change the same handler serves the
        // other list.
        scrollRectScript.loadThumnail = (row, index) => row.Get<VorlanChapterBannerController>()?.UpdateUI(Shown[index]);
        scrollRectScript.onClickThumnail = (_, index) => OnClickThumnail(index);
        this.On(wingButton, () =>
        {
            if (Shown.Count > 0)
                OnClickThumnail(selectIdx, toMap: true);
        });
        Start(StartLoad());
    }

    protected override void OnDestroyed()
    {
        RequestResponseManager.Instance.ClearResponseCache<VorlanListResponse>();
        RequestResponseManager.Instance.ClearResponseCache<CheckTimedChapterResponse>();
        maps.Release();
        thumbnails.Release();
        Quest.Close(this);
    }

    IEnumerator StartLoad()
    {
        yield return this.Open(OnLoad());
        if (Shown.Count == 0)
        {
            Common.OpenTextBox(MultiWindowUIController.Type.Single, "EQ_CAUTION_EXPIRED", Ok,
                callback: static _ => HistoryManager.Instance.ExecBack());
            yield break;
        }
        // Comes after OnLoad, which has by then restored the chapter and opened its stages beneath
        // these windows.
        if (Quest.ComesFromTeams())
            yield return ReopenWindows();
        if (VorlanCategory.IsDaily((int)Quest.selectCategoryId))
            yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintVorlanDailyLabel);
    }

    IEnumerator OnLoad()
    {
        var reply = Api.Ask(new VorlanListRequest { category = (int)Quest.selectCategoryId });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        RequestResponseManager.Instance.ClearResponseCache<VorlanListResponse>();
        // The chapter that the player comes back from decides the mode, else the current battle
        // type. ChapterLists takes the other mode if that one has no chapters.
        chapters = new(reply.Param.chapterList, Quest.selectedChapterInfo?.stageType ?? Quest.CurrentBattleType);
        Quest.UpdateChapterClearInfoStr(chapters.All);
        Quest.ClearBannerChapterList();
        Quest.ClearBannerStageList();
        Quest.ShowChapters(this);
        yield return ChapterMaps.Download(chapters.All);
        yield return thumbnails.Prepare(40);

        // Focus gives -1 when there is nothing to return to; then Next picks the chapter. Next is
        // itself -1 for an empty list, hence the lower bound of 0.
        selectIdx = chapters.Focus(Quest.selectedChapterInfo, Quest.forcusNextChapter);
        bool returns = selectIdx >= 0;
        selectIdx = Math.Max(0, returns ? selectIdx : chapters.Next);
        // Forgets the old stage, or the check at the end would open the stages of a chapter that
        // the player didn't choose.
        if (!returns)
            Quest.ChooseStage(null);
        Quest.ReturnTo(returns ? Shown[selectIdx] : null);
        SetUpModes();
        yield return ShowList();
        if (Quest.selectedStageInfo is not null)
            yield return SelectChapter();
    }

    /// <summary>The player comes back from his teams to the stage that he had chosen.</summary>
    internal static IEnumerator ReopenWindows()
    {
        // The order counts: the stage information opens first, and the support window only once
        // that has finished loading.
        foreach (string window in (string[])["VorlanStageSelectInformationUI", "VorlanSupportSelectUI"])
        {
            yield return Wait.While(static () => LoadingManager.Instance.IsLoading);
            OpenWindow(window);
        }
    }

    internal static void OpenSupport(VorlanQuestSceneManager.SupportUIType type)
    {
        Quest.PrepareSupport(type);
        OpenWindow("VorlanSupportSelectUI");
    }

    internal static void OpenWindow(string scene) =>
        LoadingManager.Instance.StartAddSceneLoad([scene, "HeaderUI"], LoadUIController.LoadType.Blank);

    IEnumerator ShowList()
    {
        scrollRectScript.Init(Shown.Count);
        if (Shown.Count == 0)
            yield break;
        scrollRectScript.FocusThumbnail(selectIdx);
        UpdateChapterInfo(selectIdx);
        // UpdateChapterInfo has just set this, so the wait is for the painting of the focused
        // chapter.
        yield return mapLoader;
    }

    // One chapter

    void UpdateChapterInfo(int index)
    {
        chapterComment.SetTextLabel(Shown[index].summary);
        // An earlier load isn't stopped. It runs to its end and stays in maps, but LoadMapImage
        // doesn't show it if another chapter is selected by then.
        mapLoader = Start(LoadMapImage(Shown[index]));
    }

    IEnumerator LoadMapImage(ChapterInfo chapter)
    {
        yield return maps.Load(chapter);
        if (chapter == Shown.ElementAtOrDefault(selectIdx)) // he may have touched another one meanwhile
            mapImage.Show(chapter);
    }

    void OnClickThumnail(int index, bool toMap = false)
    {
        // Must come before the load starts, since LoadMapImage compares its chapter with this
        // index.
        selectIdx = index;
        UpdateChapterInfo(index);
        if (VorlanCondition.GetConditionChapter(Shown[index]) == VorlanCondition.ConditionType.Non)
        {
            if (toMap)
                GoToMap();
            else
                this.Do(SelectChapter());
            return;
        }
        // A locked chapter is only chosen, not entered or remembered, so that the window knows
        // whose condition it is about.
        Quest.ChooseChapter(Shown[index]);
        OpenSupport(VorlanQuestSceneManager.SupportUIType.ItemConditionChapter);
    }

    ChapterInfo Choose()
    {
        // Remembered per battle type, so that switching modes and back returns here.
        var chapter = Shown[selectIdx];
        chapters.Remember(chapter);
        Quest.EnterChapter(chapter);
        return chapter;
    }

    void GoToMap()
    {
        Choose();
        LoadingManager.Instance.StartLoad(ScneType.VorlanQuestStageSelect, LoadUIController.LoadType.Normal);
    }

    IEnumerator SelectChapter()
    {
        var chapter = Choose();
        yield return mapLoader; // each stage shows a corner of it
        // Hidden only when the painting is ready; the callback passed to the stage list brings the
        // chapters back.
        chapterGroup.Active = false;
        yield return stageSelectController.Open(chapter, () => chapterGroup.Active = true);
    }

    // Two kinds of battle

    void SetUpModes()
    {
        if (modeChangeToggle is null)
            return;
        // With chapters of one kind only there is nothing to switch to.
        modeChangeToggle.Object.Active = chapters.HasBothModes;
        // Shows the mode that ChapterLists settled on without calling the handler, which would
        // load the list a second time.
        modeChangeToggle.IsOn(chapters.Mode == BattleType.Battle, forceIgnoreCallRegistFunc: true);
        modeChangeToggle.RegistOnValueChanged(isAction =>
            this.Do(changeChapterMode(isAction ? BattleType.Battle : BattleType.DTBattle), ModeChange));
    }

    IEnumerator changeChapterMode(BattleType mode)
    {
        // Gives the chapter last entered in that mode, else the next one to win, and never less
        // than 0. It also switches Shown, so ShowList must follow.
        selectIdx = chapters.Change(mode);
        yield return ShowList();
    }

    /// <summary>
    /// Goes through the chapters of both modes. The shown lists hold the same chapter objects, so
    /// they need no update of their own.
    /// </summary>
    public void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent) =>
        VorlanCondition.Spend(chapters.All.SelectMany(static chapter => chapter.startConditionItemList), spent);
}
