using System.Numerics;

namespace Qov.Engine;

/// <summary>What scenery hides from the main camera: it looks at the same triangles as the player, and past what gives way.</summary>
public static class Sight
{
    const int Columns = 16, Rows = 9;

    /// <summary>What is nearer than this part of the way to the fight is right before one's eyes.</summary>
    const float Near = 0.45f;

    /// <summary>A triangle of the scenery, from its first corner.</summary>
    readonly record struct Face(Vector3 Corner, Vector3 Side, Vector3 Other, Vector3 Normal, bool Stays);

    static readonly List<Face> faces = [];

    /// <summary>What covers the picture, though it stands before the fight: its share, and where the middle of it is.</summary>
    public static (float Share, Vector3 Where) Foreground(in Viewpoint view, Vector3 fight)
    {
        float near = Vector3.Distance(view.Position, fight) * Near;
        Gather(view.Position, Vector3.Distance(view.Position, view.ToWorld(new(0, 0, near))));
        var (count, sum) = (0, Vector3.Zero);
        for (int i = 0; i < Columns * Rows; i++)
        {
            var place = new Vector3((i % Columns + 0.5f) / Columns * view.Size.X, (i / Columns + 0.5f) / Rows * view.Size.Y, near);
            if (Nearest(view, view.ToWorld(place) - view.Position) is not { Y: > Outlook.Ground } hit)
                continue;
            count++;
            sum += hit;
        }
        return ((float)count / (Columns * Rows), sum / Math.Max(1, count));
    }

    /// <summary>Where scenery hides this place; null if one sees it.</summary>
    public static Vector3? First(in Viewpoint view, Vector3 target)
    {
        Gather(view.Position, Vector3.Distance(view.Position, target));
        return Nearest(view, target - view.Position);
    }

    /// <summary>All that comes so near to the eye.</summary>
    static void Gather(Vector3 eye, float reach)
    {
        faces.Clear();
        foreach (var renderer in Stage.Renderers)
            if (renderer is MeshRenderer { Mesh: { } mesh } && renderer.Object.Get<Scenery>() is { IsSky: false })
                for (int i = 0; i < mesh.Triangles.Length; i += 3)
                {
                    ref readonly var first = ref mesh.Vertices[mesh.Triangles[i]];
                    var a = first.Position + renderer.Object.Position - eye;
                    var b = mesh.Vertices[mesh.Triangles[i + 1]].Position + renderer.Object.Position - eye;
                    var c = mesh.Vertices[mesh.Triangles[i + 2]].Position + renderer.Object.Position - eye;
                    var nearest = Vector3.Clamp(Vector3.Zero, Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
                    if (nearest.LengthSquared() < reach * reach)
                        faces.Add(new(a + eye, b - a, c - a, first.Normal, first.Tint >> 24 == Scenery.Stays));
                }
    }

    static Vector3? Nearest(in Viewpoint view, Vector3 way)
    {
        const float Seen = 0.5f;
        float nearest = 1;
        foreach (var face in faces)
            if (Vector3.Dot(face.Normal, way) < 0 // its back isn't drawn
                && Meets(view.Position - face.Corner, way, face.Side, face.Other) is { } far && far < nearest
                && (face.Stays || view.Outlook.Leaves(view.Position + way * far, view.Position) > Seen))
                nearest = far;
        return nearest < 1 ? view.Position + way * nearest : null;
    }

    /// <summary>How far along a way it passes through a triangle.</summary>
    static float? Meets(Vector3 from, Vector3 way, Vector3 b, Vector3 c)
    {
        var side = Vector3.Cross(way, c);
        float size = Vector3.Dot(b, side);
        if (MathF.Abs(size) < 1e-9f)
            return null;
        float u = Vector3.Dot(from, side) / size;
        var other = Vector3.Cross(from, b);
        float v = Vector3.Dot(way, other) / size, far = Vector3.Dot(c, other) / size;
        return u >= 0 && v >= 0 && u + v <= 1 && far > 0 ? far : null;
    }
}
