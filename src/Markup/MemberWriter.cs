/*
 * Collects values in a byte buffer and puts the tables they refer to in front of them at the end.
 * Value writes a kind byte and then the content, and calls itself for lists and, through Members,
 * for records. Texts, classes and member names get numbers on first use, and the body holds just
 * these numbers. Finish must therefore come last, once, when the numbers are complete: it lays
 * down the mark, the texts, the classes with their members, then the collected body.
 */
using System.Buffers.Binary;
using System.Text;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Writes members of classes so that the client's <see cref="SceneReader"/> takes them: each class's name and those of its members stand
/// once, before all else.
/// </summary>
sealed class MemberWriter
{
    /// <summary>
    /// Text to its number, which is also its position in the written table. Nothing may be removed,
    /// or the numbers in the body would point to other texts.
    /// </summary>
    readonly Dictionary<string, int> strings = [];
    readonly Dictionary<Type, Shape> shapes = [];
    readonly MemoryStream body = new();

    sealed class Shape(int number)
    {
        public int Number => number;
        /// <summary>
        /// Member name to its number within this class, counted from 0 in the order in which
        /// members first got a value, not in the order of declaration.
        /// </summary>
        public Dictionary<string, int> Members { get; } = [];
    }

    /// <summary>The numbers of what references lead to.</summary>
    public Dictionary<object, int> Numbers { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>A file with one record, as <see cref="AuthoredFile"/> reads it.</summary>
    public static byte[] Write(RecordValue record, ReadOnlySpan<byte> mark)
    {
        var file = new MemberWriter();
        file.Value(record);
        return file.Finish(mark);
    }

    /// <summary>The whole file.</summary>
    public byte[] Finish(ReadOnlySpan<byte> mark)
    {
        // The values have to be copied out first, because the same stream is emptied and then
        // takes the whole file.
        var written = body.ToArray();
        body.SetLength(0);
        body.Write(mark);
        // Class and member names join the texts before the table is counted and written; one added
        // later would have a number but no entry.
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
            // The name is already in the table, so this only looks its number up.
            Count(Number(type.FullName!));
            Count(shape.Members.Count);
            foreach (string member in shape.Members.Keys)
                Count(Number(member));
        }
        body.Write(written);
        return body.ToArray();
    }

    /// <summary>
    /// Writes the number of values, then a member number and a value for each. With withShape false
    /// the class number is left out, so the caller has to make the class known in another way, such
    /// as by NumberOf.
    /// </summary>
    public void Members(Type type, List<(AuthoredMember member, object? value)> values, bool withShape)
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
                // Moves the sign to the lowest bit so that small negative numbers stay short too:
                // 1 becomes 2, -1 becomes 1, -2 becomes 3.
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
                // The length has a single byte, so an array may have at most 255 floats.
                body.WriteByte((byte)floats.Length);
                Floats(floats);
                break;
            case Node node:
                Kind(SceneValue.Object);
                // The node must have its number in Numbers beforehand; otherwise the lookup
                // throws. The same holds for parts.
                Count(Numbers[node]);
                break;
            case Part part:
                Kind(SceneValue.Component);
                Count(Numbers[part]);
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
                // A boxed int or an enum lands here too, as the case above takes only long.
                // ValueReader.Read and RecordValue.Of convert to long beforehand.
                throw new InvalidOperationException($"a scene can't hold a {value.GetType()}");
        }
    }

    public int NumberOf(Type type) => ShapeOf(type).Number;

    Shape ShapeOf(Type type)
    {
        // The count is taken before the entry is added, so the first class gets 0 and the numbers
        // have no gaps.
        if (!shapes.TryGetValue(type, out var shape))
            shapes.Add(type, shape = new Shape(shapes.Count));
        return shape;
    }

    public int Number(string text)
    {
        if (!strings.TryGetValue(text, out int number))
            strings.Add(text, number = strings.Count);
        return number;
    }

    public void Byte(byte value) => body.WriteByte(value);

    void Kind(SceneValue kind) => body.WriteByte((byte)kind);

    public void Count(int count) => Packed((ulong)count);

    /// <summary>
    /// Writes seven bits a byte, the lowest first; a set top bit says that more follow. 300 becomes
    /// AC 02, and anything below 128 takes one byte.
    /// </summary>
    void Packed(ulong value)
    {
        for (; value >= 0x80; value >>= 7)
            body.WriteByte((byte)(value | 0x80));
        body.WriteByte((byte)value);
    }

    public void Floats(ReadOnlySpan<float> floats)
    {
        Span<byte> four = stackalloc byte[4];
        foreach (float number in floats)
        {
            BinaryPrimitives.WriteSingleLittleEndian(four, number);
            body.Write(four);
        }
    }
}
