/*
 * Drives the battle manager and its helpers through their public calls and checks modes, pauses,
 * time stops, judges, waves, teams, backups, missions and hazards. The constructor puts the shared
 * battle into Vorlan mode and into the fight, and tests that need a match switch it to PVP
 * themselves. Most tests set up a few fighters or records, let game time run with Pass or
 * Game.Step, and then read the state. Judges made here belong to no running quest, so the tests
 * update them by hand. Lamp, at the end, is a hazard that only writes down when it is called.
 */
using Qov.Tests.Screens;
using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov.Tests.Battle;

/// <summary>What leads an action battle: its modes, its clocks, its waves, its teams and what it remembers.</summary>
public class FlowTests : ScreenTest
{
    static BattleManager Battle => BattleManager.Instance;

    public FlowTests()
    {
        // The battle is a singleton, so mode and fight are set anew for each test before it adds
        // its own conditions.
        Battle.battleMode = BattleManager.BattleMode.Vorlan;
        Battle.ChangeMode(Mode.Battle);
    }

    /// <summary>
    /// The condition is never true, so the game simply runs until the seconds are over.
    /// </summary>
    static void Pass(double seconds) => Game.StepUntil(static () => false, seconds);

    /// <summary>Each mode adds its cause to stand still. Only the fight ends them, and never the menu's.</summary>
    [Theory]
    [InlineData("InIntroduce", PauseType.BattleIntroducePause)]
    [InlineData("InEvent", PauseType.BattleScriptEventPause)]
    [InlineData("EndBattle Load", PauseType.BattleEndPause | PauseType.BattleLoadPause)]
    [InlineData("Load Battle", PauseType.None)]
    [InlineData("InBattleEvent Battle InEvent", PauseType.BattleScriptEventPause)]
    public void Modes_hold_their_causes_until_the_fight_goes_on(string modes, PauseType held)
    {
        // Registered before any mode changes, so each case also proves that going to Battle leaves
        // the menu's pause alone.
        PauseManager.Instance.RegistPauseType(PauseType.BattleMenuPause);
        foreach (string mode in modes.Split(' '))
            Battle.ChangeMode(Enum.Parse<Mode>(mode));
        // Only single flags are asked for: IsPow2 drops None and any combined value, which would
        // otherwise blur the result. The set flags are then joined again. For "InBattleEvent
        // Battle InEvent" the first cause is gone with Battle, and the last one and the menu's
        // remain.
        var set = Enum.GetValues<PauseType>().Where(static cause => int.IsPow2((int)cause) && PauseManager.Instance.IsPauseType(cause));
        Assert.Equal(held | PauseType.BattleMenuPause, set.Aggregate(PauseType.None, static (a, b) => a | b));
    }

    /// <summary>A scene that has nobody to play it is gone again by itself, and the next one may begin.</summary>
    [Fact]
    public void A_special_skill_without_its_scene_leads_back_to_the_fight()
    {
        var hero = ActionWorld.Fighter(CharacterSide.Player);
        // The second request comes while the first still holds the mode. Six seconds have to be
        // enough for both to give up, and the fight must be back without any pause.
        for (int i = 0; i < 2; i++)
            Battle.ChangeMode(Mode.SpecialSkill, new(hero, false));
        Assert.Equal(Mode.SpecialSkill, Battle.mode);
        Pass(6);
        Assert.Equal((Mode.Battle, false), (Battle.mode, PauseManager.Instance.IsPause));

        Battle.ChangeMode(Mode.SpecialSkill, new(hero, false));
        Battle.ChangeMode(Mode.SpecialSkill, new(hero, false)); // waits for the first, but the battle is over by then
        Battle.Clear();
        // Clear alone isn't relied on for the pauses. After them the waiting request gets its six
        // seconds, in which it must not bring SpecialSkill or Battle back to a battle that has
        // ended.
        PauseManager.Instance.ReleaseBattlePauses();
        Pass(6);
        Assert.Equal((Mode.None, false), (Battle.mode, PauseManager.Instance.IsPause));
    }

