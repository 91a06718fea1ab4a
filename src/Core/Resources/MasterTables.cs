using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// What the title load reads once the resident archives are there. A table is one line in its layer's list:
/// <c>MasterTables.Add&lt;LevelTableData&gt;(ResourceConst.LevelTableAssetPath, LevelTableData.Use)</c>.
/// </summary>
public static class MasterTables
{
    static readonly List<string> paths = [];
    static readonly NumberedSteps tables = new();

    /// <summary>What is made from the tables, after all of them.</summary>
    public static NumberedSteps Steps { get; } = new();

    /// <param name="use">Takes the table in; not called while its asset is missing.</param>
    public static void Add<T>(string path, Action<T> use) where T : Record, new()
    {
        DataAsset.Register<T>();
        if (!paths.Contains(path))
            paths.Add(path);
        tables.Add(paths.IndexOf(path), path, () =>
        {
            if (Find<T>(path) is { } table)
                use(table);
        });
    }

    /// <summary>For a table that is read where it is needed; its class must be registered.</summary>
    public static T? Find<T>(string path) where T : Record =>
        ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName, path) as T;

    public static void Load()
    {
        tables.Run(0);
        Steps.Run(0);
    }
}
