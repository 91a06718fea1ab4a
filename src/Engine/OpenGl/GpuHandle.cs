namespace Qov.Engine;

enum GpuKind { Texture, Buffer, Array, Framebuffer, Renderbuffer }

/// <summary>
/// Something in the graphics memory. It may be let go on any thread, also by the garbage collector: the device
/// deletes it at its next frame.
/// </summary>
sealed class GpuHandle(GraphicsDevice device, GpuKind kind, uint id) : IDisposable
{
    bool disposed;

    public GraphicsDevice Device => device;
    public uint Id => id;

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        GC.SuppressFinalize(this);
        device.Discard(kind, id);
    }

    ~GpuHandle() => device.Discard(kind, id);
}
