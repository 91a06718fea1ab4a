/*
 * Holds the four numbers that Random shifts along with each draw, and turns them into text and
 * back. ToString and the converter both fill a stack buffer through the private Write; the
 * converter's Read goes through Parse. The default state is stored as an empty string and comes
 * back as default.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace GwSystem.GwUtil;

/// <summary>Where a sequence of random numbers stands. Stored battles keep it as a text that is JSON itself.</summary>
[JsonConverter(typeof(RandomStateConverter))]
public readonly record struct RandomState(uint x, uint y, uint z, uint w)
{
    /// <summary>
    /// The longest text takes 83: four lines of up to 20 (mark, line end of two, 7 for the name, 10
    /// digits), then 3.
    /// </summary>
    const int MostLetters = 128;

    public static RandomState Parse(string text)
    {
        // Stored has no converter, so the object is read member by member; RandomState would lead
        // back to the converter, which wants a string.
        var stored = JsonSerializer.Deserialize<Stored>(text);
        return new(stored.x, stored.y, stored.z, stored.w);
    }

    public override string ToString() => new(Write(stackalloc char[MostLetters]));

    ReadOnlySpan<char> Write(Span<char> into)
    {
        int count = 0;
        // The mark ends the line before, so no comma follows w.
        Add(into, ref count, "{", "  \"x\": ", x);
        Add(into, ref count, ",", "  \"y\": ", y);
        Add(into, ref count, ",", "  \"z\": ", z);
        Add(into, ref count, ",", "  \"w\": ", w);
        Add(into, ref count, Environment.NewLine);
        Add(into, ref count, "}");
        return into[..count];
    }

    static void Add(Span<char> into, ref int count, string endOfLine, string name, uint value)
    {
        Add(into, ref count, endOfLine);
        Add(into, ref count, Environment.NewLine);
        Add(into, ref count, name);
        value.TryFormat(into[count..], out int digits, default, CultureInfo.InvariantCulture);
        count += digits;
    }

    static void Add(Span<char> into, ref int count, string text)
    {
        text.CopyTo(into[count..]);
        count += text.Length;
    }

    readonly record struct Stored(uint x, uint y, uint z, uint w);

    /// <summary>A battle is stored in each turn: this takes no memory.</summary>
    public sealed class RandomStateConverter : JsonConverter<RandomState>
    {
        public override RandomState Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetString() is { Length: > 0 } text ? Parse(text) : default;

        public override void Write(Utf8JsonWriter writer, RandomState value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value == default ? "" : value.Write(stackalloc char[MostLetters]));
    }
}
