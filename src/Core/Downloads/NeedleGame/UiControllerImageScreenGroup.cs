namespace Qov;

/// <summary>The picture behind the gauge, which plays the result of a shot.</summary>
public partial class UiControllerImageScreenGroup : UiControllerInstance2
{
    /// <summary>Also the names of the animator's triggers; "Length" counts them.</summary>
    public enum AnimeState { none = -1, Failed, Success1, Success2, Success3, Reset, Length }

    public void changeAnime(AnimeState state)
    {
        if (state is > AnimeState.none and < AnimeState.Length)
            animator.SetTrigger(state.ToString());
    }
}
