using GwSystem.GwIO;
using static GwSystem.GwIO.AssetVersionManager;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

/// <summary>What of the game's files a battle needs.</summary>
public abstract partial class BattleSceneBaseControllerData
{
    /// <summary>The map of an area by day or by night. An area whose map isn't there is fought before the display's own picture.</summary>
    public List<string> GetSceneNameList(int areaIdx)
    {
        string map = GetAreaInfo(areaIdx).mapId;
        string time = GetMapTimeType(areaIdx) is AreaMapTimeType.Night or AreaMapTimeType.RoomNight ? "yoru" : "hiru";
        var scenes = new List<string> { $"{map}_base", $"{map}_{time}", $"{map}_collider_dt" };
        if (VorlanQuestSceneManager.Instance.battleSettings.battleGuideUIName.Length > 0)
            scenes.Add("BattleTutorialUI");
        return scenes.FindAll(static scene => StateOf(ArchiveOf(scene)) != CHECK_STATUS.NOT_FIND_ERR);
    }

    /// <summary>Archives have small letters only.</summary>
    public static string ArchiveOf(string scene) => scene.ToLowerInvariant() + ".bytes";

    static CHECK_STATUS StateOf(string file) => AssetVersionManager.Instance.CheckNewVersion(file, out _);

    /// <summary>Some statues bring the night with them; not into closed rooms.</summary>
    public AreaMapTimeType GetMapTimeType(int areaIdx)
    {
        var area = GetAreaInfo(areaIdx);
        bool isRoom = area.dayNight is AreaMapTimeType.RoomDay or AreaMapTimeType.RoomNight;
        return !isRoom && AllStatues(areaIdx).Any(GameConst.IsNightSettingStatueInfo) ? AreaMapTimeType.Night : area.dayNight;
    }

    /// <summary>Everybody who fights in an area; the support only lends his ability.</summary>
    protected virtual IEnumerable<BaseStatueInfo?> AllStatues(int areaIdx) =>
        [.. Statues(teamInfo), .. GetAreaInfo(areaIdx).areaSettingList.Select(static enemy => enemy.enemyStatueInfo)];

    /// <summary>Of all whom they carry only the leader's assist comes himself.</summary>
    protected static IEnumerable<BaseStatueInfo?> Statues(Qov.TeamInfo? team) =>
    [
        .. GameConst.TeamMemberRoleList.Select(role => team?.GetStatueInfo(role)),
        team?.GetStatueSetting(TeamStatueRole.Leader)?.GetLeaderAssistStatue(),
    ];

    /// <summary>Fetches what the whole battle needs, so that no later area has to wait.</summary>
    public void DownloadResources()
    {
        var files = new List<string>();
        for (int area = 0; area < GetAreaNum(); area++)
        {
            files.AddRange(GetSceneNameList(area).Select(ArchiveOf));
            foreach (int statue in StatueFiles.Of(AllStatues(area)))
                files.AddRange(GetStatueAssetNameList(statue, LoadStatueResourceType.Battle, BattleType.DTBattle));
        }
        ResourceUtility.Instance.DownloadFile(files.FindAll(static file => StateOf(file) == CHECK_STATUS.NOT_LOCAL_DATA));
    }
}

public sealed partial class BattleScenePVPControllerData
{
    protected override IEnumerable<BaseStatueInfo?> AllStatues(int areaIdx) => [.. base.AllStatues(areaIdx), .. Statues(enemyTeamInfo)];
}
