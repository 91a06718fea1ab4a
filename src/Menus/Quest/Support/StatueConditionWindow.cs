namespace Qov;

/// <summary>The statues that a stage wants in the team or keeps out, and what the team lacks when the player starts all the same.</summary>
public partial class StatueConditionWindow : Component
{
    [Authored] SceneObject conditionGroup;
    [Authored] BaseTextBox conditionStatueGroupName, errorWindowInfo;

    /// <summary>Says from which level the stage is good, while somebody is below, and leads to where he grows.</summary>
    [Authored] BaseTextBox notReadyText;
    [Authored] public BaseImgButtonCallbackEvent trainButton;
    [Authored] BaseScrollRectController conditionStatueScrollRect, errorWindowStatueScrollRect;
    [Authored(Plays = "In>Open Out>End")] Animator errorWindowAnime;
    [Authored] UIEventController errorWindow;

    public void ShowConditions(StageInfo? stage)
    {
        bool hasConditions = VorlanCondition.GetConditionStage(stage) == VorlanCondition.ConditionType.Statue;
        var conditions = hasConditions ? VorlanCondition.GetConditionInfoStatueID(stage) : [];
        conditionGroup.Active = conditions.Count > 0;
        conditionStatueGroupName.SetTextLabel(stage?.startConditionText);
        Fill(conditionStatueScrollRect, conditions);
    }

    /// <summary>Who has to come along may never have been trained: that is told of him alone, however strong the others are.</summary>
    /// <param name="team">As it would go in.</param>
    /// <param name="level">That the team counts as.</param>
    public void ShowLevels(StageInfo? stage, TeamInfo? team, int level)
    {
        int good = stage?.stageDifficulty ?? 0;
        var required = VorlanCondition.GetRequired(stage, team).ToList();
        var roles = GameConst.TeamMemberRoleList.Where(role => team?.GetStatueInfo(role) is { } statue && required.Contains(statue));
        var weakest = roles.Select(role => (Statue: team?.GetStatueInfo(role), Level: TeamRankUtil.LevelOf(team, role)))
            .DefaultIfEmpty().MinBy(static member => member.Level);
        bool isHeWeak = weakest.Statue is not null && weakest.Level < level && !TeamRankUtil.IsUpTo(weakest.Level, team, stage);
        bool isReady = TeamRankUtil.IsUpTo(level, team, stage) && !isHeWeak;
        notReadyText.Object.Active = !isReady;
        trainButton.SetActive(!isReady);
        var texts = TextManager.Instance;
        notReadyText.SetText(isHeWeak
            ? texts.GetStringFormat("Quest_HeIsBelowLevel", good, texts.GetString(weakest.Statue!.name), weakest.Level)
            : texts.GetStringFormat("Quest_BelowLevel", good, level));
    }

    public void ShowBroken(StageInfo stage, TeamInfo team)
    {
        var texts = TextManager.Instance;
        errorWindowInfo.SetText($"{texts.GetString("QuestCondition_001")}\n{texts.GetString(stage.startConditionText)}");
        var missing = VorlanCondition.GetConditionInfoStatueIDError(stage, team);
        Fill(errorWindowStatueScrollRect, missing);
        var row = errorWindowStatueScrollRect.Object.NeedArea(); // as wide as its faces: so they stand in the middle
        row.SizeDelta = row.SizeDelta with { X = missing.Count * errorWindowStatueScrollRect.thumnailCellSize.X };
        errorWindowAnime.ResetTriggers();
        errorWindowAnime.SetTrigger("In");
        errorWindow.AddOpenHistory();
    }

    static void Fill(BaseScrollRectController list, List<StartConditionInfo> conditions)
    {
        list.loadThumnail = (cell, index) => cell.Get<VorlanConditionStatueBannerController>()?.UpdateUI(conditions[index]);
        list.Init(conditions.Count);
    }
}

/// <summary>A statue that a condition names; those that have to stay away are crossed out.</summary>
public partial class VorlanConditionStatueBannerController : Component
{
    const int Wanted = 1;

    [Authored] SceneObject statueIcon, excludedIcon;

    public void UpdateUI(StartConditionInfo condition)
    {
        string picture = ResourceConst.GetStatueThumnailAssetName(condition.value);
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, statueIcon, picture);
        excludedIcon.Active = condition.optionType != Wanted;
    }
}
