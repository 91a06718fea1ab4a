using System.Collections.Concurrent;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>The graphics memory and what is drawn into. Belongs to the thread of its window.</summary>
public sealed unsafe class GraphicsDevice
{
    readonly ConcurrentQueue<(GpuKind Kind, uint Id)> discarded = new();
    (int Width, int Height) screen;

    /// <summary>Over a current OpenGL 3.3 context, whose functions are found by name.</summary>
    public GraphicsDevice(Func<string, nint> findFunction)
    {
        Gl = GL.GetApi(findFunction);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); // all colours are premultiplied
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        IsSoftware = Gl.GetStringS(StringName.Renderer) is { } name && (name.Contains("llvmpipe") || name.Contains("softpipe"));
        Quads = new QuadPainter(this);
    }

    /// <summary>The processor draws: costly extras are better left out.</summary>
    public bool IsSoftware { get; }

    /// <summary>What is drawn into; null is the window.</summary>
    public RenderTarget? Target { get; private set; }

    public int Width => Target?.Width ?? screen.Width;
    public int Height => Target?.Height ?? screen.Height;

    /// <summary>How many pictures, meshes and the like lie in the graphics memory.</summary>
    internal int Kept { get; private set; }

    internal GL Gl { get; }
    internal QuadPainter Quads { get; }
    internal GlyphAtlas Glyphs { get; } = new();

    /// <summary>
    /// Pictures keep their top row first, in files and in targets, but OpenGL's window begins at the bottom: there, and only
    /// there, everything is drawn upside down.
    /// </summary>
    internal float Up => Target == null ? 1 : -1;

    /// <summary>Begins a frame in a window of this size in pixels, and deletes what nobody uses any more.</summary>
    public void BeginFrame(int width, int height)
    {
        screen = (width, height);
        while (discarded.TryDequeue(out (GpuKind Kind, uint Id) old))
            Delete(old.Kind, old.Id);
        SetTarget(null);
    }

    public void SetTarget(RenderTarget? target)
    {
        if (Target != null && Target != target)
            Finish(Target);
        Target = target;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target == null ? 0 : FrameOf(target));
        SetViewport(null);
    }

    /// <summary>Limits drawing to a part of the target, in pixels from its upper left corner; null is all of it.</summary>
    public void SetViewport(Rect? area)
    {
        var part = area ?? new Rect(0, 0, Width, Height);
        Gl.Viewport((int)part.X, FromBottom(part), (uint)part.Width, (uint)part.Height);
    }

    /// <summary>Only what lies in this part is changed from now on; null ends that.</summary>
    public void SetScissor(Rect? area)
    {
        if (area is not { } part)
        {
            Gl.Disable(EnableCap.ScissorTest);
            return;
        }
        Gl.Enable(EnableCap.ScissorTest);
        Gl.Scissor((int)part.X, FromBottom(part), (uint)part.Width, (uint)part.Height);
    }

    public void Clear(Color? color, bool depth = false)
    {
        ClearBufferMask mask = 0;
        if (color is { } c)
        {
            var v = c.Premultiplied;
            Gl.ClearColor(v.X, v.Y, v.Z, v.W);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            Gl.DepthMask(true);
            mask |= ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        }
        if (mask != 0)
            Gl.Clear(mask);
    }

    /// <summary>Copies the colours of a target to another one of the same size. Neither is smooth.</summary>
    internal void Copy(RenderTarget from, RenderTarget to)
    {
        uint source = FrameOf(from), goal = FrameOf(to);
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, goal);
        Gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, from.Width, from.Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target == null ? 0 : FrameOf(Target));
    }

    /// <summary>Copies a finished target into a part of the present one, or of the window, and stretches it if need be.</summary>
    internal void Lay(RenderTarget from, Rect part)
    {
        int left = (int)part.X, bottom = FromBottom(part), right = left + (int)part.Width, top = bottom + (int)part.Height;
        bool isSameSize = from.Width == (int)part.Width && from.Height == (int)part.Height;
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.Frame!.Id);
        // The window begins at its bottom, targets at their top.
        Gl.BlitFramebuffer(0, 0, from.Width, from.Height, left, Up > 0 ? top : bottom, right, Up > 0 ? bottom : top,
            ClearBufferMask.ColorBufferBit, isSameSize ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    /// <summary>The pixels of a target, or of the window: rows of RGBA, top row first.</summary>
    public byte[] Read(RenderTarget? target)
    {
        RenderTarget? before = Target;
        SetTarget(null);
        SetTarget(target);
        if (target != null)
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Frame!.Id);
        byte[] pixels = new byte[Width * Height * 4];
        fixed (byte* first = pixels)
            Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        if (target == null)
            TurnOver(pixels, Width * 4);
        SetTarget(before);
        return pixels;
    }

    internal void Discard(GpuKind kind, uint id) => discarded.Enqueue((kind, id));

    internal GpuHandle Keep(GpuKind kind, uint id)
    {
        Kept++;
        return new(this, kind, id);
    }

    /// <summary>Binds a picture, after copying it to the graphics memory if it is new there or has changed.</summary>
    internal void Bind(Texture texture, int unit = 0)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (texture.Gpu?.Device == this && !texture.Changed)
            Gl.BindTexture(TextureTarget.Texture2D, texture.Gpu.Id);
        else
            Upload(texture);
    }

    void Upload(Texture texture)
    {
        bool isNew = texture.Gpu?.Device != this;
        if (isNew)
            texture.Gpu = Keep(GpuKind.Texture, Gl.GenTexture());
        Gl.BindTexture(TextureTarget.Texture2D, texture.Gpu!.Id);
        fixed (byte* pixels = texture.Pixels)
        {
            // Where the processor draws, the window keeps blue first: a target that does so too is laid there in a thirtieth of the time.
            var (kept, order) = pixels == null && IsSoftware
                ? (InternalFormat.Rgba, PixelFormat.Bgra)
                : (InternalFormat.Rgba8, PixelFormat.Rgba);
            if (isNew)
                Gl.TexImage2D(TextureTarget.Texture2D, 0, kept, (uint)texture.Width, (uint)texture.Height, 0, order,
                    PixelType.UnsignedByte, pixels);
            else
                Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, (uint)texture.Width, (uint)texture.Height,
                    PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
        if (isNew)
            SetSampling(texture.Mipmaps, texture.Repeats);
        if (texture.Mipmaps)
            Gl.GenerateMipmap(TextureTarget.Texture2D);
        texture.Changed = false;
        texture.DropPixels();
    }

    internal void SetSampling(bool mipmaps, bool repeats)
    {
        Set(TextureParameterName.TextureMinFilter, (int)(mipmaps ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear));
        Set(TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        Set(TextureParameterName.TextureWrapS, (int)(repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge));
        Set(TextureParameterName.TextureWrapT, (int)(repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge));

        void Set(TextureParameterName name, int value) => Gl.TexParameter(TextureTarget.Texture2D, name, value);
    }

    uint FrameOf(RenderTarget target)
    {
        if (target.Frame?.Device != this)
            Create(target);
        return (target.SampleFrame ?? target.Frame)!.Id;
    }

    void Create(RenderTarget target)
    {
        Bind(target.Texture);
        target.Frame = Keep(GpuKind.Framebuffer, Gl.GenFramebuffer());
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Frame.Id);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D,
            target.Texture.Gpu!.Id, 0);
        if (target.IsSmooth)
        {
            target.SampleFrame = Keep(GpuKind.Framebuffer, Gl.GenFramebuffer());
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.SampleFrame.Id);
            target.Samples = Attach(target, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
        }
        if (target.HasDepth)
            target.Depth = Attach(target, FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8);
        if (Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"The graphics driver refuses a target of {target.Width} by {target.Height}.");
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    GpuHandle Attach(RenderTarget target, FramebufferAttachment place, InternalFormat format)
    {
        var handle = Keep(GpuKind.Renderbuffer, Gl.GenRenderbuffer());
        Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, handle.Id);
        Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, target.IsSmooth ? 4u : 0, format, (uint)target.Width,
            (uint)target.Height);
        Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, handle.Id);
        return handle;
    }

    /// <summary>Mixes the samples of a smooth target into its texture.</summary>
    void Finish(RenderTarget target)
    {
        if (target.SampleFrame == null)
            return;
        int width = target.Width, height = target.Height;
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, target.SampleFrame.Id);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target.Frame!.Id);
        Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    int FromBottom(Rect part) => Target == null ? Height - (int)part.Y - (int)part.Height : (int)part.Y;

    static void TurnOver(byte[] pixels, int row)
    {
        byte[] spare = new byte[row];
        for (int top = 0, bottom = pixels.Length - row; top < bottom; top += row, bottom -= row)
        {
            pixels.AsSpan(top, row).CopyTo(spare);
            pixels.AsSpan(bottom, row).CopyTo(pixels.AsSpan(top));
            spare.CopyTo(pixels.AsSpan(bottom));
        }
    }

    void Delete(GpuKind kind, uint id)
    {
        Kept--;
        switch (kind)
        {
            case GpuKind.Texture: Gl.DeleteTexture(id); break;
            case GpuKind.Buffer: Gl.DeleteBuffer(id); break;
            case GpuKind.Array: Gl.DeleteVertexArray(id); break;
            case GpuKind.Framebuffer: Gl.DeleteFramebuffer(id); break;
            case GpuKind.Renderbuffer: Gl.DeleteRenderbuffer(id); break;
        }
    }
}
