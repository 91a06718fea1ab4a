using System.Numerics;

namespace Qov.Content;

/// <summary>
/// Sound that is being made: two channels of 48,000 frames a second. Whoever disposes of it leaves its memory to the next.
/// </summary>
public sealed class StereoSound : IDisposable
{
    public const int Rate = 48000;

    public StereoSound(int frames)
    {
        Frames = frames;
        Channels = [Spare<float>.Take(frames), Spare<float>.Take(frames)];
    }

    /// <summary>Both, left first. They may be longer than the sound.</summary>
    public float[][] Channels { get; }

    public int Frames { get; private set; }
    public Span<float> Left => Channels[0].AsSpan(0, Frames);
    public Span<float> Right => Channels[1].AsSpan(0, Frames);

    public void Dispose()
    {
        foreach (ref float[] channel in Channels.AsSpan())
        {
            if (channel.Length > 0)
                Spare<float>.Keep(channel);
            channel = [];
        }
        Frames = 0;
    }

    public static float FromDecibels(double decibels) => (float)Math.Pow(10, decibels / 20);

    public void Add(StereoSound other, float left, float right)
    {
        Add(other.Left, Left, left);
        Add(other.Right, Right, right);
    }

    public void Clear()
    {
        Left.Clear();
        Right.Clear();
    }

    /// <summary>Makes both channels the same.</summary>
    public void Narrow()
    {
        Scale(0.5f);
        Add(Right, Left, 1);
        Left.CopyTo(Right);
    }

    public void Scale(float factor)
    {
        Scale(Left, factor);
        Scale(Right, factor);
    }

    static void Scale(Span<float> values, float factor)
    {
        int i = 0;
        for (; i + Vector<float>.Count <= values.Length; i += Vector<float>.Count)
            (new Vector<float>(values[i..]) * factor).CopyTo(values[i..]);
        for (; i < values.Length; i++)
            values[i] *= factor;
    }

    static void Add(ReadOnlySpan<float> from, Span<float> to, float factor)
    {
        int count = Math.Min(from.Length, to.Length), i = 0;
        for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * factor).CopyTo(to[i..]);
        for (; i < count; i++)
            to[i] += from[i] * factor;
    }

    /// <summary>Leaves out the silence at its end; what is left there fades out.</summary>
    /// <param name="fade">Seconds.</param>
    public void Trim(double decibels, double fade = 0.02)
    {
        float least = FromDecibels(decibels);
        while (Frames > 1 && Math.Abs(Left[^1]) < least && Math.Abs(Right[^1]) < least)
            Frames--;
        int length = Math.Min(Frames, (int)(fade * Rate));
        for (int left = length; left > 0; left--)
        {
            float gain = (float)left / length;
            Left[^left] *= gain;
            Right[^left] *= gain;
        }
    }
}
