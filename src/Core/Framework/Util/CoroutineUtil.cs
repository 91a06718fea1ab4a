using System.Collections;

namespace GwSystem.GwUtil;

/// <summary>Routines whose errors end only themselves: whoever waits for them goes on.</summary>
public static class CoroutineUtil
{
    static readonly Steps<(IEnumerator task, Func<bool>? continueCheck)> running = new(Running, atOnce: 4);

    public static Routine StartRunThrowingCoroutine(Component host, IEnumerator task, Func<bool>? continueCheck = null) =>
        host.Start(RunThrowingIterator(task, continueCheck));

    /// <summary>Runs the task for as long as the check, asked before each of its steps, says so.</summary>
    public static IEnumerator RunThrowingIterator(IEnumerator task, Func<bool>? continueCheck = null) =>
        running.With((task, continueCheck));

    static IEnumerable Running(Given<(IEnumerator task, Func<bool>? continueCheck)> given)
    {
        var (task, continueCheck) = given.Value;
        using var end = task as IDisposable;
        while (continueCheck?.Invoke() != false && Step(task, out var wait))
            yield return wait is IEnumerator inner ? RunThrowingIterator(inner) : wait;
    }

    static bool Step(IEnumerator task, out object? wait)
    {
        wait = null;
        try
        {
            if (!task.MoveNext())
                return false;
            wait = task.Current;
        }
        catch (Exception error)
        {
            Log.Error(task.GetType().Name, error);
        }
        return true;
    }
}
