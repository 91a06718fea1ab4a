using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// What a character's action sets and clips are called, and what is loaded of them. A character id is that of its model, such as
/// "4010_0_dafwin": the person's number comes first.
/// </summary>
public static class StatueActionResourceUtil
{
    const int PersonalIdLength = 4, ModelNameStart = 7, ActionSetMarkLength = 4, CommonClipMarkLength = 10;
    const string CommonPrefix = "common_";

    public static string GetPersonalIdFromCharacterId(string characterId) => PersonalIdOf(characterId).ToString();

    /// <summary>The same for those who only look for something by it.</summary>
    public static ReadOnlySpan<char> PersonalIdOf(ReadOnlySpan<char> characterId) =>
        characterId[..Math.Min(PersonalIdLength, characterId.Length)];

    public static string GetCharacterActionSetAssetBundleLabel(string characterId) =>
        $"{CharacterActionSetBundleLabelPrefix}{GetPersonalIdFromCharacterId(characterId)}.bytes";

    public static string GetCharacterActionSetAssetDirectoryPath(string characterId) => ActionSetDirectoryPath + characterId;

    public static string GetCharacterAnimationAssetBundleLabel(string characterId) =>
        $"animation_statue_battle_{GetPersonalIdFromCharacterId(characterId)}.bytes";

    public static string GetCharacterAnimationAssetDirectoryPath(string characterId) => AnimationDirectoryPath + characterId;

    /// <summary>Where the clips are that all characters of this build share.</summary>
    public static string GetCommonAnimationDirectoryPathFromCharacterId(string? characterId) => characterId switch
    {
        "4010_0_dafwin" => "human/small",
        "4000_1_tormd" or "4020_1_wulvane" => "wexel/medium",
        "4010_1_pirrusk1" => "",
        _ => "human/medium",
    };

    // Names in files: action sets "4010_0_dafwin_act_ATTACK" and "common_act_IDLE", clips "4010_0_dafwin_ATTACK" and "common_00_WAIT"

    /// <summary>The rest after the model's id.</summary>
    public static string? RemoveModelIdPrefix(string? name)
    {
        if (name is null)
            return null;
        return name.Length <= ModelNameStart ? "" : name[(name.IndexOf('_', ModelNameStart) + 1)..];
    }

    public static string GetActionSetNameFromActionSetAssetFileName(string? fileName)
    {
        string? name = IsCommon(fileName) ? fileName![CommonPrefix.Length..] : RemoveModelIdPrefix(fileName);
        return name?.Length >= ActionSetMarkLength ? name[ActionSetMarkLength..] : "";
    }

    public static string GetAnimationNameFromAnimationClipFileName(string? fileName) =>
        (IsCommon(fileName) && fileName!.Length >= CommonClipMarkLength ? fileName[CommonClipMarkLength..] : RemoveModelIdPrefix(fileName))
            ?? "";

    static bool IsCommon(string? fileName) => fileName?.StartsWith(CommonPrefix, StringComparison.Ordinal) == true;

    // What is loaded

    /// <summary>The character's own action sets by name; null for one that isn't loaded.</summary>
    /// <typeparam name="T">The state machines of the battle that asks.</typeparam>
    public static ListDictionary<string, T?> CreateActionSetTable<T>(string characterId) where T : class
    {
        var table = new ListDictionary<string, T?>();
        string archive = GetCharacterActionSetAssetBundleLabel(characterId), folder = GetCharacterActionSetAssetDirectoryPath(characterId);
        foreach (string asset in ResourceManager.Instance.GetAllAssetNameInBundle(archive))
            if (asset.Contains(folder, StringComparison.OrdinalIgnoreCase))
                table.Add(GetActionSetNameFromActionSetAssetFileName(Path.GetFileNameWithoutExtension(asset)).ToUpperInvariant(),
                    Find<T>(archive, asset));
        return table;
    }

    /// <summary>The character's own clips; null for one that isn't loaded.</summary>
    public static List<Clip?> CreateAnimationList(string characterId)
    {
        string archive = GetCharacterAnimationAssetBundleLabel(characterId);
        return [.. ResourceManager.Instance.GetAllAssetNameInBundle(archive)
            .Where(asset => asset.EndsWith(".anim", StringComparison.Ordinal)
                && asset.Contains(characterId, StringComparison.OrdinalIgnoreCase))
            .Select(asset => Find<Clip>(archive, asset))];
    }

    /// <typeparam name="T">The battles' kind of frame events.</typeparam>
    public static T? GetAnimationFrameEvents<T>(string characterId) where T : class =>
        Find<T>(StatueBattleFrameEventAssetBundleLabelPrefix + GetPersonalIdFromCharacterId(characterId),
            GetStatueBattleFrameEventAssetFilePath(characterId));

    /// <inheritdoc cref="GetAnimationFrameEvents"/>
    public static T? GetTimlineFrameEvents<T>() where T : class =>
        Find<T>(TimelineFrameEventBundleLabel, FrameEventDirectoryPath + "timeline/timeline.asset");

    static T? Find<T>(string archive, string asset) where T : class => ResourceManager.Instance.GetResources(archive, asset) as T;
}
