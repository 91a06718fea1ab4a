using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Collecting
{
    /// <summary>From the books' room into the book of statues: sorted, narrowed down to nobody and back, and one of them looked at.</summary>
    [Play]
    public static void The_book_of_statues_is_read(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.AdventureBook);
        player.Tap("statues");
        player.WaitIdle();
        Assert.Equal("3", player.Read("encountNumText"));

        Choose(player, "sortTypeButton", "Name");
        Assert.Equal("Name", player.Read("sortTypeText"));
        Choose(player, "narrowDownButton", "Part 1");
        Assert.True(player.Sees("nothingFound"));
        player.Tap("showAllButton");
        player.WaitIdle();
        Assert.False(player.Sees("nothingFound"));

        player.Tap("UnitThumb[5]"); // descending by name: Brenzi
        player.WaitIdle();
        Assert.Equal("Brenzi", player.Read("nameGroup/nameText"));
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();

        player.Tap("statues"); // sorted as it was left
        player.WaitIdle();
        Assert.Equal("Name", player.Read("sortTypeText"));
    }

    static void Choose(Player player, string button, string answer)
    {
        player.Tap(button);
        player.WaitIdle();
        player.Tap($"'{answer}'");
        player.WaitIdle();
    }
}
