/*
 * Describes a drawn prize and the show around its draw. Both GashaDataInfo and GashaEffectInfo
 * have one nullable field for each kind, so a reader looks for the one that is not null.
 */
namespace Qov;

/// <summary>A prize: the one record that fits its kind.</summary>
public partial class GashaDataInfo : Record
{
    public StatueInfo? statueInfo;
    public MindInfo? mindInfo;
    public ItemInfo? itemInfo;
}

/// <summary>How the draw of a prize is staged.</summary>
public partial class GashaEffectInfo : Record
{
    public StatueEffectInfo? statueEffectInfo;
    public MindEffectInfo? mindEffectInfo;
}

public partial class StatueEffectInfo : Record
{
    public GashaColorPattern sillPatern;
    public GashaStageTime bgNum;

    /// <summary>How many others appear first.</summary>
    public int charaAddNum;

    public GashaPromotionType promotionType;
}

public partial class MindEffectInfo : Record
{
    public GashaColorPattern paperPatern;
    public GashaCutInType cutInNum;
    public GashaDrawLetterType OnomatopoeiaNum;
    public GashaMindPromotionType promotionType;
}

/// <summary>
/// Starts at 1, so the 0 of an unfilled record has no name. The Fake values don't lie at one
/// distance from the real ones: FakeGold is Gold + 4, but FakeRainbow is Rainbow + 5, as Diamond
/// lies between.
/// </summary>
public enum GashaColorPattern { Normal = 1, Silver, Gold, Rainbow, FakeNormal, FakeSilver, FakeGold, Diamond, FakeRainbow }
public enum GashaStageTime { Hiru = 1, Yu, Yoru }
public enum GashaPromotionType { None, Quarsi, SlimeIdol }
public enum GashaCutInType { cutIn1 = 1, cutIn2, cutIn3 }
public enum GashaDrawLetterType { Onomatopoeia1 = 1, Onomatopoeia2, Onomatopoeia3 }
public enum GashaMindPromotionType { None, Lindovash }
