namespace Qov;

/// <summary>A display that is put away as a whole: then it is neither seen nor touched, but lives on.</summary>
public sealed partial class CanvasController : Component
{
    CanvasGroup Group => Object.Need<CanvasGroup>();

    /// <summary>A canvas in the picture of a camera belongs to the battle's.</summary>
    protected override void OnFirstFrame() => Get<Canvas>()?.Camera = CameraManagerProxy.CurrentManager?.GetCameraComponent();

    public void SetShown(bool isShown)
    {
        if (isShown)
            Enable();
        else
            Disable();
    }

    public void Enable() => Set(1, isUsable: true);
    public void Disable() => Set(0, isUsable: false);

    void Set(float alpha, bool isUsable)
    {
        var group = Group;
        group.Alpha = alpha;
        group.Interactable = group.TakesTouches = isUsable;
    }
}
