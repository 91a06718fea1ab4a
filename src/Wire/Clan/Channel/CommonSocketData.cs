/*
 * Pairs a message's record with its kind, and reads status and result from the record's type at
 * each call, so that callers can treat replies, notices and requests alike.
 */
using static Qov.Socket.SocketResult;
using static Qov.SocketStatus;

namespace Qov.Socket;

/// <summary>One message on its way through the client. One that was received has no kind: its record tells it.</summary>
public sealed class CommonSocketData(PRTID socketType, SocketRecord? data)
{
    public CommonSocketData(SocketRecord? data) : this(PRTID.PRTID_NONE, data) { }

    public PRTID socketType { get; set; } = socketType;
    public SocketRecord? data { get; set; } = data;

    public Type? GetDataType => data?.GetType();

    /// <summary>
    /// Only replies and notices carry a status of their own. Requests and EmptyNotify count as
    /// fine, while null or any other record gives E_None, so IsStatusOK is false for it.
    /// </summary>
    public Status GetStatus => data switch
    {
        CommonResponse reply => (Status)reply.status,
        CommonNotify notice => (Status)notice.status,
        CommonRequest or EmptyNotify => Status.E_OK,
        _ => Status.E_None,
    };

    /// <summary>
    /// A notice has no result field to read, so it is OK here even when its status tells of an
    /// error.
    /// </summary>
    public ResponseResult GetResult => data switch
    {
        CommonResponse reply => (ResponseResult)reply.result,
        CommonNotify or CommonRequest or EmptyNotify => ResponseResult.OK,
        _ => ResponseResult.None,
    };

    public bool IsStatusOK => GetStatus == Status.E_OK;
    public bool IsResponseResultOK => GetResult == ResponseResult.OK;

    public override string ToString() => $"SocketType : {socketType} dataType : {GetDataType}";
}
