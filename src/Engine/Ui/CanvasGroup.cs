namespace Qov.Engine;

/// <summary>Rules for everything on and below its object.</summary>
public sealed partial class CanvasGroup : Component
{
    bool interactable = true;

    [Authored] public float Alpha { get; set; } = 1;

    /// <summary>When off, the widgets in it are shown as not usable.</summary>
    [Authored]
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            if (State.IsCreated)
                ShowRest(Object);
        }
    }

    static void ShowRest(SceneObject item)
    {
        if (!item.Active)
            return;
        for (int i = 0; i < item.Components.Count; i++)
            (item.Components[i] as Widget)?.ShowRest();
        for (int i = 0; i < item.Children.Count; i++)
            ShowRest(item.Children[i]);
    }

    /// <summary>When off, touches fall through to what lies behind.</summary>
    [Authored] public bool TakesTouches { get; set; } = true;

    protected internal override void OnCreate() => Object.NeedArea();

    /// <summary>Whether all groups on and above an object let its widgets be used.</summary>
    public static bool Allows(SceneObject? item)
    {
        for (; item is not null; item = item.Parent)
            if (item.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                return false;
        return true;
    }
}
