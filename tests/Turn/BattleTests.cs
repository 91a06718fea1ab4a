/*
 * Plays whole battles and checks their rules: same seed, same end; resuming from stored text;
 * skills, time effects, chains, limits, paying to go on and raids. Some tests let
 * BattleManager.PlayOut run to the end, with the AI or a presentation of their own, and compare
 * results. Others drive a PlayedBattle by pressing buttons for the player who is choosing. The log
 * is emptied before each test and must hold no errors after it.
 */
using System.Collections;

namespace Qov.dtbattle.Tests;

public sealed class BattleTests : IDisposable
{
    public BattleTests() => Log.Reset();

    /// <summary>
    /// xUnit disposes the test object after each case, so a logged error fails a test whose own
    /// checks all passed.
    /// </summary>
    public void Dispose() => Assert.Empty(Log.Errors);

    /// <summary>All that two runs of a battle must have in common. Their handles differ.</summary>
    internal static string EndOf(BattleManager battle) => string.Join("\n",
    [
        $"{battle.nextSceneControllType}, turn {battle.Blackboard.TotalTurnNum}, chain {battle.Blackboard.MaxChainNum}",
        $"{battle.GetRandom().State}",
        .. battle.characterManager.All.Select(static character =>
            $"{character.StatueId}: {character.Status.Hp} of {(character.IsDead ? 0 : character.Status.MaxHp)}, "
                + $"{character.LocalTurnCount} turns"),
        .. battle.battleLogManager.battleEventList.keyList.Select(type => $"{type} {battle.battleLogManager.GetBattleEventNum(type)}"),
    ]);

    /// <summary>
    /// Quest turns auto mode on, so the battle needs nobody to press buttons.
    /// </summary>
    static BattleManager PlayOut(int seed)
    {
        var battle = new BattleManager(TurnWorld.Quest(seed));
        battle.PlayOut();
        return battle;
    }

    [Fact]
    public void ASeedAlwaysLeadsToTheSameEnd()
    {
        // ToList keeps the twelve finished battles. Without it each later use of ends would play
        // them all again, and the comparison below would prove less about the battles inspected
        // further down.
        var ends = Enumerable.Range(1, 12).Select(PlayOut).ToList();
        Assert.Equal(ends.Select(EndOf), Enumerable.Range(1, 12).Select(seed => EndOf(PlayOut(seed))));
        // Twelve different ends show that the seed really matters; a battle that ignored it would
        // pass the check above.
        Assert.Equal(12, ends.Select(EndOf).Distinct().Count());

        // Among the twelve seeds there must be a win and, further down, a defeat. If changed
        // tables or rules leave only one kind, Find gives null and the test fails here without a
        // real error in the battle; other seeds are needed then.
        var won = ends.Find(static battle => battle.nextSceneControllType == NextSceneControllType.Result)!;
        Assert.True(won.IsTeamAllDead(TeamType.Enemy));
        Assert.False(won.IsTeamAllDead(TeamType.Player));
        Assert.Equal("1,3", won.battleLogManager.GetClearMissionStr([Mission(1), Mission(3), Mission(10, "3")]));
        var lost = ends.Find(static battle => battle.nextSceneControllType == NextSceneControllType.Retired)!;
        Assert.True(lost.IsTeamAllDead(TeamType.Player));
        Assert.Equal("", lost.battleLogManager.GetClearMissionStr([Mission(1), Mission(2)]));

        static DTBattleMissionClearData Mission(int type, string value = "") =>
            new() { clearType = (DTBattleQuestMissionClearType)type, value = value };
    }

