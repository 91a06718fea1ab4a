/*
 * Renders a held note by reading a table with one period of its tone, once for each player, and
 * adds the result to a StereoSound. MakeTable sums the partials as the body colours them; Play
 * then mixes the players in short blocks, adds breath, and sends both channels through a low-pass
 * filter and the loudness curve of Shape. The tables are shared by the notes of an instrument and
 * must not be changed once made, while players, filters and dice belong to one call of Play.
 */
using System.Collections.Concurrent;

namespace Qov.Content;

/// <summary>
/// What is bowed, blown or sung, by one or by many: it sounds as long as it is held. The body colours every note at the same places.
/// </summary>
public sealed class SungInstrument : Instrument
{
    /// <summary>Where each body rings along: hertz, width, gain over the rest.</summary>
    public static readonly Dictionary<string, (float Hertz, float Width, float Gain)[]> Bodies = new()
    {
        ["strings"] = [(280, 160, 1.2f), (480, 200, 1), (1100, 500, 0.7f), (2500, 900, 0.5f)],
        ["cello"] = [(110, 60, 1.4f), (220, 90, 1.5f), (420, 160, 1.1f), (900, 350, 0.6f), (1800, 800, 0.35f)],
        ["flute"] = [(800, 900, 0.6f), (1900, 900, 0.25f)],
        ["horn"] = [(340, 220, 1.6f), (750, 350, 0.8f)],
        ["choir-oo"] = [(320, 90, 3), (780, 120, 1.3f), (2300, 250, 0.12f), (3200, 300, 0.06f)],
        ["choir-ah"] = [(680, 130, 2.4f), (1120, 160, 1.7f), (2550, 260, 0.5f), (3400, 320, 0.25f)],
        ["plain"] = [],
    };

    /// <summary>
    /// Pitch, loudness and filter are set anew every 32 frames, 1500 times a second. The table's
    /// size is a power of two so that the upper bits of a phase can serve as its index.
    /// </summary>
    const int TableBits = 11, TableSize = 1 << TableBits, Control = 32;

    readonly (float Hertz, float Width, float Gain)[] formants;
    /// <summary>
    /// By rounded pitch. Two threads may make the same table at once, but one is kept, and both
    /// would be alike, as they depend on the pitch and on readonly fields.
    /// </summary>
    readonly ConcurrentDictionary<int, float[]> tables = new();
    readonly float tilt, attack, release, players, spread, wobble, rate, breath, open, width, floor;

    public SungInstrument((float, float, float)[] body, SoundLine line)
    {
        formants = body;
        var set = line.Settings("tilt", "attack", "release", "players", "spread", "wobble", "rate", "breath", "open", "width", "floor");
        tilt = set.GetValueOrDefault("tilt", 1.2f); // how much darker each higher partial is
        attack = set.GetValueOrDefault("attack", 0.3f);
        release = set.GetValueOrDefault("release", 0.6f);
        players = set.GetValueOrDefault("players", 1);
        spread = set.GetValueOrDefault("spread", 7); // cents by which players differ
        wobble = set.GetValueOrDefault("wobble", 10); // vibrato, in cents
        rate = set.GetValueOrDefault("rate", 5);
        // No breath at all is 0 and skips the noise in Play, while "breath 0" means 0 decibels,
        // the factor 1.
        breath = set.TryGetValue("breath", out float level) ? StereoSound.FromDecibels(level) : 0;
        open = set.GetValueOrDefault("open", 5); // octaves above the note that pass at full force
        width = set.GetValueOrDefault("width", 0.7f);
        floor = set.GetValueOrDefault("floor", 0.15f); // how much of the tone is there without its body
    }

