/*
 * Turns the pad's stick into a direction on the ground, swings the character towards it at a
 * limited rate and sets its velocity, every frame.
 */
using System.Numerics;

namespace Qov;

/// <summary>Runs where the pad says: as the camera sees it for the player, by the world's axes for a mind.</summary>
public sealed partial class ProcessRunActionCharacterControl : GameAction
{
    const float DefaultMoveSpeed = 8, DefaultTurnSpeed = 864;

    [Authored] public bool overwriteMoveSpeed;
    [Authored] public float newMoveSpeed = 0;

    Vector3 lastSwipeDir;

    protected override void OnUpdate()
    {
        if (Character is not { Pad: { } pad } character || character.Status?.IsTimeStop() == true
            || PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleEventPause))
            return;
        var way = pad.StickStrength > 0 ? WayOf(pad.StickDir, character.IsRunningAI) : default;
        // With the stick released the last direction goes on, so the character keeps running.
        // Before any input there is none, and it runs along its own forward.
        if (way == default)
            way = lastSwipeDir;
        if (way != default)
        {
            way = lastSwipeDir = Vector3.Normalize(way);
            character.Rotation = Towards(character.Rotation, Space.Look(way), DefaultTurnSpeed * Clock.Delta);
        }
        // The velocity follows the new direction at once, even while the rotation is still
        // catching up.
        character.SetVelocity((way == default ? character.Forward : way) * (overwriteMoveSpeed ? newMoveSpeed : DefaultMoveSpeed));
    }

    static Vector3 WayOf(Vector2 stick, bool isMind)
    {
        // Without a camera the player's stick is read by the world's axes too.
        if (isMind || CameraManagerProxy.CurrentManager?.CameraObject is not { } camera)
            return new Vector3(stick.X, 0, stick.Y);
        return Vector3.Transform(new Vector3(stick.X, 0, stick.Y), Space.Look(camera.Forward with { Y = 0 }));
    }

    static Quaternion Towards(Quaternion from, Quaternion to, float mostDegrees)
    {
        // The dot product is the cosine of half the angle, hence the doubling. A quaternion and
        // its negative are the same rotation, so the sign is dropped; the clamp keeps rounding
        // from giving Acos a value above 1.
        float degrees = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(from, to)), 0, 1)) * 180 / MathF.PI;
        // With 90 degrees to go and 30 allowed, it slerps a third of the way. Equal rotations
        // return before the division.
        return degrees <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / degrees);
    }
}
