using System.Text.Json;
using System.Text.Json.Serialization;

namespace Qov.Engine;

/// <summary>What a cue sheet's file says.</summary>
public sealed record CueSheetFile
{
    public List<Cue> Cues { get; init; } = [];
    public List<Wave> Waves { get; init; } = [];

    public static CueSheetFile Read(byte[] bytes) => JsonSerializer.Deserialize(bytes, SoundJson.Default.CueSheetFile) ?? new();

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, SoundJson.Default.CueSheetFile);
}

/// <summary>A sound as the game calls it.</summary>
public sealed record Cue
{
    public required int Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>One of them is played, never the same twice in a row.</summary>
    public required List<string> Waves { get; init; }
    public float Volume { get; init; } = 1;
    public List<string> Categories { get; init; } = [];

    /// <summary>The frames between which it goes round until it is stopped; no loop if the end is 0.</summary>
    public int LoopStart { get; init; }
    public int LoopEnd { get; init; }

    /// <summary>Seconds in which it dies away when it is stopped.</summary>
    public float Release { get; init; } = 0.05f;

    /// <summary>Half tones by which it differs from time to time.</summary>
    public float Vary { get; init; }

    /// <summary>It sounds from its place, and from this many metres on it can't be heard. 0: it sounds from everywhere.</summary>
    public float Reach { get; init; }
}

public sealed record Wave(string Name, int Rate, int Channels, int Frames);

/// <summary>The categories that cues belong to, and how many voices of each group may sound at once.</summary>
public sealed record SoundConfiguration
{
    public List<string> Categories { get; init; } = [];
    public List<int> VoiceLimits { get; init; } = [];

    public static SoundConfiguration Read(byte[] bytes) => JsonSerializer.Deserialize(bytes, SoundJson.Default.SoundConfiguration) ?? new();

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, SoundJson.Default.SoundConfiguration);
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(CueSheetFile))]
[JsonSerializable(typeof(SoundConfiguration))]
sealed partial class SoundJson : JsonSerializerContext;
