namespace Qov;

/// <summary>A boss appears. Whoever shows him fills this in and starts it.</summary>
public partial class BattleBossCutUIController : BattleCut
{
    [Authored(Plays = "In>Open>Close")] Animator animator;
    [Authored] BaseTextBox titleText, bossNameText;

    public void SetInfo(string nameLabel)
    {
        bossNameText.SetTextLabel(nameLabel);
        titleText.SetTextLabel("BOSS_START_TEXT_22_001");
    }

    public void StartCut() => animator.SetTrigger("In");
}
