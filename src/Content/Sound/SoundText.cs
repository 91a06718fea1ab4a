using System.Globalization;

namespace Qov.Content;

/// <summary>A slip in a text that sounds are made from, with its place.</summary>
public sealed class SoundTextException(Place place, string message) : Exception(message)
{
    public Place Place => place;
}

/// <summary>One line of such a text, read word by word; what stands behind a "#" (after a space) is a remark.</summary>
public sealed class SoundLine
{
    readonly string file;
    readonly string[] words;
    int next;

    SoundLine(string file, int number, string text)
    {
        this.file = file;
        Number = number;
        Indented = text.Length > 0 && char.IsWhiteSpace(text[0]);
        words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    }

    public int Number { get; }
    public Place Place => new(file, Number);

    /// <summary>The line as it was written, without its remark.</summary>
    public string Text => string.Join(' ', words);
    public bool Indented { get; }
    public bool HasMore => next < words.Length;

    public static IEnumerable<SoundLine> Read(string file)
    {
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            int remark = line.StartsWith('#') ? 0 : line.IndexOf(" #", StringComparison.Ordinal);
            var read = new SoundLine(file, number, remark < 0 ? line : line[..remark]);
            if (read.HasMore)
                yield return read;
        }
    }

    public string Word(string what) => HasMore ? words[next++] : throw Error($"{what} is missing");

    public string? Peek() => HasMore ? words[next] : null;

    public float Value(string what)
    {
        string word = Word(what);
        return float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value : throw Error($"{what}: '{word}' is no number");
    }

    /// <summary>The rest as names with values, such as "level -6 pan 0.2".</summary>
    public Dictionary<string, float> Settings(params ReadOnlySpan<string> known)
    {
        var settings = new Dictionary<string, float>();
        while (HasMore)
        {
            string name = Word("a setting");
            if (!known.Contains(name))
                throw Error($"'{name}' is not known here; there are {string.Join(", ", known.ToArray())}");
            settings[name] = Value(name);
        }
        return settings;
    }

    public SoundTextException Error(string message) => new(Place, message);
}
