using System.Numerics;
using GwSystem.GwGraphics;

namespace GwSystem.GwUI;

/// <summary>Stretches a panel over the part of the screen that nothing covers: all of it.</summary>
public partial class SetSafeArea : Component
{
    [Authored(Optional = true)] public SceneObject? panel;

    protected override void OnCreate() => ApplySafeArea(GetSafeArea());

    public static Rect GetSafeArea() => new(0, 0, ScreenManager.DefaultScreenWidth, ScreenManager.DefaultScreenHeight);

    public void ApplySafeArea(Rect safeArea)
    {
        if (panel?.NeedArea() is not { } area)
            return;
        var screen = new Vector2(ScreenManager.DefaultScreenWidth, ScreenManager.DefaultScreenHeight);
        area.AnchorMin = safeArea.Position / screen;
        area.AnchorMax = (safeArea.Position + safeArea.Size) / screen;
    }
}
