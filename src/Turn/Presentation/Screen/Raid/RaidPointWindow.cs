/*
 * Asks the player how to make up for missing raid points and reports the chosen payment. Ask
 * fetches the items, shows the window and waits until a button has set the answer and the closing
 * animation has ended. The recovery item is offered first, then stones, and the shop only if there
 * are neither. After a visit to the shop it starts over with a fresh item list.
 */
using System.Collections;

namespace Qov;

/// <summary>Too few raid points: what would fill them up, or the way to the shop.</summary>
public partial class RaidPointWindow : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseTextBox rpCheckMessageText, rpCheckItemNameText, rpCheckNumText, rpCheckOKText;
    [Authored] SceneObject rpCheckItemImg;
    [Authored] BaseImgButtonCallbackEvent rpCheckOKButton, rpCheckCancelButton;

    /// <summary>
    /// Null while the question is open. The buttons set it, and Ask clears it before each showing.
    /// </summary>
    bool? answer;

    static UserInfo Player => RequestResponseManager.Instance.responseCacheManager.userInfo ?? new();

    protected override void OnFirstFrame()
    {
        this.On(rpCheckOKButton, () => Close(true));
        this.On(rpCheckCancelButton, () => Close(false));
    }

    /// <summary>
    /// Only starts the closing; Ask goes on once the animator has reached End.
    /// </summary>
    void Close(bool accepted)
    {
        answer = accepted;
        animator.SetTrigger("Out");
    }

    /// <param name="result">Isn't called when the player pays nothing.</param>
    public IEnumerator Ask(int shortage, RaidBattleSallyMode sallyMode, Action<PayType> result)
    {
        while (true)
        {
            var items = Api.Ask(new ItemListRequest());
            yield return items;
            // A failed request counts as owning no items, which leaves stones or the shop.
            var owned = items.Succeeded ? items.Param.itemList : [];
            var tea = owned.Find(static item => item is { itemId: GameConst.RpRecoveryItemId, count: > 0 });
            bool isShop = tea is null && Player.GetStoneNum() == 0;
            Show(shortage, tea);
            rpCheckOKText.SetTextLabel(isShop ? "RAID_TEXT_52_003" : EnumUtil.GetSallyModeTextLabel(sallyMode));
            // The answer and leftover triggers must go before the window opens, or the last
            // round's answer would count for this one.
            answer = null;
            animator.ResetTriggers();
            animator.SetTrigger("In");
            yield return Wait.ForPlayer(() => answer is not null && animator.Is("End"), "the player's answer");
            if (answer == false)
                yield break;
            if (!isShop)
            {
                // The item is used before stones whenever at least one is owned.
                result(tea is null ? PayType.Free : PayType.Item);
                yield break;
            }
            LoadingManager.Instance.StartAddSimpleLoad(ScneType.Shop2);
            yield return Wait.ForPlayer(HasLeftShop, "the shop to close");
        }
    }

    /// <summary>
    /// Loading is checked as well, because the shop isn't there yet while it is still being loaded.
    /// </summary>
    static bool HasLeftShop() => !LoadingManager.Instance.IsLoading && GameSceneManager.Instance.IsSceneDeleted("Shop2UI");

    void Show(int shortage, ItemInfo? tea)
    {
        var texts = TextManager.Instance;
        string name = tea?.name ?? "ITEM_0010_NAME";
        // The tags must be in place before the message is set and are removed right after it, so
        // that they don't reach other texts.
        texts.AddReplaceTag("{shortage_rp}", () => $"{shortage}");
        texts.AddReplaceTag("{use_name}", () => texts.GetString(name));
        rpCheckMessageText.SetTextLabel(tea is null ? "RAID_MES_53_001" : "RAID_MES_52_001");
        texts.RemoveReplaceTag("{shortage_rp}");
        texts.RemoveReplaceTag("{use_name}");
        rpCheckItemNameText.SetTextLabel("RAID_MES_52_002");
        // Shows how many of the means offered the player has: the item's count, or else his
        // stones.
        rpCheckNumText.SetIntegerText(tea?.count ?? Player.GetStoneNum());
        string picture = ResourceConst.GetItemThumnailAssetName(tea?.itemId ?? 0);
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, rpCheckItemImg, picture);
    }
}
