using System.Numerics;

namespace Qov.Engine;

/// <summary>Walks the objects below the canvases: from back to front to draw them, from front to back to find what is touched.</summary>
static class CanvasTree
{
    /// <summary>The colour that lies over what is being drawn.</summary>
    public static Color Tint { get; private set; } = Color.White;

    /// <summary>How small a window begins.</summary>
    const float SmallestWindow = 0.96f;

    static Showing showing;

    /// <summary>Something was drawn that isn't a wall: all that follows lies before it.</summary>
    static bool isPastWalls;

    /// <summary>How things stand that are on their way, in pixels. Walls don't move.</summary>
    static Matrix3x2 motion = Matrix3x2.Identity;

    /// <summary>Draws only a part of the layers, and not where they stand.</summary>
    public static void Draw(QuadBatch batch, in Matrix3x2 pictureToPixels, in Showing part, bool behind = false)
    {
        showing = part;
        isPastWalls = false;
        motion = Matrix3x2.CreateTranslation(part.Shift, 0);
        Draw(batch, pictureToPixels, null, behind);
        showing = default;
        motion = Matrix3x2.Identity;
    }

    /// <summary>
    /// Draws the layers of the screen, or those that belong to the picture of another camera: the ones behind its figures, or
    /// all others. Pixels count from the target's upper left corner.
    /// </summary>
    public static void Draw(QuadBatch batch, in Matrix3x2 pictureToPixels, Camera? painter = null, bool behind = false)
    {
        var layers = Canvas.Layers;
        for (int i = 0; i < layers.Count; i++)
        {
            var canvas = layers[i];
            if (canvas.Painter != painter || canvas.IsBackdrop != behind || !canvas.IsLayer || showing.Omits(canvas))
                continue;
            var toPixels = canvas.ToPicture * pictureToPixels;
            float presence = canvas.Object.Scene.Presence, alpha = showing.Alpha * presence;
            if (!showing.IsPart)
                Grow(presence, pictureToPixels);
            for (var above = canvas.Object.Parent; above is not null && alpha > 0; above = above.Parent)
                alpha *= OwnAlpha(above);
            if (alpha > 0)
                Draw(canvas.Object, canvas, batch, toPixels, alpha);
        }
    }

    static void Draw(SceneObject item, Canvas canvas, QuadBatch batch, in Matrix3x2 toPixels, float alpha)
    {
        if (!item.Active || item.Area is not { } area || (alpha *= OwnAlpha(item)) <= 0 || IsOtherLayer(item, canvas))
            return;
        var tint = Tint;
        Tint = tint * area.Tint;
        var place = new Rect(0, 0, area.Size.X, area.Size.Y);
        for (int i = 0; i < item.Components.Count; i++)
            if (item.Components[i] is Graphic { Enabled: true } graphic)
            {
                if ((showing.IsPart || !motion.IsIdentity) && !IsMeant(graphic))
                    continue;
                batch.Alpha = alpha;
                batch.Transform = FromTopLeft(item, area) * toPixels;
                if (isPastWalls)
                    batch.Transform *= motion;
                graphic.DrawStrips(batch, place);
            }
        if (area.Clips)
        {
            batch.Transform = FromTopLeft(item, area) * toPixels * motion;
            batch.PushClip(place, area.SoftTop, area.SoftBottom);
        }
        for (int i = 0; i < item.Children.Count; i++)
            Draw(item.Children[i], canvas, batch, toPixels, alpha);
        if (area.Clips)
            batch.PopClip();
        Tint = tint;
    }

    /// <summary>Pictures that fill the screen are its walls, until something stands before them.</summary>
    static bool IsMeant(Graphic graphic)
    {
        if (graphic is TouchArea || graphic.Color.A <= 0)
            return false;
        var size = graphic.Area.Size;
        isPastWalls |= graphic is not (Image or RawImage) || size.X < Area.DesignSize.X || size.Y < Area.DesignSize.Y;
        return !showing.IsPart || (isPastWalls ? showing.Things : showing.Walls);
    }

    /// <summary>A window that isn't whole yet is a little smaller, about the middle of the picture.</summary>
    static void Grow(float presence, in Matrix3x2 pictureToPixels)
    {
        isPastWalls = false;
        motion = presence >= 1 ? Matrix3x2.Identity : Matrix3x2.CreateScale(SmallestWindow + (1 - SmallestWindow) * presence,
            Vector2.Transform(new Vector2(Picture.Width, Picture.Height) / 2, pictureToPixels));
    }

