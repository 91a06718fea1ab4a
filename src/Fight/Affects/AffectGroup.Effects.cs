using System.Collections;
using System.Runtime.InteropServices;

namespace Qov;

/// <summary>The effects on a character, by their ids. Each battle has its own kind of them, with conditions of its own.</summary>
public abstract class AffectGroup<T> : AffectGroup where T : AffectBase<T>, new()
{
    protected readonly ListDictionary<int, List<T>> affectList = new();

    /// <summary>Lists of effects that have gone serve again.</summary>
    readonly Stack<List<T>> spare = [];

    readonly List<T> spread = new(8);

    /// <summary>Effects that have gone, and those among them that may serve again.</summary>
    readonly List<T> gone = new(8);
    readonly Stock<T> idle = new();

    /// <summary>What comes during a fight has room.</summary>
    protected AffectGroup()
    {
        const int AtOnce = 12;
        affectList.EnsureCapacity(AtOnce);
        spare.EnsureCapacity(AtOnce);
        while (spare.Count < AtOnce)
            spare.Push(new(5));
    }

    /// <summary>So many effects come in a fight without more memory.</summary>
    protected void Expect(int effects) => idle.Fill(effects);

    /// <summary>Nobody looks any more at the effects that have gone.</summary>
    protected void ForgetGone()
    {
        foreach (var affect in gone)
            idle.Return(affect);
        gone.Clear();
    }

    /// <summary>It has left all lists.</summary>
    protected void LetGo(T affect) => gone.Add(affect);

    /// <summary>Asks anew whether it is at work.</summary>
    protected abstract void Update(T affect);

    /// <summary>The last use of what a buff gave: the buff goes with it.</summary>
    protected abstract void OnUsedUp(T affect);

    public override void AddAffect(AbilityInfo? ability, AffectSourceType sourceType, bool calcAffect)
    {
        if (ability is not { IsValid: true })
            return;
        foreach (var effect in ability.AbilityParamList)
            if (effect.IsValid)
                AddAffect(effect.affectId, new()
                {
                    Row = null!,
                    source = sourceType,
                    level = Math.Clamp(ability.abilityLevel, GameConst.AffectLevelMin, GameConst.AffectLevelMax),
                    usableCountMax = effect.giveLimit,
                    sourceAbilityIdHash = HashString.Hash(ability.abilityId),
                    generalValues = effect.GetValuePairs(),
                }, calcAffect);
    }

    /// <summary>None when the table doesn't know the effect.</summary>
    public T? AddAffect(string affectId, in CharacterAffectParam param, bool calcAffect)
    {
        if (AffectTableManager.GetParameter(affectId) is not { } row)
            return null;
        var affect = idle.Take();
        affect.Begin(param with { Row = row });
        Update(affect);
        int id = HashString.Hash(affectId);
        if (affectList.TryGetValue(id, out var same))
        {
            same.Add(affect);
            if (affect.IsAmpliAffect && same[0] != affect)
            {
                same[0].AddAffectParam(affect);
                Update(same[0]);
            }
        }
        else
        {
            affectList.Add(id, same = spare.TryPop(out var empty) ? empty : []);
            same.Add(affect);
        }
        UpdateAmpliAffect(same);
        if (calcAffect)
            CalcAffect();
        return affect;
    }

    /// <summary>What works by a count stands in its list as often as was counted.</summary>
    protected void UpdateAmpliAffect()
    {
        foreach (var same in affectList.valueList)
            UpdateAmpliAffect(same);
    }

    protected static void UpdateAmpliAffect(List<T> same)
    {
        if (same is not [{ IsAmpliAffect: true, AmpliAffectNum: > 0 } first, ..])
            return;
        same.Clear();
        for (int i = Math.Min(first.AmpliAffectNum, GameConst.AmpliAffectCountMax); i > 0; i--)
            same.Add(first);
    }

    /// <summary>The first ones lose what is too much.</summary>
    public override void Restriction()
    {
        foreach (var same in affectList.valueList)
        {
            var minds = same.Where(static affect => affect.Param.source is AffectSourceType.Mind or AffectSourceType.MindPvP)
                .Distinct().ToList();
            if (minds.Count == 0)
                continue;
            for (int i = 0; i < GameConst.AffectParamCount; i++)
            {
                int sum = minds.Sum(affect => affect.Param.GetGeneralValue(i));
                int limit = minds[0].Param.Row.GetAffectLimit(i, AffectTable.LimitType.Normal);
                int excess = (limit > 0 && sum > limit) || (limit < 0 && sum < limit) ? sum - limit : 0;
                foreach (var affect in minds)
                {
                    int value = affect.Param.GetGeneralValue(i);
                    int taken = (excess > 0 && value < excess) || (excess < 0 && value > excess) ? value : excess;
                    affect.SetRestrictionParameters(i, value - taken);
                    excess -= taken;
                }
            }
        }
    }

    // Questions. An effect counts when it is at work; ignorePrvs also takes those that rest.

    public Found GetBaseAffectList(BaseAffectType type, bool ignorePrvs = false) => new(affectList.valueList, type, ignorePrvs);