    /// <summary>Takes down what is stored before each turn.</summary>
    sealed class Recorder : IBattlePresentation
    {
        /// <summary>
        /// Filled in after the battle is constructed, because the battle's constructor already
        /// needs the recorder.
        /// </summary>
        public BattleManager? Battle;
        public readonly List<string> Stored = [];

        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
        {
            // Nothing is shown here, so each command is reported as complete at once.
            command.IsEventComplete = true;
            // The event alone is not enough: only together with this mode does it mark the start
            // of a turn. The test checks that this gives exactly one record for each turn.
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
        Assert.Equal(battle.Blackboard.TotalTurnNum, recorder.Stored.Count);
        for (int turn = 0; turn < recorder.Stored.Count; turn++)
        {
            // The other seed is deliberate. The resumed battle can reach the same end, including
            // the state of its dice, only if the stored text brings back everything that matters.
            var resumed = new BattleManager(TurnWorld.Quest(seed: 999)) { backupData = DTBattleBackup.Read(recorder.Stored[turn]) };
            resumed.PlayOut();
            // Assert.True with a message prints both ends in full, where Assert.Equal would
            // shorten them.
            Assert.True(EndOf(battle) == EndOf(resumed), $"stored before turn {turn + 1}:\n{EndOf(battle)}\n\n{EndOf(resumed)}");
        }
    }

    /// <summary>
    /// Empty text, a number in place of the character list, and a key that occurs twice: each must
    /// give a new backup instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"charaDataList\": 3}")]
    [InlineData("{\"serializeTimestamp\": \"now\", \"actionGaugeManager\": {\"actionGaugeInfoList\": {\"_keyList\": [1, 1], \"_valueList\": [{}, {}]}}}")]
    public void WhatCannotBeReadStartsAnew(string stored) => Assert.True(DTBattleBackup.Read(stored).IsNewData);

    [Fact]
    public void WhoMakesRoomLeavesHisTurnToTheOther()
    {
        var game = new PlayedBattle(new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("4000", "4080", "4110"),
            areaInfoList = [GameTables.Area("4010", "4020")]
        });
        // The turn count is taken before the change, as the swap must not use up a turn. Player(2)
        // is the third member, who starts in reserve.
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
        var game = new PlayedBattle(new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("4020"),
            areaInfoList = [Mild(GameTables.Area("4010", "4010"))]
        });
        var caster = game.Choosing!;
        long[] before = [game.Enemy(0).Status.Hp, game.Enemy(1).Status.Hp];

        game.Press(DTBattleButtonType.Skill1);

