namespace Qov.Content;

/// <summary>The room that a sound stands in: twelve delays that feed each other, with soft, slowly moving walls.</summary>
public sealed class Reverb
{
    /// <summary>
    /// The rooms that a text can name: seconds until silence, size, how much the high end is swallowed, delay before the first echo.
    /// </summary>
    public static readonly Dictionary<string, Reverb> Rooms = new()
    {
        ["niche"] = new(0.7, 0.45, 5200, 0.004),
        ["room"] = new(1.5, 0.7, 5000, 0.012),
        ["hall"] = new(3.4, 1, 4200, 0.028),
        ["dome"] = new(5.5, 1.35, 3400, 0.04),
    };

    static readonly double[] Lengths = [0.0297, 0.0331, 0.0371, 0.0411, 0.0437, 0.0479, 0.0523, 0.0571, 0.0617, 0.0673, 0.0719, 0.0797];

    const int Block = 64;

    readonly double seconds, size, bright, before;

    Reverb(double seconds, double size, double bright, double before) =>
        (this.seconds, this.size, this.bright, this.before) = (seconds, size, bright, before);

    public double Seconds => seconds;

    /// <summary>Turns a sound into what comes back from the walls.</summary>
    public void Fill(StereoSound sound)
    {
        var walls = Lengths.Select((length, number) => new Wall(length * size, seconds, bright, number)).ToArray();
        Delay lateLeft = new((int)(before * StereoSound.Rate)), lateRight = new((int)(before * StereoSound.Rate));
        Diffuser[] inLeft = Diffusers(0), inRight = Diffusers(23);
        Filter rumbleLeft = new(120, 0), rumbleRight = new(120, 0);
        Span<float> left = stackalloc float[Block], right = stackalloc float[Block], sum = stackalloc float[Block];
        for (int at = 0; at < sound.Frames; at += Block)
        {
            int count = Math.Min(Block, sound.Frames - at);
            Span<float> outLeft = sound.Left.AsSpan(at, count), outRight = sound.Right.AsSpan(at, count);
            for (int i = 0; i < count; i++)
            {
                left[i] = lateLeft.Pass(outLeft[i]);
                right[i] = lateRight.Pass(outRight[i]);
            }
            foreach (var part in inLeft)
                part.Pass(left[..count]);
            foreach (var part in inRight)
                part.Pass(right[..count]);
            sum.Clear();
            outLeft.Clear();
            outRight.Clear();
            foreach (var wall in walls)
                wall.Hear(at, sum, wall.Number % 2 == 0 ? outLeft : outRight);
            foreach (var wall in walls)
                wall.Answer(at, wall.Number % 2 == 0 ? left : right, sum);
            for (int i = 0; i < count; i++)
            {
                outLeft[i] = rumbleLeft.High(outLeft[i]);
                outRight[i] = rumbleRight.High(outRight[i]);
            }
        }
    }

    Diffuser[] Diffusers(int shift) =>
        [.. new[] { 142, 379, 107, 277 }.Select(length => new Diffuser((int)((length + shift) * size * 1.1)))];

    /// <summary>Smears a click into a short cloud, so that the walls don't rattle.</summary>
    sealed class Diffuser(int length)
    {
        readonly float[] line = new float[length];
        int at;

        public void Pass(Span<float> values)
        {
            const float Amount = 0.65f;
            float[] own = line;
            int place = at;
            for (int i = 0; i < values.Length; i++)
            {
                float old = own[place], now = values[i] + old * Amount;
                own[place] = now;
                if (++place == own.Length)
                    place = 0;
                values[i] = old - now * Amount;
            }
            at = place;
        }
    }

    sealed class Delay(int length)
    {
        readonly float[] line = new float[length];
        int at;

        public float Pass(float value)
        {
            (value, line[at]) = (line[at], value);
            if (++at == line.Length)
                at = 0;
            return value;
        }
    }

    /// <summary>A delay that swallows the high end, and moves a little: a room that stands quite still sounds like metal.</summary>
    sealed class Wall
    {
        const int Size = 1 << 13, Mask = Size - 1;

        readonly float[] line = new float[Size], heard = new float[Block];
        readonly int length;
        readonly float gain, dull;
        float soft;

        public Wall(double delay, double seconds, double bright, int number)
        {
            Number = number;
            length = (int)(delay * StereoSound.Rate) | 1;
            gain = (float)Math.Pow(10, -3 * length / (seconds * StereoSound.Rate));
            dull = (float)Math.Exp(-2 * Math.PI * bright / StereoSound.Rate);
        }

        public int Number { get; }

        public void Hear(int at, Span<float> sum, Span<float> output)
        {
            float moved = Number % 3 == 0 ? 2 + 1.5f * MathF.Sin(at * (2 * MathF.PI * 0.37f / StereoSound.Rate) + Number) : 0;
            int whole = (int)moved, from = at - length + whole;
            float part = moved - whole, sign = Number % 4 < 2 ? 1 : -1, last = soft, clear = 1 - dull;
            for (int i = 0; i < Block; i++)
            {
                float first = line[(from + i) & Mask];
                heard[i] = last = MathF.FusedMultiplyAdd(last, dull, (first + (line[(from + i + 1) & Mask] - first) * part) * clear);
            }
            soft = last;
            for (int i = 0; i < Block; i++)
                sum[i] += heard[i] *= gain;
            for (int i = 0; i < output.Length; i++)
                output[i] += heard[i] * sign;
        }

        public void Answer(int at, Span<float> input, Span<float> sum)
        {
            for (int i = 0; i < Block; i++)
                line[(at + i) & Mask] = heard[i] - sum[i] * (2f / 12) + input[i] * 0.4f;
        }
    }
}
