namespace Qov.Engine;

/// <summary>What the game wants of a voice.</summary>
public struct VoiceOrder
{
    public required Samples Samples { get; init; }
    /// <summary>The frames between which it goes round; no loop if the end is 0.</summary>
    public int LoopStart { get; init; }
    public int LoopEnd { get; init; }
    public float Left { get; set; }
    public float Right { get; set; }
    public float Pitch { get; set; }
    public bool Paused { get; set; }

    internal int Serial;
    /// <summary>Where the listener was when it began.</summary>
    internal long Begun;
    /// <summary>What it adds to others like it.</summary>
    internal float Share;
    /// <summary>Frames in which the voice dies away; -1 while it is wanted.</summary>
    internal int Release;
}

/// <summary>
/// Adds voices up into stereo sound. It can go back to any moment of the last half second, so that sound can be mixed well
/// ahead of the listener (nothing crackles while the game is busy) and a new voice is still heard at once.
/// </summary>
public sealed class Mixer
{
    const int MostVoices = 64, Moments = 64, Step = 32;

    /// <summary>Seconds within which two equal sounds are heard as one.</summary>
    const double Together = 0.04;

    /// <summary>Nothing is louder than 1 dB below what a device can play; what comes near is turned down.</summary>
    const float Top = 0.89f, Most = 0.8f;

    struct Voice
    {
        public VoiceOrder Order;
        public double At;
        public float Left, Right, Fading;
        public bool Started;
        public long EndsAt;
    }

    sealed class Moment
    {
        public long Frame = long.MaxValue;
        public float Level;
        public readonly Voice[] Voices = new Voice[MostVoices];
    }

    readonly Lock gate = new();
    readonly VoiceOrder[] orders = new VoiceOrder[MostVoices];
    readonly Voice[] voices = new Voice[MostVoices];
    readonly Moment[] moments = [.. Enumerable.Range(0, Moments).Select(_ => new Moment())];
    int latest;
    int serial;
    long position, heard;
    bool changed;
    float glide, recovery;

    /// <summary>How much of the whole is let through: less while it is too loud.</summary>
    float level = 1;
    float[] unheard = [];

    public Mixer(int rate) => Rate = rate;

    /// <summary>Frames a second. Voices of another rate are converted.</summary>
    public int Rate
    {
        get;
        set
        {
            field = value;
            glide = 1 - MathF.Exp(-Step / (value * 0.006f));
            recovery = 1 - MathF.Exp(-Step / (value * 0.06f));
        }
    }

    /// <summary>The frames that are mixed at a time: a hundredth of a second.</summary>
    public int Block => Rate / 100;

    /// <summary>Something was ordered that is not yet mixed.</summary>
    public bool Changed => Volatile.Read(ref changed);

    /// <summary>Mixes anew what was not yet heard: a sound is decoded that a voice waits for.</summary>
    public void Refresh() => Volatile.Write(ref changed, true);

    /// <summary>Starts a voice and returns its number: never 0, unless all voices are taken.</summary>
    public int Start(VoiceOrder order)
    {
        lock (gate)
        {
            int slot = FreeSlot();
            if (slot < 0)
                return 0;
            serial = (serial + 1) & 0xFFFFFF;
            order.Serial = (serial == 0 ? ++serial : serial) * MostVoices + slot;
            order.Release = -1;
            order.Begun = heard;
            order.Share = ShareOf(order.Samples);
            order.Left *= order.Share;
            order.Right *= order.Share;
            orders[slot] = order;
            changed = true;
            return order.Serial;
        }
    }

    public void Set(int voice, float left, float right, float pitch, bool paused)
    {
        lock (gate)
        {
            ref var order = ref orders[voice % MostVoices];
            left *= order.Share;
            right *= order.Share;
            if (order.Serial != voice || (order.Left == left && order.Right == right && order.Pitch == pitch && order.Paused == paused))
                return;
            order.Left = left;
            order.Right = right;
            order.Pitch = pitch;
            order.Paused = paused;
            changed = true;
        }
    }

