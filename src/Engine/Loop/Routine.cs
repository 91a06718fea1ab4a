namespace Qov.Engine;

/// <summary>
/// Work that spans frames, written as an iterator: <c>Start(Open())</c>. It yields null (a frame), a <see cref="Wait"/>,
/// another iterator (runs it to its end), a routine or any <see cref="IOperation"/>.
/// </summary>
public readonly record struct Routine : IOperation
{
    readonly Course? course;
    readonly int use;

    internal Routine(Course course, int use) => (this.course, this.use) = (course, use);

    /// <summary>The name of the method that it was written in; none once it has ended.</summary>
    public string Name => Running?.Name ?? "";

    /// <summary>True once it ran to its end or was stopped.</summary>
    public bool IsDone => Running is null;

    /// <summary>To wait for it in a fight: <c>yield return routine.End</c> takes no memory, <c>yield return routine</c> does.</summary>
    public IOperation End => Running is { } course ? course : Wait.Nothing;

    Course? Running => course is { IsDone: false } && course.Use == use ? course : null;

    /// <summary>Ends it here; the <c>finally</c> blocks that it stands in run, inner ones first.</summary>
    public void Stop() => Running?.Stop();

    internal void Resume() => Running?.Resume();

    public override string ToString() => $"routine {Name}";
}
