/*
 * Renders a struck or plucked note as a sum of decaying sine waves and adds it to what the
 * StereoSound already holds. The constructor turns a text line into fixed settings; Play derives
 * two slightly detuned oscillators from each partial, keeps them in a State made for that note,
 * and mixes them block by block, after which Knock lays a burst of noise over the start. In a
 * State, Set has to come before Bend, Damp and Add, which build on what it stores.
 * SoundWave.Version is part of the cache key, so it must be raised when the result of this code
 * changes.
 */
using System.Numerics;

namespace Qov.Content;

/// <summary>What is struck or plucked and then rings by itself: a sum of partials, each with a decay of its own.</summary>
public sealed class StruckInstrument : Instrument
{
    /// <summary>
    /// The partials of each body: how many times the note's frequency, and how loud. None: all whole numbers, as on a string.
    /// </summary>
    public static readonly Dictionary<string, (float Ratio, float Level)[]> Bodies = new()
    {
        ["string"] = [],
        ["bar"] = [(1, 1), (2, 0.07f), (3.984f, 0.32f), (10.2f, 0.08f)],
        ["glass"] = [(1, 1), (2.32f, 0.32f), (4.25f, 0.2f), (6.63f, 0.12f), (9.38f, 0.06f)],
        ["bowl"] = [(1, 1), (1.004f, 0.7f), (2.71f, 0.5f), (2.717f, 0.4f), (5.13f, 0.25f), (5.15f, 0.2f), (8.2f, 0.1f), (11.7f, 0.05f)],
        ["bell"] = [(0.5f, 0.5f), (1, 1), (1.183f, 0.6f), (1.506f, 0.4f), (2, 0.9f), (2.514f, 0.3f), (2.662f, 0.25f), (3.011f, 0.3f),
            (4.166f, 0.2f), (5.433f, 0.12f), (6.8f, 0.08f)],
        ["stone"] = [(1, 1), (2.572f, 0.45f), (4.644f, 0.3f), (6.984f, 0.2f), (9.723f, 0.12f), (12.4f, 0.06f)],
        ["skin"] = [(1, 1), (1.594f, 0.6f), (2.136f, 0.4f), (2.296f, 0.3f), (2.653f, 0.25f), (2.918f, 0.2f), (3.5f, 0.14f), (4.06f, 0.1f)],
    };

    /// <summary>
    /// Frames worked out at a time. Release and bending are looked at once a block, so a release
    /// can begin up to 63 frames late.
    /// </summary>
    const int Block = 64;

    readonly (float Ratio, float Level)[] modes;
    readonly float tilt, decay, damp, stretch, beat, attack, release, hard, knock, knockAt, drop, pluck, width;

    public StruckInstrument((float Ratio, float Level)[] body, SoundLine line)
    {
        var set = line.Settings("partials", "tilt", "decay", "damp", "stretch", "beat", "attack", "release", "hard", "knock", "knockat",
            "drop", "pluck", "width");
        // With an empty body, "partials 3" gives the ratios 1, 2 and 3, all at level 1, and tilt
        // alone then makes the higher ones softer. A body with partials of its own doesn't use the
        // setting.
        modes = body.Length > 0 ? body : [.. Enumerable.Range(1, (int)set.GetValueOrDefault("partials", 16)).Select(n => ((float)n, 1f))];
        tilt = set.GetValueOrDefault("tilt", body.Length > 0 ? 0 : 1.5f); // how much darker each higher partial is
        decay = set.GetValueOrDefault("decay", 3); // seconds until c4 has gone, by 60 dB
        damp = set.GetValueOrDefault("damp", 0.3f); // how much sooner the higher partials go
        stretch = set.GetValueOrDefault("stretch"); // stiffness of a string
        beat = set.GetValueOrDefault("beat", 0.8f); // cents between its two strings
        attack = set.GetValueOrDefault("attack", 0.002f);
        release = set.GetValueOrDefault("release"); // seconds after the note's end; 0: it rings on
        hard = set.GetValueOrDefault("hard", 0.5f); // how much a soft touch darkens it
        // A missing knock must be told from "knock 0", which is 0 decibels and thus the factor 1;
        // hence TryGetValue and not a default.
        knock = set.TryGetValue("knock", out float level) ? StereoSound.FromDecibels(level) : 0; // the touch itself, in decibels
        knockAt = set.GetValueOrDefault("knockat", 900);
        drop = set.GetValueOrDefault("drop"); // half tones that a skin falls
        pluck = set.GetValueOrDefault("pluck"); // where the string is plucked, as a part of its length
        width = set.GetValueOrDefault("width", 0.3f);
    }

