using System.Security.Cryptography;

namespace Qov.Server;

/// <summary>How a draw is staged. The light in the stone promises what comes; sometimes it promises less at first.</summary>
public static class GashaStaging
{
    const int modest = 4; // one in so many

    public static GashaEffectInfo Choose(ServerDataType type, int rare)
    {
        bool promisesLess = rare > 3 && RandomNumberGenerator.GetInt32(modest) == 0;
        var color = (rare, promisesLess) switch
        {
            ( <= 3, _) => GashaColorPattern.Silver,
            (4, false) => GashaColorPattern.Gold,
            (4, true) => GashaColorPattern.FakeSilver,
            (5, false) => GashaColorPattern.Rainbow,
            (5, true) => GashaColorPattern.FakeGold,
            (_, false) => GashaColorPattern.Diamond,
            (_, true) => GashaColorPattern.FakeRainbow,
        };
        int level = Math.Clamp(rare - 2, 1, 3);
        return type == ServerDataType.Mind
            ? new() { mindEffectInfo = Mind(color, level, promisesLess) }
            : new() { statueEffectInfo = Statue(color, level, PromotionOf(rare, promisesLess)) };
    }

    static MindEffectInfo Mind(GashaColorPattern color, int level, bool promisesLess) => new()
    {
        paperPatern = color,
        cutInNum = (GashaCutInType)level,
        OnomatopoeiaNum = (GashaDrawLetterType)level,
        promotionType = promisesLess ? GashaMindPromotionType.Lindovash : GashaMindPromotionType.None,
    };

    static StatueEffectInfo Statue(GashaColorPattern color, int level, GashaPromotionType promotion) => new()
    {
        sillPatern = color,
        bgNum = color switch // the light outside promises as much as that in the stone
        {
            GashaColorPattern.Rainbow or GashaColorPattern.FakeRainbow => GashaStageTime.Yu,
            GashaColorPattern.Diamond => GashaStageTime.Hiru,
            _ => GashaStageTime.Yoru,
        },
        charaAddNum = level - 1,
        promotionType = promotion,
    };

    static GashaPromotionType PromotionOf(int rare, bool promisesLess)
    {
        if (!promisesLess)
            return GashaPromotionType.None;
        return rare > 5 ? GashaPromotionType.Quarsi : GashaPromotionType.SlimeIdol;
    }
}
