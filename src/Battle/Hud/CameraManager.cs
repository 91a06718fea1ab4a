/*
 * A hosted singleton that names its object "CameraController".
 */
namespace Qov;

public class CameraManager : HostedSingleton<CameraManager>
{
    protected override string GetObjectName() => "CameraController";
}