    /// <summary>Blows before the first fall, and in the combo; a fast fall, then a slow one.</summary>
    [Theory]
    [InlineData(BeatComboPointType.Defeat, false, 0, 0, 60, 560)]
    [InlineData(BeatComboPointType.Damage, true, 1, 1, 4000, 54)]
    [InlineData(BeatComboPointType.Defeat, true, 1, 0.8f, 54, 797)]
    [InlineData(BeatComboPointType.Defeat, true, 2, 0.4f, 0, 700)]
    [InlineData(BeatComboPointType.Damage, false, 0, 0, 99, 5)]
    [InlineData(BeatComboPointType.Defeat, true, 25, 0.5f, 0, 3000)]
    public void Combos_are_worth_more_the_longer_and_faster_they_are(BeatComboPointType type, bool runs, int count, float left,
        int damage, int points) =>
        Assert.Equal(points, BeatComboPoint.Create(type, runs, count, left, damage));

    /// <summary>Also if the event brings about another one, which is told before it ends.</summary>
    [Fact]
    public void Who_joins_or_leaves_while_an_event_is_told_does_so_for_the_next()
    {
        var heard = new List<string>();
        // Kept in variables because a listener is removed by the same delegate that was
        // registered.
        BattleEvent leaving = (type, _, _, _) => Hear(type, "leaving"), coming = (type, _, _, _) => Hear(type, "coming");
        Battle.RegistBattleEvent((type, _, _, _) =>
        {
            // Other event types are ignored. The count lets only the very first call change the
            // listeners and push again; without it each nested push would push another one,
            // without end.
            if (!Hear(type, "first") || heard.Count > 1)
                return;
            Battle.RemoveBattleEvent(leaving);
            Battle.RegistBattleEvent(coming);
            Battle.PushEvent(BattleEventType.StickChange);
        });
        Battle.RegistBattleEvent(leaving);
        Battle.PushEvent(BattleEventType.StickChange);
        Battle.PushEvent(BattleEventType.StickChange);
        // The nested push already sees the new list and tells first and coming. Then the outer
        // push goes on with the list it began with, so leaving still hears it, and coming doesn't.
        // The second push from outside tells first and coming.
        Assert.Equal(["first", "first", "coming", "leaving", "first", "coming"], heard);

        bool Hear(BattleEventType type, string who)
        {
            // Writes down only the event under test, as the listeners are called for others too,
            // and returns whether it was that one.
            if (type == BattleEventType.StickChange)
                heard.Add(who);
            return type == BattleEventType.StickChange;
        }
    }

    [Fact]
    public void Falls_fill_the_rush_gauge_and_the_rush_burns_it()
    {
        var rush = Battle.kivakiModeManager;
        rush.KivakiGaugeCountMax = 2;
        // Seven falls would bring more than the two gauges take, so the points stop at 6000, that
        // is 3000 for each gauge, while the falls themselves are all counted.
        for (int i = 0; i < 7; i++)
            Battle.PushEvent(BattleEventType.Dead, ActionWorld.Fighter(CharacterSide.Enemy));
        Assert.Equal((7, 6000), (Battle.beatComboManager.DefeatCount, rush.CurrentKivakiPoint)); // two gauges hold no more
        rush.TryBeginKivakiMode();
        Pass(2);
        Assert.True(rush.ModeActive);
        PauseManager.Instance.RegistPauseType(PauseType.BattleMenuPause);
        Pass(5);
        // The rush burns about 2000 points a second: two seconds leave 2000 of 6000. The five
        // seconds behind the menu must cost nothing, or the gauge would be empty by now. A range
        // is checked because time passes in steps.
        Assert.InRange(rush.CurrentKivakiPoint, 1900, 2100);
        PauseManager.Instance.ReleasePauseType(PauseType.BattleMenuPause);
        // The remaining 2000 last one more second; the tenth on top makes sure that the step which
        // ends the rush has run.
        Pass(1.1);
        Assert.Equal((false, 0), (rush.ModeActive, rush.CurrentKivakiPoint));
    }

