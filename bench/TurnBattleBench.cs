/*
 * Times whole turn battles by playing them out with a seed each, in two passes. The first pass
 * runs before this class creates the storage and save managers, the second after it has done so
 * over a temporary folder. Each pass reports seed 0 by itself and averages seeds 1 to 500.
 */
using System.Diagnostics;
using GwSystem.GwIO;
using Qov.Engine;
using Qov.dtbattle.Tests;

namespace Qov.Bench;

/// <summary>
/// A turn-based battle of two areas that nobody watches, the AI on both sides: the first one of a program, and the later ones.
/// </summary>
static class TurnBattleBench
{
    const int Battles = 500;

    public static void Run()
    {
        TurnWorld.Quest(0); // reads the tables
        Run("turn battle");
        Folders.Data = Directory.CreateTempSubdirectory("qov-bench").FullName;
        LocalStorageManager.CreateInstance();
        SaveDataManager.CreateInstance();
        Run("the same, each turn stored");
        LocalStorageManager.Instance.OnAppQuit();
        Directory.Delete(Folders.Data, recursive: true);
    }

    static void Run(string what)
    {
        double first = Play(0).ms, least = double.MaxValue;
        // Counts what this thread allocates, including the quest and the battle object that Play
        // builds before its clock starts.
        long memory = GC.GetAllocatedBytesForCurrentThread();
        var (sum, turns) = (0d, 0);
        for (int seed = 1; seed <= Battles; seed++)
        {
            var (ms, played) = Play(seed);
            (sum, turns, least) = (sum + ms, turns + played, Math.Min(least, ms));
        }
        memory = GC.GetAllocatedBytesForCurrentThread() - memory;
        // Turns and KB are whole-number divisions: 5400 turns in 500 battles print as 10.
        Console.WriteLine($"{what}: the first {first:0.0} ms, then {sum / Battles:0.00} ms on average for {turns / Battles} turns "
            + $"({least:0.00} ms at best), {sum / turns:0.00} ms and {memory / turns / 1024} KB a turn");
    }

    static (double ms, int turns) Play(int seed)
    {
        var battle = new dtbattle.BattleManager(TurnWorld.Quest(seed));
        // Started after the battle is built, so the milliseconds cover PlayOut alone.
        long start = Stopwatch.GetTimestamp();
        battle.PlayOut();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, battle.Blackboard.TotalTurnNum);
    }
}
