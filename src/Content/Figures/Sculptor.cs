using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Turns lumps of clay that flow into each other into a surface of triangles. Corners know their bones by the lumps around them,
/// and carry the soft shade of the hollows in their tint.
/// </summary>
sealed class Sculptor
{
    /// <summary>So far around a lump its bone has a say.</summary>
    const float Blend = 0.022f;

    /// <summary>So deep in other clay a face stays hidden in every pose.</summary>
    const float Buried = 0.02f;

    /// <summary>So deep below cloth skin is lit as if there were none: it is seen only when the cloth has gone.</summary>
    const float Veil = 0.03f;

    /// <summary>So much thinner are hips and thighs below cloth: whoever bends or strides doesn't wear them outside.</summary>
    const float Gives = 0.022f;

    /// <summary>Further away than this nothing matters.</summary>
    const float Far = 0.1f;

    readonly float cell;
    readonly Lump[] clay;
    readonly LumpPlace[] lumpPlaces;
    readonly float softest;

    /// <summary>What has to be known of a lump to leave it out, which is asked a billion times: beside that of the others.</summary>
    readonly record struct LumpPlace(Vector3 Center, float Reach, float Soft, bool Cuts);
    readonly (Vector3 Min, Vector3 Max) room;
    readonly Neighbourhood neighbours;

    public Sculptor(IReadOnlyList<Lump> lumps, float cell)
    {
        this.cell = cell;
        clay = [.. lumps];
        Hangs = clay.Any(static lump => lump.Sways is not null || lump.Along.Length > 0);
        lumpPlaces = Array.ConvertAll(clay, static lump => new LumpPlace(lump.Center, lump.Reach, lump.Soft, lump.Cuts));
        softest = clay.Select(static lump => lump.Soft).DefaultIfEmpty().Max();
        room = RoomOf(lumps);
        neighbours = new Neighbourhood(clay, room.Min - new Vector3(Far), room.Max + new Vector3(Far), Far);
    }

    /// <summary>It is cloth: what it hides while the figure stands comes out when it strides or bends.</summary>
    public bool Hangs { get; }

    /// <summary>How far hanging cloth covers a place: 0 on the outside, 1 from a hand's breadth below it on.</summary>
    public static float Covered(Sculptor[] all, Sculptor? own, Vector3 place)
    {
        float deepest = 0;
        foreach (var cloth in all)
            if (cloth.Hangs && cloth != own && !cloth.IsFurther(place, 0))
                deepest = MathF.Min(deepest, cloth.Distance(place, 0));
        return MathF.Min(1, -deepest / Veil);
    }

