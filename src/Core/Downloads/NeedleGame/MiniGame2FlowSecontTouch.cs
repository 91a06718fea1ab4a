/*
 * Each update moves the needle left and shrinks the meter with it, until a tap or the left end
 * stops both. onTerm then works out a score from 0 to 100 from the marker's place and the needle's
 * place in the zones, and hands it to the score text and the picture.
 */
namespace Qov;

/// <summary>Stopping: the needle runs to the left until the player taps or it is at its end. Then the shot is scored.</summary>
public class MiniGame2FlowSecontTouch : MiniGame2FlowBase
{
    const float LeftEnd = -320, Length = 640;

    bool touch;

    UiControllerImg_ShotGaugeBG bg => MiniGameManager.uiController.uiImg_ShotGaugeBG;

    public override void onInit()
    {
        touch = false;
        OnTap(() => touch = true);
    }

    public override void onUpdate()
    {
        if (touch || bg.GetMoveLinePos() <= LeftEnd)
        {
            TermEntry();
            return;
        }
        // Speeds are told per frame at 60 frames a second: a delta of 1/30 second gives 2 steps.
        float frames = Clock.Delta * 60;
        bg.CurrentMoveLine(bg.GetMoveLinePos() - bg.GetSpeed() * frames);
        bg.ChangeMaterScale(bg.GetMaterScale() - bg.GetScaleSpeed() * frames);
    }

    public override void onTerm()
    {
        float ratio = Math.Clamp(bg.GetStopPoint() / Length, 0, 1);
        float point = bg.Excelent() ? 1 : bg.GetPoint();
        if (!bg.Hitting())
            point = 0;
        // The fraction is cut off: ratio 0.75 and point 0.5 give 37.5, so 37.
        int score = Math.Clamp((int)(ratio * point * 100), 0, 100);
        var state = score switch
        {
            < 1 => UiControllerImageScreenGroup.AnimeState.Failed,
            < 90 => UiControllerImageScreenGroup.AnimeState.Success1,
            > 99 => UiControllerImageScreenGroup.AnimeState.Success3,
            _ => UiControllerImageScreenGroup.AnimeState.Success2,
        };
        var ui = MiniGameManager.uiController;
        ui.uiResultWordGroup.SetActive(true);
        ui.uiResultWordGroup.SetText(state, score);
        ui.uiImageScreenGroup.changeAnime(state);
    }
}
