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
}

/// <summary>Takes the battle back to where it was stored.</summary>
public sealed partial class DoBackBattleTime : GameAction
{
    [Authored] public BattleBackToSaveTimeType type = BattleBackToSaveTimeType.None;
}

/// <summary>From there on it goes on as ever.</summary>
public sealed partial class DoBackBattleTimeEnd : GameAction;
