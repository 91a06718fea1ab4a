using System.Collections;
using System.Numerics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The museum's statues, for stories outside battles.</summary>
public sealed class MuseumActors : IScriptActors
{
    static readonly Vector3 head = new(0, 1.65f, 0);

    public static MuseumActors Instance { get; } = new();

    public IEnumerator Load(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            yield return ResourceUtility.Instance.LoadStatueResources(statue, ResourceConst.LoadStatueResourceType.Talk, false, BattleType.DTBattle);
    }

    public SceneObject? Create(string modelId, int pose) =>
        (ResourceManager.Instance.GetResources($"statue_{modelId.Split('_')[0]}", modelId) as SceneObject)?.Copy();

    public void Act(SceneObject actor, int pose) => actor.Get<Animator>()?.Play($"TALK{pose}");

    public void SetSpeed(SceneObject actor, float speed) => actor.Get<Animator>()?.Speed = speed;

    public Vector3 HeadOf(SceneObject actor) => actor.Position + head;

    public void Dispose(SceneObject actor) => actor.Destroy();

    public void Unload(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(statue, ResourceConst.LoadStatueResourceType.Talk, BattleType.DTBattle);
    }
}
