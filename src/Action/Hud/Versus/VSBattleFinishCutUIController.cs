/*
 * Shows the reason last recorded by the match's judge and plays the closing sound, both once, on
 * the first frame.
 */
namespace Qov;

/// <summary>A match is over, and why.</summary>
public partial class VSBattleFinishCutUIController : BattleCut
{
    [Authored] BaseTextBox reasonText;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // Missing match data gives null, which ends in the default, like any other reason.
        reasonText.SetTextLabel(VSBattleSceneManager.Instance.vsData?.VSBattleJudgeManager.LastJudgementReason switch
        {
            JudgeReason.DeadChara => "Arena_Decided",
            JudgeReason.TimeUp => "Arena_TimeUp",
            _ => "Arena_GivenUp",
        });
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CLEAR);
    }
}
