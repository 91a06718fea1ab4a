using System.Numerics;

namespace Qov;

/// <summary>
/// A flat sheet of soft patches: shadows of clouds on the ground, glints on water. Two layers of them lie over each other, and only
/// where both are, something is seen; an <see cref="UvPan_double"/> beside it lets them glide.
/// </summary>
public sealed partial class GlidingSheet : Component
{
    /// <summary>In metres; to the right and ahead.</summary>
    [Authored] public Vector2 extent = new(10, 10);

    /// <summary>How many metres the patches take until they come again.</summary>
    [Authored] public float repeat = 12;

    [Authored] public Color color = Color.White;

    /// <summary>It gives light instead of hiding what lies below.</summary>
    [Authored] public bool isLight = false;

    protected override void OnCreate()
    {
        float right = extent.X / 2, ahead = extent.Y / 2;
        var mesh = new MeshBuilder();
        mesh.Quad(new(-right, 0, -ahead), new(-right, 0, ahead), new(right, 0, ahead), new(right, 0, -ahead));
        var material = new Material(Shader.Plain, isLight ? Blend.Light : Blend.Alpha)
        {
            Texture = CloudPattern.Texture, TextureScale = extent / repeat, Color = color,
        };
        material.Set(UvPan_double.SecondTexture, CloudPattern.Texture);
        material.SetScale(UvPan_double.SecondTexture, extent / repeat * 1.37f);
        material.Switch("SECOND_LAYER", true);
        var renderer = Object.Need<MeshRenderer>();
        renderer.Mesh = mesh.Build("sheet").Divide();
        renderer.Material = material;
    }
}
