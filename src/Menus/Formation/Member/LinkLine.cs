/*
 * Draws a line from two thin tubes, a bright core and a wide faint sheen, both one unit long and
 * standing on the origin. Join moves, turns and stretches the object so that they reach from one
 * point to the other, and OnFrame makes both pulse together.
 */
using System.Numerics;

namespace Qov;

/// <summary>A thread of light between two frames. It breathes.</summary>
public partial class LinkLine : Component
{
    const float Breath = 2.4f;

    static readonly Mesh thread = new MeshBuilder().Lathe([new(0, 0), new(0.008f, 0), new(0.008f, 1), new(0, 1)], 8).Build("thread");
    static readonly Mesh sheen = new MeshBuilder().Lathe([new(0, 0), new(0.03f, 0), new(0.03f, 1), new(0, 1)], 8).Build("sheen");
    static readonly Color gold = Color.Parse("#F2C566");

    /// <summary>
    /// Owned by each line, as OnFrame recolours them; the meshes are shared by all.
    /// </summary>
    readonly Material bright = new(Shader.Plain, Blend.Light), faint = new(Shader.Plain, Blend.Light);

    protected override void OnCreate()
    {
        Add(thread, bright);
        Add(sheen, faint);

        void Add(Mesh mesh, Material material)
        {
            var part = new SceneObject("part", Object).Add<MeshRenderer>();
            part.Mesh = mesh;
            part.Material = material;
        }
    }

    public void Join(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var axis = Vector3.Cross(Vector3.UnitY, way);
        // The cross product is as long as the sideways part of the way. For (3, 4, 0) that is 3
        // against a height of 4: about 37 degrees from upright, with length 5.
        float angle = MathF.Atan2(axis.Length(), way.Y);
        Object.Position = from;
        // A way straight up leaves no axis, and normalizing a zero vector would give NaN.
        Object.LocalRotation = axis.Length() > 0 ? Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), angle) : Quaternion.Identity;
        Object.LocalScale = new(1, way.Length(), 1);
    }

    protected override void OnFrame()
    {
        // Swings between 0.5 and 1 once in 2.4 seconds, so the sheen goes from 0.08 to 0.16.
        float light = 0.75f + 0.25f * MathF.Sin((float)Clock.RealTime * MathF.Tau / Breath);
        bright.Color = gold.WithAlpha(light);
        faint.Color = gold.WithAlpha(light * 0.16f);
    }
}
