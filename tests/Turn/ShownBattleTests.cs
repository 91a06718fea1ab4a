/*
 * Runs a battle as a coroutine on a scene object and steps the game frame by frame, against a
 * stage that lets character commands stay open for a few frames. Start builds battle and stage,
 * Run alternates Game.Step with Stage.Frame, and Stage.Frame closes what is due and, if told to
 * press, answers the open question with Attack. The stage writes down in Asked and Rows who was
 * asked, whether ahead of his turn and with which cards, and the tests read these lists
 * afterwards. Its Battle must be set before the first question, as the handlers look characters up
 * through it.
 */
using Qov.Tests;

namespace Qov.dtbattle.Tests;

/// <summary>A battle as it runs in the game: frame by frame, with somebody who takes his time to show it.</summary>
public sealed class ShownBattleTests : EngineTest
{
    const int FramesOfACommand = 3;

    sealed class Stage : IBattlePresentation
    {
        /// <summary>
        /// Commands still being shown, each with the frame from which it counts as done; finished
        /// ones are dropped in Frame.
        /// </summary>
        readonly List<(CustomEventMessageData command, long end)> playing = [];
        /// <summary>
        /// The question that waits for a press, or null. It is emptied by an answer as well as by a
        /// cancel, so no question is answered twice.
        /// </summary>
        BattleUIInputCommand? input;

        /// <summary>Asked for: whose command, and whether he is still waiting for his turn.</summary>
        public readonly List<string> Asked = [];

        /// <summary>Which cards he had before him then.</summary>
        public readonly List<(string Statue, bool IsAhead, string Cards)> Rows = [];
        /// <summary>
        /// The last row of cards shown. It is copied when a question comes, so the row has to be
        /// pushed before the question it belongs to.
        /// </summary>
        string cards = "";
        public BattleManager Battle = null!;
        public Routine Routine;
        public bool HasPlayer => true;

