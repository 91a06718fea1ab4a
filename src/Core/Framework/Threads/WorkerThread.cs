namespace GwSystem.GwThread;

public enum ExecuteType
{
    /// <summary>Runs the work once for each wake-up.</summary>
    RequestWait,

    /// <summary>Runs the work at a fixed interval, sooner when woken.</summary>
    RegularySleep,
}

/// <summary>
/// A thread that runs one piece of work whenever its owner wakes it, or at an interval. A wake-up that comes while the work
/// runs is remembered: the work runs once more. Results go through the owner's own fields, under its own lock.
/// </summary>
public sealed class WorkerThread
{
    readonly Thread thread;
    readonly AutoResetEvent signal = new(false);
    readonly ExecuteType executeType;
    readonly int sleepTimeMillis;
    readonly Lock gate = new();
    Action work = static () => { };
    InFlight.Mark? inFlight;
    volatile ExecuteType currentExecuteType;
    volatile bool running, isOver;

    public WorkerThread(string threadName, ThreadPriority priority, int maxStackSizeByte, ExecuteType executeType, int sleepTimeMillis)
    {
        this.executeType = currentExecuteType = executeType;
        this.sleepTimeMillis = sleepTimeMillis;
        thread = new Thread(Loop, maxStackSizeByte) { Name = threadName, Priority = priority, IsBackground = true };
    }

    public bool IsRunning => thread.IsAlive;

    public void ThreadStart(Action work)
    {
        this.work = work;
        running = true;
        thread.Start();
    }

    public void ThreadWakeup()
    {
        lock (gate)
        {
            if (isOver)
                return; // nobody would ever take the mark back
            inFlight ??= InFlight.Begin(thread.Name!);
        }
        signal.Set();
    }

    /// <summary>From now on it runs only when woken.</summary>
    public void ThreadSuspend() => currentExecuteType = ExecuteType.RequestWait;

    public void ThreadResume()
    {
        currentExecuteType = executeType;
        signal.Set();
    }

    /// <summary>Ends the thread and waits until it has; work that waits for something is interrupted.</summary>
    public void ThreadStop()
    {
        ThreadAbort();
        if (!thread.IsAlive)
            return;
        thread.Interrupt();
        thread.Join();
    }

    /// <summary>Lets the thread end by itself: at once if it waits, else when its work returns.</summary>
    public void ThreadAbort()
    {
        lock (gate)
            isOver = true;
        running = false;
        TakeMark().Dispose();
        signal.Set();
    }

    void Loop()
    {
        while (running)
        {
            try
            {
                signal.WaitOne(currentExecuteType == ExecuteType.RequestWait ? Timeout.Infinite : sleepTimeMillis);
                using var handled = TakeMark();
                if (running)
                    work();
            }
            catch (ThreadInterruptedException)
            {
                // being stopped
            }
            catch (Exception error)
            {
                Log.Error($"thread {thread.Name}", error);
            }
        }
    }

    InFlight.Mark TakeMark()
    {
        lock (gate)
        {
            var mark = inFlight ?? default;
            inFlight = null;
            return mark;
        }
    }
}
