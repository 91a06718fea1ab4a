/*
 * Stores a time in JSON as invariant-culture text. The default value is written as an empty string
 * and read back as default, so a time that was not set stays apart from the rest.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>When a battle was stored, as a text that older programs read as well. To write it takes no memory.</summary>
[JsonConverter(typeof(WrittenTimeConverter))]
public readonly record struct WrittenTime(DateTime Time)
{
    public sealed class WrittenTimeConverter : JsonConverter<WrittenTime>
    {
        public override WrittenTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.GetString() is not { Length: > 0 } text)
                return default;
            // Text that can't be parsed becomes the Unix epoch, not default, so it still counts as
            // a time.
            return new(DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : DateTime.UnixEpoch);
        }

        public override void Write(Utf8JsonWriter writer, WrittenTime value, JsonSerializerOptions options)
        {
            // The invariant format leaves out fractions of a second.
            Span<char> text = stackalloc char[64];
            int length = 0;
            if (value != default)
                value.Time.TryFormat(text, out length, default, CultureInfo.InvariantCulture);
            writer.WriteStringValue(text[..length]);
        }
    }
}
