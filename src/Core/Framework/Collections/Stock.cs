namespace GwSystem.GwFrameWork;

/// <summary>Objects that stand ready for the moment when they are needed, so that no frame of a fight has to make them.</summary>
/// <param name="count">So many from the beginning.</param>
public sealed class Stock<T>(int count = 0) where T : class, new()
{
    readonly Stack<T> ready = new(Enumerable.Range(0, count).Select(static _ => new T()));

    public void Fill(int count)
    {
        ready.EnsureCapacity(count);
        while (ready.Count < count)
            ready.Push(new());
    }

    public T Take() => ready.TryPop(out var one) ? one : new();

    /// <summary>It serves again: who takes it sets all that it holds.</summary>
    public void Return(T one) => ready.Push(one);
}
