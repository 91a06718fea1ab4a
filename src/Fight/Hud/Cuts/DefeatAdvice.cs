namespace Qov;

/// <summary>What would help most the next time.</summary>
static class DefeatAdvice
{
    public const string Train = "Battle_Advice_Train";

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    /// <summary>The label of the advice. Whoever was strong enough hears what there was to understand.</summary>
    public static string Label
    {
        get
        {
            var team = GameConst.TeamMemberRoleList.Select(static role => Quest.selectedTeamInfo?.GetStatueInfo(role))
                .OfType<StatueInfo>().Where(static statue => statue.IsValid).ToList();
            var stage = RunningBattle.IsRaid ? null : Quest.selectedStageInfo;
            if (stage?.questTips is { tipsText: { Length: > 0 } tip } && team.Count > 0
                && TeamRankUtil.IsUpTo(TeamRankUtil.LevelOf(Quest.selectedTeamInfo), Quest.selectedTeamInfo, stage))
                return tip;
            if (team.Count < GameConst.TeamMemberRoleList.Count())
                return "Battle_Advice_Place";
            bool mayAsk = Quest.dungeonStartFlg != DungeonStartFlg.DungeonBattle && !RunningBattle.IsRaid; // nobody else comes there
            if (mayAsk && Quest.selectedSupportMemberInfo is null)
                return "Battle_Advice_Friend";
            return team.Exists(static statue => statue.level * 2 < statue.maxLevel) ? Train : "Battle_Advice_Types";
        }
    }
}
