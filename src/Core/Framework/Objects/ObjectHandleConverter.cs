/*
 * Stores a handle as a JSON object with the fields _id and init, and rebuilds it from the id
 * alone.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace GwSystem.GwObject;

/// <summary>Handles as stored battles have them.</summary>
public sealed class ObjectHandleConverter : JsonConverter<ObjectHandle>
{
    readonly record struct Stored(int _id, bool init);

    public override ObjectHandle Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        new() { Id = JsonSerializer.Deserialize<Stored>(ref reader)._id };

    public override void Write(Utf8JsonWriter writer, ObjectHandle value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        writer.WriteNumber(nameof(Stored._id), value.Id);
        // Derived from the id, not from the handle's private flag: id 0 writes false, id 7 writes
        // true.
        writer.WriteBoolean(nameof(Stored.init), value.Valid);
        writer.WriteEndObject();
    }
}
