/*
 * Holds both teams of one match and the judges who end it, and brings them into the battle.
 * DownloadQuestResources fetches what they need, InitSetup loads the statues, creates the teams
 * and registers the judges, and LoadBattleSetup places everyone. Between rounds
 * DisposeBattleSetup, LoadBattleSetup and SetNextRound follow one another in that order. The
 * static members work on the teams that TeamManager holds, not on the TeamInfo kept here, so they
 * may meet null before InitSetup has created them.
 */
using System.Collections;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>A match of the action battle against another player's team: both teams, and who says that it is over.</summary>
public sealed class VSData(TeamInfo myTeamInfo, TeamInfo enemyTeamInfo)
{
    /// <summary>Until the server has said how long.</summary>
    const int DefaultLimitSec = 120;

    bool isInitLoad;

    public TeamInfo myTeamInfo { get; } = myTeamInfo;
    public TeamInfo enemyTeamInfo { get; } = enemyTeamInfo;
    public VSBattleJudgeManager VSBattleJudgeManager { get; } = new();

    public static TeamController? MyTeam => TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam);
    public static TeamController? EnemyTeam => TeamManager.Instance.GetTeam(TeamManager.TeamType.EnemyTeam);

    /// <summary>
    /// One entry for each role in the list, then the leader's assist statue. Entries can be null,
    /// and the callers hand them on so.
    /// </summary>
    static IEnumerable<BaseStatueInfo?> StatuesOf(TeamInfo team) =>
    [
        .. GameConst.TeamMemberRoleList.Select(team.GetStatueInfo),
        team.GetStatueSetting(TeamStatueRole.Leader)?.GetLeaderAssistStatue(),
    ];

    /// <summary>
    /// Gathered anew at each reading. Download and InitSetup both use it, so what is loaded is what
    /// was fetched.
    /// </summary>
    IEnumerable<int> Statues => BattleSceneUtil.GetUnitStatueList([.. StatuesOf(myTeamInfo), .. StatuesOf(enemyTeamInfo)]);

    /// <summary>Some bring the night with them.</summary>
    public AreaMapTimeType GetMapTimeType() => myTeamInfo.HasNightSettingStatue(checkAssist: true)
        || enemyTeamInfo.HasNightSettingStatue(checkAssist: true) ? AreaMapTimeType.Night : AreaMapTimeType.Day;

    public IEnumerable<string> GetUseSceneNameList()
    {
        yield return GameConst.PVP_MAP_NAME_PREFIX + "_base";
        // One night statue in either team, assists included, is enough for "_yoru"; otherwise it
        // is "_hiru".
        yield return GameConst.PVP_MAP_NAME_PREFIX + (GetMapTimeType() == AreaMapTimeType.Night ? "_yoru" : "_hiru");
        yield return GameConst.PVP_MAP_AREA_NAME;
    }

    public void DownloadQuestResources() => BattleSceneUtil.Download(GetUseSceneNameList(), Statues);

    public IEnumerator InitSetup()
    {
        if (isInitLoad)
            yield break;
        // Set before the first wait, so that a second run begun while the statues load ends at
        // once and creates no second pair of teams.
        isInitLoad = true;
        yield return BattleSceneUtil.LoadStatues(Statues);
        BattleSceneUtil.SetupKivakiGauge(StatuesOf(myTeamInfo));
        var mine = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam);
        var enemy = TeamManager.Instance.CreateTeam(TeamManager.TeamType.EnemyTeam);
        // Chosen once and given to both teams, so the enemy's minds change with AIArenaMode as
        // well.
        var minds = VSBattleManager.Instance.AIArenaMode ? BattleSceneUtil.AIIdSettingType.PVPAIAuto : BattleSceneUtil.AIIdSettingType.PVP;
        BattleSceneUtil.CreateTeam(myTeamInfo, null, mine, CharacterSide.Player, minds, null);
        BattleSceneUtil.CreateTeam(enemyTeamInfo, null, enemy, CharacterSide.Enemy, minds, null);
        enemy.ExecAllTeamMember(static rival =>
        {
            rival.Weather();
            rival.PairCharacter?.Weather();
        });
        BattleManager.Instance.SetMapInfo(GameConst.PVP_MAP_NAME_PREFIX, GetMapTimeType());
        VSBattleJudgeManager.AddJudgementData(new VSBattleTournamentJudgeData(mine, enemy));
        // A missing answer or mode info gives 0, and 0 or less falls back to the default: 90 stays
        // 90, 0 becomes 120.
        int limit = VSBattleManager.Instance.pvpBattleStartResponse?.battleModeInfo?.battleTimelimit ?? 0;
        VSBattleJudgeManager.AddJudgementData(new VSBattleTimeCheckJudgeData(limit > 0 ? limit : DefaultLimitSec));
    }

    public static void LoadBattleSetup()
    {
        BattleSceneUtil.SetTeamMemberStartPos(MyTeam, GameConst.MapPointPlayerStartParentObjectName, simple: false);
        BattleSceneUtil.SetTeamMemberStartPos(EnemyTeam, GameConst.MapPointEnemyStartParentObjectName, simple: false);
        ReadyFighters.Prepare([]);
    }

    public static void DisposeBattleSetup()
    {
        BattleSceneUtil.ResetBattleStatueActionOnLoad(MyTeam);
        BattleSceneUtil.ResetBattleStatueActionOnLoad(EnemyTeam);
    }

    /// <summary>Whoever has lost his man sends the next one.</summary>
    public static void SetNextRound()
    {
        foreach (var team in (ReadOnlySpan<TeamController?>)[MyTeam, EnemyTeam])
        {
            team?.ResetIntervalForAllTeamUnitInfo();
            // If the enemy's fighter alone has fallen, his team moves on to its next unit, while
            // the player's team keeps its current one and resets it. If both have fallen, both
            // move on.
            if (team is not null && VSBattleTournamentJudgeData.IsFallen(team))
                team.ChangeNextControlUnit();
            else
                team?.ResetCurrentControlUnit();
        }
    }
}