    /// <summary>Whether an object of this layer is drawn, as far as that is its own matter.</summary>
    public static bool IsVisible(SceneObject item, Canvas canvas) =>
        canvas.Object.Scene.TakesTouches && item.Active && item.Area is not null && OwnAlpha(item) > 0 && !IsOtherLayer(item, canvas);

    /// <summary>A canvas of its own begins here.</summary>
    static bool IsOtherLayer(SceneObject item, Canvas canvas)
    {
        var components = item.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Canvas { IsStandIn: false } other)
                return other != canvas;
        return false;
    }

    /// <summary>The opacity that an object gives itself and all below it; 0 if it isn't shown.</summary>
    public static float OwnAlpha(SceneObject item)
    {
        if (item.Area is not { } area)
            return 1;
        if (!area.IsShown)
            return 0;
        var components = item.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is CanvasGroup { Enabled: true } group)
                return area.Alpha * group.Alpha;
        return area.Alpha;
    }

    /// <summary>From a space that begins in the object's upper left corner, y downwards, to that of its canvas.</summary>
    static Matrix3x2 FromTopLeft(SceneObject item, Area area) =>
        new Matrix3x2(1, 0, 0, -1, area.Min.X, area.Max.Y) * Canvas.Flat(item.World);

    /// <summary>The foremost thing that takes touches at a point of the picture.</summary>
    public static SceneObject? Find(Vector2 point)
    {
        var layers = Canvas.Layers;
        for (int i = layers.Count - 1; i >= 0; i--)
        {
            var canvas = layers[i];
            if (!canvas.IsLayer || canvas.Painter is not null || !canvas.Object.Scene.TakesTouches
                || Changeover.Hides(canvas) || !Matrix3x2.Invert(canvas.ToPicture, out var toCanvas)
                || !AreTouchable(canvas.Object.Parent))
                continue;
            if (Find(canvas.Object, canvas, Vector2.Transform(point, toCanvas), point) is { } found)
                return found;
        }
        return null;
    }

    static SceneObject? Find(SceneObject item, Canvas canvas, Vector2 inCanvas, Vector2 point)
    {
        if (!item.Active || item.Area is not { IsShown: true } area || IsOtherLayer(item, canvas)
            || !Matrix3x2.Invert(Canvas.Flat(item.World), out var toOwn))
            return null;
        var own = Vector2.Transform(inCanvas, toOwn);
        if (area.Clips && !area.Contains(own))
            return null;
        bool touched = false;
        var components = item.Components;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.Enabled)
                continue;
            if (component is CanvasGroup { TakesTouches: false } || component is ITouchFilter filter && !filter.TakesTouchAt(point))
                return null;
            touched |= component is Graphic { TakesTouches: true } && area.Contains(own);
        }
        for (int i = item.Children.Count - 1; i >= 0; i--)
            if (Find(item.Children[i], canvas, inCanvas, point) is { } found)
                return found;
        return touched ? item : null;
    }

    /// <summary>Whether an object that was found hears of touches, or one above it lets them end there.</summary>
    public static bool HearsTouches(SceneObject? item)
    {
        for (; item is not null; item = item.Parent)
            if (item.Area is { HearsTouches: false })
                return false;
        return true;
    }

    static bool AreTouchable(SceneObject? above)
    {
        for (; above is not null; above = above.Parent)
            if (above.Area is { IsShown: false } || above.Get<CanvasGroup>() is { Enabled: true, TakesTouches: false })
                return false;
        return true;
    }

    /// <summary>The middle of an object as a point of the picture, or of any other point of its own space.</summary>
    public static Vector2 ToPicture(SceneObject item, Vector2 own)
    {
        Canvas? canvas = null;
        for (var above = item; above is not null; above = above.Parent)
            if (above.Get<Canvas>() is { } found && (canvas = found).IsLayer)
                break;
        return Vector2.Transform(own, Canvas.Flat(item.World) * (canvas?.ToPicture ?? Matrix3x2.Identity));
    }

    /// <summary>A point of the picture in the object's own space.</summary>
    public static Vector2 FromPicture(SceneObject item, Vector2 point)
    {
        Vector2 origin = ToPicture(item, Vector2.Zero), x = ToPicture(item, Vector2.UnitX) - origin,
            y = ToPicture(item, Vector2.UnitY) - origin;
        return Matrix3x2.Invert(new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y), out var back)
            ? Vector2.Transform(point, back) : default;
    }
}
