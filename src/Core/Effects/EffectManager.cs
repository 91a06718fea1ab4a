using Qov;

namespace GwSystem.GwGraphics;

/// <summary>
/// Plays effects by their names. Each has a pool of copies; a play borrows one and answers with a number, by which it can be
/// moved, paused and stopped later, or with -1 when nobody is to follow it.
/// </summary>
public partial class EffectManager : HostedSingleton<EffectManager>
{
    /// <summary>What a play does when all copies are out.</summary>
    public enum NotEnoughMode { NotCreate, Increase, ReleaseMostOld }

    /// <summary>Who looks after an effect: its player by a number, itself by going back when it has ended, both, or neither.</summary>
    public enum AutoDisposeType { None, Managed, OnlyDispose, ManagedDispose }

    const string rootName = "EffectRoot";

    readonly ListDictionary<int, ObjectPoolManager<EffectControlComponent>> objectPool = new();
    readonly Dictionary<int, EffectControlComponent> managedEff = new(128);
    readonly HashSet<string> exclusionList = [];
    readonly List<(int index, double end, bool isReal)> stops = [];
    Dictionary<string, EffectSettingParam.EffectParam> settingParam = [];
    SceneObject? rootObject;
    int indexCounter;

    /// <summary>Whether the battle's menu is open, in which effects rest. Told by the battles.</summary>
    public static Func<bool> IsMenuPause { get; set; } = static () => false;

    /// <summary>The camera that the lights of an effect face from its next play on; without one, whichever draws them.</summary>
    public Camera? billboardCamera { get; set; }

    /// <summary>Holds the copies that nobody plays.</summary>
    SceneObject Root =>
        rootObject.Exists() ? rootObject : rootObject = Scenes.FindObject(rootName) ?? new SceneObject(rootName, scene: Scene.Permanent);

    protected override string GetObjectName() => "EffectManagerObject";

    public override void OnFrame()
    {
        for (int i = stops.Count - 1; i >= 0; i--)
        {
            var (index, end, isReal) = stops[i];
            if ((isReal ? Clock.RealTime : Clock.Time) < end - 1e-9)
                continue;
            stops.RemoveAt(i);
            Stop(index, 0);
        }
    }

    /// <summary>Also at every return to the title, after which it goes on: it needs no object of its own.</summary>
    public override void Destroy()
    {
        base.Destroy();
        Clear();
    }

    /// <summary>Forgets all effects, those that play included.</summary>
    public void Clear()
    {
        foreach (var pool in objectPool.valueList)
            pool.Close();
        objectPool.Clear();
        managedEff.Clear();
        exclusionList.Clear();
        stops.Clear();
    }

    // Which effects there are

