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

    /// <summary>Its skeleton may carry it far from its object, and cameras still find it. Otherwise it counts as standing there.</summary>
    public bool BoundsFollowPose { get; set; }

    public override Ball Ball
    {
        get
        {
            if (Mesh is null)
                return new Ball(Object.Position, 0);
            var world = Object.World;
            float scale = MathF.Sqrt(Math.Max(Row(world.M11, world.M12, world.M13),
                Math.Max(Row(world.M21, world.M22, world.M23), Row(world.M31, world.M32, world.M33))));
            var bounds = new Ball(Mesh.Bounds.Center, Mesh.Bounds.Radius);
            if (Pose.Length > 0) // a skeleton stretches its limbs out of the box in which they rest
                bounds = BoundsFollowPose ? PosedBounds(bounds) : bounds with { Radius = bounds.Radius * 1.5f };
            return new Ball(Vector3.Transform(bounds.Center, world), bounds.Radius * scale);

            static float Row(float x, float y, float z) => x * x + y * y + z * z;
        }
    }

    /// <summary>Around the whole mesh as each bone would carry it: every point lies between these.</summary>
    Ball PosedBounds(Ball rest)
    {
        Vector3 middle = default;
        foreach (ref readonly var bone in Pose.AsSpan())
            middle += Vector3.Transform(rest.Center, bone) / Pose.Length;
        float farthest = 0;
        foreach (ref readonly var bone in Pose.AsSpan())
            farthest = Math.Max(farthest, Vector3.Distance(middle, Vector3.Transform(rest.Center, bone)));
        return new Ball(middle, farthest + rest.Radius);
    }

    /// <summary>A point of the surface in its present pose, with the direction away from it, chosen by three numbers from 0 to 1.</summary>
    internal (Vector3 Place, Vector3 Normal) PointOn(float which, float a, float b)
    {
        if (Mesh is not { Triangles.Length: > 0 } mesh)
            return (default, Vector3.UnitY);
        int corner = Math.Min((int)(which * (mesh.Triangles.Length / 3)), mesh.Triangles.Length / 3 - 1) * 3;
        if (a + b > 1)
        {
            a = 1 - a;
            b = 1 - b;
        }
        var (place, normal) = Posed(mesh.Vertices[mesh.Triangles[corner]]);
        var (second, _) = Posed(mesh.Vertices[mesh.Triangles[corner + 1]]);
        var (third, _) = Posed(mesh.Vertices[mesh.Triangles[corner + 2]]);
        return (place + (second - place) * a + (third - place) * b, normal);
    }

    (Vector3 Place, Vector3 Normal) Posed(in Vertex vertex)
    {
        if (Pose.Length == 0)
            return (vertex.Position, vertex.Normal);
        Vector3 place = default, normal = default;
        for (int i = 0; i < 32; i += 8)
        {
            float weight = (vertex.Weights >> i & 0xFF) / 255f;
            int bone = (int)(vertex.Bones >> i & 0xFF);
            if (weight == 0 || bone >= Pose.Length)
                continue;
            place += Vector3.Transform(vertex.Position, Pose[bone]) * weight;
            normal += Vector3.TransformNormal(vertex.Normal, Pose[bone]) * weight;
        }
        return (place, normal);
    }

    internal override void Draw(ModelBatch batch, in Viewpoint view, Material? replacement)
    {
        if (Mesh is not null && (replacement ?? Material) is { } material)
            batch.Add(Mesh, material, Object.World, Pose, CastsShadow, Ball);
    }
}
