using System.Numerics;

namespace Qov;

/// <summary>
/// Makes the statues that stories show. A battle system has its own while its battle runs; elsewhere there are the museum's.
/// </summary>
public interface IScriptActors
{
    /// <summary>Loads what the statues of these numbers need to talk.</summary>
    System.Collections.IEnumerator Load(IReadOnlyList<int> personalSituationIds);

    /// <summary>Null when there is no such model.</summary>
    SceneObject? Create(string modelId, int pose);

    void Act(SceneObject actor, int pose);

    void SetSpeed(SceneObject actor, float speed);

    Vector3 HeadOf(SceneObject actor);

    void Dispose(SceneObject actor);

    void Unload(IReadOnlyList<int> personalSituationIds);
}
