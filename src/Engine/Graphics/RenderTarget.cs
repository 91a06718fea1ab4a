namespace Qov.Engine;

/// <summary>A picture that is drawn into, by a camera or a canvas, and then drawn like any other. What is nowhere painted stays clear.</summary>
public sealed class RenderTarget(int width, int height, bool depth = false, string name = "target") : IDisposable
{
    public Texture Texture { get; } = Texture.ForTarget(width, height, name);
    public int Width => Texture.Width;
    public int Height => Texture.Height;
    public bool HasDepth => depth;

    internal GpuHandle? Frame { get; set; }
    internal GpuHandle? Depth { get; set; }

    /// <summary>Leaves the graphics memory; used again, it begins empty.</summary>
    public void Dispose()
    {
        Texture.Free();
        Frame?.Dispose();
        Depth?.Dispose();
        Frame = Depth = null;
    }
}
