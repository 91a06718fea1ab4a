namespace Qov;

/// <summary>Somebody whom the team that is out can fight, and what beating him is worth.</summary>
public partial class PvP2HomeOpponentBannerController : Component
{
    [Authored(Plays = "Normal Disabled")] Animator animator;
    [Authored] BaseTextBox playerName, playerPoint, playerLevel, playerTeamRank;
    [Authored] List<TeamUIInfo> playerTeamIcons;

    int buttonIndex;
    bool isDisabled;

    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.PvPBattleIsOver, OnOver);
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.PvPBattleIsOver, OnOver);

    public void UpdateUI(PvpOpponentTeamInfo opponent, int index, bool isLocked, ArenaPoints points)
    {
        buttonIndex = index;
        var rank = TeamRankUtil.AnalyzeTeamRank(opponent.pvpTeamInfo).teamRank;
        playerName.SetText(Text.Literal(opponent.enemyName));
        playerLevel.SetIntegerText(opponent.enemyRank);
        playerTeamRank.SetText(TeamRankTable.NameOf(rank));
        playerPoint.SetText($"+{points.Of(rank, opponent.winPoints)}");
        for (int i = 0; i < playerTeamIcons.Count; i++)
            playerTeamIcons[i].Show(opponent.pvpTeamInfo?.GetStatueInfo(i));
        Lock(isLocked || opponent.pvpTeamInfo is null or { IsEmptyMember: true });
    }

    void Lock(bool isLocked)
    {
        isDisabled = isLocked;
        Get<Button>()?.Interactable = !isLocked;
        animator.SetTrigger(isLocked ? "Disabled" : "Normal");
    }

    void OnOver(CommonUIManager.EventParameter parameter)
    {
        int? target = (parameter as PvPHomeData.PvPHomeOpponentLockEventParam)?.targetIndex;
        if (!isDisabled && (target < 0 || target == buttonIndex))
            Lock(true);
    }
}

/// <summary>What a win is worth: the opponent's, his team's, and more of both for wins in a row.</summary>
public readonly record struct ArenaPoints(List<TeamPowerBasePoint> Grades, int StreakRate)
{
    const float whole = 10_000;

    public int Of(FormationTeamRank rank, int winPoints) =>
        (int)((StreakRate / whole + 1) * ((Grades.ElementAtOrDefault((int)rank)?.addPoint ?? 0) + winPoints));

    /// <summary>The next win counts already; steps come in order.</summary>
    public static int RateOf(List<winningStreakPointRate> steps, int streak) =>
        steps.TakeWhile(step => step.winningStreakNum <= streak + 1).LastOrDefault()?.pointRate ?? 0;
}
