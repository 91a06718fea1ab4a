using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// The order in which a new player meets archives: the way home, then all screens, then rooms and figures as the chapters name them.
/// </summary>
sealed partial class FirstNeeded
{
    /// <summary>Who speaks in the first story.</summary>
    static readonly int[] speakers = [4000, 4020, 4010, 4080];

    static readonly IReadOnlyList<string> wayHome =
    [
        .. ((IEnumerable<string>)
        [
            .. TitleLoad.Archives, "common", .. ResourceConst.residentAssetBundleList, "tutorial_prologue", "ef_tak_00", "scene_script",
            "ui_script", "ui_script_cutin_00",
            .. speakers.SelectMany(static id => ResourceConst.GetStatueAssetNameList(id, ResourceConst.LoadStatueResourceType.Talk,
                BattleType.DTBattle)),
            .. speakers.Select(static id => $"{id}"),
            GameSoundUtil.BGM_AWB_CPK_LIST[0], "scene_mypage", "ui_mypage", "ui_mypage_bg_00", "daiza",
        ]).Select(ArchiveMap.FullName).Distinct(),
    ];

    readonly Dictionary<string, int> places = wayHome.Index().ToDictionary(static place => place.Item, static place => place.Index);

    /// <summary>Rooms and figures, by the first line that names them.</summary>
    readonly Dictionary<string, int> course = [];

    /// <param name="source">The content folder.</param>
    public FirstNeeded(string source)
    {
        foreach (string table in (string[])["areas.csv", "action_areas.csv"])
            if (Path.Combine(source, "server", table) is var file && File.Exists(file))
                foreach (var (number, line) in File.ReadLines(file).Where(static line => !line.StartsWith('#')).Index())
                    foreach (Match name in Named().Matches(line))
                        course[name.Value] = Math.Min(number, course.GetValueOrDefault(name.Value, int.MaxValue));
    }

    public bool IsOnWayHome(string archive) => places.ContainsKey(archive);

    public int PlaceOf(string archive)
    {
        if (places.TryGetValue(archive, out int place))
            return place;
        if (GameSoundUtil.BGM_AWB_CPK_FILE_LIST.Contains(archive))
            return places.Count + 1; // no screen waits for its music
        if (Named().Match(archive) is not { Success: true } name || name.Value == "clan")
            return places.Count; // what stands in the clan's town takes longest
        return places.Count + 1 + course.GetValueOrDefault(name.Value, course.Count + short.MaxValue);
    }

    /// <summary>"map_hall" in "map_hall_base.bytes", "4010" in "ui_statue_4010_whole.bytes".</summary>
    [GeneratedRegex(@"map[0-9]*_[a-z]+|clan|(?<![0-9])[1-9][0-9]{3}(?![0-9])")]
    private static partial Regex Named();
}
