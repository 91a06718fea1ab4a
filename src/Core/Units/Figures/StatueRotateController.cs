namespace Qov;

/// <summary>Turns a shown statue by the player's swipes; what they ask for is reached softly.</summary>
public sealed class StatueRotateController
{
    const float DegreesPerPoint = 0.35f, Softness = 10;

    float target, angle;

    /// <summary>Degrees a second by which it turns by itself.</summary>
    public float AutoTurn { get; set; }

    /// <summary>Call it each frame.</summary>
    /// <param name="skipSwipe">The player's finger is busy elsewhere.</param>
    public void UpdateRotate(StatueAndPedestalObjectManager.Task task, bool skipSwipe)
    {
        if (task.statueInfo is null
            || StatueAndPedestalObjectManager.Instance.GetSelectStatueObject(task.statueInfo.statueId) is not { } statue)
            return;
        target += AutoTurn * Clock.RealDelta;
        if (!skipSwipe && Input.Touches is [var touch])
            target -= touch.Move.X * DegreesPerPoint;
        angle += (target - angle) * MathF.Min(1, Softness * Clock.RealDelta);
        statue.LocalAngles = new(0, angle, 0);
    }
}
