/*
 * Turns the text of a score into timed notes for each voice. Read goes through the lines once:
 * those before the first part set tempo, form, voices and the like, and the later ones are kept as
 * bars under their part. Only then does Unfold walk the form, so the tempo may stand below the
 * voices. For each part it reads the chords first, because Play needs them to turn the other lines
 * into notes. Items and Share give both of them their places in beats; Play makes seconds of
 * these.
 */
namespace Qov.Content;

/// <summary>A piece of music as text (content/music/README.md tells the notation), unfolded into notes.</summary>
public sealed class Score
{
    /// <summary>
    /// Strum and Loose are seconds: the delay from one tone of a chord to the next, and the measure
    /// of each note's random lateness. Notes fills up while Unfold runs, part after part.
    /// </summary>
    public sealed record Voice(string Name, Instrument Instrument, float Level, float Pan, float Room, int From, float Strum, float Loose,
        bool Ties)
    {
        public List<Note> Notes { get; } = [];
    }

    sealed record Line(SoundLine Source, List<List<string>> Bars);
    sealed record Part(Dictionary<string, Line> Lines, float From, float To);
    readonly record struct Item(double Start, double Length, string Text);

    static readonly Dictionary<string, float> Forces = new()
    {
        ["pp"] = 0.28f, ["p"] = 0.4f, ["mp"] = 0.52f, ["mf"] = 0.65f, ["f"] = 0.8f,
        ["ff"] = 0.95f
    };

    readonly Dictionary<string, Part> parts = [];
    readonly List<string> form = [];
    /// <summary>
    /// One beat in seconds, and below it the beats in a bar. Tempo 120 makes 60 / 120 = 0.5, so a
    /// bar of 4 lasts 2 seconds.
    /// </summary>
    double beat = 1;
    int beats = 4;
    string? loopPart = "";

    public List<Voice> Voices { get; } = [];
    public string Room { get; private set; } = "hall";

    /// <summary>In LUFS.</summary>
    public float Loudness { get; private set; } = -19;

    /// <summary>Seconds from the start until where the loop begins, and until the end.</summary>
    public double LoopStart { get; private set; }
    public double Length { get; private set; }
    public bool Loops => loopPart != null;

    public static Score Read(string file, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var score = new Score();
        Part? part = null;
        foreach (var line in SoundLine.Read(file))
        {
            string word = line.Word("a word");
            // Once a part is open, the first word of a line is taken for a voice or "chords", even
            // if it is "tempo". A second line of the same name replaces the first, and so a part
            // made with 'like' can change single voices.
            if (word.StartsWith('['))
                part = score.ReadPart(word, line);
            else if (part != null)
                part.Lines[word] = new Line(line, ReadBars(line));
            else
                score.ReadHead(word, line, instruments);
        }
        score.Unfold();
        return score;
    }

    void ReadHead(string word, SoundLine line, IReadOnlyDictionary<string, Instrument> instruments)
    {
        switch (word)
        {
            case "tempo": beat = 60 / line.Value(word); break;
            case "bar": beats = (int)line.Value(word); break;
            case "room":
                Room = Reverb.Rooms.ContainsKey(line.Peek() ?? "")
                ? line.Word(word) : throw line.Error($"there is no room '{line.Peek()}'"); break;
            case "loud": Loudness = line.Value(word); break;
            case "loop": loopPart = line.Word(word) is var name && name == "no" ? null : name; break;
            case "form":
                while (line.HasMore)
                    form.Add(line.Word("a part"));
                break;
            default:
                string instrument = line.Word("the instrument");
                if (!instruments.TryGetValue(instrument, out var found))
                    throw line.Error($"there is no instrument '{instrument}'");
                var set = line.Settings("level", "pan", "room", "from", "strum", "loose", "tie");
                Voices.Add(new Voice(word, found, set.GetValueOrDefault("level"), set.GetValueOrDefault("pan"),
                    set.GetValueOrDefault("room", -8), (int)set.GetValueOrDefault("from", 60), set.GetValueOrDefault("strum", 0.012f),
                    set.GetValueOrDefault("loose", 0.008f), set.GetValueOrDefault("tie") > 0));
                break;
        }
    }

