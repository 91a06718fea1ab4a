/*
 * Checks three rules of the clan's windows: placing things in the hall, the most that can be
 * donated, and the level that points give. Each test gives its figures directly or through a
 * static table and needs neither connection nor login.
 */
using Qov.Socket;
using static Qov.ClanObjectSlots;

namespace Qov.Tests.Clans;

/// <summary>Rules of the clan's windows that need no server.</summary>
public class HallTests : EngineTest
{
    /// <summary>
    /// These numbers are also the ones written in the cases below: 1 and 2 are small, 3 and 4
    /// large.
    /// </summary>
    const int Cat = 1, Lantern = 2, Fountain = 3, Pavilion = 4;

    public HallTests()
    {
        ClanObjectTable.Use(new()
        {
            paramList =
            [
                new() { clanObjectId = Cat, clanObjectSize = SizeSmall },
                new() { clanObjectId = Lantern, clanObjectSize = SizeSmall },
                new() { clanObjectId = Fountain, clanObjectSize = SizeLarge },
                new() { clanObjectId = Pavilion, clanObjectSize = SizeLarge },
            ],
        });
    }

    /// <summary>What stands on the places 0, 1, 4 and 5, and what is touched: places as "@4", things by their numbers.</summary>
    [Theory]
    [InlineData("1 2 3 -", "@0 @1", "2 1 3 -")]
    [InlineData("1 - 3 -", "@0 @5", "- - 3 1")]
    [InlineData("1 - 3 -", "@0 @4", "1 - 3 -")] // the fountain doesn't fit where the cat is
    [InlineData("1 - 3 -", "@4 @1", "1 - 3 -")]
    [InlineData("1 - 3 -", "4 @5", "1 - 3 4")]
    [InlineData("1 - 3 -", "4 @1", "1 - 3 -")]
    [InlineData("1 - 3 -", "4 4 @5 @0", "- - 3 1")] // taken back: then it is a swap
    [InlineData("1 - 3 -", "1 @1", "- 1 3 -")] // a thing stands there once
    [InlineData("1 - 3 -", "@4 1", "- - 1 -")] // and what was there has no room where it came from
    [InlineData("1 - 3 4", "@5 3", "1 - 4 3")]
    [InlineData("1 - 3 -", "@4 out", "1 - - -")]
    public void ThingsGoWhereTheyFit(string before, string touches, string after)
    {
        // The four positions of a case stand for these places. Large things fit only 4 and 5,
        // small ones fit all four.
        int[] places = [0, 1, 4, 5];
        // "1 - 3 -" becomes thing 1 on place 0 and thing 3 on place 4. Dashes are left out, but
        // only after the index is taken, so the later things keep their places.
        var slots = new ClanObjectSlots(before.Split(' ').Index().Where(static item => item.Item != "-")
            .Select(item => new ClanObjectSetInfo(int.Parse(item.Item), places[item.Index])));
        foreach (string touch in touches.Split(' '))
            if (touch == "out")
                slots.Remove();
            else if (touch[0] == '@')
                slots.TouchSlot(int.Parse(touch[1..]));
            else
                slots.TouchObject(int.Parse(touch));
        // A place with nothing on it holds 0, which is written as a dash again.
        Assert.Equal(after, string.Join(' ', places.Select(place => slots.Objects[place] is > 0 and var item ? $"{item}" : "-")));
    }

    /// <summary>
    /// The need is rounded up to whole items: 100 missing at 30 each takes 4. What the player owns
    /// limits it further, as 400 at 30 would take 14 but only 10 are there. In the first row 500 is
    /// less than both the need and the stock, so one donation has a limit of its own.
    /// </summary>
    [Theory]
    [InlineData(1000, 800, 1, 500)]
    [InlineData(100, 10, 30, 4)]
    [InlineData(300, 10, 30, 10)]
    [InlineData(400, 10, 30, 10)]
    [InlineData(0, 10, 30, 0)]
    public void NobodyGivesMoreThanTheClanCanUse(int missing, int owned, int each, int most) =>
        Assert.Equal(most, ClanDonationUIController.GetDonationItemMaxAmount(missing, owned, each));

    /// <summary>
    /// The exp of a level is the total at which it begins: 450 points are 150 into level 3, which
    /// begins at 300. Points beyond the last level keep counting inside it.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(99, 1, 99)]
    [InlineData(100, 2, 0)]
    [InlineData(450, 3, 150)]
    [InlineData(9999, 3, 9699)]
    public void PointsMakeLevels(int points, int level, int inLevel)
    {
        // The highest level comes from the cached clan, the thresholds from the table, so both
        // have to be set before asking.
        ClanManager.CreateInstance().ClanInfoCache = new() { clanLevelMax = 3 };
        ClanTable.Use(new() { paramList = [new() { level = 1 }, new() { level = 2, exp = 100 }, new() { level = 3, exp = 300 }] });
        Assert.Equal((level, inLevel), (ClanCommonUtility.GetPointToLevel(points, out int rest), rest));
    }
}
