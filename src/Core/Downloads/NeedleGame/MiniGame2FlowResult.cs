/*
 * Plays a sound for the score, waits until the result picture's animation has run out, and then
 * asks for one tap, which a later update turns into the end of this step. While EndCheck holds,
 * the finish button comes up and taps no longer lead on.
 */
namespace Qov;

/// <summary>Shows the score until the player taps; then comes the next shot.</summary>
public class MiniGame2FlowResult : MiniGame2FlowBase
{
    bool touch, asked;

    MiniGame2UIController ui => MiniGameManager.uiController;

    public override void onInit()
    {
        touch = asked = false;
        // Compares the text that the scoring step wrote, so 99 still gets the bad sound.
        GameSoundUtil.PlayResidentSE(ui.uiResultWordGroup.GetText() == "100"
            ? SoundCueSheet.sysresi.RESULT_GOOD : SoundCueSheet.sysresi.RESULT_BAD);
    }

    public override void onUpdate()
    {
        if (MiniGameManager.EndCheck)
            ui.uiProgressBarGroup.SetFinishButton();
        else if (touch)
            TermEntry();
        else if (!asked && !ui.uiImageScreenGroup.isPlay())
        {
            asked = true;
            OnTap(() => touch = true);
        }
    }

    public override void onTerm()
    {
        ui.uiResultWordGroup.SetActive(false);
        ui.uiImageScreenGroup.changeAnime(UiControllerImageScreenGroup.AnimeState.Reset);
        MiniGameManager.FlowInit();
    }
}
