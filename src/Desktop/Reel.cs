using System.Globalization;

namespace Qov.Desktop;

/// <summary>Pictures of what moves: so many a second, of the seconds that were asked for, and all on one sheet at its end.</summary>
/// <param name="save">Takes a picture; null for none.</param>
sealed class Reel(Options options, Action<string>? save)
{
    const double PicturesASecond = 7;

    readonly double[] part =
        [.. (options.Part ?? "0 10000").Split(' ').Select(static second => double.Parse(second, CultureInfo.InvariantCulture))];

    double next;
    int pictures;

    /// <summary>Call it each frame.</summary>
    public void Turn(double second)
    {
        if (options.Film is null || second < next || second < part[0] || second > part[1])
            return;
        next = second + 1 / (part.Length > 2 ? part[2] : PicturesASecond) - 0.001;
        save?.Invoke(Path.Combine(options.Film, $"{pictures++:0000}.png"));
    }
}
