/*
 * Finds the action set by which a character answers a blow. Use fills the static rows from the
 * loaded table, keyed by the hash of branchId; the static GetActionName finds a row by that hash
 * and lets the row pick the field for the reaction. Until Use has run, each lookup gives an empty
 * string.
 */
namespace Qov;

/// <summary>How somebody answers blows in his own way: an action set for each kind of reaction, empty for the usual one.</summary>
public sealed partial class ActionBranchData : Record
{
    /// <summary>
    /// Only its hash serves as key, so callers must pass HashString.Hash of this id.
    /// </summary>
    [Called("way to take blows")] public string branchId = "";

    [Names("action set")]
    public string actionId_None = "", actionId_DamageSmall = "", actionId_DamageBig = "", actionId_DamageHeavy = "",
        actionId_DamageBlow = "", actionId_DamageBind = "", actionId_DamageParalysis = "", actionId_Down = "",
        actionId_DamageBindDown = "", actionId_DamageParalysisDown = "", actionId_DamagePull = "", actionId_DamageInvidible = "",
        actionId_DamageVidible = "", actionId_Die = "", actionId_DieDown = "";

    /// <summary>
    /// A new reaction needs a field and a case here; without them it falls to the last case and
    /// counts as the usual one.
    /// </summary>
    public string GetActionName(AttackReactionType reaction) => reaction switch
    {
        AttackReactionType.None => actionId_None,
        AttackReactionType.DamageSmall => actionId_DamageSmall,
        AttackReactionType.DamageBig => actionId_DamageBig,
        AttackReactionType.DamageHeavy => actionId_DamageHeavy,
        AttackReactionType.DamageBlow => actionId_DamageBlow,
        AttackReactionType.DamageBind => actionId_DamageBind,
        AttackReactionType.DamageParalysis => actionId_DamageParalysis,
        AttackReactionType.Down => actionId_Down,
        AttackReactionType.DamageBindDown => actionId_DamageBindDown,
        AttackReactionType.DamageParalysisDown => actionId_DamageParalysisDown,
        AttackReactionType.DamagePull => actionId_DamagePull,
        AttackReactionType.DamageInvidible => actionId_DamageInvidible,
        AttackReactionType.DamageVidible => actionId_DamageVidible,
        AttackReactionType.DIE => actionId_Die,
        AttackReactionType.DIE_DOWN => actionId_DieDown,
        _ => "",
    };
}

/// <summary>Of two rows with one id the first counts.</summary>
public sealed partial class ActionBranchDataTable : Record
{
    static readonly Dictionary<int, ActionBranchData> rows = [];

    public List<ActionBranchData> dtParamList = [];

    [MasterTable]
    public static void Use(ActionBranchDataTable table)
    {
        // A new table replaces the old one whole; without this, TryAdd would keep the old rows
        // wherever ids agree.
        rows.Clear();
        foreach (var row in table.dtParamList)
            rows.TryAdd(HashString.Hash(row.branchId), row);
    }

    /// <summary>Empty for the usual reaction.</summary>
    public static string GetActionName(int branchIdHash, AttackReactionType reaction) =>
        rows.GetValueOrDefault(branchIdHash)?.GetActionName(reaction) ?? "";
}
