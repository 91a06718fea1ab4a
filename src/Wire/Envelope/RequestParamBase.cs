namespace Qov;

/// <summary>What a request asks: the parameters of one operation of the server.</summary>
public abstract class RequestParamBase(string apiName) : Record
{
    /// <summary>The operation's path, such as "/user/login".</summary>
    public string ApiName { get; } = apiName;
}

/// <summary>A request that names the reply it gets.</summary>
public abstract class RequestParam<TReply>(string apiName) : RequestParamBase(apiName) where TReply : ResponseParamBase, new();