    /// <summary>Time goes on when whoever has stopped it is gone, though nobody told.</summary>
    [Fact]
    public void Stopped_time_goes_on_without_its_stopper()
    {
        var stopper = ActionWorld.Fighter(CharacterSide.Player);
        // Sixty seconds are far more than the test lasts, so time can't go on merely because the
        // stop has run out.
        Battle.timeStopManager.TryBeginTimeStop(stopper, 60, cannotReverse: false, playTimeStopTimeline: true);
        Game.Step();
        Assert.True(Battle.timeStopManager.TimeStopRunning);
        GameObjectManager.Instance.DeleteObject(stopper.Handle, GameObjectManager.ObjectType.Normal);
        Game.Step();
        Assert.False(Battle.timeStopManager.TimeStopRunning);
    }

    [Fact]
    public void Who_stops_time_twice_has_stopped_it_once()
    {
        var stopper = ActionWorld.Fighter(CharacterSide.Player);
        for (int i = 0; i < 2; i++)
            Battle.timeStopManager.TryBeginTimeStop(stopper, 60, cannotReverse: false, playTimeStopTimeline: false);
        // One end has to undo both beginnings. If stops were counted for each call, one would be
        // left and time would still stand.
        Battle.timeStopManager.TryEndTimeStop(stopper);
        Game.Step();
        Assert.False(Battle.timeStopManager.TimeStopRunning);
    }

    // Judges

    static VorlanBattleJudgeTimeCheck Clock(int seconds, VorlanJudgeState end) =>
        new(VorlanBattleJudgeData.JudgeAffectType.Stage, seconds, end, continueTimeRecover: end == VorlanJudgeState.Failure);

    /// <summary>
    /// All judges are added before Start, and the clock to be watched stays with the caller, who
    /// reads its RestSec.
    /// </summary>
    static VorlanBattleJudgeManager Judges(params ReadOnlySpan<VorlanBattleJudgeData> failures)
    {
        var judges = new VorlanBattleJudgeManager();
        foreach (var judge in failures)
            judges.AddFailureJudgementData(judge);
        judges.Start();
        return judges;
    }

    /// <summary>Seconds to win in are lost, seconds to hold out are won; and whoever wins in the last frame has won.</summary>
    [Theory]
    [InlineData(VorlanJudgeState.Failure, false, VorlanJudgeState.Failure)]
    [InlineData(VorlanJudgeState.Success, false, VorlanJudgeState.Success)]
    [InlineData(VorlanJudgeState.Failure, true, VorlanJudgeState.Success)]
    public void The_clock_decides_unless_the_enemies_have(VorlanJudgeState end, bool areEnemiesGone, VorlanJudgeState verdict)
    {
        var judges = new VorlanBattleJudgeManager();
        var clock = Clock(1, end);
        // The clock is added among the failures even where its time means success: the verdict is
        // the state that it carries, not the list it stands in.
        judges.AddFailureJudgementData(clock);
        // No waves are set up here. AllWaves therefore counts as over at once, while wave 7, which
        // doesn't exist, never ends and leaves the decision to the clock.
        int wave = areEnemiesGone ? GameObjectSpawnManager.AllWaves : 7;
        judges.AddSuccessJudgementData(
            new VorlanBattleJudgeCheckSpawn(VorlanBattleJudgeData.JudgeAffectType.Area, wave, VorlanJudgeState.Success));
        judges.Start();
        if (areEnemiesGone)
            clock.RestSec = 0.001f; // both in one frame
        // Seventy steps have to outlast the clock's one second. The bound also ends the test when
        // no verdict comes, and then the assertion fails.
        for (int i = 0; i < 70 && judges.State == JudgementState.Run; i++)
        {
            Game.Step();
            judges.Update();
        }
        Assert.Equal(verdict, judges.LastJudgementState);
    }

