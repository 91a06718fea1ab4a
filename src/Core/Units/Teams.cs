namespace Qov;

/// <summary>What can be asked of a team's record beyond its data.</summary>
public static class Teams
{
    extension(TeamInfo team)
    {
        /// <summary>The places that exist, in the order leader, left, right. Nobody may stand there.</summary>
        public IEnumerable<(TeamStatueRole role, StatueSetting member)> Places =>
            from role in GameConst.TeamMemberRoleList
            let member = team.GetStatueSetting(role)
            where member is not null
            select (role, member);

        /// <summary>Somebody in it is shown at night, and the battle's map with him.</summary>
        /// <param name="checkAssist">The leader's own assist counts too.</param>
        public bool HasNightSettingStatue(bool checkAssist) =>
            Array.Exists(GameConst.TeamMemberRoleList, role => GameConst.IsNightSettingStatueInfo(team.GetStatueInfo(role)))
            || checkAssist && GameConst.IsNightSettingStatueInfo(team.GetStatueSetting(TeamStatueRole.Leader)?.GetLeaderAssistStatue());
    }

    extension(VemoLinkInfo link)
    {
        public bool IsValid => link.abilityInfo is { IsValid: true };
    }
}
