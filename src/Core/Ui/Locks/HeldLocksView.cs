/*
 * Draws a text overlay on a canvas of its own: OnCreate builds it hidden, then OnFrame toggles it
 * and refills it from NamedLocks and the loading state.
 */
using GwSystem.GwUtil;

namespace Qov;

/// <summary>For developers: F2 shows what keeps a screen from answering or from opening, each name with its age.</summary>
public sealed class HeldLocksView : Component
{
    const int canvasOrder = 1000;

    Text text = null!;

    protected override void OnCreate()
    {
        Object.Add<Canvas>().Order = canvasOrder;
        // F2 switches this child only, never the object that carries the component.
        var panel = new SceneObject("held", Object) { Active = false };
        text = panel.Add<Text>();
        (text.Align, text.Lines, text.FontSize, text.Outline) = (TextAlign.Left, Align.Start, 16, 3);
        panel.NeedArea().Padding = new(24, 96);
    }

    protected override void OnFrame()
    {
        if (Input.IsPressed(Key.F2))
            text.Object.Active = !text.Object.Active;
        // Rebuilt in each frame while shown, so the ages keep counting; hidden, no text is made.
        if (text.Object.Active)
            text.Value = string.Join('\n', NamedLocks.AllHeld.Select(static held => $"{held.What}: {held.Name}, {held.Age:0.0} s")
                .Prepend($"load: {LoadingManager.Instance.State}"));
    }
}