    [Fact]
    public void The_clock_stands_with_time_and_after_the_last_enemy()
    {
        var clock = Clock(30, VorlanJudgeState.Failure);
        var judges = Judges(clock);
        Assert.True(Passes(judges, clock));
        var stopper = ActionWorld.Fighter(CharacterSide.Player);
        Battle.timeStopManager.TryBeginTimeStop(stopper, 60, cannotReverse: false, playTimeStopTimeline: false);
        // Passes runs one step itself, so the time stop takes effect within that step and the
        // clock keeps its value.
        Assert.False(Passes(judges, clock));
        Battle.timeStopManager.EndAllTimeStop();
        Assert.True(Passes(judges, clock));
        // The last fall in the area halts the clock. Pause and Resume must not set it going again;
        // only Stop and Start do, as they begin a new run.
        Battle.PushEvent(BattleEventType.AreaAllEnemyDead);
        judges.Pause();
        judges.Resume(); // the menu gives no time back, and takes none
        Assert.False(Passes(judges, clock));
        judges.Stop();
        judges.Start(); // the next area
        Assert.True(Passes(judges, clock));
    }

    /// <summary>
    /// One step, one update, and the answer is whether the clock has lost any time. Update is
    /// called by hand because no quest does it for these judges.
    /// </summary>
    static bool Passes(VorlanBattleJudgeManager judges, VorlanBattleJudgeTimeCheck clock)
    {
        float before = clock.RestSec;
        Game.Step();
        judges.Update();
        return clock.RestSec < before;
    }

    // Waves

    static WaveInfo Row(int wave, string type = "NORMAL_SET", BoolType boss = BoolType.False) => new()
    {
        waveNum = wave, type = type, bossFlag = boss, enemyStatueInfo = new() { statueId = "9999_01" }, spawnNum = 2, intervalTime = 2500,
    };

    /// <summary>Rows that stand together are one wave; those who come back count from the start.</summary>
    [Theory]
    [InlineData("1 1 2T 2", 3)]
    [InlineData("1 2 1", 3)]
    [InlineData("1 1 1R", 4)]
    public void Rows_become_waves(string rows, int enemies)
    {
        // The first character is the wave, the last one the kind: 2T is wave 2 with a trigger. A
        // lone digit is both first and last and falls through to NORMAL_SET.
        GameObjectSpawnManager.Instance.SetupSpawnData([.. rows.Split(' ').Select(static row =>
            Row(row[0] - '0', row[^1] switch { 'T' => "TRIGGER", 'R' => "RESPAWN", _ => "NORMAL_SET" }))]);
        // A plain row counts one enemy although its spawnNum is 2: "1 2 1" makes three. A respawn
        // row counts its spawnNum, so "1 1 1R" is 1 + 1 + 2 = 4. The row with the trigger adds
        // nothing: 1 + 1 + 0 + 1 = 3.
        Assert.Equal(enemies, GameObjectSpawnManager.Instance.GetSpawnEndTotalNum());
        Assert.False(GameObjectSpawnManager.Instance.IsSpawnEnd(GameObjectSpawnManager.AllWaves)); // nobody has come yet
        // Where there is no such entry the lookup may give null, which counts as no trigger.
        Assert.Equal(rows.Contains('T'), GameObjectSpawnManager.Instance.GetSpawnData(2)?.IsTriggerType == true);
    }

    // Teams

