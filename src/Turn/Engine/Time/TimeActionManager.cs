/*
 * Keeps the flags that tell how time runs at the moment. The TimeStop flag only mirrors the stop
 * manager's list, so Update has to follow each change there.
 */
namespace Qov.dtbattle;

[Flags]
public enum TimeActionType { TimeStop = 1, TimeReturn = 2, TimeSkip = 4 }

/// <summary>Tells everybody whether time runs as usual.</summary>
public sealed class TimeActionManager(BattleManager battle)
{
    TimeActionType currentTimeActionType;

    /// <summary>
    /// One matching flag is enough when several are asked for.
    /// </summary>
    public bool IsTimeAction(TimeActionType types) => (currentTimeActionType & types) != 0;
    public void SetActionTypes(TimeActionType types) => currentTimeActionType |= types;
    public void ClearActionTypes(TimeActionType types) => currentTimeActionType &= ~types;

    /// <summary>Called after every start and end of a time stop.</summary>
    public void Update()
    {
        if (battle.timeStopManager.TimeStopRunning)
            SetActionTypes(TimeActionType.TimeStop);
        else
            ClearActionTypes(TimeActionType.TimeStop);
    }

    public void ResetOnUpdate() => ClearActionTypes(TimeActionType.TimeReturn);

    public void Reset()
    {
        // Ending comes before Init, because Init empties the list and DirectEndTimeStop does
        // nothing on an empty one.
        battle.timeStopManager.DirectEndTimeStop(false);
        battle.timeStopManager.Init();
        battle.timeSkipManager.DirectEndTimeSkip(false);
        battle.timeSkipManager.Init();
    }
}
