namespace Qov;

/// <summary>What client and server of one installation agree on. The file lies beside the program.</summary>
public partial class Deployment : Record
{
    /// <summary>The key of the message cipher, 16 characters, and the secret that signs the creation of accounts.</summary>
    public string messageKey = "", userCreateSecret = "";

    /// <summary>What the clan's channel is scrambled with when the server names no key: five small letters.</summary>
    public string channelKey = "";

    /// <summary>The version of the messages. A client of another version is sent to the update.</summary>
    public string serverVersion = "";

    /// <summary>Where the client asks for its server when nobody tells it another address.</summary>
    public string serverUrl = "";

    /// <summary>Where players find the game, help and its privacy policy. One that begins with "/" lies on the server.</summary>
    public string storeUrl = "", contactUrl = "", privacyPolicyUrl = "";

    public static Deployment Current { get; } = Json.Read<Deployment>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory,
        "deployment.json")));
}
