namespace Qov.Engine;

/// <summary>A picture, whole or filled in part as a gauge. Without a sprite it is a plain colour.</summary>
public sealed partial class Image : Graphic, IContent
{
    Sprite? sprite;
    float fillAmount = 1;

    [Authored]
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            sprite = value;
            ContentChanged();
            if (State.IsOn)
                value?.Texture.Expect();
        }
    }

    /// <summary>Which way it fills; a whole picture has no amount.</summary>
    [Authored] public Fill Fill { get; set; }

    /// <summary>From 0 to 1.</summary>
    [Authored] public float FillAmount { get => fillAmount; set => fillAmount = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1); }

    /// <summary>Stays in proportion, in the middle of its area.</summary>
    [Authored] public bool KeepsShape { get; set; }

    /// <summary>Shows nothing while it has no sprite: a place for a picture that comes later.</summary>
    [Authored] public bool WaitsForSprite { get; set; }

    bool IContent.Stretches => true;
    float IContent.PreferredWidth => sprite?.Size.X ?? 0;
    float IContent.PreferredHeight(float width) => sprite?.Size.Y ?? 0;

    /// <summary>All pictures of a display are there when it needs them, also those that are still hidden.</summary>
    public static void Expect(SceneObject display)
    {
        foreach (var image in display.GetAll<Image>())
            image.sprite?.Texture.Expect(inMotion: true);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        sprite?.Texture.Expect();
    }

    protected internal override void Draw(QuadBatch batch, Rect area)
    {
        if (Color.A <= 0 || WaitsForSprite && sprite is null)
            return;
        if (sprite is null)
        {
            batch.DrawBox(Fill == Fill.FromLeft ? area with { Width = area.Width * fillAmount } : area, Paint);
            return;
        }
        if (KeepsShape && sprite.Size is { X: > 0, Y: > 0 } own)
        {
            var fit = own * Math.Min(area.Width / own.X, area.Height / own.Y);
            area = new Rect(area.Center.X - fit.X / 2, area.Center.Y - fit.Y / 2, fit.X, fit.Y);
        }
        batch.Draw(sprite, area, Paint, Fill, fillAmount);
    }
}