        // One press must hurt both enemies. Mild has given them ten times their life, so neither
        // falls before the skill has rested.
        Assert.True(game.Enemy(0).Status.Hp < before[0] && game.Enemy(1).Status.Hp < before[1]);
        Assert.False(caster.CanUseSkill(DTBattleButtonType.Skill1, true, false));
        Assert.True(caster.CanUseSkill(DTBattleButtonType.Attack, true, false));
        // CoolTurn is read once, before the loop. The caster is alone in his team, so each Cancel
        // passes one of his own turns: a rest of 3 takes three presses.
        for (int rest = caster.GetSkillStatus(DTBattleButtonType.Skill1)!.CoolTurn; rest > 0; rest--)
            game.Press(DTBattleButtonType.Cancel);
        Assert.True(caster.CanUseSkill(DTBattleButtonType.Skill1, true, false));
    }

    [Fact]
    public void InStoppedTimeOnlyTheOneWhoStoppedItActs()
    {
        var game = new PlayedBattle(new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("3040"),
            areaInfoList = [GameTables.Area("4010", "4010")]
        });
        // Counts anew at each call, so that it can be compared with the number kept in before.
        int Turns() => game.Enemy(0).LocalTurnCount + game.Enemy(1).LocalTurnCount;
        int before = Turns();

        game.Press(DTBattleButtonType.SpSkill1);
        Assert.True(game.Battle.timeStopManager.TimeStopTrunRunning);
        Assert.Equal(before, Turns());

        // Passing ends the stop, and the enemies act before the player is asked again; that is why
        // their count has grown by then.
        game.Press(DTBattleButtonType.Cancel);
        Assert.False(game.Battle.timeStopManager.TimeStopRunning);
        Assert.True(Turns() > before);
    }

    /// <summary>Nobody falls before the test is through, however hard blows are by the tables.</summary>
    static AreaInfo Mild(AreaInfo area)
    {
        // Changes the given area itself and returns it only for chaining. Its statues are copies,
        // so the sample world keeps its figures.
        foreach (var enemy in area.areaSettingList.Select(static row => row.enemyStatueInfo!))
        {
            enemy.atk /= 4;
            enemy.hp *= 10;
        }
        return area;
    }

    /// <summary>Against one slow enemy: the player begins.</summary>
    static PlayedBattle Duel(string player)
    {
        var area = Mild(GameTables.Area("4000"));
        area.areaSettingList[0].enemyStatueInfo!.speed = 60;
        return new(new BattleSceneControllerData(3, null) { teamInfo = GameTables.Team(player), areaInfoList = [area] });
    }

    [Fact]
    public void AnAnsweredAttackHurtsOnlyWhoBeganIt()
    {
        var game = Duel("4010");
        var (own, other) = (game.Player(0), game.Enemy(0));
        int[] always = [1000, HashString.Hash("DTSK_4010_90"), HashString.Hash("COUNTER_BLOWS"), 0, 100, 0, 0, 0];
        own.Affects.AddSkillAffect("DTAF_COUNTER", always, usableCount: 1, durationTurns: -1);
        // The player only passes, so any wound of the enemy can come from nothing but the answer
        // to his attack.
        while (other.LocalTurnCount == 0)
            game.Press(DTBattleButtonType.Cancel);
        Assert.Equal(own.Status.MaxHp, own.Status.Hp);
        Assert.True(other.Status.Hp < other.Status.MaxHp);

        // The answer had a single use, spent in the enemy's first turn, so his second attack must
        // get through.
        while (other.LocalTurnCount == 1)
            game.Press(DTBattleButtonType.Cancel);
        Assert.True(own.Status.Hp < own.Status.MaxHp); // it was good for one
    }

    [Fact]
    public void WhileTimeIsSkippedAttacksComeToNothing()
    {
        var game = Duel("4010");
        var (own, other) = (game.Player(0), game.Enemy(0));
        Assert.True(game.Battle.timeSkipManager.StartTimeSkip(own.Handle, 2));
        // Waits for the enemy's first turn, which falls within the skipped time and must not hurt.
        while (other.LocalTurnCount == 0)
            game.Press(DTBattleButtonType.Cancel);
        Assert.Equal(own.Status.MaxHp, own.Status.Hp);
        // Goes on until the skip is over and a blow has landed, which shows that attacks hurt
        // again afterwards.
        while (game.Battle.timeSkipManager.IsTimeSkipTeam(TeamType.Player) || own.Status.Hp == own.Status.MaxHp)
            game.Press(DTBattleButtonType.Cancel);
        Assert.False(game.Battle.timeSkipManager.IsTimeSkipTeam(TeamType.Player));
    }

    [Fact]
    public void TimeTurnedBackHealsTheTeamNotTheEnemy()
    {
        var game = Duel("4020");
        var (own, other) = (game.Player(0), game.Enemy(0));
        // Both must be wounded first, or the skill would have nothing to heal and nothing to leave
        // alone.
        while (own.Status.Hp == own.Status.MaxHp || other.Status.Hp == other.Status.MaxHp)
            game.Press(DTBattleButtonType.Attack);
        long wounded = other.Status.Hp;
        // Passing does the enemy no harm, so the life noted before this loop still holds when the
        // skill is used.
        while (!own.CanUseSkill(DTBattleButtonType.SpSkill2, true, false))
            game.Press(DTBattleButtonType.Cancel);
        game.Press(DTBattleButtonType.SpSkill2);
        Assert.Equal((own.Status.MaxHp, wounded), (own.Status.Hp, other.Status.Hp));
        Assert.False(own.CanUseSkill(DTBattleButtonType.SpSkill2, true, false)); // not again and again
    }

    /// <summary>Pays once to go on.</summary>
    sealed class PayingController(BattleManager battle) : BaseBattleSceneController(battle)
    {
        public string Revived = "";
        public int Ends;

        protected override IEnumerator? OnFailed()
        {
            Ends++;
            return null;
        }

        protected override IEnumerator? OnContinueCheck()
        {
            // The count is 0 at the first defeat, so the team is revived; at the second it is 1,
            // and the base class decides. That makes two defeats in the log but only one call of
            // OnFailed.
            if (Battle.sceneControllData.continueCount++ > 0)
                return base.OnContinueCheck();
            Battle.SendEvent(BattleProxyEventType.Continue);
            Battle.SendEvent(BattleProxyEventType.ContinueRevive, new BattlePlayCommand());
            // Written down right after the revival, before another turn can change life or gauge.
            // Each member gives "life percentage, gauge", so a fresh team of two reads "100 100,
            // 100 100".
            Revived = string.Join(", ", Battle.teamManager.Members(TeamType.Player)
                .Select(member => $"{Battle.GetCharacter(member.handle)!.Status.LeftHpPercentage} "
                    + $"{Battle.actionGaugeManager.GetGaugeValue(member.handle)}"));
            return null;
        }
    }

    sealed class Payer : IBattlePresentation
    {
        /// <summary>
        /// Null until the battle asks for its scene controller; the test reads it only after the
        /// battle has been played.
        /// </summary>
        public PayingController Controller = null!;
        BaseBattleSceneController IBattlePresentation.CreateSceneController(BattleManager battle) => Controller = new(battle);
    }

    [Fact]
    public void WhoPaysGoesOnWithAFreshTeam()
    {
        var payer = new Payer();
        var area = GameTables.Area("4280", "4280", "4280");
        // With a million life each, the enemies cannot be beaten by this team, so it falls both
        // before and after paying.
        area.areaSettingList.ForEach(static row => row.enemyStatueInfo!.hp = 1_000_000);
        var data = new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("4110", "4020"),
            areaInfoList = [area]
        };
        var battle = new BattleManager(data, payer);
        battle.PlayOut();
        Assert.Equal("100 100, 100 100", payer.Controller.Revived);
        Assert.Equal(2, battle.battleLogManager.GetBattleEventNum(BattleLogType.BattleFailed));
        Assert.Equal((NextSceneControllType.Retired, 1), (battle.nextSceneControllType, payer.Controller.Ends));
    }

    [Fact]
    public void AgainstPlayersAllThreeFightAndTheClockDecides()
    {
        // The area has no enemies of its own, as the opponents are the team given to the PVP data.
        // The limit of 4 turns ends the battle as Failed, with no turn left.
        var area = GameTables.Area();
        area.limitTurn = 4;
        var battle = new BattleManager(new BattleScenePVPControllerData(5,
            GameTables.Team("3040", "4110", "4010"))
        { teamInfo = GameTables.Team("4000", "4080", "4110"), areaInfoList = [area] });
        battle.PlayOut();
        // All three opponents stand in front at once, with none held in reserve.
        Assert.Equal(3, battle.teamManager.GetTeamInfo(TeamType.Enemy).FrontNum);
        Assert.Equal((NextSceneControllType.Failed, 4), (battle.nextSceneControllType, battle.Blackboard.TotalTurnNum));
        Assert.Equal(0, battle.Blackboard.RestTurnNum);
    }

    /// <summary>Who acts, "!" if he was countered, and how long the chain is then.</summary>
    [Theory]
    [InlineData("P P P", 2)]
    [InlineData("P P E", 0)]
    [InlineData("P P E!", 2)] // an answered attack belongs to the players' chain
    [InlineData("P P P!", 0)]
    public void AnswersDecideAboutTheChain(string turns, int length)
    {
        var game = new PlayedBattle(TurnWorld.Quest(1));
        var chain = game.Battle.chainManager;
        chain.Clear();
        foreach (string turn in turns.Split(' '))
        {
            // The first letter tells the side, and any second character means that the attack was
            // countered. Three player turns give a chain of 2, since the first only opens it. A
            // countered enemy attack adds a link like a player's, while a countered player attack
            // breaks the chain.
            bool isPlayer = turn[0] == 'P';
            chain.UpdateChain((isPlayer ? game.Player(0) : game.Enemy(0)).Handle, isPlayer ? TeamType.Player : TeamType.Enemy,
                countered: turn.Length > 1);
        }
        Assert.Equal(length, chain.ChainNum);
    }

    /// <summary>
    /// Has no members of its own: the interface's defaults already count as a condition that is
    /// met.
    /// </summary>
    sealed class Met : IBattleJudge;

    /// <summary>When the last of both sides fall together, the battle is won.</summary>
    [Fact]
    public void WonComesBeforeLost()
    {
        var judges = new BattleJudgeManager();
        // The defeat is registered first, so the victory cannot win merely by its place in the
        // order.
        judges.RegistFailJudge(new Met(), AffectType.Stage);
        judges.RegistSuccessJudge(new Met(), AffectType.Stage);
        Assert.Equal(JudgeState.Success, judges.Judge().JudgeState);
    }

    /// <summary>The same place in two areas is two places; what lay there is told once.</summary>
    [Fact]
    public void EachFindIsToldByItsAreaAndPlace()
    {
        var battle = new PlayedBattle(TurnWorld.Quest(1)).Battle;
        // Three finds at two places: area 2, place 1 is there twice and must be told once, while
        // area 1, place 1 stays separate although its place number is the same.
        battle.Blackboard.DropItemList.AddRange(
            [new() { areaNum = 1, seq = 1 }, new() { areaNum = 2, seq = 1 }, new() { areaNum = 2, seq = 1 }]);
        Assert.Equal(["1 1", "2 1"], BattleEnd.PickedUp(battle).ConvertAll(static find => $"{find.areaNum} {find.seq}"));
    }

    sealed class LimitDisplay : IBattlePresentation
    {
        /// <summary>
        /// One list for each of Quest's two areas, indexed by areaIdx; a battle with a third area
        /// would need another list.
        /// </summary>
        public readonly List<int>[] TurnsLeft = [[], []];

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            command.IsEventComplete = true;
            if (command is BattleUICommonCommand told)
                TurnsLeft[told.areaIdx].Add(told.restTurnNum);
        }
    }

    [Fact]
    public void AnAreasLimitEndsWithItAndTheStagesGoesOn()
    {
        var ofArea = new LimitDisplay();
        var data = TurnWorld.Quest(1);
        data.areaInfoList[0].limitTurn = 90;
        new BattleManager(data, ofArea).PlayOut();
        // The first figure told in the second area is -1, which stands for no limit: the 90 turns
        // belonged to the first area only.
        Assert.Equal(-1, ofArea.TurnsLeft[1][0]);

        var ofStage = new LimitDisplay();
        // A new quest, because the limit set on the first area above must not count here.
        data = TurnWorld.Quest(1);
        data.GetStageInfo()!.limitTurn = 90;
        new BattleManager(data, ofStage).PlayOut();
        Assert.InRange(ofStage.TurnsLeft[1][0], 1, 89);
        // The stage's count runs on across areas: the second begins with the very number that the
        // first ended with, neither reset to 90 nor lowered by the change.
        Assert.Equal(ofStage.TurnsLeft[0][^1], ofStage.TurnsLeft[1][0]);
    }

    /// <summary>Many players weaken one boss: he comes with what they have left of him.</summary>
    [Fact]
    public void ARaidsBossKeepsItsWounds()
    {
        var area = GameTables.Area("3040", "4010");
        area.areaSettingList[0].bossFlag = BoolType.True;
        // The boss enters with 700 of 90000 life, as given here and not as his statue has it.
        var game = new PlayedBattle(new BattleSceneRaidControllerData(3, null, [area],
            new() { hp = 700, maxHp = 90000 })
        { teamInfo = GameTables.Team("4080") });
        Assert.Equal((700, 90000), (game.Enemy(0).Status.Hp, game.Enemy(0).Status.MaxHp));
        // Uses the special skill whenever it is ready and attacks otherwise, until nobody is left
        // to choose because the battle is over.
        while (game.Choosing is { } player)
            game.Press(player.CanUseSkill(DTBattleButtonType.SpSkill1, true, false)
                ? DTBattleButtonType.SpSkill1 : DTBattleButtonType.Attack);
        Assert.Equal(NextSceneControllType.Result, game.Battle.nextSceneControllType); // the other one still stands
        Assert.False(game.Enemy(1).IsDead);
        // Equal sums mean that all damage went to the boss, so his fall alone has decided the
        // battle.
        Assert.Equal(game.Battle.battleLogManager.AttackTotalDamageToBoss(), game.Battle.battleLogManager.AttackTotalDamage());
    }
}
