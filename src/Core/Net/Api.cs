namespace Qov;

/// <summary>The short way to the server: <c>var reply = Api.Ask(new ShopListRequest()); yield return reply;</c></summary>
public static class Api
{
    public static ResponseInfo<T> Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new() => RequestResponseManager.Instance.Request(request);
}