    public override void Play(in Note note, StereoSound into)
    {
        var dice = new Dice(note.Seed);
        double pitch = note.Pitch + dice.Next() * 0.01, frequency = Pitch.Frequency(pitch);
        // Higher notes ring shorter: with a decay of 3, a note at 261.6 hertz rings 3 seconds and
        // one an octave above about 2.2.
        double ring = decay * Math.Pow(261.6 / frequency, 0.45);
        // Rounded up to an even number of vectors, as State.Add takes two at once. With 8 lanes, 5
        // partials make 10 oscillators, which need 2 groups with 16 places; the 6 spare ones stay
        // zero and silent.
        int lanes = Vector<float>.Count, groups = (modes.Length * 2 + lanes * 2 - 1) / (lanes * 2) * 2, count = groups * lanes;
        var state = new State(count);
        double longest = 0, total = 0;
        for (int i = 0; i < modes.Length * 2; i++)
        {
            var (ratio, level) = modes[i / 2];
            int side = i % 2;
            // Stiffness raises high partials more than low ones. The two sides lie half the beat
            // below and above: 0.8 cents at 440 hertz are 0.2 hertz, one slow swell in about 5
            // seconds.
            double hertz = frequency * ratio * Math.Sqrt(1 + stretch * ratio * ratio) * Math.Pow(2, (side - 0.5) * beat / 1200);
            // What comes near half the sample rate would fold back as a false tone. The skipped
            // place keeps its zeros, so it adds nothing.
            if (hertz > 17000)
                continue;
            // At full force the last factor is 1. With force 0.5 and hard 0.5, a partial of ratio
            // 5 is weakened to exp(-1), about 0.37.
            double lasts = ring / (1 + damp * (ratio - 1)),
                strength = level * Math.Pow(ratio, -tilt) * Math.Exp(-(ratio - 1) * hard * (1 - note.Force));
            // A string plucked at a partial's node doesn't excite it: 0.5, the middle, silences
            // the even partials.
            if (pluck > 0)
                strength *= Math.Abs(Math.Sin(Math.PI * ratio * pluck));
            state.Set(i, hertz, lasts);
            // The roots below keep left² + right² the same wherever the oscillator is placed. The
            // place has to stay within -1 and 1, or a root becomes NaN.
            double place = width * (side == 0 ? -1 : 1) * (0.6 + 0.4 * dice.Next());
            state.Left[i] = (float)(strength * Math.Sqrt(0.5 - place / 2));
            state.Right[i] = (float)(strength * Math.Sqrt(0.5 + place / 2));
            // The pointer starts with length 1 at angle 0, so the wave sets in at zero without a
            // click.
            state.Sine[i] = 0;
            state.Cosine[i] = 1;
            longest = Math.Max(longest, lasts);
            total += strength;
        }

        float loud = note.Force * note.Force * 0.5f + note.Force * 0.5f;
        // A partial has lost 60 dB after its time, so a fifth more takes the longest one to about
        // -72 dB before it is cut off.
        int start = (int)(note.Start * StereoSound.Rate), end = Math.Min(into.Frames, start + (int)(longest * 1.2 * StereoSound.Rate));
        // Without a release, off is a frame that is never reached. The attack takes at least one
        // frame because it is divided by below.
        int off = release > 0 ? start + (int)(note.Length * StereoSound.Rate) : int.MaxValue,
            soft = Math.Max(1, (int)(attack * StereoSound.Rate));
        // Dividing by the summed strengths keeps a body with many partials from being louder for
        // their number. The lower bound matters when every partial was skipped and the sum is 0.
        float scale = loud / (float)Math.Max(total, 0.001) * 1.4f;
        Span<float> wholeLeft = into.Left, wholeRight = into.Right;
        Span<Vector<float>> left = stackalloc Vector<float>[Block], right = stackalloc Vector<float>[Block];
        for (int at = start; at < end; at += Block)
        {
            // Happens once, since off is then moved out of reach; a second Damp would shorten the
            // sound again. The end moves forward to where the release has died away.
            if (at >= off)
            {
                state.Damp(release);
                end = Math.Min(end, at + (int)(release * 1.2 * StereoSound.Rate));
                off = int.MaxValue;
            }
            double seconds = (double)(at - start) / StereoSound.Rate;
            // The fall of a skin is nearly over after a tenth of a second, while a slide grows
            // evenly until the note's end and then stays. Without either, the costly sines in Turn
            // are spared.
            if (drop != 0 || note.Slide != 0)
                state.Bend(drop * Math.Exp(-seconds / 0.035) + note.Slide * Math.Min(1, seconds / note.Length));
            left.Clear();
            right.Clear();
            for (int group = 0; group < groups; group += 2)
                state.Add(group, left, right);
            for (int i = 0; i < Math.Min(Block, end - at); i++)
            {
                float touch = scale;
                // Half a cosine wave leads from 0 to 1: with 96 frames of attack, frame 48 has the
                // factor 0.5.
                if (at - start + i < soft)
                    touch *= 0.5f - 0.5f * MathF.Cos(MathF.PI * (at - start + i) / soft);
                wholeLeft[at + i] += Vector.Sum(left[i]) * touch;
                wholeRight[at + i] += Vector.Sum(right[i]) * touch;
            }
        }
        if (knock > 0)
            Knock(start, loud * knock, into, ref dice);
    }

