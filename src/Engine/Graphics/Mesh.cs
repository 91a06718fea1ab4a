using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>A corner of a mesh. Up to four bones move it; weights are shares of 255.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Vertex(Vector3 position, Vector3 normal, Vector2 uv = default)
{
    public Vector3 Position = position;
    public Vector3 Normal = normal;
    public Vector2 Uv = uv;

    /// <summary>Four bytes: red, green, blue, alpha.</summary>
    public uint Tint = uint.MaxValue;

    /// <summary>Four bytes, each the number of a bone in the palette.</summary>
    public uint Bones;

    public uint Weights = 255;
}

/// <summary>The upright box around something.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public float Radius => (Max - Min).Length() / 2;
}

/// <summary>The ball around something.</summary>
public readonly record struct Ball(Vector3 Center, float Radius);

/// <summary>
/// A surface of triangles, clockwise as seen from their front. It is copied to the graphics memory when it is first drawn.
/// </summary>
public sealed class Mesh
{
    /// <summary>Fog is reckoned at corners: in a larger triangle of a room one would see that.</summary>
    const float LongestEdge = 4;

    Bounds? bounds;

    public Mesh(string name, Vertex[] vertices, int[] triangles)
    {
        Name = name;
        Vertices = vertices;
        Triangles = triangles;
    }

    public string Name { get; }
    public Vertex[] Vertices { get; }

    /// <summary>Three numbers of vertices for each triangle.</summary>
    public int[] Triangles { get; }

    /// <summary>The same with fewer triangles, for where it is small in the picture.</summary>
    public Mesh? Coarse { get; init; }

    public Bounds Bounds => bounds ??= Measure();

    internal GpuHandle? Array { get; set; }
    internal GpuHandle? VertexBuffer { get; set; }
    internal GpuHandle? TriangleBuffer { get; set; }

    /// <summary>The same without long edges. They are halved, so neighbours do the same to an edge that they share.</summary>
    public Mesh Divide()
    {
        var vertices = Vertices.ToList();
        var triangles = new List<int>(Triangles.Length);
        for (int i = 0; i < Triangles.Length; i += 3)
            Add(Triangles[i], Triangles[i + 1], Triangles[i + 2]);
        return new(Name, [.. vertices], [.. triangles]);

        void Add(int a, int b, int c)
        {
            float length = Length(a, b), next = Length(b, c), last = Length(c, a);
            if (length < next || length < last)
                Add(b, c, a);
            else if (length <= LongestEdge)
                triangles.AddRange(a, b, c);
            else
            {
                var (one, other) = (vertices[a], vertices[b]);
                int middle = vertices.Count;
                vertices.Add(one with { Position = (one.Position + other.Position) / 2, Uv = (one.Uv + other.Uv) / 2 });
                Add(a, middle, c);
                Add(middle, b, c);
            }
        }

        float Length(int from, int to) => Vector3.Distance(vertices[from].Position, vertices[to].Position);
    }

    /// <summary>Leaves the graphics memory. Drawn again, it comes back.</summary>
    public void Free()
    {
        Array?.Dispose();
        VertexBuffer?.Dispose();
        TriangleBuffer?.Dispose();
        Array = VertexBuffer = TriangleBuffer = null;
        Coarse?.Free();
    }

    public override string ToString() => $"{Name}, {Triangles.Length / 3} triangles";

    Bounds Measure()
    {
        if (Vertices.Length == 0)
            return default;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly Vertex vertex in Vertices.AsSpan())
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        return new Bounds(min, max);
    }
}
