namespace GwSystem.GwGraphics.GwMaterial;

/// <summary>Shows one picture after the other, a frame each.</summary>
public partial class GwMatTexAnim : Component
{
    [Authored] Texture[] ImageList = [];
    [Authored] int StartIndex;

    /// <summary>Otherwise the last one stays.</summary>
    [Authored] bool Loop = true;

    /// <summary>Begins with any of them but the last.</summary>
    [Authored] bool Rand;

    int counter;

    protected override void OnFirstFrame()
    {
        if (Rand && ImageList.Length > 1)
            StartIndex = Chance.Looks.Next(ImageList.Length);
    }

    protected override void OnFrame()
    {
        if (ImageList.Length == 0)
            return;
        Get<Renderer>()?.OwnMaterial.Texture = ImageList[(StartIndex + counter) % ImageList.Length];
        if (++counter == ImageList.Length)
            counter = Loop ? 0 : ImageList.Length - 1;
    }
}
