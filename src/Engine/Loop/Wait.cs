using System.Runtime.CompilerServices;

namespace Qov.Engine;

/// <summary>Anything that ends some time: a routine can wait for it with <c>yield return</c>.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>
/// What a routine waits for: <c>yield return Wait.Until(() => door.IsOpen);</c>. A plain <c>yield return null</c> waits one frame.
/// It never changes: one that is kept in a field serves any number of routines, also at once.
/// </summary>
public abstract class Wait : IOperation
{
    internal static readonly Wait Nothing = Frames(0);

    /// <summary>Without a routine nobody knows since when: then no time is waited for.</summary>
    public virtual bool IsDone => true;

    /// <summary>When it would end if it began now.</summary>
    internal virtual double End => 0;

    internal virtual bool IsOver(double end) => IsDone;

    /// <summary>It may last as long as the player likes: the log doesn't call it a long wait.</summary>
    public virtual bool IsForPlayer => false;

    /// <summary>Seconds of game time, which stands still in a pause.</summary>
    public static Wait Seconds(double seconds) => new ForTime(seconds, real: false);

    /// <summary>Seconds that also pass in a pause.</summary>
    public static Wait RealSeconds(double seconds) => new ForTime(seconds, real: true);

    public static Wait Frames(int count) => new ForFrames(count);

    public static Wait Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        new ForCondition(condition, true, what);

    public static Wait While(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        new ForCondition(condition, false, what);

    /// <summary>Until the player has done something, or watched it to its end.</summary>
    public static Wait ForPlayer(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        new ForCondition(condition, true, what, forPlayer: true);

    sealed class ForTime(double seconds, bool real) : Wait
    {
        double Now => real ? Clock.RealTime : Clock.Time;
        internal override double End => Now + seconds;
        internal override bool IsOver(double end) => Now >= end - 1e-9;
        public override string ToString() => $"{seconds} s{(real ? " of real time" : "")}";
    }

    sealed class ForFrames(int count) : Wait
    {
        internal override double End => Clock.Frame + count;
        internal override bool IsOver(double end) => Clock.Frame >= end;
        public override string ToString() => $"{count} frames";
    }

    sealed class ForCondition(Func<bool> condition, bool wanted, string what, bool forPlayer = false) : Wait
    {
        public override bool IsForPlayer => forPlayer;
        public override bool IsDone => condition() == wanted;
        public override string ToString() => (wanted ? "" : "the end of ") + what;
    }
}
