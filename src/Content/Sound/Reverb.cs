namespace Qov.Content;

/// <summary>The room that a sound stands in: twelve delays that feed each other, with soft, slowly moving walls.</summary>
public sealed class Reverb
{
    /// <summary>The rooms that a text can name: seconds until silence, size, how much the high end is swallowed, delay before the first echo.</summary>
    public static readonly Dictionary<string, Reverb> Rooms = new()
    {
        ["niche"] = new(0.7, 0.45, 5200, 0.004),
        ["room"] = new(1.5, 0.7, 5000, 0.012),
        ["hall"] = new(3.4, 1, 4200, 0.028),
        ["dome"] = new(5.5, 1.35, 3400, 0.04),
    };

    static readonly double[] Lengths = [0.0297, 0.0331, 0.0371, 0.0411, 0.0437, 0.0479, 0.0523, 0.0571, 0.0617, 0.0673, 0.0719, 0.0797];

    readonly double seconds, size, bright, before;

    Reverb(double seconds, double size, double bright, double before) => (this.seconds, this.size, this.bright, this.before) = (seconds, size, bright, before);

    public double Seconds => seconds;

    /// <summary>What comes back from the walls; without the sound itself.</summary>
    public StereoSound Answer(StereoSound sound)
    {
        const int Count = 12;
        const float Mix = 2f / Count;
        var answer = new StereoSound(sound.Frames);
        var lines = new float[Count][];
        var at = new int[Count];
        Span<float> values = stackalloc float[Count], gains = stackalloc float[Count], soft = stackalloc float[Count];
        for (int i = 0; i < Count; i++)
        {
            lines[i] = new float[(int)(Lengths[i] * size * StereoSound.Rate) | 1];
            gains[i] = (float)Math.Pow(10, -3 * lines[i].Length / (seconds * StereoSound.Rate));
        }
        float dull = (float)Math.Exp(-2 * Math.PI * bright / StereoSound.Rate);
        float drift = 0;
        int delay = (int)(before * StereoSound.Rate);
        Diffuser[] inLeft = Diffusers(0), inRight = Diffusers(23);
        var rumble = (Left: new Filter(120, 0), Right: new Filter(120, 0));
        for (int i = 0; i < sound.Frames; i++)
        {
            float left = i >= delay ? sound.Left[i - delay] : 0, right = i >= delay ? sound.Right[i - delay] : 0;
            foreach (var part in inLeft)
                left = part.Pass(left);
            foreach (var part in inRight)
                right = part.Pass(right);
            if (i % 64 == 0)
                drift = 1.5f + 1.5f * MathF.Sin(i * (2 * MathF.PI * 0.37f / StereoSound.Rate));
            float sum = 0, toLeft = 0, toRight = 0;
            for (int j = 0; j < Count; j++)
            {
                float value = j % 3 == 0 ? Between(lines[j], at[j], j % 2 == 0 ? drift : 3 - drift) : lines[j][at[j]];
                soft[j] = value += (soft[j] - value) * dull;
                values[j] = value *= gains[j];
                sum += value;
                if ((j & 1) == 0)
                    toLeft += (j & 2) == 0 ? value : -value;
                else
                    toRight += (j & 2) == 0 ? value : -value;
            }
            sum *= Mix;
            for (int j = 0; j < Count; j++)
            {
                lines[j][at[j]] = values[j] - sum + ((j & 1) == 0 ? left : right) * 0.4f;
                if (++at[j] == lines[j].Length)
                    at[j] = 0;
            }
            answer.Left[i] = rumble.Left.High(toLeft);
            answer.Right[i] = rumble.Right.High(toRight);
        }
        return answer;
    }

    static float Between(float[] line, int at, float ahead)
    {
        int whole = (int)ahead, first = (at + whole) % line.Length, second = first + 1 == line.Length ? 0 : first + 1;
        return line[first] + (line[second] - line[first]) * (ahead - whole);
    }

    Diffuser[] Diffusers(int shift) => [.. new[] { 142, 379, 107, 277 }.Select(length => new Diffuser((int)((length + shift) * size * 1.1)))];

    /// <summary>Smears a click into a short cloud, so that the walls don't rattle.</summary>
    sealed class Diffuser(int length)
    {
        readonly float[] line = new float[length];
        int at;

        public float Pass(float value)
        {
            const float Amount = 0.65f;
            float old = line[at], now = value + old * Amount;
            line[at] = now;
            if (++at == line.Length)
                at = 0;
            return old - now * Amount;
        }
    }
}