    /// <summary>Who falls makes room for the next who stands; the HUD shows the living first.</summary>
    [Theory]
    [InlineData(0, "", "0 1 2")]
    [InlineData(1, "", "1 0 2")]
    [InlineData(1, "0", "1 2 0")]
    [InlineData(0, "0 1", "2 0 1")]
    public void The_next_who_stands_steps_in(int inPlay, string fallen, string shown)
    {
        // The team is made by a factory here, because its controller must be the Vorlan one and be
        // told that the player controls it.
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam, static () => new VorlanTeamController(isControlTeam: true));
        CharacterObject[] members = [.. Enumerable.Range(0, 3).Select(static _ => ActionWorld.Fighter(CharacterSide.Player))];
        foreach (var member in members)
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, member.Handle);
        // Nobody has been put into the support slot, and even a forced change must refuse an empty
        // one.
        Assert.False(team.ChangeControllUnit(TeamController.SupportSlotIdx, forceChange: true));
        Assert.True(team.ChangeControllUnit(inPlay, forceChange: true));
        foreach (string one in fallen.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Both calls are needed for a fall: the first ends his life, the second reports the
            // knock-out.
            members[int.Parse(one)].Status!.ForceKill();
            members[int.Parse(one)].Status!.DoKnockOut();
        }
        team.Update();
        team.ResetCurrentControlUnit();
        // The one in play comes first, then the living, then the fallen, each group in team order.
        // With 1 in play and 0 fallen that is 1 2 0. With 0 and 1 fallen, 2 has stepped in and
        // leads: 2 0 1.
        Assert.Equal(shown, string.Join(' ', team.GetUISlotList()));
        // Single throws unless exactly one member's object is active, so this also proves that the
        // others are hidden.
        Assert.Equal(team.GetControllerCharacter(), members.Single(static member => member.Object.Active));
    }

    /// <summary>In a match nobody hides behind the others for a moment: whoever has left play rests first.</summary>
    [Fact]
    public void Who_has_left_a_match_rests_before_he_comes_back()
    {
        Battle.battleMode = BattleManager.BattleMode.PVP;
        // The rest is five seconds and comes from the configuration. Unit 0 leaves when 1 steps
        // in, is refused at once, and is let in after 5.1 seconds. These changes aren't forced,
        // since a forced one wouldn't test the rest.
        SystemConfigManager.Instance.SystemConfig = new() { pvpTeamCharaChangeIntervalTime = 5 };
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam);
        for (int i = 0; i < 2; i++)
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, ActionWorld.Fighter(CharacterSide.Player).Handle);
        team.ChangeControllUnit(0, forceChange: true);
        Assert.True(team.ChangeControllUnit(1, forceChange: false));
        Assert.False(team.ChangeControllUnit(0, forceChange: false));
        Pass(5.1);
        Assert.True(team.ChangeControllUnit(0, forceChange: false));
    }

    /// <summary>Both sides of a match have somebody in play, and only one of them is the player's.</summary>
    [Fact]
    public void Only_whom_the_player_leads_moves_the_camera()
    {
        // Select works only when Assert.Equal takes the values, so the player's team is built and
        // read first, and the enemy's after it.
        var seen = new[] { TeamManager.TeamType.MyTeam, TeamManager.TeamType.EnemyTeam }.Select(static type =>
        {
            var member = ActionWorld.Fighter(type == TeamManager.TeamType.MyTeam ? CharacterSide.Player : CharacterSide.Enemy);
            var team = TeamManager.Instance.CreateTeam(type);
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, member.Handle);
            team.ChangeControllUnit(0, forceChange: true);
            return member.CameraChangePermission;
        });
        Assert.Equal([true, false], seen);
    }

    /// <summary>His skill has three uses and a rest, and so has he, even where a rush makes the skills of his kind free.</summary>
    [Fact]
    public void An_assist_comes_as_often_as_his_skill_allows()
    {
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam);
        var assist = ActionWorld.Fighter(CharacterSide.Player);
        assist.Attribute |= CharacterAttribute.Assist;
        var skill = new SkillInfo { skillId = "SKILL_9999_04", limitCount = 3, coolDown = 25 };
        skill.MarkInit();
        var status = (CharacterStatus)assist.Status!;
        status.SetStatueInfo(new(new BaseStatueInfo { statueType = StatueType.Intelli, hp = 1000 }, CharacterSide.Player));
        status.SetSkill(SkillSlotType.Assist, skill);
        team.AddManageCharacter(TeamUnitInfo.MemberType.Assist, assist.Handle);
        // One full gauge is the least that starts a rush here, and the rush must be running before
        // the cost is paid.
        BattleManager.Instance.kivakiModeManager.KivakiGaugeCountMax = 1;
        BattleManager.Instance.kivakiModeManager.CurrentKivakiPoint = KivakiModeManager.KivakiGaugePointCapacity;
        BattleManager.Instance.kivakiModeManager.TryBeginKivakiMode();
        assist.PaySkillCost(SkillSlotType.Assist, sendLog: true);
        team.Update();
        var unit = team.GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Assist)!;
        // One of three uses is gone although the rush is on; were he spared like the others of his
        // type, three would be left. The skill's 25 seconds appear as the maximum, while no rest
        // is running yet.
        Assert.Equal((2, 3, 0f, 25f), (unit.UsableCount, unit.MaxUsableCount, unit.CurrentCoolTime, unit.MaxCoolTime));
    }

    // What is stored

    /// <summary>Nobody gains time with a new start, and nobody loses what he has paid for.</summary>
    [Theory]
    [InlineData(12, 0, 12)]
    [InlineData(0, 1, 30)] // it had run out, the player has paid, and the program ended before it knew
    public void The_clock_goes_on_after_a_break(float left, int paid, float expected)
    {
        var quest = new VorlanQuest(VorlanQuestSceneManager.Instance);
        quest.BattleJudgeManager.AddFailureJudgementData(Clock(30, VorlanJudgeState.Failure));
        // The paid continue stands only in the running battle, as the backup below is given none.
        // That difference tells Load that the time which had run out was bought back, so the clock
        // starts at its full 30 and not at 0.
        Battle.continueCount = paid;
        new BattleBackup { restTimeSec = left }.Load(quest);
        Assert.Equal(expected, quest.BattleJudgeManager.RestSec);
    }

    /// <summary>Whoever goes on after a break plays the area again: what he has done in it happens again, and counts once.</summary>
    [Fact]
    public void A_stored_area_remembers_only_what_was_before_it()
    {
        Battle.AddDefeatEnemyInfo("before");
        Battle.SendLog(BattleLogManager.LogType.KillEnemy, 1, isAdd: true);
        // This snapshot holds one defeat and one logged kill. The second save, within the area,
        // must leave these lists as they were; otherwise two defeats, one drop and two kills would
        // come back and be counted again when the area is replayed.
        Battle.SaveMemoryBattleBackup(isAreaBegin: true);
        Battle.AddDefeatEnemyInfo("before");
        Battle.AddDropItem(new() { dataId = "31" });
        Battle.SendLog(BattleLogManager.LogType.KillEnemy, 1, isAdd: true);
        Battle.SaveMemoryBattleBackup(isAreaBegin: false);
        // Goes through text and back, so that what is compared is what a device would really hold.
        var stored = Json.Read<BattleBackup>(Json.ToText(Battle.battleBackup!));
        Assert.Equal((1, 0, 1f), (stored.defeatEnemyInfoList.Single().count, stored.dropInfoList.Count,
            stored.battleLog.GetLogDataValue(BattleLogManager.LogType.KillEnemy)));
    }

    /// <summary>What was found, suffered and paid belongs to one battle: the next one's missions are its own.</summary>
    [Fact]
    public void The_next_battle_begins_at_nothing()
    {
        Battle.AddDropItem(new() { dataId = "31" });
        Battle.AddDefeatEnemyInfo("before");
        Battle.SendLog(BattleLogManager.LogType.KillEnemy, 1, isAdd: true);
        Battle.SaveMemoryBattleBackup(isAreaBegin: true);
        Battle.continueCount = 1;
        Battle.Clear();
        // Each of these would otherwise leak into the next battle's rewards and missions. The
        // backup goes too, or the finished battle could be taken up again.
        Assert.Equal((0, 0, 0f, 0), (Battle.getDropItemInfo.Count, Battle.defeatStatueList.Count,
            Battle.battleLog.GetLogDataValue(BattleLogManager.LogType.KillEnemy), Battle.continueCount));
        Assert.Null(Battle.battleBackup);
    }

    /// <summary>As devices hold it since the first version.</summary>
    [Fact]
    public void A_battle_that_was_stored_long_ago_goes_on()
    {
        // Names and numbers here are a contract with saves that already exist. Renaming a field,
        // even an oddly spelt one such as controlleUnitIdx, loses its stored value, and logType 5
        // has to stay KillEnemy. The null among the character data has to be read without an
        // error.
        var stored = Json.Read<BattleBackup>("""
            {"stageId":"STAGE_02_01_05","areaIdx":1,"charaStatusDataList":[null],"kivakiModeCurrentPoint":40,
            "dropInfoList":[{"dataType":0,"dataId":"31","count":2}],"defeatEnemyInfoList":[{"statueId":"4110_01","count":3}],
            "controlleUnitIdx":2,"battleLog":{"logDataList":[{"logType":5,"value":3}]},"playTime":61.5,"bossHp":-1,"continueCount":1}
            """);
        Assert.Equal((1, 61.5f, 1), (stored.areaIdx, stored.playTime, stored.continueCount));
        Assert.Equal(("31", 3), (stored.dropInfoList.Single().dataId, stored.defeatEnemyInfoList.Single().count));
        Assert.Equal(3, stored.battleLog.GetLogDataValue(BattleLogManager.LogType.KillEnemy));
    }

    [Theory]
    [InlineData(60, "9,10,13")]
    [InlineData(61, "10,13")]
    [InlineData(301, "")]
    public void Missions_count_seconds(int seconds, string met)
    {
        // Set, not added, as the time is one value. Limits include their last second: mission 9 is
        // met at 60 and missed at 61, while 10 and 13 still hold at 61 and fail at 301.
        Battle.SendLog(BattleLogManager.LogType.ClearTime, seconds, isAdd: false);
        StarInfo[] stars = [.. ((int[])[9, 10, 13]).Select(static mission => new StarInfo { starTarget = (QuestMissionClearType)mission })];
        // The numbers of the missions that were met, in the order in which they were asked for, or
        // an empty text if there are none.
        Assert.Equal(met, Battle.battleLog.GetClearMissionListStr(stars));
    }

    [Theory]
    [InlineData(4110, true)]
    [InlineData(4000, false)]
    public void Missions_know_who_is_in_the_team(int statue, bool isMet)
    {
        // The team reaches the mission check only through the log, so a member's number is enough
        // and no team has to be built.
        Battle.SendLog(BattleLogManager.LogType.Team2MemberIdData, statue, isAdd: false);
        Assert.Equal(isMet, Battle.battleLog.IsMet(QuestMissionClearType.MorpelInTeam));
    }

    /// <summary>It is announced, waits, strikes, rests; as often as it may. Behind the menu it waits with everybody.</summary>
    [Fact]
    public void A_hazard_warns_before_it_strikes()
    {
        var lamp = new SceneObject("lamp").Add<Lamp>();
        // A prob of 100 leaves nothing to chance. The warning comes after the cycle of 4 seconds
        // and the strike 2 seconds later, so at 5 seconds only the warning has been told.
        lamp.Info = new() { gimmickId = "lamp", cycle = 4, prob = 100, breakOutTime = 2, triggerMaxNum = 2 };
        Pass(5);
        PauseManager.Instance.RegistPauseType(PauseType.BattleMenuPause);
        Pass(10);
        Assert.Equal("warns", lamp.Told);
        PauseManager.Instance.ReleasePauseType(PauseType.BattleMenuPause);
        // Thirty seconds leave time for many more cycles, but triggerMaxNum allows two, so the
        // list must end after the second strike.
        Pass(30);
        Assert.Equal("warns strikes warns strikes", lamp.Told);
    }
}

sealed partial class Lamp : MapGimmickObject
{
    readonly List<string> told = [];

    public string Told => string.Join(' ', told);

    /// <summary>
    /// Both hooks only write down that they were called; when they are called is decided by the
    /// base class, and that is what the test checks.
    /// </summary>
    protected override void StartPredict() => told.Add("warns");
    protected override void Shot() => told.Add("strikes");
}
