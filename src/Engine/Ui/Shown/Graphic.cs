using System.Numerics;

namespace Qov.Engine;

/// <summary>Something of the UI that is drawn in the area of its object, or takes touches there.</summary>
public abstract partial class Graphic : Component
{
    [Authored] public Color Color { get; set; } = Color.White;

    [Authored] public bool TakesTouches { get; set; } = true;

    public Area Area => Object.NeedArea();

    /// <summary>Colours it otherwise: gets its own colour, and how far from the left it is wanted, from 0 to 1.</summary>
    public Func<Color, float, Paint>? Shading { get; set; }

    /// <summary>How many strips are coloured one by one, for colours that change from left to right.</summary>
    public int Strips { get; set; } = 1;

    float strip = 0.5f;

    /// <summary>What it is drawn with: its colour under that of everything above it.</summary>
    private protected Paint Paint
    {
        get
        {
            var paint = Shading?.Invoke(Color, strip) ?? Color;
            return paint with { Color = paint.Color * CanvasTree.Tint, Bottom = paint.Bottom * CanvasTree.Tint };
        }
    }

    protected internal override void OnCreate() => Object.NeedArea();

    protected internal override void OnEnabled()
    {
        if (Object.GetAbove<Canvas>() is not null)
            return;
        var top = Object;
        while (top.Parent is { Area: not null } above)
            top = above;
        var canvas = new Canvas { IsStandIn = true };
        top.Add(canvas);
        Hooks.Create(canvas);
        Hooks.Switch(canvas);
    }

    /// <summary>It may need another size now.</summary>
    private protected void ContentChanged()
    {
        if (State.IsCreated)
            Object.Area?.ContentChanged();
    }

    internal void DrawStrips(QuadBatch batch, Rect area)
    {
        for (int i = 0; i < Strips; i++)
        {
            strip = (i + 0.5f) / Strips;
            if (Strips > 1)
                batch.PushClip(new Rect(area.Width * i / Strips, 0, area.Width / Strips, area.Height));
            Draw(batch, area);
            if (Strips > 1)
                batch.PopClip();
        }
    }

    /// <summary>Draws it into a rectangle that begins at its upper left corner, y downwards, in units.</summary>
    protected internal virtual void Draw(QuadBatch batch, Rect area) { }
}

/// <summary>Takes touches and draws nothing.</summary>
public partial class TouchArea : Graphic;

/// <summary>Says where an object, with all below it, takes touches: a point of the picture counts from its lower left corner.</summary>
public interface ITouchFilter
{
    bool TakesTouchAt(Vector2 point);
}
