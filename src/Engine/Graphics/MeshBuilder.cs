using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>
/// Models shapes in code. Each is added where <see cref="Place"/> says; edges sharper than the crease angle stay sharp,
/// all others are smoothed when the mesh is built.
/// </summary>
public sealed class MeshBuilder
{
    readonly List<Corner> corners = [];

    /// <summary>From the space of the next shapes to that of the mesh.</summary>
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    public Color Tint { get; set; } = Color.White;

    /// <summary>The bone that moves the next shapes.</summary>
    public int Bone { get; set; }

    /// <summary>Decides the bones of each corner instead, from its place in the mesh: up to four numbers and weights.</summary>
    public Func<Vector3, (uint Bones, uint Weights)>? Skin { get; set; }

    public MeshBuilder At(float x, float y, float z)
    {
        Place = Matrix4x4.CreateTranslation(x, y, z);
        return this;
    }

    /// <summary>A triangle, clockwise as seen from its front.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector2 uvA = default, Vector2 uvB = default, Vector2 uvC = default)
    {
        a = Vector3.Transform(a, Place);
        b = Vector3.Transform(b, Place);
        c = Vector3.Transform(c, Place);
        if (Place.GetDeterminant() < 0) // a mirror turns its triangles over
            (b, c, uvB, uvC) = (c, b, uvC, uvB);
        var face = Vector3.Cross(b - a, c - a);
        if (face.LengthSquared() < 1e-16f)
            return;
        Add(a, uvA, b, c);
        Add(b, uvB, c, a);
        Add(c, uvC, a, b);

        void Add(Vector3 at, Vector2 uv, Vector3 next, Vector3 last)
        {
            float cos = Vector3.Dot(Vector3.Normalize(next - at), Vector3.Normalize(last - at));
            corners.Add(new Corner(at, uv, Vector3.Normalize(face), MathF.Acos(Math.Clamp(cos, -1, 1)), Tint.Packed, (uint)Bone));
        }
    }

