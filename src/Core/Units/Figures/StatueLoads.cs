using System.Collections;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>What is loaded of statues for battles of one kind, each for the purposes that somebody asked for.</summary>
public sealed class StatueLoads(BattleType battleType)
{
    readonly Dictionary<int, LoadStatueInfo> loads = [];

    public IEnumerator Load(int personalSituationId, LoadStatueResourceType type, bool unbindAssetBundle = true)
    {
        if (!loads.TryGetValue(personalSituationId, out var load))
            loads[personalSituationId] = load = new LoadStatueInfo(personalSituationId, battleType);
        return load.Load(type, unbindAssetBundle);
    }

    /// <summary>Side by side.</summary>
    public IEnumerator Load(IEnumerable<int> statues, LoadStatueResourceType type)
    {
        var host = ResourceUtility.Instance.HostComponent;
        var loading = statues.Distinct().Select(statue => host.Start(Load(statue, type))).ToList();
        foreach (var load in loading)
            yield return load;
    }

    /// <summary>These, and no others any more.</summary>
    public IEnumerator Replace(IReadOnlyCollection<int> statues, LoadStatueResourceType type)
    {
        foreach (int left in loads.Keys.Except(statues).ToList())
            UnLoad(left, type);
        return Load(statues, type);
    }

    /// <summary>Ends one purpose; with the last one the statue is forgotten.</summary>
    public void UnLoad(int personalSituationId, LoadStatueResourceType type)
    {
        if (!loads.TryGetValue(personalSituationId, out var load))
            return;
        load.UnLoad(type);
        if (load.LoadTypeNum == 0)
            loads.Remove(personalSituationId);
    }

    public void Clean()
    {
        foreach (var load in loads.Values)
            load.Clean();
        loads.Clear();
    }
}
