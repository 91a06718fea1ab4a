/*
 * Switches the camera to following or to a scripted shot. Change handles Normal first and leaves;
 * for a script it goes on only if the manager allows it, then sets the shot, the type and the end
 * interpolation in that order. IsEnemy decides whether a mirroring shot is turned round.
 */
namespace Qov;

partial class DoChangeCamera
{
    void Change(dtbattle.CharacterProxy proxy, ICameraManager camera)
    {
        if (cameraType == CameraType.Normal)
        {
            if (proxy.CurrentActionSetId != GameConst.BattleIdleActionName)
                Follow(camera);
            return;
        }
        if (!camera.GetScriptCameraEnable() || !camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS, scriptCameraId))
            return;
        bool isPaired = proxy.Attribute == dtbattle.CharacterAttribute.Stand;
        // Falls back to this proxy if there is no pair to show.
        var shown = targetMainCharacter && isPaired && Pair is { } main ? main.Handle : proxy.Handle;
        bool isMirrored = GameConst.IsMirroringCameraId(scriptCameraId) && IsEnemy(proxy, isPaired);
        camera.SetScriptCameraInfo(scriptCameraId, shown, rotateInverse: isMirrored, holdFinalPose: true);
        camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        camera.SetEndInterpolationFlag(IsEndInterpolationFlag);
        if (setBattleCameraDefaultPose && camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            camera.SetOverviewCameraPoseImmediately();
    }

    /// <summary>By the side of whom it belongs to.</summary>
    static bool IsEnemy(dtbattle.CharacterProxy proxy, bool isPaired)
    {
        var fighter = isPaired ? proxy.CurrentActionSetPairHandle : proxy.Handle;
        // The parent's side wins over the pair's, since this assignment comes last.
        if (proxy.SubAttribute != dtbattle.CharacterSubAttribute.None)
            fighter = proxy.ParrentHandle;
        return dtbattle.BattleProxy.BattleManager?.teamManager.GetTeamType(fighter) == dtbattle.TeamType.Enemy;
    }
}
