using System.Collections;
using GwSystem.GwIO;
using static Qov.ErrorManager;
using static Qov.ResponseInfo;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// Sends the requests of all screens, one at a time, and takes in their replies. A screen hears only of replies that are
/// meant for it; what else can happen ends here: the question whether to try again, the error screen, the update.
/// </summary>
public class RequestResponseManager : BaseSingleton<RequestResponseManager>
{
    readonly Queue<ResponseInfo> requestQueue = [];
    readonly Dictionary<Type, ResponseInfo> responseCache = [];
    ResponseInfo? executeRequest, retryRequest;
    Task<Outcome>? exchange;

    /// <summary>How a request ended beside the frames.</summary>
    sealed record Outcome(ResponseStatus State, int HttpStatus = 0, ResponseBase? Envelope = null, ResponseParamBase? Reply = null,
        string Message = "");

    /// <summary>The account, as the server knows it.</summary>
    public string uuid { get; set; } = "";

    /// <summary>Goes with the next request; each reply brings a new one.</summary>
    public string session { get; set; } = "";

    /// <summary>The server's clock at the latest reply.</summary>
    public DateTime serverTime { get; private set; }

    /// <summary>The version of the downloaded data that the server has.</summary>
    public string datalVer { get; private set; } = "";

    public HttpResponseCacheManager responseCacheManager { get; } = new();

    /// <summary>A request runs or waits for its turn.</summary>
    public bool IsConnecting => executeRequest is not null || requestQueue.Count > 0;

    public override void Init()
    {
        uuid = "";
        session = "";
    }

    /// <summary>Queues a request. A kept reply of its kind is forgotten.</summary>
    /// <param name="keep">Other screens want the reply too: <see cref="GetResponse"/> gives it to them.</param>
    public ResponseInfo<T> Request<T>(RequestParam<T> request, Action<ResponseInfo<T>>? okResponseCallback = null,
        bool keep = false) where T : ResponseParamBase, new()
    {
        ClearResponseCache<T>();
        var info = new ResponseInfo<T>(request, okResponseCallback) { IsKept = keep };
        requestQueue.Enqueue(info);
        return info;
    }

    /// <summary>The latest reply of its kind that was to be kept.</summary>
    public T? GetResponse<T>() where T : ResponseParamBase, new() => GetResponseInfo<T>()?.Param;

    public ResponseInfo<T>? GetResponseInfo<T>() where T : ResponseParamBase, new() =>
        responseCache.GetValueOrDefault(typeof(T)) as ResponseInfo<T>;

    public void ClearResponseCache<T>() where T : ResponseParamBase => responseCache.Remove(typeof(T));

    public void ClearResponseCache() => responseCache.Clear();

    /// <summary>Gives up all requests, and forgets all replies and the player.</summary>
    public void Reset()
    {
        foreach (var request in requestQueue.Append(executeRequest).Append(retryRequest))
            request?.State = ResponseStatus.Abort;
        requestQueue.Clear();
        executeRequest = retryRequest = null;
        exchange = null;
        HttpManager.Instance.AbortAllRequest(); // a further try would reach the server after the next login
        ClearResponseCache();
        responseCacheManager.Clear();
    }

    public override void OnFrame()
    {
        if (executeRequest is { } request)
        {
            if (exchange is not { IsCompleted: true } finished)
                return;
            executeRequest = null;
            exchange = null;
            try
            {
                Handle(request, finished.Result);
            }
            finally
            {
                request.State = finished.Result.State; // last: who waits for the request goes on from here
            }
            if (requestQueue.Count == 0)
                LoadUIManager.Instance.CloseConnectUI();
        }
        if (retryRequest is not null)
            AskRetry();
        else if (executeRequest is null && requestQueue.TryDequeue(out var next))
            Send(next);
    }

