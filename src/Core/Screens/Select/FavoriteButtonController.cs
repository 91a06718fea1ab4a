namespace Qov;

/// <summary>A heart that is on or off. It shows and tells; keeping it is up to whoever listens.</summary>
public partial class FavoriteButtonController : Component
{
    [Authored] public BaseImgButtonCallbackEvent? favoriteButton;

    /// <summary>"Normal_Off" is the favourite's look: the plain button is off.</summary>
    [Authored(Optional = true, Plays = "Normal_On Normal_Off")] public Animator? animator;

    [Authored] public bool isFavorite;

    Action<bool>? callEvent;

    public bool interactable
    {
        get => favoriteButton?.button is { Interactable: true };
        set => favoriteButton?.Interactable(value);
    }

    public bool IsFavorite() => isFavorite;

    /// <summary>Hears of each tap, with the new state.</summary>
    public void SetOnClickEvent(Action<bool>? handler) => callEvent = handler;

    public void ChangeFavoriteState(bool favorite)
    {
        isFavorite = favorite;
        animator?.ResetTriggers();
        animator?.SetTrigger(favorite ? "Normal_Off" : "Normal_On");
    }

    protected override void OnFirstFrame()
    {
        ChangeFavoriteState(isFavorite);
        favoriteButton?.SetOnClickEvent(OnClick);
    }

    protected override void OnDestroyed() => favoriteButton?.SetOnClickEvent(null);

    void OnClick()
    {
        ChangeFavoriteState(!isFavorite);
        callEvent?.Invoke(isFavorite);
    }
}
