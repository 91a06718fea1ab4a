using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class ActionBattles
{
    static VorlanQuestManager Battle => VorlanQuestManager.Instance;

    static void Open(Player player, params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
        {
            player.Tap(button);
            player.WaitIdle();
        }
    }

    /// <summary>
    /// From the quests into the corridor; the team clears it by itself, and its master comes back richer. A battle of turns before
    /// has left nothing of its ways.
    /// </summary>
    [Play]
    public static void A_stage_is_fought_by_hand(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(player);
        fight.Begin("STAGE_01_01_01");
        fight.UntilAsked();
        session.GoTo(ScneType.Mypage);

        int gold = int.Parse(player.Read("moneyText"));
        Open(player, "buttonList/quest", "handButton", "chapter[0]", "stage[0]", "startVorlanButton",
            "supporter[1]", "vorlanStartButton");
        fight.UntilActs();
        player.Tap("autoButton");
        fight.Until(() => player.CanTap("resultEndButton"), "the result");
        player.Tap("resultEndButton");
        fight.Until(() => player.Sees("stage[1]"), "the way back");
        player.WaitIdle();
        Assert.True(int.Parse(player.Read("moneyText")) > gold);
    }

    /// <summary>Sixty seconds to hold out under a falling vault, then a boss on the roof: the team does it by itself.</summary>
    [Play]
    public static void Every_kind_of_stage_can_be_won(Session session)
    {
        var player = session.Player;
        session.Start(opensAll: true);
        foreach (string stage in (string[])["STAGE_02_01_04", "STAGE_02_01_05"])
        {
            session.GoTo(ScneType.Mypage);
            var fight = new Fight(player);
            fight.Begin(stage);
            fight.UntilActs();
            if (!BattleManager.Instance.AutoMode) // it is remembered from one battle to the next
                player.Tap("autoButton");
            fight.Until(() => player.CanTap("resultEndButton"), $"the result of {stage}", seconds: 240);
            player.Tap("resultEndButton");
            fight.Until(static () => !Fight.IsRunning, "the way back");
            player.WaitIdle();
        }
    }

    /// <summary>Who comes in, strikes, is called or falls finds all that he needs: it was made while the area loaded.</summary>
    [Play]
    public static void No_frame_of_a_fight_takes_memory(Session session)
    {
        const int FirstLambdas = 1024;
        session.Start(opensAll: true);
        session.GoTo(ScneType.Mypage);
        var options = new Options { Headless = true, Team = "@30 4080_01 4270_01 4110_02" };
        var fought = FightWatch.Play(session.Player, options, "STAGE_02_01_05", TriedTeam.For(options), null, TextWriter.Null);
        Assert.InRange(fought.Bytes, 0, FirstLambdas);
    }

    /// <summary>A player stays for hours: home after the second evening is as light as after the first, whoever has fought there.</summary>
    [Play]
    public static void Battles_leave_nothing_behind(Session session)
    {
        const double Megabyte = 1e6;
        var player = session.Player;
        session.Start(opensAll: true);
        double before = WeighAfterBattles();
        Assert.InRange(WeighAfterBattles() - before, -Megabyte, Megabyte);

        double WeighAfterBattles()
        {
            foreach (string stage in (string[])["STAGE_01_01_01", "STAGE_02_01_01"])
            {
                session.GoTo(ScneType.Mypage);
                var fight = new Fight(player);
                fight.Begin(stage);
                fight.Until(() => // "auto" is remembered from one battle to the next
                {
                    if (Fight.IsAsked || Fight.Battle is null && Fight.State == BattleSceneState.Run && !BattleManager.Instance.AutoMode)
                        player.Tap("autoButton");
                    return player.CanTap("resultEndButton");
                }, $"the result of {stage}");
                player.Tap("resultEndButton");
                fight.Until(static () => !Fight.IsRunning, "the way back");
                player.WaitIdle();
            }
            session.GoTo(ScneType.Mypage);
            player.StepSeconds(4); // what isn't needed goes
            GC.Collect();
            GC.WaitForPendingFinalizers();
            return GC.GetTotalMemory(forceFullCollection: true);
        }
    }

    /// <summary>
    /// The program ends in the second area; at the next start the battle goes on there, with those who had fallen before.
    /// </summary>
    [Play]
    public static void A_battle_outlives_the_program(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(player);
        fight.Begin("STAGE_02_01_01");
        fight.UntilActs();
        player.Tap("autoButton");
        fight.Until(static () => Battle is { currentAreaIdx: 1, state: BattleSceneState.Run }, "the second area");
        int fallen = BattleManager.Instance.defeatStatueList.Sum(static enemy => enemy.count);
        Assert.True(fallen > 0);

        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.WaitFor("multiWindow/yesButton");
        player.Tap("multiWindow/yesButton");
        fight = new Fight(player);
        fight.UntilActs();
        Assert.Equal((1, fallen), (Battle.currentAreaIdx, BattleManager.Instance.defeatStatueList.Sum(static enemy => enemy.count)));
    }

    /// <summary>A round against another player's team waits for whoever has put the window away; then he gives it up.</summary>
    [Play]
    public static void A_match_waits_for_its_player_and_can_be_given_up(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(player);
        fight.Begin(Fight.Versus);
        fight.UntilActs();
        var clock = VSBattleSceneManager.Instance.vsData!.VSBattleJudgeManager;
        player.Minimise(isAway: true);
        player.Step();
        double gone = clock.GetElapsedTime();
        player.StepSeconds(5);
        Assert.Equal(gone, clock.GetElapsedTime());
        player.Minimise(isAway: false);
        player.StepSeconds(1);
        Assert.True(clock.GetElapsedTime() > gone);

        player.Tap("giveupButton");
        player.WaitFor("lossWindow/yesButton");
        player.Tap("lossWindow/yesButton");
        player.Wait(() => player.Sees("reasonText"), "the finish");
        fight.Until(() =>
        {
            if (player.CanTap("touchArea"))
                player.Tap("touchArea");
            return !Fight.IsRunning;
        }, "the way back");
        session.SkipHint();
        Assert.Contains(Analytics.Sent, static sent => sent.Name.StartsWith("Battle Lose", StringComparison.Ordinal));
    }

    /// <summary>All three fall and stand up again for stones; then their master gives up.</summary>
    [Play]
    public static void Stones_wake_a_beaten_team_that_may_also_give_up(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(player);
        fight.Begin("STAGE_02_01_01");
        fight.UntilActs();
        TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam)!.ExecTeamMember(static member => member.Status!.SetHp(1));
        fight.Until(() => player.CanTap("stoneEnoughRebirthButton"), "the offer to go on");
        player.Tap("stoneEnoughRebirthButton");
        fight.UntilActs();
        Assert.Equal(3, TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam)!.GetAliveTeamMemberNum(forceUpdate: true));

        foreach (string button in (string[])["pauseButton", "retireStartButton", "retireButton"])
        {
            fight.Until(() => player.CanTap(button), button);
            player.Tap(button);
        }
        fight.Until(static () => Battle.state == BattleSceneState.Stop, "the way back");
        player.WaitIdle();
        Assert.False(Fight.IsRunning);
    }
}
