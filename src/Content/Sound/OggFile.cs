using OggVorbisEncoder;

namespace Qov.Content;

public static class OggFile
{
    /// <summary>
    /// One for all: the encoder keeps what it works out for a quality in static fields, and mixes up two that run side by side. Below this
    /// one, a sound of one channel comes out unreadable.
    /// </summary>
    const float Quality = 0.5f;

    static readonly VorbisInfo forOne = VorbisInfo.InitVariableBitRate(1, StereoSound.Rate, Quality),
        forTwo = VorbisInfo.InitVariableBitRate(2, StereoSound.Rate, Quality);

    /// <summary>Packs a sound; one channel if both are the same.</summary>
    public static byte[] Write(StereoSound sound, bool mono, params ReadOnlySpan<(string Name, string Value)> tags)
    {
        const int Piece = 1024, Lost = 1024; // the encoder swallows so many frames at the start, and readers the last block
        var info = mono ? forOne : forTwo;
        var comments = new Comments();
        foreach (var (name, value) in tags)
            comments.AddTag(name, value);
        var file = new MemoryStream();
        var pages = new OggStream(1);
        pages.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        pages.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(comments));
        pages.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Flush(pages, file, force: true);

        var state = ProcessingState.Create(info);
        float[][] channels = mono ? sound.Channels[..1] : sound.Channels, silence = [.. channels.Select(_ => new float[Lost * 3])];
        state.WriteData(silence, Lost, 0);
        for (int at = 0; at < sound.Frames; at += Piece)
        {
            state.WriteData(channels, Math.Min(Piece, sound.Frames - at), at);
            Drain(state, pages, file);
        }
        state.WriteData(silence, silence[0].Length, 0);
        state.WriteEndOfStream();
        Drain(state, pages, file);
        Flush(pages, file, force: true);
        return file.ToArray();
    }

    static void Drain(ProcessingState state, OggStream pages, MemoryStream file)
    {
        while (!pages.Finished && state.PacketOut(out var packet))
        {
            pages.PacketIn(packet);
            Flush(pages, file, force: false);
        }
    }

    static void Flush(OggStream pages, MemoryStream file, bool force)
    {
        while (pages.PageOut(out var page, force))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }
}
