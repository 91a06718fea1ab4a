using System.Collections;

namespace Qov;

/// <summary>What the books ask the server for. What is still known isn't asked again.</summary>
static class Books
{
    public static IEnumerator Ask<T>(RequestParam<T> request, Action<T> take) where T : ResponseParamBase, new()
    {
        if (RequestResponseManager.Instance.GetResponse<T>() is { } known)
        {
            take(known);
            yield break;
        }
        var reply = Api.Ask(request, keep: true);
        yield return reply;
        if (reply.Succeeded)
            take(reply.Param);
    }
}
