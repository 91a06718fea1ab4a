/*
 * Four handlers for what an action does to the picture and the clock: timelines, battle scene
 * mode, camera and time stop. They keep nothing between calls, since each gets its action and
 * character, works out a target or duration, and passes it to a manager or to the character's own
 * controller. ChangeCamera leans on CallerOf for the third handle it hands over, StopTime on
 * SecondsFor for its length.
 */
namespace Qov;

// What is seen of it, and what happens to all others.
static partial class CharacterDeeds
{
    static void PlaySequence(DoPlaySequentialTimeline action, CharacterObject character)
    {
        if (action.actionType == DoPlaySequentialTimeline.ActionType.Stop)
            character.TimelineController?.StopActionSetSequentialTimeline();
        else
            character.TimelineController?.SetupAndPlayActionSetSequentialTimeline(action.IdOf(action.timelineNumberIn),
                action.IdOf(action.timelineNumberLoop), action.IdOf(action.timelineNumberOut));
    }

    static void ChangeSceneMode(DoChangeBattleSceneMode action, CharacterObject character)
    {
        var battle = BattleManager.Instance;
        if (action.mode == DoChangeBattleSceneMode.Mode.SpecialSkill)
        {
            // Asked for in any other mode, the special skill scene is dropped without a word. The
            // scene is given the statue's main character, or the character itself where there is
            // none.
            if (battle.mode is BattleManager.Mode.Battle or BattleManager.Mode.SpecialSkill)
                battle.ChangeMode(BattleManager.Mode.SpecialSkill,
                    new(BattleUtility.GetStatueMainCharacter(character) ?? character, action.IsKeepCameraSetting));
        }
        else if (!SpecialSkillSceneControl.IsLeaving)
            battle.ChangeMode(BattleManager.Mode.Battle);
    }

    static void ChangeCamera(DoChangeCamera action, CharacterObject character)
    {
        // && binds tighter than ||: it stops without a camera manager, or when the character lacks
        // permission and the action doesn't waive that.
        if (CameraManagerProxy.CurrentManager is not { } camera
            || !character.CameraChangePermission && !action.permitNonControllerCharacter)
            return;
        CharacterObject? shown = null;
        if (action.cameraType == DoChangeCamera.CameraType.Normal)
            camera.Follow();
        else if (camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS, action.scriptCameraId))
        {
            shown = action.targetMainCharacter ? BattleUtility.GetStatueMainCharacter(character) ?? character : character;
            camera.SetScriptCameraInfo(action.scriptCameraId, shown.Handle, CallerOf(character));
            camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        }
        // This runs whichever way the choice above went; shown is still null after Normal or a
        // refused script camera.
        if (action.setBattleCameraDefaultPose && camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            camera.SetBattleCameraPosDefault(shown?.Object);
    }

    /// <summary>Who called a summon is in the picture too.</summary>
    static ObjectHandle CallerOf(CharacterObject character) =>
        character.IsCharacterAttribute(CharacterAttribute.SkillCharacter) && character.CameraChangePermission
            ? character.ParentCharacterHandle : default;

    /// <summary>
    /// Every status but End tries to begin a stop; only the last argument tells Begin from the
    /// rest.
    /// </summary>
    static void StopTime(DoSetTimeStop action, CharacterObject character)
    {
        var stops = BattleManager.Instance.timeStopManager;
        if (action.status == DoSetTimeStop.Status.End)
            stops.TryEndTimeStop(character);
        else
            stops.TryBeginTimeStop(character, SecondsFor(action, character), action.cannotReverse,
                action.status == DoSetTimeStop.Status.Begin);
    }

    static float SecondsFor(DoSetTimeStop action, CharacterObject character)
    {
        if (!action.configBySkillLevel)
            return action.stopTime;
        float seconds = action.stopTime;
        // Only the authored time is scaled, the gauge bonus is added whole: 2 seconds at a rate of
        // 150 with a bonus of 0.5 give 2 * 1.5 + 0.5 = 3.5. Without a slot the time stays
        // unscaled.
        if (character.GetCurrentActionSkillSlot(out var slot))
            seconds *= (character.Status?.GetSkillOffensePowerRate(slot) ?? 100) * 0.01f;
        return seconds + (character.FamiliarGauge is { } gauge
            ? CharacteristicSkillParameter.GetFamiliarGaugeStepParameter(gauge.CurrentGauge)?.timeStopSecBonus ?? 0 : 0);
    }
}
