using System.Numerics;

namespace Qov;

/// <summary>Tells the others where the player walks: once a second at most, and only if he has gone anywhere.</summary>
/// <param name="tell">Sends the place.</param>
public sealed class TownWay(Action<Vector3> tell)
{
    const float MoveSyncInterval = 1;

    /// <summary>The square of the way that is worth telling.</summary>
    const float MoveThreashold = 0.2f;

    Vector3 told;
    float silence;

    /// <summary>The others know that he stands there.</summary>
    public void Begin(Vector3 position) => told = position;

    public void Update(Vector3 position, float seconds)
    {
        silence += seconds;
        if (silence < MoveSyncInterval || Vector3.DistanceSquared(position, told) < MoveThreashold)
            return;
        tell(position);
        told = position;
        silence = 0;
    }
}
