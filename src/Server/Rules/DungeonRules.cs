/*
 * Passes the tower requests on to the climb logic of the call and turns its outcome into replies.
 * Selecting and flipping cards both go through a deal and then read the cards from the player's
 * climb. Earning the reward leaves the tower and hands its prizes to the player, while the reward
 * check only lists what a dungeon's floors hold and changes nothing.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The towers, in which a card is drawn before each battle.</summary>
public static class DungeonRules
{
    public static DungeonListResponse dungeon_list(DungeonListRequest request, Call call) => new() { dungeonList = call.Towers() };

    public static DungeonStageListResponse stage_list(DungeonStageListRequest request, Call call) => call.Floor(request.dungeonId);

    public static DungeonTarotSelectResponse tarot_select(DungeonTarotSelectRequest request, Call call)
    {
        if (call.Deal(request) is var no and not Status.E_OK)
            return new() { status = no };
        // Relies on the deal having ended in E_OK; a refused one has returned above.
        var climb = call.Player.climb!;
        return new() { selectTarotList = call.Show(climb.dealt), usedTarotList = call.Show(climb.used) };
    }

    public static DungeonTarotFlipResponse tarot_flip(DungeonTarotFlipRequest request, Call call)
    {
        if (call.DealAgain() is var no and not Status.E_OK)
            return new() { status = no };
        return new() { selectTarotList = call.Show(call.Player.climb!.dealt) };
    }

    /// <summary>
    /// Each prize needs at least one reward, because the first one names it, and a matching row in
    /// Floors, because First throws without one.
    /// </summary>
    public static DungeonRewardCheckResponse reward_check(DungeonRewardCheckRequest request, Call call) => new()
    {
        rewardItemList = [.. call.World.FloorPrizes.Where(prize => prize.dungeonId == request.dungeonId)
            .Select(prize => new DungeonRewardInfo
        {
            rewardItemSet = call.ItemSet(prize.gives),
            floorNum = prize.floor,
            reward_title = call.NameOf(prize.gives[0].dataType, prize.gives[0].dataId),
            reward_text = call.World.Floors.First(way => way.dungeonId == prize.dungeonId && way.floor == prize.floor).stageId,
        })],
    };

    public static DungeonEarnRewardResponse earn_reward(DungeonEarnRewardRequest request, Call call)
    {
        // Leaving yields the prizes, so it comes before the giving. The player gets each reward
        // singly; the reply keeps one item set per prize.
        var prizes = call.LeaveTower();
        foreach (var reward in prizes.SelectMany(static prize => prize.gives))
            call.Player.Give(reward);
        return new() { rewardItemList = prizes.ConvertAll(prize => call.ItemSet(prize.gives)) };
    }
}
