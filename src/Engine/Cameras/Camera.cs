using System.Numerics;

namespace Qov.Engine;

/// <summary>What a camera does to its picture before it draws.</summary>
public enum Clearing
{
    /// <summary>Fills it with the background colour.</summary>
    Color,

    /// <summary>Draws over what is there, but in front of it all.</summary>
    Depth,

    /// <summary>Draws among what is there.</summary>
    Nothing,
}

/// <summary>Sees the world from where its object stands.</summary>
public sealed partial class Camera : Component
{
    /// <summary>The first active camera that draws to the screen; the game's main one has the lowest order.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? main = null;
            foreach (var camera in Stage.Cameras)
                if (camera.Target is null && (main is null || camera.Order < main.Order))
                    main = camera;
            return main;
        }
    }

    /// <summary>Cameras draw in this order, later ones over earlier ones.</summary>
    [Authored] public int Order { get; set; }

    /// <summary>From the bottom to the top of the picture, in degrees.</summary>
    [Authored] public float Fov { get; set; } = 40;

    /// <summary>If above 0, nothing gets smaller with distance: this much height is seen.</summary>
    [Authored] public float FlatHeight { get; set; }

    [Authored] public float Near { get; set; } = 0.1f;
    [Authored] public float Far { get; set; } = 500;
    [Authored] public Clearing Clearing { get; set; }
    [Authored] public Color Background { get; set; } = new(0.043f, 0.055f, 0.086f);

    /// <summary>One bit for each layer that it sees.</summary>
    [Authored] public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>How far bright things shine beyond their edges; 0 is not at all.</summary>
    [Authored] public float Glow { get; set; }

    /// <summary>How wide that shine is, beside what is usual.</summary>
    [Authored] public float GlowSpread { get; set; } = 1;

    /// <summary>What it must see, whatever stands before it.</summary>
    public Outlook Outlook { get; set; }

    /// <summary>Below 1 the room steps back behind those who stand in it.</summary>
    public float RoomLight { get; set; } = 1;

    /// <summary>The picture that it draws into instead of the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Materials with a shader for whole pictures, which its picture passes through in order.</summary>
    public List<Material> Effects { get; } = new(4);

    /// <summary>If set, only materials with its tag are drawn, and all with this one instead.</summary>
    public Material? Replacement { get; set; }

    /// <summary>Points in its picture are pixels of its target, or points of the logical picture.</summary>
    public Viewpoint View => new(Object.Position, Object.Rotation)
    {
        FieldOfView = Fov,
        FlatHeight = FlatHeight,
        Near = Near,
        Far = Far,
        Outlook = Outlook,
        RoomLight = RoomLight,
        Size = Target is { } target ? new Vector2(target.Width, target.Height) : new Vector2(Picture.Width, Picture.Height),
    };

    /// <summary>A point of the world as x and y in the picture, from its lower left corner, and the depth before the camera.</summary>
    public Vector3 ToPicture(Vector3 point) => View.ToPicture(point);

    /// <summary>The point of the world that is seen at x and y, as deep as z says.</summary>
    public Vector3 ToWorld(Vector3 point) => View.ToWorld(point);

    public bool SeesLayer(int layer) => (Layers >> layer & 1) != 0;

    protected internal override void OnEnabled() => Stage.Cameras.Add(this);
    protected internal override void OnDisabled() => Stage.Cameras.Remove(this);
}
