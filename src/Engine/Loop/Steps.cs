using System.Collections;

namespace Qov.Engine;

/// <summary>All that are kept, so that none keeps more than its own.</summary>
public static class Steps
{
    internal interface IKept
    {
        void LetGo();
    }

    static readonly List<WeakReference<IKept>> all = [];

    internal static void Add(IKept steps)
    {
        lock (all)
            all.Add(new(steps));
    }

    /// <summary>
    /// What ran still refers to those whom it was about, until it begins again. Call it when a screen or fight has gone: they go with it.
    /// </summary>
    public static void LetGo()
    {
        lock (all)
            all.RemoveAll(static item =>
            {
                if (!item.TryGetTarget(out var steps))
                    return true;
                steps.LetGo();
                return false;
            });
    }
}

/// <summary>
/// What a routine is written in that is given something, kept so that it takes no memory when it begins again: see docs/engine.md.
/// Several may run at once. One that has ended serves the next.
/// </summary>
public sealed class Steps<T> : Steps.IKept
{
    readonly Func<Given<T>, IEnumerable> write;
    readonly Stack<Given<T>> free = new(4);
    readonly int thread = Environment.CurrentManagedThreadId;

    /// <param name="atOnce">So many are ready from the start.</param>
    public Steps(Func<Given<T>, IEnumerable> write, int atOnce = 1)
    {
        this.write = write;
        for (int i = 0; i < atOnce; i++)
            free.Push(new(this, write));
        Steps.Add(this);
    }

    /// <summary>Run it once, as any iterator; who runs it by hand disposes of it.</summary>
    public IEnumerator With(T value)
    {
        var given = IsHome && free.TryPop(out var used) ? used : new(this, write);
        given.Begin(value);
        return given;
    }

    /// <summary>Battles are also reckoned beside the game: those share nothing with it.</summary>
    bool IsHome => Environment.CurrentManagedThreadId == thread;

    void Steps.IKept.LetGo()
    {
        if (!IsHome)
            return;
        foreach (var given in free)
            given.Write(write);
    }

    internal void Free(Given<T> given)
    {
        if (IsHome)
            free.Push(given);
    }
}

public abstract class Given
{
    /// <summary>What it was written in, as a routine's name tells it.</summary>
    internal abstract Type Method { get; }
}

/// <summary>One run of <see cref="Steps{T}"/>, and what it was given.</summary>
public sealed class Given<T> : Given, IEnumerator, IDisposable
{
    readonly Steps<T> owner;
    IEnumerable written;
    IEnumerator? steps;

    internal Given(Steps<T> owner, Func<Given<T>, IEnumerable> write)
    {
        this.owner = owner;
        written = write(this);
    }

    internal void Write(Func<Given<T>, IEnumerable> write) => written = write(this);

    /// <summary>Take it out before the first <c>yield</c>, or read it here: it is gone when the steps end.</summary>
    public T Value { get; private set; } = default!;

    internal override Type Method => written.GetType();

    public object? Current => steps?.Current;

    internal void Begin(T value)
    {
        Value = value;
        steps = written.GetEnumerator(); // the same object again: the compiler's iterators begin anew once they are disposed of
    }

    public bool MoveNext() => steps?.MoveNext() == true;

    public void Reset() => throw new NotSupportedException();

    public void Dispose()
    {
        if (steps is not { } ended)
            return;
        steps = null;
        try
        {
            (ended as IDisposable)?.Dispose();
        }
        finally
        {
            Value = default!;
            owner.Free(this);
        }
    }
}
