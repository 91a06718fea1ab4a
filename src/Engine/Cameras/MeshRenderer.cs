using System.Numerics;

namespace Qov.Engine;

/// <summary>Shows a mesh where its object stands.</summary>
public sealed partial class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>Throws a shadow on the ground; the ground itself must not.</summary>
    [Authored] public bool CastsShadow { get; set; }

    /// <summary>
    /// For a mesh with bones: for each the way from where it rests in the mesh to where it now is, in the object's own space.
    /// Whoever moves the skeleton fills it.
    /// </summary>
    public Matrix4x4[] Pose { get; set; } = [];

    public override Ball Ball
    {
        get
        {
            if (Mesh is null)
                return new Ball(Object.Position, 0);
            var world = Object.World;
            float scale = MathF.Sqrt(Math.Max(Row(world.M11, world.M12, world.M13), Math.Max(Row(world.M21, world.M22, world.M23), Row(world.M31, world.M32, world.M33))));
            // A skeleton stretches its limbs out of the box in which they rest.
            return new Ball(Vector3.Transform(Mesh.Bounds.Center, world), Mesh.Bounds.Radius * scale * (Pose.Length > 0 ? 1.5f : 1));

            static float Row(float x, float y, float z) => x * x + y * y + z * z;
        }
    }

    internal override void Draw(ModelBatch batch, in Viewpoint view, Material? replacement)
    {
        if (Mesh is not null && (replacement ?? Material) is { } material)
            batch.Add(Mesh, material, Object.World, Pose, CastsShadow);
    }
}
