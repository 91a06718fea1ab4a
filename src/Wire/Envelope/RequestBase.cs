using System.Text;

namespace Qov;

/// <summary>The envelope of a request.</summary>
public partial class RequestBase : Record
{
    const string start = "data=";

    public string uuid = "", session = "";
    public int language;

    /// <summary>The device's clock as digits: yyyyMMddHHmmss.</summary>
    public long date;

    public int platform;
    public string version = "";

    /// <summary>1 where the client can read a compressed reply, and where param is compressed.</summary>
    public int lzAccept, lzEncode;

    public JsonText param;

    public void Put(RequestParamBase request, bool compress = false)
    {
        param = Parameters.Pack(Json.ToBytes(request, request: true), compress);
        lzEncode = compress ? 1 : 0;
    }

    public T Get<T>() where T : RequestParamBase, new() => Json.Read<T>(Parameters.Unpack(param, lzEncode == 1));

    /// <summary>The body to post. The sealed text is escaped twice, since each end of the way takes off one layer.</summary>
    public byte[] ToBody()
    {
        using var json = Json.Write(this, request: true);
        var text = Encoding.ASCII.GetString(MessageCipher.Seal(json.Written));
        return Encoding.ASCII.GetBytes(start + text.Replace("+", "%252B").Replace("/", "%252F").Replace("=", "%253D"));
    }

    /// <exception cref="Exception">The body is no such envelope.</exception>
    public static RequestBase FromBody(ReadOnlySpan<byte> body)
    {
        var text = Encoding.UTF8.GetString(body);
        if (!text.StartsWith(start, StringComparison.Ordinal)) throw new FormatException("The body holds no data");
        text = Uri.UnescapeDataString(Uri.UnescapeDataString(text[start.Length..]));
        return Json.Read<RequestBase>(MessageCipher.Open(Encoding.UTF8.GetBytes(text)));
    }
}
