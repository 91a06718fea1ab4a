using System.Runtime.InteropServices;
using Qov.Engine;

namespace Qov.Content;

/// <summary>One sound of a wave bank. It is made once a build, and only if the cache doesn't have it.</summary>
public sealed class SoundWave(string name, string key, Func<FinishedSound> render)
{
    /// <summary>Raise it when the same text is to sound different: instruments, rooms or the mix have changed in code.</summary>
    const string Version = "6";

    readonly Lock gate = new();
    Baked? baked;

    readonly record struct Head(int Frames, int Channels, int LoopStart, int LoopEnd);
    sealed record Baked(Head Head, byte[] Ogg);

    public string Name => name;

    /// <summary>Another one means another sound.</summary>
    public string Key { get; } = Piece.KeyOf("sound", Version, key);

    public byte[] Ogg(BuildCache cache) => Bake(cache).Ogg;

    /// <summary>Of music, whose length is known before it is played.</summary>
    public (int Frames, int LoopStart, int LoopEnd)? Measured { get; init; }

    public Wave Describe(BuildCache cache)
    {
        var (channels, frames) = Measured is { } known ? (2, known.Frames) : (Bake(cache).Head.Channels, Bake(cache).Head.Frames);
        return new Wave(name, StereoSound.Rate, channels, frames);
    }

    public (int Start, int End) Loop(BuildCache cache) => Measured is { } known
        ? (known.LoopStart, known.LoopEnd)
        : (Bake(cache).Head.LoopStart, Bake(cache).Head.LoopEnd);

    Baked Bake(BuildCache cache)
    {
        lock (gate)
        {
            if (baked is not null)
                return baked;
            byte[] bytes = cache.Get(Key, Make);
            int size = Marshal.SizeOf<Head>();
            return baked = new Baked(MemoryMarshal.Read<Head>(bytes), bytes[size..]);
        }
    }

    byte[] Make()
    {
        var (sound, loopStart, loopEnd) = render();
        using var used = sound;
        bool mono = sound.Left.SequenceEqual(sound.Right);
        var head = new Head(sound.Frames, mono ? 1 : 2, loopStart, loopEnd);
        return [.. MemoryMarshal.AsBytes([head]), .. OggFile.Write(sound, mono, ("LOOPSTART", $"{loopStart}"),
            ("LOOPLENGTH", $"{loopEnd - loopStart}"))];
    }
}
