/*
 * Pairs each dungeon request with its path and the type of its response; the types hold data and
 * no logic. A run goes from the dungeon list to one dungeon's stages by dungeonId, then to a deal
 * of cards for a floor, then to turning those cards over. Rewards can be looked up and collected
 * apart from that path.
 */
namespace Qov;

/// <summary>The card-select dungeons.</summary>
public partial class DungeonListRequest() : RequestParam<DungeonListResponse>("/dungeon/dungeon_list");

public partial class DungeonListResponse : ResponseParamBase { public List<DungeonInfo> dungeonList = []; }

/// <summary>The floors of a dungeon and its teams.</summary>
public partial class DungeonStageListRequest() : RequestParam<DungeonStageListResponse>("/dungeon/stage_list")
{
    public string dungeonId = "";
}

public partial class DungeonStageListResponse : ResponseParamBase
{
    public List<DungeonStageInfo> stageList = [];
    public int floorNum;
    public List<TeamInfo> teamInfoList = [];
}

/// <summary>Deal the cards for the next floor.</summary>
public partial class DungeonTarotSelectRequest() : RequestParam<DungeonTarotSelectResponse>("/dungeon/tarot_select")
{
    /// <summary>
    /// The deal names stage, dungeon, floor and team, whereas the flip declares no fields of its
    /// own and so depends on this deal coming first.
    /// </summary>
    public string stageId = "", dungeonId = "";
    public int floorNum, teamNo;
}

public partial class DungeonTarotSelectResponse : ResponseParamBase { public List<TarotInfo> selectTarotList = [], usedTarotList = []; }

/// <summary>Turn the dealt cards over.</summary>
public partial class DungeonTarotFlipRequest() : RequestParam<DungeonTarotFlipResponse>("/dungeon/tarot_flip");

public partial class DungeonTarotFlipResponse : ResponseParamBase { public List<TarotInfo> selectTarotList = []; }

/// <summary>The rewards of a dungeon.</summary>
public partial class DungeonRewardCheckRequest() : RequestParam<DungeonRewardCheckResponse>("/dungeon/reward_check")
{
    /// <summary>
    /// This lookup names its dungeon and gets rewards with their floors and texts; collecting names
    /// none and gets bare item sets.
    /// </summary>
    public string dungeonId = "";
}

public partial class DungeonRewardCheckResponse : ResponseParamBase { public List<DungeonRewardInfo> rewardItemList = []; }

/// <summary>Collect the dungeon's rewards.</summary>
public partial class DungeonEarnRewardRequest() : RequestParam<DungeonEarnRewardResponse>("/dungeon/earn_reward");

public partial class DungeonEarnRewardResponse : ResponseParamBase { public List<ItemSetInfo> rewardItemList = []; }
