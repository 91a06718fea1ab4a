using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// An effect of many small lights on a scene object. Switched off it is not drawn, but goes on; on a hidden object it stands still.
/// </summary>
public sealed partial class ParticleSystem : Renderer
{
    static uint starts; // so that a run can be repeated

    /// <summary>All that draw fill the same ones, each in its turn.</summary>
    static Spark[] sparks = new Spark[512];

    ParticleSimulation? simulation;

    [Authored] public ParticleStyle Style { get; set; } = new();

    /// <summary>Begins by itself whenever its object appears.</summary>
    [Authored] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>The same seed looks the same; 0 takes another one at each start.</summary>
    [Authored] public uint Seed { get; set; }

    /// <summary>How fast its time runs.</summary>
    [Authored] public float Speed { get; set; } = 1;

    /// <summary>Goes on while game time stands still.</summary>
    [Authored] public bool UsesRealTime { get; set; }

    /// <summary>Whose surface they come from, in its present pose, if the style says so.</summary>
    public MeshRenderer? Figure { get => Simulation.Figure; set => Simulation.Figure = value; }

    /// <summary>
    /// The camera that its particles turn to, whichever draws them. Without one, or if it doesn't see them, they turn to the one that
    /// draws.
    /// </summary>
    public Camera? Faces { get; set; }

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    public ParticleSimulation Simulation => simulation?.Style == Style ? simulation : simulation = new ParticleSimulation(Style);

    /// <summary>Whether it, or any below it, shows something or will.</summary>
    public bool IsAlive => IsPlaying && Simulation.IsAlive || Below(static p => p.IsAlive);

    /// <summary>Starts from the beginning, or goes on after a pause.</summary>
    public void Play(bool withChildren = true)
    {
        if (!IsPlaying || !IsPaused)
        {
            Simulation.Emits = true;
            Simulation.Restart(Seed != 0 ? Seed : ++starts);
        }
        IsPlaying = true;
        IsPaused = false;
        if (withChildren)
            Below(static p => { p.Play(false); return false; });
    }

    public void Pause(bool withChildren = true)
    {
        IsPaused = IsPlaying;
        if (withChildren)
            Below(static p => { p.Pause(false); return false; });
    }

    /// <summary>Brings out no more; the living end their lives, unless they are to go at once.</summary>
    public void Stop(bool atOnce = false, bool withChildren = true)
    {
        Simulation.Emits = false;
        if (atOnce)
        {
            Simulation.Clear();
            IsPlaying = IsPaused = false;
        }
        if (withChildren)
            Below(atOnce ? static p => { p.Stop(true, false); return false; } : static p => { p.Stop(false, false); return false; });
    }

    /// <summary>Lets time pass by hand, whether it plays or not.</summary>
    public void Advance(float seconds, bool withChildren = true)
    {
        Simulation.Advance(seconds, Object.World);
        if (withChildren)
            AdvanceBelow(Object, seconds);
    }

    public override Ball Ball
    {
        get
        {
            var world = Object.World;
            float reach = Style.Radius + Style.Life.Most * Style.Speed.Most + Style.Size.Most
                + MathF.Abs(Style.Gravity) * Style.Life.Most * Style.Life.Most / 2;
            return new Ball(world.Translation, reach * Simulation.Magnification + Style.Extent.Length());
        }
    }

    static void AdvanceBelow(SceneObject item, float seconds)
    {
        for (int i = 0; i < item.Children.Count; i++)
        {
            item.Children[i].Get<ParticleSystem>()?.Simulation.Advance(seconds, item.Children[i].World);
            AdvanceBelow(item.Children[i], seconds);
        }
    }

    internal static void Reset() => starts = 0;

    internal static void AdvanceAll()
    {
        foreach (var system in Stage.Particles)
            if (system is { IsPlaying: true, IsPaused: false } && system.Object.ActiveInHierarchy)
                system.Simulation.Advance((system.UsesRealTime ? Clock.RealDelta : Clock.Delta) * system.Speed, system.Object.World);
    }

    internal override bool ShowsAnything => Simulation.Particles.Length > 0;

    /// <summary>What is drawn in a fight must have its material before.</summary>
    public void GetReady() =>
        Material ??= new Material(Shader.Plain, Style.Blend) { Texture = Style.Texture ?? SoftDot.Texture };

