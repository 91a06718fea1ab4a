/*
 * Advances its player once a frame, stops it when destroyed, and draws the player's current
 * picture centred in its area.
 */
namespace Qov.Engine;

/// <summary>A place of the UI that shows a film, as large as it fits.</summary>
public sealed partial class MovieSurface : Graphic
{
    public MoviePlayer Player { get; } = new();

    protected internal override void OnFrame() => Player.Advance();

    protected internal override void OnDestroyed() => Player.Stop();

    protected internal override void Draw(QuadBatch batch, Rect area)
    {
        if (Player.Texture is not { } picture)
            return;
        // The smaller ratio keeps the whole picture inside: 100 by 100 in 400 by 200 becomes 200
        // by 200.
        float scale = Math.Min(area.Width / picture.Width, area.Height / picture.Height);
        var (width, height) = (picture.Width * scale, picture.Height * scale);
        batch.Draw(picture, new Rect(area.X + (area.Width - width) / 2, area.Y + (area.Height - height) / 2, width, height), Paint,
            new Rect(0, 0, 1, 1));
    }
}
