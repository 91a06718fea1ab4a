using System.Text;
using System.Text.RegularExpressions;

namespace Qov;

/// <summary>Tells a log collector of the developers what was last said between client and server.</summary>
public static partial class DebugUtil
{
    /// <summary>Where the collector listens; empty, as in every release: nothing is sent.</summary>
    public static string CollectorUrl { get; set; } = "";

    public static HttpLogSendInfo HttpLogInfo { get; } = new();

    public partial class HttpLogSendInfo : Record
    {
        public string date = "", userId = "", requestLatestJsonStr = "", responseLatestJsonStr = "";

        public void SetRequestJson(string json) => requestLatestJsonStr = WithoutSecrets(json);

        public void SetResponseJson(string json) => responseLatestJsonStr = WithoutSecrets(json);

        public string CreateJson()
        {
            date = DateTime.UtcNow.ToString("yyyy/MM/dd HH:mm:ss");
            userId = SaveDataManager.Instance.LoadUserId() ?? "";
            return "json=" + Json.ToText(this);
        }

        /// <param name="logType">Becomes the path of the address.</param>
        public void SendLog(string logType)
        {
            if (CollectorUrl != "")
                _ = HttpManager.Instance.Post(CollectorUrl + logType, Encoding.UTF8.GetBytes(CreateJson()));
        }
    }

    /// <summary>Whoever has these could play as the player.</summary>
    static string WithoutSecrets(string json) => Secret().Replace(json, "$1\"\"");

    [GeneratedRegex(@"(""(?:uuid|session|password|assetkey|assetvector|soundkey)""\s*:\s*)""(?:[^""\\]|\\.)*""")]
    private static partial Regex Secret();
}
