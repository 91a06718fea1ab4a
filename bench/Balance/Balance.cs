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
                Evenings(Number(1, 30), Number(2, 45));
                return true;
            case "heroes":
                Compare(Number(1, 40)).Pairs();
                return true;
            case "bought":
                Compare(Number(1, 40)).Bought();
                return true;
            case "stages":
                StageLevels.Tell(args.ElementAtOrDefault(1) ?? "");
                return true;
            case "hand":
                ByHand.Tell(args.ElementAtOrDefault(1) ?? "", Number(2, 10), Number(3, 0), args.ElementAtOrDefault(4) ?? "");
                return true;
            case "tunehand":
                ByHand.Tune(args.ElementAtOrDefault(1) ?? "", Number(2, 16), Number(3, 75), Number(4, 50));
                return true;
            case "tune":
                StageLevels.Tune(args.ElementAtOrDefault(1) ?? "", Number(2, 60), Number(3, 45), Number(4, 16));
                return true;
            default:
                return false;
        }

        int Number(int place, int usual) => args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : usual;
    }

    static Comparison Compare(int level)
    {
        using var server = new PlayServer();
        return new(server.World, level);
    }

    static void Evenings(int count, int minutes)
    {
        string picture = Path.Combine(Path.GetDirectoryName(GameTables.ContentFolder)!, "build", "evenings.png");
        using var player = new SensiblePlayer(minutes);
        var diary = player.Play(count);
        diary.Tell();
        Directory.CreateDirectory(Path.GetDirectoryName(picture)!);
        Curve.Save(diary.Evenings, picture);
        Console.WriteLine($"The curve: {picture}");
    }
}
