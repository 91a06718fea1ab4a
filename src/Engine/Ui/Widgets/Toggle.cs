namespace Qov.Engine;

/// <summary>Is on or off, and changes with each click. In a group one of them is on.</summary>
public partial class Toggle : Widget, IPointerClick
{
    bool isOn;
    ToggleGroup? group;

    /// <summary>Gets the new value, whether a click or code changed it; nothing if it stays the same.</summary>
    public event Action<bool>? Changed;

    /// <summary>Shown while it is on.</summary>
    [Authored] public SceneObject? OnImage { get; set; }

    /// <summary>Shown while it is off.</summary>
    [Authored] public SceneObject? OffImage { get; set; }

    [Authored]
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
            if (isOn)
                group?.Follow(this);
        }
    }

    [Authored]
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value || !value && group is { MayBeEmpty: false } && group.IsOnlyOne(this))
                return;
            isOn = value;
            ShowImage();
            if (value)
                group?.Follow(this);
            Changed?.Invoke(value);
        }
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        ShowImage();
    }

    protected internal override void OnDestroyed() => group?.Members.Remove(this);

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (IsUsable)
            IsOn = !isOn;
    }

    void ShowImage()
    {
        OnImage?.Active = isOn;
        OffImage?.Active = !isOn;
    }
}
