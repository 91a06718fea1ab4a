using Qov.Tests;

namespace Qov.dtbattle.Bench;

/// <summary>
/// The teams with which the last players came to each stage, kept between two runs: whoever changes a stage lets the same teams try again.
/// </summary>
static class FirstTeams
{
    extension(Qov.TeamInfo team)
    {
        public IEnumerable<StatueInfo> Members => new[]
        {
            team.teamOrder!.leaderStatue, team.teamOrder.memberLeftStatue, team.teamOrder.memberRightStatue,
        }.Select(static member => member?.statueInfo).OfType<StatueInfo>();
    }

    static string Folder { get; } = Path.Combine(Path.GetDirectoryName(GameTables.ContentFolder)!, "build", "first-teams");

    public static void Keep(IReadOnlyList<Diary> players)
    {
        if (Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
        Directory.CreateDirectory(Folder);
        for (int player = 0; player < players.Count; player++)
            foreach (var (stage, _, _, _, start) in players[player].FirstTries)
                if (start is not null)
                    File.WriteAllBytes(Path.Combine(Folder, $"{stage} {player}.json"), Json.ToBytes(start).Span);
    }

    /// <summary>As each of them began the stage: with his team, and his friend.</summary>
    public static List<VorlanStartResponse> Of(string stage)
    {
        if (!Directory.Exists(Folder))
            throw new InvalidOperationException("Nobody has played yet: run \"evenings 30 45 5\" first.");
        return [.. Directory.GetFiles(Folder, $"{stage} *.json").Order(StringComparer.Ordinal)
            .Select(static file => Json.Read<VorlanStartResponse>(File.ReadAllBytes(file)))];
    }
}
