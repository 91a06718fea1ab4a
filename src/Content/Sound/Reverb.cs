/*
 * Replaces a stereo sound with its echo alone, so a caller has to keep the dry sound apart. Fill
 * goes block by block: each side passes a first delay and four diffusers, then feeds the twelve
 * walls, the even ones heard left and the odd ones right. In a block all walls first read their
 * lines (Hear), then add to one sum (Tell), and only then write back (Answer), since each answer
 * needs the finished sum. Rooms are shared, but what changes during a run is created inside Fill.
 */
using System.Numerics;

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

    /// <summary>
    /// Seconds at size 1, uneven so that echoes seldom coincide. Their count is tied to the 2f / 12
    /// in Answer, and Hear needs a multiple of four.
    /// </summary>
    static readonly double[] Lengths = [0.0297, 0.0331, 0.0371, 0.0411, 0.0437, 0.0479, 0.0523, 0.0571, 0.0617, 0.0673, 0.0719, 0.0797];

    /// <summary>
    /// Must divide Wall.Size and be a multiple of Vector&lt;float&gt;.Count. A wall reads a whole
    /// block before it writes one, so its length must be at least 68: 64 frames, up to 3 of
    /// movement, 1 for the neighbour.
    /// </summary>
    const int Block = 64;

    readonly double seconds, size, bright, before;

    Reverb(double seconds, double size, double bright, double before) =>
        (this.seconds, this.size, this.bright, this.before) = (seconds, size, bright, before);

    /// <summary>
    /// A caller lengthens its sound by this, as Fill writes nothing beyond the last frame.
    /// </summary>
    public double Seconds => seconds;

    /// <summary>Turns a sound into what comes back from the walls.</summary>
    public void Fill(StereoSound sound)
    {
        var walls = Lengths.Select((length, number) => new Wall(length * size, seconds, bright, number)).ToArray();
        Delay lateLeft = new((int)(before * StereoSound.Rate)), lateRight = new((int)(before * StereoSound.Rate));
        Diffuser[] inLeft = Diffusers(0), inRight = Diffusers(23);
        Filter rumbleLeft = new(120, 0), rumbleRight = new(120, 0);
        Span<float> left = stackalloc float[Block], right = stackalloc float[Block], sum = stackalloc float[Block],
            outLeft = stackalloc float[Block], outRight = stackalloc float[Block];
        for (int at = 0; at < sound.Frames; at += Block)
        {
            // Walls work through 64 values even if the last block is shorter. The rest of left and
            // right is then left over from the block before, but only count values are copied out
            // and no block follows.
            int count = Math.Min(Block, sound.Frames - at);
            Span<float> wholeLeft = sound.Left.Slice(at, count), wholeRight = sound.Right.Slice(at, count);
            lateLeft.Pass(wholeLeft, left);
            lateRight.Pass(wholeRight, right);
            foreach (var part in inLeft)
                part.Pass(left[..count]);
            foreach (var part in inRight)
                part.Pass(right[..count]);
            sum.Clear();
            outLeft.Clear();
            outRight.Clear();
            for (int first = 0; first < walls.Length; first += 4)
                Wall.Hear(walls.AsSpan(first, 4), at);
            foreach (var wall in walls)
                wall.Tell(sum, wall.Number % 2 == 0 ? outLeft : outRight);
            foreach (var wall in walls)
                wall.Answer(at, wall.Number % 2 == 0 ? left : right, sum);
            for (int i = 0; i < wholeLeft.Length && i < wholeRight.Length; i++)
            {
                wholeLeft[i] = rumbleLeft.High(outLeft[i]);
                wholeRight[i] = rumbleRight.High(outRight[i]);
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
                // The same amount fed back and subtracted spreads a click but keeps each frequency
                // as loud: 1 gives -0.65 at once, 0.5775 one length later, then about 0.375.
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

        public void Pass(ReadOnlySpan<float> from, Span<float> to)
        {
            float[] own = line;
            int place = at;
            for (int i = 0; i < from.Length && i < to.Length; i++)
            {
                to[i] = own[place];
                own[place] = from[i];
                if (++place == own.Length)
                    place = 0;
            }
            at = place;
        }
    }

    /// <summary>A delay that swallows the high end, and moves a little: a room that stands quite still sounds like metal.</summary>
    sealed class Wall
    {
        const int Size = 1 << 13, Mask = Size - 1;

        /// <summary>Its beginning comes once more behind its end, so that any block can be read at once.</summary>
        readonly float[] line = new float[Size + Block * 2];
        readonly float[] heard = new float[Block];
        readonly int length;
        readonly float gain, dull;
        float soft;

        public Wall(double delay, double seconds, double bright, int number)
        {
            Number = number;
            length = (int)(delay * StereoSound.Rate) | 1;
            // In the given seconds these gains multiply to 0.001, or -60 dB. A delay of 0.034 s in
            // a room of 3.4 s is passed 100 times, at about 0.933 each.
            gain = (float)Math.Pow(10, -3 * length / (seconds * StereoSound.Rate));
            dull = (float)Math.Exp(-2 * Math.PI * bright / StereoSound.Rate);
        }

        public int Number { get; }

        /// <summary>Four at once: what each hears next waits for what it heard last, but not for the others.</summary>
        public static void Hear(ReadOnlySpan<Wall> four, int at)
        {
            foreach (var wall in four)
                wall.Listen(at);
            Wall a = four[0], b = four[1], c = four[2], d = four[3];
            Span<float> inA = a.heard.AsSpan(0, Block), inB = b.heard.AsSpan(0, Block), inC = c.heard.AsSpan(0, Block),
                inD = d.heard.AsSpan(0, Block);
            float softA = a.soft, softB = b.soft, softC = c.soft, softD = d.soft, dull = a.dull; // of one room
            for (int i = 0; i < Block; i++)
            {
                // Listen has already scaled the input by 1 - dull, so the lowest tones pass at
                // full level.
                inA[i] = softA = float.MultiplyAddEstimate(softA, dull, inA[i]);
                inB[i] = softB = float.MultiplyAddEstimate(softB, dull, inB[i]);
                inC[i] = softC = float.MultiplyAddEstimate(softC, dull, inC[i]);
                inD[i] = softD = float.MultiplyAddEstimate(softD, dull, inD[i]);
            }
            a.soft = softA;
            b.soft = softB;
            c.soft = softC;
            d.soft = softD;
        }

        void Listen(int at)
        {
            // Walls 0, 3, 6 and 9 shorten their delay by 0.5 to 3.5 frames. At 2.25 the read
            // starts 2 frames later and mixes 0.75 of near with 0.25 of next.
            float moved = Number % 3 == 0 ? 2 + 1.5f * MathF.Sin(at * (2 * MathF.PI * 0.37f / StereoSound.Rate) + Number) : 0;
            // The mask also wraps a negative start: -1001 becomes 7191, which is still silent in
            // the first round.
            int whole = (int)moved, from = (at - length + whole) & Mask;
            float clear = 1 - dull, second = (moved - whole) * clear, first = clear - second;
            ReadOnlySpan<float> near = line.AsSpan(from, Block), next = line.AsSpan(from + 1, Block);
            for (int i = 0; i < Block; i += Vector<float>.Count)
                (new Vector<float>(near[i..]) * first + new Vector<float>(next[i..]) * second).CopyTo(heard, i);
        }

        public void Tell(Span<float> sum, Span<float> output)
        {
            float sign = Number % 4 < 2 ? 1 : -1;
            for (int i = 0; i < Block; i += Vector<float>.Count)
            {
                var value = new Vector<float>(heard, i) * gain;
                // Answer has to send back the weakened value.
                value.CopyTo(heard, i);
                (new Vector<float>(sum[i..]) + value).CopyTo(sum[i..]);
                (new Vector<float>(output[i..]) + value * sign).CopyTo(output[i..]);
            }
        }

        public void Answer(int at, ReadOnlySpan<float> input, ReadOnlySpan<float> sum)
        {
            var own = line.AsSpan(at & Mask, Block);
            for (int i = 0; i < Block; i += Vector<float>.Count)
            {
                // Taking a sixth of the sum from each wall keeps their energy, so only gain and
                // dull make the room fade. A lone 1 becomes 5/6 in its own wall and -1/6 in the
                // other eleven: 25/36 + 11/36 = 1.
                var back = new Vector<float>(heard, i) - new Vector<float>(sum[i..]) * (2f / 12);
                (back + new Vector<float>(input[i..]) * 0.4f).CopyTo(own[i..]);
            }
            // A read from 8191 runs on to 8255 and must find there what positions 0 to 63 hold.
            if ((at & Mask) < Block * 2)
                own.CopyTo(line.AsSpan((at & Mask) + Size));
        }
    }
}
