/*
 * Keeps one table for the whole program, replaced as a whole by Use. The first row for a battle
 * mode counts; without a table or a matching row the answer is 100.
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

    static PvPStatueStatusParameter? table;

    public List<Param> param = [];

    public static void Use(PvPStatueStatusParameter loaded) => table = loaded;

    public static int GetHpPercent(BattleManager.BattleMode battleMode) =>
        table?.param.Find(row => row.battleMode == battleMode)?.hpPercent ?? 100;
}
