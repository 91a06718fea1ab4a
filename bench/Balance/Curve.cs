/*
 * Draws a player's evenings into a PNG with SkiaSharp. Save is the way in: it makes a Curve, lets
 * Draw paint on its surface, writes the encoded image to the file and disposes of the rest. Draw
 * goes from back to front, with the grid first, then a bar for each evening's news, then three
 * lines and the legend. X and Y turn days and values into pixels, and all values share one scale
 * from 0 to 100.
 */
using SkiaSharp;

namespace Qov.dtbattle.Bench;

/// <summary>The evenings as a picture: stages, the team's level, tower floors, and how much was new on each.</summary>
sealed class Curve : IDisposable
{
    /// <summary>
    /// In pixels, except Most, which is the highest value on the scale.
    /// </summary>
    const int Width = 1500, Height = 700, Left = 70, Right = 1470, Top = 90, Bottom = 620, Most = 100;

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height));
    readonly SKFont font = new(SKTypeface.FromFamilyName("DejaVu Sans"), 19);
    readonly IReadOnlyList<Evening> evenings;

    Curve(IReadOnlyList<Evening> evenings) => this.evenings = evenings;

    public static void Save(IReadOnlyList<Evening> evenings, string file)
    {
        using var curve = new Curve(evenings);
        curve.Draw();
        using var png = curve.surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }

    public void Dispose()
    {
        surface.Dispose();
        font.Dispose();
    }

    void Draw()
    {
        surface.Canvas.Clear(SKColors.White);
        for (int value = 0; value <= Most; value += 10)
        {
            Line(new(Left, Y(value)), new(Right, Y(value)), new(0xDD, 0xDD, 0xDD), 1);
            Write(Left - 45, Y(value) + 6, $"{value}", SKColors.Gray);
        }
        foreach (var evening in evenings)
        {
            const int thick = 16;
            // Bars come before the lines, which would otherwise be hidden behind them.
            Line(new(X(evening.Day), Bottom), new(X(evening.Day), Y(evening.New)), new(0xE5, 0xC8, 0x7A), thick);
            Write(X(evening.Day) - 10, Bottom + 28, $"{evening.Day}", SKColors.Gray);
        }
        (string Name, SKColor Color, Func<Evening, double> Value)[] lines =
        [
            ("stages", new(0x1F, 0x6F, 0xB5), static evening => evening.Stages),
            ("level of the best three", new(0xC0, 0x39, 0x2B), static evening => evening.Level),
            ("tower floors", new(0x3C, 0x8D, 0x40), static evening => evening.Floors),
        ];
        float at = Left;
        foreach (var (name, color, value) in lines)
        {
            // Lines go by place in the list and bars by Day, so evenings must be in order and
            // begin with day 1: i = 1 joins day 1 to day 2. A single evening gives no line.
            for (int i = 1; i < evenings.Count; i++)
                Line(new(X(i), Y(value(evenings[i - 1]))), new(X(i + 1), Y(value(evenings[i]))), color, 4);
            Write(at, 50, name, color);
            // The next name begins 50 pixels after the measured end of this one; the bars' name
            // follows last, as they aren't among the lines.
            at += font.MeasureText(name) + 50;
        }
        Write(at, 50, "new things that evening", new(0xB0, 0x8A, 0x20));
        Write(Left, Height - 20, "evening", SKColors.Gray);
    }

    /// <summary>
    /// Days are spread evenly, 25 pixels in from both ends: of 30, day 1 is at 95 and day 30 at
    /// 1445. Max avoids dividing by zero for a single evening.
    /// </summary>
    float X(int day) => Left + 25 + (day - 1) * (Right - Left - 50f) / Math.Max(1, evenings.Count - 1);

    /// <summary>
    /// Pixels count downwards, so 0 is at 620, 50 at 355 and 100 at 90. Higher values stay at 90.
    /// </summary>
    static float Y(double value) => Bottom - (float)Math.Min(value, Most) * (Bottom - Top) / Most;

    void Line(SKPoint from, SKPoint to, SKColor color, int thickness)
    {
        using var paint = new SKPaint { Color = color, StrokeWidth = thickness, IsAntialias = true };
        surface.Canvas.DrawLine(from, to, paint);
    }

    void Write(float x, float y, string text, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        surface.Canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }
}