    static (Vector3, Vector3) RoomOf(IReadOnlyList<Lump> lumps)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var lump in lumps.Where(static lump => !lump.Cuts))
        {
            min = Vector3.Min(min, lump.Center - new Vector3(lump.Reach));
            max = Vector3.Max(max, lump.Center + new Vector3(lump.Reach));
        }
        return (min, max);
    }

    /// <summary>Where these are.</summary>
    public static (Vector3 Min, Vector3 Max) RoomOf(Sculptor[] all) =>
        (all.Aggregate(new Vector3(float.MaxValue), static (min, one) => Vector3.Min(min, one.room.Min)),
            all.Aggregate(new Vector3(float.MinValue), static (max, one) => Vector3.Max(max, one.room.Max)));

    /// <summary>How far a point is from the nearest of these, if that is nearer than so far.</summary>
    public static float Nearest(Sculptor[] all, Vector3 point, float within)
    {
        for (int i = 0; i < all.Length; i++)
            if (!all[i].IsFurther(point, within))
                within = MathF.Min(within, all[i].Distance(point, within));
        return within;
    }

    bool IsFurther(Vector3 point, float distance)
    {
        var away = Vector3.Max(Vector3.Zero, Vector3.Max(room.Min - point, point - room.Max));
        return away.LengthSquared() > MathF.Max(0, distance) * MathF.Max(0, distance);
    }

    /// <param name="within">Beyond this it needn't be exact.</param>
    public float Distance(Vector3 point, float within = Far)
    {
        float distance = Far, most = within + softest;
        foreach (int number in neighbours.At(point))
        {
            ref readonly var place = ref lumpPlaces[number];
            float soft = place.Soft, reach = (place.Cuts ? -distance : MathF.Min(distance, most)) + soft + place.Reach;
            if (reach < 0 || Vector3.DistanceSquared(point, place.Center) > reach * reach)
                continue; // none of it matters here
            float other = clay[number].Distance(point);
            if (place.Cuts)
                distance = -Join(-distance, other, soft);
            else
                distance = Join(distance, other, soft);
        }
        return distance;

        static float Join(float a, float b, float soft)
        {
            if (soft <= 0)
                return MathF.Min(a, b);
            float h = MathF.Max(soft - MathF.Abs(a - b), 0) / soft;
            return MathF.Min(a, b) - h * h * soft / 4;
        }
    }

    Vector3 Normal(Vector3 p)
    {
        float step = cell * 0.6f;
        var slope = new Vector3(
            Distance(p + new Vector3(step, 0, 0)) - Distance(p - new Vector3(step, 0, 0)),
            Distance(p + new Vector3(0, step, 0)) - Distance(p - new Vector3(0, step, 0)),
            Distance(p + new Vector3(0, 0, step)) - Distance(p - new Vector3(0, 0, step)));
        return slope.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(slope);
    }

    /// <summary>
    /// Where the distance grows, and how fast. The corners of a tetrahedron tell it sooner than a cross, though less evenly at edges.
    /// </summary>
    Vector3 Slope(Vector3 p)
    {
        float step = cell * 0.15f;
        float a = Distance(p + new Vector3(step, -step, -step)), b = Distance(p + new Vector3(-step, -step, step)),
            c = Distance(p + new Vector3(-step, step, -step)), d = Distance(p + new Vector3(step));
        return new Vector3(a - b - c + d, c + d - a - b, b + d - a - c) / (4 * step);
    }

    /// <param name="all">The whole figure: what lies deep in other clay is left out.</param>
    /// <param name="isLifted">Nothing but its own clay takes light away from it.</param>
    public (Vertex[] vertices, int[] triangles) Model(Sculptor[] all, Color tint, bool isLifted = false, bool isLoose = false)
    {
        Sculptor[] darkens = isLifted ? [this] : all, bare = Hangs ? darkens : Array.FindAll(darkens, static one => !one.Hangs);
        var (min, max) = room;
        min -= new Vector3(cell * 2);
        int nx = Count(max.X - min.X), ny = Count(max.Y - min.Y), nz = Count(max.Z - min.Z);
        // Lumps tell only how far they may reach at most: the grid is laid where they are.
        int wide = BlockOf(cell);
        var (low, high) = Filled(min, nx, ny, nz, wide);
        nx = Math.Min(nx, (int)high.X) - (int)low.X;
        ny = Math.Min(ny, (int)high.Y) - (int)low.Y;
        nz = Math.Min(nz, (int)high.Z) - (int)low.Z;
        if (nx <= 0)
            return ([], []);
        float far = cell * 1.75f * 1.3f + 0.008f; // no surface passes there

        // One corner in each cell that the surface passes, and a face across each edge that it cuts. The grid is measured block by block,
        // and only one layer of it is kept from the block below.
        int layer = nx * ny;
        float[] field = Spare<float>.Take(layer * (wide + 1));
        int[] numbers = new int[layer], below = new int[layer]; // of corners in this layer, and in the last one
        var places = new List<Vector3>();
        var triangles = new List<int>();
        Span<int> corners = [0, 1, nx, nx + 1, layer, layer + 1, layer + nx, layer + nx + 1];
        ReadOnlySpan<(int a, int b)> edges =
            [(0, 1), (2, 3), (4, 5), (6, 7), (0, 2), (1, 3), (4, 6), (5, 7), (0, 4), (1, 5), (2, 6), (3, 7)];
        for (int first = 0; first < nz; first += wide)
        {
            field.AsSpan(layer * wide, layer).CopyTo(field);
            Measure(field, min, low, nx, ny, nz, first);
            for (int z = Math.Max(0, first - 1); z + 1 < Math.Min(nz, first + wide); z++)
            {
                (numbers, below) = (below, numbers);
                Array.Clear(numbers);
                int ground = (z - first + 1) * layer;
                for (int y = 0; y + 1 < ny; y++)
                    for (int x = 0; (x = NextCut(field, ground + y * nx, x, nx, layer)) + 1 < nx; x++)
                        FindCorner(ground + y * nx + x, new Vector3(x, y, z), corners, edges);
                for (int y = 1; z > 0 && y + 1 < ny; y++)
                    for (int x = 1; (x = NextCut(field, ground + y * nx, x, nx, layer)) + 1 < nx; x++)
                    {
                        int here = y * nx + x, at = ground + here;
                        if (MathF.Abs(field[at]) > far)
                            continue;
                        Face(at, 1, numbers[here], numbers[here - nx], below[here - nx], below[here]);
                        Face(at, nx, numbers[here], below[here], below[here - 1], numbers[here - 1]);
                        Face(at, layer, numbers[here], numbers[here - 1], numbers[here - 1 - nx], numbers[here - nx]);
                    }
            }
        }
        Spare<float>.Keep(field);
        var vertices = new Vertex[places.Count];
        bool[] buried = new bool[places.Count];
        Parallel.For(0, vertices.Length, i =>
        {
            vertices[i] = Finish(places[i], darkens, bare, tint);
            buried[i] = !isLoose && IsBuried(places[i], all);
        });
        return Without(vertices, triangles, buried);

        int Count(float size) => (int)(size / cell) + 4;

        static Vector3 Corner(int i) => new(i & 1, i >> 1 & 1, i >> 2);

        void FindCorner(int at, Vector3 place, ReadOnlySpan<int> corners, ReadOnlySpan<(int a, int b)> edges)
        {
            Vector3 sum = default;
            int cuts = 0;
            foreach (var (a, b) in edges)
            {
                float from = field[at + corners[a]], to = field[at + corners[b]];
                if (from < 0 == to < 0)
                    continue;
                sum += Vector3.Lerp(Corner(a), Corner(b), from / (from - to));
                cuts++;
            }
            if (cuts == 0)
                return;
            numbers[at % layer] = places.Count;
            places.Add(min + (low + place + sum / cuts) * cell);
        }

        void Face(int at, int along, int a, int b, int c, int d)
        {
            bool inside = field[at] < 0;
            if (inside == field[at + along] < 0)
                return;
            triangles.AddRange(inside ? [a, b, c, a, c, d] : [a, d, c, a, c, b]);
        }
    }

    bool IsBuried(Vector3 place, Sculptor[] all)
    {
        foreach (var other in all)
            if (other != this && !other.IsFurther(place, 0) && other.Distance(place, 0) < -Buried
                && (!other.Hangs || FirstBone(other.BonesAt(place)) == FirstBone(BonesAt(place))))
                return true;
        return false;
    }

    /// <summary>
    /// The next cell of a row that a surface passes: not all of its corners lie on one side. Most are skipped, several at a time.
    /// </summary>
    static int NextCut(float[] field, int row, int x, int nx, int layer)
    {
        int width = Vector<float>.Count;
        for (; x + 1 < nx; x++)
        {
            int at = row + x;
            if (x + width < nx)
            {
                Vector<int> some = Inside(at), all = some;
                foreach (int corner in (ReadOnlySpan<int>)[at + 1, at + nx, at + nx + 1, at + layer, at + layer + 1, at + layer + nx,
                    at + layer + nx + 1])
                {
                    var inside = Inside(corner);
                    some |= inside;
                    all &= inside;
                }
                if (some == all)
                {
                    x += width - 1;
                    continue;
                }
            }
            bool first = field[at] < 0;
            if (field[at + 1] < 0 != first || field[at + nx] < 0 != first || field[at + nx + 1] < 0 != first
                || field[at + layer] < 0 != first || field[at + layer + 1] < 0 != first || field[at + layer + nx] < 0 != first
                || field[at + layer + nx + 1] < 0 != first)
                return x;
        }
        return x;

        Vector<int> Inside(int at) => Vector.LessThan(new Vector<float>(field, at), Vector<float>.Zero);
    }

    static int BlockOf(float cell) => Math.Clamp((int)(0.06f / cell), 2, 16) & ~1;

    /// <summary>Between which points of the grid a surface may pass, in whole blocks and one more.</summary>
    (Vector3 From, Vector3 To) Filled(Vector3 min, int nx, int ny, int nz, int block)
    {
        float half = block * cell / 2, near = half * 1.75f * 1.3f + 0.008f;
        var found = new (Vector3 From, Vector3 To)[(nz + block - 1) / block];
        Parallel.For(0, found.Length, blockZ =>
        {
            Vector3 from = new(float.MaxValue), to = default;
            for (int y = 0; y < ny; y += block)
                for (int x = 0; x < nx; x += block)
                {
                    var at = new Vector3(x, y, blockZ * block);
                    if (MathF.Abs(Distance(min + at * cell + new Vector3(half))) <= near)
                    {
                        from = Vector3.Min(from, at);
                        to = Vector3.Max(to, at + new Vector3(block));
                    }
                }
            found[blockZ] = (from, to);
        });
        var one = new Vector3(block);
        return (Vector3.Max(default, found.Aggregate(new Vector3(float.MaxValue), static (min, part) => Vector3.Min(min, part.From)) - one),
            found.Aggregate(default(Vector3), static (max, part) => Vector3.Max(max, part.To)) + one);
    }

    /// <summary>
    /// The distance from the clay at each point of a block of layers, behind the first layer of the field; where no surface is near, only
    /// its sign.
    /// </summary>
    void Measure(float[] field, Vector3 min, Vector3 from, int nx, int ny, int nz, int first)
    {
        int block = BlockOf(cell);
        float nearer = cell * 1.75f * 1.3f + 0.008f;
        float half = block * cell / 2, near = half * 1.75f * 1.3f + 0.008f; // forms know their distance only roughly
        Parallel.For(0, (ny + block - 1) / block, blockY =>
        {
            for (int fromX = 0; fromX < nx; fromX += block)
                Fill(fromX, blockY * block);
        });

        void Fill(int fromX, int fromY)
        {
            float middle = Distance(min + (from + new Vector3(fromX, fromY, first)) * cell + new Vector3(half));
            if (MathF.Abs(middle) > near)
            {
                Set(fromX, fromY, first, block, middle);
                return;
            }
            for (int z = first; z < first + block; z += 2)
                for (int y = fromY; y < fromY + block; y += 2)
                    for (int x = fromX; x < fromX + block; x += 2)
                    {
                        float inner = Distance(min + (from + new Vector3(x, y, z) + new Vector3(0.5f)) * cell);
                        Set(x, y, z, 2, MathF.Abs(inner) > nearer ? inner : null);
                    }
        }

        void Set(int fromX, int fromY, int fromZ, int count, float? value)
        {
            for (int z = fromZ; z < Math.Min(nz, fromZ + count); z++)
                for (int y = fromY; y < Math.Min(ny, fromY + count); y++)
                    for (int x = fromX; x < Math.Min(nx, fromX + count); x++)
                        field[((z - first + 1) * ny + y) * nx + x] = value ?? Distance(min + (from + new Vector3(x, y, z)) * cell);
        }
    }

    /// <summary>Leaves out the faces that nobody can ever see, and their corners.</summary>
    static (Vertex[], int[]) Without(Vertex[] vertices, List<int> triangles, bool[] buried)
    {
        int[] numbers = new int[vertices.Length];
        var left = new List<Vertex>();
        var faces = new List<int>();
        for (int i = 0; i < triangles.Count; i += 3)
        {
            if (buried[triangles[i]] && buried[triangles[i + 1]] && buried[triangles[i + 2]])
                continue;
            for (int k = i; k < i + 3; k++)
            {
                ref int number = ref numbers[triangles[k]];
                if (number == 0)
                {
                    left.Add(vertices[triangles[k]]);
                    number = left.Count;
                }
                faces.Add(number - 1);
            }
        }
        return ([.. left], [.. faces]);
    }

    /// <param name="bare">What darkens a place whose cloth has gone.</param>
    Vertex Finish(Vector3 place, Sculptor[] all, Sculptor[] bare, Color tint)
    {
        var start = place;
        Vector3 slope = default;
        for (int i = 0; i < 3; i++)
        {
            float away = Distance(place);
            if (MathF.Abs(away) < cell * 0.01f)
                break;
            if (i == 0)
                slope = Slope(place); // it hardly changes on the way
            if (slope.LengthSquared() < 0.01f)
                break;
            place -= slope * (away / slope.LengthSquared());
        }
        if (Vector3.Distance(place, start) > cell)
            place = start;
        var normal = Normal(place);
        float light = Light(place, normal, all);
        if (bare != all && Covered(all, this, place) is > 0 and var covered)
        {
            light = float.Lerp(light, Light(place, normal, bare), covered);
            place -= normal * (Gives * MathF.Min(1, covered * 5));
        }
        var shaded = new Color(tint.R * light, tint.G * light, tint.B * light);
        return new Vertex(place, normal) { Tint = shaded.Bits() };
    }

    /// <summary>Ties corners to their bones.</summary>
    public void Bind(Vertex[] corners) =>
        Parallel.For(0, corners.Length, i => (corners[i].Bones, corners[i].Weights) = BonesAt(corners[i].Position));

    /// <summary>How open it is around a point: 1 on a free surface, less in folds and corners.</summary>
    static float Light(Vector3 place, Vector3 normal, Sculptor[] all)
    {
        float hidden = 0;
        for (int i = 1; i <= 4; i++)
        {
            float away = 0.011f * i * i * 0.5f, nearest = Nearest(all, place + normal * away, away);
            hidden += (away - MathF.Max(0, nearest)) / away * (i == 1 ? 0.2f : 0.27f);
        }
        return Math.Clamp(1 - 0.62f * hidden, 0.3f, 1);
    }

    (uint bones, uint weights) BonesAt(Vector3 place)
    {
        Span<float> shares = stackalloc float[64], distances = stackalloc float[clay.Length];
        float nearest = float.MaxValue;
        for (int i = 0; i < clay.Length; i++)
            if (!clay[i].Cuts)
                nearest = MathF.Min(nearest, distances[i] = clay[i].Distance(place));
        for (int number = 0; number < clay.Length; number++)
        {
            var lump = clay[number];
            if (lump.Cuts)
                continue;
            float share = MathF.Exp((nearest - distances[number]) / Blend);
            if (share < 0.02f)
                continue;
            float swing = lump.Sways?.Share(place, share, shares) ?? 0;
            if (lump.Along.Length == 0)
                shares[lump.Bone] += share * (1 - swing);
            for (int i = 0; i < lump.Along.Length; i++)
                shares[lump.Along[i].Bone] += share * ShareAlong(lump.Along, i, place.Y);
        }
        return Pack(shares);
    }

    static uint FirstBone((uint bones, uint weights) held) => held.bones & 0xFF;

    /// <summary>A bone's share fades towards its neighbours. They go downwards; the first and last have what is beyond.</summary>
    static float ShareAlong((int Bone, float Height)[] bones, int i, float y)
    {
        float height = bones[i].Height;
        int neighbour = y > height ? i - 1 : i + 1;
        if (neighbour < 0 || neighbour == bones.Length)
            return 1;
        float end = bones[neighbour].Height;
        return Math.Max(0, (end - y) / (end - height));
    }

    /// <summary>The four strongest.</summary>
    static (uint, uint) Pack(Span<float> shares)
    {
        Span<(int bone, float share)> best = stackalloc (int, float)[4];
        float sum = 0;
        for (int k = 0; k < 4; k++)
        {
            int strongest = 0;
            for (int i = 1; i < shares.Length; i++)
                if (shares[i] > shares[strongest])
                    strongest = i;
            best[k] = (strongest, shares[strongest]);
            sum += shares[strongest];
            shares[strongest] = 0;
        }
        uint bones = 0, weights = 0;
        int left = 255;
        for (int k = 3; k >= 0; k--)
        {
            int weight = k == 0 ? left : (int)MathF.Round(best[k].share / sum * 255);
            left -= weight;
            bones |= (uint)best[k].bone << 8 * k;
            weights |= (uint)weight << 8 * k;
        }
        return (bones, weights);
    }
}

static class ColorBits
{
    /// <summary>As a vertex has its tint.</summary>
    public static uint Bits(this Color color) => Byte(color.R) | Byte(color.G) << 8 | Byte(color.B) << 16 | 0xFF000000;

    static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
