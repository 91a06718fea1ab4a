/*
 * Keeps the pools through which screens load and drop pictures and scene objects, one slot for
 * each pool type. InitPool fills a slot and returns the steps that get the pool ready, which the
 * caller has to run. LoadResource, RemoveResource and the other calls reach the pool through its
 * slot and do nothing while that is empty. UpdatePools, run from OnFrame, gives the pools their
 * step in each frame. DestroyPool empties the slot, but a resident pool is only reset unless it is
 * forced.
 */
using System.Collections;

namespace Qov;

/// <summary>
/// The values index imageArchives and imageManagerList, so a new one needs its archive list at the
/// same place. The first three must stay together: IsResidentPoolType tests them as a range.
/// </summary>
public enum ImagePoolType { StatueThumnail, ItemThumnail, MindThumnail, Cutin, MyPageBG, ScriptCutin, ClanEmblem, Pofudarin, Cost }

public enum ObjectPoolType { Kivaki }

public partial class CommonUIManager
{
    /// <summary>
    /// Goes to each of the three resident pools on its own; it is not a total.
    /// </summary>
    const int residentPoolSize = 100;

    /// <summary>
    /// In the order of ImagePoolType: Cutin is 3 and so takes the fourth list,
    /// battleCutinAssetBundleNameList. A list out of place would give a pool the archives of
    /// another type.
    /// </summary>
    static readonly string[][] imageArchives =
    [
        ResourceConst.statueThumnailBundleNameList, ResourceConst.itemThumnailAssetBundleNameList, ResourceConst.mindThumnailBundleNameList,
        ResourceConst.battleCutinAssetBundleNameList, ResourceConst.mypageBGAssetBundleNameList,
        ResourceConst.scriptCutinAssetBundleNameList,
        ResourceConst.clanEmblemAssetBundleNameList, ResourceConst.pofudarinAssetBundleNameList, ResourceConst.costAssetBundleNameList,
    ];

    static readonly string[][] objectArchives = [ResourceConst.kivakiAssetBundleNameLsit];

    /// <summary>
    /// A slot is null until InitPool, and again once DestroyPool has destroyed its pool.
    /// </summary>
    readonly ImagePoolManager<Sprite>?[] imageManagerList = new ImagePoolManager<Sprite>?[imageArchives.Length];
    readonly ImagePoolManager<SceneObject>?[] objectManagerList = new ImagePoolManager<SceneObject>?[objectArchives.Length];

    /// <summary>Minds in their frames, for the rooms where they hang.</summary>
    public MindFramePoolManager mindFramePoolManager { get; } = new();

    /// <summary>Thumbnails stay from screen to screen.</summary>
    public static bool IsResidentPoolType(ImagePoolType type) => type is >= ImagePoolType.StatueThumnail and <= ImagePoolType.MindThumnail;

    /// <summary>Gets a pool ready for a screen. A resident one keeps its pictures.</summary>
    public IEnumerator InitPool(ImagePoolType type, int enableLoadMaxNum, Func<int, string>? getAssetName = null,
        Action<SceneObject, Sprite?>? loadComplete = null, Action<SceneObject>? unload = null)
    {
        // Runs at the call itself, not with the returned steps, as this method is no iterator. A
        // resident pool survives it, any other leaves a null slot.
        DestroyPool(type, false);
        var pool = imageManagerList[(int)type] ??= new(enableLoadMaxNum);
        // A resident pool that was kept still has the limit of its last InitPool.
        pool.UpdateCacheMaxNum(enableLoadMaxNum);
        return pool.Init(imageArchives[(int)type], getAssetName, loadComplete, unload);
    }

    public IEnumerator InitPool(ObjectPoolType type, int enableLoadMaxNum, Func<int, string>? getAssetName = null,
        Action<SceneObject, SceneObject?>? loadComplete = null, Action<SceneObject>? unload = null)
    {
        // No object pool is resident, so the old one goes and each call makes a new one.
        DestroyPool(type, false);
        return (objectManagerList[(int)type] = new(enableLoadMaxNum)).Init(objectArchives[(int)type], getAssetName, loadComplete, unload);
    }

    /// <summary>Gets the thumbnails' pools ready, side by side.</summary>
    public IEnumerator LoadResidentPool()
    {
        ImagePoolType[] resident = [ImagePoolType.ItemThumnail, ImagePoolType.StatueThumnail, ImagePoolType.MindThumnail];
        // ToList starts all three before the first wait. Without it Select would start a pool only
        // after the one before had finished.
        foreach (var started in resident.Select(type => StartStepRoutine(InitPool(type, residentPoolSize))).ToList())
            yield return started;
    }

    /// <param name="forceDestroy">A resident pool goes too, instead of only forgetting the screen's rules.</param>
    public void DestroyPool(ImagePoolType type, bool forceDestroy)
    {
        if (IsResidentPoolType(type) && !forceDestroy)
        {
            imageManagerList[(int)type]?.Reset();
            return;
        }
        imageManagerList[(int)type]?.Destroy();
        imageManagerList[(int)type] = null;
    }

