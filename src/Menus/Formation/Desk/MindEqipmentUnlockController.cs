/*
 * Shows what the next mind slot costs and, if the player can pay, unlocks it through the API. Open
 * keeps the caller's callback, fills the window and opens it. The button runs Unlock, which waits
 * for the API call, steps back, waits for the window to close and only then calls back.
 * SetUnlockWindow joins the rank and the shown materials into one verdict, while Show and Mark
 * colour a text in the same step that judges it.
 */
using System.Collections;

namespace Qov;

/// <summary>What the next slot for minds takes: the player's rank, and what he pays. The button is there only if he has it all.</summary>
public partial class MindEqipmentUnlockController : Component
{
    /// <summary>One thing that it takes, and how much of it he has.</summary>
    [Authored]
    public partial class UnlockMaterialParts
    {
        public SceneObject rootObject, icon;
        public BaseTextBox nameText, needText, heldText;
    }

    static readonly Color enoughColor = Color.Parse("#8FE3B0"), notenoughColor = Color.Parse("#FF9A8A");

    [Authored] UIEventController uiEventController;
    [Authored] BaseImgButtonCallbackEvent unlockButton;
    [Authored] BaseTextBox userRankText, mindUnlockRankText, notenoughText;
    [Authored] List<UnlockMaterialParts> unlockMaterialPartsList;

    Action? unlocked;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame() => this.On(unlockButton, Unlock);

    /// <param name="unlocked">Called when the slot is open.</param>
    public void Open(Action unlocked)
    {
        this.unlocked = unlocked;
        SetUnlockWindow(Formation.DataBase.mindSeqInfo);
        uiEventController.Open();
    }

    IEnumerator Unlock()
    {
        yield return Formation.UnlockEquipMindAPI(new());
        HistoryManager.Instance.ExecBack();
        yield return uiEventController.WaitClose();
        unlocked?.Invoke();
    }

    void SetUnlockWindow(MindSeqInfo slots)
    {
        // Missing unlock info is replaced by a new one and a missing user by rank 0, so the texts
        // are filled in either case.
        var next = slots.unlockInfo ?? new();
        int rank = RequestResponseManager.Instance.responseCacheManager.userInfo?.userRank ?? 0;
        userRankText.SetIntegerText(rank);
        mindUnlockRankText.SetIntegerText(next.openRank);
        // The single & runs Mark even if the info isn't valid; && would leave the rank in its
        // former colour.
        bool hasAll = next.IsValid & Mark(userRankText, rank >= next.openRank);
        foreach (var (i, part) in unlockMaterialPartsList.Index())
        {
            part.rootObject.Active = i < next.openMaterialList.Count;
            if (part.rootObject.Active)
                hasAll &= Show(part, next.openMaterialList[i], next.itemList.ElementAtOrDefault(i));
        }
        unlockButton.Object.Active = hasAll;
        notenoughText.Object.Active = !hasAll;
    }

    static bool Show(UnlockMaterialParts part, MindMaterialInfo need, MindMaterialInfo? held)
    {
        // The held item is looked for at the same index as the needed one. If it is missing or has
        // another itemId, it counts as 0. Needing 5 and holding 3 returns false, which hides the
        // button and shows notenoughText.
        int count = held?.itemId == need.itemId ? held.count : 0;
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, part.icon, ResourceConst.GetItemThumnailAssetName(need.itemId));
        part.nameText.SetTextLabel(need.name);
        part.needText.SetIntegerText(need.count);
        part.heldText.SetIntegerText(count);
        return Mark(part.heldText, count >= need.count);
    }

    static bool Mark(BaseTextBox text, bool isEnough)
    {
        UIUtil.SetTextColor(text, isEnough ? enoughColor : notenoughColor);
        return isEnough;
    }
}
