using System.Numerics;

namespace Qov.Content;

/// <summary>How much light from above gets to a place on a figure: little under chins, in folds and inside cloaks.</summary>
/// <param name="clay">What stands in the light's way.</param>
sealed class Daylight
{
    /// <summary>Distances are measured at the corners of cells this wide, and only where light passes.</summary>
    const float Cell = 0.02f;

    const float Far = 0.1f;

    readonly Sculptor[] clay;
    readonly Vector3 min;
    readonly int nx, ny, nz;
    readonly float[] measured;

    public Daylight(Sculptor[] clay)
    {
        this.clay = clay;
        if (clay.Length == 0)
        {
            measured = [];
            return;
        }
        var (from, to) = Sculptor.RoomOf(clay);
        min = from - new Vector3(Far + Cell);
        var size = (to - min + new Vector3(Far + 2 * Cell)) / Cell;
        nx = (int)size.X + 1;
        ny = (int)size.Y + 1;
        nz = (int)size.Z + 1;
        measured = new float[nx * ny * nz];
        Array.Fill(measured, float.NaN);
    }

    float Nearest(Vector3 point)
    {
        var at = (point - min) / Cell;
        if (!(at is { X: >= 0, Y: >= 0, Z: >= 0 } && at.X < nx - 1 && at.Y < ny - 1 && at.Z < nz - 1))
            return Far;
        int x = (int)at.X, y = (int)at.Y, z = (int)at.Z, i = (z * ny + y) * nx + x;
        float u = at.X - x, v = at.Y - y, w = at.Z - z;
        float Row(int i, int x, int y, int z) => float.Lerp(Corner(i, x, y, z), Corner(i + 1, x + 1, y, z), u);
        return MathF.Min(Far, float.Lerp(float.Lerp(Row(i, x, y, z), Row(i + nx, x, y + 1, z), v),
            float.Lerp(Row(i + nx * ny, x, y, z + 1), Row(i + nx * ny + nx, x, y + 1, z + 1), v), w));
    }

    /// <summary>Whoever comes first measures it; two at once find the same.</summary>
    float Corner(int i, int x, int y, int z) => measured[i] is var known && !float.IsNaN(known) ? known
        : measured[i] = Sculptor.Nearest(clay, min + new Vector3(x, y, z) * Cell, Far);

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
            float nearest = Nearest(from + to * way);
            through = MathF.Min(through, MathF.Max(0, nearest) * 7 / way);
            way += Math.Clamp(nearest, 0.012f, 0.1f);
        }
        return through;
    }
}