    public override void Play(in Note note, StereoSound into)
    {
        int start = (int)(note.Start * StereoSound.Rate);
        // A very short note is held for at least half the attack, where the curve has reached 0.5,
        // so that it can still be heard.
        double held = Math.Max(note.Length, attack * 0.5), frequency = Pitch.Frequency(note.Pitch);
        // Ends where Shape reaches zero: with the default release, 0.96 seconds after the note is
        // let go.
        int end = Math.Min(into.Frames, start + (int)((held + release * 1.6) * StereoSound.Rate));
        // Rounding affects the tone colour alone; the step below uses the exact frequency.
        float[] table = tables.GetOrAdd((int)Math.Round(note.Pitch), pitch => MakeTable(Pitch.Frequency(pitch)));
        var dice = new Dice(note.Seed);
        var crowd = new Player[(int)players];
        for (int i = 0; i < crowd.Length; i++)
            crowd[i] = MakePlayer(i, crowd.Length, ref dice);

        // The 1000 never shapes a sound, as toneLeft is set in each block before it filters
        // anything. The wind stays at twice the note's frequency.
        Filter toneLeft = new(1000), toneRight = new(1000), wind = new(frequency * 2, 0.2);
        Span<float> left = stackalloc float[Control], right = stackalloc float[Control];
        Span<float> wholeLeft = into.Left, wholeRight = into.Right;
        // Players out of step add up in power, not in amplitude, so four of them are divided by 2
        // and not by 4. The gain starts at 0 and carries over from block to block.
        float loud = (0.35f + 0.65f * note.Force) * note.Force / MathF.Sqrt(crowd.Length), gain = 0;
        for (int at = start; at < end; at += Control)
        {
            // The vibrato waits a quarter of a second and is full after 0.85: with a wobble of 10,
            // it is 5 cents wide at 0.55 seconds.
            double time = (double)(at - start) / StereoSound.Rate, shaking = wobble * Math.Clamp((time - 0.25) / 0.6, 0, 1);
            left.Clear();
            right.Clear();
            // The whole range of a uint is one period, so 440 hertz advance by about 39.4 million
            // a frame.
            double step = frequency / StereoSound.Rate * uint.MaxValue;
            if (note.Slide != 0)
                step *= Math.Pow(2, note.Slide / 12 * Math.Clamp(time / note.Length, 0, 1));
            // By reference, because Add and Next change the player; on a copy, phase and swings
            // would start over with each block.
            foreach (ref var player in crowd.AsSpan())
                player.Add(table, (uint)(step * Raised(player.Detune + shaking * player.Shake.Next() + 3 * player.Drift.Next())), left,
                    right);
            // The gain moves to the new level in 32 equal steps, for a jump between blocks would
            // be heard as a buzz.
            float level = loud * (float)Shape(time, held), change = (level - gain) / Control;
            // Loud moments and strong notes are brighter. At force 1 and open 5, the filter opens
            // from 1.85 octaves above the note in silence to 5.6 at the peak.
            double cut = frequency * Math.Pow(2, 0.6 + open * (0.25 + 0.75 * level / loud) * (0.4 + 0.6 * note.Force));
            toneLeft.Set(cut, 0.1);
            toneRight.Follow(toneLeft);
            if (breath > 0)
                for (int i = 0; i < Control; i++)
                {
                    // Added ahead of the filter and the gain, so the breath swells and fades with
                    // the tone.
                    float air = wind.Band(dice.Next()) * breath;
                    left[i] += air;
                    right[i] += air;
                }
            for (int i = 0; i < Math.Min(Control, end - at); i++)
            {
                gain += change;
                wholeLeft[at + i] += toneLeft.Low(left[i]) * gain;
                wholeRight[at + i] += toneRight.Low(right[i]) * gain;
            }
        }
    }

    /// <summary>2 to the power of so many cents, which are few: the first terms are exact to a thousandth of a cent.</summary>
    static double Raised(double cents)
    {
        // 2^(cents/1200) is e^x, here as its series up to x⁴. It doesn't suit large steps: 1200
        // cents would give 1.9985 instead of 2, so the slide uses Math.Pow.
        double x = cents * (Math.Log(2) / 1200);
        return 1 + x * (1 + x * (0.5 + x * (1.0 / 6 + x / 24)));
    }

    Player MakePlayer(int number, int count, ref Dice dice)
    {
        // Spreads the players evenly from left to right: three with a width of 0.7 stand at -0.7,
        // 0 and 0.7. One alone stands in the middle, which also avoids dividing by zero.
        double place = count > 1 ? width * (2.0 * number / (count - 1) - 1) : 0;
        uint phase = (uint)(uint.MaxValue * (0.5 + 0.499 * dice.Next()));
        // Someone alone strays by a scale of 2 cents whatever the spread is. The tempo is in
        // radians a second.
        double detune = (count > 1 ? spread : 2) * dice.Next(), tempo = 2 * Math.PI * rate * (1 + 0.12 * dice.Next()),
            wave = Math.PI * dice.Next();
        // The swings advance once a block, so their angles are for 32 frames: at a rate of 5, one
        // vibrato takes 300 blocks. The drift takes about 7 seconds.
        return new Player
        {
            Phase = phase,
            Detune = detune,
            Shake = new Swing(wave, tempo * Control / StereoSound.Rate),
            Drift = new Swing(wave * 2, 0.9 * Control / StereoSound.Rate),
            Left = (float)Math.Sqrt(0.5 - place / 2),
            Right = (float)Math.Sqrt(0.5 + place / 2),
        };
    }

