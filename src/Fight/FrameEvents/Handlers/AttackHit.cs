namespace Qov;

/// <summary>What a blow is like in both battles.</summary>
public static class AttackHit
{
    /// <summary>Fixed steps for which both stand still, by how heavy the blow is.</summary>
    static readonly int[] hitStopSteps = [0, 2, 4, 6, 8, 10];

    /// <summary>None where blow follows blow.</summary>
    public static float HitStopSec(HitStopType type, HitEffectType effect) =>
        effect is >= HitEffectType.KnockS_Loop and <= HitEffectType.Shave_Loop ? 0
            : hitStopSteps[Math.Clamp((int)type, 0, hitStopSteps.Length - 1)] * Clock.FixedDelta;
}
