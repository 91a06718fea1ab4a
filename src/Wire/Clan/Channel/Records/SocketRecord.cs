namespace Qov.Socket;

/// <summary>
/// Plain data that travels packed on the clan's channel. Its public fields are the keys, those of the class itself first. A record
/// is declared partial: its reading and writing are generated. What doesn't come stays absent, lists too.
/// </summary>
public abstract class SocketRecord
{
    public virtual int FieldCount => 0;
    public virtual void WriteFields(PackWriter pack) { }

    /// <summary>False if the record has no such field.</summary>
    public virtual bool ReadField(string key, ref PackReader pack) => false;
}

public abstract class CommonRequest : SocketRecord;

public abstract class CommonResponse : SocketRecord
{
    /// <summary>A <see cref="SocketResult.ResponseResult"/>.</summary>
    public int result;

    /// <summary>A <see cref="SocketStatus.Status"/>.</summary>
    public int status;
}

public abstract class CommonNotify : SocketRecord { public int status; }

/// <summary>A notice that nothing can be wrong with.</summary>
public abstract class EmptyNotify : SocketRecord;

public static class SocketResult
{
    public enum ResponseResult { None = -99, OK = 0, NG = 1 }
}