    /// <summary>A sine that goes on by the same angle each time, without working it out anew.</summary>
    struct Swing(double from, double angle)
    {
        readonly double turnSine = Math.Sin(angle), turnCosine = Math.Cos(angle);
        double sine = Math.Sin(from), cosine = Math.Cos(from);

        public double Next()
        {
            // The old sine is needed for both new values, so it is put aside before it is
            // overwritten.
            double now = sine;
            sine = now * turnCosine + cosine * turnSine;
            cosine = cosine * turnCosine - now * turnSine;
            return now;
        }
    }

    struct Player
    {
        public uint Phase;
        public double Detune;
        public Swing Shake, Drift;
        public float Left, Right;

        /// <summary>The phase goes round by overflowing; its upper bits are the place in the table.</summary>
        public void Add(float[] table, uint step, Span<float> left, Span<float> right)
        {
            const int Fraction = 32 - TableBits;
            const float Unit = 1f / (1 << Fraction);
            uint phase = Phase;
            for (int i = 0; i < left.Length && i < right.Length; i++, phase += step)
            {
                int index = (int)(phase >> Fraction);
                // Straight line between two neighbours, by the lower 21 bits. The index goes up to
                // 2047, so index + 1 needs the table's extra last value.
                float value = table[index] + (table[index + 1] - table[index]) * (int)(phase & ((1u << Fraction) - 1)) * Unit;
                left[i] += value * Left;
                right[i] += value * Right;
            }
            Phase = phase;
        }
    }

    /// <summary>How loud it is: it grows softly, rests a little lower, and dies away after the note's end.</summary>
    double Shape(double time, double held)
    {
        if (time <= 0)
            return 0;
        // Rises to 1 at the end of the attack, then sinks towards 0.88. An attack of 0 never gets
        // to the division, since any later time takes the first branch.
        double grown = time >= attack ? 0.88 + 0.12 * Math.Exp(-(time - attack) / 0.8) : 0.5 - 0.5 * Math.Cos(Math.PI * time / attack);
        if (time <= held)
            return grown;
        // The same curve at the moment of letting go, so the fall starts without a jump, even if
        // the attack was not over.
        double end = held >= attack ? 0.88 + 0.12 * Math.Exp(-(held - attack) / 0.8) : 0.5 - 0.5 * Math.Cos(Math.PI * held / attack);
        double gone = (time - held) / (release * 1.6);
        // The factor 1 - gone brings the fall to exactly zero; halfway, about 0.04 of the level is
        // left. With a release of 0, gone is infinite and the tone stops at once.
        return gone >= 1 ? 0 : end * (Math.Exp(-5 * gone) * (1 - gone));
    }

    float[] MakeTable(double frequency)
    {
        var table = new float[TableSize + 1];
        // Keeps the partials below 15000 hertz, away from half the sample rate: 34 of them at 440
        // hertz, and no more than 90 for low notes.
        int count = Math.Clamp((int)(15000 / frequency), 1, 90);
        double power = 0;
        for (int n = 1; n <= count; n++)
        {
            double hertz = n * frequency, colour = formants.Length == 0 ? 1 : floor;
            // Adds the full gain at the place itself and half of it at a distance of wide: for
            // "choir-ah", 2.4 at 680 hertz and 1.2 at 810.
            foreach (var (place, wide, gain) in formants)
                colour += gain / (1 + Math.Pow((hertz - place) / wide, 2));
            double strength = Math.Pow(n, -tilt) * colour, turn = n * n * 0.7; // spread phases: no sharp peaks
            power += strength * strength / 2;
            for (int i = 0; i < TableSize; i++)
                table[i] += (float)(strength * Math.Sin(2 * Math.PI * n * i / TableSize + turn));
        }
        // A sine's mean square is half its squared strength, so this brings every table to an
        // effective level of 0.35, whatever its pitch or body.
        float scale = 0.35f / (float)Math.Sqrt(power);
        for (int i = 0; i < TableSize; i++)
            table[i] *= scale;
        // Copied after the scaling, so that reading past the last step leads smoothly into the
        // next period.
        table[TableSize] = table[0];
        return table;
    }
}
