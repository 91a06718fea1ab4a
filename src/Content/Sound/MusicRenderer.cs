namespace Qov.Content;

/// <summary>Sound that is finished: with the frames between which it goes round, if it does.</summary>
public sealed record FinishedSound(StereoSound Sound, int LoopStart, int LoopEnd);

public static class MusicRenderer
{
    const double Seam = 0.6;

    /// <summary>Where a sound's upper end begins, and what is only air.</summary>
    const double High = 1300, Air = 5000;

    /// <summary>
    /// Plays a score. The loop begins only when the echo of what came before has gone, and is played on as far again at the
    /// end: there the same notes sound in the same room, so nobody hears the jump.
    /// </summary>
    public static FinishedSound Render(Score score)
    {
        double tail = Reverb.Rooms[score.Room].Seconds + 3;
        var sound = new StereoSound(Frames(score.Length + tail));
        using var room = new StereoSound(sound.Frames);
        using var own = new StereoSound(sound.Frames);
        foreach (var voice in score.Voices)
        {
            own.Clear();
            foreach (var note in voice.Notes)
            {
                voice.Instrument.Play(note, own);
                if (score.Loops && note.Start - score.LoopStart is >= 0 and var since && since < tail)
                    voice.Instrument.Play(note with { Start = score.Length + since }, own);
            }
            double even = -20 - Loudness.Of(own); // a level tells what the ear hears, whatever the instrument gives
            float level = StereoSound.FromDecibels(voice.Level + even), send = StereoSound.FromDecibels(voice.Level + even + voice.Room);
            float left = MathF.Sqrt(1 - voice.Pan), right = MathF.Sqrt(1 + voice.Pan);
            sound.Add(own, level * left, level * right);
            room.Add(own, send * left, send * right);
        }
        Reverb.Rooms[score.Room].Fill(room);
        sound.Add(room, 1, 1);
        Even(sound);
        Master(sound, score.Loudness);
        if (!score.Loops)
            return new FinishedSound(sound, 0, 0);

        int start = Frames(score.LoopStart + tail - Seam), end = Frames(score.Length + tail - Seam);
        Blend(sound, start, end);
        return new FinishedSound(sound, start, end);
    }

    /// <summary>
    /// Takes back a third of what quiet and loud passages differ by, and gives a dark piece more light: it is heard under a game, on small
    /// speakers.
    /// </summary>
    static void Even(StereoSound sound)
    {
        const int Step = StereoSound.Rate / 20, Reach = 40;
        float light = LightFor(sound), air = light * 0.5f;
        var powers = new double[sound.Frames / Step + 2];
        for (int from = 0; from < sound.Frames; from += Step)
        {
            float sum = 0;
            foreach (float[] channel in sound.Channels)
                foreach (float value in channel.AsSpan(from, Math.Min(Step, sound.Frames - from)))
                    sum += value * value;
            powers[from / Step] = sum;
        }
        double mean = powers.Average();
        var gains = powers.Select((_, at) =>
        {
            double near = 0, weight = 0;
            for (int i = Math.Max(0, at - Reach); i < Math.Min(powers.Length, at + Reach); i++)
            {
                double part = 1 - Math.Abs(i - at) / (double)Reach;
                near += powers[i] * part;
                weight += part;
            }
            return (float)Math.Pow(near / weight / mean + 0.01, -0.18);
        }).ToArray();
        Filter highLeft = new(High, 0), highRight = new(High, 0), airLeft = new(Air, 0), airRight = new(Air, 0);
        for (int from = 0; from < sound.Frames; from += Step)
        {
            float gain = gains[from / Step], change = (gains[from / Step + 1] - gain) / Step;
            int count = Math.Min(Step, sound.Frames - from);
            Span<float> left = sound.Left.Slice(from, count), right = sound.Right.Slice(from, count);
            for (int i = 0; i < left.Length && i < right.Length; i++, gain += change)
            {
                left[i] = (left[i] + highLeft.High(left[i]) * light + airLeft.High(left[i]) * air) * gain;
                right[i] = (right[i] + highRight.High(right[i]) * light + airRight.High(right[i]) * air) * gain;
            }
        }
    }

