using static Qov.BattleManager;

namespace Qov;

/// <summary>The time that a battle has. It stands while somebody has stopped time, and once all enemies have fallen.</summary>
public sealed class BattleClock
{
    bool isHeld;

    public BattleClock(float limitSec)
    {
        LimitSec = limitSec;
        RestSec = limitSec;
    }

    public float LimitSec { get; }

    /// <summary>All hear of it when it changes.</summary>
    public float RestSec
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, LimitSec);
            BattleManager.Instance.PushEvent(BattleEventType.ChangeBattleRestTime, null, field);
        }
    }

    public void Start()
    {
        isHeld = false;
        BattleManager.Instance.RemoveBattleEvent(OnBattleEvent); // it may run already
        BattleManager.Instance.RegistBattleEvent(OnBattleEvent);
    }

    public void Stop() => BattleManager.Instance.RemoveBattleEvent(OnBattleEvent);

    /// <summary>Counts this frame. True when nothing is left.</summary>
    public bool Count()
    {
        if (isHeld || BattleManager.Instance.timeStopManager.TimeStopRunning)
            return false;
        RestSec -= TimeManager.DeltaTime;
        return RestSec <= 0;
    }

    void OnBattleEvent(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2) =>
        isHeld |= eventType == BattleEventType.AreaAllEnemyDead;
}
