using GwSystem.GwFrameWork;

namespace Qov;

/// <summary>One change of screen: where to, and how.</summary>
public class SceneChangeOption
{
    public delegate void DownloadCallbackFunc();

    public ScneType sceneType { get; set; }

    /// <summary>Scenes beside those of the screen.</summary>
    public List<string> addSceneNameList { get; } = [];

    public LoadUIController.LoadType loadType { get; set; } = LoadUIController.LoadType.Blank;

    /// <summary>Runs once the archives have been asked for, before the load waits for them.</summary>
    public DownloadCallbackFunc? downloadCallbackFunc { get; set; }

    public TipsInfo? loadTipsInfo { get; set; }

    public LoadUIController.VorlanLoadInfo? vorlanLoadInfo { get; set; }

    /// <summary>Runs when the scenes have loaded; only for screens that replace the one before.</summary>
    public LoadSceneSet.LoadEndFunc? callbackFunc { get; set; }

    /// <summary>The back key leads back from here.</summary>
    public bool AddHistory { get; set; } = true;

    /// <summary>Collisions, camera and touches begin anew.</summary>
    public bool InitLibrary { get; set; } = true;

    public List<string> addLoadAssetBundleList { get; } = [];

    public void AddScene(string sceneName) => addSceneNameList.Add(sceneName);

    public void AddSceneList(IEnumerable<string>? sceneNames) => addSceneNameList.AddRange(sceneNames ?? []);

    public List<string> GetLoadAssetBundleList() => addLoadAssetBundleList;

    public void AddLoadAssetBundle(string archive) => addLoadAssetBundleList.Add(archive);

    public void AddLoadAssetBundle(IEnumerable<string> archives) => addLoadAssetBundleList.AddRange(archives);

    public void Clear()
    {
        sceneType = ScneType.Non;
        loadType = LoadUIController.LoadType.Normal;
        addSceneNameList.Clear();
        addLoadAssetBundleList.Clear();
        downloadCallbackFunc = null;
        callbackFunc = null;
        AddHistory = true;
    }

    /// <summary>For the history: a return shows the same screen, but without the tips and extra archives of its first visit.</summary>
    public SceneChangeOption CreateClone()
    {
        var clone = new SceneChangeOption
        {
            sceneType = sceneType,
            loadType = loadType,
            downloadCallbackFunc = downloadCallbackFunc,
            callbackFunc = callbackFunc,
            AddHistory = AddHistory,
        };
        clone.AddSceneList(addSceneNameList);
        return clone;
    }
}
