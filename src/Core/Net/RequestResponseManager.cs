namespace Qov;

public class RequestResponseManager : BaseSingleton<RequestResponseManager>
{
    /// <summary>A request runs or waits for its turn.</summary>
    public bool IsConnecting => false;
}
