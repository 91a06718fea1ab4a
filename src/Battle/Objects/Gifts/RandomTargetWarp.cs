using System.Numerics;

namespace Qov;

/// <summary>Leads a character from enemy to enemy, its target first.</summary>
public sealed class RandomTargetWarp(CharacterObject owner)
{
    const int MostTargets = 8;

    readonly List<ObjectHandle> targets = [];
    int next, triesLeft;

    public bool TargetGetTryCountLimitReached => triesLeft <= 0;

    /// <param name="count">So often it may go to somebody.</param>
    /// <param name="searchFromPair">Counts the range from the figure beside it.</param>
    public void Setup(int count, float range, bool searchFromPair)
    {
        (next, triesLeft) = (0, count);
        var from = (searchFromPair ? owner.PairCharacter ?? owner : owner).Position;
        targets.Clear();
        List<(ObjectHandle handle, float distance)> found = [];
        GameObjectManager.Instance.CheckAllObject((handle, item) =>
        {
            if (item is CharacterObject { IsMainCharacter: true } other && other.Side != owner.Side && !CharacterObject.IsSkipped(other))
                found.Add((handle, handle == owner.TargetObjectHandle ? 0 : Vector3.Distance(from, other.Position)));
            return true;
        }, GameObjectManager.ObjectType.Normal);
        targets.AddRange(found.Where(other => other.distance <= range).OrderBy(static other => other.distance)
            .Take(MostTargets).Select(static other => other.handle));
    }

    /// <summary>Goes round. Whom nobody may choose any more is left out.</summary>
    public bool TryGetNextRandomTargetWarpPosition(out QovObject? target)
    {
        for (int i = 0; i < targets.Count && triesLeft > 0; i++)
        {
            target = GameObjectManager.Instance.GetObject(targets[next++ % targets.Count], GameObjectManager.ObjectType.Normal);
            if (target is not CharacterObject other || CharacterObject.IsSkipped(other))
                continue;
            triesLeft--;
            return true;
        }
        target = null;
        return false;
    }
}
