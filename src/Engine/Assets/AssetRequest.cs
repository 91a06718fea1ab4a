namespace Qov.Engine;

/// <summary>An asset on its way out of an archive.</summary>
public sealed class AssetRequest(string name) : IOperation
{
    volatile bool done;

    public bool IsDone => done;

    /// <summary>Once done: the asset, or nothing if it could not be loaded.</summary>
    public object? Asset { get; private set; }

    internal void Finish(object? asset)
    {
        Asset = asset;
        done = true;
    }

    public override string ToString() => $"asset {name}";
}
