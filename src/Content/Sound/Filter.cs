namespace Qov.Content;

/// <summary>A small filter that can be moved while it sounds. The resonance goes from 0 to 1.</summary>
public struct Filter
{
    float first, second, g, k, a, ag;

    public Filter(double hertz, double resonance = 0.3) => Set(hertz, resonance);

    public void Set(double hertz, double resonance)
    {
        g = (float)Math.Tan(Math.PI * Math.Clamp(hertz, 10, StereoSound.Rate * 0.45) / StereoSound.Rate);
        k = (float)(2 - 1.96 * resonance);
        a = 1 / (1 + g * (g + k));
        ag = a * g;
    }

    /// <summary>Moves it to where another one is.</summary>
    public void Follow(in Filter other)
    {
        g = other.g;
        k = other.k;
        a = other.a;
        ag = other.ag;
    }

    public float Low(float value)
    {
        Step(value, out float low, out _);
        return low;
    }

    /// <summary>What lies around the frequency, as loud there as it came in.</summary>
    public float Band(float value)
    {
        Step(value, out _, out float band);
        return band * k;
    }

    public float High(float value)
    {
        Step(value, out float low, out float band);
        return value - k * band - low;
    }

    /// <summary>Each value waits for the one before: so little as possible stands between them.</summary>
    void Step(float value, out float low, out float band)
    {
        band = float.MultiplyAddEstimate(ag, value - second, a * first);
        low = float.MultiplyAddEstimate(g, band, second);
        first = float.MultiplyAddEstimate(2, band, -first);
        second = float.MultiplyAddEstimate(2 * g, band, second);
    }
}
