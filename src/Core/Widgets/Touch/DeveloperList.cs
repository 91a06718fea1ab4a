/*
 * Polls a key each frame and switches a text overlay, which the first press builds and later ones
 * reuse. Subclasses supply the key, the lines and, if they override TurnPage, further pages. Lines
 * is read only while the overlay shows, but then in each frame.
 */
using System.Numerics;

namespace GwSystem.GwUtil;

/// <summary>For developers: a key shows lines over everything, and hides them again.</summary>
public abstract partial class DeveloperList : Component
{
    Text? list;

    protected abstract Key Key { get; }
    protected abstract IEnumerable<string> Lines { get; }

    /// <summary>Another press while it shows: false if there is nothing more to see.</summary>
    protected virtual bool TurnPage() => false;

    protected override void OnFrame()
    {
        // While the list shows, TurnPage gets the press first; only if it returns false does Show
        // hide the list.
        if (Input.IsPressed(Key) && !(list is { IsActive: true } && TurnPage()))
            Show();
        if (list is { IsActive: true })
            list.Value = string.Join('\n', Lines);
    }

    void Show()
    {
        if (list is not null)
        {
            // Switches the panel, not this component's own object, so OnFrame can still see the
            // next press.
            list.Object.Parent!.Active ^= true;
            return;
        }
        var back = new SceneObject("developer", Object);
        back.Add<Canvas>().Order = (int)GwUI.CanvasLayerType.DebugUI;
        var area = back.NeedArea();
        area.Place(new Hang(new Vector2(0, 1), new Vector2(16, 16)), Extent.Fit, Extent.Fit);
        area.Flow = Flow.Row;
        area.Padding = new Vector2(16, 8);
        var shade = back.Add<Image>();
        shade.Color = Color.Black.WithAlpha(0.8f);
        shade.TakesTouches = false;
        list = new SceneObject("list", back).Add<Text>();
        list.Object.Area!.Place(Hang.Center, Extent.Fit, Extent.Fit);
        list.Align = TextAlign.Left;
        list.FontSize = 18;
        list.TakesTouches = false;
    }
}
