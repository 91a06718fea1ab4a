/*
 * Turns a text, a flag or a plain record into a binary object stream and back. Write puts a header
 * first, then the value as object 1, then an end mark; a record goes through WriteRecord, which
 * describes its class with WriteClass before giving the values. Read lets NrbfDecoder parse the
 * bytes and fills a fresh record field by field. Both directions take their members from FieldsOf,
 * so field names tie a stored value to its place.
 */
using System.Formats.Nrbf;
using System.Reflection;
using System.Text;

namespace GwSystem.GwIO;

/// <summary>
/// One value as a stream in MS-NRBF, the format in which earlier versions stored whole objects. Only texts, flags and the
/// asked record are read back, never a type that the stream names.
/// </summary>
static class ObjectStream
{
    const string Library = "Qov";
    /// <summary>
    /// Bytes by type, not just by value: as an int each would pick the four-byte overload of Write
    /// and shift all that follows.
    /// </summary>
    const byte PrimitiveMember = 0, StringMember = 1, PrimitiveArrayMember = 7, BooleanType = 1, Int32Type = 8;

    public static byte[] Write<T>(T value) where T : notnull
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write((byte)SerializationRecordType.SerializedStreamHeader);
        foreach (int number in (int[])[1, -1, 1, 0]) // the root is object 1; version 1.0
            writer.Write(number);
        switch (value)
        {
            case string text:
                WriteText(writer, 1, text);
                break;
            case bool flag:
                // A bare flag is stored as a System.Boolean object with one member, which the
                // decoder hands back as a primitive record.
                writer.Write((byte)SerializationRecordType.SystemClassWithMembersAndTypes);
                WriteClass(writer, typeof(bool).FullName!, [("m_value", flag)]);
                writer.Write(flag);
                break;
            default:
                WriteRecord(writer, value);
                break;
        }
        writer.Write((byte)SerializationRecordType.MessageEnd);
        return stream.ToArray();
    }

    /// <summary>
    /// Bytes that can't be decoded, or a value that doesn't fit its field, throw;
    /// LocalStorageManager.Load catches that and returns the default.
    /// </summary>
    public static T? Read<T>(byte[] bytes)
    {
        var root = NrbfDecoder.Decode(new MemoryStream(bytes));
        if (root is PrimitiveTypeRecord<T> { Value: var value })
            return value;
        // A record whose full type name has changed ends here, and its stored values count as
        // absent.
        if (root is not ClassRecord record || !record.TypeNameMatches(typeof(T)))
            return default;
        // The constructor runs, so a field that the stream lacks keeps its initial value; members
        // that the class no longer has are passed over.
        var result = Activator.CreateInstance<T>()!;
        foreach (var field in FieldsOf(typeof(T)).Where(field => record.HasMember(field.Name)))
            field.SetValue(result, record.GetRawValue(field.Name) is SZArrayRecord<bool> flags
                ? flags.GetArray() : record.GetRawValue(field.Name));
        return result;
    }

    static void WriteRecord(BinaryWriter writer, object value)
    {
        const int libraryId = 2;
        writer.Write((byte)SerializationRecordType.BinaryLibrary);
        writer.Write(libraryId);
        writer.Write(Library);
        var members = FieldsOf(value.GetType()).Select(field => (field.Name, field.GetValue(value)!)).ToList();
        writer.Write((byte)SerializationRecordType.ClassWithMembersAndTypes);
        WriteClass(writer, value.GetType().FullName!, members);
        writer.Write(libraryId);

        // Ids 1 and 2 belong to the record and its library, so the first text or array gets 3. For
        // SaveDataSystem the two flag arrays become 3 and 4.
        int nextId = libraryId;
        var arrays = new List<(int id, bool[] flags)>();
        foreach (var (_, member) in members)
        {
            // No default is needed: WriteClass has already thrown for other types. Values must
            // come in the order in which it listed the names.
            switch (member)
            {
                case bool flag: writer.Write(flag); break;
                case int number: writer.Write(number); break;
                case string text: WriteText(writer, ++nextId, text); break;
                case bool[] flags:
                    arrays.Add((++nextId, flags));
                    writer.Write((byte)SerializationRecordType.MemberReference);
                    writer.Write(nextId);
                    break;
            }
        }
        // The arrays follow once all members are written, under the ids that the references gave.
        foreach (var (id, flags) in arrays)
        {
            writer.Write((byte)SerializationRecordType.ArraySinglePrimitive);
            writer.Write(id);
            writer.Write(flags.Length);
            writer.Write(BooleanType);
            foreach (bool flag in flags)
                writer.Write(flag);
        }
    }

    static void WriteText(BinaryWriter writer, int id, string text)
    {
        writer.Write((byte)SerializationRecordType.BinaryObjectString);
        writer.Write(id);
        writer.Write(text);
    }

    /// <summary>What a class record says before its values: the object's id, the class, and its members with their types.</summary>
    static void WriteClass(BinaryWriter writer, string name, IReadOnlyList<(string name, object value)> members)
    {
        writer.Write(1);
        writer.Write(name);
        writer.Write(members.Count);
        foreach (var (member, _) in members)
            writer.Write(member);
        // An enum field is refused too, since a boxed enum is no int. The exception comes before
        // the file is touched, and Save doesn't catch it.
        var types = members.Select(static member => member.value switch
        {
            bool => (PrimitiveMember, BooleanType),
            int => (PrimitiveMember, Int32Type),
            bool[] => (PrimitiveArrayMember, BooleanType),
            string => (StringMember, (byte?)null),
            var other => throw new NotSupportedException($"{other.GetType()} can't be saved"),
        }).ToList();
        // All kinds come first, then the details of those that have one: a flag, a text and a
        // number give 0, 1, 0 and then 1, 8.
        foreach (var (kind, _) in types)
            writer.Write(kind);
        foreach (var (_, type) in types)
            if (type is { } known)
                writer.Write(known);
    }

    /// <summary>
    /// Properties and non-public fields are not saved.
    /// </summary>
    static FieldInfo[] FieldsOf(Type record) => record.GetFields(BindingFlags.Public | BindingFlags.Instance);
}
