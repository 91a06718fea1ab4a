/*
 * Shows the gift box page by page and hands out what is in it. Both get and get_all end in
 * Receive, which gives the rewards and stamps the gifts with the time. A received gift stays in
 * the same list of the player; Of sorts waiting from received ones and leaves out those that are
 * past due unreceived. The counts and hints for other screens use Of as well, so they agree with
 * the list.
 */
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

    /// <summary>
    /// Received is tested first, so a gift taken earlier is reported as taken even when it is past
    /// due. An unknown uid and an overdue gift both end as not existing.
    /// </summary>
    public static GetPresentResponse get(GetPresentRequest request, Call call) =>
        call.Player.gifts.Find(gift => gift.uid == request.presentuId) switch
        {
            { IsReceived: true } => new() { status = Status.E_PRESENT_ALREADY_GET },
            { } gift when gift.Due > call.Now => Receive(call, [gift], request.prevNum),
            _ => new() { status = Status.E_PRESENT_NOT_EXIST },
        };

    public static GetPresentResponse get_all(GetPresentAllRequest request, Call call) =>
        Receive(call, Of(call, PresentListType.NonReceived), request.prevNum);

    /// <summary>Takes what there is room for. The rest stays in the box.</summary>
    static GetPresentResponse Receive(Call call, List<Gift> wanted, int pageNumber)
    {
        List<Gift> gifts = [];
        List<StatueInfo> twins = [];
        foreach (var gift in wanted)
        {
            // Asked for each gift in turn, since those given before may have used up room. At 98
            // of 100 minds a gift of 3 is left, but a later one of 2 is still taken.
            if (!HasRoom(call, gift))
                continue;
            // Looked up before Give, so that the first statue of its kind isn't taken for its own
            // twin. An owned statue is listed once, however many gifts repeat it.
            if (gift.dataType == ServerDataType.Statue && call.Player.statues.Find(owned => owned.statueId == gift.dataId) is { } twin
                && !twins.Exists(statue => statue.statueuId == twin.uid))
                twins.Add(call.Statue(twin)); // as it was, or as it came a moment ago
            call.Player.Give(new Reward { dataType = gift.dataType, dataId = gift.dataId, count = gift.count });
            // The gift isn't removed. This time is what the received list is sorted by.
            gift.received = call.Now;
            gifts.Add(gift);
        }
        // Nothing wanted is no error: get_all on an empty box answers All, as 0 equals 0. The
        // status is for gifts of which none fitted.
        if (wanted.Count > 0 && gifts.Count == 0)
            return new() { status = Status.E_MIND_ADD_LIMIT };
        // Read after the taking, so the page may move: if the 21st gift was alone on page 2 and is
        // taken, 20 remain and page 1 is sent.
        var (page, all) = Page(call, PresentListType.NonReceived, pageNumber);
        return new()
        {
            recieveFlg = gifts.Count == wanted.Count ? GiftRecieveType.All : GiftRecieveType.Part,
            allPresentNum = all,
            allPageNum = Pages(all),
            presentList = page,
            userInfo = call.UserInfo(),
            dataList = new() { statueList = call.Statues(), itemList = call.Items() },
            getPresentList = gifts.ConvertAll(gift => Present(gift, call)),
            originalStatueInfo = twins,
        };
    }

    static (List<PresentInfo>, int all) Page(Call call, PresentListType type, int number)
    {
        var gifts = Of(call, type);
        // An empty box has 0 pages. The inner Max keeps the upper bound at 1, because Clamp throws
        // when it is below the lower one.
        int page = Math.Clamp(number, 1, Math.Max(1, Pages(gifts.Count)));
        return ([.. gifts.Skip((page - 1) * onPage).Take(onPage).Select(gift => Present(gift, call))], gifts.Count);
    }

    /// <summary>The latest first in what was received.</summary>
    static List<Gift> Of(Call call, PresentListType type) => type == PresentListType.Received
        ? [.. call.Player.gifts.Where(static gift => gift.IsReceived).OrderByDescending(static gift => gift.received)]
        : call.Player.gifts.FindAll(gift => !gift.IsReceived && gift.Due > call.Now);

    /// <summary>
    /// Only minds need room, and filling it exactly to mindMax is allowed.
    /// </summary>
    static bool HasRoom(Call call, Gift gift) =>
        gift.dataType != ServerDataType.Mind || call.Player.MindNum + gift.count <= call.Player.mindMax;

    /// <summary>One of them can be had now.</summary>
    public static bool CanTake(Call call) => Of(call, PresentListType.NonReceived).Exists(gift => HasRoom(call, gift));

    public static int Waiting(Call call) => Of(call, PresentListType.NonReceived).Count;

    /// <summary>One of them won't be there any more tomorrow.</summary>
    public static bool IsLeaving(Call call) => Of(call, PresentListType.NonReceived).Exists(gift => gift.Due < call.Now.AddDays(1));

    /// <summary>
    /// Rounds up: 0 gifts make 0 pages, 20 make 1 and 21 make 2.
    /// </summary>
    static int Pages(int count) => (count + onPage - 1) / onPage;

    /// <summary>
    /// Both ids carry the uid by which get finds the gift. With days at 0 it has no end, so the
    /// date is sent empty.
    /// </summary>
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
        indefinitely = gift.days == 0 ? BoolType.True : BoolType.False,
        dueDate = gift.days == 0 ? "" : ServerDate.Text(gift.Due),
        getDate = ServerDate.Text(gift.got),
        receiveDate = gift.IsReceived ? ServerDate.Text(gift.received) : "",
    };
}
