using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// A request on its way. Wait for it with <c>yield return</c>: it is done once its reply has been taken in everywhere.
/// </summary>
public abstract class ResponseInfo : IOperation
{
    public enum ResponseStatus
    {
        Wait, Ok, Error,

        /// <summary>Given up before it ended, by a return to the title.</summary>
        Abort,

        /// <summary>No reply: the player decides.</summary>
        EnableRetry,

        Maintanance, VersionError,
    }

    internal ResponseInfo(RequestParamBase request) => Request = request;

    public RequestParamBase Request { get; }

    /// <summary>The reply stays for other screens.</summary>
    internal bool IsKept { get; init; }

    public ResponseStatus State { get; internal set; }
    public int HttpStatusCode { get; internal set; }

    /// <summary>The status in the reply, E_UNKNOWN without one.</summary>
    public Status Status { get; internal set; } = Status.E_UNKNOWN;

    public bool IsConnecting => State is ResponseStatus.Wait or ResponseStatus.EnableRetry;
    bool IOperation.IsDone => !IsConnecting;

    /// <summary>There is a reply for the one who asked, though its status may say no.</summary>
    public bool IsOk => State == ResponseStatus.Ok;

    /// <summary>There is a reply, and it says yes.</summary>
    public bool Succeeded => IsOk && Status == Status.E_OK;

    internal abstract Type ReplyType { get; }
    internal abstract ResponseParamBase Read(ResponseBase envelope);
    internal abstract void Accept(ResponseParamBase reply);

    public override string ToString() => $"the reply to {Request.ApiName}";
}

public sealed class ResponseInfo<T> : ResponseInfo where T : ResponseParamBase, new()
{
    readonly Action<ResponseInfo<T>>? okResponseCallback;
    T? reply;

    internal ResponseInfo(RequestParam<T> request, Action<ResponseInfo<T>>? okResponseCallback) : base(request) =>
        this.okResponseCallback = okResponseCallback;

    /// <summary>The reply. Ask <see cref="ResponseInfo.IsOk"/> first.</summary>
    public T Param => reply ?? throw new InvalidOperationException($"{Request.ApiName} has no reply");

    internal override Type ReplyType => typeof(T);
    internal override ResponseParamBase Read(ResponseBase envelope) => envelope.Get<T>();

    internal override void Accept(ResponseParamBase reply)
    {
        this.reply = (T)reply;
        okResponseCallback?.Invoke(this);
    }
}

/// <summary>How a routine that may fail has ended, for the one who started it.</summary>
public sealed class ResponseResult
{
    public enum Result { None, OK, Failed }

    public Result result { get; set; }

    /// <summary>What the server said, if it said anything.</summary>
    public ResponseParameterCode.Status? status { get; set; }
}
