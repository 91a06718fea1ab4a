using static Qov.PvPHomeData;

namespace Qov;

/// <summary>What brings battle points back, to choose from. What there is none of leads to the shop.</summary>
public partial class PvPHomeBpRecoverySelectController : ShopDialogController
{
    [Authored] BaseScrollRectController scrollRectRecoveryTable;

    List<BpRecoveryInfo> m_itemList = [];

    /// <summary>The place in the list; -1 for none.</summary>
    public int Chosen { get; private set; }

    /// <summary>The shop instead of all these.</summary>
    public bool WantsShop => IsAccepted && Chosen < 0;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        scrollRectRecoveryTable.loadThumnail = (row, index) => row.Get<RecoveryRow>()?.Show(m_itemList[index]);
        scrollRectRecoveryTable.onClickThumnail = (_, index) =>
        {
            Chosen = index;
            Choose(true);
        };
    }

    public void initDialog(List<BpRecoveryInfo> itemList)
    {
        m_itemList = itemList;
        Chosen = -1;
        scrollRectRecoveryTable.Init(itemList.Count);
        Open();
    }
}

public partial class RecoveryRow : Component
{
    [Authored] BaseImgScript itemIcon;
    [Authored] BaseTextBox titleText, commentText, countText;

    public void Show(BpRecoveryInfo means)
    {
        DisplayItemInfo.Of(means.itemId).Show(itemIcon);
        titleText.SetTextLabel(means.itemName);
        commentText.SetTextLabel(means.itemDetail);
        countText.SetIntegerText(means.itemNum);
    }
}