    /// <summary>Lets a voice die away. A paused one is silent already and ends.</summary>
    public void Stop(int voice, double seconds)
    {
        lock (gate)
        {
            ref var order = ref orders[voice % MostVoices];
            if (order.Serial != voice || order.Release >= 0)
                return;
            order.Release = order.Paused ? 0 : (int)(seconds * Rate);
            changed = true;
        }
    }

    /// <summary>Whether the listener can still hear it, or will.</summary>
    public bool IsAlive(int voice)
    {
        lock (gate)
        {
            int slot = voice % MostVoices;
            return voice != 0 && orders[slot].Serial == voice && !IsOver(slot);
        }
    }

    /// <summary>False as long as its sound is being decoded.</summary>
    public bool HasStarted(int voice)
    {
        lock (gate)
        {
            ref var state = ref voices[voice % MostVoices];
            return state.Order.Serial == voice && state.Started;
        }
    }

    /// <summary>How far the listener has come in a voice, in seconds of its sound.</summary>
    public double TimeOf(int voice)
    {
        lock (gate)
        {
            var then = MomentAt(heard);
            if (then == null)
                return 0;
            ref var state = ref then.Voices[voice % MostVoices];
            if (state.Order.Serial != voice || !state.Started)
                return 0;
            double at = state.At / state.Order.Samples.Rate;
            return state.Order.Paused ? at : Math.Min(at + (heard - then.Frame) * state.Order.Pitch / (double)Rate,
                state.Order.Samples.Frames / (double)state.Order.Samples.Rate);
        }
    }

    /// <summary>Mixes the next frames, left and right in turn. What was ordered since the last time begins with the first.</summary>
    public void Render(Span<float> output)
    {
        output.Clear();
        while (output.Length > 0)
        {
            var block = output[..Math.Min(output.Length, Block * 2)];
            lock (gate)
            {
                Begin(silent: false);
                Mix(block.Length / 2, block);
                Hold(block);
            }
            output = output[block.Length..];
        }
    }

    /// <summary>Lets time pass without a listener: nothing is decoded, and every sound lasts as long as it would.</summary>
    public void Skip(int frames)
    {
        lock (gate)
        {
            Begin(silent: true);
            Mix(frames, []);
            heard = position;
        }
    }

    /// <summary>The listener has come to this frame.</summary>
    public void Heard(long frame)
    {
        lock (gate)
            heard = Math.Clamp(frame, heard, position);
    }

    public long Position => Volatile.Read(ref position);

    /// <summary>
    /// Goes back to a frame that was mixed but not heard: what comes after it is mixed again. False if it is too long ago.
    /// </summary>
    public bool GoBack(long frame)
    {
        lock (gate)
        {
            var then = frame < position ? MomentAt(frame) : null;
            if (then == null)
                return frame == position;
            Array.Copy(then.Voices, voices, MostVoices);
            position = then.Frame;
            foreach (var moment in moments)
                if (moment != then && moment.Frame >= position)
                    moment.Frame = long.MaxValue;
            level = then.Level;
            var between = Unheard((int)(frame - then.Frame));
            Mix(between.Length / 2, between);
            Hold(between);
            return true;
        }
    }

    Span<float> Unheard(int frames)
    {
        if (unheard.Length < frames * 2)
            unheard = new float[Math.Max(frames, Block) * 2];
        var part = unheard.AsSpan(0, frames * 2);
        part.Clear();
        return part;
    }

    /// <summary>
    /// Three equal blows in one moment would be one that is three times as loud. Each adds only as much as one more does in a crowd.
    /// </summary>
    float ShareOf(Samples samples)
    {
        int count = 1;
        foreach (ref readonly var other in orders.AsSpan())
            if (other.Serial != 0 && other.Samples == samples && heard - other.Begun < Together * Rate)
                count++;
        return MathF.Sqrt(count) - MathF.Sqrt(count - 1);
    }

