/*
 * Shows one opponent and keeps track of whether he can be fought. A derived class fills the banner
 * through Show, and Lock changes the flag, the button and the animation together. From its
 * creation to its destruction the banner listens for PvPBattleIsOver, on which OnOver may lock it.
 */
namespace Qov;

/// <summary>An opponent on a list: who he is, who stands in his team, and whether he can be fought.</summary>
public abstract partial class OpponentBanner : Component
{
    [Authored(Plays = "Normal Disabled")] Animator animator;
    [Authored] BaseTextBox playerName, playerPoint;
    [Authored] List<TeamUIInfo> playerTeamIcons;

    int buttonIndex;
    bool isDisabled;

    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.PvPBattleIsOver, OnOver);
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.PvPBattleIsOver, OnOver);

    protected void Show(PvpOpponentTeamInfo opponent, int index, bool isLocked, string points)
    {
        buttonIndex = index;
        playerName.SetText(Text.Literal(opponent.enemyName));
        playerPoint.SetText(points);
        for (int i = 0; i < playerTeamIcons.Count; i++)
            playerTeamIcons[i].Show(opponent.pvpTeamInfo?.GetStatueInfo(i));
        // An opponent without a team, or with an empty one, is locked even if the caller did not
        // ask for it.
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
        // A target of -1 locks every listening banner, 2 only the one with index 2. A parameter of
        // another type gives null, for which both comparisons are false. A banner already locked
        // does not play its animation again.
        if (!isDisabled && (target < 0 || target == buttonIndex))
            Lock(true);
    }
}
