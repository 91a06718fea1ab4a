namespace Qov;

/// <summary>Counts whom a character has hit: with this clip, and in this action set.</summary>
public sealed class DealtAttackCounter
{
    public enum Type { Animation, ActionSet }

    /// <param name="dealtMainCharacterOnce">It has hit somebody, not only the figure beside him.</param>
    /// <param name="targetCharacterCount">Hits on its target alone.</param>
    public readonly record struct InfoItem(bool dealtMainCharacterOnce, int count, int targetCharacterCount);

    readonly InfoItem[] items = new InfoItem[2];

    public void Clear(Type type) => items[(int)type] = default;

    public InfoItem GetInfo(Type type) => items[(int)type];

    /// <summary>Help for its own side doesn't count, unless it was meant for them.</summary>
    public void OnAttackDealt(QovObject received, AttackCollision attack, ObjectHandle targetHandle)
    {
        var data = attack.AttackData;
        if (received is not CharacterObject character || data.CheckOption(AttackData.Option.NotCountAttackHit)
            || (character.Side == data.ownerSide && !data.FriendTargetAttack))
            return;
        bool isTarget = received.Handle == targetHandle;
        for (int i = 0; i < items.Length; i++)
            items[i] = new(items[i].dealtMainCharacterOnce || character.IsMainCharacter, items[i].count + 1,
                items[i].targetCharacterCount + (isTarget ? 1 : 0));
    }
}