    int FreeSlot()
    {
        for (int i = 0; i < MostVoices; i++)
            if (orders[i].Serial == 0 || IsOver(i))
                return i;
        return -1;
    }

    bool IsOver(int slot) => voices[slot].Order.Serial == orders[slot].Serial && heard >= voices[slot].EndsAt;

    Moment? MomentAt(long frame)
    {
        Moment? best = null;
        foreach (var moment in moments)
            if (moment.Frame <= frame && (best == null || moment.Frame > best.Frame))
                best = moment;
        return best;
    }

    void Begin(bool silent)
    {
        changed = false;
        for (int i = 0; i < MostVoices; i++)
        {
            ref var voice = ref voices[i];
            ref var order = ref orders[i];
            if (order.Serial == 0 || IsOver(i))
            {
                order = default;
                voice = default;
                continue;
            }
            if (voice.Order.Serial != order.Serial)
                voice = new Voice { EndsAt = long.MaxValue, Fading = 1 };
            voice.Order = order;
            if (voice.Started || voice.EndsAt <= position)
                continue;
            if (order.Samples.Failed || order.Release >= 0)
                voice.EndsAt = position;
            voice.Started = silent || order.Samples.CanStart;
            if (!order.Paused)
            {
                voice.Left = order.Left;
                voice.Right = order.Right;
            }
        }
        var moment = moments[latest = (latest + 1) % Moments];
        moment.Frame = position;
        moment.Level = level;
        Array.Copy(voices, moment.Voices, MostVoices);
    }

    void Mix(int frames, Span<float> output)
    {
        for (int i = 0; i < MostVoices; i++)
            if (voices[i].Started && voices[i].EndsAt > position)
                MixVoice(ref voices[i], frames, output);
        position += frames;
    }

    void MixVoice(ref Voice voice, int frames, Span<float> output)
    {
        ref readonly var order = ref voice.Order;
        double step = order.Pitch * order.Samples.Rate / Rate;
        for (int done = 0, count; done < frames; done += count)
        {
            count = Math.Min(Step, frames - done);
            float left = voice.Left, right = voice.Right;
            voice.Left = Glide(left, order.Paused ? 0 : order.Left, count);
            voice.Right = Glide(right, order.Paused ? 0 : order.Right, count);
            if (order.Paused && left == 0 && right == 0)
            {
                if (order.Release >= 0)
                    voice.EndsAt = position + done;
                return;
            }

            float fading = voice.Fading;
            if (order.Release >= 0)
                voice.Fading = Math.Max(0, fading - (float)count / Math.Max(order.Release, 1));
            if (!output.IsEmpty)
            {
                float from = fading * fading, to = voice.Fading * voice.Fading;
                Add(order, voice.At, step, output.Slice(done * 2, count * 2), left * from, right * from, voice.Left * to, voice.Right * to);
            }
            voice.At += count * step;
            if (order.LoopEnd > 0)
            {
                if (voice.At >= order.LoopEnd)
                    voice.At = order.LoopStart + (voice.At - order.LoopStart) % (order.LoopEnd - order.LoopStart);
            }
            else if (voice.At >= order.Samples.Frames)
                voice.Fading = 0;
            if (voice.Fading > 0)
                continue;
            voice.EndsAt = position + done + count;
            return;
        }
    }

    /// <summary>Volumes are set once a frame: without this, a fade would buzz.</summary>
    float Glide(float now, float goal, int frames) =>
        MathF.Abs(goal - now) < 0.0005f ? goal : now + (goal - now) * glide * frames / Step;