    /// <summary>
    /// Noise around knockAt, the same in both channels and so in the middle. It rises within 48
    /// frames, a millisecond, falls to 1/e every 8 milliseconds, and stops after a twelfth of a
    /// second or at the sound's end.
    /// </summary>
    void Knock(int start, float level, StereoSound into, ref Dice dice)
    {
        var filter = new Filter(knockAt, 0.9);
        int length = Math.Min(into.Frames - start, StereoSound.Rate / 12);
        for (int i = 0; i < length; i++)
        {
            float value = filter.Band(dice.Next()) * level * MathF.Exp(-i / (0.008f * StereoSound.Rate)) * Math.Min(1, i / 48f);
            into.Left[start + i] += value;
            into.Right[start + i] += value;
        }
    }

    /// <summary>All partials as turning pointers, several to a vector.</summary>
    sealed class State(int count)
    {
        /// <summary>
        /// Sine and Cosine are the pointer's two coordinates, and its length is how much of the
        /// partial is left. Left and Right are gains that stay as Play set them.
        /// </summary>
        public readonly float[] Sine = new float[count], Cosine = new float[count], Left = new float[count], Right = new float[count];
        readonly float[] turnSine = new float[count], turnCosine = new float[count];
        /// <summary>
        /// Kept apart from the turn so that Turn can work it out anew for another pitch without
        /// losing the decay.
        /// </summary>
        readonly double[] hertz = new double[count], shrink = new double[count];

        public void Set(int i, double frequency, double seconds)
        {
            hertz[i] = frequency;
            // exp(-6.9) is about 0.001, so after the given seconds the pointer has shrunk by 60
            // dB.
            shrink[i] = Math.Exp(-6.9 / (seconds * StereoSound.Rate));
            Turn(i, 1);
        }

        /// <summary>
        /// The release comes on top of the partial's own decay, as the rates add up: 3 seconds of
        /// ringing and 0.5 of release give about 0.43. Both shrink and the turn are changed, so it
        /// works at once and also outlasts a later Bend.
        /// </summary>
        public void Damp(double seconds)
        {
            double faster = Math.Exp(-6.9 / (seconds * StereoSound.Rate));
            for (int i = 0; i < hertz.Length; i++)
            {
                shrink[i] *= faster;
                turnSine[i] *= (float)faster;
                turnCosine[i] *= (float)faster;
            }
        }

        /// <summary>
        /// Counts from the frequency given to Set, not from the last bend, so calls don't add up:
        /// 12 doubles it, 0 restores it.
        /// </summary>
        public void Bend(double halfTones)
        {
            double factor = Math.Pow(2, halfTones / 12);
            for (int i = 0; i < hertz.Length; i++)
                Turn(i, factor);
        }

        /// <summary>This group and the next: each step waits for the one before, so two take hardly longer than one.</summary>
        public void Add(int group, Span<Vector<float>> left, Span<Vector<float>> right)
        {
            int at = group * Vector<float>.Count, next = at + Vector<float>.Count;
            Vector<float> sine = new(Sine, at), cosine = new(Cosine, at), turnS = new(turnSine, at), turnC = new(turnCosine, at),
                l = new(Left, at), r = new(Right, at);
            Vector<float> sine2 = new(Sine, next), cosine2 = new(Cosine, next), turnS2 = new(turnSine, next),
                turnC2 = new(turnCosine, next), l2 = new(Left, next), r2 = new(Right, next);
            // The squared length times the gains tells how loud a partial still is. Pointers only
            // shrink, so a pair of groups that is skipped once can stay where it is; a single
            // louder lane keeps both going.
            var loudest = Vector.Max((sine * sine + cosine * cosine) * (l + r), (sine2 * sine2 + cosine2 * cosine2) * (l2 + r2));
            if (Vector.LessThanAll(loudest, new Vector<float>(1e-10f)))
                return; // died away
            for (int i = 0; i < left.Length && i < right.Length; i++)
            {
                left[i] += sine * l + sine2 * l2;
                right[i] += sine * r + sine2 * r2;
                (sine, cosine) = (sine * turnC + cosine * turnS, cosine * turnC - sine * turnS);
                (sine2, cosine2) = (sine2 * turnC2 + cosine2 * turnS2, cosine2 * turnC2 - sine2 * turnS2);
            }
            // Written back so that the next block goes on at the same angle and length.
            sine.CopyTo(Sine, at);
            cosine.CopyTo(Cosine, at);
            sine2.CopyTo(Sine, next);
            cosine2.CopyTo(Cosine, next);
        }

        void Turn(int i, double factor)
        {
            // The shrinking is part of the turn, so one rotation per frame does both. At 440 hertz
            // the angle is about 0.0576.
            double angle = 2 * Math.PI * hertz[i] * factor / StereoSound.Rate;
            turnSine[i] = (float)(Math.Sin(angle) * shrink[i]);
            turnCosine[i] = (float)(Math.Cos(angle) * shrink[i]);
        }
    }
}
