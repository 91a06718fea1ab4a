using System.Collections;

namespace Qov;

public enum GashaCategory { None, Event, Statue, Mind }

/// <summary>
/// What the gacha's screens share while the player moves among them: what is offered, what was drawn, and who stands there.
/// </summary>
public class GashaSceneManager : HostedSingleton<GashaSceneManager>
{
    public enum GashaRewardType { None, Statue, Mind }
    public enum ViewType { None, DetailView, CenterView, MovieView, ResultView }

    // Where the gacha opens: others set it before they lead here, and the gacha itself before it leaves

    /// <summary>Where the gacha screen opens; -1 for its own choice.</summary>
    public int gashaGroupId { get; set; } = -1;

    public int gashaStepGroupId { get; set; }
    public GashaCategory gashaCategoryId { get; set; }

    public GashaListResponse? gashaListAll { get; set; }

    /// <summary>The last draw.</summary>
    public GashaPlayResponse? gashaRunResponse { get; set; }

    /// <summary>What is shown or drawn.</summary>
    public GashaRewardType gashaType { get; set; }

    /// <summary>The one chosen from the list of what was drawn.</summary>
    public int resultSelectIndex { get; set; } = -1;

    // Behind the tags {GashaName}, {GashaItem}, {GashaItemNum} and {GashaItemUnit}

    public string gashaNameLabel { get; set; } = "";
    public string gashaItemLabel { get; set; } = "";
    public long gashaItemUseNum { get; set; }
    public string gashaItemUnitLabel { get; set; } = "";

    public GashaController? gashaController { get; set; }

    public IReadOnlyList<GashaPlayResponse.GashaResult> Results => gashaRunResponse?.getResultList ?? [];

    /// <summary>The result that a detail shows: the chosen one, or the only one.</summary>
    public GashaPlayResponse.GashaResult? SelectedResult => Results.ElementAtOrDefault(Results.Count == 1 ? 0 : resultSelectIndex);

    /// <summary>Where they are shown: all on a list, a single one at once from near.</summary>
    public ScneType ResultScene => gashaType switch
    {
        _ when Results.Count > 1 => ScneType.GashaResult,
        GashaRewardType.Mind => ScneType.GashaResultMind,
        _ => ScneType.GashaResultStatue,
    };

    const int GreetingVoice = 31;

    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    internal static void AddTags()
    {
        var texts = TextManager.Instance;
        texts.AddReplaceTag("{GashaName}", static () => TextManager.Instance.GetString(Instance.gashaNameLabel));
        texts.AddReplaceTag("{GashaItem}", static () => TextManager.Instance.GetString(Instance.gashaItemLabel));
        texts.AddReplaceTag("{GashaItemNum}", static () => $"{Instance.gashaItemUseNum}");
        texts.AddReplaceTag("{GashaItemUnit}", static () => TextManager.Instance.GetString(Instance.gashaItemUnitLabel));
    }

    // Banners and memories: loaded once, and let go with the last gacha screen

    readonly HashSet<string> pictures = [];

    public IEnumerator LoadPictures(IEnumerable<string> archives)
    {
        var missing = archives.Where(pictures.Add).ToList();
        if (missing.Count > 0)
            yield return ResourceUtility.Instance.LoadAllAssets(missing);
    }

    // The statue on its pedestal

    public void SetViewMode(ViewType view) => Display.SetViewMode(view switch
    {
        ViewType.DetailView => StatueAndPedestalObjectManager.ViewType.GashaTopView,
        ViewType.CenterView => StatueAndPedestalObjectManager.ViewType.CenterView,
        ViewType.MovieView => StatueAndPedestalObjectManager.ViewType.MovieView,
        ViewType.ResultView => StatueAndPedestalObjectManager.ViewType.ResultView,
        _ => StatueAndPedestalObjectManager.ViewType.None,
    });

    /// <summary>In place of whoever stands there; null for nobody.</summary>
    public void Show(StatueInfo? statue, ViewType view)
    {
        SetViewMode(view);
        Display.InitCreateStatue();
        Display.AddCreateStatueObjTask(statue, view == ViewType.MovieView ? TeamStatueRole.Leader : TeamStatueRole.None);
    }

    public bool IsStatueLoading => Display.IsStatueLoading;

    /// <summary>Leaves the pedestal empty, or puts the statue back on it.</summary>
    public static void SetStatueVisible(StatueInfo? statue, bool visible)
    {
        if (statue is not null)
            Display.SetVisible(statue, visible, showPedestal: true);
    }

    static StatueObject? FigureOf(StatueInfo? statue) =>
        statue is null ? null : Display.GetSelectStatueObject(statue.statueId)?.Get<StatueObject>();

    /// <summary>The statue on the pedestal takes its first breath.</summary>
    public static void Wake(StatueInfo? statue) => FigureOf(statue)?.Life?.Wake();

    /// <summary>It moves, and says a word.</summary>
    public static void Greet(StatueInfo? statue)
    {
        if (FigureOf(statue) is { } figure && figure.PlayClip("TOUCHED"))
            GameSoundUtil.PlayStatueVoice(figure.VoiceKey, GreetingVoice);
    }

    /// <summary>On entering and on leaving. What was drawn and what is to open next stay.</summary>
    public void Clear()
    {
        gashaType = GashaRewardType.None;
        SetViewMode(ViewType.None);
        Display.Clear(ResourceConst.GasyaMaxCachePedestalStatueNum, fullClean: true);
        CommonUIManager.Instance.DestroyPool(forceDestroy: false);
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle([.. pictures]);
        pictures.Clear();
    }
}
