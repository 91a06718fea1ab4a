using System.Collections;
using GwSystem.GwUtil;

namespace Qov.dtbattle;

/// <summary>OverKill: the reversal's finishing stage. Result: the area or the battle is decided.</summary>
public enum BattleState { Normal, OverKill, Result }

/// <summary>What a character in the middle of his turn learns about the battle.</summary>
[Flags]
public enum DTBattleModeState { Non = 0, LaunchOverKill = 1, FinishOverKill = 2, StopStatusCalc = 4, RunOverKill = 8 }

/// <summary>
/// One turn-based battle, from its first area to its end. It is a routine: it waits while the presentation plays and the
/// player thinks, and runs through at once when nobody watches.
/// </summary>
/// <param name="host">Runs what goes on beside the turn. None in a battle that nobody watches.</param>
public partial class BattleManager(BattleSceneBaseControllerData data, IBattlePresentation? presentation = null, Component? host = null)
{
    /// <summary>The step of the current turn.</summary>
    public enum Mode
    {
        None, BattleUpdateInit, WaitCharacterDefaultPos, PlayerInputWait, TurnBegin, WaitIdleAction, ChangeChara, PlaySkill,
        JudgeAndDeadPlay_Skill, SkillResult, JudgeAndDeadPlay_SkillResult, CounterSkill, JudgeAndDeadPlay_Counter, CounterResult,
        JudgeAndDeadPlay_CounterResult, GorvemnileInvalidAtk, TimeStop, JudgeAndDeadPlay_TimeStop, TurnEnd, JudgeAndDeadPlay_TurnEnd,
        BattleUpdateEnd,
    }

    /// <summary>Whose turn it is.</summary>
    public readonly record struct TurnActor(ObjectHandle turnCharacterHandle, TeamType turnCharacterTeamType);

    AutoMode autoMode;
    bool continueBattleUpdate;
    int turnsWithoutEnd;

    public IBattlePresentation Presentation { get; } = presentation ?? new NoPresentation();
    public BattleSceneBaseControllerData sceneControllData => data;
    public BattleMode BattleMode => data.Mode;
    public DtBattleDamageParam.Param? DamageParam { get; } = DtBattleDamageParam.GetParametor(data.Mode);

    public TeamManager teamManager { get; } = new();
    public CharacterManager characterManager { get; private set; } = null!;
    public ActionGaugeManager actionGaugeManager { get; private set; } = null!;
    public BattleJudgeManager battleJudgeManager { get; } = new();
    public BattleLogManager battleLogManager { get; private set; } = null!;
    public ReversalManager reversalManager { get; private set; } = null!;
    public ChainManager chainManager { get; private set; } = null!;
    public TimeStopManager timeStopManager { get; private set; } = null!;
    public TimeSkipManager timeSkipManager { get; private set; } = null!;
    public TimeActionManager timeActionManager { get; private set; } = null!;
    public BaseBattleSceneController battleSceneController { get; private set; } = null!;
    public DTBattleBackup backupData { get; init => field = value.Fits(data) ? value : new(); } = new();

    public Blackboard Blackboard => battleLogManager.Blackboard;
    public AreaInfo CurrentArea => data.GetAreaInfo(battleSceneController.currentAreaIdx);

    public Mode CurrentMode { get; private set; }
    public BattleState battleState { get; private set; }
    public NextSceneControllType nextSceneControllType { get; private set; }
    public SpeedMode speedMode { get; private set; }

    /// <summary>The battle has begun: conditions that need one may hold.</summary>
    public bool IsBattle { get; private set; }

    /// <summary>The player's commands go to this character.</summary>
    public ObjectHandle InputPlayerHandle { get; private set; }

    /// <summary>The enemy at whom the player's team aims.</summary>
    public ObjectHandle TargetHandle { get; internal set; }

    /// <summary>Who was aimed at in this turn, and who answered last.</summary>
    public ObjectHandle SelectTargetHandle { get; internal set; }
    public ObjectHandle LastCounterActionHandle { get; internal set; }

    public TurnActor updateCommonValue { get; private set; }
    /// <summary>Whose turn it is.</summary>
    public ObjectHandle Actor => updateCommonValue.turnCharacterHandle;

    public Random GetRandom() => data.random;

    /// <summary>All chance of the battle comes from here. Both ends are included.</summary>
    public int GetRandomInteger(int min, int max) => min < max ? data.random.Range(min, max) : data.random.Range(max, min);

    public Character? GetCharacter(ObjectHandle handle) => characterManager.GetCharacter(handle);

    internal void Show(CharacterProxyEventType type, EventMessageData message) => Presentation.PushEvent(type, message);
    internal void Show(CharacterProxyEventType type, CustomEventMessageData command) => Presentation.PushEvent(type, command);
    internal void ShowHud(BattleUIEventType type, EventMessageData message) => Presentation.PushEvent(type, message);
    internal void ShowHud(BattleUIEventType type) => ShowHud(type, new EventMessageData());
    internal void ShowHud(BattleUIEventType type, CustomEventMessageData command) => Presentation.PushEvent(type, command);

