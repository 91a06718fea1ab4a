/*
 * Shows the statues of both sides in two scroll lists. Open has the running battle describe each
 * side anew, passes the results to the two Setup calls, which bind one banner to each row, and
 * then brings the window in. Closing just triggers "Out", so the lists keep their rows until the
 * next Open.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>Who fights on both sides, and what makes each of them stronger or weaker now.</summary>
public partial class BattleStatueAttributeUIController : Component
{
    /// <summary>
    /// Public because the pause menu looks at its state to see whether this window is open, and
    /// sends it "Out" on the back key.
    /// </summary>
    [Authored(Plays = "In>Open Out>End")] public Animator animator;
    [Authored] BaseImgButtonCallbackEvent backButton;
    [Authored] BattlePauseStatueAttributeUIController myTeamAttributeUIController, enemyAttributeUIController;

    protected override void OnFirstFrame() => this.On(backButton, () => animator.SetTrigger("Out"));

    public void Open()
    {
        myTeamAttributeUIController.Setup(RunningBattle.Current.Describe(CharacterSide.Player));
        enemyAttributeUIController.Setup(RunningBattle.Current.Describe(CharacterSide.Enemy));
        animator.SetTrigger("In");
    }
}

/// <summary>The statues of one side.</summary>
public partial class BattlePauseStatueAttributeUIController : Component
{
    [Authored] BaseScrollRectController scrollRect;

    public void Setup(List<(BaseStatueInfo statue, string text)> statues)
    {
        // The lambda holds on to this list and reads it whenever a cell is loaded, so the list
        // must not get shorter than the count given to Init.
        scrollRect.loadThumnail = (cell, index) =>
            cell.Get<BattlePauseStatueAttributeBannerUIController>()?.SetUI(statues[index].statue, statues[index].text);
        scrollRect.Init(statues.Count);
    }
}

/// <summary>One of them, with what works on him in words.</summary>
public partial class BattlePauseStatueAttributeBannerUIController : Component
{
    [Authored] SceneObject thumnailImg;
    [Authored] BaseTextBox nameTextBox, attributeTextBox;

    public void SetUI(BaseStatueInfo statue, string text)
    {
        Thumbnails.ShowStatue(thumnailImg, statue.statueId);
        nameTextBox.SetTextLabel(statue.name);
        attributeTextBox.SetText(text);
    }
}
