/*
 * Paints the old screen once into two pictures, then mixes them with the new screen in each frame
 * of a changeover. KeepsOld must have returned true before DrawChange runs, since it makes the
 * pictures laid there. Both paint through DrawCameras, which fills the shared world target and
 * glow, and DrawLayers.
 */
namespace Qov.Engine;

/// <summary>How one screen gives way to the next.</summary>
public sealed partial class SceneRenderer
{
    /// <summary>What the player saw last: the pictures that fill the screen, with the world, and all that stood before them.</summary>
    RenderTarget? oldWalls, oldThings;

    int keptNumber;

    /// <summary>False if the old screen has gone without having been drawn.</summary>
    bool KeepsOld(Rect place)
    {
        // Begin raises the number only if no old picture stands yet, so an equal one means that it
        // is already kept.
        if (keptNumber == Changeover.Number)
            return true;
        if (!Changeover.Covers)
            return false;
        keptNumber = Changeover.Number;
        int width = (int)place.Width, height = (int)place.Height;
        if (oldWalls?.Width != width || oldWalls.Height != height)
        {
            oldWalls?.Dispose();
            oldThings?.Dispose();
            oldWalls = new RenderTarget(width, height, name: "old walls");
            oldThings = new RenderTarget(width, height, name: "old things");
        }
        bool any = DrawCameras(place);
        var all = new Rect(0, 0, width, height);
        device.SetTarget(oldWalls);
        device.Clear(Color.Black);
        if (any)
            LayWorld(all);
        // Without cameras nobody has painted the canvases behind the world, so they are painted
        // here.
        DrawLayers(all, new Showing(isLit: false, walls: true, things: false), withBackdrops: !any);
        device.SetTarget(oldThings);
        device.Clear(Color.Clear);
        DrawLayers(all, new Showing(isLit: false, walls: false, things: true));
        return true;
    }

    void DrawChange(RenderTarget? screen, Rect place)
    {
        float alpha = Changeover.New;
        // Nothing of the new screen is drawn at 0. DrawCameras changes the target, so the screen
        // is set after it.
        bool any = alpha > 0 && DrawCameras(place);
        device.SetTarget(screen);
        device.Clear(Color.Black);
        device.SetViewport(place);
        passes.Draw(oldWalls!.Texture);
        passes.Lay(oldThings!.Texture, Changeover.Old, Changeover.OldShift / Picture.DesignWidth);
        if (any)
        {
            passes.Lay(world!.Texture, alpha);
            passes.AddGlow(glow * alpha);
        }
        device.SetViewport(null);
        // With progress at 0.5, New is 0.875 and the shift 72 * 0.125 = 9 design units, scaled
        // here to pixels.
        if (alpha > 0)
            DrawLayers(place, new Showing(isLit: false, walls: true, things: true, alpha,
                Changeover.NewShift * place.Width / Picture.DesignWidth), withBackdrops: !any);
        DrawLayers(place, new Showing(isLit: true, walls: true, things: true));
    }

    void DrawLayers(Rect place, in Showing part, bool withBackdrops = false)
    {
        Begin(place);
        if (withBackdrops)
            CanvasTree.Draw(quads, Picture.ToPixels(place), part, behind: true);
        CanvasTree.Draw(quads, Picture.ToPixels(place), part);
        quads.End();
    }
}
