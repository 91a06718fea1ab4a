namespace Qov.dtbattle;

/// <summary>The numbers of a plain event. What they mean belongs to the event.</summary>
public readonly record struct EventMessageData(long longValue = 0, long longValue2 = 0, long longValue3 = 0, long longValue4 = 0,
    double doubleValue = 0, double doubleValue2 = 0);

/// <summary>An event that takes its time: who receives it says on the record itself when it is done.</summary>
public abstract class CustomEventMessageData
{
    public bool IsEventComplete { get; set; }
}

/// <summary>A command to the battle manager.</summary>
public sealed class BattlePlayCommand : CustomEventMessageData;
