using System.Numerics;

namespace Qov.Content;

/// <summary>Sound that is being made: two channels of 48,000 frames a second.</summary>
public sealed class StereoSound(int frames)
{
    public const int Rate = 48000;

    public float[] Left { get; } = new float[frames];
    public float[] Right { get; } = new float[frames];
    public int Frames => Left.Length;

    public static float FromDecibels(double decibels) => (float)Math.Pow(10, decibels / 20);

    public void Add(StereoSound other, float left, float right)
    {
        Add(other.Left, Left, left);
        Add(other.Right, Right, right);
    }

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    public void Scale(float factor)
    {
        for (int i = 0; i < Frames; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    static void Add(ReadOnlySpan<float> from, Span<float> to, float factor)
    {
        int count = Math.Min(from.Length, to.Length), i = 0;
        for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * factor).CopyTo(to[i..]);
        for (; i < count; i++)
            to[i] += from[i] * factor;
    }

    /// <summary>Without the silence at its end; what is left there fades out.</summary>
    public StereoSound Trim(double decibels)
    {
        float least = FromDecibels(decibels);
        int end = Frames;
        while (end > 1 && Math.Abs(Left[end - 1]) < least && Math.Abs(Right[end - 1]) < least)
            end--;
        var trimmed = new StereoSound(end);
        int fade = Math.Min(end, Rate / 50);
        for (int i = 0; i < end; i++)
        {
            float gain = Math.Min(1, (float)(end - i) / fade);
            trimmed.Left[i] = Left[i] * gain;
            trimmed.Right[i] = Right[i] * gain;
        }
        return trimmed;
    }
}
