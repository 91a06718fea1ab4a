using System.Buffers;
using System.Text;

namespace Qov;

/// <summary>The envelope of a reply.</summary>
public partial class ResponseBase : Record
{
    static readonly SearchValues<byte> controls = SearchValues.Create("\t\n\r\0\v"u8);

    /// <summary>For all but the inner record.</summary>
    const int RoomForRest = 8192;

    /// <summary>The token for the next request.</summary>
    public string session = "";

    public ResponseParameterCode.Result result;
    public string date = "";

    /// <summary>The versions of the downloaded data and of the server.</summary>
    public string datalVer = "", serverVer = "";

    public int lzEncode;
    public JsonText param;

    public void Put(ReadOnlyMemory<byte> reply, bool compress = false)
    {
        param = Parameters.Pack(reply, compress);
        lzEncode = compress ? 1 : 0;
    }

    public T Get<T>() where T : ResponseParamBase, new() => Json.Read<T>(Parameters.Unpack(param, lzEncode == 1));

    public byte[] ToBody()
    {
        using var json = Json.Write(this, expected: param.Bytes.Length + RoomForRest);
        return MessageCipher.Seal(json.Written);
    }

    /// <exception cref="Exception">The body is no such envelope.</exception>
    public static ResponseBase FromBody(ReadOnlySpan<byte> body)
    {
        // "+" stays "+": unescaping a form would make a blank of it and break the Base64.
        if (body.Contains((byte)'%'))
            body = Encoding.UTF8.GetBytes(Uri.UnescapeDataString(Encoding.UTF8.GetString(body)));
        var text = MessageCipher.Open(body);
        // Not every server escapes the line breaks in its texts.
        return Json.Read<ResponseBase>(text.Span.ContainsAny(controls)
            ? Array.FindAll(text.ToArray(), letter => !controls.Contains(letter)) : text);
    }
}
