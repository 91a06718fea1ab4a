using System.Buffers;
using System.IO.Compression;
using System.Text;
using System.Text.Json;

namespace Qov;

/// <summary>The inner record of an envelope: as it is, or as a text that holds it compressed.</summary>
static class Parameters
{
    /// <summary>The most bytes that a text may hold: a thousandth of that is enough to pack emptiness.</summary>
    const int most = 64 << 20;

    public static JsonText Pack(ReadOnlyMemory<byte> record, bool compress)
    {
        if (!compress) return new(record);
        using var small = new MemoryStream();
        using (var gzip = new GZipStream(small, CompressionLevel.Fastest)) gzip.Write(record.Span);
        return new(Encoding.ASCII.GetBytes($"\"{Convert.ToBase64String(small.ToArray())}\""));
    }

    public static ReadOnlyMemory<byte> Unpack(JsonText param, bool compressed)
    {
        if (!compressed) return param.Bytes;
        var json = new Utf8JsonReader(param.Bytes.Span);
        json.Read();
        using var gzip = new GZipStream(new MemoryStream(json.GetBytesFromBase64()), CompressionMode.Decompress);
        var record = new ArrayBufferWriter<byte>(4096);
        for (int count; (count = gzip.Read(record.GetSpan(4096))) > 0;)
        {
            record.Advance(count);
            if (record.WrittenCount > most) throw new InvalidDataException("The compressed record is too long");
        }
        return record.WrittenMemory;
    }
}
