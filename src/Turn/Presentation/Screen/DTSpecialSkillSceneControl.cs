using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// A special skill's own scene: a double of the one who uses it shows what is to come, and a camera clip films it, his own if he has one.
/// A new tap leaves it early; whichever way it ends, the battle comes back.
/// </summary>
public partial class DTSpecialSkillSceneControl : Component
{
    /// <summary>By the kind of scene: what the doubles do, and how the clips are called that film it.</summary>
    static readonly (HashString ActionSet, string CameraClip)[] scenes =
        [(GameConst.SkillCutSceneActionName, "SpSkill"), (GameConst.SkillSpPoseDActionName, "SpPose")];

    [Authored] SkillCut cut;

    readonly List<ObjectHandle> createObjHandleList = [];
    bool destroyMode, skipped;

    static CharacterProxyManager Figures => CharacterProxyManager.Instance;
    static CameraManager Camera => CameraManager.Instance;

    public void Play(BattleUISpSkillEventCommad command)
    {
        int kind = (int)command.cutSceneType;
        if (kind >= scenes.Length || BattleProxy.BattleManager?.GetCharacter(command.handle) is not { Member: { } member } character)
        {
            ForceDispose();
            return;
        }
        string? skill = character.GetSkillParameter(character.LastBattleButtonType)?.dtSkillData?.dtSkillName;
        cut.Play(member.statueInfo.statueId, member.statueInfo.name, skill);
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
        if (Figures.GetCharacterProxy(command.handle) is not { } user)
            return; // fought by panels alone
        foreach (var actor in CreateActors(user))
            actor.RequestChangeActionSet(scenes[kind].ActionSet, user.ExSpSkillVariation, default, [default]);
        if (createObjHandleList.Count > 0)
            Film(user, scenes[kind].CameraClip, command.keepPreviousCamera);
    }

    /// <summary>The user's own, that of the figure which fights beside him, and whom the statue's scene brings besides.</summary>
    List<CharacterProxy> CreateActors(CharacterProxy user)
    {
        var actors = new List<CharacterProxy>();
        Add(user.PersonalIdValue, user.CharacterId, CharacterAttribute.Default, default);
        if (Figures.GetCharacterProxy(user.Fighter?.PairHandle ?? default) is { } pair)
            Add(pair.PersonalIdValue, pair.CharacterId, CharacterAttribute.Stand, SkillCut.PairPlace);
        if (StatueSpecialSceneDataTable.GetGuest(user.StatueId, user.ExSpSkillVariation) is var (person, model))
            Add(person, model, CharacterAttribute.Default, SkillCut.GuestPlace);
        return actors;

        void Add(int person, string model, CharacterAttribute attribute, Vector3 place)
        {
            if (Figures.CreateActor(user, person, model, attribute, place) is not { } actor)
                return;
            createObjHandleList.Add(actor.Handle);
            actors.Add(actor);
        }
    }

    /// <summary>By his own clip, or by how this skill is announced.</summary>
    void Film(CharacterProxy user, string clip, bool keepPreviousCamera)
    {
        Camera.Effects.IsHidden = true;
        if (keepPreviousCamera)
            Camera.FreezeScriptCamera();
        string own = $"{clip}_{user.PersonalId}";
        if (user.ExSpSkillVariation > 0)
            own += $"_{user.ExSpSkillVariation}";
        SceneObject[] shown = [.. createObjHandleList.Select(static actor => Figures.GetObject(actor, ObjectType.Character)?.Object)
            .OfType<SceneObject>()];
        if (shown.Length > 0 && !Camera.PlayMayaCamera(own, shown))
            Camera.PlayShot(CameraManager.ShotOf(user.CurrentSkillAppealType), createObjHandleList[0]);
    }

    protected override void OnFrame()
    {
        bool isCovered = TransitionUIController.IsWipeAnim || TransitionUIController.IsFadeAnim;
        skipped |= !destroyMode && !isCovered && Input.Touches is [{ Phase: TouchPhase.Began }, ..];
        if (skipped || cut.IsOver)
            ForceDispose();
    }

    static readonly BattleUISpSkillEventCommad end = new() { controlType = BattleUISpSkillCutSceneControl.End };

    void ForceDispose()
    {
        if (destroyMode)
            return;
        destroyMode = true;
        BattleProxy.SendEventToBattleUI(BattleUIEventType.ExSpSkillCutScene, end);
    }

    protected override void OnDestroyed()
    {
        foreach (var handle in createObjHandleList)
        {
            if (!skipped)
                Figures.GetCharacterProxy(handle)?.LetSoundsRunOn();
            Figures.DisposeCharacter(handle);
        }
        Camera.Effects.IsHidden = false;
        Camera.PlayScriptCamera();
    }
}
