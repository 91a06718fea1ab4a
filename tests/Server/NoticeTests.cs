/*
 * Checks the marks of unread news by moving the clock past their arrival and reading one page at a
 * time. Marks turns the three flags of a reply into text, so a test compares them all at once.
 */
namespace Qov.Tests.Server;

public sealed class NoticeTests : IDisposable
{
    readonly TestServer server = new() { Now = new(2026, 12, 1) };

    public void Dispose() => server.Dispose();

    /// <summary>A page keeps its mark until the player has looked at that very page; whoever comes later finds none.</summary>
    [Fact]
    public void EachPageIsReadByItself()
    {
        var caller = new Caller(server).Begin();
        server.Now = new(2026, 12, 30);
        caller.Login();
        Assert.Equal("UpdateInfo OtherInfo", Marks(caller));
        caller.Ask(new ReadNotifyRequest { category = ForceNotifyType.UpdateInfo });
        Assert.Equal("OtherInfo", Marks(caller));
        // The mark on OtherInfo remains, but it doesn't force itself on the player.
        Assert.Equal(ForceNotifyType.None, caller.Ask(new CheckForcedNotifyRequest()).category);
        // This player begins after the news came, so nothing is new to him.
        Assert.Equal("", Marks(new Caller(server, "device-2").Begin()));
    }

    static string Marks(Caller caller)
    {
        var reply = caller.Ask(new NotifyListRequest());
        (BoolType IsNew, ForceNotifyType Page)[] pages =
        [
            (reply.updateNewFlg, ForceNotifyType.UpdateInfo), (reply.failureNewFlg, ForceNotifyType.FaultInfo),
            (reply.otherNewFlg, ForceNotifyType.OtherInfo),
        ];
        // The names come in the order of the array above, so the expected text must keep it too.
        return string.Join(' ', pages.Where(static page => page.IsNew == BoolType.True).Select(static page => page.Page));
    }
}
