using System.Numerics;

namespace Qov;

/// <summary>
/// Follows whom the player leads, a little above and behind him, and swings slowly to where he goes. Walls don't come between.
/// </summary>
public partial class TownCamera : Component
{
    const float Follow = 5, Swing = 0.7f, Nearest = 1.2f, FromAfar = 1.6f;

    [Authored] public float distance = 5.8f, pitch = 9, height = 1.5f;
    [Authored] CameraSettings cameraSettings;

    readonly ShapeHit[] hits = new ShapeHit[1];
    Vector3 watched;
    float yaw, free;

    public SceneObject? Target { get; private set; }

    float Distance => cameraSettings.IsFar ? distance * FromAfar : distance;

    /// <summary>Looks over his shoulder at once.</summary>
    public void Watch(SceneObject target)
    {
        Target = target;
        var ahead = target.Forward;
        watched = target.Position;
        yaw = MathF.Atan2(ahead.X, ahead.Z);
        free = Distance;
        Place();
    }

    /// <summary>The stick's way along the ground, as it is seen.</summary>
    public Vector3 OnGround(Vector2 stick) =>
        Vector3.Transform(new Vector3(stick.X, 0, stick.Y), Quaternion.CreateFromYawPitchRoll(yaw, 0, 0));

    /// <summary>Somebody is seen at this point of the picture.</summary>
    public bool Shows(SceneObject person, Vector2 point)
    {
        const float tall = 1.7f, wide = 0.3f, hat = 1.1f;
        var camera = Get<Camera>()!;
        var foot = camera.ToPicture(person.Position);
        float height = camera.ToPicture(person.Position + new Vector3(0, tall, 0)).Y - foot.Y;
        return foot.Z > 0 && MathF.Abs(point.X - foot.X) < height * wide && point.Y > foot.Y && point.Y < foot.Y + height * hat;
    }

    protected override void OnFrameEnd()
    {
        if (!Target.Exists())
            return;
        var way = Target.Position - watched;
        watched += way * (1 - MathF.Exp(-Follow * Clock.Delta));
        if (way.Length() > 0.15f)
        {
            float turn = MathF.IEEERemainder(MathF.Atan2(way.X, way.Z) - yaw, MathF.Tau);
            yaw += MathF.Sin(turn) * Swing * Clock.Delta; // who comes towards it doesn't turn it
        }
        Place();
    }

    void Place()
    {
        Object.Rotation = Quaternion.CreateFromYawPitchRoll(yaw, pitch * MathF.PI / 180, 0);
        var head = watched + new Vector3(0, height, 0);
        var back = -Object.Forward * Distance;
        float room = Shapes.BallCast(head, 0.2f, back, 1u << (int)CollisionLayer.MapWall, hits) > 0 ? hits[0].Distance : Distance;
        free = room < free ? room : free + (room - free) * (1 - MathF.Exp(-Follow * Clock.Delta));
        Object.Position = head + Vector3.Normalize(back) * MathF.Max(Nearest, free);
    }
}
