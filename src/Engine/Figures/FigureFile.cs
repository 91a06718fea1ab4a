/*
 * Packs a figure's bones and surfaces into bytes and builds a FigureModel from them again. Both
 * directions follow one fixed order without field names, so they must change together. Materials
 * aren't stored: Read makes each anew from the stone's name, the glow and the tint. The matrices
 * from mesh to bone aren't either, as the model's constructor derives them from the bones.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Qov.Engine;

/// <summary>A figure's model in an archive.</summary>
public static class FigureFile
{
    /// <summary>A surface as it is written: its stone by name, its colour and the glow in its cracks.</summary>
    public readonly record struct Surface(Mesh Mesh, string Stone, Color Tint, Color Glow);

    /// <summary>How often the stone's grain repeats in a metre: fine enough that cracks look like hairs on a figure.</summary>
    const float Grain = 0.55f;

    public static byte[] Write(string name, FigureBone[] bones, IReadOnlyList<Surface> surfaces)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file, Encoding.UTF8);
        writer.Write(name);
        writer.Write((byte)bones.Length);
        foreach (var bone in bones)
        {
            writer.Write(bone.Name);
            // Signed, so that the negative parent of a root survives; a parent's number can be 127
            // at most.
            writer.Write((sbyte)bone.Parent);
            Write(bone.Place);
            Write(bone.Modelled);
        }
        writer.Write((byte)surfaces.Count);
        foreach (var (mesh, stone, tint, glow) in surfaces)
        {
            writer.Write(mesh.Name);
            writer.Write(stone);
            writer.Write(tint.Rgba);
            writer.Write(glow.Rgba);
            WriteMesh(mesh);
            // Without a coarse mesh the fine one is written twice, since Read expects two for each
            // surface.
            WriteMesh(mesh.Coarse ?? mesh);
        }
        writer.Flush();
        return file.ToArray();

        void Write(Vector3 v)
        {
            writer.Write(v.X);
            writer.Write(v.Y);
            writer.Write(v.Z);
        }

        void WriteMesh(Mesh mesh)
        {
            writer.Write(mesh.Vertices.Length);
            // The vertices go out as they lie in memory, so the field layout of Vertex is part of
            // the format.
            writer.Write(MemoryMarshal.AsBytes(mesh.Vertices.AsSpan()));
            writer.Write(mesh.Triangles.Length);
            writer.Write(MemoryMarshal.AsBytes(mesh.Triangles.AsSpan()));
        }
    }

    public static FigureModel Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file), Encoding.UTF8);
        string name = reader.ReadString();
        var bones = new FigureBone[reader.ReadByte()];
        for (int i = 0; i < bones.Length; i++)
            bones[i] = new FigureBone(reader.ReadString(), reader.ReadSByte(), Vector(), Vector());
        var surfaces = new FigureSurface[reader.ReadByte()];
        for (int i = 0; i < surfaces.Length; i++)
        {
            string part = reader.ReadString(), stone = reader.ReadString();
            Color tint = Color.FromRgba(reader.ReadUInt32()), glow = Color.FromRgba(reader.ReadUInt32());
            var material = Stone.Of(stone, glow);
            // Channel by channel the tint scales the stone's own colour: 0.8 under a tint of 0.5
            // gives 0.4. The tint's alpha plays no part.
            material.Color = new Color(material.Color.R * tint.R, material.Color.G * tint.G, material.Color.B * tint.B);
            // Only Z is kept from what the stone had set.
            material.Set("_Grain", material.GetVector("_Grain") with { X = Grain, Y = 0.25f, W = 1 });
            var (vertices, triangles) = (Items<Vertex>(), Items<int>());
            // The initializer runs after the constructor's arguments, so the coarse mesh is read
            // second, as it was written.
            var mesh = new Mesh(part, vertices, triangles) { Coarse = new Mesh(part, Items<Vertex>(), Items<int>()) };
            surfaces[i] = new FigureSurface(mesh, material);
        }
        return new FigureModel(name, bones, surfaces);

        Vector3 Vector() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

        T[] Items<T>() where T : unmanaged
        {
            var items = new T[reader.ReadInt32()];
            // Reads past the reader straight from its stream, which stands just behind the count;
            // a file that ends too early throws.
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
            return items;
        }
    }
}