    /// <summary>Asks again if the question went with its screen: without an answer no other request could be sent.</summary>
    void AskRetry()
    {
        if (!CommonUIManager.Instance.HasTextBox)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "ERROR_TEXT_00000001", "Client_Mes_OK",
                "Client_Mes_TitleBack", Decide);
    }

    void Send(ResponseInfo request)
    {
        executeRequest = request;
        request.State = ResponseStatus.Wait;
        var envelope = new RequestBase
        {
            uuid = uuid,
            session = session,
            language = PlatformConst.LanguageId,
            date = long.Parse($"{Clock.Now:yyyyMMddHHmmss}"),
            platform = PlatformConst.PlatformType,
            version = VersionConst.ApplicationServerVersion,
            lzAccept = HttpConst.AcceptResponseParamCompression ? 1 : 0,
        };
        envelope.Put(request.Request, HttpConst.RequestParamCompression);
        string url = HttpConst.GetURL(request.Request.ApiName);
        var mark = InFlight.Begin(url);
        exchange = Task.Run(() => Exchange(url, envelope, request.Read));
        exchange.ContinueWith(_ => mark.Dispose(), TaskContinuationOptions.ExecuteSynchronously); // not before it reads as completed
        LoadUIManager.Instance.OpenConnectUI();
    }

    static async Task<Outcome> Exchange(string url, RequestBase envelope, Func<ResponseBase, ResponseParamBase> read)
    {
        HttpReply http;
        try
        {
            http = await HttpManager.Instance.Post(url, envelope.ToBody());
        }
        catch (OperationCanceledException)
        {
            return new(ResponseStatus.Abort);
        }
        return http.StatusCode switch
        {
            200 => Read(url, http.Body, read),
            0 or 408 => new(ResponseStatus.EnableRetry, http.StatusCode),
            503 when http.Body.Length > 0 => new(ResponseStatus.Maintanance, 503, Message: System.Text.Encoding.UTF8.GetString(http.Body)),
            _ => new(ResponseStatus.Error, http.StatusCode),
        };
    }

    static Outcome Read(string url, byte[] body, Func<ResponseBase, ResponseParamBase> read)
    {
        try
        {
            var envelope = ResponseBase.FromBody(body);
            var reply = read(envelope);
            var state = IsGameErrorCode(reply.status) ? ResponseStatus.Ok : ResponseStatus.Error;
            if (reply.status == Status.E_VERSION_INVALID)
                state = ResponseStatus.VersionError;
            return new(state, 200, envelope, reply);
        }
        catch (Exception error)
        {
            Log.Warning($"{url} answers what can't be read: {error.Message}");
            return new(ResponseStatus.Error, 200);
        }
    }

    void Handle(ResponseInfo request, Outcome outcome)
    {
        request.HttpStatusCode = outcome.HttpStatus;
        request.Status = outcome.Reply?.status ?? Status.E_UNKNOWN;
        switch (outcome.State)
        {
            case ResponseStatus.Ok:
                TakeIn(request, outcome.Envelope!, outcome.Reply!);
                break;
            case ResponseStatus.EnableRetry:
                LoadUIManager.Instance.Close();
                retryRequest = request;
                break;
            case ResponseStatus.Maintanance:
                ErrorManager.Instance.SetError(ErrorReasonType.ConnectError, outcome.Message, null, null, false);
                Reset();
                break;
            case ResponseStatus.VersionError:
                AddLoadSceneFromError("CheckVersionUI");
                Reset();
                break;
            default:
                ErrorManager.Instance.SetHttpError(ErrorReasonType.ConnectError, request.Status, outcome.HttpStatus, null);
                Reset();
                break;
        }
    }

    void TakeIn(ResponseInfo request, ResponseBase envelope, ResponseParamBase reply)
    {
        session = envelope.session;
        serverTime = ServerDate.Parse(envelope.date) ?? Clock.Now;
        datalVer = envelope.datalVer;
        AssetVersionManager.Instance.SetDataVersion(datalVer);
        if (request.IsKept)
            responseCache[request.ReplyType] = request;
        responseCacheManager.CacheResponse(reply);
        if (reply.emergencyInfo is { IsValid: true } notice)
            CommonUIManager.Instance.PushEvent(new EmergencyInfoParameter(notice));
        request.Accept(reply);
    }

    void Decide(bool again)
    {
        if (again)
            RetryRequest();
        else
        {
            Reset();
            StartLoadSceneFromError(ErrorReasonType.TimeOut);
        }
    }

    public void RetryRequest()
    {
        if (retryRequest is not { } request)
            return;
        retryRequest = null;
        Send(request);
    }

    /// <summary>Asks the server for the addresses of game and web, and sets them.</summary>
    public IEnumerator GetVersion(ResponseResult result, bool initServerURL)
    {
        if (initServerURL)
            HttpConst.InitServerURL();
        var reply = Request(new GetVersionRequest());
        yield return reply;
        if (!reply.IsOk)
            yield break;
        result.result = ResponseResult.Result.Failed;
        switch (reply.Status)
        {
            case Status.E_OK or Status.E_IS_REVIEWED:
                HttpConst.SetURL(reply.Param.url);
                HttpConst.SetWebURL(reply.Param.s3_url);
                result.result = ResponseResult.Result.OK;
                break;
            case Status.E_UPDATE_REQUIRED:
                AddLoadSceneFromError("CheckVersionUI");
                break;
            default:
                ErrorManager.Instance.SetHttpError(ErrorReasonType.ConnectError, reply.Status, 200, null);
                break;
        }
    }

    /// <summary>The time until then in words: days, else hours, else minutes.</summary>
    public string GetRestTime(DateTime checkTime)
    {
        var rest = checkTime - serverTime;
        var (count, unit) = ((int)rest.TotalMinutes, "AchievementText_All_0004");
        if ((int)rest.TotalDays != 0)
        {
            count = (int)rest.TotalDays;
            unit = "AchievementText_All_0002";
        }
        else if ((int)rest.TotalHours != 0)
        {
            count = (int)rest.TotalHours;
            unit = "AchievementText_All_0003";
        }
        return $"{count} {TextManager.Instance.GetString(unit)}";
    }
}
