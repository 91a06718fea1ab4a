namespace Qov;

/// <summary>What a member of a team is worth in the turn-based battle, with all that it carries and who leads it.</summary>
public readonly record struct MemberValues(long hp, int atk, int def, int speed, int hit, int evasion, int critical)
{
    static readonly UIStatusCalclator calculator = new();

    public static MemberValues Of(TeamInfo? team, TeamStatueRole role)
    {
        if (team?.GetStatueSetting(role) is not { IsExistsStatue: true } member)
            return default;
        calculator.Set(member, team);
        return new(calculator.GetAffectedHp(), calculator.GetAffectedOffense(), calculator.GetAffectedDefense(), calculator.DtSpeed,
            calculator.DtHitrate,
            calculator.DtEvasion, calculator.DtCritical);
    }

    public static MemberValues operator -(MemberValues one, MemberValues two) => new(one.hp - two.hp, one.atk - two.atk, one.def - two.def,
        one.speed - two.speed, one.hit - two.hit, one.evasion - two.evasion, one.critical - two.critical);
}
