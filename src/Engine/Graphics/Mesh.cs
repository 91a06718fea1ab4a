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