    internal static IEnumerator Completion(CustomEventMessageData command)
    {
        while (!command.IsEventComplete)
            yield return null;
    }

    /// <param name="command">It may have served before.</param>
    /// <returns>Done once the command is complete.</returns>
    internal IOperation ShowAndWait(CharacterProxyEventType type, CustomEventMessageData command)
    {
        command.Begin();
        Show(type, command);
        return command;
    }

    /// <summary>Runs beside the turn; with nobody watching, to its end before it comes back.</summary>
    Routine StartBeside(IEnumerator routine)
    {
        if (host is not null)
            return host.Start(routine);
        Run(routine);
        return default;
    }

    /// <summary>Plays a battle out at once.</summary>
    /// <exception cref="InvalidOperationException">The battle waits for somebody who isn't there.</exception>
    public void PlayOut() => Run(BattleRoutine());

    static void Run(IEnumerator routine)
    {
        const int Depth = 16;
        var stack = new Stack<IEnumerator>(Depth);
        stack.Push(routine);
        for (int waits = 0; stack.TryPeek(out var top);)
        {
            if (top.Current is not IOperation { IsDone: false } && !top.MoveNext())
                (stack.Pop() as IDisposable)?.Dispose();
            else if (top.Current is IEnumerator inner)
                stack.Push(inner);
            else if (top.Current is not IOperation { IsDone: true } && ++waits > 1000)
                throw new InvalidOperationException($"{top.GetType().Name} waits without end");
        }
    }

    /// <summary>For each frame: stopped time counts in seconds, too.</summary>
    public void Update(float deltaTime)
    {
        if (characterManager is null)
            return;
        timeStopManager.Update(deltaTime);
        timeSkipManager.Update(deltaTime);
    }

    public IEnumerator BattleRoutine()
    {
        BattleInit();
        yield return BattleUpdate();
        BattleDestroy(forceDestroy: false);
    }

    void BattleInit()
    {
        battleLogManager = new();
        battleLogManager.Join(this);
        characterManager = new(this);
        actionGaugeManager = new() { battle = this };
        chainManager = new() { battle = this };
        timeActionManager = new(this);
        timeStopManager = new() { battle = this };
        timeSkipManager = new() { battle = this };
        reversalManager = new() { battle = this };
        reversalManager.Init();
        battleSceneController = Presentation.CreateSceneController(this);
        autoMode = data.backupAutoMode;
        WriteTurns();
    }

    IEnumerator BattleUpdate()
    {
        Func<IEnumerator> setUp = OnSceneLoadCallback;
        Func<bool> goesOn = () => continueBattleUpdate;
        nextSceneControllType = NextSceneControllType.NextArea;
        while (IsRunningBattleState)
        {
            if (battleSceneController.SceneControll(nextSceneControllType, setUp) is { } scenes)
                yield return scenes;
            if (!IsRunningBattleState)
                break;
            IsPriorInputWait = false;
            if (IsEnableSaveBackup)
                backupData.Save(this);
            continueBattleUpdate = true;
            if (Judge().JudgeState != JudgeState.Failed)
                yield return CoroutineUtil.RunThrowingIterator(turns.GetEnumerator(), goesOn);
            else
                battleState = BattleState.Result;
            if (battleState == BattleState.Result)
                yield return CoroutineUtil.RunThrowingIterator(ending.GetEnumerator(), goesOn);
            else if (continueBattleUpdate)
                nextSceneControllType = NextSceneControllType.Stay;
            if (continueBattleUpdate && IsStuckNow())
            {
                IsStuck = true;
                Retire();
            }
        }
        if (battleSceneController.SceneControll(nextSceneControllType, null) is { } end)
            yield return end;
    }

    /// <summary>The battle could not go on and was given up: the player is owed a word.</summary>
    public bool IsStuck { get; private set; }

    /// <summary>A turn that fails may go better the next time, and time may let somebody act again; but neither for ever.</summary>
    bool IsStuckNow()
    {
        const int mostFailures = 5, mostFramesWithoutActor = 600;
        if (CurrentMode == Mode.BattleUpdateEnd || battleState == BattleState.Result)
            turnsWithoutEnd = 0;
        else
            turnsWithoutEnd++;
        return turnsWithoutEnd > (Actor.Valid ? mostFailures : mostFramesWithoutActor);
    }

    public bool IsRunningBattleState =>
        nextSceneControllType is not (NextSceneControllType.Result or NextSceneControllType.Failed or NextSceneControllType.Retired);

    /// <summary>Only quests are taken up again, and never between a command and its turn.</summary>
    bool IsEnableSaveBackup => IsStored && priorButton == DTBattleButtonType.None;

    /// <summary>Others would lie in a quest's place.</summary>
    internal bool IsStored => BattleMode == BattleMode.Vorlan;

    public JudgeInfo Judge() => battleJudgeManager.Judge();

