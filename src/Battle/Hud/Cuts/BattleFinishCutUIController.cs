/*
 * Shows the running battle's title and plays the clear sound on its first frame, after the base
 * cut's own setup.
 */
namespace Qov;

/// <summary>The battle is won.</summary>
public partial class BattleFinishCutUIController : BattleCut
{
    [Authored] BaseTextBox titleText;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        titleText.SetTextLabel(RunningBattle.Title);
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CLEAR);
    }
}
