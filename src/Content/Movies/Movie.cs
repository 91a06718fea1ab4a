using System.Globalization;

namespace Qov.Content;

/// <summary>
/// A short film as text: pictures and words that move, later ones in front. A value is held, several are spread over the time in
/// which the layer is seen. <c>x</c> and <c>y</c> lead its middle away from that of the film, to the right and up, in units.
/// </summary>
/// <param name="File">Its name in the application's folder.</param>
/// <param name="Music">A score beside it; silent if empty.</param>
public sealed record Movie(Place Place, string File, string Music, double Seconds, IReadOnlyList<MovieLayer> Layers)
{
    public const int Width = 960, Height = 540, Rate = 30;

    public static Movie? Read(string file, string text, Problems problems)
    {
        if (Markup.Read(file, text, problems) is not { } root)
            return null;
        double seconds = Number(root, "time", 0);
        if (root.Tag != "Movie" || root.Text("file") is not { Length: > 0 } name || seconds <= 0)
        {
            problems.Add(root.Place, "movie", "write <Movie file=\"name\" time=\"seconds\">");
            return null;
        }
        var layers = new List<MovieLayer>();
        foreach (var child in root.Children)
        {
            if (child.Tag is not ("Picture" or "Words") || child.Text("name") is null)
                problems.Add(child.Place, "movie", "a Movie holds <Picture name=\"bg/hall\"> and <Words name=\"what they say\">");
            double from = Number(child, "from", 0), to = Number(child, "to", seconds);
            layers.Add(new MovieLayer(child.Place, child.Tag == "Words", child.Text("name") ?? "", from, to,
                Track(child, "x", 0), Track(child, "y", 0), Track(child, "scale", 1), Track(child, "turn", 0), Track(child, "alpha", 1),
                    (float)Number(child, "size", child.Tag == "Words" ? 40 : 1280)));
        }
        return new Movie(root.Place, name, root.Text("music") ?? "", seconds, layers);

        double Number(Markup source, string attribute, double standard) => Track(source, attribute, (float)standard)[0];

        float[] Track(Markup source, string attribute, float standard)
        {
            if (source[attribute] is not { } written)
                return [standard];
            var values = new List<float>();
            foreach (string word in written.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float value))
                    values.Add(value);
                else
                    problems.Add(written.Place, "value", $"{attribute}: '{word}' is no number");
            return values.Count > 0 ? [.. values] : [standard];
        }
    }
}

/// <summary>Something that is seen in a film for a while.</summary>
/// <param name="Size">The height of letters, or the width of a picture.</param>
public sealed record MovieLayer(Place Place, bool IsWords, string Name, double From, double To, float[] X, float[] Y, float[] Scale,
    float[] Turn, float[] Alpha, float Size)
{
    /// <summary>The value of a track at a moment, on a smooth line through all of them.</summary>
    public float At(float[] track, double time)
    {
        double way = Math.Clamp((time - From) / (To - From), 0, 1) * (track.Length - 1);
        int at = Math.Min((int)way, Math.Max(0, track.Length - 2));
        if (track.Length == 1)
            return track[0];
        double t = way - at;
        float a = track[at], b = track[at + 1], slopeA = at > 0 ? (b - track[at - 1]) / 2 : b - a, slopeB = at + 2 < track.Length
            ? (track[at + 2] - a) / 2 : b - a;
        return (float)(a + t * (slopeA + t * (3 * (b - a) - 2 * slopeA - slopeB + t * (slopeA + slopeB - 2 * (b - a)))));
    }
}
