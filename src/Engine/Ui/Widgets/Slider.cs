using System.Numerics;

namespace Qov.Engine;

/// <summary>A value between two ends, set by dragging or by a press on the way.</summary>
public partial class Slider : Widget, IDragBegin, IDrag
{
    float value;

    public event Action<float>? Changed;

    [Authored] public float Least { get; set; }
    [Authored] public float Most { get; set; } = 1;

    /// <summary>Takes whole numbers only.</summary>
    [Authored] public bool IsWhole { get; set; }

    /// <summary>Filled up to the value.</summary>
    [Authored] public Image? Bar { get; set; }

    /// <summary>Stands at the value, along the width of its parent.</summary>
    [Authored] public SceneObject? Handle { get; set; }

    [Authored]
    public float Value
    {
        get => value;
        set
        {
            float wanted = float.IsNaN(value) ? Least : value;
            float next = Math.Clamp(IsWhole ? MathF.Round(wanted) : wanted, Least, Math.Max(Least, Most));
            if (next == this.value)
                return;
            this.value = next;
            ShowValue();
            Changed?.Invoke(next);
        }
    }

    protected internal override void OnFirstFrame()
    {
        value = Math.Clamp(value, Least, Math.Max(Least, Most)); // its ends may have come after it
        ShowValue();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public virtual void OnDragBegin(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        var way = Handle?.Parent ?? Object;
        if (IsUsable && way.Area is { Size.X: > 0 } area)
            Value = Least + (Most - Least) * Math.Clamp((e.In(way).X - area.Min.X) / area.Size.X, 0, 1);
    }

    void ShowValue()
    {
        float share = Most > Least ? (value - Least) / (Most - Least) : 0;
        Bar?.FillAmount = share;
        if (Handle?.Area is { } handle)
        {
            handle.AnchorMin = handle.AnchorMin with { X = share };
            handle.AnchorMax = handle.AnchorMax with { X = share };
        }
    }
}
