/*
 * Checks the tables that a World is loaded from. The first test copies them to a temporary folder,
 * spoils one line of one table, loads a World from the copy and compares what References.Check
 * reports with the place of the change. The second reads the game's own tables and compares each
 * statue that evolves with the one it becomes. Both depend on the real content, so an edit to the
 * tables can call for an edit here.
 */
using Qov.Server;

namespace Qov.Tests.Server;

public class WorldTests
{
    /// <summary>Each slip is told where it stands, with the name that was meant; the game's own tables have none.</summary>
    [Theory]
    [InlineData("stages", "", "", null)]
    [InlineData("stages", "Item:2101:3", "Item:99999:3", "there is no item '99999'")]
    [InlineData("stages", "Item:2101:3", "Itm:2101:3", "ServerDataType has no 'Itm'; did you mean 'Item'?")]
    [InlineData("areas", "5010_01:1:guard", "5010_91:1:guard", "there is no statue '5010_91'; did you mean '5010_01'?")]
    [InlineData("stages", "Chain:2", "Chian:2", "there is no mission 'Chian'; did you mean 'Chain'?")]
    [InlineData("stages", "Item:2101:3", "Item:2101:99999999999", "'99999999999' is too large")]
    [InlineData("stages", "Item:2101:3", "Item:2101:0", "'Item:2101:0': 0 is too small, at least 1")]
    [InlineData("stages", "WithinTurns:19", "WithinTurns", "'WithinTurns' needs a number: write WithinTurns:10")]
    [InlineData("stages", "NobodyFalls BossBySpecial NoSecondTry", "NobodyFalls NobodyFalls NoSecondTry", "3 different missions")]
    [InlineData("stages", "CHAPTER_01_01,STAGE_01_01_02,2", "CHAPTER_01_01,STAGE_01_01_02,,2", "14 cells under 13 names")]
    [InlineData("stages", "NobodyFalls UseSpecial", "\"NobodyFalls UseSpecial", "a quote begins here, and none ends it")]
    [InlineData("stages", "CHAPTER_01_01,STAGE_01_01_02", "CHAPTER_01_01,STAGE_01_01_01", "STAGE_01_01_01 stands in line")]
    [InlineData("stages", "CHAPTER_01_01,STAGE_01_01_02,2", "CHAPTER_01_01,STAGE_01_01_02,1", "stageNo 1 of CHAPTER_01_01 stands in line")]
    [InlineData("skills", "4000_01,DTSK_4000_01,1,no", "4000_01,DTSK_4000_00,1,no", "stands in line")]
    [InlineData("areas", "KILL_ALL", "KILL_EVERY", "DTBattleClearAreaType has no 'KILL_EVERY', only KILL_ALL, KILL_BOSS")]
    [InlineData("stages", "UseTwoSkills", "BossInReversal", "nobody can meet BossInReversal in this chapter's kind of battle")]
    [InlineData("stages", "NoSecondTry UseSpecial NobodyFalls,Money:20:2000", "NoSecondTry BossInRush NobodyFalls,Money:20:2000",
        "nobody can meet BossInRush where no one falls before the boss")]
    [InlineData("stages", "startTalkId=night_1", "startTlkId=night_1", "Stage has no 'startTlkId'; did you mean 'startTalkId'?")]
    [InlineData("goods", "Stone:0:10", "Stone:0", "'Stone:0' is no reward")]
    [InlineData("forms", "4000_02", "4000_07", "there is no statue '4000_07'; did you mean '4000_0")]
    [InlineData("items", "2002,", "2001,", "2001 stands in line")]
    [InlineData("config", "statueGrowthRare1Gold", "statueGrowthRare1Gild", "did you mean 'statueGrowthRare1Gold'?")]
    [InlineData("shops", "shopName", "shopNam", "ShopInfo has no 'shopNam'; did you mean 'shopName'?")]
    [InlineData("dungeon_floors", "STAGE_90_01_A", "STAGE_90_01_X", "there is no stage 'STAGE_90_01_X'; did you mean 'STAGE_90_01_A'?")]
    [InlineData("gashas", "2020-01-01 00:00:00", "2020-13-01 00:00:00", "'2020-13-01 00:00:00' is no date")]
    [InlineData("goods", "2036-01-01 00:00:00", "2016-01-01 00:00:00", "this ends before it begins")]
    [InlineData("bonus_days", "1,2,", "1,1,", "day 1 of bonus 1 stands in line")]
    [InlineData("goods", ",AP_RECOVER,", ",AP_RECOVR,", "there is no way to sell 'AP_RECOVR'; did you mean 'AP_RECOVER'?")]
    [InlineData("gifts", "MIND_0001", "MIND_0091", "there is no mind 'MIND_0091'; did you mean 'MIND_0001'?")]
    [InlineData("event_points", "night_watch,50", "nigth_watch,50", "there is no event 'nigth_watch'; did you mean 'night_watch'?")]
    public void ASlipInATableIsTold(string table, string from, string to, string? told)
    {
        // Each case spoils a copy in a folder of its own, so neither the game's tables nor another
        // case see the change.
        var folder = Directory.CreateTempSubdirectory("qov-tables");
        // These options are made just to ask where the tables lie by default.
        foreach (string file in Directory.GetFiles(new ServerOptions { DataFolder = "" }.WorldFolder, "*.csv"))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        string changed = Path.Combine(folder.FullName, table + ".csv");
        var lines = File.ReadAllLines(changed);
        // Takes the first line with this text that is no "#" line; the row of names isn't skipped.
        // If the text is gone from the table, FindIndex gives -1 and the next statement throws, so
        // the case must then be given a text that is there.
        int line = from == "" ? 0 : Array.FindIndex(lines, line => !line.StartsWith('#') && line.Contains(from));
        // Counted from 1, and taken before the replacement, while the old text can still be found.
        int column = lines[line].IndexOf(from, StringComparison.Ordinal) + 1;
        if (from != "")
            lines[line] = lines[line].Replace(from, to);
        File.WriteAllLines(changed, lines);

        var slips = new World(new ServerOptions { DataFolder = "", WorldFolder = folder.FullName }).References.Check();
        // Deleted before the assertions, so that a failed one leaves no folder behind.
        folder.Delete(recursive: true);
        // Without an expected message the tables were written back unchanged, and no slip at all
        // may be reported.
        if (told is null)
        {
            Assert.Empty(slips);
            return;
        }
        // For stages every slip in any file counts, so there must be exactly one. For other tables
        // only slips in the changed file count.
        var slip = Assert.Single(slips, slip => table == "stages" || slip.File == changed); // areas of a lost stage aren't to blame
        Assert.Contains(told, slip.Text);
        // The index begins at 0 and the reported line at 1.
        Assert.Equal((changed, line + 1), (slip.File, slip.Line));
        // The slip may lie anywhere within the replaced text or just behind it, as some cases span
        // several cells. For "Item:2101:3", with 11 characters, that is from column to column +
        // 11.
        Assert.InRange(slip.Column, column, column + from.Length);
    }

    /// <summary>Who evolves begins a new tree. What he carries must not fall out of his hands.</summary>
    [Fact]
    public void EvolutionTakesNoRoomForMindsAway()
    {
        var world = new World(new ServerOptions { DataFolder = "" });
        // An empty becomes marks a form that doesn't evolve; any other must be a key of Statues.
        foreach (var (id, form) in world.Forms.Where(static known => known.Value.becomes != ""))
        {
            // Adds up what the squares of the old form's trees give when all of them are taken,
            // the most he can have gained before he evolves.
            int squares = world.Squares.Where(square => form.tree.Contains(square.treeId) && square.effect == TreeEffect.MindCapacity)
                .Sum(static square => square.param);
            // With a capacity of 3 and two squares of 1, the new statue needs at least 5. The id
            // is the message, so a failure names the statue.
            Assert.True(world.Statues[form.becomes].mindCapacity >= world.Statues[id].mindCapacity + squares, id);
        }
    }
}