    /// <summary>Effects of one type. To go through them takes no memory.</summary>
    public readonly struct Found(List<List<T>> all, BaseAffectType type, bool ignorePrvs) : IEnumerable<T>
    {
        public Enumerator GetEnumerator() => new(all, type, ignorePrvs);

        IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<T>)this).GetEnumerator();

        IEnumerator<T> IEnumerable<T>.GetEnumerator()
        {
            foreach (var affect in this)
                yield return affect;
        }

        public struct Enumerator(List<List<T>> all, BaseAffectType type, bool ignorePrvs)
        {
            List<List<T>>.Enumerator kinds = all.GetEnumerator();
            List<T>.Enumerator same;
            bool isIn;

            public readonly T Current => same.Current;

            public bool MoveNext()
            {
                while (true)
                {
                    while (isIn && same.MoveNext())
                        if (same.Current.BaseAffect == type && !same.Current.IsDelete && (same.Current.IsPrvs || ignorePrvs))
                            return true;
                    isIn = kinds.MoveNext();
                    if (!isIn)
                        return false;
                    same = kinds.Current.GetEnumerator();
                }
            }
        }
    }

    public bool HasBaseAffect(BaseAffectType type, bool ignorePrvs = false) => FirstBaseAffect(type, ignorePrvs) is not null;

    public T? FirstBaseAffect(BaseAffectType type, bool ignorePrvs = false)
    {
        foreach (var affect in GetBaseAffectList(type, ignorePrvs))
            return affect;
        return null;
    }

    public T? LastBaseAffect(BaseAffectType type, bool ignorePrvs = false)
    {
        T? last = null;
        foreach (var affect in GetBaseAffectList(type, ignorePrvs))
            last = affect;
        return last;
    }

    public bool HasAffect(int affectIdHash) => affectList.ContainsKey(affectIdHash);

    // Uses

    /// <summary>Of each kind the first that has a limit, or all of them. False if there was none.</summary>
    public bool ReduceBaseAffectUsableCount(BaseAffectType type, bool reduceAllFounds = false, int reduceCount = 1, bool ignorePrvs = false)
    {
        bool any = false;
        AffectTable.Param? done = null;
        var found = Gather(type, ignorePrvs);
        foreach (var affect in found)
            if ((reduceAllFounds || affect.Param.Row != done) && ReduceAffectUsableCount(affect, reduceCount, ignorePrvs))
            {
                any = true;
                done = affect.Param.Row;
            }
        PutAway(found);
        return any;
    }

    /// <summary>A list of them for who changes what works: he puts it away when he is done.</summary>
    public List<T> Gather(BaseAffectType type, bool ignorePrvs = false)
    {
        var found = spare.TryPop(out var empty) ? empty : [];
        foreach (var affect in GetBaseAffectList(type, ignorePrvs))
            found.Add(affect);
        return found;
    }

    public void PutAway(List<T> found)
    {
        found.Clear();
        spare.Push(found);
    }

    public bool ReduceAffectUsableCount(T affect, int reduceCount, bool ignorePrvs = false)
    {
        if ((!affect.IsPrvs && !ignorePrvs) || !affect.ReduceUsableCount(reduceCount))
            return false;
        if (affect.UsableCount == 0 && affect.IsFromBuff)
            OnUsedUp(affect);
        return true;
    }

    /// <summary>Takes away what came from there; who calls it sums up afterwards.</summary>
    public void DeleteAffectBySource(AffectSourceType sourceType)
    {
        foreach (var same in affectList.valueList)
            for (int i = same.Count - 1; i >= 0; i--)
                if (same[i].Param.source == sourceType)
                    same.RemoveAt(i);
    }

    /// <summary>Takes away what a buff gave.</summary>
    protected void RemoveAffects(int affectIdHash, int buffUniqueId)
    {
        if (affectList.TryGetValue(affectIdHash, out var same))
            foreach (var affect in same)
                if (affect.ComesFrom(buffUniqueId))
                {
                    Remove(affectIdHash, same, buffUniqueId);
                    return;
                }
    }

    void Remove(int affectIdHash, List<T> same, int buffUniqueId)
    {
        var all = Spread(same);
        same.Clear();
        foreach (var affect in all)
            if (affect.Param.buffUniqueId != buffUniqueId)
                same.Add(affect);
            else
                LetGo(affect);
        if (same.Count == 0)
        {
            affectList.Remove(affectIdHash);
            spare.Push(same);
        }
        else if (same[0] is { IsAmpliAffect: true } first)
        {
            first.CountWith(CollectionsMarshal.AsSpan(same)[1..]);
            Update(first);
            UpdateAmpliAffect(same);
        }
    }

    /// <summary>
    /// Each of them once, with those that count with it: what works by a count stands in its list several times. They stand there
    /// until the next are asked for.
    /// </summary>
    protected ReadOnlySpan<T> Spread(List<T> same)
    {
        spread.Clear();
        foreach (var affect in same)
        {
            if (!spread.Contains(affect))
                spread.Add(affect);
            for (int i = 0; i < affect.Merged.Count; i++)
                if (!spread.Contains(affect.Merged[i]))
                    spread.Add(affect.Merged[i]);
        }
        return CollectionsMarshal.AsSpan(spread);
    }

    public virtual void Recover()
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                affect.Recover();
    }
}
