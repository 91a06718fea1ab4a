namespace Qov;

/// <summary>The play area that takes the player's taps.</summary>
public partial class UiControllerBaseInvisibleBox : Component
{
    [Authored] BaseButtonTouchSceneEvent obj;

    /// <summary>Who gets the next taps; nobody with null.</summary>
    public void SetTouchEvent(Action<PointerEvent?>? handler) => obj.upCallEvent = handler;
}
