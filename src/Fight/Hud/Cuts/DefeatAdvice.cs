namespace Qov;

/// <summary>What would help most the next time.</summary>
static class DefeatAdvice
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    /// <summary>The label of the advice.</summary>
    public static string Label
    {
        get
        {
            var team = GameConst.TeamMemberRoleList.Select(static role => Quest.selectedTeamInfo?.GetStatueInfo(role))
                .Where(static statue => statue is { IsValid: true }).ToList();
            if (team.Count < GameConst.TeamMemberRoleList.Count())
                return "Battle_Advice_Place";
            if (Quest.selectedSupportMemberInfo is null)
                return "Battle_Advice_Friend";
            return team.Exists(static statue => statue!.level * 2 < statue.maxLevel) ? "Battle_Advice_Train" : "Battle_Advice_Types";
        }
    }
}
