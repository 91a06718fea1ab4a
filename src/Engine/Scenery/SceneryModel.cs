using System.Numerics;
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
        var mesh = new Mesh(name, Items<Vertex>(), Items<int>());
        return new SceneryModel(mesh, Texture.FromFile(reader.ReadBytes(reader.ReadInt32()), name));

        T[] Items<T>() where T : unmanaged
        {
            var items = new T[reader.ReadInt32()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
            return items;
        }
    }

    /// <summary>The ground and the outermost walls, which never give way to the eye, and all that may.</summary>
    internal (Mesh Shell, Mesh Things) Split()
    {
        var mesh = Mesh.Divide();
        // What stands high comes first, the floor last: eyes look down on it, and what lies hidden then costs nothing.
        var triangles = mesh.Triangles.Chunk(3).OrderByDescending(Middle).ToLookup(Stays);
        return (Part(true), Part(false));

        float Middle(int[] corners) => corners.Max(Height) + corners.Min(Height);
        float Height(int corner) => mesh.Vertices[corner].Position.Y;
        bool Stays(int[] corners) => corners.Max(Height) < Outlook.Ground || mesh.Vertices[corners[0]].Tint >> 24 == Scenery.Stays;
        Mesh Part(bool stays) => new(mesh.Name, mesh.Vertices, [.. triangles[stays].SelectMany(static corners => corners)]);
    }
}

/// <summary>Shows a <see cref="SceneryModel"/> where its object stands.</summary>
public sealed partial class Scenery : Component
{
    /// <summary>The opacity, of 255, of what never gives way to the eye: nobody sees the difference.</summary>
    public const uint Stays = 0xFE;

    [Authored] public SceneryModel? Model { get; set; }

    /// <summary>No fog lies before it.</summary>
    [Authored] public bool IsSky { get; set; }

    protected internal override void OnCreate()
    {
        if (Model is null)
            return;
        // What surrounds others is painted after them: what they hide of it costs nothing.
        if (IsSky)
        {
            Show(Model.Mesh, Model.Texture, order: 3).Set("_Haze", 0);
            return;
        }
        var (shell, things) = Model.Split();
        Show(things, Model.Texture, order: 1).Switch("GIVES_WAY", true);
        Show(shell, Model.Texture, order: 2);
    }

    Material Show(Mesh mesh, Texture texture, int order)
    {
        var renderer = Object.Add<MeshRenderer>();
        renderer.Order = order;
        renderer.Mesh = mesh;
        renderer.Material = new Material(Shader.Plain) { Texture = texture };
        renderer.Material.Switch("ROOM", true);
        return renderer.Material;
    }
}
