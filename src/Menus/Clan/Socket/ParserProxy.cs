namespace Qov.Socket;

/// <summary>Makes something of a message's body.</summary>
public abstract class BaseParser
{
    protected Header? _header;

    /// <summary>What came out last.</summary>
    public abstract object? parsed { get; }

    public void parse(byte[] body, Header header)
    {
        _header = header;
        parse(body);
    }

    protected abstract void parse(byte[] body);
}

/// <summary>Unscrambles and unpacks the clan's messages.</summary>
public sealed class ResponseParser(string cryptKey) : BaseParser
{
    CommonSocketData? _parsed;

    public override object? parsed => _parsed;

    protected override void parse(byte[] body) =>
        _parsed = new CommonSocketData(ProtocolUtil.Read((PRTID)_header!.HeaderInfo.pid, CryptUtil.CryptBytes(body, cryptKey)));
}

/// <summary>
/// Cuts what arrives on one connection into messages, has each parsed, and tells what came of it. It keeps what isn't whole yet.
/// </summary>
public sealed class ParserProxy(BaseParser parser)
{
    /// <summary>So many messages are handled at a time; the others follow with the next bytes.</summary>
    const int most = 1000;

    readonly Frames frames = new();

    public event Action<int, object?>? onParseHandler;
    public event Action<string>? onParseFailHandler;

    /// <summary>Nothing is left over.</summary>
    public bool IsEmpty => frames.IsEmpty;

    /// <summary>False if what comes can't be read. Nothing after that can be trusted.</summary>
    public bool parse(ReadOnlySpan<byte> bytes)
    {
        frames.Add(bytes);
        try
        {
            for (int i = 0; i < most && frames.TryTake(out var header, out byte[] body); i++)
                if (!parseBuffer(body, header.HeaderInfo.pid, header))
                    return false;
            return true;
        }
        catch (InvalidDataException error)
        {
            onParseFailHandler?.Invoke(error.Message);
            return false;
        }
    }

    bool parseBuffer(byte[] body, int pid, Header header)
    {
        const string place = "[ParserProxy.parseBuffer]";
        try
        {
            parser.parse(body, header);
        }
        catch (Exception error)
        {
            onParseFailHandler?.Invoke(error is FormatException
                ? $"{place} FormatException : (size:{body.Length}) {pid} message:{error.Message} st:"
                : $"{place} {error.GetType().Name}:{error.Message} hid:{pid}");
            return false;
        }
        onParseHandler?.Invoke(pid, parser.parsed);
        return true;
    }
}