    static void Add(in VoiceOrder order, double at, double step, Span<float> output, float left, float right, float toLeft, float toRight)
    {
        const float Unit = 1 / 32768f;
        int frames = output.Length / 2, channels = order.Samples.Channels, second = channels - 1;
        int end = order.LoopEnd > 0 ? order.LoopEnd : order.Samples.Frames;
        float leftStep = (toLeft - left) * Unit / frames, rightStep = (toRight - right) * Unit / frames;
        left = left * Unit;
        right = right * Unit;
        var data = order.Samples.Data.AsSpan(0, order.Samples.Ready * channels);
        int first = (int)at;
        if (step == 1 && at == first && first + frames <= end && (first + frames) * channels <= data.Length)
        {
            data = data.Slice(first * channels, frames * channels);
            for (int i = 0, j = 0; i < output.Length; i += 2, j += channels, left += leftStep, right += rightStep)
            {
                output[i] += data[j] * left;
                output[i + 1] += data[j + second] * right;
            }
            return;
        }

        int loop = order.LoopEnd > 0 ? order.LoopEnd - order.LoopStart : 0;
        for (int i = 0; i < output.Length; i += 2, at += step, left += leftStep, right += rightStep)
        {
            int frame = (int)at;
            float part = (float)(at - frame);
            output[i] += Curve(data, frame, part, channels, 0, end, loop) * left;
            output[i + 1] += Curve(data, frame, part, channels, second, end, loop) * right;
        }
    }

    /// <summary>The value between two frames, on the curve through their neighbours; round the loop's seam where there is one.</summary>
    static float Curve(ReadOnlySpan<short> data, int frame, float part, int channels, int channel, int end, int loop)
    {
        float a = At(data, frame - 1, channels, channel, end, loop), b = At(data, frame, channels, channel, end, loop);
        if (part == 0)
            return b;
        float c = At(data, frame + 1, channels, channel, end, loop), d = At(data, frame + 2, channels, channel, end, loop);
        return b + 0.5f * part * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)));
    }

    static float At(ReadOnlySpan<short> data, int frame, int channels, int channel, int end, int loop)
    {
        if (frame >= end && loop > 0)
            frame = end - loop + (frame - end) % loop;
        int index = frame * channels + channel;
        return (uint)index < (uint)data.Length && frame < end ? data[index] : 0;
    }

    /// <summary>Turns what is too loud down, a moment before it comes if it lies in the same block, and slowly up again.</summary>
    void Hold(Span<float> output)
    {
        const int Values = Step * 2;
        const float Fall = 0.12f; // so much earlier it begins to go down, step by step
        int steps = (output.Length + Values - 1) / Values;
        Span<float> goals = stackalloc float[steps + 1];
        goals[steps] = 1;
        for (int i = steps - 1; i >= 0; i--)
        {
            float peak = 0;
            foreach (float value in output[(i * Values)..Math.Min(output.Length, (i + 1) * Values)])
                peak = MathF.Max(peak, MathF.Abs(value));
            goals[i] = MathF.Min(peak > Most ? Most / peak : 1, goals[i + 1] + Fall);
        }
        for (int i = 0; i < steps; i++)
        {
            float next = MathF.Min(goals[i], level + (1 - level) * recovery);
            if (next > 0.9999f)
                next = 1;
            var part = output[(i * Values)..Math.Min(output.Length, (i + 1) * Values)];
            if (level < 1 || next < 1)
                Turn(part, level, next);
            level = next;
        }
    }

    static void Turn(Span<float> part, float from, float to)
    {
        float change = (to - from) * 2 / part.Length;
        for (int i = 0; i + 1 < part.Length; i += 2)
        {
            from += change;
            part[i] = Round(part[i] * from);
            part[i + 1] = Round(part[i + 1] * from);
        }
    }

    /// <summary>Rounds off what came too suddenly.</summary>
    static float Round(float value)
    {
        float size = MathF.Abs(value);
        return size <= Most ? value : MathF.CopySign(Most + (Top - Most) * MathF.Tanh((size - Most) / (Top - Most)), value);
    }
}
