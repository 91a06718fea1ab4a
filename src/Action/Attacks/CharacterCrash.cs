/*
 * Builds the attack data for a thrown body that strikes somebody: the power comes from the attack
 * that threw it, the statue type from the object behind the trigger handle, and reaction, effect
 * and push from the caller.
 */
namespace Qov;

/// <summary>Who is thrown strikes others with his body.</summary>
public static class CharacterCrash
{
    extension(AttackData)
    {
        /// <summary>One character is thrown against another: that hurts by a share of what threw it.</summary>
        public static AttackData CreateCharacterCrashAttackData(ObjectHandle triggerObjectHandle, int triggerOffensePower,
            AttackReactionType reactionType, HitEffectType hitEffect, float hitBackPower, AttackData.Option option,
            DefensePowerIgnoreType defensePowerIgnoreType, CharacterSide ownerSide)
        {
            // The trigger may be gone by now. Then the override option stays off, the type is None
            // and the handle is default, but the crash still has its power.
            var trigger = GameObjectManager.Instance.GetObjectFromAllType(triggerObjectHandle);
            // The cast cuts off the fraction and Max keeps at least 1: a product of 12.9 gives 12,
            // and 0.4 gives 1.
            return new()
            {
                option = option | AttackData.Option.CharacterCrash | (trigger is null ? 0 : AttackData.Option.OverrideStatueType),
                overrideStatueType = trigger?.Status?.GetStatueType() ?? StatueType.None,
                characterCrashDealObjectHandle = trigger?.Handle ?? default,
                offensePower = Math.Max(1, (int)(GameConst.CharacterCrashCollisionOffensePowerRate * triggerOffensePower)),
                defensePowerIgnoreRate = GameConst.GetDefensePowerIgnoreRate(defensePowerIgnoreType),
                skillPowerRate = 100,
                damageDivisionRate = 1,
                reactionType = reactionType,
                hitEffect = hitEffect,
                hitBackPower = hitBackPower,
                ownerSide = ownerSide,
            };
        }
    }
}
