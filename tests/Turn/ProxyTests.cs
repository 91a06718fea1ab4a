/*
 * Runs whole battles through the static BattleProxy, with a scripted player in place of the
 * display, and checks what is stored, restored and cleared away. A test sets the factory for the
 * presentation, starts the battle and lets the game step. Since the proxy and the data folder are
 * shared by whatever runs in the process, each test gets a folder of its own and Dispose puts the
 * proxy back.
 */
using Qov.Tests.Screens;

namespace Qov.dtbattle.Tests;

public sealed class ProxyTests : ScreenTest
{
    /// <summary>Presses the attack as often as he is told to, then thinks.</summary>
    sealed class Player(int presses) : IBattlePresentation
    {
        public bool HasPlayer => true;

        /// <summary>Panels that were asked for by their place, beside those where the members had theirs.</summary>
        public readonly List<(int, int)> Restored = [];

        /// <summary>The last of a team stands first.</summary>
        static int PanelOf(TeamCharacterInfo member) => 5 - member.TeamCharacterState.PositionIdxInTeam;

        int IBattlePresentation.GetPanelIndex(ObjectHandle handle) =>
            PanelOf(BattleProxy.BattleManager!.teamManager.GetTeamCharacterInfo(handle)!);

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            // Everything but a question for input is done at once, so no animation holds up the
            // battle.
            command.IsEventComplete = command is not BattleUIInputCommand;
            if (command is BattleUITeamCommand { idxInTeamUI: >= 0 } panel)
                Restored.Add((panel.idxInTeamUI, PanelOf(panel.teamCharacterInfo)));
            // Only questions use up a press, as the count isn't reached for other commands. Once
            // none is left the question stays open, and the battle stands still in that turn.
            if (command is not BattleUIInputCommand asked || presses-- <= 0)
                return;
            asked.touchCallbackFunc(DTBattleButtonType.Attack);
            command.IsEventComplete = true;
        }
    }

    /// <summary>
    /// Two battles started in one test share this folder, which lets the second find what the first
    /// has stored.
    /// </summary>
    public ProxyTests() => Folders.Data = Directory.CreateTempSubdirectory("qov-battle").FullName;

    public override void Dispose()
    {
        // The battle goes before its folder is deleted, and the base, which the game belongs to,
        // comes last.
        BattleProxy.CreatePresentation = null;
        BattleProxy.DisposeBattle();
        Directory.Delete(Folders.Data, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// The factory has to be there before StartBattle, and it makes a new Player with a full count
    /// for each battle.
    /// </summary>
    static BattleManager Start(int presses, int seed)
    {
        BattleProxy.CreatePresentation = _ => new Player(presses);
        var data = TurnWorld.Quest(seed);
        data.backupAutoMode = AutoMode.Off;
        BattleProxy.StartBattle(data);
        return BattleProxy.BattleManager!;
    }

    [Fact]
    public void ABattleThatWasBrokenOffIsTakenUpAgain()
    {
        var battle = Start(presses: 3, seed: 5);
        Game.Step();
        // Taken while the battle waits for its fourth command, since three were answered.
        var (turns, hp) = (battle.Blackboard.TotalTurnNum, Hp(battle));
        Assert.True(turns > 3);
        BattleProxy.SendEvent(BattleProxyEventType.SpeedModeChanged, new EventMessageData((long)SpeedMode.Double));
        Assert.Equal(2, TimeManager.TimeScale);

        BattleProxy.DisposeBattle(); // the program is closed
        Assert.Null(BattleProxy.BattleManager);
        Assert.Equal(1, TimeManager.TimeScale);

        // Another seed and no presses: equal turns and health can then only come from the stored
        // battle, not from playing the same one again.
        var again = Start(presses: 0, seed: 77);
        Game.Step();
        Assert.Equal((turns, hp), (again.Blackboard.TotalTurnNum, Hp(again)));
        var panels = ((Player)again.Presentation).Restored;
        // As many panels as members, so that the check of places below can't pass on an empty
        // list.
        Assert.Equal(again.teamManager.Members().Count(), panels.Count);
        Assert.All(panels, static panel => Assert.Equal(panel.Item2, panel.Item1));

        static string Hp(BattleManager battle) =>
            string.Join(' ', battle.characterManager.All.Select(static one => $"{one.StatueId}:{one.Status.Hp}"));
    }

    /// <summary>A battle that goes on for a stone doesn't wait until somebody falls who has just stood up.</summary>
    [Fact]
    public void WhoStandsUpAgainIsNotWaitedFor()
    {
        var (figures, fallen) = (new BattleFigures(), new ObjectHandle { Id = 3 });
        // He is noted as fallen without his fall being played, so only Resurrect can end the wait.
        figures.AddRetireDirect(fallen);
        figures.Resurrect(fallen);
        Assert.False(figures.IsWaitRetired);
    }

    [Fact]
    public void ABattleThatHasEndedLeavesNothingBehind()
    {
        int ended = 0;
        BattleProxy.CreatePresentation = _ =>
        {
            // Set while the battle is being started, and counted to show that the end is reported
            // once, not twice.
            BattleProxy.SetDisposeEndCallbackFunc(() => ended++);
            return new Player(int.MaxValue);
        };
        BattleProxy.StartBattle(TurnWorld.Quest(5));
        Assert.True(Game.StepUntil(static () => BattleProxy.BattleManager is null, 5));
        Assert.Equal(1, ended);
        // With a backup left over, the next start would take up a battle that is already over.
        Assert.True(string.IsNullOrEmpty(SaveDataManager.Instance.LoadDTBattleBackupData()));
    }

    [Fact]
    public void AStoryStrengthensThePlayersTeamAlone()
    {
        Give(); // nobody fights: nothing happens
        var battle = Start(presses: 0, seed: 5);
        Game.Step();
        Give();

        // The gauge counts in hundredths of what is given: 40 becomes 4000.
        Assert.Equal(4000, battle.reversalManager.currentGauge);
        foreach (var member in battle.teamManager.Members())
        {
            bool isPlayer = member.teamType == TeamType.Player;
            var affects = battle.GetCharacter(member.handle)!.Affects;
            Assert.Equal(isPlayer, affects.GetBuffList().Any(static buff => buff.buffId == HashString.Create("BUFF_ATTACK_UP")));
            Assert.Equal(isPlayer, affects.HasBaseAffect(BaseAffectType.BASE_DT_HP1));
            // Both sides must agree: a player's member with a gauge reads exactly 88, while
            // enemies and members without a gauge must not.
            Assert.Equal(isPlayer && battle.actionGaugeManager.HasGauge(member.handle),
                battle.actionGaugeManager.GetGaugeValue(member.handle) == 88);
        }

        static void Give()
        {
            RunningBattle.Current.SetReversalGauge(40);
            RunningBattle.Current.SetPlayerGauges(88);
            RunningBattle.Current.BuffPlayers("BUFF_ATTACK_UP");
            RunningBattle.Current.BuffPlayers("");
            RunningBattle.Current.AffectPlayers("DTAF_HP1", 2);
        }
    }
}
