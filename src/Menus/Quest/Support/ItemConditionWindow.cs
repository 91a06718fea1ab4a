/*
 * Shows what items a locked chapter or stage costs and spends them to open it. Open fills the
 * window from the selection held by the quest scene manager, so chapter or stage and supportUIType
 * have to be set before it is called. The button runs RequestUnlock, which asks the server first
 * and, once that has succeeded, changes the client's own data, goes back and plays the banner's
 * animation.
 */
using System.Collections;
using System.Globalization;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>A chapter or stage behind a lock, what opens it, and whether the player has that.</summary>
public partial class ItemConditionWindow : Component
{
    /// <summary>A thing that the lock takes.</summary>
    [Authored]
    public partial class ConditionItemIcon
    {
        public SceneObject rootObject;
        public ItemIconController itemIcon;
        public BaseTextBox itemUseNumText;
    }

    [Authored(Plays = "In>Open")] Animator conditionItemWindowAnime;
    [Authored] BaseTextBox conditionNameText, conditionItemInfoText;
    [Authored] List<ConditionItemIcon> conditionItemIcon;
    [Authored] BaseImgButtonCallbackEvent conditionItemReleaseButton;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;
    static bool IsChapter => Quest.supportUIType == VorlanQuestSceneManager.SupportUIType.ItemConditionChapter;

    /// <summary>
    /// Worked out anew at each read from the current selection. With nothing selected the list is
    /// empty, so callers need no null check.
    /// </summary>
    static List<StartConditionItemInfo> Items =>
        (IsChapter ? Quest.selectedChapterInfo?.startConditionItemList : Quest.selectedStageInfo?.startConditionItemList) ?? [];

    public void Open()
    {
        conditionNameText.SetTextLabel(IsChapter ? Quest.selectedChapterInfo?.name : Quest.selectedStageInfo?.stageId);
        // An empty item list counts as not met, so the button stays off for it. The stage check
        // also wants the stage to be still locked by items, while the chapter check looks at the
        // numbers alone.
        bool canOpen = IsChapter ? VorlanCondition.IsConditionChapterItemRelease(Quest.selectedChapterInfo)
            : VorlanCondition.IsConditionStageItemRelease(Quest.selectedStageInfo);
        conditionItemInfoText.SetTextLabel(canOpen ? "QuestCondition_000" : "QuestCondition_Lack");
        // Goes through the places, not the items: with 5 places and 2 items the last three get
        // null and are hidden.
        for (int i = 0; i < conditionItemIcon.Count; i++)
            Show(conditionItemIcon[i], Items.ElementAtOrDefault(i));
        conditionItemReleaseButton.Interactable(canOpen);
        this.On(conditionItemReleaseButton, RequestUnlock);
        conditionItemWindowAnime.SetTrigger("In");
    }

    static void Show(ConditionItemIcon place, StartConditionItemInfo? item)
    {
        place.rootObject.Active = item is not null;
        if (item is null)
            return;
        // The invariant culture keeps the id the same digits whatever language the device is set
        // to.
        place.itemIcon.SetThumnail(ServerDataType.Item, item.itemId.ToString(CultureInfo.InvariantCulture), item.possessionCount);
        place.itemUseNumText.SetText($"{item.possessionCount} / {item.count}");
    }

    /// <summary>The server takes the things; only then the lock springs open.</summary>
    static IEnumerator RequestUnlock()
    {
        // Held from before the wait, so that the flag set after the reply goes to the chapter or
        // stage that the request named.
        var (chapter, stage) = (Quest.selectedChapterInfo, Quest.selectedStageInfo);
        var request = new VorlanUnlockRequest();
        if (IsChapter)
            request.chapterId = chapter?.chapterId ?? "";
        else
            request.stageId = stage?.stageId ?? "";
        var reply = Api.Ask(request);
        yield return reply;
        // Without an ok reply it ends here with no message and nothing changed. A reply that is ok
        // but has not succeeded carries the status from which the message below is made.
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            Common.OpenTextBox(MultiWindowUIController.Type.Single, GetErrorTextLabel(reply.Status), "Client_Mes_OK");
            yield break;
        }
        var spent = Items.ConvertAll(static item => new StartConditionItemInfo { itemId = item.itemId, count = item.count });
        // With the flag set, VorlanCondition no longer reports a lock for this chapter or stage,
        // without loading it again.
        if (IsChapter)
            chapter?.startConditionFlg = true;
        else
            stage?.startConditionFlg = true;
        Quest.VorlanConditionItemUse(spent);
        var banner = IsChapter ? Quest.GetChapterBanner(request.chapterId) : Quest.GetStageBanner(request.stageId);
        var texts = TextManager.Instance;
        // A chapter has a name to look up, while a stage is looked up by its id, just as in Open.
        string name = texts.GetString(IsChapter ? chapter?.name ?? "" : request.stageId);
        HistoryManager.Instance.ExecBack();
        banner?.PlayUnlockAnime();
        string told = $"{name}\n{texts.GetString("QuestCondition_002")}";
        Common.OpenPlaneTextBox(MultiWindowUIController.Type.Single, told, "QuestCondition_003");
    }
}
