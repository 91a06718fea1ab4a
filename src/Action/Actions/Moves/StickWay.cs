using System.Numerics;

namespace Qov;

/// <summary>Where a stick points: as the camera sees it for a person, by the world's axes for a mind.</summary>
static class StickWay
{
    /// <returns>x and z, as long as the stick's.</returns>
    public static Vector2 OnGround(CharacterObject character, Vector2 stick)
    {
        bool isPerson = !character.IsRunningAI
            || character.Side == CharacterSide.Player && GamePlayPadManager.Instance?.VirtualPadInputExist == true;
        if (!isPerson || CameraManagerProxy.CurrentManager?.CameraObject is not { } camera)
            return stick;
        var ahead = camera.Forward with { Y = 0 };
        if (ahead == default) // it looks straight down
            return stick;
        var way = Vector3.Transform(new Vector3(stick.X, 0, stick.Y), Space.Look(ahead));
        return new(way.X, way.Z);
    }
}
