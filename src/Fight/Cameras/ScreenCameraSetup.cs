namespace Qov;

/// <summary>Puts its canvas into the picture of the main camera, behind all figures and all canvases that are nearer.</summary>
public sealed partial class ScreenCameraSetup : Component
{
    [Authored] public float planeDistance = 1;

    protected override void OnFirstFrame()
    {
        var canvas = Object.Need<Canvas>();
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = CameraManagerProxy.CurrentManager?.GetCameraComponent();
        canvas.Order = -(int)MathF.Ceiling(planeDistance);
    }
}