    internal override void Draw(ModelBatch batch, in Viewpoint view, Material? replacement)
    {
        var particles = Simulation.Particles;
        if (particles.Length == 0)
            return;
        GetReady();
        if (sparks.Length < particles.Length)
            sparks = new Spark[(int)BitOperations.RoundUpToPowerOf2((uint)particles.Length)];
        var faced = Faces.Exists() && Faces.SeesLayer(Object.Layer) ? Faces.View : view;
        for (int i = 0; i < particles.Length; i++)
            sparks[i] = SparkOf(particles[i], view, faced);
        batch.Add(sparks.AsSpan(0, particles.Length), replacement ?? Material!, Object.Position);
    }

    /// <summary>The lamp that all its particles are together, from the middle between them.</summary>
    internal void Shine(Lights lights)
    {
        var particles = Simulation.Particles;
        if (Style.Shine <= 0 || particles.Length == 0 || !IsActive)
            return;
        Vector3 place = default;
        Vector4 light = default;
        foreach (ref readonly var p in particles)
        {
            place += p.Position / particles.Length;
            light += Color.Mix(Style.ColorOverLife, p.Age / p.Life).Premultiplied;
        }
        if (Style.FollowsObject)
            place = Vector3.Transform(place, Object.World);
        if (Camera.Main is { } camera)
            place += Towards(camera.View, place);
        lights.Lamps.Add(new Lamp(place, Style.Shine * Simulation.Magnification, new Color(light.X, light.Y, light.Z)));
    }

    Spark SparkOf(in Particle p, in Viewpoint view, in Viewpoint faced)
    {
        float age = p.Age / p.Life, size = p.Size * Mix(Style.SizeOverLife, age);
        Vector3 place = p.Position, velocity = p.Velocity;
        if (Style.FollowsObject)
        {
            place = Vector3.Transform(place, Object.World);
            velocity = Vector3.TransformNormal(velocity, Object.World);
        }
        place += Towards(view, place);
        Vector3 right = faced.Right, up = faced.Up;
        if (Style.Facing == ParticleFacing.Flight && velocity.LengthSquared() > 1e-8f)
        {
            float speed = velocity.Length();
            up = velocity / speed;
            var side = Vector3.Cross(up, place - faced.Position);
            right = side.LengthSquared() > 1e-10f ? Vector3.Normalize(side) : right;
            up *= Style.Length + Style.LengthBySpeed * speed / Math.Max(size, 1e-4f);
        }
        else
        {
            if (Style.Facing == ParticleFacing.Ground)
            {
                right = Vector3.UnitX;
                up = Vector3.UnitZ;
            }
            else if (Style.Facing == ParticleFacing.Object)
            {
                right = Axis(Vector3.UnitX);
                up = Axis(Vector3.UnitY);
            }
            var (sin, cos) = MathF.SinCos(p.Turn);
            (right, up) = (right * cos + up * sin, up * cos - right * sin);
        }
        float shape = Style.Texture is { } picture ? (float)picture.Height / picture.Width : 1;
        return new Spark
        {
            Center = place, AxisX = right * size, AxisY = up * (size * shape), Color = Color.Mix(Style.ColorOverLife, age)
            .Straight
        };
    }

    Vector3 Axis(Vector3 own) => Vector3.Normalize(Vector3.TransformNormal(own, Object.World));

    Vector3 Towards(in Viewpoint view, Vector3 place)
    {
        if (Style.Nearer == 0)
            return Vector3.Zero;
        var way = view.FlatHeight > 0 ? -view.Forward : Vector3.Normalize(view.Position - place);
        return way * (Style.Nearer * Simulation.Magnification);
    }

    static float Mix(float[] values, float age)
    {
        float at = age * (values.Length - 1);
        int i = Math.Min((int)at, values.Length - 2);
        return values.Length == 1 ? values[0] : float.Lerp(values[i], values[i + 1], at - i);
    }

    /// <summary>True as soon as the step is for one of the systems below.</summary>
    bool Below(Func<ParticleSystem, bool> step) => Object.Children.Count > 0 && Visit(Object, step);

    static bool Visit(SceneObject item, Func<ParticleSystem, bool> step)
    {
        for (int i = 0; i < item.Children.Count; i++)
        {
            var child = item.Children[i];
            if (child.Get<ParticleSystem>() is { } system && step(system) || Visit(child, step))
                return true;
        }
        return false;
    }

    protected internal override void OnCreate()
    {
        Stage.Particles.Add(this);
        Style.Texture?.Expect(inMotion: true);
    }

    protected internal override void OnDestroyed() => Stage.Particles.Remove(this);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysAtOnce && !IsPlaying)
            Play(false);
    }
}
