namespace Qov;

/// <summary>A fallen character leaves the battle: an enemy vanishes, others stay lying. Without this no battle ends.</summary>
[EndsActionSet]
public partial class DoRetireCharacter : InstantAction
{
    protected virtual bool IsSkipDeadCheck => false;

    protected override void Enter(CharacterObject character)
    {
        if (character.Status is not { } status)
            return;
        if (status.IsReviveReserved()) // it lies there only to rise
        {
            character.ActionController?.RequestChangeActionSet(
                new(GameConst.BattleContinueActionName, priority: (int)ActionSetPriority.Die));
            return;
        }
        bool vanishes = (character.Side == CharacterSide.Enemy || character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
            && character.IsCharacterAttribute(CharacterAttribute.Disappear);
        if (vanishes)
            status.DoDisappear(IsSkipDeadCheck);
        else
            status.DoKnockOut();
        if (vanishes ? status.IsDisappeared() : status.IsKnockOut())
            ObjectMessage.SendMessage(vanishes ? ObjectMessage.Type.DeadDisappear : ObjectMessage.Type.KnockOut, Object);
    }
}

/// <summary>A living one vanishes too.</summary>
public sealed partial class DoDisappearCharacter : DoRetireCharacter
{
    protected override bool IsSkipDeadCheck => true;
}
