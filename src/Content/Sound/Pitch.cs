namespace Qov.Content;

/// <summary>Notes as numbers: 60 is c4, each half tone is 1.</summary>
public static class Pitch
{
    static readonly int[] Steps = [9, 11, 0, 2, 4, 5, 7];

    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["69"] = [0, 4, 7, 9, 14], ["add9"] = [0, 4, 7, 14], ["madd9"] = [0, 3, 7, 14],
        ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["mmaj7"] = [0, 3, 7, 11], ["7sus4"] = [0, 5, 7, 10],
        ["9"] = [0, 4, 7, 10, 14], ["m9"] = [0, 3, 7, 10, 14], ["maj9"] = [0, 4, 7, 11, 14], ["9sus4"] = [0, 5, 7, 10, 14],
        ["m11"] = [0, 3, 7, 10, 17], ["maj7#11"] = [0, 4, 7, 11, 18], ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9],
        ["7b9"] = [0, 4, 7, 10, 13],
    };

    public static double Frequency(double note) => 440 * Math.Pow(2, (note - 69) / 12);

    /// <summary>Reads "f#5"; without a number the octave is that of the note before. False if it is no note.</summary>
    public static bool TryRead(ReadOnlySpan<char> text, ref int octave, out int note)
    {
        note = 0;
        if (text.Length == 0 || text[0] is < 'a' or > 'g')
            return false;
        int step = Steps[text[0] - 'a'], at = 1;
        for (; at < text.Length && text[at] is '#' or 'b'; at++)
            step += text[at] == '#' ? 1 : -1;
        if (at < text.Length && !int.TryParse(text[at..], out octave))
            return false;
        note = (octave + 1) * 12 + step;
        return true;
    }

    public static Chord? ReadChord(string text)
    {
        int slash = text.IndexOf('/');
        string name = slash < 0 ? text : text[..slash];
        int tail = name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1, octave = 0;
        if (!TryRead(name[..tail].ToLowerInvariant(), ref octave, out int root) || !Kinds.TryGetValue(name[tail..], out var kind))
            return null;
        int bass = root;
        if (slash >= 0 && !TryRead(text[(slash + 1)..].ToLowerInvariant(), ref octave, out bass))
            return null;
        return new Chord(bass % 12, [.. kind.Skip(kind.Length > 4 ? 1 : 0).Select(step => (root + step) % 12)]);
    }
}

/// <summary>The tones of a chord, as places in the octave. One of five tones leaves its root to the bass.</summary>
public sealed record Chord(int Bass, int[] Tones)
{
    /// <summary>
    /// The n-th tone of the chord, counted from 1 upwards from a note: so a pattern stays where it is while the harmony moves.
    /// Of two tones that would rub, a half tone apart, one is left out.
    /// </summary>
    public int Tone(int n, int from)
    {
        int last = Above(from);
        if (Tones.Contains((last + 1) % 12))
            last++;
        for (; n > 1; n--)
            last = Above(last + 2);
        return last;
    }

    int Above(int note)
    {
        while (!Tones.Contains(note % 12))
            note++;
        return note;
    }

    public int BassFrom(int from) => from + (Bass - from % 12 + 12) % 12;
}
