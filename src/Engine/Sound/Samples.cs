namespace Qov.Engine;

/// <summary>A sound in 16-bit frames. It is decoded from the front, on a worker, and may already be heard meanwhile.</summary>
public sealed class Samples
{
    readonly Func<byte[]?>? source;
    volatile int ready;
    volatile bool failed;

    public Samples(int rate, int channels, int frames, Func<byte[]?> source) =>
        (Rate, Channels, Frames, this.source) = (rate, channels, frames, source);

    public Samples(int rate, int channels, short[] data)
    {
        Rate = rate;
        Channels = channels;
        Frames = data.Length / channels;
        Data = data;
        ready = Frames;
    }

    /// <summary>From a file that isn't described elsewhere.</summary>
    public static Samples FromOgg(byte[] file)
    {
        using var reader = new NVorbis.VorbisReader(new MemoryStream(file, writable: false));
        return new Samples(reader.SampleRate, reader.Channels, (int)reader.TotalSamples, () => file);
    }

    public int Rate { get; }
    public int Channels { get; }
    public int Frames { get; }

    /// <summary>How many frames can be read by now.</summary>
    public int Ready => ready;
    public bool Failed => failed;

    internal short[] Data { get; private set; } = [];

    internal bool IsRequested { get; set; }

    /// <summary>A quarter of a second is enough to begin: decoding is a hundred times faster than listening.</summary>
    internal bool CanStart => ready >= Math.Min(Frames, Rate / 4);

    /// <summary>Decodes step by step: half a second at a time, so that a short sound need not wait for a long one.</summary>
    internal IEnumerator<bool> Decode()
    {
        if (ready == Frames)
            yield break;
        byte[]? bytes = source!();
        if (bytes == null)
        {
            failed = true;
            yield break;
        }
        using var reader = new NVorbis.VorbisReader(new MemoryStream(bytes, writable: false));
        if (reader.Channels != Channels || reader.SampleRate != Rate)
            throw new InvalidDataException("A wave is not what its cue sheet says.");
        Data = GC.AllocateUninitializedArray<short>(Frames * Channels);
        var part = new float[Rate / 2 * Channels];
        int filled = 0;
        while (filled < Data.Length)
        {
            int count = reader.ReadSamples(part, 0, Math.Min(part.Length, Data.Length - filled));
            if (count == 0)
                break;
            for (int i = 0; i < count; i++)
                Data[filled + i] = (short)Math.Clamp(MathF.Round(part[i] * 32767f), short.MinValue, short.MaxValue);
            filled += count;
            ready = filled / Channels;
            yield return true;
        }
        Array.Clear(Data, filled, Data.Length - filled);
        if (int.TryParse(reader.Tags.GetTagSingle("LOOPSTART"), out int start)
            && int.TryParse(reader.Tags.GetTagSingle("LOOPLENGTH"), out int length) && length > 0)
            CloseLoop(start, start + length);
        ready = Frames;
    }

    /// <summary>
    /// Packing has changed both sides of the loop's seam a little: the last frames are led over into those before its start.
    /// </summary>
    void CloseLoop(int start, int end)
    {
        const int Most = 512;
        int count = Math.Min(start, Most);
        if (end > Frames)
            return;
        for (int i = 1; i <= count; i++)
            for (int channel = 0; channel < Channels; channel++)
            {
                ref short last = ref Data[(end - i) * Channels + channel];
                last += (short)((Data[(start - i) * Channels + channel] - last) * (count - i + 1) / count);
            }
    }

    internal void DecodeAll()
    {
        for (var steps = Decode(); steps.MoveNext();)
        {
        }
    }

    internal void Fail() => failed = true;
}
