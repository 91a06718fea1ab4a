using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Qov;

/// <summary>Reads a record's fields. Unknown keys and nulls are passed over, a missing key leaves its field as it is.</summary>
public ref struct JsonReader(ReadOnlyMemory<byte> text)
{
    readonly ReadOnlyMemory<byte> text = text;
    Utf8JsonReader json = new(text.Span);

    internal void Start()
    {
        if (!json.Read()) throw new JsonException("Empty text");
        Expect(JsonTokenType.StartObject);
    }

    /// <summary>Moves to the next known field and returns its index in keys, or -1 at the end of the record.</summary>
    /// <param name="last">The index found before: fields mostly come in order, so the search begins after it.</param>
    public int Next(byte[][] keys, int last)
    {
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var field = -1;
            for (var i = 1; i <= keys.Length && field < 0; i++)
            {
                var candidate = (last + i) % keys.Length;
                if (json.ValueTextEquals(keys[candidate])) field = candidate;
            }
            json.Read();
            if (json.TokenType == JsonTokenType.Null) continue;
            if (field >= 0) return field;
            json.Skip();
        }
        return -1;
    }

    public void Read(ref int value) => value = json.GetInt32();
    public void Read(ref uint value) => value = json.GetUInt32();
    public void Read(ref long value) => value = json.GetInt64();
    public void Read(ref float value) => value = Finite(json.GetSingle());
    public void Read(ref double value) => value = Finite(json.GetDouble());
    public void Read(ref bool value) => value = json.GetBoolean();
    public void Read(ref string value) => value = json.GetString()!;
    public void Read(ref DateTime value) => value = ServerDate.Parse(json.GetString()) ?? default;
    public void ReadEnum<T>(ref T value) where T : struct, Enum => value = Unsafe.BitCast<int, T>(json.GetInt32());

    public void Read(ref JsonText value)
    {
        var start = (int)json.TokenStartIndex;
        json.Skip();
        value = new JsonText(text[start..(int)json.BytesConsumed]);
    }

    public void ReadRecord<T>(ref T? value) where T : Record, new()
    {
        Expect(JsonTokenType.StartObject);
        value = new T();
        value.ReadFields(ref this);
    }

    public void Read(ref List<int> list)
    {
        for (list = StartList<int>(); NextItem();) list.Add(json.GetInt32());
    }

    public void Read(ref List<long> list)
    {
        for (list = StartList<long>(); NextItem();) list.Add(json.GetInt64());
    }

    public void Read(ref List<string> list)
    {
        for (list = StartList<string>(); NextItem();) list.Add(json.GetString() ?? "");
    }

    public void ReadEnums<T>(ref List<T> list) where T : struct, Enum
    {
        for (list = StartList<T>(); NextItem();) list.Add(Unsafe.BitCast<int, T>(json.GetInt32()));
    }

    public void ReadRecords<T>(ref List<T> list) where T : Record, new()
    {
        for (list = StartList<T>(); NextItem();)
        {
            T? item = null;
            if (json.TokenType != JsonTokenType.Null)
                ReadRecord(ref item);
            list.Add(item ?? new T()); // an empty one keeps the others in their places
        }
    }

    /// <summary>One that is too large for its field would be read as infinite, which nothing can reckon with or write again.</summary>
    static T Finite<T>(T value) where T : INumberBase<T> =>
        T.IsFinite(value) ? value : throw new FormatException("a number is too large for its field");

    List<T> StartList<T>()
    {
        Expect(JsonTokenType.StartArray);
        return [];
    }

    bool NextItem() => json.Read() && json.TokenType != JsonTokenType.EndArray;

    void Expect(JsonTokenType type)
    {
        if (json.TokenType != type) throw new JsonException($"{json.TokenType} where {type} belongs, at {json.TokenStartIndex}");
    }
}
