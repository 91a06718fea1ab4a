namespace Qov.Content;

/// <summary>What a new player meets first, in that order.</summary>
static class FirstNeeded
{
    /// <summary>Who speaks in the first story.</summary>
    static readonly int[] speakers = [4000, 4020, 4010, 4080];

    public static readonly IReadOnlyList<string> Archives =
    [
        .. ((IEnumerable<string>)
        [
            .. TitleLoad.Archives, "common", .. ResourceConst.residentAssetBundleList, "tutorial_prologue", "ef_tak_00", "scene_script",
            "ui_script", "ui_script_cutin_00",
            .. speakers.SelectMany(static id => ResourceConst.GetStatueAssetNameList(id, ResourceConst.LoadStatueResourceType.Talk,
                BattleType.DTBattle)),
            .. speakers.Select(static id => $"{id}"),
            "scene_mypage", "ui_mypage", "ui_mypage_bg_00", "daiza", "bgm_ver1", "bgm_ver2",
        ]).Select(ArchiveMap.FullName).Distinct(),
    ];
}
