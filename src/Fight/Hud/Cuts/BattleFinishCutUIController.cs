/*
 * Fills in the victory screen once, in its first frame, and shows the line about a fallen boss
 * only if the battle names one.
 */
namespace Qov;

/// <summary>The battle is won.</summary>
public partial class BattleFinishCutUIController : BattleCut
{
    [Authored] BaseTextBox titleText, bossText;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        titleText.SetTextLabel(RunningBattle.Title);
        string? boss = RunningBattle.Current.FallenBoss;
        bossText.Object.Active = boss is not null;
        // FallenBoss is a text label, so it is looked up before it goes into the sentence.
        if (boss is not null)
            bossText.SetText(TextManager.Instance.GetStringFormat("Battle_BossFallen", TextManager.Instance.GetString(boss)));
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CLEAR);
    }
}
