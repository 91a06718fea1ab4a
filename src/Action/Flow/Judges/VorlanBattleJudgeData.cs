using static Qov.BattleManager;

namespace Qov;

public enum VorlanJudgeState { InJudge, Success, Failure }

/// <summary>What ends an area of a quest, one way or the other.</summary>
/// <param name="endJudgeState">How it ends then.</param>
public abstract class VorlanBattleJudgeData(VorlanBattleJudgeData.JudgeAffectType judgeAffectType, VorlanJudgeState endJudgeState)
    : BaseBattleJudgeData<VorlanJudgeState>
{
    /// <summary>How long it is asked.</summary>
    public enum JudgeAffectType { Stage, Area }

    bool isFiredCheckAllDeadEvent;

    public JudgeAffectType judgeAffectType { get; } = judgeAffectType;

    protected void End(JudgeReason reason) => Decide(endJudgeState, reason);

    /// <summary>Tells once that one side has fallen. Its last ones may still be on their way to the ground.</summary>
    protected void TellAllDead(bool areAllDead)
    {
        if (isFiredCheckAllDeadEvent || !areAllDead)
            return;
        isFiredCheckAllDeadEvent = true;
        BattleManager.Instance.PushEvent(BattleEventType.AreaAllEnemyDead);
    }
}

/// <summary>So many seconds are given: to win in, or to hold out.</summary>
/// <param name="continueTimeRecover">A continue gives all of them again.</param>
public sealed class VorlanBattleJudgeTimeCheck(VorlanBattleJudgeData.JudgeAffectType affectType, int limitSec, VorlanJudgeState endState,
    bool continueTimeRecover) : VorlanBattleJudgeData(affectType, endState)
{
    protected override BattleClock Clock { get; } = new(limitSec);

    public float RestSec { get => Clock.RestSec; set => Clock.RestSec = value; }
    public int GetRestTimeSecond() => (int)Clock.RestSec;

    public override void Continue()
    {
        base.Continue();
        Clock.Start();
        if (continueTimeRecover)
            BackToSaveTime();
    }

    public override VorlanJudgeState Update()
    {
        if (state == JudgementState.Run && Clock.Count())
            End(JudgeReason.TimeUp);
        return judgeState;
    }

    public override void BackToSaveTime() => Clock.RestSec = Clock.LimitSec;
}

/// <summary>All of them are out of the fight.</summary>
public sealed class VorlanBattleJudgeDeadCharacter(VorlanBattleJudgeData.JudgeAffectType affectType, VorlanJudgeState endState,
    IEnumerable<ObjectHandle> checkTargetObjList) : VorlanBattleJudgeData(affectType, endState)
{
    readonly List<ObjectHandle> checkTargetObjList = [.. checkTargetObjList];

    public override VorlanJudgeState Update()
    {
        if (state != JudgementState.Run)
            return judgeState;
        bool areRetired = true, areDead = true;
        foreach (var handle in checkTargetObjList)
        {
            var fighter = GameObjectManager.Instance.GetObject(handle, GameObjectManager.ObjectType.Normal);
            var status = fighter?.Status;
            bool isAway = fighter is { Object.Active: false }; // who fell and left the field never comes to the end of his fall
            areRetired &= status is null || status.IsRetired() || status.IsDead() && isAway;
            areDead &= status?.IsDead() != false;
        }
        if (areRetired)
            End(JudgeReason.DeadChara);
        TellAllDead(areDead);
        return judgeState;
    }
}

/// <summary>A wave is over, or all of them.</summary>
public sealed class VorlanBattleJudgeCheckSpawn(VorlanBattleJudgeData.JudgeAffectType affectType, int checkWaveId,
    VorlanJudgeState endState)
    : VorlanBattleJudgeData(affectType, endState)
{
    public override VorlanJudgeState Update()
    {
        if (state != JudgementState.Run)
            return judgeState;
        if (GameObjectSpawnManager.Instance.IsSpawnEnd(checkWaveId))
            End(JudgeReason.KillAll);
        TellAllDead(GameObjectSpawnManager.Instance.IsSpawnAllDead(checkWaveId));
        return judgeState;
    }
}
