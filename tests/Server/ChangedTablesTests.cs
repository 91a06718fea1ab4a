/*
 * Checks that a player still gets home after names in the CSV tables have changed, and that he has
 * as much as before once the old tables are back. The constructor leaves him with an open battle.
 * Each case counts what he owns, restarts the server on rewritten tables, comes home again and
 * tries to resume and then drop the battle. A last restart returns to the old tables, where the
 * count must be the same.
 */
using System.Text.RegularExpressions;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

/// <summary>An update has changed the tables under a player who has a guest, stands before a tower's cards, and was in the middle of a
/// battle when he left.</summary>
public sealed class ChangedTablesTests : IDisposable
{
    const string Stage = "STAGE_01_01_05";

    readonly TestServer server = new();
    readonly string tables = Directory.CreateTempSubdirectory("qov-tables").FullName;
    readonly Caller caller;

    public ChangedTablesTests()
    {
        caller = new Caller(server).Begin();
        for (int stage = 1; stage <= 4; stage++)
        {
            Begin($"STAGE_01_01_0{stage}");
            caller.Ask(new VorlanEndRequest { stageId = $"STAGE_01_01_0{stage}" });
        }
        caller.Ask(new DungeonTarotSelectRequest { dungeonId = "DUNGEON_001", stageId = "STAGE_90_01_A", teamNo = 1 });
        caller.Ask(new EquipMindRequest { teamNum = 1, statueSeq = 1, equipSeq = 1, minduId = 4 });
        // No VorlanEndRequest follows, so this battle is still open when the tables change, and it
        // is the one that the test asks to resume.
        Begin(Stage);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(tables, recursive: true);
    }

    void Begin(string stage) => Assert.Equal(Status.E_OK,
        caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle }).status);

    /// <summary>
    /// Writes changed copies to a folder of its own and leaves the source tables as they are, so
    /// that a plain Restart can go back to them. Lines that start with # are copied unchanged; in
    /// the others each match is replaced, wherever it stands. For example, 4[0-9]{3}_01 with
    /// 4900_$0 turns 4000_01 into 4900_4000_01.
    /// </summary>
    void Change(string from, string to)
    {
        foreach (string file in Directory.GetFiles(server.Options.WorldFolder, "*.csv"))
            File.WriteAllLines(Path.Combine(tables, Path.GetFileName(file)),
                File.ReadLines(file).Select(line => line.StartsWith('#') ? line : Regex.Replace(line, from, to)));
        server.Restart(options => options with { WorldFolder = tables });
    }

    /// <summary>What the game asks on its way home, and there.</summary>
    string ComeHome()
    {
        List<ResponseParamBase> replies =
        [
            caller.Login(), caller.Ask(new UserInfoRequest()), caller.Ask(new TeamInfoRequest()), caller.Ask(new EventListRequest()),
            caller.Ask(new CheckForcedNotifyRequest()), caller.Ask(new GetMenuNotifyRequest()), caller.Ask(new VorlanSelectRequest()),
            caller.Ask(new DungeonListRequest()), caller.Ask(new PresentListRequest()), caller.Ask(new PvpHomeInfoRequest()),
        ];
        // One request that stumbles over an unknown name is enough to fail the case.
        Assert.All(replies, static reply => Assert.Equal(Status.E_OK, reply.status));
        var user = caller.Ask(new UserInfoRequest()).userInfo!;
        return $"{user.statueNum} statues, {user.mindNum} minds, {caller.Ask(new PresentListRequest()).allPresentNum} gifts";
    }

    /// <summary>What he has is called otherwise now. With the old tables he has it again.</summary>
    [Theory]
    [InlineData("4000_01", "4900_01", Status.E_OK)] // leads his team
    [InlineData("4[0-9]{3}_01", "4900_$0", Status.E_OK)] // everybody
    [InlineData("MIND_0001", "MIND_9001", Status.E_OK)]
    [InlineData(@"\b2103\b", "9103", Status.E_OK)] // an item
    [InlineData("RAID_01", "RAID_91", Status.E_OK)]
    [InlineData("DUNGEON_001", "DUNGEON_901", Status.E_OK)]
    [InlineData("^([0-9]+),DTAB_TAROT", "9$1,DTAB_TAROT", Status.E_OK)]
    [InlineData(Stage, "STAGE_01_01_95", Status.E_VORLAL_NOT_FIND)]
    [InlineData("5066_01(:[0-9]+:keeper)", "5066_91$1", Status.E_VORLAL_NOT_FIND)] // nobody has this number
    public void NobodyIsShutOut(string from, string to, Status battle)
    {
        string owned = ComeHome();
        Change(from, to);
        // The text is ignored here, since the counts may differ under the changed tables; only the
        // replies must be good.
        ComeHome();
        Assert.Equal(battle, caller.Ask(new VorlanResumptionRequest()).status);
        // Dropping the battle must work even where resuming it was refused, or he would be stuck
        // with it.
        Assert.Equal(Status.E_OK, caller.Ask(new VorlanDestructionRequest()).status);
        // Faults noted under the changed tables are expected, so they are cleared before the old
        // ones return.
        server.Faults.Clear();

        server.Restart();
        Assert.Equal(owned, ComeHome());
    }
}
