using Qov.Engine;

namespace Qov;

/// <summary>Work in the order of its numbers, given by those who own it. One that fails doesn't keep the next from its turn.</summary>
public sealed class NumberedSteps
{
    readonly SortedDictionary<int, (string what, Action run)> steps = [];

    /// <summary>Takes a free number; the same owner may register again.</summary>
    public void Add(int place, string what, Action run)
    {
        if (steps.TryGetValue(place, out var taken) && taken.what != what)
            throw new InvalidOperationException($"place {place} is taken by {taken.what}, {what} needs another");
        steps[place] = (what, run);
    }

    /// <summary>Runs those from one number to below another.</summary>
    public void Run(int from, int below = int.MaxValue)
    {
        foreach (var (place, (what, run)) in steps.Where(step => step.Key >= from && step.Key < below).ToList())
        {
            try
            {
                run();
            }
            catch (Exception error)
            {
                Log.Error($"step {place}, {what}", error);
            }
        }
    }
}
