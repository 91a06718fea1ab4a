using System.Globalization;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Battles against players. No event runs, so the homes show their closed state.</summary>
public static partial class PvpRules
{
    static PvpUserInfo Record(Call call) => new()
    {
        rankingPoint = -1,
        rank = -1,
        feverEndDate = ServerDate.Text(call.Now),
        nextEventPoint = -1,
        nextEventItem = new(),
    };

    public static PvpHomeInfoResponse home(PvpHomeInfoRequest request, Call call) => new()
    {
        endDate = ServerDate.Text(call.Now.Date),
        finishDate = ServerDate.Text(call.Now.Date),
        pvpTeamList = call.PvpTeams(),
        pvpUserInfo = Record(call),
        pollingTimes = 60,
        battleType = PvpBattleType.PvpAuto,
    };

    public static PvpHomeAcqusitionCheckResponse home_acqusition_check(PvpHomeAcqusitionCheckRequest request, Call call) => new();

    public static Pvp2GetConfigResponse get_pvp_config(Pvp2GetConfigRequest request, Call call) => new()
    {
        teamPowerBasePointList =
        [
            new() { Rank = "C", addPoint = 100 }, new() { Rank = "B", addPoint = 200 },
            new() { Rank = "A", addPoint = 300 }, new() { Rank = "S", addPoint = 400 },
        ],
        winningStreakPointRateList = [new() { winningStreakNum = 1, pointRate = 10000 }, new() { winningStreakNum = 5, pointRate = 12000 }],
    };

    public static PvpOpponentInfoResponse enemy_player_list(PvpOpponentInfoRequest request, Call call) => new()
    {
        pvpTeamList = [.. call.World.Others.Take(3).Select(other => new PvpOpponentTeamInfo
        {
            pvpTeamInfo = TeamOf(other, call),
            enemyName = other.username,
            enemyRank = other.userRank,
            winPoints = 100,
            enemyuId = int.Parse(other.id, CultureInfo.InvariantCulture),
        })],
        userInfo = call.UserInfo(),
    };

    static PvpTeamInfo TeamOf(OtherPlayer other, Call call) => new()
    {
        teamNum = 1,
        stageType = BattleType.DTBattle,
        hp = 100,
        teamOrder = new()
        {
            leaderStatue = new() { statueuId = 1, statueInfo = call.Statue(new OwnedStatue { uid = 1, statueId = other.statueId, level = other.level }) },
        },
    };

    public static PvpBattleStartResponse pvp_start(PvpBattleStartRequest request, Call call) => new() { status = Status.E_EVENT_NOT_OPEN };
    public static PvpBattleEndResponse pvp_end(PvpBattleEndRequest request, Call call) => new() { status = Status.E_EVENT_NOT_OPEN };

    public static PvpFeverModeStartResponse fever_mode(PvpFeverModeStartRequest request, Call call) =>
        new() { status = Status.E_PVP_FEVER_GAUGE_LACK };

    public static Pvp2RecoveryHpResponse recover_hp_pvp(Pvp2RecoveryHpRequest request, Call call) =>
        new() { userInfo = call.UserInfo(), itemList = call.Items() };
}
