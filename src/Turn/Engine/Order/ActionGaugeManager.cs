using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>
/// Who acts next. Time runs in units of its own, everybody's gauge fills by his speed, and the first to reach 100 acts; what he
/// does costs him a wait. Forecasts run the same steps on a copy.
/// </summary>
public sealed class ActionGaugeManager
{
    const double Full = 100, TimeScale = 10000, FastStrike = 101;

    internal BattleManager battle = null!;

    /// <summary>On it forecasts try out what comes.</summary>
    readonly ActionGaugeDictionary forecast = new();

    public ActionGaugeDictionary actionGaugeInfoList { get; set; } = new();

    /// <summary>How many turns of this area have ended.</summary>
    [JsonPropertyName("_currentTurn")]
    public int CurrentTurn { get; set; }

    public void RegistGaugeMember(ObjectHandle charaHandle, bool fastStrike)
    {
        actionGaugeInfoList.Add(charaHandle);
        forecast.Expect(actionGaugeInfoList.Count);
        InitGaugeValue(charaHandle, fastStrike);
    }

    public void UnRegistGaugeMember(ObjectHandle charaHandle) => actionGaugeInfoList.Remove(charaHandle.Id);

    public void InitGaugeValue(ObjectHandle handle, bool fastStrike) =>
        SetGaugeValue(handle, fastStrike ? FastStrike : 50 + battle.GetRandomInteger(0, 200) / 100.0);

    public void SetGaugeValue(ObjectHandle handle, double setGaugeValue) =>
        GetGaugeInfo(handle, actionGaugeInfoList)?.currentActionGauge = setGaugeValue;
    public double GetGaugeValue(ObjectHandle handle) => GetGaugeInfo(handle, actionGaugeInfoList)?.currentActionGauge ?? 0;
    public bool HasGauge(ObjectHandle handle) => actionGaugeInfoList.ContainsKey(handle.Id);

    public static ActionGaugeInfo? GetGaugeInfo(ObjectHandle handle, ActionGaugeDictionary? list) =>
        list is not null && list.TryGetValue(handle.Id, out var info) ? info : null;

    /// <summary>Lets time pass until somebody is ready; an invalid handle when nobody ever will be.</summary>
    public ObjectHandle NextReadyTurn()
    {
        if (GetNextActionGauge(actionGaugeInfoList, out double time) is not { } next)
            return default;
        UpdateActionGauge(actionGaugeInfoList, next, 0, time);
        next.turnDecideMark = true;
        return next.charaHandle;
    }

    /// <summary>Ends a turn.</summary>
    public void NextTurn(ObjectHandle currentActionCharaHandle, int useSkillWait, bool processActionGauge)
    {
        if (!processActionGauge || UpdateActionGauge(currentActionCharaHandle, useSkillWait, actionGaugeInfoList))
            CurrentTurn++;
    }

    public ObjectHandle ExpectNextTurn() => GetNextActionGauge(actionGaugeInfoList, out _)?.charaHandle ?? default;

    /// <summary>Who would act after this turn if it cost that much.</summary>
    public ObjectHandle ExpectAfterNextTurn(ObjectHandle currentActionCharaHandle, int useSkillWait)
    {
        var copy = Forecast();
        UpdateActionGauge(currentActionCharaHandle, useSkillWait, copy);
        return GetNextActionGauge(copy, out _)?.charaHandle ?? default;
    }

    /// <summary>The one who needs the least time, or whose turn is decided already.</summary>
    public ActionGaugeInfo? GetNextActionGauge(ActionGaugeDictionary list, out double moveBattleTime)
    {
        ActionGaugeInfo? next = null;
        moveBattleTime = double.MaxValue;
        foreach (var info in list.valueList)
        {
            if (SpeedOf(info) is not { } speed)
                continue;
            double time = GetNextBattleTime(info, speed);
            if (time < moveBattleTime || info.turnDecideMark)
            {
                next = info;
                moveBattleTime = time;
            }
        }
        return next;
    }

