namespace Qov;

public enum ErrorReasonType
{
    None, ConnectError, TimeOut, SocketError, SocketClose, SocketTimeout, SocketResponseError, SocketDataError,
    DataVersion, FileNotFound, Download, Load, SumCheck,
}

/// <summary>How what lies below the screens tells the player that the game can't go on.</summary>
public static class FatalError
{
    public delegate void Handler(ErrorReasonType reason, string textLabel, string? code, bool showCode);

    /// <summary>The error screen.</summary>
    public static Handler? Shown { get; set; }

    /// <param name="textLabel">What the player reads.</param>
    /// <param name="code">What he can tell the support, besides the text's number.</param>
    public static void Show(ErrorReasonType reason, string textLabel, string? code = null, bool showCode = true) =>
        Shown?.Invoke(reason, textLabel, code, showCode);
}
