using System.Numerics;

namespace Qov.Engine;

/// <summary>Draws what the scenes show: the pictures of all cameras, and the user interface over them, sharp at any size.</summary>
public sealed partial class SceneRenderer(GraphicsDevice device)
{
    readonly QuadBatch quads = new(device);
    readonly ModelBatch models = new(device);
    readonly PicturePasses passes = new(device);
    readonly Stillness stillness = new(device);
    readonly Backdrop backdrop = new(device);
    readonly Lights lights = new();
    readonly List<Camera> cameras = [];
    RenderTarget? world, spare;

    /// <summary>How much of the glow that was found last is added on the way to the screen.</summary>
    float glow;

    /// <summary>
    /// Meshes have smooth edges, if the player's quality allows it. Costs a processor that draws by itself half the time of a frame.
    /// </summary>
    public bool IsSmooth { get; set; } = !device.IsSoftware;

    bool HasSamples => IsSmooth && QualitySettings.HasSamples;

    /// <summary>
    /// Draws one frame into a window of this many pixels. False if it would be the same as the last one: then it isn't drawn.
    /// </summary>
    public bool Draw(int width, int height)
    {
        device.BeginFrame(width, height);
        if (Changeover.IsOn)
        {
            stillness.Forget();
            Draw(null);
            return true;
        }
        stillness.Look(HasSamples);
        if (stillness.Rests)
            return false;
        Draw(null, keepsWorld: stillness.WorldRests, isVeiled: stillness.IsVeiled);
        return true;
    }

    /// <summary>The next frame is drawn even if nothing has changed.</summary>
    public void Refresh() => stillness.Forget();

    /// <summary>The logical picture as the player would see it now, as a PNG file.</summary>
    public byte[] TakePicture()
    {
        const int Width = (int)Picture.Width, Height = (int)Picture.Height;
        using var target = new RenderTarget(Width, Height, name: "picture");
        bool before = IsSmooth;
        IsSmooth = true;
        device.BeginFrame(Width, Height);
        Draw(target);
        IsSmooth = before;
        Refresh(); // the cameras' picture has another size now
        return ImageFile.EncodePng(Width, Height, device.Read(target));
    }

    void Draw(RenderTarget? screen, bool keepsWorld = false, bool isVeiled = false)
    {
        device.SetTarget(screen);
        var place = Picture.In(device.Width, device.Height);
        if (Changeover.IsOn && KeepsOld(place))
        {
            DrawChange(screen, place);
            return;
        }
        bool any = keepsWorld ? Camera.Main is not null : DrawCameras(place, isVeiled);

        device.SetTarget(screen);
        if (!any || place.Width < device.Width || place.Height < device.Height)
            device.Clear(Color.Black);
        if (any && QualitySettings.Has(FramePart.Copy))
            LayWorld(place);
        Begin(place);
        if (!any)
            DrawCanvases(place, behind: true);
        if (QualitySettings.Has(FramePart.Widgets))
            DrawCanvases(place);
        quads.End();
    }

    /// <summary>Copies what the cameras saw, with its glow.</summary>
    void LayWorld(Rect place)
    {
        device.Lay(world!, place);
        device.SetViewport(place);
        passes.AddGlow(glow);
        device.SetViewport(null);
    }

    void Begin(Rect place)
    {
        quads.Begin(place.Width / Picture.DesignWidth);
        quads.Transform = Matrix3x2.Identity;
        quads.PushClip(place);
    }

    void DrawCanvases(Rect place, Camera? camera = null, bool behind = false) =>
        CanvasTree.Draw(quads, Picture.ToPixels(place), camera, behind);

    /// <summary>False if none draws to the screen.</summary>
    /// <param name="place">The picture in the window.</param>
    /// <param name="isVeiled">What the screen's own cameras painted last is kept.</param>
    bool DrawCameras(Rect place, bool isVeiled = false)
    {
        var (width, height) = QualitySettings.WorldSize(place);
        cameras.Clear();
        cameras.AddRange(Stage.Cameras);
        if (cameras.Count == 0)
            return false;
        // Pictures for others first, then by order; the sort keeps the age of equal ones.
        cameras.Sort(static (a, b) => (a.Target is null, a.Order, a.Id).CompareTo((b.Target is null, b.Order, b.Id)));
        Stage.Light(lights);
        if (world?.Width != width || world.Height != height || world.IsSmooth != HasSamples)
        {
            world?.Dispose();
            spare?.Dispose();
            world = new RenderTarget(width, height, depth: true, smooth: HasSamples, name: "world");
            spare = new RenderTarget(width, height, name: "world");
        }
        bool any = false;
        foreach (var camera in cameras)
        {
            bool isFirst = !any && camera.Target is null;
            any |= camera.Target is null;
            if (isVeiled && camera.Target is null)
                continue;
            device.SetTarget(camera.Target ?? world);
            Draw(camera, isFirst, isLast: camera == cameras[^1]);
        }
        return any;
    }

    void Draw(Camera camera, bool isFirst, bool isLast)
    {
        var target = device.Target!;
        bool keepsBackdrop = isFirst && device.IsSoftware && !target.IsSmooth && QualitySettings.Has(FramePart.KeptBackdrop);
        if (keepsBackdrop && backdrop.Lay(target, camera.Background))
            device.Clear(null, depth: true);
        else
        {
            if (camera.Clearing == Clearing.Color || isFirst)
                device.Clear(camera.Background, depth: true);
            else if (camera.Clearing == Clearing.Depth)
                device.Clear(null, depth: true);
            if (isFirst || camera.Target is not null)
                DrawCanvases(camera, behind: true);
            if (keepsBackdrop)
                backdrop.Keep(target);
        }

        var view = camera.View;
        models.Begin(view);
        foreach (var renderer in Stage.Renderers)
            if ((camera.Replacement is not { } replacement || renderer.Material?.Tag == replacement.Tag) && renderer.IsSeenBy(camera, view))
            {
                models.Order = renderer.Order;
                renderer.Draw(models, view, camera.Replacement);
            }
        models.End(lights);

        bool glows = camera.Glow > 0 && QualitySettings.HasGlow;
        if (camera.Target is null)
            glow = 0;
        if (glows && isLast && camera is { Target: null, Effects.Count: 0 })
        {
            passes.FindGlow(target, camera.GlowSpread);
            glow = camera.Glow;
        }
        else if (glows)
            passes.Glow(target, camera.Glow, camera.GlowSpread);
        foreach (var effect in camera.Effects)
        {
            device.SetTarget(spare);
            passes.Draw(target.Texture, effect);
            device.SetTarget(target);
            if (target.IsSmooth)
                passes.Draw(spare!.Texture);
            else
                device.Copy(spare!, target);
        }
        if (camera.Target is not null)
            DrawCanvases(camera, behind: false);
    }

    void DrawCanvases(Camera camera, bool behind)
    {
        var target = device.Target!;
        quads.Begin(target.Width / Picture.DesignWidth);
        DrawCanvases(new Rect(0, 0, target.Width, target.Width * Picture.Height / Picture.Width), camera.Target is null ? null : camera,
            behind);
        quads.End();
    }
}
