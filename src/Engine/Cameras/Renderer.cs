namespace Qov.Engine;

/// <summary>Something that cameras see. Switched off it is not drawn, but lives on.</summary>
public abstract partial class Renderer : Component
{
    Material? material;
    bool isOwn;

    /// <summary>Shared by all that were given the same one.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            material = value;
            isOwn = false;
        }
    }

    /// <summary>
    /// Among things that let light through, a higher one is painted over the lower ones, however near they are. Of what is solid, one sees
    /// no difference; but what is painted last costs nothing where others hide it.
    /// </summary>
    [Authored] public int Order { get; set; }

    /// <summary>Its own copy, made at the first call: changes show here alone.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (!isOwn)
            {
                material = material?.Copy() ?? new Material();
                isOwn = true;
            }
            return material!;
        }
    }

    /// <summary>Where it is and how large.</summary>
    public abstract Ball Ball { get; }

    /// <summary>Whether any camera has it in its picture, also when nothing is drawn at all.</summary>
    public bool IsSeen
    {
        get
        {
            if (!IsActive)
                return false;
            foreach (var camera in Stage.Cameras)
                if (IsSeenBy(camera, camera.View))
                    return true;
            return false;
        }
    }

    /// <summary>False for one that would draw nothing at all now.</summary>
    internal virtual bool ShowsAnything => true;

    internal bool IsSeenBy(Camera camera, in Viewpoint view) => camera.SeesLayer(Object.Layer) && view.Sees(Ball.Center, Ball.Radius);

    internal abstract void Draw(ModelBatch batch, in Viewpoint view, Material? replacement);

    protected internal override void OnEnabled() => Stage.Renderers.Add(this);
    protected internal override void OnDisabled() => Stage.Renderers.Remove(this);
}
