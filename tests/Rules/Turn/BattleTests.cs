/*
 * Plays whole battles from a seed and compares their ends, takes them up again from backups stored
 * before each turn, and presses single buttons in small battles to check turns, skills and stopped
 * time. EndOf turns a battle into text, so that two runs can be compared as strings. xUnit makes a
 * new BattleTests for each test case: the constructor empties the log, and Dispose fails the case
 * if an error has been logged since.
 */
namespace Qov.dtbattle.Tests;

public sealed class BattleTests : IDisposable
{
    public BattleTests() => Log.Reset();

    public void Dispose() => Assert.Empty(Log.Errors);

    /// <summary>All that two runs of a battle must have in common. Their handles differ.</summary>
    static string EndOf(BattleManager battle) => string.Join("\n",
    [
        $"{battle.nextSceneControllType}, turn {battle.Blackboard.TotalTurnNum}, chain {battle.Blackboard.MaxChainNum}, {battle.GetRandom().ToJson()}",
        .. battle.characterManager.All.Select(static character => $"{character.StatueId}: {character.Status.Hp} of {character.Status.MaxHp}, {character.LocalTurnCount} turns"),
        .. battle.battleLogManager.battleEventList.keyList.Select(type => $"{type} {battle.battleLogManager.GetBattleEventNum(type)}"),
    ]);

    static BattleManager PlayOut(int seed)
    {
        var battle = new BattleManager(TurnWorld.Quest(seed));
        battle.PlayOut();
        return battle;
    }

    [Fact]
    public void ASeedAlwaysLeadsToTheSameEnd()
    {
        // ToList plays these twelve battles once and keeps them, so the checks further down look
        // at the same finished battles. The next line plays each seed a second time.
        var ends = Enumerable.Range(1, 12).Select(PlayOut).ToList();
        Assert.Equal(ends.Select(EndOf), Enumerable.Range(1, 12).Select(seed => EndOf(PlayOut(seed))));
        // Without this the comparison above would also pass if the seed had no influence and all
        // battles ended alike.
        Assert.Equal(12, ends.Select(EndOf).Distinct().Count());

        // Find gives null if none of the seeds 1 to 12 ends in a victory, and the next line then
        // throws. A change to the battle's rules can therefore call for other seeds here; the same
        // goes for the defeat below.
        var won = ends.Find(static battle => battle.nextSceneControllType == NextSceneControllType.Result)!;
        Assert.True(won.IsTeamAllDead(TeamType.Enemy));
        Assert.False(won.IsTeamAllDead(TeamType.Player));
        Assert.Equal("1,3", won.battleLogManager.GetClearMissionStr([Mission(1), Mission(3), Mission(10, "3")]));
        var lost = ends.Find(static battle => battle.nextSceneControllType == NextSceneControllType.Retired)!;
        Assert.True(lost.IsTeamAllDead(TeamType.Player));
        Assert.Equal("", lost.battleLogManager.GetClearMissionStr([Mission(1), Mission(2)]));

        static DTBattleMissionClearData Mission(int type, string value = "") => new() { clearType = (DTBattleQuestMissionClearType)type, value = value };
    }

    /// <summary>Takes down what is stored before each turn.</summary>
    sealed class Recorder : IBattlePresentation
    {
        public BattleManager? Battle;
        public readonly List<string> Stored = [];

        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
        {
            // Nothing is shown here that could finish the event later, so it is marked as complete
            // at once.
            command.IsEventComplete = true;
            // The mode narrows this down to one backup per turn, which the test below counts on.
            // Battle is still null while the BattleManager's constructor runs, so an event of this
            // type pushed from there would throw.
            if (type == CharacterProxyEventType.SetCharaPlayShowState && Battle!.CurrentMode == BattleManager.Mode.BattleUpdateInit)
                Stored.Add(Battle.backupData.ToText());
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(10)] // ends in the reversal's finishing stage
    [InlineData(13)]
    public void AStoredBattleGoesOnToTheSameEnd(int seed)
    {
        var recorder = new Recorder();
        var battle = recorder.Battle = new(TurnWorld.Quest(seed), recorder);
        battle.PlayOut();
        // One backup for each turn, so Stored[0] is the state before turn 1 and Stored[turn] the
        // one before turn + 1.
        Assert.Equal(battle.Blackboard.TotalTurnNum, recorder.Stored.Count);
        for (int turn = 0; turn < recorder.Stored.Count; turn++)
        {
            // The quest gets another seed on purpose. EndOf includes the state of the random
            // generator, so the ends only match if that state comes from the backup and not from
            // the quest. The initializer sets backupData before PlayOut begins.
            var resumed = new BattleManager(TurnWorld.Quest(seed: 999)) { backupData = DTBattleBackup.Read(recorder.Stored[turn]) };
            resumed.PlayOut();
            Assert.True(EndOf(battle) == EndOf(resumed), $"stored before turn {turn + 1}:\n{EndOf(battle)}\n\n{EndOf(resumed)}");
        }
    }

