/*
 * Builds the input for test battles from the sample world and the CSV tables under content/tables.
 * Team and Area turn statue numbers into player teams and enemy areas through Statue, which copies
 * the first statue whose id begins with that number. Table reads a file into a new record at each
 * call. The world is loaded once and shared by the tests, so they change only the copies.
 */
using Qov.Server;

namespace Qov.Tests;

/// <summary>The sample world's tables and statues.</summary>
static class GameTables
{
    static readonly World world = new(new() { DataFolder = "" });

    public static string ContentFolder
    {
        get
        {
            string root = AppContext.BaseDirectory;
            // Climbs from the test's output folder; above the topmost folder, root is null and
            // Path.Combine throws.
            while (!Directory.Exists(Path.Combine(root, "content", "tables")))
                root = Path.GetDirectoryName(root)!;
            return Path.Combine(root, "content");
        }
    }

    public static T Table<T>(string name) where T : Record, new()
    {
        var table = new T();
        new RecordTable(File.ReadAllText(Path.Combine(ContentFolder, "tables", name + ".csv"))).Fill(table);
        return table;
    }

    /// <summary>A copy of a statue to change.</summary>
    public static T Statue<T>(string character) where T : BaseStatueInfo, new() =>
        world.Statues.Values.First(statue => statue.statueId.StartsWith(character, StringComparison.Ordinal)).Copy<T>();

    public static Qov.TeamInfo Team(params ReadOnlySpan<string> characters) => new()
    {
        teamOrder = new()
        {
            leaderStatue = Member(characters, 0),
            memberLeftStatue = Member(characters, 1),
            memberRightStatue = Member(characters, 2),
        },
    };

    /// <summary>
    /// Team("4020") fills only the leader's place and leaves the others null; a fourth name is
    /// ignored.
    /// </summary>
    static StatueSetting? Member(ReadOnlySpan<string> characters, int index) =>
        index < characters.Length ? new() { statueInfo = Statue<StatueInfo>(characters[index]) } : null;

    public static AreaInfo Area(params ReadOnlySpan<string> enemies)
    {
        var area = new AreaInfo { areaNum = 1, mapId = "map_0001", clearAreaType = DTBattleClearAreaType.KILL_ALL };
        // Each row is built before it is added, so Count + 1 numbers them from 1.
        foreach (string enemy in enemies)
            area.areaSettingList.Add(new()
            {
                seq = area.areaSettingList.Count + 1, AiId = "guard",
                enemyStatueInfo = Statue<EnemyStatueInfo>(enemy)
            });
        return area;
    }
}
