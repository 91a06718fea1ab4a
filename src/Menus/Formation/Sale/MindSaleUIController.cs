/*
 * Sells minds that the player picks from the list of all he has. Load fetches minds and items,
 * fills the list and restores an earlier choice; from then on each tap runs Refresh, which works
 * out count, price and buttons anew. Ask fills the question and Sell sends the request, then
 * builds the list again and opens the result. Picked is read from the list each time and never
 * stored here. Only for the way to the detail screen and back does the choice lie in
 * FormationSceneManager.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Where minds that nobody needs are sold. Favourites and what a statue carries can't be picked;
/// what is paid stands there before.</summary>
public partial class MindSaleUIController : Component
{
    /// <summary>
    /// The warning includes rarity 3 itself. The 31 is compared both with what a mind yields
    /// (sellGet) and with the ids of owned and received items, so all of them must mean the same
    /// item.
    /// </summary>
    const int WarnsFromRarity = 3, MemoryRing = 31;

    [Authored] MindSelectUI mindSelectUI;
    [Authored] BaseTextBox mindCountCurrentText, mindCountMaxText, mindChoiceCurrent, getCoinHaveText, getRingHaveText;
    [Authored] BaseTextBox coinHaveText, ringHaveText;
    [Authored] BaseImgButtonCallbackEvent decideButton, detailInfoButton, saleDecide;

    /// <summary>The question, with what is about to go.</summary>
    [Authored] UIEventController saleWindow;
    [Authored] BaseScrollRectController materialThumbnailGroup;
    [Authored] BaseTextBox saleMyCoinHaveText, saleGetCoinHaveText, saleMyRingHaveText, saleGetRingHaveText;
    [Authored] SceneObject seleWarning;

    /// <summary>What was paid. Whoever has read it leaves.</summary>
    [Authored] UIEventController uiEventSaleReslt;
    [Authored] BaseTextBox resltGetCoinHaveText, resltGetRingHaveText;

    readonly Thumbnails thumbnails = new();

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Owned => Formation.DataBase;

    protected override void OnFirstFrame()
    {
        this.On(decideButton, Ask);
        this.On(detailInfoButton, LookUp);
        this.On(saleDecide, Sell);
        // Closing the result takes one step back in the history, so it is opened only at the very
        // end of Sell.
        uiEventSaleReslt.RegistCloseCallback(static () => HistoryManager.Instance.ExecBack());
        this.Open(Load());
    }

    protected override void OnDestroyed()
    {
        mindSelectUI.Destroy();
        thumbnails.Release();
    }

    /// <summary>
    /// The order matters: SetupList needs the minds, its Refresh reads the rings out of the item
    /// list, and PickAgain looks up places in a list that must already be filled.
    /// </summary>
    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        yield return Owned.SetupMindList();
        yield return Owned.SetupItemList();
        Formation.ShowNobody();
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
        materialThumbnailGroup.loadThumnail = ShowPicked;
        SetupList();
        PickAgain();
    }

    /// <summary>All about the mind that was picked last. What is picked lies here as before when the player comes back.</summary>
    void LookUp()
    {
        // Ids are kept and not places in the list, because the list is built anew on return and a
        // mind may then stand elsewhere.
        Formation.backupSaleSelectList = Picked.ConvertAll(static mind => mind.minduId);
        Formation.backupSaleNormalizePosition = mindSelectUI.GetScrollNormalPosition();
        Formation.detailMindInfo = Picked.LastOrDefault();
        LoadingManager.Instance.StartLoad(ScneType.FormationMindDetailUI, LoadUIController.LoadType.Blank);
    }

    /// <summary>
    /// Does nothing without a kept choice, so a first visit keeps the list's own scroll position.
    /// The kept ids are emptied once used, or a later visit would pick them again.
    /// </summary>
    void PickAgain()
    {
        if (Formation.backupSaleSelectList.Count == 0)
            return;
        mindSelectUI.SetSelectThumbnail(Formation.backupSaleSelectList.ConvertAll(mindSelectUI.FindThumbnailIndexFromCommonUid));
        Formation.backupSaleSelectList = [];
        mindSelectUI.RePaint(false);
        mindSelectUI.Focus(Formation.backupSaleNormalizePosition, 0);
        Refresh();
    }

    void SetupList()
    {
        var setting = Owned.defaultMindSortSetting;
        mindSelectUI.Initialize(Owned.mindList, SortUIController.SortSceneType.MindDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet,
            ImagePoolType.MindThumnail, Mark);
        mindSelectUI.onClickThumnail = (_, _, _, _) => Refresh();
        mindSelectUI.onLoadThumbnail = (_, index, _) =>
        {
            if (mindSelectUI.IsSelectedThumbnail(index))
                Refresh(); // it may have become a favourite
        };
        // The setting is the one that SetupList reads, so the list built again after a sale keeps
        // the player's order. The number last known from the server isn't touched, which lets
        // IsDirtyOnServerParameter notice the difference.
        mindSelectUI.onChangedAnySort = () => setting.Remember(mindSelectUI);
        mindCountMaxText.SetIntegerText(Owned.MindUpperListNum);
        Refresh();
    }

    /// <summary>
    /// A favourite that is also in a team shows only the favourite text; either of the two is
    /// enough to disable it.
    /// </summary>
    static void Mark(ThumbnailAppendMindSelect marks)
    {
        marks.isFavoriteText = marks.isFavorite;
        marks.isEquippedText = marks.isTeamIcon && !marks.isFavorite;
        marks.isDisable = marks.isFavorite || marks.isTeamIcon;
    }

    /// <summary>Without those that have become favourites since they were picked.</summary>
    List<MindInfo> Picked => mindSelectUI.GetSelectedCommonInfos().FindAll(static mind => mind.protectedFlg == 0);

    /// <summary>
    /// Adds up MindPrice.Of for each mind, from its level and its base price; no minds give 0.
    /// </summary>
    static int GetSelectMindSaleValue(IEnumerable<MindInfo> minds) => minds.Sum(static mind => MindPrice.Of(mind.level, mind.sellVm));

    /// <summary>What is left of the better ones when they go.</summary>
    static int RingsOf(IEnumerable<MindInfo> minds) =>
        minds.Where(static mind => mind.sellGet == MemoryRing).Sum(static mind => mind.sellRing);

    static long OwnGold => RequestResponseManager.Instance.responseCacheManager.userInfo?.vm ?? 0;
    /// <summary>
    /// A player without an entry for the ring has 0, not an error.
    /// </summary>
    static int OwnRings => Owned.itemList.Find(static item => item.itemId == MemoryRing)?.count ?? 0;

    /// <summary>
    /// Reads Picked once, so that count, price and buttons agree with each other. With nothing
    /// picked both buttons are off, which keeps Ask and LookUp from starting on an empty choice.
    /// </summary>
    void Refresh()
    {
        var picked = Picked;
        mindCountCurrentText.SetIntegerText(Owned.mindList.Count);
        mindChoiceCurrent.SetIntegerText(picked.Count);
        getCoinHaveText.SetIntegerText(GetSelectMindSaleValue(picked));
        getRingHaveText.SetIntegerText(RingsOf(picked));
        coinHaveText.SetLongText(OwnGold);
        ringHaveText.SetIntegerText(OwnRings);
        decideButton.Interactable(picked.Count > 0);
        detailInfoButton.Interactable(picked.Count > 0);
    }

    void Ask()
    {
        var picked = Picked;
        materialThumbnailGroup.Init(picked.Count);
        saleMyCoinHaveText.SetLongText(OwnGold);
        saleGetCoinHaveText.SetIntegerText(GetSelectMindSaleValue(picked));
        saleMyRingHaveText.SetIntegerText(OwnRings);
        saleGetRingHaveText.SetIntegerText(RingsOf(picked));
        // One mind is enough: rarities 1, 2 and 3 together show the warning, 1 and 2 don't.
        seleWarning.Active = picked.Exists(static mind => mind.rare >= WarnsFromRarity);
        saleWindow.Open();
    }

    /// <summary>
    /// Reads Picked again for each cell, so the index fits only while the choice is the one that
    /// Ask counted. Past the end there is no mind and the name is asked for with null.
    /// </summary>
    void ShowPicked(SceneObject cell, int index) =>
        CommonUIManager.Instance.LoadResource(ImagePoolType.MindThumnail, cell,
            ResourceConst.GetMindThumnailAssetName(Picked.ElementAtOrDefault(index)?.mindId));

    IEnumerator Sell()
    {
        SellResponse? reply = null;
        // Each mind is an entry of its own with count 1, named by its own id and not by its kind.
        var sold = Picked.ConvertAll(static mind => new SellInfo { dataType = ServerDataType.Mind, dataId = mind.minduId, count = 1 });
        yield return Formation.SellMind(sold, answer => reply = answer);
        // Comes before the answer is checked, so the step back is taken after a refusal too; only
        // a yes goes on to the result.
        HistoryManager.Instance.ExecBack();
        if (reply is not { status: ResponseParameterCode.Status.E_OK })
            yield break;
        RewardUIController.Fly(RewardLines.Of(reply), saleGetCoinHaveText.Object);
        yield return saleWindow.WaitClose();
        // From here the numbers are those of the server's reply, not the ones worked out for the
        // question. Without a ring among the items, 0 is shown.
        resltGetCoinHaveText.SetIntegerText(reply.vm);
        resltGetRingHaveText.SetIntegerText(reply.getItemList.Find(static item => item.itemId == MemoryRing)?.count ?? 0);
        yield return Owned.SetupItemList();
        // Must be read before SetupList, which initializes the list anew; the items are fetched
        // before it as well, since its Refresh shows the rings.
        float scroll = mindSelectUI.GetScrollNormalPosition();
        SetupList();
        mindSelectUI.Focus(scroll, 0);
        uiEventSaleReslt.Open();
    }
}
