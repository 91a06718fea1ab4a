namespace Qov;

public class TouchManager : HostedSingleton<TouchManager>
{
    protected override string GetObjectName() => "TouchManagerObject";
}
