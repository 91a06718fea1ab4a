using static Qov.BattleManager;

namespace Qov;

public enum VSJudgeState
{
    InJudge,

    /// <summary>Somebody fell, and the next ones step in.</summary>
    Next,
    Success, Failure, Retired,
}

/// <summary>Whether a round between two teams is over, and with it their match.</summary>
public sealed class VSBattleJudgeManager : BaseBattleJudge<BaseBattleJudgeData<VSJudgeState>, VSJudgeState>
{
    public void AddJudgementData(BaseBattleJudgeData<VSJudgeState> judge)
    {
        if (State == JudgementState.Stop)
            Conditions.Add(judge);
    }

    /// <summary>Seconds since the match began.</summary>
    public double GetElapsedTime() => Conditions.OfType<VSBattleTimeCheckJudgeData>().FirstOrDefault()?.GetElapsedTime() ?? 0;
}

/// <summary>A match that lasts too long nobody has won. The clock runs on from round to round.</summary>
public sealed class VSBattleTimeCheckJudgeData(int limitTimeSec) : BaseBattleJudgeData<VSJudgeState>
{
    protected override BattleClock Clock { get; } = new(limitTimeSec);

    public double GetElapsedTime() => Clock.LimitSec - Clock.RestSec;

    public override VSJudgeState Update()
    {
        if (state == JudgementState.Run && Clock.Count())
            Decide(VSJudgeState.Retired, JudgeReason.TimeUp);
        VSBattleManager.Instance.restLimitTimeSec = Clock.RestSec;
        return judgeState;
    }

    public override void BackToSaveTime() => Clock.RestSec = Clock.LimitSec;
}

/// <summary>Two fight until one falls. Whoever has been called in doesn't count. If both teams are down, the player's has lost.</summary>
public sealed class VSBattleTournamentJudgeData(TeamController myTeamController, TeamController enemyTeamController)
    : BaseBattleJudgeData<VSJudgeState>
{
    bool hasFallen;

    public override void Start()
    {
        base.Start();
        hasFallen = false;
        judgeState = VSJudgeState.InJudge;
    }

    /// <summary>Decides in the frame after the fall: somebody else may fall in the same one.</summary>
    public override VSJudgeState Update()
    {
        if (state != JudgementState.Run)
            return judgeState;
        if (hasFallen)
            Decide(Outcome(), JudgeReason.DeadChara);
        else if (IsFallen(myTeamController) || IsFallen(enemyTeamController))
        {
            hasFallen = true;
            BattleManager.Instance.PushEvent(BattleEventType.AreaAllEnemyDead);
        }
        return judgeState;
    }

    VSJudgeState Outcome()
    {
        if (myTeamController.GetAliveTeamMemberNum(forceUpdate: true) == 0)
            return VSJudgeState.Failure;
        return enemyTeamController.GetAliveTeamMemberNum(forceUpdate: true) == 0 ? VSJudgeState.Success : VSJudgeState.Next;
    }

    public static bool IsFallen(TeamController team) => team.GetControllerCharacter() is not { Status: { } status }
        || status.IsDead() && team.GetControllerTeamUnitInfo()?.memberType == TeamUnitInfo.MemberType.Team;
}
