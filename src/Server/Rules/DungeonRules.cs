namespace Qov.Server;

/// <summary>One tower to look at.</summary>
public static class DungeonRules
{
    const string tower = "DUNGEON_001";

    static List<TarotInfo> Cards() => [.. Enumerable.Range(0, 3).Select(static number => new TarotInfo
    {
        tarotId = $"TAROT_{number:000}",
        name = $"TAROT_{number:000}_NAME",
        description = $"TAROT_{number:000}_DETAIL",
        imgNo = number,
        position = (TarotPosition)(number % 2),
    })];

    public static DungeonListResponse dungeon_list(DungeonListRequest request, Call call) => new()
    {
        dungeonList = [new()
        {
            dungeonId = tower,
            name = $"{tower}_NAME",
            summary = $"{tower}_DETAIL",
            floorMax = 5,
            floorNum = -1,
            stageType = BattleType.DTBattle,
        }],
    };

    public static DungeonStageListResponse stage_list(DungeonStageListRequest request, Call call) => new()
    {
        stageList = [.. call.World.Stages.Take(1).Select(stage => new DungeonStageInfo { stageInfo = call.Stage(stage) })],
        floorNum = 1,
        teamInfoList = call.Teams(),
    };

    public static DungeonTarotSelectResponse tarot_select(DungeonTarotSelectRequest request, Call call) =>
        new() { selectTarotList = Cards() };

    public static DungeonTarotFlipResponse tarot_flip(DungeonTarotFlipRequest request, Call call) => new() { selectTarotList = Cards() };

    public static DungeonRewardCheckResponse reward_check(DungeonRewardCheckRequest request, Call call) => new()
    {
        rewardItemList = [new()
        {
            rewardItemSet = call.ItemSet([Reward.Parse("Stone:10:5")]),
            floorNum = 5,
            reward_title = $"{tower}_REWARD",
            reward_text = $"{tower}_REWARD_DETAIL",
        }],
    };

    public static DungeonEarnRewardResponse earn_reward(DungeonEarnRewardRequest request, Call call) => new();
}
