/*
 * Keeps for each battle mode the percentage by which CharacterStatus scales maximum HP, filled by
 * Use from the loaded table.
 */
namespace Qov;

/// <summary>How statues are worth something else in some battles.</summary>
public sealed partial class PvPStatueStatusParameter : Record
{
    public sealed partial class Param : Record
    {
        public BattleManager.BattleMode battleMode;

        /// <summary>Of their HP.</summary>
        public int hpPercent = 100;
    }

    static readonly Dictionary<BattleManager.BattleMode, int> percents = [];

    public List<Param> param = [];

    [MasterTable("battle_pvp_statue_status_parameter")]
    public static void Use(PvPStatueStatusParameter loaded)
    {
        percents.Clear();
        // The first row for a mode wins; later duplicates are ignored.
        foreach (var row in loaded.param)
            percents.TryAdd(row.battleMode, row.hpPercent);
    }

    /// <summary>
    /// A mode without a row gets 100, which leaves HP unchanged.
    /// </summary>
    public static int GetHpPercent(BattleManager.BattleMode battleMode) => percents.GetValueOrDefault(battleMode, 100);
}
