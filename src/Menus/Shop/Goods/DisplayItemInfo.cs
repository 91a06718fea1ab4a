namespace Qov;

/// <summary>Goods' picture: that of an item, or of the first thing in the bundle.</summary>
/// <param name="IconId">The picture's name in its pool; empty for none.</param>
public readonly record struct DisplayItemInfo(ImagePoolType Pool, string IconId)
{
    public static DisplayItemInfo Of(ShopGoodsInfo goods) =>
        int.TryParse(goods.goodsIcon, out int item) && item >= 0 ? Of(item) : searchItemSetInfo(goods.itemSetInfo);

    public static DisplayItemInfo Of(int itemId) => new(ImagePoolType.ItemThumnail, ResourceConst.GetItemThumnailAssetName(itemId));

    public static DisplayItemInfo searchItemSetInfo(ItemSetInfo? set) =>
        set?.Picture(0) is var (pool, icon) ? new(pool, icon) : new(ImagePoolType.ItemThumnail, "");

    /// <summary>Loads it into the target, in the place of the one before.</summary>
    public void Show(BaseImgScript target)
    {
        target.RemoveSprite();
        if (IconId != "")
            CommonUIManager.Instance.LoadResource(Pool, target.Object, IconId);
    }
}
