namespace Qov;

/// <summary>It has stopped time, or the other one of its pair has.</summary>
public sealed partial class FsmEventIsTimeStopUsing() : Condition("TimeStopUsing")
{
    /// <summary>Only if others can break free.</summary>
    [Authored] public bool checkOnlyReversableTimeStop;

    protected override bool Holds => Fighter?.HasStoppedTime(checkOnlyReversableTimeStop) == true;
}
