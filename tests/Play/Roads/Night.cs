/*
 * Makes each enemy of the foes table fight and checks that each one gets to act.
 * UntilAllHaveStruck rewrites the world's tables so that one stage brings them all on in small
 * groups, then fights that stage until the set of those seen to act is complete. The two tests
 * differ in the stage and in the watch function, which is called at each look at the battle and
 * adds ids to the shared set. Those ids must have the form of the table's first column, because
 * the two lists are compared at the end.
 */
using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Night
{
    /// <summary>
    /// The rows of the first stage stand in the areas table, those of the second in action_areas.
    /// </summary>
    const string Turns = "STAGE_01_01_01", ByHand = "STAGE_02_01_01";
    const string Porch = "17"; // the mind that does nothing but come and strike
    const int AtOnce = 3;

    /// <summary>
    /// Written over the same columns of each enemy. Each key must be in the header of foes.csv: for
    /// an unknown one IndexOf gives -1, and the assignment throws.
    /// </summary>
    static readonly Dictionary<string, string> alike = new() { ["hp"] = "1500", ["atk"] = "1", ["def"] = "1", ["speed"] = "130" };

    /// <summary>All who stand in the table of enemies, three at a time: each has his turn, and each falls.</summary>
    [Play]
    public static void Everybody_of_the_night_has_a_turn_and_falls(Session session) => UntilAllHaveStruck(session, Turns, static struck =>
    {
        // Counts an enemy as soon as the turn is his, whatever he does with it.
        if (Desktop.Fight.Battle is { } battle && battle.teamManager.GetTeamType(battle.Actor) == dtbattle.TeamType.Enemy)
            struck.Add(battle.teamManager.GetTeamCharacterInfo(battle.Actor)!.statueInfo.statueId);
    });

    /// <summary>
    /// Here nobody is handed a turn, so an enemy counts when he is seen in the attack action
    /// itself.
    /// </summary>
    [Play]
    public static void Everybody_of_the_night_strikes_and_falls(Session session) => UntilAllHaveStruck(session, ByHand, static struck =>
        GameObjectManager.Instance.CheckAllObject((_, item) =>
        {
            if (item is CharacterObject { Side: CharacterSide.Enemy, IsMainCharacter: true } enemy
                && enemy.ActionController?.CurrentActionId == GameConst.BattleAttackActionName)
                struck.Add($"{enemy.PersonalId}_{enemy.ClassificationIdValue:00}");
            return true;
        }, GameObjectManager.ObjectType.Normal));

    static void UntilAllHaveStruck(Session session, string stage, Action<HashSet<string>> watch)
    {
        // Filled inside the callback below, which must have run before the loop reads its length.
        string[] everybody = [];
        session.ChangeWorld(world =>
        {
            // The first row holds the column names, hence the Skip(1) further down. Fields are
            // split at each comma, so a value can't contain one.
            var foes = Rows(world, "foes").Select(static row => row.Split(',')).ToList();
            foreach (string[] foe in foes.Skip(1)) // nobody falls before he has had a turn, and nobody beats the team
                foreach (var (column, value) in alike)
                    foe[Array.IndexOf(foes[0], column)] = value;
            File.WriteAllLines(Path.Combine(world, "foes.csv"), foes.Select(static row => string.Join(',', row)));
            everybody = [.. foes.Skip(1).Select(static row => row[0])];
            var groups = everybody.Chunk(AtOnce).ToList();
            // One area for each group: seven enemies make groups of 3, 3 and 1, and so three rows
            // for the stage.
            Replace(world, "areas", Turns, groups.Select(static group =>
                $"{Turns},map_hall,1,Night,KILL_ALL,201,100,100,{Enemies(group, "guard")}"));
            // The last column is the group's own size, so a smaller last group writes its real
            // number and not AtOnce.
            Replace(world, "action_areas", ByHand, groups.Select(static group =>
                $"{ByHand},map_hall,map_hall_run,Night,KILL_ALL,201,100,500,{Enemies(group, Porch)},{group.Length}"));
        });
        session.Start();
        HashSet<string> struck = [];
        // Chance leads them: somebody may fall before he has struck, but not again and again.
        for (int fights = 0; fights < 5 && struck.Count < everybody.Length; fights++)
            Fight();
        // Sorted on both sides, since the order in which they struck is chance. An id that isn't
        // in the table fails as well as a missing one.
        Assert.Equal(everybody.Order(), struck.Order());

        void Fight()
        {
            session.GoTo(ScneType.Mypage);
            var fight = new Fight(session.Player);
            fight.Begin(stage);
            fight.Until(() =>
            {
                watch(struck);
                // Either sign will do: a fight that waits for a command, or one that runs with
                // auto mode off. Left alone, it would wait for a player.
                bool isAsked = Desktop.Fight.IsAsked || (Desktop.Fight.State == BattleSceneState.Run && !BattleManager.Instance.AutoMode);
                if (isAsked && session.Player.CanTap("autoButton")) // by hand it is remembered from one battle to the next
                    session.Player.Tap("autoButton");
                return session.Player.CanTap("resultEndButton");
            }, $"the result of {stage}", seconds: 1200);
            session.Player.Tap("resultEndButton");
            // The next fight begins with a way home, so this one has to be over first.
            fight.Until(static () => !Desktop.Fight.IsRunning, "the way back");
            session.Player.WaitIdle();
        }
    }

    /// <summary>
    /// Two enemies a and b with mind 17 become "a:1:17 b:1:17".
    /// </summary>
    static string Enemies(string[] foes, string mind) => string.Join(' ', foes.Select(foe => $"{foe}:1:{mind}"));

    /// <summary>
    /// Reads lazily, so the file stays open while the rows are being walked through. Callers who
    /// write the same table must collect the rows first, as both do here. The test for an empty
    /// line has to come before line[0].
    /// </summary>
    static IEnumerable<string> Rows(string world, string table) =>
        File.ReadLines(Path.Combine(world, table + ".csv")).Where(static line => line is not "" && line[0] != '#');

    static void Replace(string world, string table, string stage, IEnumerable<string> areas)
    {
        // Keeps the header, which doesn't begin with the stage, and puts the new rows at the end.
        // Comments and empty lines are lost, as Rows leaves them out.
        string[] rows = [.. Rows(world, table).Where(row => !row.StartsWith(stage, StringComparison.Ordinal)), .. areas];
        File.WriteAllLines(Path.Combine(world, table + ".csv"), rows);
    }
}
