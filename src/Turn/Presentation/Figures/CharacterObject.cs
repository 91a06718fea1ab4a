using System.Numerics;

namespace Qov.dtbattle;

/// <summary>Hears what becomes of a character's model.</summary>
public interface ICharacterObjectObserver
{
    void OnObjectEnable();
    void OnObjectDisable();
    void OnVisibilityChanged(bool visible, bool timelinePlay);
}

/// <summary>Carries a character's model in the turn battle. What it shows is decided by its <see cref="CharacterProxy"/>.</summary>
[Order(10)]
public partial class CharacterObject : VisibleObject, IBoneOwner, IFigure, IFrameEventOwner
{
    IFighter? IFigure.Fighter => CharacterProxyManager.Instance.GetCharacterProxy(Handle);

    /// <summary>How it was before each push.</summary>
    readonly Stack<bool> visibilities = new(4);

    ICharacterObjectObserver? observer;
    bool isQuiet;

    /// <summary>An actor of a special skill's scene.</summary>
    public bool SpecialSkillSceneCharacter { get; set; }

    /// <summary>Hardly anything of it is seen: then its effects aren't either.</summary>
    public bool IsFaded { get; set; }

    public CharacterBoneTransformTable BoneTable { get; } = new();
    FrameEventRules IFrameEventOwner.FrameEventRules => TurnFrameEvents.Instance;

    /// <summary>The model itself, which may move without its owner leaving his place.</summary>
    public SceneObject? Figure => field ??= Object.Find(Object.Name);

    public void SetObserver(ICharacterObjectObserver? watcher) => observer = watcher;

    protected override void OnEnabled() => observer?.OnObjectEnable();

    protected override void OnDisabled() => observer?.OnObjectDisable();

    protected override void OnVisibilityChanged()
    {
        base.OnVisibilityChanged();
        observer?.OnVisibilityChanged(Visible, timelinePlay: !isQuiet);
    }

    /// <summary>For good: what was pushed before counts no more.</summary>
    public override void SetVisibility(bool visible)
    {
        visibilities.Clear();
        base.SetVisibility(visible);
    }

    /// <param name="notEffectDraw">It is simply there or gone, without the light in which some come and go.</param>
    public void SetVisibility(bool visible, bool notEffectDraw)
    {
        isQuiet = notEffectDraw;
        SetVisibility(visible);
        isQuiet = false;
    }

    /// <summary>Until <see cref="PopVisibility"/> brings back how it was.</summary>
    public void PushVisibility(bool visible)
    {
        visibilities.Push(Visible);
        base.SetVisibility(visible);
    }

    public void PopVisibility()
    {
        if (visibilities.TryPop(out bool before))
            base.SetVisibility(before);
    }

    /// <summary>Metres a second, for this frame; it stays on the ground.</summary>
    public void SetVelocity(Vector3 velocity) => Position += velocity with { Y = 0 } * Clock.Delta;

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>Turns it towards a point, level.</summary>
    public void FaceToTargetPosition(Vector3 point)
    {
        var way = (point - Position) with { Y = 0 };
        if (way != default)
            Rotation = Space.Look(way);
    }

    public void SetupCutSceneActorMode()
    {
        SpecialSkillSceneCharacter = true;
        SetBoundsUpdateEnable(true);
    }
}
