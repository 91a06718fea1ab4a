using GwSystem.GwIO;

namespace Qov;

public class AffectTableManager : BaseSingleton<AffectTableManager>
{
    static Dictionary<int, AffectTable.Param> rows = [];

    public static void SetupExternal() => Use(ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName, ResourceConst.AffectTableAssetPath) as AffectTable);

    /// <summary>Takes this table; none is ignored.</summary>
    public static void Use(AffectTable? table)
    {
        if (table is not null)
            rows = table.param.ToDictionary(static row => HashString.Hash(row.affectId));
    }

    public static AffectTable.Param? GetParameter(string? affectId) => GetParameter(HashString.Hash(affectId));

    public static AffectTable.Param? GetParameter(int affectIdHash) => rows.GetValueOrDefault(affectIdHash);
}
