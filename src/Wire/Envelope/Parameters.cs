using System.IO.Compression;
using System.Text;
using System.Text.Json;

namespace Qov;

/// <summary>The inner record of an envelope: as it is, or as a text that holds it compressed.</summary>
static class Parameters
{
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
        using var record = new MemoryStream();
        gzip.CopyTo(record);
        return record.GetBuffer().AsMemory(0, (int)record.Length);
    }
}
