using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// What the title load reads once the resident archives are there: each table whose record has a method with [MasterTable]. A layer adds
/// all of its project: <c>MasterTables.Add(CoreTables.AddTo)</c>.
/// </summary>
public static class MasterTables
{
    static readonly List<string> paths = [];
    static readonly NumberedSteps tables = new();

    /// <summary>What is made from the tables, after all of them.</summary>
    public static NumberedSteps Steps { get; } = new();

    public static void Add(Action<ITables> ofProject) => ofProject(new Book());

    sealed class Book : ITables
    {
        /// <param name="use">Takes the table in; not called while its asset is missing.</param>
        public void Add<T>(string file, Action<T> use) where T : Record, new()
        {
            DataAsset.Register<T>();
            string path = $"{ResourceConst.InMemoryMasterDataDirectoryPath}/{file}.asset";
            if (!paths.Contains(path))
                paths.Add(path);
            tables.Add(paths.IndexOf(path), path, () =>
            {
                if (Find<T>(path) is { } table)
                    use(table);
            });
        }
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
