namespace Qov;

/// <summary>Music on its way from one volume to another.</summary>
public sealed class VolumeFader
{
    float timeCurr, timeEnd, valueBegin, valueEnd;

    public static VolumeFader Start(float seconds, float begin, float end) =>
        new() { timeEnd = seconds, valueBegin = begin, valueEnd = end };

    /// <summary>False once it has arrived.</summary>
    public bool Update()
    {
        timeCurr += Clock.Delta;
        return timeCurr <= timeEnd;
    }

    public float GetValue() => timeCurr >= timeEnd ? valueEnd : valueBegin + timeCurr / timeEnd * (valueEnd - valueBegin);
}
