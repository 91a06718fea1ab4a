using System.Numerics;

namespace GwSystem.GwUtil;

/// <summary>For developers: F9 shows over everything what holds the screen up, and since when.</summary>
public partial class HeldList : Component
{
    Text? list;

    protected override void OnFrame()
    {
        if (Input.IsPressed(Key.F9))
            Show();
        if (list is { IsActive: true })
            list.Value = string.Join('\n', Idle.Held().DefaultIfEmpty("nothing is held"));
    }

    void Show()
    {
        if (list is not null)
        {
            list.Object.Parent!.Active ^= true;
            return;
        }
        var back = new SceneObject("held", Object);
        back.Add<Canvas>().Order = (int)GwUI.CanvasLayerType.DebugUI;
        var area = back.NeedArea();
        area.Place(new Hang(new Vector2(0, 1), new Vector2(16, 16)), Extent.Fit, Extent.Fit);
        (area.Flow, area.Padding) = (Flow.Row, new Vector2(16, 8));
        var shade = back.Add<Image>();
        (shade.Color, shade.TakesTouches) = (Color.Black.WithAlpha(0.8f), false);
        list = new SceneObject("list", back).Add<Text>();
        list.Object.Area!.Place(Hang.Center, Extent.Fit, Extent.Fit);
        (list.Align, list.FontSize, list.TakesTouches) = (TextAlign.Left, 18, false);
    }
}
