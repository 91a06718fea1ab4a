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
    /// <summary>How high a waist is in the figure for which clips are written.</summary>
    const float CommonWaist = 0.97f;

    readonly Dictionary<Clip, int[]> bindings = [];
    readonly Dictionary<Clip, Rubble?> rubble = [];

    public FigureModel(string name, FigureBone[] bones, FigureSurface[] surfaces)
    {
        Name = name;
        Bones = bones;
        Surfaces = surfaces;
        FromMesh = Array.ConvertAll(Modelled(bones), Space.Inverse);
        Size = Array.Find(bones, static bone => bone.Name == "WAIST").Place.Y is > 0 and var high ? high / CommonWaist : 1;
    }

    public string Name { get; }
    public FigureBone[] Bones { get; }
    public FigureSurface[] Surfaces { get; }

    /// <summary>How long its legs are beside those for which clips are written: so much of their metres it goes, sinks and leaps.</summary>
    public float Size { get; }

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

    /// <summary>How a bone stands at a moment of a clip, seen from the one that carries it.</summary>
    public (Quaternion Turn, Vector3 Place) At(Clip? clip, int bone, float time) =>
        clip is not null && RubbleOf(clip) is { } rubble && time >= rubble.From ? rubble.At(bone, time) : Whole(clip, bone, time);

    /// <summary>The same as long as the figure is whole.</summary>
    internal (Quaternion Turn, Vector3 Place) Whole(Clip? clip, int bone, float time)
    {
        int track = clip is null ? -1 : Array.IndexOf(BonesOf(clip), bone);
        return track < 0 ? (Quaternion.Identity, Bones[bone].Place)
            : (Space.Rotation(clip!.At(clip.Tracks[track].Turns, time)), Bones[bone].Place + clip.At(clip.Tracks[track].Moves, time) * Size);
    }

    /// <summary>Finds out what a clip does with it. Otherwise that is left to the first who plays it.</summary>
    public void Prepare(Clip clip)
    {
        BonesOf(clip);
        RubbleOf(clip);
    }

    Rubble? RubbleOf(Clip clip)
    {
        if (!rubble.TryGetValue(clip, out var found))
            rubble[clip] = found = Array.Find(clip.Tracks, static track => track.Bone == Clip.Breaks) is { Moves: [var how, ..] }
                ? new Rubble(this, clip, how.Value) : null;
        return found;
    }

    /// <summary>For each bone the box around what was modelled on it, seen from it; null if nothing was.</summary>
    internal Bounds?[] Boxes()
    {
        var boxes = new Bounds?[Bones.Length];
        foreach (var surface in Surfaces)
            foreach (var vertex in (surface.Mesh.Coarse ?? surface.Mesh).Vertices)
                if ((byte)vertex.Weights > 127)
                {
                    byte bone = (byte)vertex.Bones;
                    var place = Vector3.Transform(vertex.Position, FromMesh[bone]);
                    var box = boxes[bone] ?? new(place, place);
                    boxes[bone] = new(Vector3.Min(box.Min, place), Vector3.Max(box.Max, place));
                }
        return boxes;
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
        {
            bindings[clip] = numbers = new int[clip.Tracks.Length];
            for (int i = 0; i < numbers.Length; i++)
                numbers[i] = NumberOf(clip.Tracks[i].Bone);
        }
        return numbers;
    }

    int NumberOf(string bone)
    {
        for (int i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == bone)
                return i;
        return -1;
    }
}
