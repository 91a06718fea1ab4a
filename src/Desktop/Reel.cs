using System.Globalization;

namespace Qov.Desktop;

/// <summary>Pictures of what moves: so many a second, of the seconds that were asked for, and all on one sheet at its end.</summary>
/// <param name="save">Takes a picture; null for none.</param>
sealed class Reel(Options options, Action<string>? save)
{
    const double PicturesASecond = 7;

    readonly double[][] parts = [.. (options.Part ?? "0 10000").Split(',').Select(Numbers)];

    double next;

    static double[] Numbers(string part) => [.. part.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(static number => double.Parse(number, CultureInfo.InvariantCulture))];

    /// <summary>Call it each frame.</summary>
    public void Turn(double second)
    {
        if (options.Film is null || second < next || Array.Find(parts, part => second >= part[0] && second <= part[1]) is not { } part)
            return;
        next = second + 1 / (part.Length > 2 ? part[2] : PicturesASecond) - 0.001;
        save?.Invoke(Path.Combine(options.Film, string.Create(CultureInfo.InvariantCulture, $"{second:0000.00}.png")));
    }
}
