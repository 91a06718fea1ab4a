using System.Numerics;

namespace Qov.Engine;

/// <summary>A bone of a figure at rest: its place seen from the one that carries it, which stands before it in the list.</summary>
/// <param name="Modelled">Degrees by which it was turned while the figure was modelled; at rest all bones are upright.</param>
public readonly record struct FigureBone(string Name, int Parent, Vector3 Place, Vector3 Modelled = default);

/// <summary>A part of a figure's surface that is made of one material.</summary>
public sealed record FigureSurface(Mesh Mesh, Material Material);

/// <summary>A figure to be shown any number of times: surfaces, and the skeleton that moves them.</summary>
public sealed class FigureModel
{
    readonly Dictionary<Clip, int[]> bindings = [];

    public FigureModel(string name, FigureBone[] bones, FigureSurface[] surfaces)
    {
        Name = name;
        Bones = bones;
        Surfaces = surfaces;
        FromMesh = Array.ConvertAll(Modelled(bones), Space.Inverse);
    }

    public string Name { get; }
    public FigureBone[] Bones { get; }
    public FigureSurface[] Surfaces { get; }

    /// <summary>For each bone the way from the mesh to the bone's own space.</summary>
    internal Matrix4x4[] FromMesh { get; }

    /// <summary>Where the bones were in the mesh when it was modelled.</summary>
    public static Matrix4x4[] Modelled(FigureBone[] bones)
    {
        var places = new Matrix4x4[bones.Length];
        for (int i = 0; i < bones.Length; i++)
        {
            var (_, parent, place, angles) = bones[i];
            places[i] = Matrix4x4.CreateFromQuaternion(Space.Rotation(angles)) * Matrix4x4.CreateTranslation(place) * (parent < 0
                ? Matrix4x4.Identity : places[parent]);
        }
        return places;
    }

    /// <summary>How far along its z what was modelled on a bone reaches: the length of a weapon from the hand.</summary>
    public float LengthOn(int bone)
    {
        float length = 0;
        foreach (var surface in Surfaces)
            foreach (var vertex in surface.Mesh.Vertices)
                if ((byte)vertex.Bones == bone && (byte)vertex.Weights > 127)
                    length = MathF.Max(length, Vector3.Transform(vertex.Position, FromMesh[bone]).Z);
        return length;
    }

    /// <summary>An object that shows it, for others to copy. It lies in no loaded scene and gets no hooks.</summary>
    public SceneObject ToTemplate()
    {
        var template = new SceneObject(Name, scene: new Scene(Name));
        template.Add(new Figure { Model = this });
        template.Add(new ClipPlayer());
        return template;
    }

    /// <summary>For each track of a clip the number of the bone that it moves, -1 if this figure has none of that name.</summary>
    internal int[] BonesOf(Clip clip)
    {
        if (!bindings.TryGetValue(clip, out int[]? numbers))
            bindings[clip] = numbers = Array.ConvertAll(clip.Tracks, track => Array.FindIndex(Bones, bone => bone.Name == track.Bone));
        return numbers;
    }
}
