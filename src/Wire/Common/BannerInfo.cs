namespace Qov;

/// <summary>A banner of the home screen.</summary>
public partial class BannerInfo : Record
{
    public string eventCampaignId = "", banner = "";

    /// <summary>Where a tap leads: "vorlan", "gasha", "clan", "webview" or nowhere.</summary>
    public string signboardNextScene = "", signboardParam = "", signboardNum = "", htmlLink = "";

    public string endDate = "", infoText = "", chapterId = "";
}
