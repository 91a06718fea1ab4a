/*
 * Holds textures and byte buffers in two lists so that they stay allocated, and writes their
 * counts and sizes into the InfoWindow text each frame if one was found. The creating methods
 * append to the lists, the deleting ones take from the front, oldest first, and GC asks for a
 * collection.
 */
namespace GwSystem.GwDebug;

/// <summary>Fills the memory on demand, to see how the game bears it.</summary>
public partial class GwMemoryChecker : Component
{
    const int TextureSize = 1024, BufferSize = 1 << 20;

    readonly List<SceneObject> textureList = [];
    readonly List<byte[]> byteBufferList = [];
    Text? textWindow;

    protected override void OnCreate() => textWindow = Object.Find("InfoWindow")?.Get<Text>();

    protected override void OnFrame()
    {
        if (textWindow is not null)
            textWindow.Value = GetInfoString();
    }

    public string GetInfoString()
    {
        // The ! marks rely on CreateTexture, which lists only objects that were given an Image
        // with a Sprite.
        long textures = textureList.Sum(static item => SizeOf(item.Get<Image>()!.Sprite!.Texture));
        // Lengths are summed as long, since an int sum would overflow at 2048 buffers of 1 MB.
        return $"Create Texture Num : {textureList.Count}\n\nTextures : {Megabytes(textures)} MB\n\n" +
            $"Create Byte Buffer Num : {byteBufferList.Count}\n\nByteBuffer : {Megabytes(byteBufferList.Sum(static buffer => (long)buffer.Length))} MB";
    }

    public void CreateTexture()
    {
        var texture = Texture.FromPixels(TextureSize, TextureSize, new byte[TextureSize * TextureSize * 4], $"Tex{textureList.Count}");
        var item = new SceneObject(texture.Name, Scenes.FindObject("Canvas") ?? Object);
        item.Add(new Image { Sprite = new Sprite(texture) });
        textureList.Add(item);
        Log.Info($"Create Texture. TextSumNum : {textureList.Count}");
    }

    public void DeleteTexture()
    {
        if (textureList.Count == 0)
            return;
        var item = textureList[0];
        textureList.RemoveAt(0);
        // The texture is freed by hand before its object goes, while it can still be reached
        // through the Image.
        item.Get<Image>()?.Sprite?.Texture.Free();
        item.Destroy();
    }

    public void AddByteBuffer() => byteBufferList.Add(new byte[BufferSize]);

    public void DeleteByteBuffer()
    {
        // Only drops the reference; the memory comes back when the collector next takes it.
        if (byteBufferList.Count > 0)
            byteBufferList.RemoveAt(0);
    }

    /// <summary>
    /// The full name is needed, as this method hides the class GC.
    /// </summary>
    public void GC() => System.GC.Collect();

    /// <summary>In the graphics memory.</summary>
    internal static long SizeOf(Texture texture) => (long)texture.Width * texture.Height * 4 * (texture.Mipmaps ? 4 : 3) / 3;

    internal static double Megabytes(long bytes) => Math.Round(bytes / 1024.0 / 1024, 1);
}
