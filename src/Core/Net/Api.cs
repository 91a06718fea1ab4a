namespace Qov;

/// <summary>The short way to the server: <c>var reply = Api.Ask(new ShopListRequest()); yield return reply;</c></summary>
public static class Api
{
    /// <param name="keep">Other screens read the reply too, by <see cref="RequestResponseManager.GetResponse"/>.</param>
    public static ResponseInfo<T> Ask<T>(RequestParam<T> request, bool keep = false) where T : ResponseParamBase, new() =>
        RequestResponseManager.Instance.Request(request, keep: keep);
}
