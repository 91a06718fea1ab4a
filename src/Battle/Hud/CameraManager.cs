using GwSystem.GwFrameWork;

namespace Qov;

public class CameraManager : HostedSingleton<CameraManager>
{
    protected override string GetObjectName() => "CameraController";

    protected override bool IsStaticObject() => false;
}