    public void DestroyPool(ObjectPoolType type, bool forceDestroy)
    {
        objectManagerList[(int)type]?.Destroy();
        objectManagerList[(int)type] = null;
    }

    /// <summary>
    /// With false the resident thumbnails outlive this; the mind frames go either way.
    /// </summary>
    public void DestroyPool(bool forceDestroy)
    {
        for (int type = 0; type < imageManagerList.Length; type++)
            DestroyPool((ImagePoolType)type, forceDestroy);
        for (int type = 0; type < objectManagerList.Length; type++)
            DestroyPool((ObjectPoolType)type, forceDestroy);
        mindFramePoolManager.Destroy();
    }

    /// <summary>Shows a picture on the object as soon as it is there; the object's older wishes are forgotten.</summary>
    public void LoadResource(ImagePoolType type, SceneObject target, string assetName, Action<SceneObject, Sprite?>? loadComplete = null,
        Action<SceneObject>? error = null) =>
        imageManagerList[(int)type]?.LoadResource(target, assetName, null, loadComplete, error);

    /// <summary>
    /// While the slot is empty neither loadComplete nor error is called, so a caller that waits for
    /// one of them needs InitPool first.
    /// </summary>
    public void LoadResource(ImagePoolType type, SceneObject target, int listIdx, Func<int, string>? getAssetName = null,
        Action<SceneObject, Sprite?>? loadComplete = null, Action<SceneObject>? error = null) =>
        imageManagerList[(int)type]?.LoadResource(target, listIdx, getAssetName, loadComplete, error);

    public void LoadResource(ObjectPoolType type, SceneObject target, string assetName,
        Action<SceneObject, SceneObject?>? loadComplete = null, Action<SceneObject>? error = null) =>
        objectManagerList[(int)type]?.LoadResource(target, assetName, null, loadComplete, error);

    public void RemoveResource(ImagePoolType type, SceneObject target, string assetName, Action<SceneObject>? unload = null) =>
        imageManagerList[(int)type]?.RemoveResource(target, assetName, unload);

    public void RemoveResource(ImagePoolType type, SceneObject target, int listIdx, Action<SceneObject>? unload = null) =>
        imageManagerList[(int)type]?.RemoveResource(target, listIdx, unload);

    public void RemoveResource(ObjectPoolType type, SceneObject target, string assetName, Action<SceneObject>? unload = null) =>
        objectManagerList[(int)type]?.RemoveResource(target, assetName, unload);

    public void TaskClear(ImagePoolType type) => imageManagerList[(int)type]?.TaskClear();

    public void TaskClear(ObjectPoolType type) => objectManagerList[(int)type]?.TaskClear();

    public void TaskClear()
    {
        foreach (var pool in imageManagerList)
            pool?.TaskClear();
        foreach (var pool in objectManagerList)
            pool?.TaskClear();
    }

    /// <summary>
    /// The pool keeps its slot, so LoadResource still reaches it without another InitPool.
    /// </summary>
    public void ClearPoolCache(ImagePoolType type) => imageManagerList[(int)type]?.ClearCache();

    public void ClearPoolCache(ObjectPoolType type) => objectManagerList[(int)type]?.ClearCache();

    /// <summary>Thumbnails stay for the next screen; a statue from head to foot takes as much memory as ten of them.</summary>
    public void UnloadLargePictures()
    {
        // In pixels, 262144. Only more than that goes: 512 by 512 stays, 1024 by 512 (524288) is
        // unloaded. Resident pools are searched too, and a picture without a texture stays.
        const int Large = 512 * 512;
        foreach (var pool in imageManagerList)
            pool?.Unload(static picture => picture.Texture is { } texture && texture.Width * texture.Height > Large);
    }

    public bool IsExist(ImagePoolType type) => Pool(type) is { IsInit: true };

    public bool IsLoading(ImagePoolType type) => Pool(type) is { IsLoading: true };

    public bool IsLoading() =>
        Array.Exists(imageManagerList, static pool => pool is { IsLoading: true })
        || Array.Exists(objectManagerList, static pool => pool is { IsLoading: true });

    /// <summary>One more step now, for a screen in a hurry.</summary>
    public void ForceUpdate(ImagePoolType type) => Pool(type)?.Update();

    /// <summary>
    /// A type outside the array gives null, so IsExist and IsLoading answer false for it, where
    /// indexing the array would throw.
    /// </summary>
    ImagePoolManager<Sprite>? Pool(ImagePoolType type) => imageManagerList.ElementAtOrDefault((int)type);

    /// <summary>
    /// A foreach over an array reads each slot when its turn comes, so one replaced or emptied
    /// during the walk is met in its new state.
    /// </summary>
    void UpdatePools()
    {
        foreach (var pool in imageManagerList)
            pool?.Update();
        foreach (var pool in objectManagerList)
            pool?.Update();
        mindFramePoolManager.Update();
    }
}