    /// <summary>How much of its upper end a piece lacks: pieces that follow each other then seem to sound in the same air.</summary>
    static float LightFor(StereoSound sound)
    {
        const int Part = StereoSound.Rate / 20, Between = Part * 8; // some moments tell enough
        const double Wanted = 0.03; // of the power, an octave above that
        double whole = 0, high = 0;
        for (int from = 0; from + Part <= sound.Frames; from += Between)
        {
            var filter = new Filter(High * 2, 0);
            foreach (float value in sound.Left.Slice(from, Part))
            {
                float part = filter.High(value);
                whole += value * value;
                high += part * part;
            }
        }
        return (float)Math.Clamp(Math.Sqrt(Wanted * whole / Math.Max(high, 1e-9)) - 1, 0.6, 2.5);
    }

    /// <summary>What a score's sound will have, known without playing it.</summary>
    public static (int Frames, int LoopStart, int LoopEnd) Measure(Score score)
    {
        double tail = Reverb.Rooms[score.Room].Seconds + 3;
        return (Frames(score.Length + tail), score.Loops ? Frames(score.LoopStart + tail - Seam) : 0,
            score.Loops ? Frames(score.Length + tail - Seam) : 0);
    }

    static int Frames(double seconds) => (int)Math.Round(seconds * StereoSound.Rate);

    /// <summary>Leads the last moment before the loop's end over into the one before its start.</summary>
    static void Blend(StereoSound sound, int start, int end)
    {
        int length = Frames(Seam);
        foreach (float[] whole in sound.Channels)
        {
            var channel = whole.AsSpan(0, sound.Frames);
            for (int i = 1; i <= length; i++)
                channel[end - i] += (channel[start - i] - channel[end - i]) * (1 - (float)(i - 1) / length);
            // Never heard, but packed together with what is.
            channel.Slice(start, channel.Length - end).CopyTo(channel[end..]);
        }
    }

    /// <summary>Brings a sound to its loudness and rounds off the few peaks that would not fit.</summary>
    public static void Master(StereoSound sound, double loudness, bool whole = true)
    {
        Filter highLeft = new(30, 0), highRight = new(30, 0);
        Span<float> left = sound.Left, right = sound.Right;
        for (int i = 0; i < left.Length && i < right.Length; i++)
        {
            left[i] = highLeft.High(left[i]);
            right[i] = highRight.High(right[i]);
        }
        sound.Scale(StereoSound.FromDecibels(loudness - (whole ? Loudness.Of(sound) : Loudness.Loudest(sound))));
        Limit(sound, 0.84f);
    }

    /// <summary>Turns the volume down a moment before each peak, and slowly up again.</summary>
    static void Limit(StereoSound sound, float most)
    {
        const int Step = 16, Ahead = 240 / Step;
        var peaks = new float[sound.Frames / Step + 1];
        Span<float> left = sound.Left, right = sound.Right;
        for (int from = 0; from < sound.Frames; from += Step)
        {
            float peak = 0;
            for (int i = from; i < Math.Min(from + Step, sound.Frames); i++)
                peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
            peaks[from / Step] = peak;
        }
        float gain = 1;
        for (int from = 0; from < sound.Frames; from += Step) // the gain moves slower than that
        {
            float peak = 0;
            foreach (float near in peaks.AsSpan(from / Step, Math.Min(Ahead, peaks.Length - from / Step)))
                peak = Math.Max(peak, near);
            float goal = peak > most ? most / peak : 1;
            if (gain == 1 && goal == 1)
                continue; // then nothing here is above it
            for (int i = from; i < Math.Min(from + Step, sound.Frames); i++)
            {
                gain += (goal - gain) * (goal < gain ? 0.02f : 0.00005f);
                left[i] = Math.Clamp(left[i] * gain, -most * 1.1f, most * 1.1f);
                right[i] = Math.Clamp(right[i] * gain, -most * 1.1f, most * 1.1f);
            }
        }
    }
}
