namespace GwSystem.GwFrameWork;

/// <summary>Objects that stand ready for the moment when they are needed, so that no frame of a fight has to make them.</summary>
public sealed class Stock<T> where T : class, new()
{
    /// <summary>So many may come back without more memory.</summary>
    const int Room = 16;

    readonly Stack<T> ready = new(Room);

    /// <param name="count">So many from the beginning.</param>
    public Stock(int count = 0) => Fill(count);

    public void Fill(int count)
    {
        while (ready.Count < count)
            ready.Push(new());
    }

    public T Take() => ready.TryPop(out var one) ? one : new();

    /// <summary>It serves again: who takes it sets all that it holds.</summary>
    public void Return(T one) => ready.Push(one);
}
