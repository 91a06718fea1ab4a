using System.Runtime.Intrinsics;

namespace Qov.Content;

/// <summary>How loud a sound is to the ear, in LUFS (ITU-R BS.1770): equal figures sound equally loud.</summary>
public static class Loudness
{
    const int Window = StereoSound.Rate * 4 / 10, Hop = Window / 4;

    /// <summary>The ear hears the high end more, and the lowest hardly.</summary>
    static readonly Biquad head = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
        low = new(1, -2, 1, -1.99004745483398, 0.99007225036621);

    /// <summary>The loudness of the whole; its silences don't count.</summary>
    public static double Of(StereoSound sound)
    {
        double[] powers = Powers(sound);
        double mean = MeanAbove(powers, -70);
        return mean <= 0 ? -70 : ToLoudness(MeanAbove(powers, ToLoudness(mean) - 10));
    }

    /// <summary>The loudness of its loudest moment: for short sounds.</summary>
    public static double Loudest(StereoSound sound) => ToLoudness(Powers(sound).Max());

    static double ToLoudness(double power) => power <= 0 ? -70 : -0.691 + 10 * Math.Log10(power);

    static double MeanAbove(double[] powers, double loudness) =>
        powers.Where(power => ToLoudness(power) > loudness).DefaultIfEmpty(0).Average();

    static double[] Powers(StereoSound sound)
    {
        var hops = new double[sound.Frames / Hop + 4];
        Biquad head = Loudness.head, low = Loudness.low;
        for (int from = 0; from < sound.Frames; from += Hop)
        {
            int count = Math.Min(Hop, sound.Frames - from);
            ReadOnlySpan<float> left = sound.Left.Slice(from, count), right = sound.Right.Slice(from, count);
            if (!left.ContainsAnyExcept(0) && !right.ContainsAnyExcept(0))
            {
                head = Loudness.head; // a voice that rests
                low = Loudness.low;
                continue;
            }
            var sum = Vector128<double>.Zero;
            for (int i = 0; i < left.Length && i < right.Length; i++)
            {
                var both = low.Pass(head.Pass(Vector128.Create((double)left[i], right[i])));
                sum += both * both;
            }
            hops[from / Hop] = sum[0] + sum[1];
        }
        var powers = new double[Math.Max(1, (sound.Frames - Window) / Hop + 1)];
        for (int i = 0; i < powers.Length; i++)
            powers[i] = (hops[i] + hops[i + 1] + hops[i + 2] + hops[i + 3]) / Window;
        return powers;
    }

    /// <summary>For the left and the right channel at once. Each value waits for the one before by one step only.</summary>
    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        readonly Vector128<double> straight = Vector128.Create(b0), near = Vector128.Create(b1 - a1 * b0),
            far = Vector128.Create(b2 - a2 * b0), backNear = Vector128.Create(-a1), backFar = Vector128.Create(-a2);
        Vector128<double> first, second;

        public Vector128<double> Pass(Vector128<double> value)
        {
            var result = Vector128.MultiplyAddEstimate(straight, value, first);
            var next = Vector128.MultiplyAddEstimate(backNear, first, Vector128.MultiplyAddEstimate(near, value, second));
            second = Vector128.MultiplyAddEstimate(backFar, first, far * value);
            first = next;
            return result;
        }
    }
}
