/*
 * Handles a set of toggles by index. OnCreate has to run first: it joins the toggles to a
 * ToggleGroup and caches the BaseToggle of each, through which the listeners and SetIsOnTrigger
 * go. Before that, or with an index out of range, those calls silently do nothing.
 */
namespace GwSystem.GwUI;

[Authored]
public partial class ToggleInfo
{
    public Toggle? toggle;

    /// <summary>Shown while the toggle is on.</summary>
    public SceneObject? toggleTriggerObject;

    internal BaseToggle? baseToggle;
}

/// <summary>Toggles by their number, of which one is on: tabs, ways to sort.</summary>
public partial class BaseToggleGroup : Component
{
    [Authored] public List<ToggleInfo> toggleList = [];

    protected override void OnCreate()
    {
        var group = Get<ToggleGroup>();
        foreach (var info in toggleList)
        {
            if (info.toggle is not { } toggle)
                continue;
            info.baseToggle = toggle.Get<BaseToggle>();
            // Without a ToggleGroup here, each toggle keeps the group it already has.
            toggle.Group = group ?? toggle.Group;
            if (info.toggleTriggerObject is not { } shown)
                continue;
            // The handler below hears only of later changes, so the starting state is set here.
            shown.Active = toggle.IsOn;
            // Hangs on the toggle itself, not on BaseToggle, so the object follows even when a
            // touch lock or forceIgnoreCallRegistFunc keeps the handlers silent.
            toggle.Changed += on => shown.Active = on;
        }
    }

    ToggleInfo? At(int idx) => idx >= 0 && idx < toggleList.Count ? toggleList[idx] : null;

    public Toggle? GetToggle(int idx) => At(idx)?.toggle;

    public int GetToggleListCount() => toggleList.Count;

    public void AddListener(int idx, Action<bool> handler) => At(idx)?.baseToggle?.RegistOnValueChanged(handler);

    public void RemoveListener(int idx, Action<bool> handler) => At(idx)?.baseToggle?.RemoveOnValueChanged(handler);

    public void SetIsOnTrigger(int idx, bool isOn, bool forceIgnoreCallRegistFunc = false) =>
        At(idx)?.baseToggle?.IsOn(isOn, forceIgnoreCallRegistFunc);

    public void Interactive(bool on)
    {
        foreach (var info in toggleList)
            info.toggle?.Interactable = on;
    }

    public virtual void SetActive(bool activate)
    {
        for (int i = 0; i < toggleList.Count; i++)
            SetActive(i, activate);
    }

    public virtual void SetActive(int index, bool activate)
    {
        if (GetToggle(index) is { } toggle)
            toggle.Object.Active = activate;
    }
}
