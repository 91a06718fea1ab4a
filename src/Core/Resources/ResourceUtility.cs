using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// What screens do with archives, as routines to wait for: <c>yield return ResourceUtility.Instance.LoadAsset(archive, path,
/// typeof(Sprite));</c>
/// Downloads show on the load screen. What fails ends too; ask for the asset itself afterwards.
/// </summary>
public class ResourceUtility : HostedSingleton<ResourceUtility>
{
    /// <summary>Closed archives whose assets are dropped on the way to the title.</summary>
    readonly HashSet<string> assetBundleNameList = [];

    /// <summary>Gets the addresses of files from the server.</summary>
    public static Func<List<string>, GetURLCompleteDelegate, IEnumerator>? AskAddresses { get; set; }

    /// <summary>Told of what begins to load or to come down.</summary>
    public static Action<IReadOnlyList<ResourceProgress>>? Started { get; set; }

    // Archives

    public IEnumerator LoadAssetBundle(string name) => LoadAssetBundle([name]);

    /// <summary>Opens archives.</summary>
    public IEnumerator LoadAssetBundle(IReadOnlyList<string> names, bool downloadOnMemory = false, bool waitLoad = true)
    {
        var progress = Show(ResourceManager.Instance.BindBundle(names, downloadOnMemory));
        if (waitLoad)
            yield return WaitFor(progress);
    }

    /// <summary>The same without waiting.</summary>
    public ResourceProgress[] LoadAssetBundle(IReadOnlyList<BindRequestInfo> requests) =>
        Show(ResourceManager.Instance.BindBundle(requests));

    // Assets

    public IEnumerator LoadAllAssets(string name, bool unbindAssetBundle = true, bool registAutoCleanAssets = true) =>
        LoadAllAssets([name], unbindAssetBundle, registAutoCleanAssets);

    /// <summary>Loads all that is in the archives.</summary>
    /// <param name="unbindAssetBundle">Closes them afterwards. A change of screens drops what was loaded from open archives, and only
    /// that.</param>
    /// <param name="registAutoCleanAssets">On the way to the title the assets of a closed archive are dropped.</param>
    public IEnumerator LoadAllAssets(IReadOnlyList<string> names, bool unbindAssetBundle = true, bool registAutoCleanAssets = true)
    {
        yield return LoadAssetBundle(names);
        yield return WaitFor(names.SelectMany(ResourceManager.Instance.LoadAllAssets).ToArray());
        if (unbindAssetBundle)
            foreach (string name in names)
                Close(name, registAutoCleanAssets);
    }

    public IEnumerator LoadAsset(string name, string path, Type? type = null, bool unbindAssetBundle = true) =>
        LoadAssets(name, [path], type, unbindAssetBundle);

    public IEnumerator LoadAssets(string name, IReadOnlyList<string> paths, Type? type = null, bool unbindAssetBundle = true)
    {
        yield return LoadAssetBundle(name);
        if (!ResourceManager.Instance.IsBundle(name))
            yield break;
        yield return WaitFor(ResourceManager.Instance.LoadAssets(name, paths, type));
        if (unbindAssetBundle)
            Close(name, registered: true);
    }

    /// <summary>From whichever of the archives has it; they stay open.</summary>
    public IEnumerator LoadAsset(IReadOnlyList<string> names, string path, Type? type = null)
    {
        yield return LoadAssetBundle(names);
        yield return WaitFor(ResourceManager.Instance.LoadAsset(names, path, type));
    }

    // Statues

    public IEnumerator LoadStatueResources(StatueInfo? statue, ResourceConst.LoadStatueResourceType type, bool unbindAssetBundle,
        BattleType battleType)
    {
        if (statue is not null)
            yield return LoadStatueResources(statue.personalSituationId, type, unbindAssetBundle, battleType);
    }

    /// <summary>Loads all that a statue needs for this.</summary>
    public IEnumerator LoadStatueResources(int personalSituationId, ResourceConst.LoadStatueResourceType type, bool unbindAssetBundle,
        BattleType battleType) =>
        LoadAllAssets(ResourceConst.GetStatueAssetNameList(personalSituationId, type, battleType), unbindAssetBundle);

    public string[]? GetAssetBundleName(BaseStatueInfo? statue, ResourceConst.LoadStatueResourceType type, BattleType battleType) =>
        statue is null ? null : ResourceConst.GetStatueAssetNameList(statue.personalSituationId, type, battleType);

    // Dropping what was loaded

    public void RegistAssetBundleName(string name) => assetBundleNameList.Add(name);

    public void UnLoadAllAssetsInRegistAssetBundle()
    {
        foreach (string name in assetBundleNameList)
            ResourceManager.Instance.UnloadAllAssets(name);
        assetBundleNameList.Clear();
    }

    public void UnLoadAllAssetsInRegistAssetBundle(params IReadOnlyList<string> names)
    {
        foreach (string name in names)
        {
            ResourceManager.Instance.UnloadAllAssets(name);
            assetBundleNameList.Remove(name);
        }
    }

    public void UnLoadAllAssetsInRegistAssetBundle(int personalSituationId, ResourceConst.LoadStatueResourceType type,
        BattleType battleType) =>
        UnLoadAllAssetsInRegistAssetBundle(ResourceConst.GetStatueAssetNameList(personalSituationId, type, battleType));

    public void UnLoadAllAssetsInRegistAssetBundle(StatueInfo? statue, ResourceConst.LoadStatueResourceType type, BattleType battleType)
    {
        if (statue is not null)
            UnLoadAllAssetsInRegistAssetBundle(statue.personalSituationId, type, battleType);
    }

    // Files

    /// <summary>Brings files up to date; without waiting.</summary>
    public ResourceProgress[] DownloadFile(IEnumerable<string> names) => Show(ResourceManager.Instance.DownloadFile([.. names.Distinct()]));

    public IEnumerator DownloadFileAndWait(IEnumerable<string> names) => WaitFor(DownloadFile(names));

    /// <summary>Asks the server where files can be downloaded.</summary>
    public void RequestFileURLs(List<string> names, GetURLCompleteDelegate complete) => HostComponent.Start(AskAddresses!(names, complete));

    void Close(string name, bool registered)
    {
        ResourceManager.Instance.UnloadBundle(name);
        if (registered)
            RegistAssetBundleName(name);
    }

    static ResourceProgress[] Show(ResourceProgress[] progress)
    {
        Started?.Invoke(progress);
        return progress;
    }

    static IEnumerator WaitFor(ResourceProgress[] progress)
    {
        foreach (var item in progress)
            yield return item;
    }
}
