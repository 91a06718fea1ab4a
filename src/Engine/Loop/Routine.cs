using System.Collections;

namespace Qov.Engine;

/// <summary>
/// Work that spans frames, written as an iterator: <c>Start(Open())</c>. It yields null (a frame), a <see cref="Wait"/>,
/// another iterator (runs it to its end), a routine or any <see cref="IOperation"/>.
/// </summary>
public sealed class Routine : IOperation
{
    const int MostStepsInOneFrame = 10_000;
    const double LongWait = 10;

    readonly Stack<IEnumerator> stack = new(2);
    readonly Type method;
    List<Routine>? waiters;
    IOperation? wait;
    long wakeFrame;
    double waitingSince;
    bool running, stopping, told;

    internal Routine(Component host, IEnumerator steps)
    {
        Host = host;
        method = steps.GetType();
        stack.Push(steps);
    }

    public Component Host { get; }

    /// <summary>The name of the method that it was written in.</summary>
    public string Name => NameOf(method);

    /// <summary>True once it ran to its end or was stopped.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Ends it here; the <c>finally</c> blocks that it stands in run, inner ones first.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        stopping = true;
        if (!running)
            End(resumeWaiters: false);
    }

    internal void Resume()
    {
        if (IsDone || running)
            return;
        if (wait is not null)
        {
            if (!IsOver(wait))
                return;
            wait = null;
        }
        else if (Clock.Frame < wakeFrame)
            return;
        Run();
    }

    internal void Run()
    {
        running = true;
        for (int step = 0; !stopping && stack.Count > 0; step++)
        {
            if (step == MostStepsInOneFrame)
            {
                Log.Error($"{Where}: runs without ever waiting");
                wakeFrame = Clock.Frame + 1;
                break;
            }
            var top = stack.Peek();
            bool more;
            try
            {
                more = top.MoveNext();
            }
            catch (Exception error)
            {
                Log.Error(Where, error);
                stopping = true;
                break;
            }
            if (!more)
            {
                stack.Pop();
                (top as IDisposable)?.Dispose();
            }
            else if (!stopping && !GoOn(top.Current))
                break;
        }
        running = false;
        if (stopping || stack.Count == 0)
            End(resumeWaiters: !stopping);
    }

    /// <summary>Takes what the iterator yielded; true when there is nothing to wait for.</summary>
    bool GoOn(object? yielded)
    {
        switch (yielded)
        {
            case null:
                wakeFrame = Clock.Frame + 1;
                return false;
            case IEnumerator nested:
                stack.Push(nested);
                return true;
            case IOperation operation:
                (operation as Wait)?.Begin();
                if (IsOver(operation))
                    return true;
                wait = operation;
                waitingSince = Clock.RealTime;
                told = false;
                if (operation is Routine other)
                    (other.waiters ??= []).Add(this);
                return false;
            default:
                Log.Error($"{Where}: can't wait for a {yielded.GetType().Name}");
                wakeFrame = Clock.Frame + 1;
                return false;
        }
    }

    bool IsOver(IOperation operation)
    {
        try
        {
            if (operation.IsDone)
                return true;
        }
        catch (Exception error)
        {
            Log.Error($"{Where}, waiting for {operation}", error);
            stopping = true;
            if (!running)
                End(resumeWaiters: false);
            return false;
        }
        if (!told && wait is not null && Clock.RealTime - waitingSince >= LongWait && !IsForPlayer(operation))
        {
            told = true;
            Log.Warning($"{Where} has waited {LongWait} s for {operation}");
        }
        return false;
    }

    static bool IsForPlayer(IOperation? operation) =>
        operation is Wait { IsForPlayer: true } || (operation is Routine routine && IsForPlayer(routine.wait));

    void End(bool resumeWaiters)
    {
        IsDone = true;
        wait = null;
        while (stack.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Error(Where, error);
            }
        }
        if (!resumeWaiters || waiters is null)
            return; // those who waited for a stopped routine go on with the next round
        foreach (var waiter in waiters)
            waiter.Resume();
    }

    public override string ToString() => $"routine {Name}";

    string Where => $"{Host.Path}, routine {Name}";

    static string NameOf(Type method)
    {
        string name = method.Name; // <Open>d__7
        int end = name.IndexOf('>');
        return end > 1 ? name[1..end] : name;
    }
}
