namespace Qov.Content;

/// <summary>Which archive a scene belongs in, from the screens that show it.</summary>
static class SceneArchives
{
    /// <summary>What screens bind. All of it is there for them, even while it holds nothing yet.</summary>
    public static IEnumerable<string> All =>
        TitleLoad.Archives
            .Concat(ResourceConst.residentAssetBundleList)
            .Concat(SceneData.SceneSettings.Values.SelectMany(static screen => screen.bundleNameList))
            .Select(ArchiveMap.FullName).Distinct();

    /// <summary>
    /// The archive that all its screens bind, the more particular one first. A scene that no screen names, or one that opens before
    /// any archive is there, comes with the application.
    /// </summary>
    public static string Find(string scene)
    {
        if (scene == ErrorManager.ErrorScene)
            return ResourceConst.InAppAssetBundleName; // it may have to say that no archive can be had
        List<string>? common = null;
        foreach (var screen in SceneData.SceneSettings.Values)
        {
            if (!screen.sceneNameList.Contains(scene))
                continue;
            var bound = screen.bundleNameList.Concat(screen.loadResidentAssetBundle ? ResourceConst.residentAssetBundleList : []);
            var archives = bound.Where(name => name.StartsWith("scene_", StringComparison.Ordinal));
            common = common is null ? [.. archives] : [.. common.Intersect(archives)];
        }
        return common is [var first, ..] ? ArchiveMap.FullName(first) : ResourceConst.InAppAssetBundleName;
    }
}
