/*
 * A shop article: the shop it belongs to and the rewards it gives.
 */
namespace Qov.Server;

public sealed class Goods : ShopGoodsInfo
{
    [Names("shop")] public int shopId;
    public List<Reward> gives = [];
}
