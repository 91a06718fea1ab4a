/*
 * Gives a thrown main character a collision that knocks down whom it hits. Enter registers the
 * attack with AttackCollisionManager, and Exit asks for its removal with the handle and serial
 * kept in between.
 */
namespace Qov;

/// <summary>Thrown, it throws down whom it is thrown against.</summary>
public sealed partial class SetCharacterCrashCollision : GameAction<CharacterObject>
{
    const float HitBackPower = 10;

    int collisionHandle, serial;

    protected override void Enter(CharacterObject character)
    {
        // Cleared before the checks, so an Exit after an early return has nothing to delete.
        collisionHandle = -1;
        Finish();
        if (!character.IsMainCharacter || character.Status is CharacterStatus { BodyBombDie: true }
            || character.ActionController is not { } controller)
            return;
        // Handle and power are those of the attacker who set off the current action set, while the
        // side is the thrown character's own.
        var attack = AttackData.CreateCharacterCrashAttackData(controller.CurrentActionSetTriggerAttackerObjectHandle,
            controller.CurrentActionSetTriggerAttackOffensePower, AttackReactionType.Down, HitEffectType.KnockS, HitBackPower,
            AttackData.Option.NotCountAttackHit, DefensePowerIgnoreType.None, character.Side);
        collisionHandle = AttackCollisionManager.Instance.Entry(GameConst.CharacterCrashCollisionLifeSec, CharacterBoneList.Bone.RESERVE,
            default, new(GameConst.CharacterCrashCollisionSize), CollisionLayer.PlayerAtk, character.Handle, ref attack);
        serial = AttackCollisionManager.Instance.GetSerial(collisionHandle);
    }

    protected override void Exit(CharacterObject character)
    {
        if (collisionHandle >= 0)
            AttackCollisionManager.Instance?.RequestDelete(collisionHandle, serial);
        collisionHandle = -1;
    }
}
