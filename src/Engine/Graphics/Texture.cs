using System.Runtime.CompilerServices;

namespace Qov.Engine;

/// <summary>
/// A picture that can be drawn. Its size is known at once and without a display; it reaches the graphics memory
/// when it is first drawn, and leaves it when it is freed or nobody refers to it any more.
/// </summary>
public sealed class Texture
{
    static readonly ConditionalWeakTable<Texture, object?> all = [];

    /// <summary>From so many pixels on, decoding costs a frame.</summary>
    const int Large = 512 * 512;

    readonly Lock gate = new();
    bool isExpected;
    byte[]? file;
    byte[]? pixels;

    Texture(string name, int width, int height)
    {
        Name = name;
        Width = width;
        Height = height;
        all.Add(this, null);
    }

    /// <summary>Every texture that somebody still refers to, shown or not. For those who look for what fills the memory.</summary>
    public static IEnumerable<Texture> All => all.Select(static item => item.Key);

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Smooth when drawn smaller than it is. Costs a third more memory.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>Starts again beyond its edges instead of drawing its last pixels out.</summary>
    public bool Repeats { get; init; }

    /// <summary>What the graphics memory holds of it: belongs to the device that drew it.</summary>
    internal GpuHandle? Gpu { get; set; }

    /// <summary>The pixels have changed since they were last copied to the graphics memory.</summary>
    internal bool Changed { get; set; }

    /// <summary>From the bytes of a PNG, JPEG or WebP file. Only its head is read now.</summary>
    public static Texture FromFile(byte[] file, string name = "", bool mipmaps = true)
    {
        var (width, height) = ImageFile.ReadSize(file);
        return new Texture(name, width, height) { file = file, Mipmaps = mipmaps };
    }

    /// <summary>From rows of red, green, blue, alpha, top row first, colours premultiplied with alpha.</summary>
    public static Texture FromPixels(int width, int height, byte[] rgba, string name = "", bool mipmaps = false, bool repeats = false)
    {
        if (rgba.Length != width * height * 4)
            throw new ArgumentException($"{width} by {height} pixels need {width * height * 4} bytes, not {rgba.Length}", nameof(rgba));
        return new Texture(name, width, height) { pixels = rgba, Mipmaps = mipmaps, Repeats = repeats };
    }

    /// <summary>One that a render target draws into.</summary>
    internal static Texture ForTarget(int width, int height, string name) => new(name, width, height);

    /// <summary>Decodes the file ahead of the first drawing. May run on a worker.</summary>
    public void Prepare() => _ = Pixels;

    /// <summary>It is about to be shown: a large one is decoded beside the frames that are left until then.</summary>
    /// <param name="inMotion">It will come in the middle of a fight: then a small one costs too much as well.</param>
    internal void Expect(bool inMotion = false)
    {
        if (!inMotion && Width * Height < Large || file is null || pixels is not null || Gpu is not null || isExpected
            || Device.Window is null)
            return;
        isExpected = true;
        Job.Run($"picture {Name}", () =>
        {
            lock (gate)
            {
                isExpected = false;
                return Gpu is null && Pixels is not null;
            }
        });
    }

    /// <summary>Replaces the whole picture, as a movie does for each of its frames.</summary>
    public void Update(ReadOnlySpan<byte> rgba)
    {
        file = null;
        pixels ??= new byte[Width * Height * 4];
        rgba.CopyTo(pixels);
        Changed = true;
    }

    /// <summary>Leaves the graphics memory. Drawn again, it comes back.</summary>
    public void Free()
    {
        Gpu?.Dispose();
        Gpu = null;
    }

    internal byte[]? Pixels
    {
        get
        {
            lock (gate)
                return pixels ??= file == null ? null : ImageFile.Decode(file).Pixels;
        }
    }

    /// <summary>What can be decoded again need not be kept twice.</summary>
    internal void DropPixels()
    {
        if (file != null)
            pixels = null;
    }

    /// <summary>What was decoded for a moment that never came: drawn after all, it is decoded again.</summary>
    public static void DropUnseen()
    {
        foreach (var texture in All)
            if (texture.Gpu is null)
                texture.DropPixels();
    }

    public override string ToString() => $"{Name} {Width}x{Height}";
}
