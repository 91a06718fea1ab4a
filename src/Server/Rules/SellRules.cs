using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>What the player sells.</summary>
public static class SellRules
{
    public static SellResponse sell(SellRequest request, Call call)
    {
        var sold = call.Player.minds.FindAll(mind => request.sellList.Exists(line => line.dataType == ServerDataType.Mind && line.dataId == mind.uid));
        if (sold.Count < request.sellList.Count || sold.Exists(mind => mind.protectedFlg > 0 || mind.storage > 0 || call.Player.Carries(mind.uid)))
            return new() { status = Status.E_SELL_CAN_NOT };
        int paid = sold.Sum(mind => call.World.Minds[mind.mindId].sellVm);
        call.Player.minds.RemoveAll(sold.Contains);
        call.Player.money += paid;
        return new() { userInfo = call.UserInfo(), dataList = new() { mindList = call.Minds() }, vm = paid, itemList = call.Items() };
    }
}
