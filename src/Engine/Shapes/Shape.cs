using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// Something that can be touched, hit by rays and stood on. It is in the layer of its object; which layers meet says
/// <see cref="Shapes.Meet"/>.
/// </summary>
public abstract partial class Shape : Component
{
    Matrix4x4 world;
    bool isKnown;

    [Authored] public Vector3 Center { get; set => Set(ref field, value); }

    /// <summary>Rays and bodies stop at it; otherwise it only tells who touches it.</summary>
    [Authored] public bool IsSolid { get; set; } = true;

    /// <summary>It never moves.</summary>
    [Authored] public bool IsFixed { get; set; }

    /// <summary>Who hears of its contacts.</summary>
    internal ITouch? Listener { get; private set; }

    internal Placed Placed { get; private set; }
    internal Vector3 Least { get; private set; }
    internal Vector3 Most { get; private set; }

    /// <summary>The point of the box around it that is nearest to another one.</summary>
    public Vector3 Nearest(Vector3 point)
    {
        Follow();
        return Vector3.Clamp(point, Least, Most);
    }

    private protected abstract Form Form { get; }

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        isKnown = false;
    }

    /// <summary>Where it is now.</summary>
    internal void Follow()
    {
        if (isKnown && (IsFixed || world == Object.World))
            return;
        world = Object.World;
        isKnown = true;
        var scale = new Vector3(Length(world.M11, world.M12, world.M13), Length(world.M21, world.M22, world.M23),
            Length(world.M31, world.M32, world.M33));
        var (form, turn) = (Form, Object.Rotation);
        Placed = new Placed(new Form(form.Half * scale, form.Radius * MathF.Max(scale.X, scale.Z)), Vector3.Transform(Center, world), turn);
        var reach = Placed.Form.Reach(Matrix4x4.CreateFromQuaternion(turn));
        Least = Placed.Position - reach;
        Most = Placed.Position + reach;

        static float Length(float x, float y, float z) => MathF.Sqrt(x * x + y * y + z * z);
    }

    protected internal override void OnEnabled()
    {
        Listener = Get<ITouch>();
        isKnown = false;
        Shapes.Add(this);
    }

    protected internal override void OnDisabled() => Shapes.Remove(this);
}

public sealed partial class BoxShape : Shape
{
    [Authored] public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override Form Form => new(Size / 2, 0);
}

public sealed partial class BallShape : Shape
{
    [Authored] public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override Form Form => new(default, Radius);
}

/// <summary>Stands upright; its height includes the round ends.</summary>
public sealed partial class CapsuleShape : Shape
{
    [Authored] public float Radius { get; set => Set(ref field, value); } = 0.3f;
    [Authored] public float Height { get; set => Set(ref field, value); } = 1.7f;

    private protected override Form Form => new(new Vector3(0, MathF.Max(0, Height / 2 - Radius), 0), Radius);
}

/// <summary>A component on the object of a shape that hears who touches it, in every fixed step, the first included.</summary>
public interface ITouch
{
    void OnTouch(Shape own, Shape other, bool isNew);
}