    /// <summary>Four corners, clockwise as seen from the front.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Triangle(a, b, c, new(0, 1), new(0, 0), new(1, 0));
        Triangle(a, c, d, new(0, 1), new(1, 0), new(1, 1));
    }

    public MeshBuilder Box(Vector3 size)
    {
        var h = size / 2;
        ReadOnlySpan<Vector3> p =
        [
            new(-h.X, -h.Y, -h.Z), new(-h.X, h.Y, -h.Z), new(h.X, h.Y, -h.Z), new(h.X, -h.Y, -h.Z),
            new(-h.X, -h.Y, h.Z), new(-h.X, h.Y, h.Z), new(h.X, h.Y, h.Z), new(h.X, -h.Y, h.Z),
        ];
        Quad(p[0], p[1], p[2], p[3]);
        Quad(p[7], p[6], p[5], p[4]);
        Quad(p[4], p[5], p[1], p[0]);
        Quad(p[3], p[2], p[6], p[7]);
        Quad(p[1], p[5], p[6], p[2]);
        Quad(p[4], p[0], p[3], p[7]);
        return this;
    }

    public MeshBuilder Sphere(float radius, int segments = 24) => Ellipsoid(new Vector3(radius), segments);

    public MeshBuilder Ellipsoid(Vector3 radii, int segments = 24)
    {
        var before = Place;
        Place = Matrix4x4.CreateScale(radii) * Place;
        Lathe(Arc(0, 0, 1, -90, 90, segments / 2), segments);
        Place = before;
        return this;
    }

    /// <summary>A round bar between two points, each end with its own radius and a round cap.</summary>
    public MeshBuilder Capsule(Vector3 from, Vector3 to, float radiusFrom, float radiusTo, int segments = 12)
    {
        var along = to - from;
        float length = along.Length();
        int rings = Math.Max(2, segments / 4);
        var before = Place;
        Place = Matrix4x4.CreateFromQuaternion(Turn(along)) * Matrix4x4.CreateTranslation(from) * Place;
        Lathe([.. Arc(0, 0, radiusFrom, -90, 0, rings), .. Arc(0, length, radiusTo, 0, 90, rings)], segments);
        Place = before;
        return this;
    }

    /// <summary>Turns a profile about the y axis: points of distance from it and height, upwards along the outside.</summary>
    public MeshBuilder Lathe(ReadOnlySpan<Vector2> profile, int segments = 24)
    {
        for (int i = 0; i + 1 < profile.Length; i++)
            for (int s = 0; s < segments; s++)
            {
                float u0 = (float)s / segments, u1 = (s + 1f) / segments, v0 = 1 - (float)i / (profile.Length - 1),
                    v1 = 1 - (i + 1f) / (profile.Length - 1);
                Vector3 a = Round(profile[i], u0), b = Round(profile[i + 1], u0), c = Round(profile[i + 1], u1), d = Round(profile[i], u1);
                Triangle(a, b, c, new(u0, v0), new(u0, v1), new(u1, v1));
                Triangle(a, c, d, new(u0, v0), new(u1, v1), new(u1, v0));
            }
        return this;

        static Vector3 Round(Vector2 point, float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector3(-sin * point.X, point.Y, cos * point.X);
        }
    }

    /// <summary>
    /// Gives a flat outline thickness: a blade, a wing, a crown. The outline runs clockwise in x and y and need not be convex;
    /// with a bevel its edges are cut off by that much.
    /// </summary>
    public MeshBuilder Extrude(ReadOnlySpan<Vector2> outline, float depth, float bevel = 0)
    {
        float front = -depth / 2, back = depth / 2;
        Vector2[] outer = outline.ToArray(), inner = bevel > 0 ? Shrink(outer, bevel) : outer;
        foreach ((int a, int b, int c) in Cut(inner))
        {
            Triangle(new(inner[a], front), new(inner[b], front), new(inner[c], front), inner[a], inner[b], inner[c]);
            Triangle(new(inner[c], back), new(inner[b], back), new(inner[a], back), inner[c], inner[b], inner[a]);
        }
        for (int i = 0; i < outer.Length; i++)
        {
            int j = (i + 1) % outer.Length;
            if (bevel > 0)
            {
                Quad(new(inner[j], front), new(inner[i], front), new(outer[i], front + bevel), new(outer[j], front + bevel));
                Quad(new(inner[i], back), new(inner[j], back), new(outer[j], back - bevel), new(outer[i], back - bevel));
            }
            Quad(new(outer[j], front + bevel), new(outer[i], front + bevel), new(outer[i], back - bevel), new(outer[j], back - bevel));
        }
        return this;
    }

    /// <summary>Points on a part of a circle about a height on the axis, from one angle up to another, for a profile.</summary>
    public static Vector2[] Arc(float x, float y, float radius, float fromDegrees, float toDegrees, int steps)
    {
        var points = new Vector2[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos((fromDegrees + (toDegrees - fromDegrees) * i / steps) * MathF.PI / 180);
            points[i] = new Vector2(MathF.Max(0, x + cos * radius), y + sin * radius);
        }
        return points;
    }

    /// <summary>A smooth line through some points, for profiles and outlines, in so many steps from each to the next.</summary>
    public static Vector2[] Curve(ReadOnlySpan<Vector2> points, int steps = 4)
    {
        var curve = new Vector2[(points.Length - 1) * steps + 1];
        for (int i = 0; i < curve.Length; i++)
        {
            int from = Math.Min(i / steps, points.Length - 2);
            float t = (float)i / steps - from;
            Vector2 a = points[Math.Max(from - 1, 0)], b = points[from], c = points[from + 1],
                d = points[Math.Min(from + 2, points.Length - 1)];
            curve[i] = b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        }
        return curve;
    }

    /// <summary>Joins equal corners. A crease of 0 degrees leaves every face flat, one of 180 smooths everything.</summary>
    public Mesh Build(string name, float crease = 40)
    {
        float limit = MathF.Cos(crease * MathF.PI / 180) - 1e-4f;
        var byPlace = new Dictionary<(int, int, int), List<int>>();
        for (int i = 0; i < corners.Count; i++)
        {
            var at = corners[i].At * 4096;
            ref List<int>? here = ref CollectionsMarshal.GetValueRefOrAddDefault(byPlace,
                ((int)MathF.Round(at.X), (int)MathF.Round(at.Y), (int)MathF.Round(at.Z)), out _);
            (here ??= []).Add(i);
        }

        var vertices = new List<Vertex>();
        int[] triangles = new int[corners.Count];
        foreach (List<int> here in byPlace.Values)
        {
            int first = vertices.Count;
            foreach (int i in here)
            {
                var vertex = Join(here, i, limit);
                int same = first;
                while (same < vertices.Count && !Alike(vertices[same], vertex))
                    same++;
                if (same == vertices.Count)
                    vertices.Add(vertex);
                triangles[i] = same;
            }
        }
        return new Mesh(name, [.. vertices], triangles);
    }

    Vertex Join(List<int> here, int index, float limit)
    {
        var corner = corners[index];
        Vector3 normal = default;
        foreach (int other in here)
            if (Vector3.Dot(corner.Face, corners[other].Face) >= limit)
                normal += corners[other].Face * corners[other].Angle;
        var (bones, weights) = Skin?.Invoke(corner.At) ?? (corner.Bone, 255);
        return new Vertex(corner.At, Vector3.Normalize(normal), corner.Uv) { Tint = corner.Tint, Bones = bones, Weights = weights };
    }

    static bool Alike(in Vertex a, in Vertex b) =>
        Vector3.DistanceSquared(a.Normal, b.Normal) < 1e-5f && Vector2.DistanceSquared(a.Uv, b.Uv) < 1e-8f
        && a.Tint == b.Tint && a.Bones == b.Bones && a.Weights == b.Weights;

    /// <summary>The shortest turn that lays the y axis along a direction.</summary>
    static Quaternion Turn(Vector3 along)
    {
        var to = along.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(along);
        if (to.Y < -0.9999f)
            return Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI);
        var axis = Vector3.Cross(Vector3.UnitY, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + to.Y));
    }

    static Vector2[] Shrink(Vector2[] outline, float by)
    {
        var inner = new Vector2[outline.Length];
        for (int i = 0; i < outline.Length; i++)
        {
            var before = Vector2.Normalize(outline[i] - outline[(i + outline.Length - 1) % outline.Length]);
            var after = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[i]);
            // Clockwise outlines have their inside to the right.
            var middle = new Vector2(before.Y, -before.X) + new Vector2(after.Y, -after.X);
            inner[i] = outline[i] + middle * (by / Math.Max(0.3f, middle.LengthSquared() / 2));
        }
        return inner;
    }

    /// <summary>Cuts an outline into triangles, ear by ear.</summary>
    static List<(int, int, int)> Cut(Vector2[] outline)
    {
        var left = Enumerable.Range(0, outline.Length).ToList();
        var found = new List<(int, int, int)>();
        for (int i = 0, tries = 0; left.Count > 2 && tries <= left.Count; i++, tries++)
        {
            int a = left[i % left.Count], b = left[(i + 1) % left.Count], c = left[(i + 2) % left.Count];
            if (Side(outline[a], outline[b], outline[c]) >= 0
                || left.Exists(p => p != a && p != b && p != c && Holds(outline[a], outline[b], outline[c], outline[p])))
                continue;
            found.Add((a, b, c));
            left.Remove(b);
            tries = 0;
        }
        return found;

        static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);
        static bool Holds(Vector2 a, Vector2 b, Vector2 c, Vector2 p) => Side(a, b, p) <= 0 && Side(b, c, p) <= 0 && Side(c, a, p) <= 0;
    }

    readonly record struct Corner(Vector3 At, Vector2 Uv, Vector3 Face, float Angle, uint Tint, uint Bone);
}
