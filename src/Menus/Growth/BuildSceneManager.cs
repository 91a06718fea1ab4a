using System.Globalization;

namespace Qov;

/// <summary>Growth, across its screens: who grows, on what, and what came of it.</summary>
public partial class BuildSceneManager : HostedSingleton<BuildSceneManager>
{
    public enum BuildType { Statue, Mind }

    public BuildType buildType { get; set; }

    /// <summary>Who grows; after a growth as the server has sent it.</summary>
    public StatueInfo? targetStatueInfo { get; set; }
    public MindInfo? TargetMindInfo { get; set; }

    /// <summary>The same before the last growth.</summary>
    public StatueInfo? beforeStatueInfo { get; set; }
    public MindInfo? beforeMindInfo { get; set; }

    /// <summary>How well the last one went.</summary>
    public BuildRank successRank { get; set; }

    public static FormationDataBase DataBase => FormationSceneManager.Instance.DataBase;

    /// <summary>What the player has in his purse.</summary>
    public static long Gold => RequestResponseManager.Instance.responseCacheManager.userInfo?.vm ?? 0;

    public bool IsStatue => buildType == BuildType.Statue;

    public Grower Grower
    {
        get
        {
            if (IsStatue)
                return targetStatueInfo is { } statue ? Grower.Of(statue) : default;
            return TargetMindInfo is { } mind ? Grower.Of(mind) : default;
        }
    }

    /// <summary>It can learn nothing more.</summary>
    public bool IsFullyGrown => IsStatue
        ? targetStatueInfo?.level >= targetStatueInfo?.maxLevel : TargetMindInfo?.level >= TargetMindInfo?.maxLevel;

    /// <summary>How much more experience has a use.</summary>
    int RoomForExp
    {
        get
        {
            if (IsStatue)
                return targetStatueInfo is { } statue ? statue.GetLevelTableData(statue.maxLevel).exp - statue.exp : 0;
            return TargetMindInfo is { } mind ? mind.GetLevelTableData(mind.maxLevel).exp - mind.exp : 0;
        }
    }

    /// <summary>Its level, its highest one, and where so much experience would bring it.</summary>
    public (int Level, int MaxLevel, ExpPartUI.Way Way) Preview(int addedExp)
    {
        if (IsStatue)
            return targetStatueInfo is { } statue ? (statue.level, statue.maxLevel, ExpPartUI.GetWay(statue, addedExp)) : default;
        return TargetMindInfo is { } mind ? (mind.level, mind.maxLevel, ExpPartUI.GetWay(mind, addedExp)) : default;
    }

    public override void Init()
    {
        base.Init();
        Clear();
    }

    /// <summary>Nobody grows any more.</summary>
    public void Clear()
    {
        targetStatueInfo = beforeStatueInfo = null;
        TargetMindInfo = beforeMindInfo = null;
        BeginAnew();
        expItemList = [];
    }

    /// <summary>How much higher the new value is; empty if it isn't.</summary>
    public static string GetSabunString(long after, long before) =>
        after > before ? string.Create(CultureInfo.InvariantCulture, $"+{after - before}") : "";
}
