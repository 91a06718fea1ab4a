using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>The light of a map by day or by night, as it falls on a point of a surface. It is found once, while the map is made.</summary>
sealed class MapLight
{
    const int AmbientRays = 28, SunRays = 6;
    const float AmbientReach = 5, Away = 0.02f;

    static readonly Vector3[] around = [.. Enumerable.Range(0, AmbientRays).Select(static i => Dome(i, AmbientRays))];

    readonly Solid[] solids;
    readonly IReadOnlyList<Opening> openings;
    readonly Vector3 sun, sunColor, ambient;
    readonly List<(Vector3 At, Vector3 Color, float Range)> lamps = [];

    /// <summary>A room has a roof: its sun comes only through openings.</summary>
    readonly bool isRoom;

    /// <summary>How blurred shadows are, and how much brighter floors than the light's angle makes them. A clock's dial shall be read
    /// there.</summary>
    readonly float softness = 0.03f, onFloors = 1;

    /// <param name="time">The map's Day or Night: its lights are those that figures get too.</param>
    /// <param name="shade">How much of the light that comes from all around reaches walls and floors: figures stand out from them.</param>
    public MapLight(IReadOnlyList<Solid> solids, IReadOnlyList<Opening> openings, IEnumerable<Node> time, bool isRoom, float shade)
    {
        this.solids = [.. solids.Where(static solid => !solid.IsThread)];
        this.openings = openings;
        this.isRoom = isRoom;
        ambient = Rgb(new Atmosphere().Ambient);
        if (openings.Any(static opening => opening.Dial is not null))
        {
            softness = 0.006f;
            onFloors = 3.3f;
        }
        foreach (var (node, world) in time.SelectMany(static node => Placed(node, Matrix4x4.Identity)))
        {
            if (node.Part(typeof(Light)) is { } light)
            {
                var color = Color("Color", light, new Light().Color) * Number("Strength", light, 1);
                if (Number("Kind", light, 0) == (int)LightKind.Lamp)
                    lamps.Add((world.Translation, color, Number("Range", light, 5)));
                else
                {
                    sun = -Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, world));
                    sunColor = color;
                }
            }
            if (node.Part(typeof(Atmosphere)) is { } air)
                ambient = Color("Ambient", air, new Atmosphere().Ambient);
        }

        ambient *= shade;

        static IEnumerable<(Node, Matrix4x4)> Placed(Node node, Matrix4x4 parent)
        {
            var world = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(Space.Rotation(node.Angles))
                * Matrix4x4.CreateTranslation(node.Position) * parent;
            return node.Children.SelectMany(child => Placed(child, world)).Prepend((node, world));
        }

        static Vector3 Color(string name, Part part, Color otherwise) =>
            part.Values.GetValueOrDefault(part.Class.Member(name)!) is float[] rgb ? new Vector3(rgb[0], rgb[1], rgb[2]) : Rgb(otherwise);

        static float Number(string name, Part part, float otherwise) => part.Values.GetValueOrDefault(part.Class.Member(name)!) switch
        {
            float real => real,
            long whole => whole,
            _ => otherwise,
        };
    }

    static Vector3 Rgb(Color color) => new(color.R, color.G, color.B);

    public Vector3 SunColor => sunColor;
    public Vector3 Sun => sun;

    /// <summary>How much of the light from all around gets to a place: the same by day and by night.</summary>
    public float OpenAt(Vector3 place, Vector3 normal)
    {
        place += normal * Away;
        float open = 0, most = 0;
        var toWorld = Space.Look(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
        Span<Vector3> ways = stackalloc Vector3[AmbientRays];
        Span<float> near = stackalloc float[AmbientRays];
        for (int i = 0; i < AmbientRays; i++)
            ways[i] = Vector3.Transform(around[i], toWorld);
        Nearest(place, ways, AmbientReach, near);
        for (int i = 0; i < AmbientRays; i++)
        {
            open += MathF.Min(1, near[i] / AmbientReach) * around[i].Z;
            most += around[i].Z;
        }
        return MathF.Pow(open / most, 0.8f);
    }

    /// <summary>What a white surface would show there.</summary>
    public Vector3 At(Vector3 place, Vector3 normal, float open)
    {
        place += normal * Away;
        Span<float> near = stackalloc float[1];
        var light = ambient * (0.95f + 0.3f * normal.Y) * (0.2f + 1.05f * open);
        float facing = Vector3.Dot(normal, sun);
        if (facing > 0)
        {
            float seen = 0;
            Span<int> numbers = stackalloc int[solids.Length];
            var between = numbers[..FindTowards(place, numbers)];
            for (int i = 0; i < SunRays; i++)
                if (SeesSun(place, sun + spread[i] * softness, between))
                    seen += 1f / SunRays;
            light += sunColor * facing * seen * 1.15f * (normal.Y > 0.9f ? onFloors : 1);
        }
        foreach (var (at, color, range) in lamps)
        {
            var way = at - place;
            float distance = way.Length(), strength = MathF.Max(0, 1 - distance / (range * 1.6f));
            if (strength <= 0)
                continue;
            Nearest(place, [way / distance], distance, near);
            if (near[0] >= distance - 0.35f)
                light += color * strength * strength * MathF.Max(0.08f, Vector3.Dot(normal, way / distance)) * 1.3f;
        }
        return light;
    }

    /// <summary>What may stand between a place and the sun, for all of its rays.</summary>
    int FindTowards(Vector3 place, Span<int> found)
    {
        int count = 0;
        for (int i = 0; i < solids.Length; i++)
            if (!solids[i].IsPassedBy(place, sun, softness * 1.5f) && !solids[i].IsFloor && !(isRoom && solids[i].Kind == "Wall"))
                found[count++] = i;
        return count;
    }

    bool SeesSun(Vector3 place, Vector3 way, ReadOnlySpan<int> between)
    {
        bool passes = !isRoom;
        foreach (var opening in openings)
            passes |= opening.Lets(place, way);
        if (!passes)
            return false;
        foreach (int number in between)
            if (!solids[number].IsPassedBy(place, way) && Stops(solids[number], place, way))
                return false;
        return true;
    }

    static bool Stops(Solid solid, Vector3 place, Vector3 way)
    {
        var own = solid.ToOwn(place);
        return !solid.Covers(own) && solid.HitFrom(own, way) < 60;
    }

    /// <summary>
    /// Most rays go out from the same place: what is too far for all of them is looked at once. For the others, several rays at a time are
    /// compared with the ball around it; most pass.
    /// </summary>
    void Nearest(Vector3 from, ReadOnlySpan<Vector3> ways, float most, Span<float> found)
    {
        int lanes = Vector<float>.Count, groups = (ways.Length + lanes - 1) / lanes;
        Span<float> x = stackalloc float[groups * lanes], y = stackalloc float[groups * lanes], z = stackalloc float[groups * lanes];
        x.Clear();
        y.Clear();
        z.Clear();
        for (int i = 0; i < ways.Length; i++)
        {
            x[i] = ways[i].X;
            y[i] = ways[i].Y;
            z[i] = ways[i].Z;
        }
        found.Fill(most);
        foreach (var solid in solids)
        {
            if (solid.IsBeyond(from, most))
                continue;
            var own = solid.ToOwn(from);
            if (solid.Covers(own))
                continue;
            for (int at = 0; at < ways.Length; at += lanes)
            {
                var passed = solid.ArePassedBy(from, new(x[at..]), new(y[at..]), new(z[at..]));
                if (Vector.EqualsAll(passed, Vector<int>.AllBitsSet))
                    continue;
                for (int i = at; i < Math.Min(at + lanes, ways.Length); i++)
                    if (passed[i - at] == 0)
                        found[i] = MathF.Min(found[i], solid.HitFrom(own, ways[i]));
            }
        }
    }

    static Vector3 Dome(int i, int count)
    {
        float height = MathF.Sqrt((i + 0.5f) / count), wide = MathF.Sqrt(1 - height * height), turn = i * 2.399963f;
        return new Vector3(MathF.Cos(turn) * wide, MathF.Sin(turn) * wide, height);
    }

    static readonly Vector3[] spread = [.. Enumerable.Range(0, SunRays).Select(static i =>
        new Vector3(MathF.Cos(i * 2.4f) * i / SunRays, MathF.Sin(i * 4.1f) * i / SunRays, MathF.Sin(i * 2.4f) * i / SunRays))];
}
