using System.Collections;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// What is loaded of one statue, and for which purposes. Purposes share archives: releasing one takes away only what no other
/// needs, and the voice goes with the last. Menus, stories and battles each keep their own list, and take nothing from each other.
/// </summary>
public sealed class LoadStatueInfo(int personalSituationId, BattleType battleType)
{
    static readonly StatueArchiveKind[] kinds = Enum.GetValues<StatueArchiveKind>();

    static readonly HashSet<LoadStatueInfo> inUse = [];

    readonly Dictionary<LoadStatueResourceType, Routine?> loadTypeList = [];
    Routine? sounds;

    /// <summary>It outlives the screen that asked.</summary>
    static Component Host => ResourceUtility.Instance.HostComponent;

    int Statue => personalSituationId;

    /// <summary>Others who have loaded the same statue.</summary>
    IEnumerable<LoadStatueInfo> Others => inUse.Where(other => other != this && other.Statue == Statue);

    IEnumerable<string> NamesInUse => loadTypeList.Keys.SelectMany(Names);

    public int LoadTypeNum => loadTypeList.Count;

    public bool IsLoaded(LoadStatueResourceType type) => loadTypeList.ContainsKey(type);

    /// <summary>Loads what a purpose needs; a second call waits for the first.</summary>
    public IEnumerator Load(LoadStatueResourceType type, bool unbindAssetBundle = true)
    {
        if (!loadTypeList.TryGetValue(type, out var load))
        {
            inUse.Add(this);
            sounds ??= Host.Start(LoadSounds());
            loadTypeList[type] = null; // if all is there already, the routine has ended before it has a name
            loadTypeList[type] = load = Host.Start(LoadArchives(type, unbindAssetBundle));
        }
        yield return load;
        if (sounds is not null)
            yield return sounds;
    }

    public void UnLoad(LoadStatueResourceType type)
    {
        if (loadTypeList.Remove(type, out var load) && load is { IsDone: true }) // else it is released when it has come
            Release(type);
    }

    public void Clean()
    {
        foreach (var type in loadTypeList.Keys.ToArray())
            UnLoad(type);
    }

    IEnumerator LoadSounds()
    {
        string name = GetStatueSoundCPKName(personalSituationId);
        yield return GameSoundUtil.BindCPK(name, GetStatueSoundCpkPath(name), inApp: false);
        GameSoundUtil.SetupStatueSoundCue(personalSituationId);
    }

    IEnumerator LoadArchives(LoadStatueResourceType type, bool unbindAssetBundle)
    {
        yield return ResourceUtility.Instance.LoadStatueResources(personalSituationId, type, unbindAssetBundle, battleType);
        if (!IsLoaded(type))
        {
            Release(type);
            yield break;
        }
        foreach (var kind in kinds)
            foreach (string archive in StatueArchives.NamesOf(kind, personalSituationId, type, battleType))
                StatueArchives.Take(kind, archive);
    }

    void Release(LoadStatueResourceType type)
    {
        if (loadTypeList.Count == 0)
            inUse.Remove(this);
        string[] released = [.. Names(type).Except(NamesInUse).Except(Others.SelectMany(static other => other.NamesInUse))];
        foreach (var kind in kinds.Reverse())
            foreach (string archive in StatueArchives.NamesOf(kind, personalSituationId, type, battleType).Intersect(released))
                StatueArchives.Drop(kind, archive);
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(released);
        if (loadTypeList.Count > 0 || sounds is null)
            return;
        sounds?.Stop();
        sounds = null;
        if (Others.Any())
            return;
        GameSoundUtil.DisposeStatueSoundCue(personalSituationId);
        GameSoundUtil.UnBindCPK(GetStatueSoundCPKName(personalSituationId));
    }

    string[] Names(LoadStatueResourceType type) => GetStatueAssetNameList(personalSituationId, type, battleType);
}