    /// <summary>
    /// Empty text, a bare number under charaDataList, and a key list that holds 1 twice: Read must
    /// not throw on any of them, but return data marked as new.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"charaDataList\": 3}")]
    [InlineData("{\"serializeTimestamp\": \"now\", \"actionGaugeManager\": {\"actionGaugeInfoList\": {\"_keyList\": [1, 1], \"_valueList\": [{}, {}]}}}")]
    public void WhatCannotBeReadStartsAnew(string stored) => Assert.True(DTBattleBackup.Read(stored).IsNewData);

    [Fact]
    public void WhoMakesRoomLeavesHisTurnToTheOther()
    {
        var game = new PlayedBattle(new BattleSceneControllerData(3, null) { teamInfo = TurnWorld.Team("4000", "4080", "4110"), areaInfoList = [TurnWorld.Area("4010", "4020")] });
        // Taken before the button is pressed, because Choosing names somebody else afterwards.
        var (first, turns, reserve) = (game.Choosing!, game.Battle.actionGaugeManager.CurrentTurn, game.Player(2));
        Assert.False(reserve.IsFront);

        game.Press(DTBattleButtonType.UnitChange);

        Assert.Same(reserve, game.Choosing);
        Assert.True(reserve.IsFront);
        Assert.False(first.IsFront);
        Assert.Equal(turns, game.Battle.actionGaugeManager.CurrentTurn);
    }

    [Fact]
    public void ASkillCostsItsRestAndReachesItsTargets()
    {
        var game = new PlayedBattle(new BattleSceneControllerData(3, null) { teamInfo = TurnWorld.Team("4020"), areaInfoList = [TurnWorld.Area("4010", "4010")] });
        var caster = game.Choosing!;
        long[] before = [game.Enemy(0).Status.Hp, game.Enemy(1).Status.Hp];

        game.Press(DTBattleButtonType.Skill1);

        Assert.True(game.Enemy(0).Status.Hp < before[0] && game.Enemy(1).Status.Hp < before[1]);
        Assert.False(caster.CanUseSkill(DTBattleButtonType.Skill1, true, false));
        Assert.True(caster.CanUseSkill(DTBattleButtonType.Attack, true, false));
        // CoolTurn is read once, before the first press, so Cancel is pressed as often as the rest
        // stood then: with 3 left, three times. The team has one member, so each press falls to
        // the caster.
        for (int rest = caster.GetSkillStatus(DTBattleButtonType.Skill1)!.CoolTurn; rest > 0; rest--)
            game.Press(DTBattleButtonType.Cancel);
        Assert.True(caster.CanUseSkill(DTBattleButtonType.Skill1, true, false));
    }

    [Fact]
    public void InStoppedTimeOnlyTheOneWhoStoppedItActs()
    {
        var game = new PlayedBattle(new BattleSceneControllerData(3, null) { teamInfo = TurnWorld.Team("3040"), areaInfoList = [TurnWorld.Area("4010", "4010")] });
        // Counts anew on each call, so it can be compared with the number kept in before.
        int Turns() => game.Enemy(0).LocalTurnCount + game.Enemy(1).LocalTurnCount;
        int before = Turns();

        game.Press(DTBattleButtonType.SpSkill1);
        Assert.True(game.Battle.timeStopManager.TimeStopTrunRunning);
        Assert.Equal(before, Turns());

        // Passing the turn ends the stopped time, and the enemies have had their turns before
        // Press returns.
        game.Press(DTBattleButtonType.Cancel);
        Assert.False(game.Battle.timeStopManager.TimeStopRunning);
        Assert.True(Turns() > before);
    }
}
