using static Qov.UIStatusCalclator;

namespace Qov;

/// <summary>What a team is worth: the sums of its members' values, and the grade that follows from them.</summary>
public static class TeamRankUtil
{
    public readonly record struct ResltParams(
        FormationTeamRank teamRank, int teamScore, int totalKivStock, int totalMindCapacity, long totalHp, int totalAtk, int totalDef)
    {
        /// <summary>How strong its members are beside those of another team, where 1 is as strong. Grades are coarser.</summary>
        public float Beside(ResltParams other) => ((float)totalHp / Math.Max(1, other.totalHp)
            + (float)totalAtk / Math.Max(1, other.totalAtk) + (float)totalDef / Math.Max(1, other.totalDef)) / 3;
    }

    static readonly UIStatusCalclator calculator = new();

    public static ResltParams AnalyzeTeamRank(TeamInfo? team)
    {
        var sum = new ResltParams();
        foreach (var role in GameConst.TeamMemberRoleList)
        {
            if (team?.GetStatueSetting(role) is not { statueInfo: { IsValid: true } statue } member)
                continue;
            calculator.Set(member, team);
            sum = sum with
            {
                totalHp = sum.totalHp + calculator.GetAffectedHp(),
                totalAtk = sum.totalAtk + calculator.GetAffectedOffense(),
                totalDef = sum.totalDef + calculator.GetAffectedDefense(),
                totalKivStock = sum.totalKivStock + statue.kivGauge,
                totalMindCapacity = sum.totalMindCapacity + statue.mindCapacity,
            };
        }
        if (TeamRankTable.Table is not { } table)
            return sum;
        var rank = table.AnalyzeTeamRank(sum.totalHp, sum.totalAtk, sum.totalDef, sum.totalKivStock, sum.totalMindCapacity, out int score);
        return sum with { teamRank = rank, teamScore = score };
    }

    extension(TeamInfo team)
    {
        /// <summary>The battle by whose rules the team's values count.</summary>
        public CalcMode CalcMode => UIStatusCalclator.ModeOf(team.stageType, team.IsPvPTeam);
    }

    extension(UIStatusCalclator calculator)
    {
        /// <summary>Counts a member with all that it carries, in its team.</summary>
        public void Set(StatueSetting member, TeamInfo team)
        {
            calculator.Clear();
            calculator.SetStatueInfo(member.statueInfo);
            calculator.SetTeamAbility(team);
            calculator.SetStatueAbilityList(member.statueInfo);
            calculator.SetEquipMindList(member.equipMindList);
            calculator.SetMindLinkList(member.mindLinkList);
            calculator.SetAssistStatueList(member.assistStatueList);
            calculator.Apply(team.CalcMode);
        }
    }
}
