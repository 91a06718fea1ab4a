namespace Qov.Engine;

/// <summary>
/// Where the processor draws: pictures behind the world that stand still are painted once, and copied from then on.
/// </summary>
sealed class Backdrop(GraphicsDevice device)
{
    readonly QuadBatch trial = new(device, draws: false);
    readonly QuadMemory memory = new();
    RenderTarget? kept;
    Color lastBackground;
    bool isStill, isKept;

    /// <summary>False if it must be painted, over the world's background.</summary>
    public bool Lay(RenderTarget world, Color background)
    {
        trial.Begin(world.Width / Picture.DesignWidth);
        CanvasTree.Draw(trial, Picture.ToPixels(new Rect(0, 0, world.Width, world.Height)), null, behind: true);
        bool isAnything = trial.Runs.Count > 0; // one colour is painted as fast as it is copied
        isStill = memory.Recalls(trial) && isAnything && background == lastBackground && kept?.Width == world.Width
            && kept.Height == world.Height;
        trial.End();
        lastBackground = background;
        isKept &= isStill;
        if (isKept)
            device.Copy(kept!, world);
        return isKept;
    }

    /// <summary>It has just been painted there.</summary>
    public void Keep(RenderTarget world)
    {
        if (kept?.Width != world.Width || kept.Height != world.Height)
        {
            kept?.Dispose();
            kept = new RenderTarget(world.Width, world.Height, name: "backdrop");
        }
        if (!isStill)
            return;
        device.Copy(world, kept);
        isKept = true;
    }
}
