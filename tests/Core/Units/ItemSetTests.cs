namespace Qov.Tests.Units;

public sealed class ItemSetTests
{
    /// <summary>One index leads through statues, minds and items; things for the clan's town have no place in it.</summary>
    [Theory]
    [InlineData(-1, "", 0, null)]
    [InlineData(0, "Nix", 1, "st_4000_01.bytes")]
    [InlineData(1, "A thought", 1, "mt_0007.bytes")]
    [InlineData(2, "Oil", 3, "it_0031.bytes")]
    [InlineData(3, "", 0, null)]
    public void ABundleIsReadByOneIndex(int index, string name, int count, string? picture)
    {
        var set = new ItemSetInfo
        {
            statueList = [new() { statueId = "4000_01", name = "Nix" }],
            mindList = [new() { mindId = "MIND_0007", name = "A thought" }],
            itemList = [new() { itemId = 31, name = "Oil", count = 3 }],
            clanObjectList = [new()],
        };
        Assert.Equal((name, count, picture), (set.GetItemNameTextLabel(index), set.GetItemCount(index), set.Picture(index)?.Asset));
    }
}
