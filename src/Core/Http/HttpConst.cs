namespace Qov;

/// <summary>Where the server is, and how patiently it is asked.</summary>
public static class HttpConst
{
    public const int HttpRequestTimeoutMillis = 15000, HttpRequestRetryMaxNum = 3;
    public const string HttpRequestUserAgent = "wyx (Android; PC)";
    public const int ParallelDownloadMax = 3, DownloadRetryNum = 3;

    /// <summary>Seconds that an address for a download stays good.</summary>
    public const double UrlExpires = 282;

    /// <summary>Pages below the web address.</summary>
    public const string WebViewPagePath = "/information/", FirstNotifyPath = "/information/first_notify.html";

    /// <summary>The server that is asked for all other addresses. The program may name another before it starts.</summary>
    public static string BuiltInServerUrl
    {
        get;
        set => ServerUrl = field = value;
    } = Deployment.Current.serverUrl;

    public static string ServerUrl { get; private set; } = BuiltInServerUrl;

    /// <summary>Empty until the server has told it.</summary>
    public static string S3WebURL { get; private set; } = "";

    /// <summary>Notices that can be read before the login. They lie on the built-in server.</summary>
    public static string FirstNotifyURL => BuiltInServerUrl + FirstNotifyPath;

    /// <summary>The name of a test server, part of what is stored for its accounts.</summary>
    public static string ServerEnv { get; set; } = "";

    /// <summary>Compressed requests, and whether the server may compress its replies.</summary>
    public static bool RequestParamCompression { get; private set; }
    public static bool AcceptResponseParamCompression { get; private set; } = true;

    public static void SetParamCompression(bool on) => RequestParamCompression = AcceptResponseParamCompression = on;
    public static void InitServerURL() => ServerUrl = BuiltInServerUrl;
    public static void SetURL(string url) => ServerUrl = url;
    public static void SetWebURL(string url) => S3WebURL = url;
    public static string GetURL(string apiName) => ServerUrl + apiName;
}
