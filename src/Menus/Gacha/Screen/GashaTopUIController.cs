namespace Qov;

/// <summary>All gachas that are open, as banners.</summary>
public partial class GashaTopUIController : Component
{
    [Authored] SceneObject GashaTop, ribbon;
    [Authored] BaseTextBox frenzyText;
    [Authored] BaseScrollRectController gashaGroups;

    List<GashaListResponse.GashaInfo> shown = [];

    public static string PathOf(GashaListResponse.GashaInfo gasha) => $"{ResourceConst.GashaMainBannerPath}{gasha.gashaWindow}.png";

    /// <summary>Whom a press on a banner tells.</summary>
    public Action<GashaListResponse.GashaInfo>? Chosen { get; set; }

    protected override void OnCreate()
    {
        GashaTop.Active = false;
        gashaGroups.loadThumnail = (cell, index) => cell.Get<GashaGroupUIController>()?.Show(shown[index]);
        gashaGroups.onClickThumnail = (_, index) => Chosen?.Invoke(shown[index]);
    }

    /// <param name="frenzy">What there is to be glad about today; empty for nothing.</param>
    public void SetGasyaTop(List<GashaListResponse.GashaInfo> gashas, string frenzy)
    {
        ribbon.Active = frenzy != "";
        frenzyText.SetTextLabel(frenzy);
        shown = gashas;
        GashaTop.Active = true;
        gashaGroups.Init(shown.Count);
    }

    public void GasyaTopActiveFalse() => GashaTop.Active = false;
}
