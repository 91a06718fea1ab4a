using GwSystem.GwIO;

namespace Qov;

/// <summary>Statues that bring others along, such as those that their skills call.</summary>
public sealed partial class AdditionalStatueLoadTable : Record
{
    public List<Param> paramList = [];

    public sealed partial class Param : Record
    {
        [Names("statue")] public string statueId = "";
        [Names("statue")] public List<string> additionalStatueIdList = [];
    }

    /// <summary>Null for a statue that comes alone.</summary>
    public static Param? GetParameter(string statueId) =>
        MasterTables.Find<AdditionalStatueLoadTable>(ResourceConst.AdditionalStatueLoadTableAssetPath)?.paramList.Find(row =>
            row.statueId != "" && row.statueId == statueId);
}