    /// <summary>Asks the judges what the battle has come to.</summary>
    /// <param name="enableCheckResult">False only looks: the battle's state stays.</param>
    public DTBattleModeState UpdateBattleState(DTBattleOnTurnMainPhaseType phase, bool enableCheckResult)
    {
        if (phase is DTBattleOnTurnMainPhaseType.Main or DTBattleOnTurnMainPhaseType.Sub)
        {
            UpdateBattleInfo();
            return DTBattleModeState.Non;
        }
        var (judge, before, result) = (Judge(), battleState, DTBattleModeState.Non);
        if (before == BattleState.OverKill && judge.JudgeState == JudgeState.Success
            && (judge.IsForceEnd || reversalManager.IsActiveFinalTurn(Actor)))
        {
            battleState = BattleState.Result;
            result = DTBattleModeState.FinishOverKill;
        }
        else if (judge.JudgeState != JudgeState.InJudge && (judge.IsForceEnd || IsTeamAllDead(TeamType.Player)))
            battleState = BattleState.Result;
        else if (judge is { JudgeState: JudgeState.Success, IsEnableReversalOverkill: true } && reversalManager.IsActive()
            && !battleSceneController.IsEnableProcessNextArea)
        {
            battleState = BattleState.OverKill;
            result = before == BattleState.Normal ? DTBattleModeState.LaunchOverKill : DTBattleModeState.RunOverKill;
        }
        else if (judge.JudgeState != JudgeState.InJudge)
            battleState = BattleState.Result;

        if (!enableCheckResult)
            battleState = before;
        if (before == BattleState.Result)
            battleState = before;
        if (battleState == BattleState.Result)
            result |= DTBattleModeState.StopStatusCalc;
        UpdateBattleInfo();
        if (battleState == BattleState.Result)
            characterManager.SetOverkillStun(false);
        else if (battleState == BattleState.OverKill)
        {
            characterManager.SetOverkillStun(true);
            battleLogManager.AddLog(BattleLogType.ReversalOverKill, Actor);
        }
        return result;
    }

    void UpdateBattleInfo()
    {
        IsBattle = true;
        battleLogManager.Update();
    }

    /// <summary>The area or the battle is decided: what do the scenes have to do now?</summary>
    IEnumerable OnBattleLateUpdate()
    {
        UpdateTurnStartBattleUI();
        var state = Judge().JudgeState;
        if (state == JudgeState.Success)
            battleLogManager.AddLog(BattleLogType.BattleSuccess, GetWinLoseCharaHandle(isWin: true).winner);
        else if (state == JudgeState.Failed)
            battleLogManager.AddLog(BattleLogType.BattleFailed, Actor);
        // Whoever has lost may go on, and win it yet.
        if (state == JudgeState.Success && battleSceneController.OnScriptRun(CurrentArea.endEventId) is { } script)
            yield return script;

        var next = NextSceneControllType.Stay;
        if (state == JudgeState.Success && battleSceneController.IsEnableProcessNextArea)
        {
            battleSceneController.NextArea();
            ClearPrior();
            next = NextSceneControllType.NextArea;
            battleLogManager.AddLog(BattleLogType.NextArea);
        }
        else if (state == JudgeState.Success)
            next = NextSceneControllType.Result;
        else if (state == JudgeState.Failed)
        {
            ClearPrior();
            if (IsEnableSaveBackup)
                backupData.Save(this);
            next = BattleMode != BattleMode.Vorlan || data.GetStageInfo() is { cannotContinue: BoolType.True }
                ? NextSceneControllType.Failed : NextSceneControllType.ContinueCheck;
        }
        nextSceneControllType = next;
    }

    /// <summary>The AI plays the player's team: he wants it, or there is nobody to ask.</summary>
    public bool IsAutoPlay => autoMode != AutoMode.Off || !Presentation.HasPlayer;

    public void SetAutoMode(AutoMode mode)
    {
        autoMode = mode;
        foreach (var member in teamManager.Members(TeamType.Player))
            if (IsAutoPlay)
                GetCharacter(member.handle)?.RunAi();
            else
                GetCharacter(member.handle)?.StopAi();
        ShowHud(BattleUIEventType.AutoModeUpdate, mode == AutoMode.On);
    }

    public void SetBattleSpeed(SpeedMode mode)
    {
        speedMode = mode;
        ResetBattleSpeed();
    }

    public void ResetBattleSpeed() => TimeManager.TimeScale = speedMode switch { SpeedMode.Stop => 0, SpeedMode.Double => 2, _ => 1 };

    /// <param name="forceDestroy">Breaks a running battle off: it can be taken up again.</param>
    public void BattleDestroy(bool forceDestroy)
    {
        if (!forceDestroy && IsStored)
            DTBattleBackup.Delete();
        if (characterManager is null)
            return;
        StopChainWait();
        data.backupAutoMode = autoMode;
        battleSceneController.Clean();
        InputPlayerHandle = default;
        TargetHandle = default;
        IsBattle = false;
    }
}
