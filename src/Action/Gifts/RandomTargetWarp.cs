using System.Numerics;

namespace Qov;

/// <summary>Leads a character from enemy to enemy, its target first.</summary>
public sealed class RandomTargetWarp
{
    const int MostTargets = 8;

    readonly CharacterObject owner;
    readonly GameObjectManager.CheckObjectFunc findOthers;
    readonly List<ObjectHandle> targets = new(MostTargets);
    readonly List<(float cost, ObjectHandle handle)> others = new(MostTargets);
    int next, tries, count;
    float range;
    bool searchFromPair;

    public RandomTargetWarp(CharacterObject owner)
    {
        this.owner = owner;
        findOthers = FindOthers;
    }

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
        others.Clear();
        GameObjectManager.Instance.CheckAllObject(findOthers, GameObjectManager.ObjectType.Normal);
        for (int i = 0; i < others.Count && targets.Count < Math.Clamp(count, 0, MostTargets); i++)
            targets.Add(others[i].handle);
    }

    /// <summary>The best first; of equals who came first.</summary>
    bool FindOthers(ObjectHandle handle, QovObject item)
    {
        if (item is not CharacterObject { IsMainCharacter: true } other || other.Side == owner.Side || handle == owner.TargetObjectHandle
            || !CanReach(other))
            return true;
        float cost = owner.TargetCost(other);
        int place = others.Count;
        while (place > 0 && others[place - 1].cost > cost)
            place--;
        others.Insert(place, (cost, handle));
        return true;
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
