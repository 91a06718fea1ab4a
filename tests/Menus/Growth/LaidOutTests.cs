using Qov.Tests.Screens;
using static Qov.BuildSceneManager;

namespace Qov.Tests.Growth;

/// <summary>How many things can be laid out for somebody who grows.</summary>
public sealed class LaidOutTests : ScreenTest
{
    const int Chisel = 1, Awakener = 2, Other = 3;

    /// <summary>
    /// A chisel gives 100 and costs 50, an awakener costs 100. The last level begins at 520. What is chosen already is "thing:count".
    /// </summary>
    [Theory]
    [InlineData(0, 1000, "", Chisel, 6, CantSelectItemReason.None)] // the sixth goes beyond the last level
    [InlineData(0, 1000, "", Chisel, 7, CantSelectItemReason.LevelMax)] // none after it
    [InlineData(519, 1000, "", Chisel, 1, CantSelectItemReason.None)]
    [InlineData(519, 1000, "1:1", Chisel, 2, CantSelectItemReason.LevelMax)]
    [InlineData(0, 100, "", Chisel, 2, CantSelectItemReason.None)]
    [InlineData(0, 100, "", Chisel, 3, CantSelectItemReason.NotEnoughGold)]
    [InlineData(0, 100, "1:1", Other, 2, CantSelectItemReason.NotEnoughGold)] // all that is chosen is paid together
    [InlineData(0, 100, "1:4", Chisel, 3, CantSelectItemReason.None)] // what is laid out can always be taken back
    [InlineData(520, 1000, "", Chisel, 1, CantSelectItemReason.LevelMax)]
    [InlineData(520, 1000, "", Awakener, 3, CantSelectItemReason.None)] // wakes even one who can learn nothing more
    [InlineData(0, 1000, "1:1", Awakener, 1, CantSelectItemReason.NotUseMind)]
    public void GoldAndLevelsSetTheLimit(int exp, long gold, string chosen, int item, int count, CantSelectItemReason expected)
    {
        var manager = Workshop(exp, gold, chosen);
        Assert.Equal(expected == CantSelectItemReason.None, manager.CanSelectItem(item, count, out var reason));
        Assert.Equal(expected, reason);
    }

    /// <summary>With gold for two, plus takes a third: then one sees what is missing. It takes no fourth, and nothing else.</summary>
    [Theory]
    [InlineData("1:1", Chisel, true)]
    [InlineData("1:2", Chisel, true)]
    [InlineData("1:3", Chisel, false)]
    [InlineData("1:2", Other, false)]
    [InlineData("1:3", Other, false)]
    public void OneMayBeTooDear(string chosen, int item, bool expected) =>
        Assert.Equal(expected, Workshop(0, 100, chosen).CanAddItem(item, out _));

    /// <summary>Minds or things, never both; and no mind that a team has taken meanwhile, or that was protected or is gone.</summary>
    [Fact]
    public void OnlyWhatIsSeenIsUsedUp()
    {
        var manager = Workshop(0, 1000, "1:2");
        FormationSceneManager.Instance.DataBase.SetMindList(
            [new() { minduId = 4 }, new() { minduId = 5 }, new() { minduId = 6 }]);
        foreach (int mind in (int[])[4, 5, 6, 7])
            manager.UpdateMaterialMind(new() { minduId = mind });
        Assert.Equal((BuildMaterialMode.Mind, 0), (manager.buildMaterialMode, manager.GetUseItemCount(Chisel)));

        FormationSceneManager.Instance.DataBase.SetMindList(
            [new() { minduId = 4 }, new() { minduId = 5, useFlg = 1 }, new() { minduId = 6, protectedFlg = 1 }]);
        manager.KeepWhatIsThere();
        Assert.Equal([4], manager.mindSelectedUIDList);
        manager.SetUseItem(Chisel, 1);
        Assert.Empty(manager.mindSelectedUIDList);
    }

    /// <summary>A mind has grown on another. "Once more" is only offered when the bench has something for it.</summary>
    [Theory]
    [InlineData(true, 100, 0, false)] // the one that grows is no food for itself
    [InlineData(false, 100, 0, true)]
    [InlineData(false, 100, 1, false)] // somebody carries the other one
    [InlineData(false, 0, 0, false)] // or it is too dear
    public void OnceMoreNeedsAnotherMind(bool isAlone, long gold, int useFlg, bool expected)
    {
        var manager = Workshop(0, gold, "");
        manager.buildType = BuildType.Mind;
        manager.TargetMindInfo = new() { minduId = 4, level = 1, maxLevel = 5 };
        manager.UpdateMaterialMind(new() { minduId = 6 }); // the last one, which is gone
        manager.Remember();
        List<MindInfo> others = isAlone ? [] : [new() { minduId = 5, useFlg = useFlg }];
        FormationSceneManager.Instance.DataBase.SetMindList([manager.TargetMindInfo, .. others]);
        Assert.Equal(expected, manager.CanGoOn);
    }

    static BuildSceneManager Workshop(int exp, long gold, string chosen)
    {
        LevelTableData.Use(new() { firstExp = 100, moreExp = 20, paramList = [new() { statueId = "4000_01", maxLevel = 5 }] });
        RequestResponseManager.Instance.responseCacheManager.userInfo = new() { vm = gold };
        var manager = BuildSceneManager.Instance;
        manager.Clear();
        manager.buildType = BuildType.Statue;
        manager.targetStatueInfo = new() { statueId = "4000_01", rare = 3, exp = exp, level = exp < 520 ? 1 : 5, maxLevel = 5 };
        manager.expItemList =
        [
            new() { itemId = Chisel, exp = 100, useGold = 50, count = 9 },
            new() { itemId = Awakener, stack = 3, useGold = 100, count = 9 },
            new() { itemId = Other, exp = 10, useGold = 50, count = 9 },
        ];
        if (chosen.Split(':') is [var thing, var count])
            manager.SetUseItem(int.Parse(thing), int.Parse(count));
        return manager;
    }
}
