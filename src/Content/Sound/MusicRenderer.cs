namespace Qov.Content;

/// <summary>Sound that is finished: with the frames between which it goes round, if it does.</summary>
public sealed record FinishedSound(StereoSound Sound, int LoopStart, int LoopEnd);

public static class MusicRenderer
{
    const double Seam = 0.6;

    /// <summary>
    /// Plays a score. The loop begins only when the echo of what came before has gone, and is played on as far again at the
    /// end: there the same notes sound in the same room, so nobody hears the jump.
    /// </summary>
    public static FinishedSound Render(Score score)
    {
        double tail = Reverb.Rooms[score.Room].Seconds + 3;
        var sound = new StereoSound(Frames(score.Length + tail));
        var room = new StereoSound(sound.Frames);
        var own = new StereoSound(sound.Frames);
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
    /// Takes back a third of what quiet and loud passages differ by, and gives the whole more light: it is heard under a game, on small
    /// speakers.
    /// </summary>
    static void Even(StereoSound sound)
    {
        const int Step = StereoSound.Rate / 20, Reach = 40;
        const float Light = 0.9f;
        var powers = new double[sound.Frames / Step + 2];
        for (int i = 0; i < sound.Frames; i++)
            powers[i / Step] += sound.Left[i] * sound.Left[i] + sound.Right[i] * sound.Right[i];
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
        Filter left = new(1900, 0), right = new(1900, 0);
        for (int i = 0; i < sound.Frames; i++)
        {
            float gain = gains[i / Step] + (gains[i / Step + 1] - gains[i / Step]) * (i % Step) / Step;
            sound.Left[i] = (sound.Left[i] + left.High(sound.Left[i]) * Light) * gain;
            sound.Right[i] = (sound.Right[i] + right.High(sound.Right[i]) * Light) * gain;
        }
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
        foreach (float[] channel in new[] { sound.Left, sound.Right })
        {
            for (int i = 1; i <= length; i++)
                channel[end - i] += (channel[start - i] - channel[end - i]) * (1 - (float)(i - 1) / length);
            // Never heard, but packed together with what is.
            channel.AsSpan(start, channel.Length - end).CopyTo(channel.AsSpan(end));
        }
    }

    /// <summary>Brings a sound to its loudness and rounds off the few peaks that would not fit.</summary>
    public static void Master(StereoSound sound, double loudness, bool whole = true)
    {
        Filter left = new(30, 0), right = new(30, 0);
        for (int i = 0; i < sound.Frames; i++)
        {
            sound.Left[i] = left.High(sound.Left[i]);
            sound.Right[i] = right.High(sound.Right[i]);
        }
        sound.Scale(StereoSound.FromDecibels(loudness - (whole ? Loudness.Of(sound) : Loudness.Loudest(sound))));
        Limit(sound, 0.84f);
    }

    /// <summary>Turns the volume down a moment before each peak, and slowly up again.</summary>
    static void Limit(StereoSound sound, float most)
    {
        const int Step = 16, Ahead = 240 / Step;
        var peaks = new float[sound.Frames / Step + 1];
        for (int i = 0; i < sound.Frames; i++)
            peaks[i / Step] = Math.Max(peaks[i / Step], Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i])));
        float gain = 1, goal = 1;
        for (int i = 0; i < sound.Frames; i++)
        {
            if (i % Step == 0) // the gain moves slower than that
            {
                float peak = 0;
                foreach (float near in peaks.AsSpan(i / Step, Math.Min(Ahead, peaks.Length - i / Step)))
                    peak = Math.Max(peak, near);
                goal = peak > most ? most / peak : 1;
            }
            gain += (goal - gain) * (goal < gain ? 0.02f : 0.00005f);
            sound.Left[i] = Math.Clamp(sound.Left[i] * gain, -most * 1.1f, most * 1.1f);
            sound.Right[i] = Math.Clamp(sound.Right[i] * gain, -most * 1.1f, most * 1.1f);
        }
    }
}
