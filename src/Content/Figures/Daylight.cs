using System.Numerics;

namespace Qov.Content;

/// <summary>How much light from above gets to a place on a figure: little under chins, in folds and inside cloaks.</summary>
/// <param name="clay">What stands in the light's way.</param>
sealed class Daylight(IReadOnlyList<Sculptor> clay)
{
    const int Ways = 10, Steps = 16;
    const float Furthest = 0.55f;

    static readonly Vector3[] lights = [.. Enumerable.Range(0, Ways).Select(static i =>
    {
        // Evenly over a round patch of the sky, a little in front.
        var (sin, cos) = MathF.SinCos(i * 2.4f);
        float away = 0.8f * MathF.Sqrt((i + 0.5f) / Ways);
        return Vector3.Normalize(new(0.2f + sin * away, 0.75f, 0.26f + cos * away));
    })];

    /// <returns>1 where nothing is in its way, 0 where it is dark.</returns>
    public float At(Vector3 place, Vector3 normal)
    {
        float sum = 0, most = 0;
        foreach (var light in lights)
        {
            // Figures turn: each side has its own light.
            var to = Vector3.Normalize(light + new Vector3(normal.X, 0, normal.Z) * 0.55f);
            float weight = Vector3.Dot(to, normal) + 0.25f;
            if (weight <= 0)
                continue;
            sum += Through(place + normal * 0.006f, to) * weight;
            most += weight;
        }
        return most > 0 ? MathF.Pow(sum / most, 0.7f) : 1;
    }

    float Through(Vector3 from, Vector3 to)
    {
        float through = 1, way = 0.012f;
        for (int step = 0; step < Steps && way < Furthest && through > 0.02f; step++)
        {
            float nearest = Sculptor.Nearest(clay, from + to * way, 0.1f);
            through = MathF.Min(through, MathF.Max(0, nearest) * 7 / way);
            way += Math.Clamp(nearest, 0.012f, 0.1f);
        }
        return through;
    }
}
