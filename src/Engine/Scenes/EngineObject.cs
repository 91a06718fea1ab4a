using System.Diagnostics.CodeAnalysis;

namespace Qov.Engine;

/// <summary>Something that can be destroyed while others still hold it. It keeps working as a dictionary key.</summary>
public abstract class EngineObject
{
    static int lastId;

    /// <summary>Unique in this run; who is older has the smaller one.</summary>
    public int Id { get; private set; } = Interlocked.Increment(ref lastId);

    public bool IsDestroyed { get; private protected set; }

    /// <summary>It goes at the end of this frame.</summary>
    internal bool IsDoomed;

    /// <summary>It was made ahead, and begins only now.</summary>
    internal void BecomeYoungest() => Id = Interlocked.Increment(ref lastId);

    /// <summary>Takes effect at the end of the frame.</summary>
    public abstract void Destroy();
}

public static class EngineObjectExtensions
{
    /// <summary>False for nothing and for what was destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? item) => item is { IsDestroyed: false };
}
