namespace Qov.dtbattle;

/// <summary>All that decides how hard one hit is.</summary>
public readonly record struct DamageFactors(long rankValue, int offense, int defense, int jitter)
{
    public bool isHit { get; init; } = true;
    public float criticalRate { get; init; } = 1;
    public float typeAffinity { get; init; } = 1;
    public float characteristic { get; init; } = 1;

    /// <summary>What effects add: to the rate, where 1 changes nothing, and as an amount.</summary>
    public float rateSum { get; init; } = 1;
    public int addDamage { get; init; }
    public float multi { get; init; } = 1;
    public float raid { get; init; } = 1;

    /// <summary>The target takes one point of anything.</summary>
    public bool isMetal { get; init; }
}

/// <summary>
/// The arithmetic of hits and healing, in single precision and in this order: replays of battles depend on the last point.
/// </summary>
public static class DamageRules
{
    public static bool IsHit(int rate, int draw, DtBattleDamageParam.Param? tuning) =>
        draw < Math.Max(tuning?.minHitRate ?? 50, Math.Min(rate, tuning?.maximumHitRate ?? 95));

    /// <summary>The damage before the chain.</summary>
    public static float Damage(in DamageFactors hit, DtBattleDamageParam.Param tuning)
    {
        float basis = hit.isHit ? 1 : 0;
        if (!hit.isMetal)
        {
            float full = Ratio(hit.offense, hit.defense, tuning) * Basis(hit.rankValue, tuning.baseDamageCorr, hit.offense);
            basis = Math.Max((hit.isHit ? 1 : tuning.missDamageRate) * full + hit.addDamage, 0);
        }
        // In this order: another one rounds some damages to another number.
        float own = hit.rateSum * (basis * (hit.jitter * 0.0001f));
        return hit.criticalRate * (hit.typeAffinity * (hit.characteristic * own)) * hit.multi * hit.raid;
    }

    /// <summary>The healing before the chain, as a change of HP: below 0.</summary>
    public static float Heal(long rankValue, int offense, float rate, int add, int jitter, DtBattleDamageParam.Param tuning) =>
        -(rate * (jitter * 0.0001f * (add + Basis(rankValue, tuning.baseHealCorr, offense))));

    /// <summary>
    /// What an area's turns leave of all healing: from the hundredth on it wears off, so that healers on both sides come to an end.
    /// </summary>
    public static float Freshness(int turn) => Clamp(2 - turn * 0.01f, 0, 1);

    static int Basis(long rankValue, int correction, int offense) => unchecked((int)(rankValue * correction * offense / 100000000));

    /// <summary>Attack against defence, on a curve that flattens out.</summary>
    static float Ratio(int offense, int defense, DtBattleDamageParam.Param tuning)
    {
        float ratio = Clamp(tuning.offenseCoff * offense / Math.Max(tuning.defenseCoff * defense, 1), tuning.ofClampMin, tuning.ofClampMax);
        float value = tuning.ofRatioCurve * MathF.Log(ratio) + 1;
        return value > tuning.minimumGuaranteedMag ? value : tuning.minimumGuaranteedMag;
    }

    /// <summary>Tables may hold limits that cross; then the upper one counts.</summary>
    internal static float Clamp(float value, float min, float max) => Math.Min(Math.Max(value, min), max);

    /// <summary>Rank 0, and any that the table doesn't have, is the highest one.</summary>
    internal static int Rank(int rank, int count) => rank == 0 || rank >= count ? count - 1 : rank;
}