        /// <summary>
        /// The command is left open here and closed by Frame: pushed in frame 10, it is done in the
        /// first call from frame 13 on.
        /// </summary>
        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command) =>
            playing.Add((command, Clock.Frame + FramesOfACommand));

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            // Only the question stays open; other commands of the interface are done at once and
            // cost no frames.
            command.IsEventComplete = command is not BattleUIInputCommand;
            // Slots without a skill are left out, so two rows are equal as text when they offer
            // the same buttons in the same order.
            if (command is BattleUISkillUICommand { skillButtonInfoList: var row })
                cards = string.Join(' ', row.Where(static card => card.skillAttached).Select(static card => card.buttonType));
            if (command is not BattleUIInputCommand asked)
                return;
            // IsPriorInputWait is read at the moment of asking, because it may have changed by the
            // time a test looks.
            Asked.Add($"{Battle.GetCharacter(asked.handle)!.StatueId}{(Battle.IsPriorInputWait ? " ahead" : "")}");
            Rows.Add((Battle.GetCharacter(asked.handle)!.StatueId, Battle.IsPriorInputWait, cards));
            input = asked;
        }

        void IBattlePresentation.PushEvent(BattleUIEventType type, EventMessageData data)
        {
            if (type != BattleUIEventType.ForceCancelInputWait)
                return;
            // A cancelled question is closed without its callback, so no button counts as pressed.
            // With no question open this does nothing.
            input?.IsEventComplete = true;
            input = null;
        }

        public void Frame(bool presses)
        {
            // The |= keeps a command done that somebody else has completed before its frame.
            foreach (var (command, end) in playing)
                command.IsEventComplete |= Clock.Frame >= end;
            playing.RemoveAll(static one => one.command.IsEventComplete);
            if (!presses || input is not { } asked)
                return;
            // Emptied before the callback: a new question that came during the callback would
            // otherwise be wiped out with the old one.
            input = null;
            asked.touchCallbackFunc(DTBattleButtonType.Attack);
            asked.IsEventComplete = true;
        }
    }

    static Stage Start()
    {
        var data = new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("4080", "4020"),
            areaInfoList = [GameTables.Area("4010")]
        };
        // Set by hand, so that the order of turns in these tests doesn't rest on the speed this
        // enemy has in the tables.
        data.areaInfoList[0].areaSettingList[0].enemyStatueInfo!.speed = 20;
        var host = new SceneObject("battle").Add<BlankComponent>();
        var stage = new Stage();
        // Stage and battle need each other: the battle takes the stage when it is built, and the
        // stage gets the battle afterwards.
        stage.Battle = new(data, stage, host);
        stage.Routine = host.Start(stage.Battle.BattleRoutine());
        return stage;
    }

    static void Run(Stage stage, int frames, bool presses)
    {
        // The number of frames is only an upper bound. The stage comes after the step, so it can
        // answer in the same frame what the step has asked.
        for (int i = 0; i < frames && !stage.Routine.IsDone; i++)
        {
            Game.Step();
            stage.Frame(presses);
        }
    }

    /// <summary>Only the leader calls the assist of his first slot; the others lend their carrier strength.</summary>
    [Theory]
    [InlineData(TeamStatueRole.Leader, 1, AreaMapTimeType.Night)]
    [InlineData(TeamStatueRole.Leader, 2, AreaMapTimeType.Day)]
    [InlineData(TeamStatueRole.Left, 1, AreaMapTimeType.Day)]
    public void NightFallsForAVampireWhoComes(TeamStatueRole carrier, int slot, AreaMapTimeType expected)
    {
        var team = GameTables.Team("4080", "4020");
        team.GetStatueSetting(carrier)!.assistStatueList =
        [
            new() { statueId = "3010_01", seq = slot, tribeTypeList = [new() { tribeTypeId = StatueAttributeType.Vampire }] },
        ];
        // The area itself says day, so night can only come from the assist.
        var data = new BattleSceneControllerData(1, null) { teamInfo = team, areaInfoList = [new() { dayNight = AreaMapTimeType.Day }] };
        Assert.Equal(expected, data.GetMapTimeType(0));
    }

    [Fact]
    public void ThePlayerChoosesAheadWhileOthersAct()
    {
        var stage = Start();
        Run(stage, 2000, presses: true);
        Assert.Equal(NextSceneControllType.Result, stage.Battle.nextSceneControllType);
        Assert.Equal("4020_01", stage.Asked[0]);
        Assert.Equal("4080_01 ahead", stage.Asked[1]);
        Assert.NotEqual("4080_01", stage.Asked[2]); // he has chosen already
    }

    /// <summary>He may be about to press one when the turn begins for which he could choose ahead.</summary>
    [Fact]
    public void NoCardMovesWhenTheTurnBegins()
    {
        var stage = Start();
        Run(stage, 2000, presses: true);
        var rows = stage.Rows.ToLookup(static row => row.Statue);
        // Somebody must have been asked both ways, ahead and in his turn, or the comparison below
        // would prove nothing.
        Assert.Contains(rows, static row => row.Select(static one => one.IsAhead).Distinct().Count() == 2);
        Assert.All(rows, static row => Assert.Single(row.Select(static one => one.Cards).Distinct()));
    }

    [Fact]
    public void TheTurnWaitsForThePlayerAndEndsWhenHeGivesUp()
    {
        var stage = Start();
        // Without a press the battle stands still in its first turn, however many of the 200
        // frames pass.
        Run(stage, 200, presses: false);
        Assert.Equal(BattleManager.Mode.PlayerInputWait, stage.Battle.CurrentMode);
        Assert.Equal(0, stage.Battle.actionGaugeManager.CurrentTurn);

        // Giving up takes two events: the retirement itself, and then the change of scene with its
        // target passed as a number.
        stage.Battle.SendEvent(BattleProxyEventType.Retire);
        stage.Battle.SendEvent(BattleProxyEventType.ForceChangeBattleScene, new EventMessageData((long)NextSceneControllType.Retired));
        Run(stage, 20, presses: false);
        Assert.True(stage.Routine.IsDone);
        Assert.Equal(1, stage.Battle.battleLogManager.GetBattleEventNum(BattleLogType.BattleRetired));
    }
}
