using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;
using System.Text;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Writes the compact form that the client's <see cref="SceneFile"/> reads.</summary>
public sealed class SceneWriter
{
    static readonly AuthoredClass areaClass = AuthoredClass.Of(typeof(Area));
    static readonly Area newArea = new SceneObject("new", scene: new Scene("none")).NeedArea();

    readonly Dictionary<string, int> strings = [];
    readonly Dictionary<Type, Shape> shapes = [];
    readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);
    readonly MemoryStream body = new();

    sealed class Shape(int number)
    {
        public int Number => number;
        public Dictionary<string, int> Members { get; } = [];
    }

    public static byte[] Write(IReadOnlyList<Node> roots) => new SceneWriter().WriteAll(roots);

    byte[] WriteAll(IReadOnlyList<Node> roots)
    {
        var nodes = new List<Node>();
        foreach (var root in roots)
            Collect(root, nodes);
        var parts = nodes.SelectMany(node => node.Parts).ToList();
        for (int i = 0; i < nodes.Count; i++)
            numbers.Add(nodes[i], i);
        for (int i = 0; i < parts.Count; i++)
            numbers.Add(parts[i], i);

        Count(nodes.Count);
        Count(parts.Count);
        foreach (var node in nodes)
            Object(node);
        foreach (var part in parts)
            Members(part.Class.Type, part.Values.Select(pair => (pair.Key, pair.Value)).ToList(), withShape: false);

        var objects = body.ToArray();
        body.SetLength(0);
        body.Write(SceneFile.Mark);
        string[] texts = [.. shapes.SelectMany(shape => shape.Value.Members.Keys.Prepend(shape.Key.FullName!))];
        foreach (string text in texts)
            Number(text);
        Count(strings.Count);
        foreach (string text in strings.Keys)
        {
            byte[] bytes = Encoding.UTF8.GetBytes(text);
            Count(bytes.Length);
            body.Write(bytes);
        }
        Count(shapes.Count);
        foreach (var (type, shape) in shapes)
        {
            Count(Number(type.FullName!));
            Count(shape.Members.Count);
            foreach (string member in shape.Members.Keys)
                Count(Number(member));
        }
        body.Write(objects);
        return body.ToArray();
    }

    static void Collect(Node node, List<Node> into)
    {
        into.Add(node);
        foreach (var child in node.Children)
            Collect(child, into);
    }

    void Object(Node node)
    {
        Count(node.Parent is { } parent && numbers.TryGetValue(parent, out int number) ? number + 1 : 0);
        Count(Number(node.Title));
        var has = SceneFile.ObjectParts.None;
        if (node.IsHidden)
            has |= SceneFile.ObjectParts.Hidden;
        if (node.Layer != 0)
            has |= SceneFile.ObjectParts.Layer;
        if (node.Area is not null)
            has |= SceneFile.ObjectParts.Area;
        else if (node.Position != default || node.Angles != default || node.Scale != Vector3.One)
            has |= SceneFile.ObjectParts.Place;
        body.WriteByte((byte)has);
        if ((has & SceneFile.ObjectParts.Layer) != 0)
            body.WriteByte((byte)node.Layer);
        if ((has & SceneFile.ObjectParts.Place) != 0)
            foreach (var vector in new[] { node.Position, node.Angles, node.Scale })
                Floats([vector.X, vector.Y, vector.Z]);
        if (node.Area is { } area)
            Members(typeof(Area), [.. areaClass.Members.Select(member => (member, Plain(member.ValueIn(area)))).Where(pair => !Same(pair.Item2, Plain(pair.member.ValueIn(newArea))))], withShape: true);
        Count(node.Parts.Count);
        foreach (var part in node.Parts)
            Count(ShapeOf(part.Class.Type).Number);
    }

    void Members(Type type, List<(AuthoredMember member, object? value)> values, bool withShape)
    {
        var shape = ShapeOf(type);
        if (withShape)
            Count(shape.Number);
        Count(values.Count);
        foreach (var (member, value) in values)
        {
            if (!shape.Members.TryGetValue(member.Name, out int number))
                shape.Members.Add(member.Name, number = shape.Members.Count);
            Count(number);
            Value(value);
        }
    }

    void Value(object? value)
    {
        switch (value)
        {
            case null:
                Kind(SceneValue.Null);
                break;
            case bool truth:
                Kind(truth ? SceneValue.True : SceneValue.False);
                break;
            case long whole:
                Kind(SceneValue.Whole);
                Packed((ulong)(whole << 1 ^ whole >> 63));
                break;
            case float real:
                Kind(SceneValue.Float);
                Floats([real]);
                break;
            case double real:
                Kind(SceneValue.Double);
                Span<byte> eight = stackalloc byte[8];
                BinaryPrimitives.WriteDoubleLittleEndian(eight, real);
                body.Write(eight);
                break;
            case string text:
                Kind(SceneValue.Text);
                Count(Number(text));
                break;
            case float[] floats:
                Kind(SceneValue.Floats);
                body.WriteByte((byte)floats.Length);
                Floats(floats);
                break;
            case Node node:
                Kind(SceneValue.Object);
                Count(numbers[node]);
                break;
            case Part part:
                Kind(SceneValue.Component);
                Count(numbers[part]);
                break;
            case Elsewhere other:
                Kind(SceneValue.Elsewhere);
                Count(Number(other.Scene));
                Count(Number(other.Path));
                break;
            case RecordValue record:
                Kind(SceneValue.Record);
                Members(record.Class.Type, [.. record.Values.Select(pair => (pair.Key, pair.Value))], withShape: true);
                break;
            case List<object?> list:
                Kind(SceneValue.List);
                Count(list.Count);
                foreach (object? item in list)
                    Value(item);
                break;
            default:
                throw new InvalidOperationException($"a scene can't hold a {value.GetType()}");
        }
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

    static bool Same(object? a, object? b) => a is float[] x && b is float[] y ? x.AsSpan().SequenceEqual(y) : Equals(a, b);

    Shape ShapeOf(Type type)
    {
        if (!shapes.TryGetValue(type, out var shape))
            shapes.Add(type, shape = new Shape(shapes.Count));
        return shape;
    }

    int Number(string text)
    {
        if (!strings.TryGetValue(text, out int number))
            strings.Add(text, number = strings.Count);
        return number;
    }

    void Kind(SceneValue kind) => body.WriteByte((byte)kind);

    void Count(int count) => Packed((ulong)count);

    void Packed(ulong value)
    {
        for (; value >= 0x80; value >>= 7)
            body.WriteByte((byte)(value | 0x80));
        body.WriteByte((byte)value);
    }

    void Floats(ReadOnlySpan<float> floats)
    {
        Span<byte> four = stackalloc byte[4];
        foreach (float number in floats)
        {
            BinaryPrimitives.WriteSingleLittleEndian(four, number);
            body.Write(four);
        }
    }
}
