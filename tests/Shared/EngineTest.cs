// The engine and the managers are one for the whole process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Qov.Tests;

/// <summary>A test that needs the engine: each starts anew on a clock stepped by hand, and fails if an error is left in the log.</summary>
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        Log.Reset();
        Log.Sink = static (_, _) => { };
        Chance.Seed = Luck.Seed;
        Game.Start(stepped: true);
        Clock.SetDate(Luck.Date);
    }

    /// <summary>Takes the errors that the test meant to cause out of the log.</summary>
    protected static IReadOnlyList<string> TakeErrors()
    {
        var errors = Log.Errors;
        Log.Reset();
        return errors;
    }

    public virtual void Dispose()
    {
        var errors = TakeErrors();
        Assert.True(errors.Count == 0, string.Join('\n', errors));
        GC.SuppressFinalize(this);
    }
}
