/*
 * Runs one routine made of iterators across frames, with nested iterators on a stack whose top is
 * the one that moves. Begin only lays down the first iterator; Run moves it until GoOn finds
 * something to wait for, and a later Resume asks IsOver before it lets Run go on. End closes the
 * routine, whether its steps ran out, one of them threw or Stop was called. Free then raises Use
 * for the next Begin, and relies on End having emptied the stack.
 */
using System.Collections;

namespace Qov.Engine;

/// <summary>
/// What stands behind a <see cref="Routine"/>. Once it has ended it serves another one: all that belongs to one use is its
/// <see cref="State"/>, which is replaced whole, and whoever still holds the routine that has ended sees by <see cref="Use"/> that it has.
/// </summary>
sealed class Course : IOperation
{
    const int MostStepsInOneFrame = 10_000;
    const double LongWait = 10;

    struct State
    {
        public Component Host;
        public Type Method;
        public IOperation? Wait;
        public int UseOfWait;
        public double EndOfWait, WaitingSince;
        /// <summary>
        /// Counts only while Wait is null: a null yielded in frame 42 sets 43, and Resume returns
        /// until then.
        /// </summary>
        public long WakeFrame;
        public bool IsRunning, IsStopping, IsTold, IsDone;
    }

    readonly Stack<IEnumerator> stack = new(4);
    readonly List<Routine> waiters = new(1);
    State now = new() { IsDone = true };

    public int Use { get; private set; }
    public Component Host => now.Host;
    public string Name => NameOf(now.Method);
    public bool IsDone => now.IsDone;

    public Routine Begin(Component host, IEnumerator steps)
    {
        now = new() { Host = host, Method = (steps as Given)?.Method ?? steps.GetType() };
        stack.Push(steps);
        return new(this, Use);
    }

    /// <summary>It has ended, and may begin again for somebody else.</summary>
    public void Free()
    {
        Use++;
        now = new() { IsDone = true };
        waiters.Clear();
    }

    public void Stop()
    {
        if (now.IsDone)
            return;
        // A routine may stop itself from within its own step. Its iterators are in use then, so
        // only the flag is set, and Run calls End once MoveNext has returned.
        now.IsStopping = true;
        if (!now.IsRunning)
            End(resumeWaiters: false);
    }

    public void Resume()
    {
        if (now.IsDone || now.IsRunning)
            return;
        if (now.Wait is { } wait)
        {
            if (!IsOver(wait))
                return;
            now.Wait = null;
        }
        else if (Clock.Frame < now.WakeFrame)
            return;
        Run();
    }

    public void Run()
    {
        now.IsRunning = true;
        for (int step = 0; !now.IsStopping && stack.Count > 0; step++)
        {
            if (step == MostStepsInOneFrame)
            {
                // Iterators that yield only finished operations or further iterators would hold
                // this frame forever. The stack stays as it is, so the routine goes on from the
                // same place in the next frame.
                Log.Error($"{Where}: runs without ever waiting");
                now.WakeFrame = Clock.Frame + 1;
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
                now.IsStopping = true;
                break;
            }
            if (!more)
            {
                // The iterator below goes on in the next round of the loop, still in this frame.
                stack.Pop();
                (top as IDisposable)?.Dispose();
            }
            else if (!now.IsStopping && !GoOn(top.Current))
                break;
        }
        now.IsRunning = false;
        if (now.IsStopping || stack.Count == 0)
            End(resumeWaiters: !now.IsStopping);
    }

    /// <summary>Takes what the iterator yielded; true when there is nothing to wait for.</summary>
    bool GoOn(object? yielded)
    {
        switch (yielded)
        {
            case null:
                now.WakeFrame = Clock.Frame + 1;
                return false;
            case IEnumerator nested:
                stack.Push(nested);
                return true;
            case Routine routine:
                return GoOn(routine.End);
            case IOperation operation:
                now.EndOfWait = (operation as Wait)?.End ?? 0;
                now.UseOfWait = (operation as Course)?.Use ?? 0;
                // What is already over costs no frame: Run moves the iterator on at once.
                if (IsOver(operation))
                    return true;
                now.Wait = operation;
                now.WaitingSince = Clock.RealTime;
                now.IsTold = false;
                (operation as Course)?.waiters.Add(new(this, Use));
                return false;
            default:
                Log.Error($"{Where}: can't wait for a {yielded.GetType().Name}");
                now.WakeFrame = Clock.Frame + 1;
                return false;
        }
    }

    bool IsOver(IOperation operation)
    {
        try
        {
            // A course is reused, so its IsDone may already speak of another routine. If the wait
            // began at Use 3 and Free has made it 4, the wait is over although the course runs
            // again.
            bool isOver = operation switch
            {
                Course other => other.IsDone || other.Use != now.UseOfWait,
                Wait wait => wait.IsOver(now.EndOfWait),
                _ => operation.IsDone,
            };
            if (isOver)
                return true;
        }
        catch (Exception error)
        {
            Log.Error($"{Where}, waiting for {operation}", error);
            // Within Run the flag is enough, as the false returned here leads through GoOn to End.
            // Called from Resume, it has to end the routine itself.
            now.IsStopping = true;
            if (!now.IsRunning)
                End(resumeWaiters: false);
            return false;
        }
        // Wait is still null when GoOn asks, so that first look can't warn by the WaitingSince of
        // an earlier wait.
        if (!now.IsTold && now.Wait is not null && Clock.RealTime - now.WaitingSince >= LongWait && !IsForPlayer(operation))
        {
            now.IsTold = true;
            Log.Warning($"{Where} has waited {LongWait} s for {operation}");
        }
        return false;
    }

    /// <summary>
    /// Follows the chain of waits: a routine waiting for another that waits for the player brings
    /// no warning either.
    /// </summary>
    static bool IsForPlayer(IOperation? operation) =>
        operation is Wait { IsForPlayer: true } || (operation is Course other && IsForPlayer(other.now.Wait));

    void End(bool resumeWaiters)
    {
        // Set before disposing, because finally blocks of the iterators run there, innermost
        // first, and a Stop or Resume from them must return at once.
        now.IsDone = true;
        now.Wait = null;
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
        if (!resumeWaiters)
            return; // those who waited for a stopped routine go on with the next round
        foreach (var waiter in waiters)
            waiter.Resume();
    }

    public override string ToString() => $"routine {Name}";

    string Where => $"{Host.Path}, routine {Name}";

    static string NameOf(Type method)
    {
        string name = method.Name; // <Open>d__7
        // For the name above, end is 5 and the result is "Open". With nothing between the brackets
        // end is 1, without a bracket -1, and the name stays whole.
        int end = name.IndexOf('>');
        return end > 1 ? name[1..end] : name;
    }
}
