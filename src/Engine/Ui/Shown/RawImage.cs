namespace Qov.Engine;

/// <summary>A texture, or a part of it.</summary>
public sealed partial class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>
    /// The part that it shows, as shares of the texture, counted from its lower left corner. Beyond its edges it repeats.
    /// </summary>
    public Rect Uv { get; set; } = new(0, 0, 1, 1);

    protected internal override void Draw(QuadBatch batch, Rect area)
    {
        if (Texture is not null && Color.A > 0)
            batch.Draw(Texture, area, Paint, Uv with { Y = 1 - Uv.Y - Uv.Height });
    }
}
