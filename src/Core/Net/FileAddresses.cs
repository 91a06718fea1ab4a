/*
 * Turns file names into download addresses with one request, as a coroutine that waits for the
 * reply.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

static class FileAddresses
{
    /// <summary>Asks the server where files can be downloaded.</summary>
    public static IEnumerator Ask(List<string> names, GetURLCompleteDelegate complete)
    {
        var reply = Api.Ask(new GetFileDataRequest
        {
            filename = [.. names.Select(name => $"{PlatformConst.PlatformTypeStr}/data/{name}")]
        });
        yield return reply;
        // After a failure the addresses are null and the flag is false.
        complete(names, reply.Succeeded ? reply.Param.url : null, reply.Succeeded);
    }
}
