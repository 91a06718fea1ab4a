/*
 * Runs test steps on the one thread that creates the window. Run queues a step and blocks until
 * Serve has carried it out, then returns its result or throws its exception. A step must not call
 * Run itself, as the thread would wait for itself.
 */
using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Qov.Tests;

[assembly: AssemblyFixture(typeof(WindowFixture))]

namespace Qov.Tests;

/// <summary>One hidden window on a thread of its own. Tests send their work there, so one follows the other.</summary>
public sealed class WindowFixture : IDisposable
{
    readonly BlockingCollection<Action<Window>> work = [];
    readonly Thread thread;

    public WindowFixture()
    {
        thread = new Thread(Serve);
        thread.Start();
    }

    public T Run<T>(Func<Window, T> step)
    {
        var done = new TaskCompletionSource<T>();
        work.Add(window =>
        {
            try
            {
                done.SetResult(step(window));
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        try
        {
            return done.Task.Result;
        }
        catch (AggregateException error)
        {
            // Throws the step's own exception with its stack trace, so that xUnit sees the failed
            // Assert and not an AggregateException.
            ExceptionDispatchInfo.Throw(error.InnerException!);
            throw;
        }
    }

    public void Run(Action<Window> step) => Run(window =>
    {
        step(window);
        return true;
    });

    void Serve()
    {
        using var window = new Window("tests", 800, 600, hidden: true);
        foreach (var step in work.GetConsumingEnumerable())
            step(window);
    }

    public void Dispose()
    {
        // Lets the loop in Serve end once the queue is empty; without it Join would wait forever.
        work.CompleteAdding();
        thread.Join();
    }
}
