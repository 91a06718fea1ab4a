/*
 * Measures a finished sound and shows the result as a table of text or as a PNG. Tell cuts the
 * sound into stretches and writes a line for each and one for the whole; Save draws a grid of
 * tones over time with the peaks below. Both send the left channel through band filters to find
 * the strength of tones, while peaks take in both channels.
 */
using System.Buffers.Binary;
using SkiaSharp;

namespace Qov.Content;

/// <summary>
/// A sound for who can't hear it: in numbers every few seconds, and as a picture, with time to the right and high tones above.
/// </summary>
static class SoundPicture
{
    /// <summary>
    /// Twelve rows an octave make each row a half tone. Row 0 is 40 Hz, and row 103 is 40 *
    /// 2^(103/12), about 15.3 kHz.
    /// </summary>
    const int Width = 1200, RowHeight = 4, RowsAnOctave = 12, Rows = 104, PeakHeight = 80;
    const double Lowest = 40, TooLoud = -1;

    static readonly double[] octaves = [60, 120, 250, 500, 1000, 2000, 4000, 8000, 16000];

    /// <summary>What <c>--sound</c> has written.</summary>
    public static StereoSound ReadWave(string file)
    {
        // Behind 44 bytes of header, each frame has 16 bits for the left and then 16 for the
        // right. The caller disposes of the sound.
        const int Head = 44, Frame = 4;
        var bytes = File.ReadAllBytes(file).AsSpan(Head);
        var sound = new StereoSound(bytes.Length / Frame);
        for (int i = 0; i < sound.Frames; i++)
        {
            sound.Left[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(i * Frame)..]) / 32767f;
            sound.Right[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(i * Frame + 2)..]) / 32767f;
        }
        return sound;
    }

    public static void Tell(StereoSound sound, TextWriter told)
    {
        // Whole seconds, one for every full 20 of the sound and at least one: 90 seconds give
        // steps of 4, and so 23 lines, the last one shorter.
        int step = Math.Max(1, (int)(sound.Frames / (20.0 * StereoSound.Rate))) * StereoSound.Rate;
        string names = string.Join(' ', octaves.Select(static hertz => $"{hertz,4:0}"));
        told.WriteLine($"   from   LUFS   peak   octaves in dB of the whole: {names}");
        for (int from = 0; from < sound.Frames; from += step)
        {
            using var part = Cut(sound, from, Math.Min(step, sound.Frames - from));
            told.WriteLine(Line($"{from / StereoSound.Rate,5} s", part));
        }
        told.WriteLine(Line("  whole", sound));
    }

    static string Line(string name, StereoSound sound)
    {
        double[] powers = [.. octaves.Select(hertz => Power(sound, new Filter(hertz, 0.66)))];
        // Each share is set against the sum of the nine bands, so equal bands would all show -10
        // (10 * log10(1/9) = -9.5). The lower limits keep silence from dividing by zero or taking
        // the logarithm of it; it shows as -90.
        var shares = powers.Select(power => $"{10 * Math.Log10(Math.Max(1e-9, power / Math.Max(1e-12, powers.Sum()))),4:0}");
        return $"{name} {Loudness.Of(sound),6:0.0} {Decibels(Peak(sound.Left, sound.Right)),6:0.0} {"",28}{string.Join(' ', shares)}";
    }

    static StereoSound Cut(StereoSound sound, int from, int frames)
    {
        var part = new StereoSound(frames);
        sound.Left.Slice(from, frames).CopyTo(part.Left);
        sound.Right.Slice(from, frames).CopyTo(part.Right);
        return part;
    }

    static double Power(StereoSound sound, Filter filter)
    {
        double power = 0;
        foreach (float value in sound.Left)
        {
            float heard = filter.Band(value);
            power += heard * heard;
        }
        return power;
    }

    static float Peak(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        float peak = 0;
        for (int i = 0; i < left.Length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
        return peak;
    }

    static double Decibels(double size) => 20 * Math.Log10(Math.Max(1e-5, size));

    /// <summary>Below the tones stands how far the sound swings; red is too loud.</summary>
    public static void Save(StereoSound sound, string file)
    {
        using var picture = new SKBitmap(Width, Rows * RowHeight + PeakHeight);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint();
        canvas.Clear(SKColors.Black);
        for (int row = 0; row < Rows; row++)
        {
            double hertz = Lowest * Math.Pow(2, (double)row / RowsAnOctave);
            // One filter runs through a whole row from left to right, since it must hear the
            // samples in order. That is why the rows are the outer loop.
            var filter = new Filter(hertz, 0.98);
            for (int x = 0; x < Width; x++)
            {
                double power = 0;
                var part = sound.Left[At(x)..At(x + 1)];
                foreach (float value in part)
                {
                    float heard = filter.Band(value);
                    power += heard * heard;
                }
                // The mean power in dB becomes 0 to 1: -72 dB and below is black, -12 dB and above
                // is full brightness.
                float bright = (float)Math.Clamp(1.2 + 10 * Math.Log10(power / Math.Max(1, part.Length) + 1e-12) / 60, 0, 1);
                paint.Color = SKColor.FromHsv(280 - 230 * bright, 100 - 40 * bright, 100 * bright);
                canvas.DrawRect(x, (Rows - 1 - row) * RowHeight, 1, RowHeight, paint);
            }
        }
        for (int x = 0; x < Width; x++)
        {
            float peak = Peak(sound.Left[At(x)..At(x + 1)], sound.Right[At(x)..At(x + 1)]);
            paint.Color = Decibels(peak) > TooLoud ? SKColors.Red : SKColors.SkyBlue;
            canvas.DrawRect(x, picture.Height - peak * PeakHeight, 1, peak * PeakHeight, paint);
        }
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());

        // The long is needed because 2 million frames times 1200 no longer fit an int. Each column
        // ends where the next begins, and At(Width) is exactly the last frame's end.
        int At(int x) => (int)((long)sound.Frames * x / Width);
    }
}