    /// <summary>Takes the tuning table, which may resize pools and keep effects from weak devices. False if there is none.</summary>
    public bool SetupReductionSetting()
    {
        var table = GwIO.ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName,
            ResourceConst.EffectReductiionParamAssetPath) as EffectSettingParam;
        settingParam = table?.Param.DistinctBy(static row => row.effectName).ToDictionary(static row => row.effectName) ?? [];
        return table is not null;
    }

    /// <summary>Makes an effect playable by the name of its file. Its asset must be loaded; one of that name is replaced.</summary>
    /// <param name="abName">The archive.</param>
    /// <param name="effectPath">The asset there.</param>
    /// <param name="poolSize">Copies that are ready from the start; from 1 on the tuning table may say otherwise.</param>
    public void CreateEffectPool(string abName, string effectPath, int poolSize, NotEnoughMode notEnoughMode)
    {
        if (abName == "" || effectPath == "")
            return;
        string name = Path.GetFileNameWithoutExtension(effectPath);
        RemoveEffectPool(name);
        if (GwIO.ResourceManager.Instance.GetResources(abName, effectPath) is SceneObject template)
            CreateEffectPool(name, template, poolSize, notEnoughMode);
    }

    /// <summary>The same with an object that is at hand.</summary>
    public void CreateEffectPool(string effectName, SceneObject template, int poolSize, NotEnoughMode notEnoughMode)
    {
        RemoveEffectPool(effectName);
        if (poolSize > 0 && settingParam.TryGetValue(effectName, out var setting))
        {
            poolSize = setting.poolNum;
            notEnoughMode = setting.poolType switch
            {
                0 => NotEnoughMode.Increase,
                1 => NotEnoughMode.ReleaseMostOld,
                _ => throw new NotImplementedException("effect pool type not supported."),
            };
        }
        var pool = new ObjectPoolManager<EffectControlComponent>();
        pool.Init(poolSize, notEnoughMode switch
        {
            NotEnoughMode.Increase => GwFrameWork.NotEnoughMode.AutoIncreate,
            NotEnoughMode.ReleaseMostOld => GwFrameWork.NotEnoughMode.UseMostOldObject,
            _ => GwFrameWork.NotEnoughMode.None,
        }, () => template.Copy(Root).Add<EffectControlComponent>(), static effect => effect.Object.Destroy(), effect =>
        {
            effect.Name = effectName;
            effect.Object.Active = false;
        }, onReturn: Returned);
        objectPool.Add(HashString.Hash(effectName), pool);
    }

    /// <summary>Makes all effects of an archive playable. Copies are made when they are needed.</summary>
    public void CreateEffectPoolFromAssetBundle(string bundleName)
    {
        foreach (string asset in GwIO.ResourceManager.Instance.GetAllAssetNameInBundle(bundleName))
            CreateEffectPool(bundleName, asset, 0, NotEnoughMode.Increase);
    }

    /// <summary>Ends the effect wherever it plays, and forgets it.</summary>
    public void RemoveEffectPool(string effectName)
    {
        int hash = HashString.Hash(effectName);
        if (!objectPool.TryGetValue(hash, out var pool))
            return;
        pool.Close();
        objectPool.Remove(hash);
    }

    public void RemoveEffectPoolFromAssetBundle(string bundleName)
    {
        foreach (string asset in GwIO.ResourceManager.Instance.GetAllAssetNameInBundle(bundleName))
            RemoveEffectPool(Path.GetFileNameWithoutExtension(asset));
    }

    /// <summary>So many copies are there from now on, those that play included: no frame has to make one.</summary>
    public void Prepare(string effectName, int copies)
    {
        if (!IsLeftOut(effectName) && objectPool.TryGetValue(HashString.Hash(effectName), out var pool))
            while (pool.GetPoolObjectNum() < copies && pool.CreateNewObject() is not null) { }
    }

    /// <summary>The copies that nobody plays go.</summary>
    public void Spare(string effectName)
    {
        if (objectPool.TryGetValue(HashString.Hash(effectName), out var pool))
            pool.CloseUnused();
    }

    /// <summary>The player's graphics setting keeps it from weak devices.</summary>
    bool IsLeftOut(string effectName) => settingParam.TryGetValue(effectName, out var setting)
        && SaveDataManager.Instance.systemSettings.GraphicsSetting < setting.reductionLevel;

    public bool HasEffect(string effectName) => objectPool.ContainsKey(HashString.Hash(effectName));

    /// <summary>How many copies play now.</summary>
    public int CountPlaying(string effectName) =>
        objectPool.TryGetValue(HashString.Hash(effectName), out var pool) ? pool.GetUsedObjectNum() : 0;

    /// <summary>No pause stops effects of this name. It counts from their next play.</summary>
    public void RegistPauseExclusion(string effectName) => exclusionList.Add(effectName);

    // Copies come back

    internal void Release(EffectControlComponent effect)
    {
        if (objectPool.TryGetValue(HashString.Hash(effect.Name), out var pool))
            pool.ReturnObject(effect);
    }

    /// <summary>Its player gave it back, or the pool took it for another.</summary>
    void Returned(EffectControlComponent effect)
    {
        Forget(effect);
        effect.Rest();
        effect.Object.Active = false;
        effect.Object.SetParent(Root);
    }

    /// <summary>It has gone with the object that it followed.</summary>
    internal void Destroyed(EffectControlComponent effect)
    {
        Forget(effect);
        if (objectPool.TryGetValue(HashString.Hash(effect.Name), out var pool))
            pool.Forget(effect);
    }

    /// <summary>Its number stands for nothing any more.</summary>
    internal void Forget(EffectControlComponent effect) => managedEff.Remove(effect.index);
}
