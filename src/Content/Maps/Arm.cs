using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>An arm of stone that belongs to nobody. It reaches up out of the ground; rolled far enough, it lies. It is only seen.</summary>
static class Arm
{
    /// <summary>Of an arm of one metre: how far from its middle and its foot each part begins, how large it is, and how it leans.</summary>
    static readonly (float Side, float Up, Vector3 Size, float Roll)[] parts =
    [
        (0, 0, new(0.17f, 0.36f, 0.16f), 0), (0, 0.34f, new(0.13f, 0.28f, 0.12f), 0), // up to the wrist
        (0, 0.6f, new(0.2f, 0.19f, 0.09f), 0), (0.09f, 0.64f, new(0.055f, 0.2f, 0.06f), -38), // the hand and its thumb
        (-0.078f, 0.77f, new(0.04f, 0.15f, 0.05f), 9), (-0.027f, 0.78f, new(0.04f, 0.21f, 0.05f), 3),
        (0.025f, 0.78f, new(0.04f, 0.22f, 0.05f), -2), (0.076f, 0.78f, new(0.04f, 0.19f, 0.05f), -8),
    ];

    public static IEnumerable<Markup> Write(Markup arm, Vector3 foot, float length, float turn, float roll)
    {
        var stands = Space.Rotation(new(0, turn, roll));
        foreach (var (side, up, size, lean) in parts)
        {
            var part = new Markup("Box", arm.Place);
            Set("pos", Text(foot + Vector3.Transform(new Vector3(side, up, 0) * length, stands)));
            Set("size", Text(size * length));
            Set("turn", Text(turn));
            Set("roll", Text(roll + lean));
            Set("stone", arm.Text("stone") ?? "plaster");
            Set("color", arm.Text("color") ?? "#E8E4F4");
            Set("air", "yes");
            yield return part;

            void Set(string name, string text) => part.Attributes.Add(new MarkupValue(name, text, arm.Place));
        }
    }

    static string Text(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
    static string Text(Vector3 value) => $"{Text(value.X)} {Text(value.Y)} {Text(value.Z)}";
}
