
namespace Qov;

public static class HttpUtility
{
    /// <summary>The player is logged in.</summary>
    public static bool Login { get; set; }

    /// <summary>Proves to the server that a new account comes from this program.</summary>
    public static string CreateUserCreateSignature(string nonce) => Signature.OfNewUser(nonce, Deployment.Current.userCreateSecret);

    /// <summary>Seconds until the player's stamina is full.</summary>
    public static double GetRestStaminaTime() =>
        RequestResponseManager.Instance.responseCacheManager.userInfo?.GetStaminaRecoveryTimeSpan().TotalSeconds ?? 0;
}
