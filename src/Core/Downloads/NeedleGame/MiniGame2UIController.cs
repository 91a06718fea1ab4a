/*
 * Gives the game's steps one place from which to reach the gauge, the picture, the score and the
 * progress bar. Each access looks the widget up again on this object, so they must all sit on it.
 */
namespace Qov;

/// <summary>The widgets of the needle game, all on one object.</summary>
public partial class MiniGame2UIController : Component
{
    public MiniGame2Controller? MiniGameController { get; set; }

    public UiControllerImageScreenGroup uiImageScreenGroup => Get<UiControllerImageScreenGroup>()!;
    public uiControllerProgressBarGroup uiProgressBarGroup => Get<uiControllerProgressBarGroup>()!;
    public uiControllerResultWordGroup uiResultWordGroup => Get<uiControllerResultWordGroup>()!;
    public UiControllerImg_ShotGaugeBG uiImg_ShotGaugeBG => Get<UiControllerImg_ShotGaugeBG>()!;
    public UiControllerBaseInvisibleBox uiBaseInvisibleBox => Get<UiControllerBaseInvisibleBox>()!;
}
