using Qov.Desktop;
using Qov.dtbattle;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class TurnBattles
{
    const string Stage = "STAGE_01_01_01";

    static Fight Begin(Session session)
    {
        if (GameSceneSetManager.Instance?.CurrentSceneType != ScneType.Mypage)
        {
            session.Start();
            session.GoTo(ScneType.Mypage);
        }
        var fight = new Fight(session.Player);
        fight.Begin(Stage);
        fight.UntilAsked();
        return fight;
    }

    /// <summary>Fought by hand, then the same stage again by the AI at double speed.</summary>
    [Play]
    public static void A_stage_is_won_by_hand_and_by_itself(Session session)
    {
        var fight = Begin(session);
        session.Player.StepSeconds(35); // he may think as long as he likes
        fight.AttackUntil(static () => !Fight.Battle!.IsRunningBattleState, "the end");
        Leave();

        fight = Begin(session);
        session.Player.Tap("speedButton");
        session.Player.Tap("autoButton");
        Assert.True(Device.KeepsAwake);
        Leave();
        Assert.False(Device.KeepsAwake);

        void Leave()
        {
            fight.Until(() => session.Player.CanTap("resultEndButton"), "the result");
            Assert.Equal(NextSceneControllType.Result, Fight.Battle!.nextSceneControllType);
            session.Player.Tap("resultEndButton");
            fight.Until(static () => Fight.Battle is null && !LoadingManager.Instance.IsLoading, "the way back");
            session.Player.WaitIdle();
            Assert.Equal(1, Clock.Scale);
        }
    }

    /// <summary>The enemies are slow. The player never chooses ahead, so he is asked for every turn of his team.</summary>
    [Play]
    public static void One_answer_counts_for_one_turn(Session session)
    {
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(session.Player);
        fight.Begin(Stage, static quest =>
        {
            foreach (var enemy in quest.selectedAreaInfoList[0].areaSettingList)
                (enemy.enemyStatueInfo!.hp, enemy.enemyStatueInfo.speed) = (90000, 1);
        });
        fight.UntilAsked();
        for (int turn = Fight.Battle!.Blackboard.TotalTurnNum, last = turn + 4; turn < last; turn++)
        {
            Assert.Equal(turn, Fight.Battle.Blackboard.TotalTurnNum);
            session.Player.Tap("skillButtonControllerList/button[0]");
            fight.Until(static () => !Fight.IsAsked, "the answer");
            fight.UntilAsked();
        }
    }

    /// <summary>An enemy takes a run-up, then strikes, and so on: what is read about him names the number that he wears.</summary>
    [Play]
    public static void Whoever_looks_at_an_enemy_reads_when_his_great_blow_comes(Session session)
    {
        var player = session.Player;
        session.Start(opensAll: true);
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(player);
        fight.Begin("STAGE_01_04_01", static quest =>
        {
            foreach (var enemy in quest.selectedAreaInfoList[0].areaSettingList)
                (enemy.enemyStatueInfo!.hp, enemy.enemyStatueInfo.atk) = (90000, 1);
        });
        HashSet<string> numbers = [];
        for (int turn = 0; turn < 6; turn++)
        {
            fight.UntilAsked();
            string number = player.Read("countDownTimerBox[0]");
            player.Hold("enemyTeamUIList/Member/button[0]", 1);
            Assert.Equal($"The red number: turns until a great blow ({number})", player.Read("buffDetailText"));
            player.Tap("blackBG");
            numbers.Add(number);
            player.Tap("skillButtonControllerList/button[0]");
            fight.Until(static () => !Fight.IsAsked, "the answer");
        }
        Assert.Equal(2, numbers.Count);
    }

    /// <summary>The program ends in the middle of a battle. It goes on where it stood, with the same luck.</summary>
    [Play]
    public static void A_battle_outlives_the_program(Session session)
    {
        var fight = Begin(session);
        session.Player.Tap("skillButtonControllerList/button[1]");
        fight.AttackUntil(static () => Fight.Battle!.Blackboard.TotalTurnNum > 1 && Fight.IsAsked, "a later turn");
        string before = Describe();

        session.Start();
        session.GoTo(ScneType.Title);
        session.Player.Tap("startButton");
        session.Player.WaitFor("multiWindow/yesButton");
        session.Player.Tap("multiWindow/yesButton");
        fight = new Fight(session.Player);
        fight.UntilAsked();
        Assert.Equal(before, Describe());
        fight.AttackUntil(static () => !Fight.Battle!.IsRunningBattleState, "the end");

        static string Describe()
        {
            var battle = Fight.Battle!;
            var members = battle.teamManager.Members().Select(member => DescribeOne(battle, battle.GetCharacter(member.handle)!));
            return string.Join("\n", [$"turn {battle.Blackboard.TotalTurnNum}", .. members, $"{battle.GetRandom().State}"]);
        }

        static string DescribeOne(dtbattle.BattleManager battle, Character one)
        {
            var buffs = one.Affects.GetBuffList().Select(static buff => $"{buff.Buff.dtBuffId}:{buff.StockTurns}");
            return $"{one.StatueId} {one.Status.Hp} {battle.actionGaugeManager.GetGaugeValue(one.Handle):0.###} {string.Join('+', buffs)}";
        }
    }

    /// <summary>Lost, paid, and then given up all the same: the way back is open, and nothing is held.</summary>
    [Play]
    public static void A_lost_battle_goes_on_for_a_stone_or_ends(Session session)
    {
        session.Start();
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(session.Player);
        fight.Begin(Stage, static quest =>
        {
            foreach (var enemy in quest.selectedAreaInfoList[0].areaSettingList)
                (enemy.enemyStatueInfo!.atk, enemy.enemyStatueInfo.speed) = (90000, 300);
        });
        // Whoever still stands when his turn comes is asked, and the battle waits for him.
        fight.AttackUntil(() => session.Player.CanTap("stoneEnoughRebirthButton"), "the offer to go on");
        int stones = RequestResponseManager.Instance.responseCacheManager.userInfo!.GetStoneNum();
        session.Player.Tap("stoneEnoughRebirthButton");
        fight.UntilAsked();
        foreach (var member in Fight.Battle!.teamManager.Members(dtbattle.TeamType.Player))
            Assert.Equal(100, Fight.Battle.GetCharacter(member.handle)!.Status.LeftHpPercentage);
        Assert.True(RequestResponseManager.Instance.responseCacheManager.userInfo.GetStoneNum() < stones);

        session.Player.Back(); // not out of the battle, but to where it can be left
        session.Player.Tap("retireStartButton");
        session.Player.Tap("retireButton");
        fight.Until(static () => Fight.Battle is null && !LoadingManager.Instance.IsLoading, "the way back");
        session.Player.WaitIdle();
        Assert.Equal(ScneType.VorlanQuestChapterSelect, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>The server refuses to hear of a victory. The player reads why and is taken to the title; the stored battle stays.</summary>
    [Play]
    public static void A_refused_victory_keeps_the_stored_battle(Session session)
    {
        var way = session.Way;
        var fight = Begin(session);
        way.Only = "/vorlan/vorlan_end";
        way.Instead = Json.ToText(new VorlanEndResponse { status = ResponseParameterCode.Status.E_TIME_OUT });
        fight.AttackUntil(() => session.Player.Sees("singleWindow/button"), "the refusal");
        session.Player.Tap("singleWindow/button");
        session.Player.Wait(static () => Fight.Battle is null, "the way to the title");
        session.Player.WaitFor("startButton");
        way.Instead = null;
        Assert.NotNull(SaveDataManager.Instance!.LoadDTBattleBackupData());
    }
}
