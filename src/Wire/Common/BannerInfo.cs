namespace Qov;

/// <summary>A banner of the home screen.</summary>
public partial class BannerInfo : Record
{
    [Names("event")] public string eventCampaignId = "";
    [Names("sprite", "banners/*_large")] public string banner = "";

    /// <summary>The campaign of those that hang on no board: what the player could do next, the most pressing first.</summary>
    public const string Tonight = "tonight";

    /// <summary>
    /// Where a tap leads: one of the <see cref="Ways"/>, or nowhere; what to do next also to "growth", "tree",
    /// "evolution", "tower", "arena" or a "window".
    /// </summary>
    [Names("way from the board")] public string signboardNextScene = "";
    [Plain] public string signboardParam = "", signboardNum = "";
    [Names("page")] public string htmlLink = "";

    /// <summary>As the parameter of a way to quests: they are fought by hand.</summary>
    public const string ByHand = "hand";

    /// <summary>Quests, summoning, the clan, a page of the server, an event's shop, the gallery with all books.</summary>
    public static readonly string[] Ways = ["vorlan", "gasha", "clan", "webview", "eventshop", "books"];

    [Names("date")] public string endDate = "";
    [Names("text")] public string infoText = "";
    [Names("chapter")] public string chapterId = "";
}
