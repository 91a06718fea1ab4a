namespace Qov;

/// <summary>A tower of floors in which cards are drawn before each battle.</summary>
public partial class DungeonInfo : Record
{
    [Names("tower")] public string dungeonId = "";
    [Names("text")] public string name = "", summary = "";

    /// <summary>The floor where the player stands: negative without a run, above floorMax once cleared.</summary>
    public int floorMax, floorNum;

    public int floorClearNum, difficulty, imgNo;
    public BattleType stageType;
}

public partial class DungeonStageInfo : Record
{
    public StageInfo? stageInfo;
    public int mapGimmickFlg;
}

public partial class DungeonRewardInfo : Record
{
    public ItemSetInfo? rewardItemSet;
    public int floorNum;
    public string reward_title = "", reward_text = "";
}

/// <summary>A card of the dungeon; reversed it does something else.</summary>
public partial class TarotInfo : Record
{
    public string tarotId = "", name = "", description = "";
    public AbilityInfo? abilityInfo;
    public TarotPosition position;
    public int imgNo;
}

public partial class TarotInfoRequest : Record
{
    public string tarotId = "";
    public TarotPosition tarotPosition;
}

public enum TarotPosition { Normal, Reverce }
