using static Qov.UIStatusCalclator;

namespace Qov;

/// <summary>What a team is worth: the sums of its members' values, and the grade that follows from them.</summary>
public static class TeamRankUtil
{
    public readonly record struct ResltParams(
        FormationTeamRank teamRank, int teamScore, int totalKivStock, int totalMindCapacity, long totalHp, int totalAtk, int totalDef)
    {
        /// <summary>How strong its members are beside those of another team, where 1 is as strong. Grades are coarser.</summary>
        public float Beside(ResltParams other) => Worth / Math.Max(1, other.Worth);

        /// <summary>Four HP count as much as one point of attack or defence.</summary>
        public float Worth => totalHp / 4f + totalAtk + totalDef;
    }

    static readonly UIStatusCalclator calculator = new();

    /// <param name="rules">Of which battle its values count; without them, of the one that the team is for.</param>
    public static ResltParams AnalyzeTeamRank(TeamInfo? team, CalcMode? rules = null)
    {
        var sum = new ResltParams();
        foreach (var role in GameConst.TeamMemberRoleList)
        {
            if (team?.GetStatueSetting(role) is not { statueInfo: { IsValid: true } statue } member)
                continue;
            calculator.Set(member, team, rules);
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

    /// <summary>At which level he would be as strong if he had only been trained: minds, his tree and his awakenings count.</summary>
    public static int LevelOf(TeamInfo? team, TeamStatueRole role)
    {
        if (team?.GetStatueSetting(role) is not { statueInfo: { IsValid: true } statue } member)
            return 0;
        var first = statue.GetLevelTableData(1);
        var last = statue.GetLevelTableData(statue.maxLevel);
        calculator.Set(member, team);
        float grown = (Way(calculator.GetAffectedHp(), first.hp, last.hp) + Way(calculator.GetAffectedOffense(), first.atk, last.atk)
            + Way(calculator.GetAffectedDefense(), first.def, last.def)) / 3;
        return Math.Max(statue.level, (int)Math.Round(1 + grown * (statue.maxLevel - 1)));

        static float Way(float value, float from, float to) => to > from ? (value - from) / (to - from) : 0;
    }

    /// <summary>What the whole team counts as; 0 for nobody.</summary>
    public static int LevelOf(TeamInfo? team) => (int)Math.Round(GameConst.TeamMemberRoleList.Select(role => LevelOf(team, role))
        .Where(static level => level > 0).DefaultIfEmpty().Average());

    /// <summary>
    /// A little below the level that a stage is good from, who chooses his moves himself still wins three times of four. By hand each
    /// level is felt.
    /// </summary>
    /// <param name="level">That the team, or one of its members, counts as.</param>
    public static bool IsUpTo(int level, TeamInfo? team, StageInfo? stage)
    {
        float least = team?.stageType == BattleType.Battle ? 1 : 0.8f;
        return level >= (stage?.stageDifficulty ?? 0) * least;
    }

    extension(TeamInfo team)
    {
        /// <summary>The battle by whose rules the team's values count.</summary>
        public CalcMode CalcMode => UIStatusCalclator.ModeOf(team.stageType, team.IsPvPTeam);
    }

    extension(UIStatusCalclator calculator)
    {
        /// <summary>Counts a member with all that it carries, in its team.</summary>
        public void Set(StatueSetting member, TeamInfo team, CalcMode? rules = null)
        {
            calculator.Clear();
            calculator.SetStatueInfo(member.statueInfo);
            calculator.SetTeamAbility(team);
            calculator.SetStatueAbilityList(member.statueInfo);
            calculator.SetEquipMindList(member.equipMindList);
            calculator.SetMindLinkList(member.mindLinkList);
            calculator.SetAssistStatueList(member.assistStatueList);
            calculator.Apply(rules ?? team.CalcMode);
        }
    }
}
