namespace GwSystem.GwUI;

/// <summary>A cell of a list: knows its place in it, and tells the list of taps and long presses.</summary>
public partial class ThumnailController : Component
{
    [Authored(Optional = true)] public Button? button;

    /// <summary>Tells long presses.</summary>
    [Authored(Optional = true)] public Qov.BaseImgButtonCallbackEvent? buttonController;

    /// <summary>The entry that it shows now.</summary>
    public int idx { get; set; }

    public Action<SceneObject, int>? onClick { get; set; }
    public Action<SceneObject, int>? onLongPressed { get; set; }

    public void SetIndex(int index) => idx = index;

    protected override void OnFirstFrame()
    {
        button ??= Get<Button>();
        buttonController ??= Get<Qov.BaseImgButtonCallbackEvent>();
        if (onClick is not null && button is not null)
            button.Clicked += () => onClick?.Invoke(Object, idx);
        if (onLongPressed is null || buttonController is null)
            return;
        buttonController.longPressedCallEvent += () => onLongPressed?.Invoke(Object, idx);
        buttonController.LongPressedTime = Qov.GameConst.ThumbnailLongPressedTime;
    }
}
