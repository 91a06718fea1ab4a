using Qov.Engine;

namespace Qov.Content;

/// <summary>One short sound: touches of instruments at their times.</summary>
public sealed record Effect(SoundLine Source, List<(string Name, int Id)> Cues, Dictionary<string, float> Settings, string Room)
{
    public List<(Instrument Instrument, Note Note, float Pan)> Touches { get; } = [];

    public float Setting(string name, float otherwise = 0) => Settings.GetValueOrDefault(name, otherwise);

    public StereoSound Render()
    {
        var room = Reverb.Rooms[Room];
        double length = Touches.Max(touch => touch.Note.Start + touch.Note.Length) + 3 + room.Seconds;
        var sound = new StereoSound((int)(length * StereoSound.Rate));
        foreach (var (instrument, note, pan) in Touches)
        {
            var own = new StereoSound(sound.Frames);
            instrument.Play(note, own);
            sound.Add(own, MathF.Sqrt(1 - pan), MathF.Sqrt(1 + pan));
        }
        float wet = StereoSound.FromDecibels(Setting("wet", -9));
        sound.Add(room.Answer(sound), wet, wet);
        MusicRenderer.Master(sound, -24 + Setting("level"), whole: false);
        return sound.Trim(-66);
    }
}

/// <summary>
/// The sounds of one cue sheet as text. A line that begins with a capital name and a number is a cue; the indented lines
/// under it are what is touched: when, which instrument, which note.
/// </summary>
public sealed class EffectSheet
{
    readonly List<string> categories = [];

    public List<Effect> Effects { get; } = [];

    public IReadOnlyList<string> Categories => categories;

    /// <summary>Metres from which its sounds can't be heard; 0 if they have no place.</summary>
    public float Reach { get; private set; }

    public static EffectSheet Read(string file, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var sheet = new EffectSheet();
        Effect? effect = null;
        foreach (var line in SoundLine.Read(file))
            if (line.Indented)
                (effect ?? throw line.Error("there is no cue above")).Touches.Add(ReadTouch(line, instruments));
            else if (line.Peek() is "categories")
            {
                line.Word("");
                while (line.HasMore)
                    sheet.categories.Add(line.Word("a category"));
            }
            else if (line.Peek() is "reach")
            {
                line.Word("");
                sheet.Reach = line.Value("metres");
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
        var effect = new Effect(line, [cue], line.Settings("level", "wet", "vary", "release", "loop"), room);
        Effects.Add(effect);
        return effect;
    }

    static (Instrument, Note, float) ReadTouch(SoundLine line, IReadOnlyDictionary<string, Instrument> instruments)
    {
        float time = line.Value("the time");
        string name = line.Word("the instrument"), tone = line.Word("the note");
        if (!instruments.TryGetValue(name, out var instrument))
            throw line.Error($"there is no instrument '{name}'");
        int octave = 4;
        if (!Pitch.TryRead(tone, ref octave, out int pitch))
            throw line.Error($"'{tone}' is no note");
        var set = line.Settings("long", "force", "slide", "pan");
        var note = new Note(time, set.GetValueOrDefault("long", 0.3f), pitch, set.GetValueOrDefault("force", 0.6f), line.Number) { Slide = set.GetValueOrDefault("slide") };
        return (instrument, note, set.GetValueOrDefault("pan"));
    }
}
