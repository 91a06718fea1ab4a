/*
 * Turns the finished node tree into bytes. WriteAll flattens the tree, numbers nodes and parts,
 * and writes both counts, then a record for each object, then the members of each part. All
 * numbers are given before anything is written, so a reference can point further on. The order of
 * the writes is the format, so SceneFile has to change along with it.
 */
using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Writes the compact form that the client's <see cref="SceneFile"/> reads.</summary>
public sealed class SceneWriter
{
    static readonly AuthoredClass areaClass = AuthoredClass.Of(typeof(Area));
    /// <summary>
    /// The standard that Object compares with: members equal to it are left out, so the reader must
    /// start from the same values.
    /// </summary>
    static readonly Area newArea = new SceneObject("new", scene: new Scene("none")).NeedArea();

    readonly MemberWriter file = new();

    public static byte[] Write(IReadOnlyList<Node> roots) => new SceneWriter().WriteAll(roots);

    byte[] WriteAll(IReadOnlyList<Node> roots)
    {
        var nodes = new List<Node>();
        foreach (var root in roots)
            Collect(root, nodes);
        var parts = nodes.SelectMany(node => node.Parts).ToList();
        // Nodes and parts are each counted from 0, though they share one dictionary.
        for (int i = 0; i < nodes.Count; i++)
            file.Numbers.Add(nodes[i], i);
        for (int i = 0; i < parts.Count; i++)
            file.Numbers.Add(parts[i], i);

        file.Count(nodes.Count);
        file.Count(parts.Count);
        foreach (var node in nodes)
            Object(node);
        // Follows the same order in which Object listed the classes, which is what ties these
        // members to their parts.
        foreach (var part in parts)
            file.Members(part.Class.Type, part.Values.Select(pair => (pair.Key, pair.Value)).ToList(), withShape: false);

        return file.Finish(SceneFile.Mark);
    }

    /// <summary>
    /// Puts a parent before its children, so its number is lower than theirs.
    /// </summary>
    static void Collect(Node node, List<Node> into)
    {
        into.Add(node);
        foreach (var child in node.Children)
            Collect(child, into);
    }

    void Object(Node node)
    {
        // Zero stands for a root; a child of node 4 writes 5. The lookup also misses a parent that
        // was not collected, such as the holder that Expander puts above the roots.
        file.Count(node.Parent is { } parent && file.Numbers.TryGetValue(parent, out int number) ? number + 1 : 0);
        file.Count(file.Number(node.Title));
        var has = SceneFile.ObjectParts.None;
        if (node.IsHidden)
            has |= SceneFile.ObjectParts.Hidden;
        if (node.Layer != 0)
            has |= SceneFile.ObjectParts.Layer;
        if (node.Area is not null)
            has |= SceneFile.ObjectParts.Area;
        else if (node.Position != default || node.Angles != default || node.Scale != Vector3.One)
            has |= SceneFile.ObjectParts.Place;
        // Goes ahead of the optional data, as it tells the reader which of it follows.
        file.Byte((byte)has);
        if ((has & SceneFile.ObjectParts.Layer) != 0)
            file.Byte((byte)node.Layer);
        if ((has & SceneFile.ObjectParts.Place) != 0)
            foreach (var vector in new[] { node.Position, node.Angles, node.Scale })
                file.Floats([vector.X, vector.Y, vector.Z]);
        if (node.Area is { } area)
            file.Members(typeof(Area), [.. areaClass.Members.Select(member => (member, Plain(member.ValueIn(area))))
                .Where(pair => !Same(pair.Item2, Plain(pair.member.ValueIn(newArea))))], withShape: true);
        file.Count(node.Parts.Count);
        foreach (var part in node.Parts)
            file.Count(file.NumberOf(part.Class.Type));
    }

    /// <summary>A value of a living object in the form that the file takes.</summary>
    static object? Plain(object? value) => value switch
    {
        null or bool or float or double or string => value,
        Enum or IConvertible => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        Vector2 vector => new[] { vector.X, vector.Y },
        Color color => new[] { color.R, color.G, color.B, color.A },
        _ => throw new InvalidOperationException($"an area can't hold a {value.GetType()}"),
    };

    /// <summary>
    /// Equals would compare two arrays by identity, and unchanged vectors and colors would then be
    /// written each time.
    /// </summary>
    static bool Same(object? a, object? b) => a is float[] x && b is float[] y ? x.AsSpan().SequenceEqual(y) : Equals(a, b);
}
