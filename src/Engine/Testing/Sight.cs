using System.Numerics;

namespace Qov.Engine;

/// <summary>What scenery hides from the main camera: it looks at the same triangles as the player, and past what gives way.</summary>
public static class Sight
{
    const int Columns = 16, Rows = 9;

    /// <summary>What is nearer than this part of the way to the fight is right before one's eyes.</summary>
    const float Near = 0.45f;

    /// <summary>What covers the picture, though it stands before the fight: its share, and where the middle of it is.</summary>
    public static (float Share, Vector3 Where) Foreground(in Viewpoint view, Vector3 fight)
    {
        float near = Vector3.Distance(view.Position, fight) * Near;
        var (count, sum) = (0, Vector3.Zero);
        for (int i = 0; i < Columns * Rows; i++)
        {
            var place = new Vector3((i % Columns + 0.5f) / Columns * view.Size.X, (i / Columns + 0.5f) / Rows * view.Size.Y, near);
            if (First(view, view.ToWorld(place)) is not { Y: > Outlook.Ground } hit)
                continue;
            count++;
            sum += hit;
        }
        return ((float)count / (Columns * Rows), sum / Math.Max(1, count));
    }

    /// <summary>Where scenery hides this place; null if one sees it.</summary>
    public static Vector3? First(in Viewpoint view, Vector3 target)
    {
        var way = target - view.Position;
        float nearest = 1;
        foreach (var renderer in Stage.Renderers)
            if (renderer is MeshRenderer { Mesh: { } mesh } && renderer.Object.Get<Scenery>() is { IsSky: false })
                nearest = Nearest(mesh, renderer.Object.Position, view, way, nearest);
        return nearest < 1 ? view.Position + way * nearest : null;
    }

    static float Nearest(Mesh mesh, Vector3 at, in Viewpoint view, Vector3 way, float nearest)
    {
        const float Seen = 0.5f;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            ref readonly var a = ref mesh.Vertices[mesh.Triangles[i]];
            if (Vector3.Dot(a.Normal, way) >= 0) // its back isn't drawn
                continue;
            var b = mesh.Vertices[mesh.Triangles[i + 1]].Position - a.Position;
            var c = mesh.Vertices[mesh.Triangles[i + 2]].Position - a.Position;
            if (Meets(view.Position - at - a.Position, way, b, c) is { } far && far < nearest
                && (a.Tint >> 24 == Scenery.Stays || view.Outlook.Leaves(view.Position + way * far, view.Position) > Seen))
                nearest = far;
        }
        return nearest;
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
