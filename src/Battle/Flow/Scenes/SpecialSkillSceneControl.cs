/*
 * Stages the cut-in of a special skill with a double of its user, and hands the battle back when
 * it ends. OnCreate starts listening to battle events, and Play sets up double, cut and camera.
 * OnFrame then waits for the end of the cut or for a permitted tap. Both lead to
 * ReturnToBattleMode, which acts once, guarded by hasReturned. OnDestroyed undoes what Play did to
 * the user and the camera.
 */
using static Qov.BattleManager;

namespace Qov;

/// <summary>
/// A special skill's own scene. The one who uses it is alone on the battle's ground, and his double shows what is to come. It ends by
/// itself or by a new tap; then the battle takes it off.
/// </summary>
public partial class SpecialSkillSceneControl : Component
{
    const string CameraClip = "SpSkill";

    [Authored] SkillCut cut;

    CharacterObject? spSkillUseCharacter, actor;
    bool spSkillSceneSkipEnable, keepPreviousCamera, hasReturned;

    /// <summary>The battle comes back already, because somebody tapped or the scene was over: nobody needs to ask for it again.</summary>
    public static bool IsLeaving =>
        Scenes.FindObject(nameof(SpecialSkillSceneControl))?.Get<SpecialSkillSceneControl>() is { hasReturned: true };

    protected override void OnCreate() => BattleManager.Instance?.RegistBattleEvent(BattleEventCallback);

    public void Play(SpSkillScenePlayInfo spSkillInfo)
    {
        spSkillUseCharacter = spSkillInfo.spSkillUseObject as CharacterObject;
        actor = spSkillUseCharacter is null ? null : StatueObjectManager.Instance.CreateActor(spSkillUseCharacter);
        // Without a user, a Status or a double there is nothing to show, so the battle resumes at
        // once. A double that was made before the Status proved missing is still deleted in
        // OnDestroyed.
        if (spSkillUseCharacter is not { Status: CharacterStatus status } || actor is null)
        {
            ReturnToBattleMode();
            return;
        }
        actor.Position = spSkillUseCharacter.Position;
        actor.Rotation = spSkillUseCharacter.Rotation;
        actor.Object.Active = true;
        actor.ChangeActionSetDirect(GameConst.SkillCutSceneActionName, spSkillUseCharacter.SpSkillVariation, ActionSetPriority.Event);
        cut.Play(status.param.statueId, status.param.statueNameLabel, SkillName(spSkillUseCharacter, status));
        spSkillUseCharacter.SpecialSkillCutSceneBegun = true;
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
        if (CameraManagerProxy.CurrentManager is not { } camera)
            return;
        // Kept in a field because OnDestroyed needs the same choice to restore the matching
        // camera. If there is no camera manager it stays false.
        keepPreviousCamera = spSkillInfo.keepPreviousCamera || camera.IsCameraTypeScripts();
        if (keepPreviousCamera)
        {
            camera.FreezeScriptCamera();
            camera.PlayScriptCamera();
        }
        else
            camera.PlayMayaCamera(CameraClip, actor.Object);
    }

    static string SkillName(CharacterObject user, CharacterStatus status) =>
        user.GetCurrentActionSkillSlot(out var slot) ? status.GetSkillName(slot) : "";

    protected override void OnFrame()
    {
        // The end of the cut always counts, a tap only while skipping is enabled. Only the first
        // touch is looked at, and only in the frame where it begins, so a finger already held down
        // skips nothing.
        if (cut.IsOver || spSkillSceneSkipEnable && Input.Touches is [{ Phase: TouchPhase.Began }, ..])
            ReturnToBattleMode();
    }

    void ReturnToBattleMode()
    {
        if (hasReturned)
            return;
        hasReturned = true;
        BattleManager.Instance.ChangeMode(Mode.Battle);
    }

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        if (eventType is BattleEventType.OnSpSkillSceneSkipEnable or BattleEventType.OnSpSkillSceneSkipDisable)
            spSkillSceneSkipEnable = eventType == BattleEventType.OnSpSkillSceneSkipEnable;
        // The disable event also marks the scene as returned: IsLeaving becomes true, and
        // ReturnToBattleMode no longer changes the mode. The flag is only ever raised, so a later
        // enable event does not bring the scene back.
        hasReturned |= eventType == BattleEventType.OnSpSkillSceneSkipDisable;
    }

    protected override void OnDestroyed()
    {
        // The instance may be gone already when the scene is torn down, hence the null check.
        BattleManager.Instance?.RemoveBattleEvent(BattleEventCallback);
        if (actor.Exists())
            GameObjectManager.Instance.DeleteObject(actor.Handle, GameObjectManager.ObjectType.Normal);
        spSkillUseCharacter?.SpecialSkillCutSceneBegun = false;
        if (keepPreviousCamera)
            CameraManagerProxy.CurrentManager?.PlayScriptCamera();
        else
            CameraManagerProxy.CurrentManager?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
    }
}
