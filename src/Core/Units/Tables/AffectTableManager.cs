/*
 * Finds the row of an effect by the hash of its id; before a table is loaded, lookups give null.
 */
namespace Qov;

public class AffectTableManager : BaseSingleton<AffectTableManager>
{
    static Dictionary<int, AffectTable.Param> rows = [];

    /// <summary>
    /// Two ids with one hash make ToDictionary throw, and the former rows stay.
    /// </summary>
    [MasterTable]
    public static void Use(AffectTable table) => rows = table.param.ToDictionary(static row => HashString.Hash(row.affectId));

    public static AffectTable.Param? GetParameter(string? affectId) => GetParameter(HashString.Hash(affectId));

    public static AffectTable.Param? GetParameter(int affectIdHash) => rows.GetValueOrDefault(affectIdHash);
}
