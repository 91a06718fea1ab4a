using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>
/// Tells whether a picture would come out as the last one did, so that it need not be drawn again: what canvases show is collected
/// and compared; anything that a camera sees in the world counts as moving, until a window hides it.
/// </summary>
sealed class Stillness(GraphicsDevice device)
{
    readonly QuadBatch trial = new(device, draws: false);
    readonly QuadMemory world = new(), screen = new();
    readonly List<CameraSetting> settings = [], lastSettings = [];
    readonly List<Renderer> veiled = [], lastVeiled = [];
    (int Width, int Height, float Sharpness, Quality Level, bool IsSmooth) lastSize;

    /// <summary>A window covers the same world as before: the screen's cameras need not paint it again.</summary>
    public bool IsVeiled { get; private set; }

    /// <summary>The pictures of all cameras are still right.</summary>
    public bool WorldRests { get; private set; }

    /// <summary>So is all else.</summary>
    public bool Rests { get; private set; }

    /// <summary>Compares with the last call.</summary>
    public void Look(bool isSmooth)
    {
        var size = (device.Width, device.Height, QualitySettings.Sharpness, QualitySettings.Level, isSmooth);
        if (size != lastSize)
            Forget();
        lastSize = size;
        Rests = WorldRests = false;
        IsVeiled = Canvas.IsWorldVeiled && IsSameVeiled();
        if (!Canvas.IsWorldVeiled)
            lastVeiled.Clear();
        if (IsAnythingSeen())
        {
            ForgetCanvases();
            return;
        }
        var place = Picture.In(device.Width, device.Height);
        bool sameCameras = AreCamerasTheSame();
        Begin(place);
        if (!IsVeiled)
            Collect(place, null, behind: true);
        foreach (var camera in Stage.Cameras)
            if (camera.Target is not null)
            {
                Collect(place, camera, behind: true);
                Collect(place, camera, behind: false);
            }
        WorldRests = world.Recalls(trial) && sameCameras;
        trial.End();

        Begin(place);
        Collect(place, null, behind: false);
        Rests = screen.Recalls(trial) && WorldRests;
        trial.End();
    }

    /// <summary>The next picture is drawn in any case.</summary>
    public void Forget()
    {
        ForgetCanvases();
        lastVeiled.Clear();
    }

    void ForgetCanvases()
    {
        world.Forget();
        screen.Forget();
    }

    /// <summary>Nobody came or left there since the last frame; that they move doesn't count.</summary>
    bool IsSameVeiled()
    {
        veiled.Clear();
        foreach (var renderer in Stage.Renderers)
            if (renderer is MeshRenderer { Mesh: not null })
                veiled.Add(renderer);
        bool same = veiled.Count > 0 && CollectionsMarshal.AsSpan(veiled).SequenceEqual(CollectionsMarshal.AsSpan(lastVeiled));
        lastVeiled.Clear();
        lastVeiled.AddRange(veiled);
        veiled.Clear();
        return same;
    }

    bool IsAnythingSeen()
    {
        foreach (var camera in Stage.Cameras)
        {
            if (IsVeiled && camera.Target is null)
                continue;
            if (camera.Effects.Count > 0)
                return true;
            var view = camera.View;
            foreach (var renderer in Stage.Renderers)
                if (renderer.ShowsAnything && renderer.IsSeenBy(camera, view))
                    return true;
        }
        return false;
    }

    bool AreCamerasTheSame()
    {
        settings.Clear();
        foreach (var camera in Stage.Cameras)
            settings.Add(new(camera, camera.Target, camera.Order, camera.Clearing, camera.Background, camera.Glow,
                camera.GlowSpread));
        bool same = CollectionsMarshal.AsSpan(settings).SequenceEqual(CollectionsMarshal.AsSpan(lastSettings));
        lastSettings.Clear();
        lastSettings.AddRange(settings);
        return same;
    }

    void Begin(Rect place)
    {
        trial.Begin(place.Width / Picture.DesignWidth);
        trial.Transform = Matrix3x2.Identity;
        trial.PushClip(place);
    }

    void Collect(Rect place, Camera? painter, bool behind) => CanvasTree.Draw(trial, Picture.ToPixels(place), painter, behind);

    readonly record struct CameraSetting(Camera Camera, RenderTarget? Target, int Order, Clearing Clearing, Color Background, float Glow,
        float GlowSpread);
}
