namespace Qov;

// What it is for when it isn't one of the fighters.
public partial class CharacterObject
{
    /// <summary>An actor of a scene: nobody leads, meets or hits it, and it may move the camera.</summary>
    public void SetupCutSceneActorMode()
    {
        RunAI(false);
        TargetObjectHandle = default;
        CameraShakePermission = CameraChangePermission = true;
        Get<CapsuleShape>()?.Enabled = false;
        Get<Body>()?.Enabled = false;
        Object.Find("receiver")?.Active = false;
    }

    /// <summary>Something of the map that can call its helper now.</summary>
    public bool CanShotMapGimmickAssistSkill => IsCharacterAttribute(CharacterAttribute.MapGimmick)
        && IsCharacterAttribute(CharacterAttribute.Assist) && status.CanUseSkill(SkillSlotType.Assist);

    /// <summary>The helper comes and acts; the figure beside it waits unseen.</summary>
    public void ActivateMapGimmickAssist(ObjectHandle target)
    {
        Object.Active = true;
        TargetObjectHandle = target;
        ChangeActionSetDirect(GameConst.BattleAssistActionName, 0, ActionSetPriority.UsableStatueAction);
        ObjectMessage.SendMessage(ObjectMessage.Type.BeginUnderPlayerControl, Object, (CharacterObject?)null);
        if (PairCharacter is not { } pair)
            return;
        pair.Object.Active = true;
        pair.SetVisibility(false);
        pair.ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.UsableStatueAction);
        ObjectMessage.SendMessage(ObjectMessage.Type.BeginUnderPlayerControl, pair.Object, (CharacterObject?)null);
    }
}
