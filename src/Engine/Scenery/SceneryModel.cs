using System.Runtime.InteropServices;
using System.Text;

namespace Qov.Engine;

/// <summary>A room or landscape as it is seen: its light is painted on it, so it costs no more than its triangles.</summary>
public sealed record SceneryModel(Mesh Mesh, Texture Texture)
{
    public static byte[] Write(Mesh mesh, byte[] picture)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file, Encoding.UTF8);
        writer.Write(mesh.Name);
        writer.Write(mesh.Vertices.Length);
        writer.Write(MemoryMarshal.AsBytes(mesh.Vertices.AsSpan()));
        writer.Write(mesh.Triangles.Length);
        writer.Write(MemoryMarshal.AsBytes(mesh.Triangles.AsSpan()));
        writer.Write(picture.Length);
        writer.Write(picture);
        writer.Flush();
        return file.ToArray();
    }

    internal static SceneryModel Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
        string name = reader.ReadString();
        var vertices = Items<Vertex>();
        var mesh = new Mesh(name, vertices, FromAbove(vertices, Items<int>()));
        return new SceneryModel(mesh, Texture.FromFile(reader.ReadBytes(reader.ReadInt32()), name));

        T[] Items<T>() where T : unmanaged
        {
            var items = new T[reader.ReadInt32()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
            return items;
        }
    }

    /// <summary>What stands high comes first, the floor last: eyes look down on it, and what lies hidden then costs nothing.</summary>
    static int[] FromAbove(Vertex[] vertices, int[] triangles)
    {
        return [.. triangles.Chunk(3).OrderByDescending(Middle).SelectMany(static corners => corners)];

        float Middle(int[] corners) => corners.Max(Height) + corners.Min(Height);
        float Height(int corner) => vertices[corner].Position.Y;
    }
}

/// <summary>Shows a <see cref="SceneryModel"/> where its object stands.</summary>
public sealed partial class Scenery : Component
{
    /// <summary>The opacity, of 255, of what never gives way to the eye: nobody sees the difference, but the shader does.</summary>
    public const uint Stays = 0xFE;

    [Authored] public SceneryModel? Model { get; set; }

    /// <summary>No fog lies before it.</summary>
    [Authored] public bool IsSky { get; set; }

    protected internal override void OnCreate()
    {
        if (Model is null)
            return;
        var renderer = Object.Need<MeshRenderer>();
        renderer.Mesh = Model.Mesh;
        renderer.Material = new Material(Shader.Plain) { Texture = Model.Texture };
        renderer.Material.Switch(IsSky ? "SKY" : "GIVES_WAY", true);
        if (IsSky)
            renderer.Material.Set("_Haze", 0);
    }
}
