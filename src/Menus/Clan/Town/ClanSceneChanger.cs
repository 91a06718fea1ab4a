/*
 * Starts the load of a clan screen through LoadingManager: the entrance by a plain call, the town
 * by an option that also lists its map's scenes and their bundles.
 */
using static Qov.LoadUIController;

namespace Qov;

/// <summary>The ways to the clan's screens. The town brings the scenes of its map along.</summary>
public static class ClanSceneChanger
{
    public enum SceneType { Home, Entrance, Wait, ChangeBg }

    /// <param name="mapId">Which town it is.</param>
    public static void SceneChange(SceneType type, int mapId, bool clearHistory)
    {
        if (clearHistory)
            HistoryManager.Instance.ClearAllHistory();
        // Both lead to the same scene, and mapId plays no part for them.
        if (type is SceneType.Entrance or SceneType.Wait)
        {
            LoadingManager.Instance.StartLoad(ScneType.ClanEntrance, LoadType.Normal);
            return;
        }
        // ChangeBg asks for no history entry, so a town that moves isn't entered twice.
        var option = new SceneChangeOption
        {
            sceneType = ScneType.Clan,
            loadType = type == SceneType.ChangeBg ? LoadType.Normal3 : LoadType.Normal,
            AddHistory = type == SceneType.Home,
        };
        var scenes = TownMap.ScenesOf(mapId);
        option.AddSceneList(scenes);
        option.AddLoadAssetBundle(scenes.Select(static scene => scene + ".bytes"));
        LoadingManager.Instance.StartLoad(option);
    }
}
