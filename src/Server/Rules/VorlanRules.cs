using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Quests. A stage can be started and ended; nothing is won yet.</summary>
public static class VorlanRules
{
    public static VorlanSelectResponse get_vorlan_select(VorlanSelectRequest request, Call call) => new() { questList = [.. call.World.Quests], dungeonLockFlg = BoolType.True };

    public static VorlanListResponse vorlan_list(VorlanListRequest request, Call call) =>
        new() { chapterList = [.. call.World.Chapters.Where(chapter => chapter.category == request.category).Select(chapter => Chapter(chapter, call))], eventInfo = ShopRules.EventOf(request.category, call), raidInfo = new() };

    static ChapterInfo Chapter(ChapterInfo chapter, Call call)
    {
        var info = chapter.Copy<ChapterInfo>();
        info.startConditionFlg = true;
        info.stageList = [.. StagesOf(chapter.chapterId, call).Select(stage => new StageCurrentStateInfo { stageId = stage.stageId, playCount = Played(stage.stageId, call) })];
        return info;
    }

    static IEnumerable<Stage> StagesOf(string chapterId, Call call) => call.World.Stages.Where(stage => stage.chapterId == chapterId);

    static int Played(string stageId, Call call) => call.Player.CountOf($"stage {stageId}");

    public static StageListResponse stage_list(StageListRequest request, Call call) => new() { stageList = [.. StagesOf(request.chapterId, call).Select(stage => Info(stage, call))] };

    public static StageInfo Info(Stage stage, Call call)
    {
        var info = stage.Copy<StageInfo>();
        info.startConditionFlg = true;
        info.playCount = Played(stage.stageId, call);
        info.enemyList = stage.enemies.ConvertAll(id => Enemy(id, call));
        info.rewardItemSet = Rewards(stage.first, call);
        info.steadyItemSet = Rewards(stage.always, call);
        info.highScore = -1;
        return info;
    }

    static EnemyStatueInfo Enemy(string statueId, Call call) => call.World.StatueAt<EnemyStatueInfo>(statueId, 1);

    static List<RewardItemSet> Rewards(List<Reward> rewards, Call call) => rewards.ConvertAll(reward =>
        new RewardItemSet { dataType = reward.dataType, dataId = reward.dataId, name = call.NameOf(reward.dataType, reward.dataId), count = reward.count });

    public static VorlanUnlockResponse unlock(VorlanUnlockRequest request, Call call) => new();

    public static VorlanStartResponse vorlan_start(VorlanStartRequest request, Call call)
    {
        if (call.World.Stages.FirstOrDefault(stage => stage.stageId == request.stageId) is not { } stage)
            return new() { status = Status.E_VORLAL_NOT_FIND };
        var (player, seconds) = (call.Player, call.World.Config.apOneRecoveryTime);
        if (player.stamina.Now(Shapes.StaminaMax(player.rank), seconds, call.Now) < stage.useStamina)
            return new() { status = Status.E_STAMINA_LACK };
        player.stamina.Spend(stage.useStamina, seconds, call.Now);
        player.Count($"stage {stage.stageId}");
        return new()
        {
            userInfo = call.UserInfo(),
            areaList = [Area(stage, call)],
            supportUserInfo = call.World.Others.FirstOrDefault(other => other.id == request.supportId) is { } other ? call.UserInfoMini(other) : null,
            chapterInfo = Chapter(call.World.Chapters.First(chapter => chapter.chapterId == stage.chapterId), call),
            teamInfo = call.Team(player.teams.Find(team => team.teamNum == request.teamNo) ?? player.MainTeam),
            stageInfo = Info(stage, call),
            seed = player.CountOf($"stage {stage.stageId}"),
        };
    }

    public static AreaInfo Area(Stage stage, Call call) => new()
    {
        areaNum = 1,
        areaId = stage.mapId,
        mapId = stage.mapId,
        startWipe = InWipeType.Normal,
        endWipe = OutWipeType.Normal,
        clearWaveNum = -1,
        clearAreaType = DTBattleClearAreaType.KILL_ALL,
        waveList = stage.enemies.ConvertAll(id => new WaveInfo { areaId = stage.mapId, waveNum = 1, type = "NORMAL_SET", pivot = "EnemyStart", offset = 1, enemyStatueInfo = Enemy(id, call) }),
        areaSettingList = [.. stage.enemies.Select((id, i) => new DTBattleAreaSettingElement { seq = i + 1, AiId = "guard", enemyStatueInfo = Enemy(id, call) })],
    };

    public static VorlanContinueResponse vorlan_continue(VorlanContinueRequest request, Call call) => new() { userInfo = call.UserInfo(), continueCount = 1 };

    public static VorlanEndResponse vorlan_end(VorlanEndRequest request, Call call) => new()
    {
        clearRank = request.result == 0 ? VorlanClearRank.RankC : VorlanClearRank.Failed,
        userInfo = call.UserInfo(),
        rewardList = new(),
        dropList = new(),
        firstRewardList = new(),
        starRewardList = new(),
        teamInfo = call.Team(call.Player.MainTeam),
        eventResult = new(),
    };

    /// <summary>No battle outlives the program yet.</summary>
    public static VorlanResumptionResponse vorlan_resumption(VorlanResumptionRequest request, Call call) => new() { status = Status.E_VORLAL_NOT_START };

    public static VorlanDestructionResponse destruction(VorlanDestructionRequest request, Call call) => new();

    public static CheckTimedChapterResponse check_timed_chapter(CheckTimedChapterRequest request, Call call) => new();
}
