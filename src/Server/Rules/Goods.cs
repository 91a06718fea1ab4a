namespace Qov.Server;

public sealed class Goods : ShopGoodsInfo
{
    public int shopId;
    public List<Reward> gives = [];
}
