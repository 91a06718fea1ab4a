namespace Qov;

/// <summary>Stops time for all others, or lets it go on.</summary>
public sealed partial class DoSetTimeStop : InstantAction
{
    public enum Status { Begin, End, BeginNoEffect }

    [Authored] public Status status = Status.Begin;

    /// <summary>Seconds.</summary>
    [Authored] public float stopTime = 0;

    /// <summary>Nobody can break free.</summary>
    [Authored] public bool cannotReverse;

    /// <summary>The stronger the skill, the longer.</summary>
    [Authored] public bool configBySkillLevel;

    protected override void Enter(CharacterObject character)
    {
        var stops = BattleManager.Instance.timeStopManager;
        if (status == Status.End)
            stops.TryEndTimeStop(character);
        else
            stops.TryBeginTimeStop(character, SecondsFor(character), cannotReverse, status == Status.Begin);
    }

    float SecondsFor(CharacterObject character)
    {
        if (!configBySkillLevel)
            return stopTime;
        float seconds = stopTime;
        if (character.GetCurrentActionSkillSlot(out var slot))
            seconds *= (character.Status?.GetSkillOffensePowerRate(slot) ?? 100) * 0.01f;
        return seconds + (character.FamiliarGauge is { } gauge
            ? CharacteristicSkillParameter.GetFamiliarGaugeStepParameter(gauge.CurrentGauge)?.timeStopSecBonus ?? 0 : 0);
    }
}

/// <summary>Takes the battle back to where it was stored.</summary>
public sealed partial class DoBackBattleTime : GameAction
{
    [Authored] public BattleBackToSaveTimeType type = BattleBackToSaveTimeType.None;

    protected override void Enter(CharacterObject character) => character.BackBattleTime(type);
}

/// <summary>From there on it goes on as ever.</summary>
public sealed partial class DoBackBattleTimeEnd : GameAction
{
}
