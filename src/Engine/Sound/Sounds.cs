using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// Everything one hears. Without a device, or in a run that is stepped by hand, time passes for sounds all the same:
/// they end when they would.
/// </summary>
public static class Sounds
{
    static readonly Dictionary<string, CueSheet> sheets = [];
    static readonly OrderedDictionary<string, SoundCategory> categories = [];
    static readonly List<SoundSource> playing = new(256);
    static SampleDecoder? decoder;
    static SoundDevice? device;
    static List<int> voiceLimits = [];
    static double rest;
    static float[] heard = [];

    public static Mixer Mixer { get; private set; } = new(48000);

    /// <summary>The number that deciphers cue sheets and wave banks; 0 for plain ones.</summary>
    public static ulong Key { get; set; }

    /// <summary>The ear: sounds with a place are heard from here.</summary>
    public static SceneObject? Listener { get; set; }

    /// <summary>Gets what is heard, left and right in turn, when there is no device: for tests and recordings.</summary>
    public static Action<ReadOnlySpan<float>>? Recorder { get; set; }

    /// <summary>How many want it in the log.</summary>
    internal static int Reporters { get; set; }

    /// <summary>Somebody listens, so sounds must be decoded.</summary>
    static bool IsHeard => device is not null || Recorder is not null;

    /// <summary>Lets the player hear the game. Without a sound device it goes on in silence.</summary>
    public static void Open()
    {
        if (device is not null)
            return;
        device = SoundDevice.Open(Mixer, out string? reason);
        if (device is null)
            Log.Info($"no sound: {reason}");
    }

    public static void Close()
    {
        device?.Dispose();
        device = null;
        decoder?.Dispose();
        decoder = null;
    }

    /// <summary>What plays waits, or goes on where it was.</summary>
    internal static void Rest(bool rests) => device?.Rest(rests);

    internal static void Reset()
    {
        foreach (var source in playing)
            source.End();
        playing.Clear();
        if (device is null)
            Mixer = new(Mixer.Rate); // nothing of the last run is heard in this one
        sheets.Clear();
        ClearConfiguration();
        Key = 0;
        Listener = null;
        Recorder = null;
        Reporters = 0;
    }

    // Configuration

    public static void Configure(SoundConfiguration configuration)
    {
        ClearConfiguration();
        foreach (string name in configuration.Categories)
            categories[name] = new SoundCategory(name);
        voiceLimits = configuration.VoiceLimits;
    }

    public static void ClearConfiguration()
    {
        categories.Clear();
        voiceLimits = [];
    }

    public static SoundCategory? FindCategory(string name) => categories.GetValueOrDefault(name);

    /// <param name="number">Its place in the configuration, from 0.</param>
    public static SoundCategory? FindCategory(int number) =>
        number >= 0 && number < categories.Count ? categories.GetAt(number).Value : null;

    // Cue sheets

    /// <summary>Null if the binder has no such sheet, or if the key is wrong; the log tells why.</summary>
    public static CueSheet? AddCueSheet(SoundBinder binder, string name, string sheetFile, string bankFile)
    {
        try
        {
            if (binder.Read(sheetFile, Key) is { } bytes)
            {
                var sheet = new CueSheet(name, CueSheetFile.Read(bytes));
                if (binder.OpenBank(bankFile, Key) is { } bank)
                    sheet.Attach("", bank);
                return sheets[name] = sheet;
            }
            Log.Missing("cue sheet", $"{name} ({sheetFile})");
        }
        catch (Exception error) when (error is IOException or InvalidDataException or System.Text.Json.JsonException)
        {
            Log.Error($"cue sheet {name}: {error.Message}");
        }
        return null;
    }

    /// <summary>Before a fight, in which no sound may take memory.</summary>
    public static void GetReady()
    {
        foreach (var sheet in sheets.Values)
            sheet.GetReady();
    }

    public static void RemoveCueSheet(string name) => sheets.Remove(name);

    /// <summary>False if the binder has no such bank.</summary>
    public static bool AttachBank(CueSheet sheet, SoundBinder binder, string file, string name)
    {
        try
        {
            if (binder.OpenBank(file, Key) is { } bank)
            {
                sheet.Attach(name, bank);
                return true;
            }
            Log.Missing("wave bank", file);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"wave bank {file}: {error.Message}");
        }
        return false;
    }

    // Voices

    internal static void Begin(SoundSource source)
    {
        if (source.VoiceGroup >= 0 && source.VoiceGroup < voiceLimits.Count)
            Thin(source.VoiceGroup, voiceLimits[source.VoiceGroup]);
        playing.Remove(source);
        playing.Add(source);
    }

    internal static void Prepare(Samples samples)
    {
        if (!IsHeard)
            return;
        if (Clock.Stepped)
            samples.DecodeAll();
        else
            (decoder ??= new SampleDecoder(static () => device?.Refresh())).Request(samples);
    }

    /// <summary>Once a frame: what sources, categories and the camera have changed is heard from here on.</summary>
    internal static void Update(double seconds)
    {
        for (int i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Follow())
                playing.RemoveAt(i);
        if (device is not null)
        {
            device.Update();
            return;
        }
        rest += seconds * Mixer.Rate;
        int frames = (int)rest;
        rest -= frames;
        if (Recorder is null)
        {
            Mixer.Skip(frames);
            return;
        }
        if (heard.Length != frames * 2)
            heard = new float[frames * 2];
        Mixer.Render(heard);
        Mixer.Heard(Mixer.Position);
        Recorder(heard);
    }

    /// <summary>How loud a sound at this place is on the left and on the right.</summary>
    internal static (float Left, float Right) Hear(Vector3 place, float reach)
    {
        if (reach <= 0 || !Listener.Exists())
            return (1, 1);
        var way = place - Listener.Position;
        float distance = way.Length(), near = reach * 0.15f;
        float loud = distance <= near ? 1 : Math.Clamp((reach - distance) / (reach - near), 0, 1);
        float side = distance < 0.01f ? 0 : 0.7f * Vector3.Dot(way / distance, Listener.Right) * Math.Min(1, distance / near);
        return (loud * loud * MathF.Sqrt(1 - side), loud * loud * MathF.Sqrt(1 + side));
    }

    /// <summary>Ends the oldest voices of a group until there is room for one more.</summary>
    static void Thin(int group, int limit)
    {
        int count = 0;
        for (int i = playing.Count - 1; i >= 0; i--)
            if (playing[i].VoiceGroup == group && playing[i].IsPlaying && ++count >= limit)
                playing[i].End();
    }
}
