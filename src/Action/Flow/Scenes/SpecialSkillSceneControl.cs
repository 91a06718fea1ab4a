/*
 * Stages the scene of a special skill with doubles of the user, his pair character and a guest,
 * then gives control back to the battle. Play creates the doubles and starts the cut and the
 * camera; OnFrame waits for the cut's end or a tap and asks for the battle mode. Battle events
 * decide when a tap counts, and hasReturned keeps the mode from being asked for again. OnDestroyed
 * undoes what the scene set up: the event, the doubles, the user's flag and the camera.
 */
using System.Numerics;
using static Qov.BattleManager;

namespace Qov;

/// <summary>
/// A special skill's own scene. The one who uses it is alone on the battle's ground, and doubles show what is to come. It ends by itself or
/// by a new tap; then the battle takes it off.
/// </summary>
public partial class SpecialSkillSceneControl : Component
{
    const string CameraClip = "SpSkill";

    [Authored] SkillCut cut;

    readonly List<CharacterObject> actors = [];
    CharacterObject? spSkillUseCharacter;
    /// <summary>
    /// hasReturned and isSkipped only ever turn from false to true. keepPreviousCamera is settled
    /// in Film and read again in OnDestroyed.
    /// </summary>
    bool spSkillSceneSkipEnable, keepPreviousCamera, hasReturned, isSkipped;

    /// <summary>The battle comes back already, because somebody tapped or the scene was over: nobody needs to ask for it again.</summary>
    public static bool IsLeaving =>
        Scenes.FindObject(nameof(SpecialSkillSceneControl))?.Get<SpecialSkillSceneControl>() is { hasReturned: true };

    protected override void OnCreate() => BattleManager.Instance?.RegistBattleEvent(BattleEventCallback);

    public void Play(SpSkillScenePlayInfo spSkillInfo)
    {
        // If there is no user with a CharacterStatus, or no double of him, the battle is asked
        // back at once. spSkillUseCharacter then stays null, so OnDestroyed has no flag to take
        // back.
        if (spSkillInfo.spSkillUseObject is not CharacterObject { Status: CharacterStatus status } user || !CreateActors(user, status))
        {
            ReturnToBattleMode();
            return;
        }
        spSkillUseCharacter = user;
        user.SpecialSkillCutSceneBegun = true;
        string skill = user.GetCurrentActionSkillSlot(out var slot) ? status.GetSkillName(slot) : "";
        cut.Play(status.param.statueId, status.param.statueNameLabel, skill);
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
        if (CameraManagerProxy.CurrentManager is { } camera)
            Film(camera, user, spSkillInfo.keepPreviousCamera);
    }

    /// <summary>False if there is nobody to show.</summary>
    bool CreateActors(CharacterObject user, CharacterStatus status)
    {
        Add(user.PersonalIdValue, user.CharacterId, default);
        // Only the user's own double is required; a missing pair or guest leaves the scene running
        // without them.
        if (actors.Count == 0)
            return false;
        if (user.PairCharacter is { } pair)
            Add(pair.PersonalIdValue, pair.CharacterId, SkillCut.PairPlace);
        if (StatueSpecialSceneDataTable.GetGuest(status.param.statueId, user.SpSkillVariation) is var (person, model))
            Add(person, model, SkillCut.GuestPlace);
        return true;

        void Add(int person, string model, Vector3 place)
        {
            if (StatueObjectManager.Instance.CreateActor(person, model) is not { } actor)
                return;
            actors.Add(actor);
            // The place is an offset in the user's own directions, so it turns with him; the
            // default offset puts the double exactly where he stands.
            actor.Position = user.Position + Vector3.Transform(place, user.Rotation);
            actor.Rotation = user.Rotation;
            actor.Object.Active = true;
            actor.ChangeActionSetDirect(GameConst.SkillCutSceneActionName, user.SpSkillVariation, ActionSetPriority.Event);
        }
    }

    /// <summary>By his own clip, or by the one for all. An enemy never ends a shot with it: that goes on afterwards.</summary>
    void Film(ICameraManager camera, CharacterObject user, bool keepsCamera)
    {
        // The side and the camera type are tested together: an enemy keeps the camera only while a
        // scripted shot is on, but keepsCamera alone is enough for anybody.
        keepPreviousCamera = keepsCamera || user.Side == CharacterSide.Enemy && camera.IsCameraTypeScripts();
        if (keepPreviousCamera)
            camera.FreezeScriptCamera();
        camera.Effects?.IsHidden = true;
        // With variation 2 the name ends in "_2"; with 0 it stops after the personal id. When
        // PlayMayaCamera returns false for it, the common clip is played instead.
        string own = $"{CameraClip}_{user.PersonalId}";
        if (user.SpSkillVariation > 0)
            own += $"_{user.SpSkillVariation}";
        SceneObject[] shown = [.. actors.Select(static actor => actor.Object)];
        if (!camera.PlayMayaCamera(own, shown))
            camera.PlayMayaCamera(CameraClip, shown);
    }

    protected override void OnFrame()
    {
        // Only the first touch is looked at, and only in the frame it begins, so a finger that
        // already rests on the screen skips nothing.
        isSkipped |= !hasReturned && spSkillSceneSkipEnable && Input.Touches is [{ Phase: TouchPhase.Began }, ..];
        if (cut.IsOver || isSkipped)
            ReturnToBattleMode();
    }

    void ReturnToBattleMode()
    {
        if (hasReturned)
            return;
        // Set before the mode changes, so a call that leads back here meanwhile finds the work
        // done.
        hasReturned = true;
        BattleManager.Instance.ChangeMode(Mode.Battle);
    }

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        if (eventType is BattleEventType.OnSpSkillSceneSkipEnable or BattleEventType.OnSpSkillSceneSkipDisable)
            spSkillSceneSkipEnable = eventType == BattleEventType.OnSpSkillSceneSkipEnable;
        // The disabling event also counts as the return: from then on this scene no longer asks
        // for the battle mode, and IsLeaving is true.
        hasReturned |= eventType == BattleEventType.OnSpSkillSceneSkipDisable;
    }

    protected override void OnDestroyed()
    {
        BattleManager.Instance?.RemoveBattleEvent(BattleEventCallback);
        foreach (var actor in actors)
        {
            if (!actor.Exists())
                continue;
            // After a scene seen to its end the sounds may finish; after a tap they get no such
            // leave.
            if (!isSkipped)
                actor.Get<QovMotionFrameEventController>()?.LetSoundsRunOn();
            GameObjectManager.Instance.DeleteObject(actor.Handle, GameObjectManager.ObjectType.Normal);
        }
        spSkillUseCharacter?.SpecialSkillCutSceneBegun = false;
        if (CameraManagerProxy.CurrentManager is not { } camera)
            return;
        camera.Effects?.IsHidden = false;
        // Takes up the shot that Film froze; otherwise the view goes back to the normal camera.
        if (keepPreviousCamera)
            camera.PlayScriptCamera();
        else
            camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
    }
}
