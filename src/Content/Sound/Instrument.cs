namespace Qov.Content;

/// <summary>One note to be played: seconds, half tones (60 is c4), force from 0 to 1.</summary>
public readonly record struct Note(double Start, double Length, double Pitch, float Force, int Seed)
{
    /// <summary>Half tones that it slides up (or down) on the way.</summary>
    public double Slide { get; init; }
}

/// <summary>Turns notes into sound. Instruments are described in text: what they are made of, and how they are touched.</summary>
public abstract class Instrument
{
    /// <summary>The line that describes it.</summary>
    public string Text { get; private set; } = "";

    /// <summary>Adds a note to the sound; what rings beyond its end is cut.</summary>
    public abstract void Play(in Note note, StereoSound into);

    public static Dictionary<string, Instrument> ReadAll(string file)
    {
        var all = new Dictionary<string, Instrument>();
        foreach (var line in SoundLine.Read(file))
        {
            string name = line.Word("the instrument's name"), body = line.Word("what it is made of");
            Instrument made = StruckInstrument.Bodies.TryGetValue(body, out var modes) ? new StruckInstrument(modes, line)
                : SungInstrument.Bodies.TryGetValue(body, out var formants) ? new SungInstrument(formants, line)
                : body == "air" ? new AirInstrument(line)
                : throw line.Error($"'{body}' is none of {string.Join(", ", StruckInstrument.Bodies.Keys.Concat(SungInstrument.Bodies.Keys))}, air");
            made.Text = line.Text;
            all[name] = made;
        }
        return all;
    }
}
