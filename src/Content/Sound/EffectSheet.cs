using Qov.Engine;

namespace Qov.Content;

/// <summary>One short sound: touches of instruments at their times.</summary>
public sealed record Effect(Place Place, List<(string Name, int Id)> Cues, IReadOnlyList<string> Categories,
    Dictionary<string, float> Settings, string Room)
{
    /// <summary>All that it is made of.</summary>
    public string Text { get; set; } = "";

    /// <summary>In LUFS, at its loudest moment; its own level comes on top.</summary>
    public float Loudness { get; init; }

    /// <summary>1 for what comes out of a mouth, and is then heard from its place.</summary>
    public int Channels { get; init; }

    public List<(Instrument Instrument, Note Note, float Pan)> Touches { get; } = [];

    public float Setting(string name, float otherwise = 0) => Settings.GetValueOrDefault(name, otherwise);

    public StereoSound Render()
    {
        var room = Reverb.Rooms[Room];
        using var dry = new StereoSound((int)((Touches.Max(touch => touch.Note.Start + touch.Note.Length) + 4) * StereoSound.Rate));
        foreach (var (instrument, note, pan) in Touches)
            if (pan == 0)
                instrument.Play(note, dry);
            else
            {
                using var own = new StereoSound(dry.Frames);
                instrument.Play(note, own);
                dry.Add(own, MathF.Sqrt(1 - pan), MathF.Sqrt(1 + pan));
            }
        dry.Trim(-60);
        var sound = new StereoSound(dry.Frames + (int)(room.Seconds * StereoSound.Rate));
        float wet = StereoSound.FromDecibels(Setting("wet", -9));
        sound.Add(dry, wet, wet);
        room.Fill(sound);
        sound.Add(dry, 1, 1);
        if (Channels == 1)
            sound.Narrow();
        MusicRenderer.Master(sound, Loudness + Setting("level"), whole: false);
        sound.Trim(-53, fade: 0.12);
        return sound;
    }
}

/// <summary>
/// The sounds of one cue sheet as text. A line that begins with a capital name and a number is a cue; the indented lines
/// under it are what is touched: when, which instrument, which note.
/// </summary>
public sealed class EffectSheet
{
    List<string> categories = [];
    float loudness = -22;
    int channels = 2;

    public List<Effect> Effects { get; } = [];

    /// <summary>Metres from which its sounds can't be heard; 0 if they have no place.</summary>
    public float Reach { get; private set; }

    /// <param name="higher">Half tones that everything lies higher.</param>
    public static EffectSheet Read(string file, IReadOnlyDictionary<string, Instrument> instruments, float higher = 0)
    {
        var sheet = new EffectSheet();
        Effect? effect = null;
        foreach (var line in SoundLine.Read(file))
            if (line.Indented)
            {
                var (instrument, note, pan) = ReadTouch(line, instruments);
                (effect ?? throw line.Error("there is no cue above"))
                    .Touches.Add((instrument, note with { Seed = effect.Touches.Count, Pitch = note.Pitch + higher }, pan));
                effect.Text += $"{line.Text}\n{instrument.Text}\n{higher}\n";
            }
            else if (line.Peek() is "categories")
            {
                line.Word("");
                sheet.categories = [];
                while (line.HasMore)
                    sheet.categories.Add(line.Word("a category"));
            }
            else if (line.Peek() is "reach")
            {
                line.Word("");
                sheet.Reach = line.Value("metres");
            }
            else if (line.Peek() is "loud")
            {
                line.Word("");
                sheet.loudness = line.Value("LUFS");
            }
            else if (line.Peek() is "channels")
            {
                line.Word("");
                sheet.channels = (int)line.Value("1 or 2");
            }
            else
                effect = sheet.ReadCue(line, effect);
        return sheet;
    }

    /// <summary>Cues that stand one below the other share what follows.</summary>
    Effect ReadCue(SoundLine line, Effect? above)
    {
        var cue = (line.Word("the cue's name"), (int)line.Value("its number"));
        if (above is { Touches.Count: 0 })
        {
            above.Cues.Add(cue);
            return above;
        }
        string room = Reverb.Rooms.ContainsKey(line.Peek() ?? "") ? line.Word("a room") : "niche";
        var effect = new Effect(line.Place, [cue], categories, line.Settings("level", "wet", "vary", "release", "kinds"),
            room)
        { Text = $"{loudness} {channels} {line.Text}", Loudness = loudness, Channels = channels };
        Effects.Add(effect);
        return effect;
    }

    static (Instrument Instrument, Note Note, float Pan) ReadTouch(SoundLine line, IReadOnlyDictionary<string, Instrument> instruments)
    {
        float time = line.Value("the time");
        string name = line.Word("the instrument"), tone = line.Word("the note");
        if (!instruments.TryGetValue(name, out var instrument))
            throw line.Error($"there is no instrument '{name}'");
        int octave = 4;
        if (!Pitch.TryRead(tone, ref octave, out int pitch))
            throw line.Error($"'{tone}' is no note");
        var set = line.Settings("long", "force", "slide", "pan");
        var note = new Note(time, set.GetValueOrDefault("long", 0.3f), pitch, set.GetValueOrDefault("force", 0.6f),
            0)
        { Slide = set.GetValueOrDefault("slide") };
        return (instrument, note, set.GetValueOrDefault("pan"));
    }
}
