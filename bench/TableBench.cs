/*
 * Compares what it costs to read an AbilityDataTable from its JSON bytes and pass it to
 * UseInActionBattles at two sizes. Run serializes both tables once, outside the timing, then times
 * them in turn for each round. It prints a median for each and their ratio, where about 10 means
 * that the cost grows in step with the rows.
 */
using System.Diagnostics;

namespace Qov.Bench;

/// <summary>What a table of the game costs on the way home, with many rows and with ten times as many.</summary>
static class TableBench
{
    const int Few = 1000, Many = 10 * Few, Rounds = 15;

    public static void Run()
    {
        byte[] few = Made(Few), many = Made(Many);
        List<double> small = [], large = [];
        for (int i = 0; i < Rounds; i++)
        {
            small.Add(TimeOf(few));
            large.Add(TimeOf(many));
        }
        // The median, index 7 of 15 sorted times, keeps a slow early round with JIT compilation in
        // it out of the result.
        double less = small.Order().ElementAt(Rounds / 2), more = large.Order().ElementAt(Rounds / 2);
        Console.WriteLine($"a table of {Few} rows: {less:0.0} ms; of {Many} rows: {more:0.0} ms, {more / less:0.0} times as much");
    }

    static byte[] Made(int rows)
    {
        var table = new AbilityDataTable();
        for (int i = 0; i < rows; i++)
            table.paramList.Add(new()
            {
                abilityId = $"ABILITY_{i:00000}", affectId = "AFFECT_ATK_UP", paramLv1 = [10, 20], paramLv10 = [30, 40],
            });
        return Json.ToBytes(table).ToArray();
    }

    static double TimeOf(byte[] bytes)
    {
        long start = Stopwatch.GetTimestamp();
        AbilityDataTable.UseInActionBattles(Json.Read<AbilityDataTable>(bytes));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
