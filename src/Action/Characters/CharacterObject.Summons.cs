using System.Numerics;

namespace Qov;

// Whom its skills call, and who has called it.
public partial class CharacterObject
{
    static readonly HashString leave = GameConst.BattleSkillCharacterDisappearActionName;

    float? secondsLeft;

    /// <summary>Who called it, who obeys it, and whom its skills have called.</summary>
    public ObjectHandle ParentCharacterHandle { get; private set; }
    public ObjectHandle SlaveCharacterHandle { get; private set; }
    public List<ObjectHandle> SkillCharacterHandles { get; } = new(GameConst.SkillCreateCharacterMax);
    public SkillCharacterType SkillCharacterType { get; private set; }

    /// <summary>What makes those what they are whom it has called or may call.</summary>
    internal List<(SkillCharacterType kind, SkillSlotType slot, CharacterEntry entry)> Callable => field ??= [];

    /// <summary>The slot of the skill that called it.</summary>
    public SkillSlotType SkillCharacterCreateSkillSlot { get; private set; } = SkillSlotType.Count;

    /// <summary>The one who obeys it, or whom it obeys.</summary>
    public CharacterObject? MasterSlaveRelationshipCharacter => GameObjectManager.Instance.GetObject<CharacterObject>(
        IsCharacterAttribute(CharacterAttribute.SlaveCharacter) ? ParentCharacterHandle : SlaveCharacterHandle);

    /// <summary>It can be told what to do by the one whom it obeys.</summary>
    public bool CanReceiveMasterRequest => Object.Active && !status.IsDead() && ActionController is { } controller
        && controller.CurrentActionId != GameConst.BattleDownActionName
        && !(GetCurrentActionSkillSlot(out var slot) && (EnumUtil.IsSkill(slot) || EnumUtil.IsSpecialSkill(slot)))
        && !controller.CheckCurrentActionSetOption(ActionSetOption.MasterCommand);

    /// <summary>A skill has called it: it fights by itself beside its caller, until it is sent away.</summary>
    public void SetupSkillCharacter(ObjectHandle parentHandle, SkillCharacterType kind, SkillSlotType slot, int disappearFrameEventId,
        SkillCharacterOption option)
    {
        ParentCharacterHandle = parentHandle;
        SkillCharacterType = kind;
        SkillCharacterCreateSkillSlot = slot;
        Attribute |= CharacterAttribute.SkillCharacter | CharacterAttribute.Disappear;
        CameraShakePermission = EnumUtil.CheckSkillCharaOption(option, SkillCharacterOption.CameraShakePermission);
        CameraChangePermission = EnumUtil.CheckSkillCharaOption(option, SkillCharacterOption.CameraChangePermission);
        if (GameObjectManager.Instance.GetObject<CharacterObject>(parentHandle) is { } parent)
        {
            TargetObjectHandle = parent.TargetObjectHandle;
            Attribute |= parent.Attribute & (CharacterAttribute.Support | CharacterAttribute.Assist);
            if (EnumUtil.CheckSkillCharaOption(option, SkillCharacterOption.SlaveToParent) && IsMainCharacter)
            {
                Attribute |= CharacterAttribute.SlaveCharacter;
                parent.SlaveCharacterHandle = Handle;
            }
        }
        if (TargetObject is null)
            ChooseTarget(); // his first action needs one
        if (disappearFrameEventId != GameConst.InvalidFrameEventId)
            TimelineController?.SetDisappearFrameEventId(disappearFrameEventId);
        RunAI(!UsableStatue);
        if (EnumUtil.CheckSkillCharaOption(option, SkillCharacterOption.AiChaseParentTarget))
            Mind?.ChaseTargetHandle = parentHandle;
        GrudgeEnergy = EnumUtil.CheckSkillCharaOption(option, SkillCharacterOption.GrudgeEnergy) ? new(this) : null;
        PushOut();
    }

    /// <summary>Only some whom skills call bear a grudge.</summary>
    public GrudgeEnergyStatus? GrudgeEnergy { get; private set; }

    /// <summary>Nothing for one whom no skill has called.</summary>
    public void StartSkillCharacterAutoDisappearCountDown(float seconds)
    {
        if (IsCharacterAttribute(CharacterAttribute.SkillCharacter))
            secondsLeft = seconds;
    }

    void CountDown()
    {
        if (secondsLeft is null || status.IsTimeStop() || (secondsLeft -= Clock.Delta) > 0)
            return;
        secondsLeft = null;
        if (StatueActionResourceManager.Instance.SearchGetActionSetData(CharacterId, leave) is not null)
            ChangeActionSetDirect(leave, 0, ActionSetPriority.Die);
        else
        {
            status.DoDisappear(isSkipDeadCheck: true);
            ObjectMessage.SendMessage(ObjectMessage.Type.DeadDisappear, Object);
        }
    }

    /// <summary>Those whom its skills have called go.</summary>
    public void DisposeSkillCreateCharacter()
    {
        while (SkillCharacterHandles.Count > 0)
        {
            var handle = SkillCharacterHandles[0];
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is { } called)
            {
                ObjectMessage.SendMessage(ObjectMessage.Type.DeadDisappear, called.Object);
                StatueObjectManager.Instance.DisposeStatueInstance(handle);
            }
            SkillCharacterHandles.Remove(handle);
        }
    }

    /// <summary>Makes room around it: whoever stands too near is thrown back, and takes no harm.</summary>
    void PushOut()
    {
        const float Seconds = 0.1f, Width = 3, Power = 6;
        var push = new AttackData
        {
            reactionType = AttackReactionType.DamageBig, damageDivisionRate = 0, skillPowerRate = 100, hitBackPower = Power,
            ownerSide = Side,
            option = AttackData.Option.CannotKill, hitEffectAddRotation = Quaternion.Identity, skillSlot = SkillSlotType.Count,
        };
        AttackCollisionManager.Instance.Entry(Seconds, CharacterBoneList.Bone.RESERVE, default, new Vector3(Width),
            GameConst.GetAttackCollisionLayer(Side), Handle, ref push);
        CameraManagerProxy.CurrentManager?.RequestShake((int)CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_2);
    }
}
