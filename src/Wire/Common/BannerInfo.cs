namespace Qov;

/// <summary>A banner of the home screen.</summary>
public partial class BannerInfo : Record
{
    public string eventCampaignId = "", banner = "";

    /// <summary>The campaign of those that hang on no board: what the player could do next, the most pressing first.</summary>
    public const string Tonight = "tonight";

    /// <summary>
    /// Where a tap leads: one of the <see cref="Ways"/>, or nowhere; what to do next also to "growth", "tower", "arena", "books"
    /// or a "window".
    /// </summary>
    public string signboardNextScene = "", signboardParam = "", signboardNum = "", htmlLink = "";

    /// <summary>As the parameter of a way to quests: they are fought by hand.</summary>
    public const string ByHand = "hand";

    /// <summary>Quests, summoning, the clan, a page of the server, an event's shop.</summary>
    public static readonly string[] Ways = ["vorlan", "gasha", "clan", "webview", "eventshop"];

    public string endDate = "", infoText = "", chapterId = "";
}
