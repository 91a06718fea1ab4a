/*
 * Paints a lamp, a text and a line of progress into one texture and shows it in the window while
 * there is nothing else to show. Wait and Tell both run Show, which starts the game, paints and
 * draws until its condition fails or the window is closed, then ends the game again. Wait lets the
 * lamp grow with time and with the work done; Tell leaves it dim and writes a trouble in place of
 * the progress.
 */
using System.Diagnostics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Desktop;

/// <summary>
/// What a player sees while the first start makes the game's pictures and music: a lamp that grows brighter. It needs nothing of what is
/// being made.
/// </summary>
sealed class FirstLight
{
    const int Width = 800, Height = 450;
    const double SecondsToRead = 2;

    /// <summary>A flame needn't be smoother; all else waits for the processor.</summary>
    const int MillisecondsBetweenPictures = 40;

    static readonly string[] words =
    [
        "Lighting the lamps", "Waking the stone", "Hanging the pictures", "Tuning the night", "Unlocking the doors",
    ];

    readonly SKTypeface letters = SKTypeface.FromStream(typeof(Game).Assembly.GetManifestResourceStream("Cinzel-Medium.ttf"));

    readonly long start = Stopwatch.GetTimestamp();
    /// <summary>
    /// From 0 towards 1. Wait alone raises it; in Tell it stays 0, which leaves the flame at about
    /// a quarter.
    /// </summary>
    double shown;
    bool isClosed;

    /// <summary>Stays until the logo can be shown. False if it never will be, or if the player closed the window.</summary>
    public static bool Wait(Window window, ContentWork work)
    {
        var light = new FirstLight();
        light.Show(window, () => !work.HasOpening && !work.HasEnded, picture =>
        {
            double read = 1 - Math.Exp(-Stopwatch.GetElapsedTime(light.start).TotalSeconds / SecondsToRead); // nobody counts that
            // The goal is the mean of time and work, so the lamp grows even while Share stands
            // still, but passes one half only once Share is above 0. Each picture goes 6 percent
            // of the way that is left, which spreads a jump in Share over many pictures.
            light.shown += ((read + work.Share) / 2 - light.shown) * 0.06;
            light.Paint(picture, null, "Only the first start takes so long.");
        });
        // The loop also stops when the work has ended without an opening, so that has to be asked
        // again.
        return !light.isClosed && work.HasOpening;
    }

    /// <summary>Why the game can't begin, until the window is closed.</summary>
    /// <param name="window">Null if nobody looks.</param>
    /// <returns>What the program ends with.</returns>
    public static int Tell(Window? window, string trouble, string advice)
    {
        Console.Error.WriteLine($"{trouble} {advice}");
        var light = new FirstLight();
        if (window is not null)
            light.Show(window, static () => true, picture => light.Paint(picture, trouble, advice));
        return 1;
    }

    void Show(Window window, Func<bool> goesOn, Action<Texture> paint)
    {
        Game.Start();
        // Four bytes a pixel, as in the bitmap of Paint, whose pixels replace these each time.
        var picture = Texture.FromPixels(Width, Height, new byte[Width * Height * 4], "first light");
        var screen = new SceneObject("first light", scene: Scene.Permanent);
        screen.Add<Canvas>();
        screen.Add<RawImage>().Texture = picture;
        var loop = new WindowLoop(window);
        // Asked before the first picture: if the opening is there already, none is painted.
        while (goesOn() && !Game.IsOver)
        {
            paint(picture);
            loop.Frame();
            Thread.Sleep(MillisecondsBetweenPictures);
        }
        // Kept before the game is ended, so that Wait can tell a closed window from finished work.
        isClosed = Game.IsOver;
        Game.End();
        picture.Free();
    }

    /// <param name="trouble">Null while all goes well.</param>
    void Paint(Texture picture, string? trouble, string remark)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(new SKColor(0xFF0B0E16));
        // A quarter at first, 1 at the end, and up to 3 percent more or less for the flicker:
        // 0.2425 to 1.03.
        float flame = (float)(0.25 + 0.75 * shown) * (1 + 0.03f * MathF.Sin((float)Clock.RealTime * 9));
        var lamp = new SKPoint(Width / 2f, 178);
        using (var glow = new SKPaint { IsAntialias = true })
        {
            glow.Shader = SKShader.CreateRadialGradient(lamp, 330 * flame + 60,
                [new SKColor(255, 190, 100, (byte)(190 * flame)), new SKColor(255, 140, 60, (byte)(60 * flame)), SKColors.Transparent],
                [0, 0.35f, 1], SKShaderTileMode.Clamp);
            canvas.DrawRect(0, 0, Width, Height, glow);
        }
        DrawLamp(canvas, lamp, flame);
        // Each of the five words has a fifth of the way: 0.5 gives index 2, "Hanging the
        // pictures". The remainder keeps the index in the array if shown reaches 1.
        Write(canvas, trouble ?? $"{words[(int)(shown * words.Length) % words.Length]} …", 340, 24, new SKColor(0xFFF6E3A8));
        if (trouble is null)
        {
            using var line = new SKPaint { Color = new SKColor(0x40F6E3A8), StrokeWidth = 3, StrokeCap = SKStrokeCap.Round };
            canvas.DrawLine(260, 372, 540, 372, line);
            line.Color = new SKColor(0xFFF6D77A);
            canvas.DrawLine(260, 372, 260 + 280 * (float)Math.Clamp(shown, 0, 1), 372, line);
        }
        Write(canvas, remark, 408, 14, new SKColor(0xFF8C90A0));
        picture.Update(bitmap.GetPixelSpan());
    }

    static void DrawLamp(SKCanvas canvas, SKPoint at, float flame)
    {
        using var gold = new SKPaint
        {
            Color = new SKColor(0xFFDDBD6E), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var body = SKPath.ParseSvgPathData("M-26 -30L26 -30L34 -14L34 40L-34 40L-34 -14Z"
            + "M-34 -30L34 -30L0 -54ZM-20 40L20 40L20 50L-20 50Z");
        using var fire = SKPath.ParseSvgPathData("M0 30C-13 30 -15 14 0 -12C15 14 13 30 0 30Z");
        canvas.Save();
        canvas.Translate(at);
        canvas.Scale(1.3f);
        // The flicker can lift the flame to 1.03, and 255 times that is more than a byte holds.
        using (var light = new SKPaint { Color = new SKColor(255, 214, 130, (byte)(255 * Math.Min(1, flame))), IsAntialias = true })
            canvas.DrawPath(fire, light);
        canvas.DrawPath(body, gold);
        // Otherwise the texts that Paint writes next would be moved and enlarged with the lamp.
        canvas.Restore();
    }

    /// <summary>
    /// Centred across the picture, with y as the baseline. It doesn't break lines, so a trouble has
    /// to fit into the width.
    /// </summary>
    void Write(SKCanvas canvas, string text, float y, float size, SKColor color)
    {
        using var font = new SKFont(letters, size) { Subpixel = true };
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawText(text, Width / 2f, y, SKTextAlign.Center, font, paint);
    }
}
