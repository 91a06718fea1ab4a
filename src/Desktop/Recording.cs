/*
 * Captures the mixed sound as a 16-bit stereo WAV file. The constructor leaves room for the header
 * and hooks Write into the mixer's output, which then appends block after block. The header holds
 * sizes known only at the end, so Dispose writes it last; without Dispose the file has no valid
 * header.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Writes what leaves the mixer into a WAV file, and tells in the log which sound begins at which second of it.</summary>
sealed class Recording : IDisposable
{
    const int HeadSize = 44, Channels = 2, Bits = 16;

    readonly FileStream file;
    short[] part = [];

    public Recording(string path)
    {
        file = File.Create(path);
        file.SetLength(HeadSize);
        // SetLength doesn't move the position, and samples must begin behind the header.
        file.Position = HeadSize;
        new SceneObject("recording", scene: Scene.Permanent).Add<SoundReporter>();
        Sounds.Recorder = Write;
    }

    void Write(ReadOnlySpan<float> heard)
    {
        // The buffer only grows and is reused, so just its first heard.Length samples are valid.
        if (part.Length < heard.Length)
            part = new short[heard.Length];
        // 1.0 becomes 32767; -0.5 becomes -16384, as halves round to even.
        for (int i = 0; i < heard.Length; i++)
            part[i] = (short)MathF.Round(heard[i] * short.MaxValue);
        file.Write(MemoryMarshal.AsBytes(part.AsSpan(0, heard.Length)));
    }

    public void Dispose()
    {
        // Unhooked first, so that no later block reaches the closed file.
        Sounds.Recorder = null;
        Span<byte> head = stackalloc byte[HeadSize];
        int rate = Sounds.Mixer.Rate, frame = Channels * Bits / 8, size = (int)(file.Length - HeadSize);
        "RIFF"u8.CopyTo(head);
        // Counts all but the first 8 bytes: size + 36.
        BinaryPrimitives.WriteInt32LittleEndian(head[4..], size + HeadSize - 8);
        "WAVEfmt "u8.CopyTo(head[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(head[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(head[20..], 1); // plain numbers
        BinaryPrimitives.WriteInt16LittleEndian(head[22..], Channels);
        BinaryPrimitives.WriteInt32LittleEndian(head[24..], rate);
        BinaryPrimitives.WriteInt32LittleEndian(head[28..], rate * frame);
        BinaryPrimitives.WriteInt16LittleEndian(head[32..], (short)frame);
        BinaryPrimitives.WriteInt16LittleEndian(head[34..], Bits);
        "data"u8.CopyTo(head[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(head[40..], size);
        file.Position = 0;
        file.Write(head);
        file.Dispose();
    }
}
