/*
 * Each frame's end sets the object's rotation afresh, from the way to the camera or from the
 * rotation kept at the first frame.
 */
using System.Numerics;

namespace GwSystem.GwGraphics.GwMesh;

/// <summary>Turns a mesh towards a camera.</summary>
public partial class GwMeshBillboard : Component
{
    [Authored] Camera? TargetCamera;

    /// <summary>It also looks up and down.</summary>
    [Authored] bool VerticalRotation = true;

    /// <summary>It only leans as the camera does.</summary>
    [Authored] bool ZRotationFollowUp;

    Quaternion backup;

    public void SetCamera(Camera? camera) => TargetCamera = camera;

    protected override void OnFirstFrame() => backup = Object.Rotation;

    protected override void OnFrameEnd()
    {
        if (!TargetCamera.Exists())
            return;
        var camera = TargetCamera.Object;
        var way = camera.Position - Object.Position;
        // Keeps the mesh upright; a camera straight above, at (0, 5, 0) from it, leaves no way,
        // and the last rotation stays.
        if (!VerticalRotation)
            way.Y = 0;
        // Rolls from backup, so leaning never adds up over frames.
        if (ZRotationFollowUp)
            Object.Rotation = backup * Space.Rotation(new Vector3(0, 0, Space.AnglesOf(camera.Rotation).Z));
        else if (way.LengthSquared() > 1e-8f)
            Object.Rotation = Space.Look(way, Vector3.UnitY);
    }
}
