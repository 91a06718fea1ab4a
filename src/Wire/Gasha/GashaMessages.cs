/*
 * Holds the messages for listing, drawing and refilling gachas. The list comes first:
 * GashaPrice.Of takes one of its GashaInfo records and its itemList and tells what a press costs,
 * or null if that draw is not to be had. The draw request then names the gacha, the count and the
 * way to pay, and its reply brings the prizes.
 */
namespace Qov;

/// <summary>The gachas of a kind, with costs and the player's tickets.</summary>
public partial class GashaListRequest() : RequestParam<GashaListResponse>("/gasha/gasha_list") { public GashaType gashaType; }

public partial class GashaListResponse : ResponseParamBase
{
    public List<GashaInfo> gashaList = [];
    public List<ItemLongInfo> itemList = [];
    public UserInfo? userInfo;

    public partial class GashaInfo : Record
    {
        [Names("gasha")] public int gashaId;
        public GashaType gashaType;
        /// <summary>
        /// Decides through PayItemId what is paid with: stones for Free and Hybrid, itemId for
        /// Item, and paid stones for the others.
        /// </summary>
        public PayType payType;
        [Names("item")] public int itemId;
        /// <summary>
        /// A price below 0 means that there is no single draw, while 0 is a valid price.
        /// </summary>
        public int priority, drowNum, price, limitNum;
        /// <summary>
        /// A negative id means no ticket. Without a held one, TicketOf falls back to the pay item
        /// if that is itself a ticket.
        /// </summary>
        [Names("item")] public int ticketId;
        /// <summary>
        /// For points these two give the price of each draw: 1000 for 10 makes 100, so 450 points
        /// buy 4 draws for 400.
        /// </summary>
        public int drowNumMulti, priceMulti, limitNumMulti;
        [Names("item")] public int ticketIdMulti;
        /// <summary>
        /// A free draw needs both its flag and a remaining number above 0, and brings one prize
        /// even when Multi is asked.
        /// </summary>
        public int freeDrawFlag, freeDrawLimitNum, freeDrawRemainingNum, discountDrawFlag, discountDrawLimitNum, discountDrawPrice;
        public int discountDrawRemainingNum, discountDrawNum;
        [Names("date")] public string start = "", end = "";
        [Plain] public string gashaDetailUrl = "";
        public List<GashaAppealInfoData> gashaAppealInfo = [];
        [Names("text")] public string gashaName = "";
        [Names("sprite", "banners/*")] public string gashaWindow = "";
        /// <summary>
        /// With boxFlag 1 a draw of more than boxRemain prizes is refused, except that draws for
        /// points are first cut to what is left.
        /// </summary>
        public int gashaIcon, boxFlag, boxResetRemain, boxResetLimit, boxResetEnable, boxRemain, stepGroup, stepFlg, stepCount;
        /// <summary>
        /// Added to drowNumMulti while stepFlg is 1, without raising priceMulti: 10 and 1 give 11
        /// prizes.
        /// </summary>
        public int stepBonusMulti;
        [Names("text")] public string appealTextId = "";
    }

    public partial class GashaAppealInfoData : Record
    {
        public GashaAppealDataType dataType;
        public GashaDataInfo? dataInfo;
        public string dataProfile = "";
        public int dataPosition;
    }
}

/// <summary>Draw once or as a multiple draw, paid, discounted, free or by ticket.</summary>
public partial class GashPlayRequest() : RequestParam<GashaPlayResponse>("/gasha/gasha_play")
{
    public int gashaId;
    public GashaPlayCountType countType;
    public GashaPlayType playType;
}

public partial class GashaPlayResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public List<GashaResult> getResultList = [];
    public List<StatueInfo> originalStatueInfo = [], Lv1StatueMasterInfo = [];

    public partial class GashaResult : Record
    {
        public ServerDataType dataType;
        public GashaDataInfo? dataInfo;
        public int datauId, level, newFlg;
        public GashaEffectInfo? effectInfo;
        public List<ItemInfo> itemInfo = [];
    }
}

/// <summary>The contents page of a box gacha, shown in a web view.</summary>
public partial class GetBoxGashaRequest() : RequestParam<GetBoxGashaResponse>("/gasha/get_box_gasha") { public int gashaId; }

public partial class GetBoxGashaResponse : ResponseParamBase { public string html = ""; }

/// <summary>Refill a box gacha.</summary>
public partial class ResetBoxGashaRequest() : RequestParam<ResetBoxGashaResponse>("/gasha/reset_box_gasha") { public int gashaId; }

public partial class ResetBoxGashaResponse : ResponseParamBase { public int remain; }

/// <summary>Periods and detail pages of gachas (no sender).</summary>
public partial class GashaDetailRequest() : RequestParam<GashaDetailResponse>("/gasha/gasha_detail") { public int gashaId; }

public partial class GashaDetailResponse : ResponseParamBase
{
    /// <summary>
    /// A type of its own with the same short name as the one in GashaListResponse; GashaPrice takes
    /// only that other one.
    /// </summary>
    public List<GashaInfo> gashaList = [];

    public partial class GashaInfo : Record
    {
        public int gashaId;
        public string start = "", end = "", gashaDetailUrl = "";
    }
}

/// <summary>
/// IsMind and IsStatue list these values by name, so a new kind has to be added to one of them or
/// both will be false.
/// </summary>
public enum GashaType { Statue = 1, Mind, FreeStatue, FreeMind, EventStatue, EventMind }
public enum GashaPlayCountType { One = 1, Multi }
/// <summary>
/// GashaPrice.Of has no arm for Normal but lets it fall through to the last ones, so a new way to
/// pay needs its own arm above them.
/// </summary>
public enum GashaPlayType { Normal = 1, Discount, Free, Ticket }
public enum GashaAppealDataType { None, Statue, Mind, Item }
