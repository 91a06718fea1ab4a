using System.Numerics;

namespace Qov;

/// <summary>Leads a character from enemy to enemy, its target first.</summary>
public sealed class RandomTargetWarp(CharacterObject owner)
{
    const int MostTargets = 8;

    readonly List<ObjectHandle> targets = [];
    int next, tries, count;
    float range;
    bool searchFromPair;

    public bool TargetGetTryCountLimitReached => tries >= count;

    /// <param name="count">So often it goes to somebody, and to so many at most.</param>
    /// <param name="searchFromPair">Counts the range from the figure beside it.</param>
    public void Setup(int count, float range, bool searchFromPair)
    {
        this.count = count;
        this.range = range;
        this.searchFromPair = searchFromPair;
        next = tries = 0;
        targets.Clear();
        if (owner.TargetObject is { } target)
            targets.Add(target.Handle);
        List<CharacterObject> others = [];
        GameObjectManager.Instance.CheckAllObject((handle, item) =>
        {
            if (item is CharacterObject { IsMainCharacter: true } other && other.Side != owner.Side && handle != owner.TargetObjectHandle
                && CanReach(other))
                others.Add(other);
            return true;
        }, GameObjectManager.ObjectType.Normal);
        int left = Math.Clamp(count, 0, MostTargets) - targets.Count;
        targets.AddRange(others.OrderBy(owner.TargetCost).Take(left).Select(static other => other.Handle));
    }

    /// <summary>Goes round. Who is out of range by now, or may not be chosen any more, is left out.</summary>
    public bool TryGetNextRandomTargetWarpPosition(out QovObject? target)
    {
        tries++; // also if nobody is left: who asks on and on must come to an end
        for (int i = 0; i < targets.Count; i++)
        {
            target = GameObjectManager.Instance.GetObject(targets[next++ % targets.Count], GameObjectManager.ObjectType.Normal);
            if (target is CharacterObject other && CanReach(other))
                return true;
        }
        target = null;
        return false;
    }

    bool CanReach(CharacterObject other)
    {
        var from = searchFromPair ? owner.PairCharacter ?? owner : owner;
        return !CharacterObject.IsSkipped(other) && Vector3.Distance(from.Position, other.Position) <= range;
    }
}
