/*
 * Carries a chapter and the player's progress through its stages as plain data. Only the two quest
 * properties compute anything, by passing the category number to the range checks of
 * VorlanCategory.
 */
namespace Qov;

public partial class ChapterInfo : Record
{
    [Names("chapter")] public string chapterId = "";
    [Names("text")] public string name = "";

    /// <summary>A VorlanCategoryType.</summary>
    public int category;

    [Names("text")] public string summary = "";
    public int chapterNum;

    /// <summary>Clearing the last stage clears the chapter.</summary>
    public string startStageId = "", lastStageId = "";

    public int chapterMapType, selectMapType, locationId;
    public string startTalkId = "", start = "", end = "";
    public BattleType stageType;
    public List<StartConditionItemInfo> startConditionItemList = [];
    public bool startConditionFlg;
    public string startConditionText = "";
    public List<StageCurrentStateInfo> stageList = [];

    /// <summary>
    /// Story is 1 to 5 and event 13 to 1000, so a daily chapter (6 to 12) or an extra one (1001 to
    /// 1035) answers false to both.
    /// </summary>
    public bool IsStoryQuest => VorlanCategory.IsStory(category);
    public bool IsEventQuest => VorlanCategory.IsEvent(category);
}

/// <summary>How far the player is with a stage.</summary>
public partial class StageCurrentStateInfo : Record
{
    public string stageId = "";
    public int clearFlg, specialRewardFlg, playCount, isRaid;
}
