/*
 * Turns a record's fields into JSON properties inside an object that Json.Write has already
 * opened. Record.WriteFields makes the calls, and nested records and lists come back through
 * WriteRecord and WriteList. Copies of the struct share one Utf8JsonWriter, so everything lands in
 * the same output in the order of the calls. The request flag decides whether a null is left out
 * or written as an empty value.
 */
using System.Buffers;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Qov;

/// <summary>Writes a record's fields, one call each.</summary>
public readonly struct JsonWriter(Utf8JsonWriter json, bool request)
{
    readonly Utf8JsonWriter json = json;
    static readonly SearchValues<char> controls = SearchValues.Create("\t\n\r\0\v");

    public void Write(ReadOnlySpan<byte> key, int value) => json.WriteNumber(key, value);
    public void Write(ReadOnlySpan<byte> key, uint value) => json.WriteNumber(key, value);
    public void Write(ReadOnlySpan<byte> key, long value) => json.WriteNumber(key, value);
    /// <summary>
    /// NaN and infinity make WriteNumber throw, since JSON has no number for them.
    /// </summary>
    public void Write(ReadOnlySpan<byte> key, float value) => json.WriteNumber(key, value);
    public void Write(ReadOnlySpan<byte> key, double value) => json.WriteNumber(key, value);
    public void Write(ReadOnlySpan<byte> key, bool value) => json.WriteBoolean(key, value);
    public void Write(ReadOnlySpan<byte> key, DateTime value) => json.WriteString(key, ServerDate.Text(value));
    /// <summary>
    /// BitCast needs an enum of int's size; one based on byte would throw.
    /// </summary>
    public void WriteEnum<T>(ReadOnlySpan<byte> key, T value) where T : struct, Enum =>
        json.WriteNumber(key, Unsafe.BitCast<T, int>(value));

    public void Write(ReadOnlySpan<byte> key, string? value)
    {
        if (value != null || request) json.WriteString(key, Clean(value ?? ""));
    }

    public void Write(ReadOnlySpan<byte> key, JsonText value)
    {
        // Without bytes there is no value to follow the key, so the key is left out too, even in a
        // request.
        if (value.Bytes.IsEmpty) return;
        json.WritePropertyName(key);
        json.WriteRawValue(value.Bytes.Span, skipInputValidation: true);
    }

    public void WriteRecord<T>(ReadOnlySpan<byte> key, T? value) where T : Record, new()
    {
        if (value == null && !request) return;
        json.WritePropertyName(key);
        WriteRecord(value);
    }

    /// <summary>
    /// The writer is handed to the lambda as an argument, because a lambda in a struct cannot
    /// capture this.
    /// </summary>
    public void Write(ReadOnlySpan<byte> key, List<int>? list) =>
        WriteList(key, list, static (writer, value) => writer.json.WriteNumberValue(value));
    public void Write(ReadOnlySpan<byte> key, List<long>? list) =>
        WriteList(key, list, static (writer, value) => writer.json.WriteNumberValue(value));
    public void Write(ReadOnlySpan<byte> key, List<string>? list) =>
        WriteList(key, list, static (writer, value) => writer.json.WriteStringValue(writer.Clean(value)));

    public void WriteEnums<T>(ReadOnlySpan<byte> key, List<T>? list) where T : struct, Enum =>
        WriteList(key, list, static (writer, value) => writer.json.WriteNumberValue(Unsafe.BitCast<T, int>(value)));

    public void WriteRecords<T>(ReadOnlySpan<byte> key, List<T>? list) where T : Record, new() =>
        WriteList(key, list, static (writer, value) => writer.WriteRecord(value));

    void WriteList<T>(ReadOnlySpan<byte> key, List<T>? list, Action<JsonWriter, T> write)
    {
        if (list == null && !request) return;
        json.WriteStartArray(key);
        foreach (var value in list ?? []) write(this, value);
        json.WriteEndArray();
    }

    void WriteRecord<T>(T? value) where T : Record, new()
    {
        // A null entry of a list comes out as a default record even outside requests, so those
        // after it keep their index.
        json.WriteStartObject();
        (value ?? new T()).WriteFields(this);
        json.WriteEndObject();
    }

    /// <summary>
    /// The characters split on must match controls: in a request a, tab, b becomes ab, elsewhere
    /// the text stays whole.
    /// </summary>
    string Clean(string text) =>
        request && text.AsSpan().ContainsAny(controls) ? string.Concat(text.Split('\t', '\n', '\r', '\0', '\v')) : text;
}
