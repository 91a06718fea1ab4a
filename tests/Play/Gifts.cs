namespace Qov.Tests.Play;

public static class Gifts
{
    /// <summary>What is taken from the gift box stands in the header, and is gone from the box after a restart too.</summary>
    [Play]
    public static void A_gift_is_taken_once(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        int stones = Stones;
        session.Player.Tap("gifts");
        session.Player.WaitIdle();
        session.Player.Tap("allReceiveButton");
        session.Player.WaitFor("takeButton");
        session.Player.Back(); // closes what was brought, not the box
        session.Player.WaitIdle();
        Xunit.Assert.True(session.Player.Sees("allReceiveButton"));
        Xunit.Assert.Equal(stones + 5, Stones);
        Xunit.Assert.Equal($"{stones + 5}", session.Player.Read("stoneText"));

        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        session.Player.Tap("gifts");
        session.Player.WaitIdle();
        Xunit.Assert.False(session.Player.CanTap("allReceiveButton"));
        Xunit.Assert.Equal(stones + 5, Stones);
    }

    static int Stones => RequestResponseManager.Instance.responseCacheManager.userInfo!.GetStoneNum();
}
