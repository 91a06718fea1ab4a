using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The particles of one effect through time. The same seed gives the same particles. Knows nothing of drawing: the game asks
/// it whether an effect still lives, with a window or without.
/// </summary>
public sealed class ParticleSimulation(ParticleStyle style)
{
    const float LongestStep = 1f / 30;

    Particle[] particles = new Particle[style.Usual];
    uint random = 1;
    float owed;
    bool burstIsDone;
    Vector3 lastPlace;
    bool hasPlace;

    public ParticleStyle Style => style;
    public int Count { get; private set; }

    /// <summary>Seconds since the start.</summary>
    public float Time { get; private set; }

    /// <summary>When off, the living end their lives and no new ones come.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Makes the particles larger, and faster in step. The shape that they start from follows their object's own scale.</summary>
    public float Magnification { get; set; } = 1;

    /// <summary>In an object that they follow, its scale does the rest.</summary>
    float Pace => style.FollowsObject ? 1 : Magnification;

    /// <summary>Holds particles, or will bring out more.</summary>
    public bool IsAlive => Count > 0 || Emits && (style.Loops || Time <= style.Delay + style.Duration);

    internal MeshRenderer? Figure { get; set; }

    internal ReadOnlySpan<Particle> Particles => particles.AsSpan(0, Count);

    /// <summary>Back to the start, without particles.</summary>
    public void Restart(uint seed)
    {
        random = seed * 2654435769 ^ 0x5BD1E995;
        if (random == 0)
            random = 1;
        Count = 0;
        Time = owed = 0;
        burstIsDone = hasPlace = false;
    }

    public void Clear() => Count = 0;

    /// <summary>Lets time pass. The matrix says where the object now is.</summary>
    public void Advance(float seconds, in Matrix4x4 world)
    {
        Vector3 from = hasPlace ? lastPlace : world.Translation, way = world.Translation - from;
        lastPlace = world.Translation;
        hasPlace = true;
        int steps = Math.Max(1, (int)MathF.Ceiling(seconds / LongestStep - 0.001f));
        for (int i = 0; i < steps; i++)
            Step(seconds / steps, world, way * ((i + 1f) / steps - 1), way / steps);
    }

    void Step(float seconds, in Matrix4x4 world, Vector3 behind, Vector3 way)
    {
        Move(seconds);
        float before = Time;
        Time += seconds;
        if (!Emits || Time <= style.Delay)
            return;

        float round = Time - style.Delay;
        if (style.Loops && style.Duration > 0 && (int)(round / style.Duration) != (int)(Math.Max(0, before - style.Delay) / style.Duration))
            burstIsDone = false;
        if (!burstIsDone)
        {
            burstIsDone = true;
            for (int i = 0; i < style.Burst; i++)
                Emit(world, behind, 0);
        }
        if (!style.Loops && before >= style.Delay + style.Duration)
            return;
        owed += style.Rate * seconds + style.RateByWay * way.Length();
        float share = 1 / Math.Max(owed, 1);
        for (int i = 1; owed >= 1; owed--, i++)
            Emit(world, behind - way * (1 - i * share), seconds * (1 - i * share));
    }

    void Move(float seconds)
    {
        float slower = MathF.Max(0, 1 - style.Drag * seconds), fall = style.Gravity * Pace * seconds;
        for (int i = Count - 1; i >= 0; i--)
        {
            ref Particle p = ref particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
            {
                // The last one takes its place; it has moved already.
                p = particles[--Count];
                continue;
            }
            p.Velocity.Y -= fall;
            p.Velocity *= slower;
            if (style.Stir > 0)
            {
                float t = p.Age * 1.7f + p.Phase;
                p.Velocity += new Vector3(MathF.Sin(t), MathF.Sin(t * 1.31f + 2), MathF.Cos(t * 0.83f)) * (style.Stir * Pace * seconds);
            }
            p.Position += p.Velocity * seconds;
            p.Turn += p.Spin * seconds;
        }
    }

    /// <summary>Begins one that is this old already, so that a fast emitter leaves no gaps.</summary>
    void Emit(in Matrix4x4 world, Vector3 behind, float age)
    {
        if (Count >= style.Most)
            return;
        if (Count == particles.Length)
            Array.Resize(ref particles, Math.Min(style.Most, Count * 2));
        var (place, direction) = Start();
        var space = world;
        if (style.Shape == EmitShape.Figure && Figure?.Mesh != null)
        {
            (place, direction) = Figure.PointOn(Next(), Next(), Next());
            space = Figure.Object.World;
            behind = default;
        }
        if (!style.FollowsObject)
        {
            place = Vector3.Transform(place, space) + behind;
            direction = Vector3.TransformNormal(direction, space);
            direction /= Math.Max(direction.Length(), 1e-6f);
        }
        var velocity = direction * (style.Speed.At(Next()) * Pace);
        particles[Count++] = new Particle
        {
            Position = place + velocity * age,
            Velocity = velocity,
            Age = age,
            Life = Math.Max(0.001f, style.Life.At(Next())),
            Size = style.Size.At(Next()) * Magnification,
            Turn = style.Turn.At(Next()) * (MathF.PI / 180),
            Spin = style.Spin.At(Next()) * (MathF.PI / 180),
            Phase = Next() * MathF.Tau,
        };
    }

    (Vector3 Place, Vector3 Direction) Start()
    {
        var (sin, cos) = MathF.SinCos(Next() * MathF.Tau);
        float depth = Next(), other = Next();
        float out_ = style.FromEdge ? 1 : MathF.Sqrt(depth);
        var ring = new Vector3(cos, 0, sin);
        switch (style.Shape)
        {
            case EmitShape.Ball:
                float height = other * 2 - 1, flat = MathF.Sqrt(1 - height * height);
                var ball = new Vector3(cos * flat, height, sin * flat);
                return (ball * (style.Radius * (style.FromEdge ? 1 : MathF.Cbrt(depth))) * style.Extent, ball);
            case EmitShape.Disc:
                return (ring * (style.Radius * out_) * style.Extent, ring);
            case EmitShape.Cone:
                var (lean, rise) = MathF.SinCos(style.Angle * MathF.PI / 180 * out_);
                return (ring * (style.Radius * out_) * style.Extent, ring * lean + Vector3.UnitY * rise);
            case EmitShape.Box:
                return ((new Vector3(Next(), depth, other) - new Vector3(0.5f)) * style.Extent, Vector3.UnitY);
            default:
                return (Vector3.Zero, Vector3.UnitY);
        }
    }

    float Next()
    {
        random ^= random << 13;
        random ^= random >> 17;
        random ^= random << 5;
        return (random >> 8) / 16777216f;
    }
}

struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Life, Size, Turn, Spin, Phase;
}
