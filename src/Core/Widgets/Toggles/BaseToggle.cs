namespace GwSystem.GwUI;

/// <summary>A toggle whose handlers leave the player alone under touch locks.</summary>
public partial class BaseToggle : Component
{
    [Authored(Optional = true)] public Toggle? toggle;

    /// <summary>Handlers hear only of its switching on.</summary>
    [Authored] public bool ignoreRegistFuncOnOFFChanged = false;

    /// <summary>A change takes the shared touch lock.</summary>
    [Authored] public bool UseOnClickAutoLock = false;

    /// <summary>The handlers run under touch locks too.</summary>
    [Authored] public bool NotUseButtonTouchLock = false;

    bool forceIgnoreRegistFunc;

    event Action<bool>? registEventList;

    public Toggle? Toggle => toggle ??= Get<Toggle>();

    protected override void OnFirstFrame() => Toggle?.Changed += OnChanged;

    protected override void OnDestroyed() => toggle?.Changed -= OnChanged;

    public void RegistOnValueChanged(Action<bool> handler) => registEventList += handler;
    public void RemoveOnValueChanged(Action<bool> handler) => registEventList -= handler;

    /// <param name="value">On or off.</param>
    /// <param name="forceIgnoreCallRegistFunc">The handlers don't hear of it.</param>
    public void IsOn(bool value, bool forceIgnoreCallRegistFunc = false)
    {
        forceIgnoreRegistFunc = forceIgnoreCallRegistFunc;
        Toggle?.IsOn = value;
        forceIgnoreRegistFunc = false;
    }

    void OnChanged(bool value)
    {
        if (!NotUseButtonTouchLock && UIManager.ButtonTouchLock)
            return;
        if (UseOnClickAutoLock)
            UIManager.LockButtonTouch(UIManager.DefaultLockName);
        if (!forceIgnoreRegistFunc && (value || !ignoreRegistFuncOnOFFChanged))
            registEventList?.Invoke(value);
    }
}
