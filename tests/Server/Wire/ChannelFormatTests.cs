/*
 * Pins down the bytes of the channel, which follow MessagePack, and how whole messages are found
 * in a stream. Pack and Unpack turn records into hex and back for the tests of single values. Line
 * makes a finished frame and Read takes out whatever frames are complete, for the tests of streams
 * that are cut, damaged or overlong.
 */
using Qov.Socket;

namespace Qov.Tests.Wire;

/// <summary>What travels on the clans' channel, byte by byte.</summary>
public class ChannelFormatTests
{
    static string Pack(SocketRecord record) => Convert.ToHexString(PackWriter.ToBytes(record));

    /// <summary>
    /// Fields that the bytes don't mention keep the value that a new record has.
    /// </summary>
    static T Unpack<T>(string hex) where T : SocketRecord, new()
    {
        var record = new T();
        new PackReader(Convert.FromHexString(hex)).ReadFields(record);
        return record;
    }

    /// <summary>The shortest form on each side of each border; a sign costs a bit.</summary>
    [Theory]
    [InlineData(0, "00")]
    [InlineData(127, "7F")]
    [InlineData(128, "D10080")]
    [InlineData(32767, "D17FFF")]
    [InlineData(32768, "D200008000")]
    [InlineData(int.MaxValue, "D27FFFFFFF")]
    [InlineData(-1, "FF")]
    [InlineData(-32, "E0")]
    [InlineData(-33, "D0DF")]
    [InlineData(-128, "D080")]
    [InlineData(-129, "D1FF7F")]
    [InlineData(-32769, "D2FFFF7FFF")]
    public void WholeNumbers(int value, string form)
    {
        const string key = "81A9636C616E4C6576656C"; // one field, "clanLevel"
        // 127 fits in one byte, but 128 would need the bit of the sign and goes as D1 with two
        // bytes, 0080. Downwards -32 is the last to fit without a prefix; -33 becomes D0DF.
        Assert.Equal(key + form, Pack(new RankUpNotify { clanLevel = value }));
        Assert.Equal(value, Unpack<RankUpNotify>(key + form).clanLevel);
    }

    [Theory]
    [InlineData(127, "7F")]
    [InlineData(128, "CC80")]
    [InlineData(256, "CD0100")]
    [InlineData(65536, "CE00010000")]
    [InlineData(uint.MaxValue, "CEFFFFFFFF")]
    public void NumbersWithoutSign(uint value, string form)
    {
        // Without a sign 128 still fits in a single byte after its prefix, CC80, and two are
        // needed only from 256 on.
        const string key = "81A67365715F6964"; // "seq_id"
        Assert.Equal(key + form, Pack(new ChatAlreadyReadRequest { seq_id = value }));
        Assert.Equal(value, Unpack<ChatAlreadyReadRequest>(key + form).seq_id);
    }

    [Fact]
    public void OwnFieldsComeFirstAndWhatIsAbsentStaysSo()
    {
        // The record's own user_id stands before status. It was not set but is written all the
        // same, as C0, which is null.
        Assert.Equal("82A7757365725F6964C0A6737461747573D12710", Pack(new LogoutNotify { status = 10000 }));
        Assert.Equal("80", Pack(new HeartBeatRequest()));
        Assert.Equal("83A178CA3FC00000A179CA00000000A17ACAC0000000", Pack(new CharMoveRequest { x = 1.5f, z = -2 }));

        var town = Unpack<SetClanBGNotify>("82AD6261636B67726F756E645F6964CD2328A66D656D62657290");
        // An empty list comes back as an empty list, and a field that isn't in the bytes as null;
        // the two must not be mixed up.
        Assert.Equal((9000, 0, null), (town.background_id, town.member!.Count, town.clan_object));
    }

    /// <summary>
    /// Throws wants exactly this type of exception. So a cut or an absurd count must be noticed by
    /// the reader itself, and not show up as an index out of range or a lack of memory.
    /// </summary>
    [Theory]
    [InlineData("81A178CB3FF8000000000000")] // a double
    [InlineData("81A17801")] // a whole number
    [InlineData("81A177CA00000000")] // no such field
    [InlineData("81A178CA0000")] // cut off
    [InlineData("DFFFFFFFFF")] // four thousand million fields
    [InlineData("81D90178CA00000000")] // a text of the newer kind
    public void OtherFormsAreRefused(string hex) => Assert.Throws<FormatException>(() => Unpack<CharMoveRequest>(hex));

    static readonly Header.HeaderData sender = new() { version = 1000, platform = 2, userId = 7 };

    static byte[] Line(int number) => Frames.Make(sender, new ChatRequest { message = $"line {number}" }, "key");

    /// <summary>
    /// Takes messages until no complete one is left. The key must be the one that Line used, and
    /// anything but a ChatRequest fails at the cast.
    /// </summary>
    static List<string> Read(Frames frames)
    {
        List<string> lines = [];
        while (frames.TryTake(out var header, out byte[] body))
            lines.Add(((ChatRequest)ProtocolUtil.Read((PRTID)header.HeaderInfo.pid, CryptUtil.CryptBytes(body, "key"))!).message!);
        return lines;
    }

    /// <summary>Wherever the network cuts, and whatever stands between, the same messages come out once and in order.</summary>
    [Fact]
    public void AStreamMayBeCutAnywhere()
    {
        byte[] broken = Header.CreateHeader(sender with { pid = -5 });
        // Between good messages stand bytes that only begin like a frame, and a head with a pid
        // below zero. Neither may swallow the line after it.
        byte[] stream = [.. Line(1), .. "GLxyz"u8, .. Line(2), .. broken, .. Line(3), .. Line(4)];
        // Both ends are included, so the first or the second piece may also be empty.
        for (int cut = 0; cut <= stream.Length; cut++)
        {
            var frames = new Frames();
            frames.Add(stream.AsSpan(0, cut));
            var lines = Read(frames);
            frames.Add(stream.AsSpan(cut));
            lines.AddRange(Read(frames));
            lines.AddRange(Read(frames)); // after a broken head the rest waits for the next look
            Assert.Equal(["line 1", "line 2", "line 3", "line 4"], lines);
        }
    }

    /// <summary>A town with a long chat says a lot at once.</summary>
    [Fact]
    public void ALongMessageArrivesInPieces()
    {
        string chat = new('a', 9000);
        var frames = new Frames();
        // Make gives one frame longer than 9000 bytes; it is added in pieces of 1000, the last one
        // shorter, and must come out as one message.
        foreach (byte[] piece in Frames.Make(sender, new ChatRequest { message = chat }, "key").Chunk(1000))
            frames.Add(piece);
        Assert.Equal([chat], Read(frames));
    }

    [Fact]
    public void NobodyMakesTheOtherSideWaitOrKeepJunk()
    {
        var frames = new Frames();
        for (int i = 0; i < 1000; i++)
        {
            frames.Add(new byte[1024]);
            // Looking after each piece gives the reader the chance to drop what can't be a
            // message. A good line is then found at once behind a thousand such pieces.
            Assert.False(frames.TryTake(out _, out _));
        }
        frames.Add(Line(5));
        Assert.Equal(["line 5"], Read(frames));

        // The head claims a body of int.MaxValue bytes and one follows. That must be refused at
        // once; waiting for the rest would hold up everything after it.
        frames.Add(Header.CreateHeader(sender with { pid = 1001, size = int.MaxValue }));
        frames.Add("x"u8);
        Assert.Throws<InvalidDataException>(() => frames.TryTake(out _, out _));
    }
}
