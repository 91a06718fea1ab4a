namespace Qov;

/// <summary>How many the player has of something that he can pay with.</summary>
[Authored]
public partial class GashaPurseUI
{
    public SceneObject rootObject, icon;
    public BaseTextBox countText;

    /// <param name="itemId">Below 0 is nothing.</param>
    public void Show(int itemId, IReadOnlyList<ItemLongInfo> items)
    {
        rootObject.Active = itemId >= 0;
        if (itemId < 0)
            return;
        countText.SetLongText(items.CountOf(itemId));
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, icon, ResourceConst.GetItemThumnailAssetName(itemId));
    }
}
