using System.Numerics;

namespace Qov;

public class GameObjectSpawnManager : BaseSingleton<GameObjectSpawnManager>
{
    /// <summary>Where the next enemies come when somebody walks there. Null if there is no such place.</summary>
    public SceneObject? GetNearestTriggerSpawnObj(Vector3 position, bool checkNotTriggered) => null;
}
