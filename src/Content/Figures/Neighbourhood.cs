using System.Numerics;

namespace Qov.Content;

/// <summary>Tells for any place which lumps can matter there: most clay is far from most places.</summary>
sealed class Neighbourhood
{
    const float Size = 0.08f;

    readonly int[] all;
    readonly int[][] near;
    readonly Vector3 min;
    readonly int nx, ny, nz;

    /// <param name="within">Whatever is further away doesn't count. What cuts always does.</param>
    public Neighbourhood(Lump[] all, Vector3 min, Vector3 max, float within)
    {
        this.all = [.. Enumerable.Range(0, all.Length)];
        this.min = min;
        var size = Vector3.Max(max - min, Vector3.Zero) / Size;
        nx = (int)size.X + 1;
        ny = (int)size.Y + 1;
        nz = (int)size.Z + 1;
        near = new int[nx * ny * nz][];
        float corner = Size * MathF.Sqrt(3) / 2 + 0.001f;
        for (int i = 0; i < near.Length; i++)
        {
            var middle = min + (new Vector3(i % nx, i / nx % ny, i / nx / ny) + new Vector3(0.5f)) * Size;
            near[i] = Array.FindAll(this.all, number => Matters(all[number], middle));
        }

        bool Matters(Lump lump, Vector3 middle) => lump.Cuts || lump.AtLeast(middle) - corner <= within + lump.Soft;
    }

    /// <summary>Their numbers.</summary>
    public ReadOnlySpan<int> At(Vector3 place)
    {
        var at = (place - min) * (1 / Size);
        if (!(at is { X: >= 0, Y: >= 0, Z: >= 0 } && at.X < nx && at.Y < ny && at.Z < nz))
            return all;
        return near[((int)at.Z * ny + (int)at.Y) * nx + (int)at.X];
    }
}
