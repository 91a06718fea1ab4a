using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Qov;

/// <summary>Records to compact JSON text and back.</summary>
public static class Json
{
    static readonly JsonWriterOptions options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, SkipValidation = true };

    const int UsualSize = 4096;

    public static string ToText(Record record)
    {
        using var text = Write(record);
        return Encoding.UTF8.GetString(text.Written);
    }

    /// <param name="record">What is written.</param>
    /// <param name="request">
    /// The server expects every key of a request, so what is unset goes out as its empty value, and texts lose their
    /// control characters. Elsewhere what is unset is left out.
    /// </param>
    public static ReadOnlyMemory<byte> ToBytes(Record record, bool request = false)
    {
        using var text = Write(record, request);
        return text.Written.ToArray();
    }

    /// <summary>The same, for who passes it on at once.</summary>
    internal static SpareWriter Write(Record record, bool request = false, int expected = UsualSize)
    {
        var text = new SpareWriter(expected);
        using var json = new Utf8JsonWriter(text, options);
        json.WriteStartObject();
        record.WriteFields(new JsonWriter(json, request));
        json.WriteEndObject();
        json.Flush();
        return text;
    }

    public static T Read<T>(string text) where T : Record, new() => Read<T>(Encoding.UTF8.GetBytes(text));

    /// <exception cref="JsonException">The text is no object, or a value is of another kind than its field.</exception>
    public static T Read<T>(ReadOnlyMemory<byte> text) where T : Record, new()
    {
        var json = new JsonReader(text);
        var record = new T();
        try
        {
            json.Start();
            record.ReadFields(ref json);
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException) // how the reader says "of another kind"
        {
            throw new JsonException($"{typeof(T).Name}: {error.Message}", error);
        }
        return record;
    }
}
