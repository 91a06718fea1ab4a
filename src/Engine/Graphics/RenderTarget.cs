namespace Qov.Engine;

/// <summary>
/// A picture that is drawn into, by a camera or a canvas, and then drawn like any other. What is nowhere painted stays clear.
/// A smooth one has no steps along the edges of its meshes.
/// </summary>
public sealed class RenderTarget(int width, int height, bool depth = false, bool smooth = false, string name = "target") : IDisposable
{
    public Texture Texture { get; } = Texture.ForTarget(width, height, name);
    public int Width => Texture.Width;
    public int Height => Texture.Height;
    public bool HasDepth => depth;
    public bool IsSmooth => smooth;

    internal GpuHandle? Frame { get; set; }
    internal GpuHandle? Depth { get; set; }

    /// <summary>A smooth one is drawn with several samples a pixel, which are then mixed into its texture.</summary>
    internal GpuHandle? Samples { get; set; }

    internal GpuHandle? SampleFrame { get; set; }

    /// <summary>Leaves the graphics memory; used again, it begins empty.</summary>
    public void Dispose()
    {
        Texture.Free();
        Frame?.Dispose();
        Depth?.Dispose();
        Samples?.Dispose();
        SampleFrame?.Dispose();
        Frame = Depth = Samples = SampleFrame = null;
    }
}
