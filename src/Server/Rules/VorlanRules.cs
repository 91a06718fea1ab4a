/*
 * Lists the quests, chapters and stages, and leads one battle at a time from start to end.
 * vorlan_start has the call begin a quest, which then stands in the player's running field;
 * continuing, ending, resuming and giving up all work on that field. The Call does the winning and
 * the climbing of towers, while this class checks the request and puts the reply together.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Quests: what is offered, and a stage from its start to its end.</summary>
public static class VorlanRules
{
    public static VorlanSelectResponse get_vorlan_select(VorlanSelectRequest request, Call call) => new()
    {
        questList = call.Quests(),
        eventCampaignList = call.World.Campaigns,
        dungeonLockFlg = call.IsTowerOpen ? BoolType.False : BoolType.True,
    };

    public static VorlanListResponse vorlan_list(VorlanListRequest request, Call call) => new()
    {
        chapterList = [.. call.Chapters(request.category)],
        eventInfo = ShopRules.EventOf(request.category, call),
        raidInfo = new(),
    };

    public static StageListResponse stage_list(StageListRequest request, Call call) =>
        new() { stageList = [.. call.Stages(request.chapterId)] };

    /// <summary>Takes the items that a chapter or a stage asks for.</summary>
    public static VorlanUnlockResponse unlock(VorlanUnlockRequest request, Call call)
    {
        var stage = call.World.Stages.FirstOrDefault(stage => stage.stageId == request.stageId);
        var chapter = call.World.Chapters.FirstOrDefault(chapter => chapter.chapterId == request.chapterId);
        // The stage is looked at before the chapter. If neither id is known there is no price, and
        // the request is refused.
        var price = stage?.startConditionItemList ?? chapter?.startConditionItemList;
        string id = stage?.stageId ?? request.chapterId;
        if (price is null)
            return new() { status = Status.E_VORLAL_NOT_FIND };
        // What is open already is answered as a success, so asking twice doesn't cost twice.
        if (call.IsUnlocked(id, price))
            return new();
        // Paying goes item by item and stops at the first one lacking. The id is noted only after
        // all are paid.
        if (!price.TrueForAll(item => call.Player.Pay(PayType.Item, item.itemId, item.count)))
            return new() { status = Status.E_ITEM_LACK };
        call.Player.unlocked.Add(id);
        return new();
    }

    public static VorlanStartResponse vorlan_start(VorlanStartRequest request, Call call)
    {
        if (call.Begin(request) is var no and not Status.E_OK)
            return new() { status = no };
        var reply = call.Session<VorlanStartResponse>();
        // Begin has answered E_OK, so a quest is running. vorlan_resumption sends this same seed
        // again.
        reply.seed = call.Player.running!.seed;
        reply.floorNum = -1;
        return reply;
    }

    public static VorlanContinueResponse vorlan_continue(VorlanContinueRequest request, Call call)
    {
        if (call.Continue() is var no and not Status.E_OK)
            return new() { status = no };
        return new() { userInfo = call.UserInfo(), continueCount = call.Player.running!.continues };
    }

    public static VorlanEndResponse vorlan_end(VorlanEndRequest request, Call call)
    {
        // The end must name the stage that is running. After a loss the field is empty, so a
        // second report of it is refused.
        if (call.Player.running is not { } running || running.stageId != request.stageId)
            return new() { status = Status.E_VORLAL_NOT_START };
        var reply = request.result == 0 ? call.Win(request) : Lose(running, call);
        // Lose has emptied the player's field by now, so Climb gets the quest from the local
        // variable. A result of 0 is a win, any other a loss.
        call.Climb(running, isWon: request.result == 0, reply);
        return reply;
    }

    /// <summary>
    /// The lists are empty and not null. The team is read from the quest passed in, as the player
    /// no longer holds it.
    /// </summary>
    static VorlanEndResponse Lose(RunningQuest running, Call call)
    {
        call.Player.running = null;
        return new()
        {
            clearRank = VorlanClearRank.Failed,
            userInfo = call.UserInfo(),
            rewardList = new(),
            dropList = new(),
            firstRewardList = new(),
            starRewardList = new(),
            teamInfo = call.TeamOf(running),
            eventResult = new(),
        };
    }

    /// <summary>A battle that outlived the program.</summary>
    public static VorlanResumptionResponse vorlan_resumption(VorlanResumptionRequest request, Call call)
    {
        // Without a running quest the call may still have a table to return to; only if that is
        // null too is the request refused.
        if (call.Player.running is not { } running)
            return call.Table() ?? new() { status = Status.E_VORLAL_NOT_START };
        var reply = call.Session<VorlanResumptionResponse>();
        reply.returnDestination = VorlanReturnDestination.Battle;
        reply.seed = running.seed;
        reply.floorNum = -1;
        if (running.card is { } card)
            call.Tell(reply, [card]);
        return reply;
    }

    public static VorlanDestructionResponse destruction(VorlanDestructionRequest request, Call call)
    {
        // Giving up a running battle counts as a lost climb. Between battles there is nothing to
        // lose, and the climb is only marked as left. Neither case is refused.
        if (call.Player.running is { } running)
            call.Climb(running, isWon: false);
        else if (call.Player.climb is { } climb)
            climb.isLeft = true;
        call.Player.running = null;
        return new();
    }

    public static CheckTimedChapterResponse check_timed_chapter(CheckTimedChapterRequest request, Call call) => new();
}
