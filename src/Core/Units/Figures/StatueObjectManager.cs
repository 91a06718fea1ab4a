using System.Collections;
using GwSystem.GwIO;
using GwSystem.GwObject;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>Loads what statues need, each for the purposes that somebody asked for, and puts their figures into scenes.</summary>
public class StatueObjectManager : BaseSingleton<StatueObjectManager>
{
    readonly HandleManager handles = new();
    readonly StatueLoads loads = new(BattleType.Battle);
    readonly List<StatueObject> objects = [];

    public IEnumerator LoadStatue(int personalSituationId, LoadStatueResourceType type, bool unbindAssetBundle = true) =>
        loads.Load(personalSituationId, type, unbindAssetBundle);

    public void UnLoadStatue(int personalSituationId, LoadStatueResourceType type) => loads.UnLoad(personalSituationId, type);

    /// <summary>Puts a copy of a model into the scene. Null if it isn't loaded.</summary>
    /// <param name="modelPath">Where it lies in the archive.</param>
    public StatueObject? CreateObjectInstance(string archive, string modelPath, LoadStatueResourceType type, StatueCueSheetKey voiceKey,
        SceneObject? parent = null)
    {
        if (ResourceManager.Instance.GetResources(archive, modelPath) is not SceneObject template)
            return null;
        var item = new SceneObject(template.Name, parent).Add<StatueObject>();
        item.Handle = handles.CreateHandle();
        item.Setup(template.Copy(item.Object), type, voiceKey);
        objects.Add(item);
        return item;
    }

    /// <summary>The same for an owned statue or one of the catalogue, as soon as it is loaded.</summary>
    public StatueObject? CreateObjectInstance(BaseStatueInfo statue, LoadStatueResourceType type, SceneObject? parent = null) =>
        statue.modelDataList is [var model, ..]
            ? CreateObjectInstance(GetStatueModelAssetBundleName(statue.personalSituationId), $"{CharacterModelResourcePath}{model}.fbx",
                type, new(statue.personalSituationId, SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P), parent)
            : null;

    /// <summary>What a statue stands on, by the part of the story in which it appears and its rarity. Null until it is loaded.</summary>
    public StatueObject? CreatePedestal(BaseStatueInfo statue, SceneObject? parent = null) =>
        CreateObjectInstance(PedestalAssetBundleName, GetPedestalAssetPathName(statue.appearedPart, (StatueRare)statue.rare),
            LoadStatueResourceType.MyPage, default, parent);

    public IEnumerator LoadPedestal(BaseStatueInfo statue)
    {
        yield return ResourceUtility.Instance.LoadAsset([PedestalAssetBundleName],
            GetPedestalAssetPathName(statue.appearedPart, (StatueRare)statue.rare));
    }

    /// <summary>False for the handle of somebody else's object.</summary>
    public bool DisposeObjectInstance(ObjectHandle handle)
    {
        if (objects.Find(item => item.Handle == handle) is not { } found)
            return false;
        objects.Remove(found);
        if (found.Exists())
            found.Object.Destroy();
        return true;
    }

    /// <summary>Removes every figure and everything that was loaded for them.</summary>
    public void AllClean()
    {
        foreach (var item in objects)
            if (item.Exists())
                item.Object.Destroy();
        objects.Clear();
        loads.Clean();
    }
}
