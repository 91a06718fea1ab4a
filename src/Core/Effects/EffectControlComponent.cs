using System.Numerics;
using GwSystem.GwObject;

namespace GwSystem.GwGraphics;

/// <summary>
/// One copy of an effect: drives all that moves in it, and gives it back to its pool when it has ended. Sizes and visibility are
/// told as in the template, so that nothing is left from the play before.
/// </summary>
public sealed partial class EffectControlComponent : Component
{
    readonly List<ParticleSystem> particleSystems = [];
    readonly List<Animator> animations = [];
    readonly List<Trail> trailRenderers = [];
    readonly List<Renderer> shownRenderers = [];
    readonly List<(SceneObject item, int layer)> layers = [];
    Vector3 templateScale;
    float playSpeed = 1, time, endTime;
    bool gamePause, sysPause;

    public string Name { get; internal set; } = "";

    /// <summary>By which its player knows it; -1 if nobody does.</summary>
    public int index { get; internal set; } = -1;

    /// <summary>Goes back to its pool when the last light is out.</summary>
    public bool SelfKill { get; set; }

    /// <summary>Goes on while game time stands still, and ends after its time, whoever plays it.</summary>
    public bool SimulateMode { get; private set; }

    /// <summary>The object with which it disappears.</summary>
    public ObjectHandle parentObjHandle { get; internal set; }

    /// <summary>No pause stops it.</summary>
    internal bool IgnoresPauses { get; set; }

    public bool IsPause => (gamePause || sysPause) && !IgnoresPauses;

    protected override void OnCreate()
    {
        Object.Collect(particleSystems);
        Object.Collect(animations);
        Object.Collect(trailRenderers);
        Object.Collect(shownRenderers);
        shownRenderers.RemoveAll(static renderer => !renderer.Enabled);
        CollectLayers(Object);
        templateScale = Object.LocalScale;
        foreach (var system in particleSystems)
        {
            system.PlaysAtOnce = false;
            system.GetReady();
        }
        foreach (var trail in trailRenderers)
            trail.GetReady();
    }

    void CollectLayers(SceneObject item)
    {
        layers.Add((item, item.Layer));
        foreach (var child in item.Children)
            CollectLayers(child);
    }

    // A play

    /// <param name="startTime">Seconds that have passed already; for animators a share of their state.</param>
    /// <param name="seed">The same one looks the same; 0 takes any.</param>
    internal void Play(float speed, float startTime, uint seed, bool simulateMode)
    {
        SimulateMode = simulateMode;
        gamePause = false;
        sysPause = false;
        SetPlaySpeed(speed);
        time = startTime;
        endTime = 0;
        for (int i = 0; i < particleSystems.Count; i++)
        {
            var system = particleSystems[i];
            system.Stop(atOnce: true, withChildren: false);
            system.Seed = seed == 0 ? 0 : seed + (uint)i; // not all layers of an effect alike
            system.UsesRealTime = simulateMode;
            system.Faces = EffectManager.Instance.billboardCamera;
            system.Play(withChildren: false);
            if (startTime > 0)
                system.Advance(startTime, withChildren: false);
            if (simulateMode && !system.Style.Loops)
                endTime = Math.Max(endTime, system.Style.Delay + system.Style.Duration + system.Style.Life.Most);
        }
        foreach (var animator in animations)
            if (animator.IsInitialized)
                animator.Play(animator.StateHash, startTime);
    }

    /// <summary>Brings out no more; what is there ends its life.</summary>
    public void StopEmit()
    {
        foreach (var system in particleSystems)
            system.Stop(withChildren: false);
        foreach (var trail in trailRenderers)
            trail.Emits = false;
    }

    /// <summary>Everything has gone out, and nothing more will come. An effect without particles never ends by itself.</summary>
    public bool IsEnd()
    {
        foreach (var system in particleSystems)
            if (system.Object.ActiveInHierarchy && system.Simulation.IsAlive)
                return false;
        return particleSystems.Count > 0;
    }

    protected override void OnFrame()
    {
        if (SimulateMode)
        {
            if (!IsPause)
                time += Clock.RealDelta * playSpeed;
            if (endTime > 0 && time > endTime)
                Release();
            return;
        }
        if (EffectManager.IsMenuPause() != sysPause)
        {
            sysPause = !sysPause;
            FollowPauses();
        }
        if (SelfKill && IsEnd())
            Release();
    }

    /// <summary>The battle's menu may hold it too: it goes on when neither does.</summary>
    public void Pause(bool enable)
    {
        gamePause = enable;
        FollowPauses();
    }

    void FollowPauses()
    {
        foreach (var system in particleSystems)
            if (IsPause)
                system.Pause(withChildren: false);
            else if (system.IsPaused)
                system.Play(withChildren: false);
        SetPlaySpeed(playSpeed);
    }

    public void SetPlaySpeed(float speed)
    {
        playSpeed = speed;
        foreach (var system in particleSystems)
            system.Speed = speed;
        foreach (var animator in animations)
            animator.Speed = IsPause ? 0 : speed;
    }

    /// <summary>Gives it back to its pool.</summary>
    public void Release() => EffectManager.Instance.Release(this);

    /// <summary>Everything stops at once, and it forgets whom it followed.</summary>
    internal void Rest()
    {
        foreach (var system in particleSystems)
        {
            system.Stop(atOnce: true, withChildren: false);
            system.Figure = null;
        }
        foreach (var trail in trailRenderers)
        {
            trail.Emits = true;
            trail.Clear();
        }
        index = -1;
        parentObjHandle = default;
    }

    protected override void OnDestroyed() => EffectManager.Instance?.Destroyed(this);

    // Its look

    internal void SetScale(Vector3 scale)
    {
        Object.LocalScale = templateScale * scale;
        foreach (var system in particleSystems)
            system.Simulation.Magnification = scale.X;
    }

    /// <summary>Hidden, it goes on.</summary>
    internal void SetDraw(bool draw)
    {
        foreach (var renderer in shownRenderers)
            renderer.Enabled = draw;
    }

    /// <summary>Below 0 are the template's own.</summary>
    internal void SetLayer(int layer)
    {
        foreach (var (item, own) in layers)
            item.Layer = layer < 0 ? own : layer;
    }

    /// <summary>Lights that come from a figure's surface come from this one.</summary>
    internal void SetFigure(MeshRenderer? figure)
    {
        foreach (var system in particleSystems)
            if (system.Style.Shape == EmitShape.Figure)
                system.Figure = figure;
    }
}
