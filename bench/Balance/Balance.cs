/*
 * Picks a balance experiment by the first command-line word and answers false when the word is
 * unknown or missing. The words after it are read by position, with a default for most that are
 * left out. Evenings and Keep run here, through a SensiblePlayer whose Play returns a diary; the
 * other words go on to types that do their own fighting and printing. Evenings gathers one diary
 * per seed and passes them on to the picture, the table of first tries and the stored first teams.
 */
using System.Globalization;
using Qov.Tests;

namespace Qov.dtbattle.Bench;

/// <summary>What a change in the tables does to players: docs/balance.md.</summary>
static class Balance
{
    /// <summary>Whether it was one of these.</summary>
    public static bool Run(string[] args)
    {
        switch (args.FirstOrDefault())
        {
            case "evenings":
                Evenings(Number(1, 30), Number(2, 45), Number(3, 1));
                return true;
            case "keep":
                // The folder has no default, unlike the numbers behind it, so it must be given.
                Keep(args[1], Number(2, 16), Number(3, 45), Number(4, 1));
                return true;
            case "heroes":
                Compare(Number(1, 40)).Pairs();
                return true;
            case "bought":
                Compare(Number(1, 40)).Bought(args.ElementAtOrDefault(2) ?? "");
                return true;
            case "stages":
                StageLevels.Tell(args.ElementAtOrDefault(1) ?? "");
                return true;
            case "blows":
                StageLevels.TellBlows(args.ElementAtOrDefault(1) ?? "");
                return true;
            case "choices":
                StageLevels.TellChoices(args.ElementAtOrDefault(1) ?? "");
                return true;
            case "again":
                StageLevels.Again(args.ElementAtOrDefault(1) ?? "", Number(2, 100), args.ElementAtOrDefault(3));
                return true;
            case "hand":
                ByHand.Tell(args.ElementAtOrDefault(1) ?? "", Number(2, 10), Number(3, 0), args.ElementAtOrDefault(4) ?? "");
                return true;
            case "tunehand":
                ByHand.Tune(args.ElementAtOrDefault(1) ?? "", Number(2, 16), Number(3, 75), Number(4, 50));
                return true;
            case "tune":
                StageLevels.Tune(args.ElementAtOrDefault(1) ?? "", Number(2, 75), Number(3, 60), Number(4, 9), Number(5, 13));
                return true;
            default:
                return false;
        }

        // The command word is place 0, so "evenings 10" plays 10 evenings of 45 minutes with one
        // player. A default stands in for a missing argument alone: one that is there but isn't a
        // whole number throws.
        int Number(int place, int usual) => args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : usual;
    }

    /// <summary>The last of his evenings was yesterday.</summary>
    static void Keep(string data, int evenings, int minutes, int seed)
    {
        using var player = new SensiblePlayer(minutes, seed, begins: DateTime.Today.AddDays(-evenings).AddHours(20));
        player.Play(evenings).Tell();
        player.KeepIn(data);
    }

    static Comparison Compare(int level)
    {
        using var server = new PlayServer();
        return new(server.World, level);
    }

    /// <param name="players">How many begin anew, one after the other, each with luck of his own: the first always has the same.</param>
    static void Evenings(int count, int minutes, int players)
    {
        string picture = Path.Combine(Path.GetDirectoryName(GameTables.ContentFolder)!, "build", "evenings.png");
        // File.Create in Curve.Save makes no folders, so this one has to exist before the first
        // player is done.
        Directory.CreateDirectory(Path.GetDirectoryName(picture)!);
        List<Diary> diaries = [];
        for (int seed = 1; seed <= players; seed++)
        {
            using var player = new SensiblePlayer(minutes, seed);
            var diary = player.Play(count);
            diary.Tell();
            diaries.Add(diary);
            // The first player's picture is written as soon as he has finished, before the others
            // begin.
            if (seed == 1)
                Curve.Save(diary.Evenings, picture);
        }
        Diary.TellFirstTries(diaries);
        FirstTeams.Keep(diaries);
        Console.WriteLine($"The curve of the first player: {picture}");
    }
}