    /// <summary>"[B]", or "[B like A]", which begins with the lines of A; then how loud: "p", or "p mf" for from and to.</summary>
    Part ReadPart(string word, SoundLine line)
    {
        string name = word.Trim('[', ']');
        Part? like = null;
        if (!word.EndsWith(']'))
        {
            if (line.Word("'like'") != "like")
                throw line.Error("expected 'like' and a part");
            string other = line.Word("a part").TrimEnd(']');
            like = parts.GetValueOrDefault(other) ?? throw line.Error($"there is no part '{other}' above");
        }
        // If A is "p mf", then "[B like A]" keeps 0.4 to 0.65, while "[B like A] f" is 0.8
        // throughout, as a single word sets both ends.
        float from = like?.From ?? Forces["mp"], to = like?.To ?? from;
        if (line.HasMore)
            from = to = Force(line);
        if (line.HasMore)
            to = Force(line);
        // The dictionary is copied, so that lines added to this part don't turn up in the part it
        // is like.
        return parts[name] = new Part(like == null ? [] : new(like.Lines), from, to);
    }

    static float Force(SoundLine line) =>
        Forces.TryGetValue(line.Word("how loud"), out float force) ? force : throw line.Error("how loud: pp, p, mp, mf, f or ff");

    static List<List<string>> ReadBars(SoundLine line)
    {
        var bars = new List<List<string>>();
        while (line.HasMore)
        {
            string word = line.Word("a note");
            if (word == "|")
                bars.Add([]);
            else if (bars.Count == 0)
                throw line.Error("bars begin with '|'");
            else
                bars[^1].AddRange(word.Replace("[", " [ ").Replace("]", " ] ").Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }
        // The '|' that closes a line has opened a bar with nothing in it, which is dropped here:
        // "| c5 | g5 |" has two bars. An empty bar in the middle stays, and is silent.
        if (bars.Count > 0 && bars[^1].Count == 0)
            bars.RemoveAt(bars.Count - 1);
        return bars;
    }

    void Unfold()
    {
        double time = 0;
        foreach (string name in form)
        {
            if (!parts.TryGetValue(name, out var part))
                throw new InvalidDataException($"The form names a part '{name}' that isn't there.");
            // This has to come before Play, which compares the part's time with LoopStart to
            // decide about ties.
            if (name == loopPart && LoopStart == 0)
                LoopStart = time;
            int bars = part.Lines.Values.Max(line => line.Bars.Count);
            var chords = part.Lines.TryGetValue("chords", out var harmony) ? ReadChords(harmony, bars) : [];
            foreach (var (voiceName, line) in part.Lines)
            {
                if (voiceName == "chords")
                    continue;
                var voice = Voices.Find(voice => voice.Name == voiceName) ?? throw line.Source.Error($"there is no voice '{voiceName}'");
                Play(voice, line, chords, part, bars, time);
            }
            time += bars * beats * beat;
        }
        Length = time;
    }

    List<(double Start, Chord Chord)> ReadChords(Line line, int bars)
    {
        var chords = new List<(double, Chord)>();
        foreach (var item in Items(line, bars))
            if (item.Text != ".")
                chords.Add((item.Start, Pitch.ReadChord(item.Text) ?? throw line.Source.Error($"'{item.Text}' is no chord")));
        return chords;
    }

    void Play(Voice voice, Line line, List<(double Start, Chord Chord)> chords, Part part, int bars, double time)
    {
        // The octave is handed on by reference through the whole line, so a note can set it for
        // those that follow. It is 4 again at the start of each part.
        int octave = 4, index = Voices.IndexOf(voice);
        foreach (var item in Items(line, bars))
        {
            string text = item.Text;
            if (text == ".")
                continue;
            float accent = text[^1] switch { '!' => 1.25f, '?' => 0.75f, _ => 1 };
            if (accent != 1)
                text = text[..^1];
            // From p to mf over 8 bars of 4 beats, a note at beat 16 gets 0.4 + 0.25 * 0.5 =
            // 0.525, and 0.656 with a '!'. An accented ff would pass 1 and is held there.
            float force = Math.Min(1, accent * (part.From + (part.To - part.From) * (float)(item.Start / (bars * beats))));
            // Starts come from divisions, so the small tolerance keeps a chord that begins
            // together with the note from being missed. Before the first chord the default pair
            // comes back, and its Chord is null.
            var chord = chords.LastOrDefault(chord => chord.Start <= item.Start + 1e-6).Chord;
            int number = 0;
            foreach (int pitch in Pitches(text, chord, voice, line, ref octave))
            {
                // The same in every round of the loop, or its seam would be heard.
                int seed = HashCode(index, (int)Math.Round(item.Start * 48), pitch, number);
                var dice = new Dice(seed);
                // A tone on the first beat of the loop is struck anew and not tied, because after
                // the jump back nothing before it would be sounding.
                if (voice.Ties && (item.Start > 0 || time > LoopStart) && Tie(voice, pitch, time + item.Start * beat, item.Length * beat))
                    continue;
                // The number rises only for tones that are struck, so tied ones cause no strum
                // delay. Half of the lateness is taken off the length: a note that begins 20 ms
                // late ends 10 ms late.
                double late = voice.Loose * (1 + dice.Next()) + voice.Strum * number++;
                voice.Notes.Add(new Note(time + item.Start * beat + late, item.Length * beat - late * 0.5, pitch,
                    Math.Clamp(force * (1 + 0.08f * dice.Next()), 0.05f, 1), seed));
            }
        }
    }

    /// <summary>Holds a tone on that the voice sounds already.</summary>
    static bool Tie(Voice voice, int pitch, double start, double length)
    {
        // Late notes end a little after their written place, so a gap or overlap of up to 0.1
        // seconds still counts as touching.
        int last = voice.Notes.FindLastIndex(note => note.Pitch == pitch);
        if (last < 0 || Math.Abs(voice.Notes[last].Start + voice.Notes[last].Length - start) > 0.1)
            return false;
        voice.Notes[last] = voice.Notes[last] with { Length = start + length - voice.Notes[last].Start };
        return true;
    }

    /// <summary>"c5", "3" (third tone of the chord), "B" (its bass), "*" (all of it), or several with "+".</summary>
    static List<int> Pitches(string text, Chord? chord, Voice voice, Line line, ref int octave)
    {
        var pitches = new List<int>();
        foreach (string tone in text.Split('+'))
        {
            if (Pitch.TryRead(tone, ref octave, out int note))
                pitches.Add(note);
            else if (chord == null)
                throw line.Source.Error($"'{tone}' is no note, and there is no chord here");
            else if (tone == "*")
                pitches.AddRange(chord.Tones.Select((_, i) => chord.Tone(i + 1, voice.From)));
            else if (tone == "B")
                pitches.Add(chord.BassFrom(voice.From));
            else if (int.TryParse(tone, out int n) && n > 0)
                pitches.Add(chord.Tone(n, voice.From));
            else
                throw line.Source.Error($"'{tone}' is no note");
        }
        return pitches;
    }

    /// <summary>
    /// The items of a line in beats, as often as the part needs it. What stands in a bar shares it evenly; "-" prolongs what was before.
    /// </summary>
    List<Item> Items(Line line, int bars)
    {
        var items = new List<Item>();
        for (int bar = 0; bar < bars; bar++)
        {
            // Share empties the queue, so it gets a copy: a line of 2 bars in a part of 8 is read
            // four times. It stops at a ']' that nothing opened, and the words left over give that
            // away.
            var words = new Queue<string>(line.Bars[bar % line.Bars.Count]);
            Share(words, bar * beats, beats, items, line.Source);
            if (words.Count > 0)
                throw line.Source.Error("a ']' too many");
        }
        return items;
    }

    static void Share(Queue<string> words, double start, double length, List<Item> items, SoundLine line)
    {
        var slots = new List<Queue<string>>();
        while (words.Count > 0 && words.Peek() != "]")
            slots.Add(TakeSlot(words, line));
        for (int i = 0; i < slots.Count; i++)
        {
            // With 4 beats, "c5 [e5 g5] . -" has four slots of 1 beat: e5 starts at 1 and g5 at
            // 1.5, each half a beat long, and the rest at 2 grows to 2 beats. Rests are items for
            // this reason, or the "-" would prolong g5. As the list holds the earlier bars too,
            // "-" reaches across the bar line; with nothing before it, it does nothing.
            double share = length / slots.Count, at = start + i * share;
            if (slots[i].Count > 1)
                Share(new(slots[i].Skip(1).SkipLast(1)), at, share, items, line);
            else if (slots[i].Peek() != "-")
                items.Add(new Item(at, share, slots[i].Peek()));
            else if (items.Count > 0)
                items[^1] = items[^1] with { Length = items[^1].Length + share };
        }
    }

    /// <summary>One word, or a group with its brackets.</summary>
    static Queue<string> TakeSlot(Queue<string> words, SoundLine line)
    {
        var slot = new Queue<string>();
        int depth = 0;
        do
        {
            if (words.Count == 0)
                throw line.Error("a ']' is missing");
            string word = words.Dequeue();
            depth += word switch { "[" => 1, "]" => -1, _ => 0 };
            slot.Enqueue(word);
        }
        while (depth > 0);
        return slot;
    }

    static int HashCode(params ReadOnlySpan<int> values)
    {
        // A product too large for an int wraps round. System.HashCode is seeded anew in each
        // process, but this gives the same number in every run, and with it the same music.
        int hash = 17;
        foreach (int value in values)
            hash = hash * 486187739 + value;
        return hash;
    }
}
