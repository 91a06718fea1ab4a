/*
 * Carries out the visual deeds that the table in All hands over: timelines, cut-scene switches and
 * camera changes. Each handler reads its action and passes the result to the proxy, the battle UI
 * or the current camera manager. ChangeCamera asks IsEnemy for the side before it mirrors a shot.
 * ChangeSceneMode fills one shared command object, which holds the values of the latest call only.
 */
namespace Qov.dtbattle;

// What is seen of it.
static partial class ProxyDeeds
{
    static void PlaySequence(DoPlaySequentialTimeline action, CharacterProxy proxy)
    {
        if (action.actionType == DoPlaySequentialTimeline.ActionType.Stop)
            proxy.StopActionSetSequentialTimeline();
        else
            proxy.SetupAndPlayActionSetSequentialTimeline(action.IdOf(action.timelineNumberIn), action.IdOf(action.timelineNumberLoop),
                action.IdOf(action.timelineNumberOut));
    }

    /// <summary>Whoever hears it takes out what he needs.</summary>
    static readonly BattleUISpSkillEventCommad scene = new();

    /// <summary>
    /// All fields set here are written before the event goes out, so nothing is left over from the
    /// last call. Whoever keeps the reference sees the next call's values.
    /// </summary>
    static void ChangeSceneMode(DoChangeBattleSceneMode action, CharacterProxy proxy)
    {
        // Only SpecialSkill begins a cut scene; any other mode sends End.
        bool begins = action.mode == DoChangeBattleSceneMode.Mode.SpecialSkill;
        scene.controlType = begins ? BattleUISpSkillCutSceneControl.Begin : BattleUISpSkillCutSceneControl.End;
        scene.handle = proxy.Handle;
        scene.keepPreviousCamera = action.IsKeepCameraSetting;
        scene.cutSceneType = action.SceneType;
        BattleProxy.SendEventToBattleUI(BattleUIEventType.ExSpSkillCutScene, scene);
    }

    static void ChangeCamera(DoChangeCamera action, CharacterProxy proxy)
    {
        if (CameraManagerProxy.CurrentManager is not { } camera)
            return;
        if (action.cameraType == DoChangeCamera.CameraType.Normal)
        {
            // In the idle set the camera is left as it is.
            if (proxy.CurrentActionSetId != GameConst.BattleIdleActionName)
                camera.Follow();
            return;
        }
        if (!camera.GetScriptCameraEnable()
            || !camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS, action.scriptCameraId))
            return;
        bool isPaired = proxy.Attribute == CharacterAttribute.Stand;
        // The partner is shown only if asked for, for a Stand, and if it has a figure; otherwise
        // the shot stays on this proxy.
        var shown = action.targetMainCharacter && isPaired && proxy.Partner?.Figure is { } main ? main.Handle : proxy.Handle;
        bool isMirrored = GameConst.IsMirroringCameraId(action.scriptCameraId) && IsEnemy(proxy, isPaired);
        camera.SetScriptCameraInfo(action.scriptCameraId, shown, rotateInverse: isMirrored, holdFinalPose: true);
        camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        camera.SetEndInterpolationFlag(action.IsEndInterpolationFlag);
        if (action.setBattleCameraDefaultPose && camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            camera.SetOverviewCameraPoseImmediately();
    }

    /// <summary>By the side of whom it belongs to.</summary>
    static bool IsEnemy(CharacterProxy proxy, bool isPaired)
    {
        var fighter = isPaired ? proxy.CurrentActionSetPairHandle : proxy.Handle;
        // A sub-character is judged by its parent, even if it is paired.
        if (proxy.SubAttribute != CharacterSubAttribute.None)
            fighter = proxy.ParrentHandle;
        // Without a battle manager the comparison is with null, so nobody counts as an enemy.
        return BattleProxy.BattleManager?.teamManager.GetTeamType(fighter) == TeamType.Enemy;
    }
}
