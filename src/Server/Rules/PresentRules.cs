using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The gift box.</summary>
public static class PresentRules
{
    const int onPage = 20;

    public static PresentListResponse present_list(PresentListRequest request, Call call)
    {
        var (page, all) = Page(call, request.receivedFlag, request.prevNum);
        return new() { presentList = page, allPresentNum = all, allPageNum = Pages(all) };
    }

    public static GetPresentResponse get(GetPresentRequest request, Call call) =>
        call.Player.gifts.Find(gift => gift.uid == request.presentuId) switch
        {
            null => new() { status = Status.E_PRESENT_NOT_EXIST },
            { IsReceived: true } => new() { status = Status.E_PRESENT_ALREADY_GET },
            var gift => Receive(call, [gift], request.prevNum),
        };

    public static GetPresentResponse get_all(GetPresentAllRequest request, Call call) =>
        Receive(call, call.Player.gifts.FindAll(static gift => !gift.IsReceived), request.prevNum);

    static GetPresentResponse Receive(Call call, List<Gift> gifts, int pageNumber)
    {
        int minds = gifts.Where(static gift => gift.dataType == ServerDataType.Mind).Sum(static gift => gift.count);
        if (minds > 0 && call.Player.minds.Count + minds > call.Player.mindMax)
            return new() { status = Status.E_MIND_ADD_LIMIT };
        foreach (var gift in gifts)
        {
            call.Player.Give(new Reward { dataType = gift.dataType, dataId = gift.dataId, count = gift.count });
            gift.received = call.Now;
        }
        var (page, all) = Page(call, PresentListType.NonReceived, pageNumber);
        return new()
        {
            recieveFlg = gifts.Count > 0 ? GiftRecieveType.All : GiftRecieveType.None,
            allPresentNum = all,
            allPageNum = Pages(all),
            presentList = page,
            userInfo = call.UserInfo(),
            dataList = new() { statueList = call.Statues(), itemList = call.Items() },
            getPresentList = gifts.ConvertAll(gift => Present(gift, call)),
        };
    }

    static (List<PresentInfo>, int all) Page(Call call, PresentListType type, int number)
    {
        var gifts = call.Player.gifts.FindAll(gift => gift.IsReceived == (type == PresentListType.Received));
        int page = Math.Clamp(number, 1, Math.Max(1, Pages(gifts.Count)));
        return ([.. gifts.Skip((page - 1) * onPage).Take(onPage).Select(gift => Present(gift, call))], gifts.Count);
    }

    static int Pages(int count) => (count + onPage - 1) / onPage;

    static PresentInfo Present(Gift gift, Call call) => new()
    {
        presentId = gift.uid,
        presentuId = gift.uid,
        dataType = gift.dataType,
        dataId = gift.dataId,
        name = call.NameOf(gift.dataType, gift.dataId),
        count = gift.count,
        notify = gift.IsReceived ? BoolType.True : BoolType.False,
        comment = gift.comment,
        indefinitely = BoolType.True,
        getDate = ServerDate.Text(gift.got),
        receiveDate = gift.IsReceived ? ServerDate.Text(gift.received) : "",
    };
}
