namespace Qov;

/// <summary>Aiming: the needle swings until the player taps. The farther right, the stronger and faster the shot.</summary>
public class MiniGame2FlowMoveGauge : MiniGame2FlowBase
{
    const float Degree = MathF.PI / 180;

    bool touch;

    /// <summary>Sixtieths of a second, whatever the display's rate.</summary>
    float count;

    UiControllerImg_ShotGaugeBG bg => MiniGameManager.uiController.uiImg_ShotGaugeBG;

    public override void onInit()
    {
        touch = false;
        count = -30;
        OnTap(() =>
        {
            touch = true;
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SELECT);
        });
        bg.CurrentStopPoint();
    }

    public override void onUpdate()
    {
        float par = MathF.Sin(count * MiniGameManager.nowSpeed * Degree);
        if (MiniGameManager.EndCheck)
            MiniGameManager.EndProcess();
        else if (touch)
        {
            bg.SetSpeed((par + 1) * MiniGameManager.nowSpeed);
            bg.CurrentStopPoint();
            TermEntry();
        }
        else
        {
            bg.SetCurrentBar(par);
            bg.ChangeMaterScale((par + 1) * 0.5f);
        }
        count += Clock.Delta * 60;
    }

    public override void OnFrameEnd()
    {
        if (!touch)
            bg.CurrentStopPoint();
    }

    public override void onTerm() { }
}
