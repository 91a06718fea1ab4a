namespace Qov;

/// <summary>Something of the action battle that others find by its handle and send messages to.</summary>
public partial class QovObject : VisibleObject, ObjectMessageReceiver, IFrameEventOwner
{
    FrameEventRules IFrameEventOwner.FrameEventRules => ActionFrameEvents.Instance;

    /// <summary>None for what can't be hurt or frozen.</summary>
    public virtual BaseStatus? Status => null;

    public void SetCollisionLayer(CollisionLayer layer) => Object.SetLayer((int)layer);

    public virtual void SetFromServerData(CharacterEntry entry) { }

    public virtual void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data) { }

    protected override void OnDestroyed() => GameObjectManager.Instance?.Forget(this);
}

/// <summary>One with a figure.</summary>
public partial class ModelObject : QovObject, IBoneOwner
{
    bool isGlowing;

    public CharacterBoneTransformTable BoneTable { get; } = new();

    /// <summary>The cracks of this figure blaze, or are as they were.</summary>
    public void SetIsGlowMaterial(bool on)
    {
        const string crack = "_GlowColor";
        const float blaze = 3;
        if (on == isGlowing)
            return;
        isGlowing = on;
        foreach (var renderer in Renderers)
        {
            var color = renderer.OwnMaterial.GetVector(crack);
            renderer.OwnMaterial.Set(crack, color with { W = on ? color.W * blaze : color.W / blaze });
        }
    }
}

/// <summary>Something that a character has thrown or set up.</summary>
public partial class ActionObject : QovObject;
