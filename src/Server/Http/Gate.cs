using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>
/// Turns each request into its answer: opens the envelope, knows the player, runs the rule of the path, and keeps what it
/// changed. A request that changes something gets a new session for the next one; the old one keeps the answer, in case the
/// client did not get it and asks again. One request at a time.
/// </summary>
public sealed class Gate(ServerOptions options, World world, Store store)
{
    const string login = "/user/login", begin = "/vorlan/vorlan_start", resume = "/vorlan/vorlan_resumption";

    /// <summary>What a client may ask before it has a session.</summary>
    static readonly HashSet<string> open = ["/common/get_version", login, "/user/get_nonce", "/user/create_user", "/user/data_move"];

    public async Task Answer(HttpContext http)
    {
        if (!Rules.All.TryGetValue(http.Request.Path, out var rule))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body);
        RequestBase request;
        try
        {
            request = RequestBase.FromBody(body.GetBuffer().AsSpan(0, (int)body.Length));
        }
        catch (Exception error)
        {
            options.Log($"{http.Request.Path}: {error.Message}");
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        byte[] reply;
        try
        {
            lock (store.Turn)
                reply = Answer(http.Request.Path, rule, request).ToBody();
        }
        catch (SqliteException error)
        {
            options.Log($"{http.Request.Path}: {error.Message}");
            http.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            reply = Encoding.UTF8.GetBytes($"Store_{StoreException.TroubleOf(error)}"); // the client knows the words
        }
        http.Response.ContentLength = reply.Length;
        await http.Response.Body.WriteAsync(reply);
    }

    ResponseBase Answer(string path, Rule rule, RequestBase request)
    {
        var answer = new ResponseBase
        {
            session = request.session,
            date = ServerDate.Text(options.WallTime),
            datalVer = options.Keys.DataVersion,
            serverVer = Deployment.Current.serverVersion,
        };
        var reply = Answer(path, rule, request, answer);
        answer.Put(reply, compress: request.lzAccept == 1 && reply.Length >= options.CompressFrom);
        return answer;
    }

    /// <summary>The reply as it goes out: written once.</summary>
    ReadOnlyMemory<byte> Answer(string path, Rule rule, RequestBase request, ResponseBase answer)
    {
        if (request.version != Deployment.Current.serverVersion)
            return Refusal(path == "/common/get_version" ? Status.E_UPDATE_REQUIRED : Status.E_VERSION_INVALID);
        var session = store.FindSession(request.session);
        if (session?.Uuid != request.uuid)
            session = null;
        if (session is null && !open.Contains(path))
            return Refusal(Status.E_SESSION_NG);
        string asked = path + Convert.ToHexString(SHA256.HashData(request.param.Bytes.Span));
        if (session?.Request == asked)
        {
            answer.session = session.Next;
            return store.ReplyIn(session);
        }
        if (session?.Request.StartsWith(login, StringComparison.Ordinal) == true && !open.Contains(path))
            return Refusal(Status.E_SESSION_NG); // sent before the login, it comes late: it must not end the session that the login began

        ReadOnlyMemory<byte> reply = default;
        var call = new Call(world, store, options.Now(), request.uuid, session);
        store.Transaction(() =>
        {
            var result = Run(path, rule, request, call);
            reply = Json.ToBytes(result);
            if (result.status != Status.E_OK && !call.KeepsChanges || !call.SaveChanges())
                return false;
            answer.session = call.NextSession.Token;
            var used = (session ?? call.NextSession) with { Request = asked, Next = answer.session };
            store.Save(used, reply, call.NextSession);
            return true;
        });
        return reply;
    }

    ResponseParamBase Run(string path, Rule rule, RequestBase request, Call call)
    {
        try
        {
            var result = rule(request, call);
            if (result.status == Status.E_UNKNOWN)
                result.status = Status.E_OK;
            return result;
        }
        catch (InvalidOperationException) when (request.uuid != "" && store.Find(request.uuid) is null)
        {
            return new ErrorResponse { status = Status.E_SESSION_DATAMOVED }; // another device has taken the account over meanwhile
        }
        catch (Exception error)
        {
            options.Log($"{path}: {error}");
            bool isQuest = path is begin or resume; // whatever is wrong with it, its player is told, and goes home
            return new ErrorResponse { status = isQuest ? Status.E_VORLAL_NOT_FIND : Status.E_NG };
        }
    }

    static ReadOnlyMemory<byte> Refusal(Status status) => Json.ToBytes(new ErrorResponse { status = status });
}
