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
            var made = Make(body, line);
            made.Text = line.Text;
            all[name] = made;
        }
        return all;
    }

    static Instrument Make(string body, SoundLine line)
    {
        if (StruckInstrument.Bodies.TryGetValue(body, out var modes))
            return new StruckInstrument(modes, line);
        if (SungInstrument.Bodies.TryGetValue(body, out var formants))
            return new SungInstrument(formants, line);
        if (body == "air")
            return new AirInstrument(line);
        var known = StruckInstrument.Bodies.Keys.Concat(SungInstrument.Bodies.Keys);
        throw line.Error($"'{body}' is none of {string.Join(", ", known)}, air");
    }
}
