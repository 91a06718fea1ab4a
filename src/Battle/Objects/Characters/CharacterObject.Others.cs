namespace Qov;

// Those whom it fights beside.
public partial class CharacterObject
{
    public CharacterObject? PairCharacter { get => field.Exists() ? field : null; set; }

    /// <summary>The other one is the figure beside it, and lives with it.</summary>
    public void FightWith(CharacterObject sub)
    {
        (PairCharacter, sub.PairCharacter) = (sub, this);
        sub.Attribute |= CharacterAttribute.Sub;
        status.ShareLifeWith(sub.status);
    }

    public bool IsPairCharacter(QovObject? other) => other is not null && PairCharacter == other;
    public bool IsPairCharacter(ObjectHandle handle) => handle.Valid && PairCharacter?.Handle == handle;

    /// <summary>Who called it, who obeys it, and whom its skills have called.</summary>
    public ObjectHandle ParentCharacterHandle { get; set; }
    public ObjectHandle SlaveCharacterHandle { get; set; }
    public List<ObjectHandle> SkillCharacterHandles { get; } = [];
    public SkillCharacterType SkillCharacterType { get; set; }
    public SkillSlotType SkillCharacterCreateSkillSlot { get; set; } = SkillSlotType.Count;

    /// <summary>Whom it obeys, or who obeys it.</summary>
    public CharacterObject? MasterSlaveRelationshipCharacter => null;

    /// <summary>It can be told what to do by the one whom it obeys.</summary>
    public bool CanReceiveMasterRequest => Object.Active && !status.IsDead() && ActionController is { } controller
        && controller.CurrentActionId != GameConst.BattleDownActionName
        && !(GetCurrentActionSkillSlot(out var slot) && (EnumUtil.IsSkill(slot) || EnumUtil.IsSpecialSkill(slot)))
        && !controller.CheckCurrentActionSetOption(ActionSetOption.MasterCommand);

    /// <summary>All others of its team have fallen.</summary>
    public bool IsSolitary => MyTeam is { } team && !status.IsDead() && team.GetAliveTeamMemberNum() == 1;
}
