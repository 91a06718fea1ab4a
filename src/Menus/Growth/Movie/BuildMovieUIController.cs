namespace Qov;

/// <summary>What lies over the film.</summary>
public partial class BuildMovieUIController : Component
{
    /// <summary>All of the screen.</summary>
    [Authored] public BaseImgButtonCallbackEvent skipButton;

    [Authored(Plays = "Flash")] public Animator flash;
}
