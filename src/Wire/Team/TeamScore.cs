namespace Qov;

/// <summary>What a team's grade is made of. Client and server reckon alike.</summary>
public static class TeamScore
{
    /// <summary>Six thousand points of attack are worth as much as three thousand HP, or a gauge of three.</summary>
    public static int Of(long hp, int atk, int def, int gauge, int mindCapacity) =>
        (int)MathF.Floor((float)hp / 3000 * 3 + (float)atk / 6000 * 3 + (float)def / 6000 * 3 + (float)gauge / 3 * 3
            + (float)mindCapacity / 1000 * 3);
}