    public bool UpdateActionGauge(ObjectHandle currentActionCharaHandle, int useSkillWait, ActionGaugeDictionary list)
    {
        if (GetGaugeInfo(currentActionCharaHandle, list) is not { } info)
            return false;
        // Who can't fill his gauge any more makes nobody wait for him.
        int speed = battle.GetCharacter(currentActionCharaHandle)?.CharacterSpeed ?? 0;
        return UpdateActionGauge(list, info, useSkillWait, speed == 0 ? 0 : GetNextBattleTime(info, speed));
    }

    public bool UpdateActionGauge(ActionGaugeDictionary list, ActionGaugeInfo? nextActionGaugeInfo, int useSkillWait, double moveBattleTime)
    {
        if (nextActionGaugeInfo is null)
            return false;
        double time = Math.Max(0, moveBattleTime);
        foreach (var info in list.valueList)
        {
            if (info.charaHandle == nextActionGaugeInfo.charaHandle)
            {
                info.turnDecideMark = false;
                info.currentActionGauge -= useSkillWait;
            }
            if (SpeedOf(info) is { } speed)
                info.currentActionGauge += time / TimeScale * speed;
        }
        return true;
    }

    public static double GetNextBattleTime(ActionGaugeInfo actionGaugeInfo, int charaSpeed) =>
        charaSpeed == 0 ? double.MaxValue : (Full - actionGaugeInfo.currentActionGauge) * TimeScale / charaSpeed;

    /// <summary>The speed of one who takes part in the race: alive, in front, and not held by a time action.</summary>
    int? SpeedOf(ActionGaugeInfo info) =>
        battle.teamManager.GetTeamCharacterInfo(info.charaHandle) is { IsFront: true }
            && battle.GetCharacter(info.charaHandle) is { IsDead: false, CharacterSpeed: >= 1 and var speed } character
        && (!battle.timeStopManager.TimeStopTrunRunning || battle.timeStopManager.IsMoveTimeStopCharacter(character.Handle))
        && !battle.timeActionManager.IsTimeAction(TimeActionType.TimeReturn) ? speed : null;

    /// <summary>A copy to try out what comes. The next forecast takes its place.</summary>
    public ActionGaugeDictionary Forecast()
    {
        forecast.CopyFrom(actionGaugeInfoList);
        return forecast;
    }

    /// <summary>As the other one is now.</summary>
    public void CopyFrom(ActionGaugeManager other)
    {
        CurrentTurn = other.CurrentTurn;
        actionGaugeInfoList.CopyFrom(other.actionGaugeInfoList);
    }

    /// <summary>Who comes in for another takes over his turn.</summary>
    public void SwapActionGaugeInfo(ObjectHandle charaHandle1, ObjectHandle charaHandle2)
    {
        if (GetGaugeInfo(charaHandle1, actionGaugeInfoList) is not { } one
            || GetGaugeInfo(charaHandle2, actionGaugeInfoList) is not { } two)
            return;
        (one.currentActionGauge, two.currentActionGauge) = (two.currentActionGauge, one.currentActionGauge);
        (one.turnDecideMark, two.turnDecideMark) = (two.turnDecideMark, one.turnDecideMark);
    }

    public void Load(ActionGaugeManager srcData, Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        CurrentTurn = srcData.CurrentTurn;
        actionGaugeInfoList.Empty();
        foreach (var info in srcData.actionGaugeInfoList.valueList)
        {
            var handle = changeObjHandleFunc(info.charaHandle);
            RegistGaugeMember(handle, false);
            SetGaugeValue(handle, info.currentActionGauge);
        }
    }

    public void UpdateObjHandle(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        var infos = actionGaugeInfoList.valueList.ToList();
        actionGaugeInfoList.Clear();
        foreach (var info in infos)
        {
            info.charaHandle = changeObjHandleFunc(info.charaHandle);
            actionGaugeInfoList.Add(info.charaHandle.Id, info);
        }
    }

    public void ReadyNextArea() => CurrentTurn = 0;
}
