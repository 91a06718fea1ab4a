using System.Numerics;

namespace Qov;

/// <summary>Lets both pictures of its renderer's surface glide, each its own way. Numbers are pictures a second.</summary>
public sealed partial class UvPan_double : Component
{
    public enum PlayMode { Play, Pause }

    public const string FirstTexture = "_MainTex", SecondTexture = "_Texture2";

    /// <summary>The first picture to the right, the second one; then both ahead.</summary>
    [Authored] public float scrollSpeed = 0.5f, scrollSpeed2 = -0.5f, scrollSpeed3 = 0.5f, scrollSpeed4 = -0.5f;

    public PlayMode playMode { get; set; }

    protected override void OnFirstFrame()
    {
        var material = Get<Renderer>()?.Material;
        Enabled = material?.GetTexture(FirstTexture) is not null || material?.GetTexture(SecondTexture) is not null;
    }

    protected override void OnFrame()
    {
        if (playMode == PlayMode.Pause)
            return;
        var material = Get<Renderer>()!.OwnMaterial;
        Glide(material, FirstTexture, new(scrollSpeed, scrollSpeed3));
        Glide(material, SecondTexture, new(scrollSpeed2, scrollSpeed4));
    }

    public static void Glide(Material material, string texture, Vector2 speed)
    {
        var offset = material.GetOffset(texture) + speed * Clock.Delta;
        material.SetOffset(texture, new(offset.X % 1, offset.Y % 1)); // pictures repeat, and small numbers stay exact
    }
}

/// <summary>Lets the picture of its renderer's surface glide ahead, whatever else stands still.</summary>
public sealed partial class UvPan_single : Component
{
    /// <summary>Pictures a second.</summary>
    [Authored] public float scrollSpeed = 0.5f;

    protected override void OnFirstFrame() => Enabled = Get<Renderer>()?.Material?.GetTexture(UvPan_double.FirstTexture) is not null;

    protected override void OnFrame() => UvPan_double.Glide(Get<Renderer>()!.OwnMaterial, UvPan_double.FirstTexture, new(0, scrollSpeed));
}
