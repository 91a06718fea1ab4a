using System.Collections;
using GwSystem.GwIO;
using Qov;
using static Qov.ResourceConst;

namespace Viewer;

public enum MapTimeType { Day, Night }

/// <summary>What all scenes for developers stand on: maps and statues, without a server. The archives are open.</summary>
public static class DeveloperStage
{
    static readonly string[] common =
        [InMemoryMasterDataAssetBundleName, CommonAnimationBundleLabel, TimelineFrameEventBundleLabel, CommonActionSetBundleLabel,
        CommonActionSetForDTBattleBundleLabel, AiPackAssetBundleName, EffectResidentAssetBundleName, LanguageTextAssetBundleName];

    /// <summary>The game's sounds are being opened; nothing if there are none.</summary>
    public static Routine? Sounds { get; set; }

    public static void LoadMap(string map, MapTimeType time)
    {
        Scenes.LoadNow(map + "_base");
        Scenes.LoadNow(map + (time == MapTimeType.Night ? "_yoru" : "_hiru"));
    }

    /// <summary>What everybody who fights needs.</summary>
    public static IEnumerator LoadCommon()
    {
        foreach (string archive in common)
            yield return ResourceUtility.Instance.LoadAllAssets(archive, registAutoCleanAssets: false);
        yield return Sounds;
        MasterTables.Load();
        TextManager.Instance.SetupExternal();
    }

    public static IEnumerator LoadStatue(int statue) => StatueObjectManager.Instance.LoadStatue(statue, LoadStatueResourceType.Battle);

    public static void UnloadStatue(int statue) => StatueObjectManager.Instance.UnLoadStatue(statue, LoadStatueResourceType.Battle);

    /// <summary>The names of a statue's models, its first costume first.</summary>
    public static IEnumerable<string> ModelsOf(int statue) =>
        ResourceManager.Instance.GetAllAssetNameInBundle(GetStatueModelAssetBundleName(statue))
            .Where(static name => name.EndsWith(".fbx", StringComparison.Ordinal)).Select(Path.GetFileNameWithoutExtension)
            .OfType<string>().Order(StringComparer.Ordinal);
}
