using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Growing
{
    /// <summary>A square lifts the leader's values for good, and a tap beside the window only closes it.</summary>
    [Play]
    public static void A_square_opens_for_good(Session session)
    {
        session.Start();
        session.GoTo(ScneType.GrowthTree);
        session.Player.Tap("decideButton");
        session.Player.WaitFor("strike_02");
        session.Player.WaitIdle();
        session.Player.Tap("strike_02/tipButton");
        session.Player.WaitIdle();
        session.Player.Back();
        session.Player.WaitIdle();
        Xunit.Assert.False(session.Player.CanTap("statueInfoOpenDecide"));

        session.Player.Tap("strike_02/tipButton");
        session.Player.WaitIdle();
        session.Player.Tap("statueInfoOpenDecide");
        session.Player.WaitFor("masteryCheckDecide");
        session.Player.WaitIdle();
        session.Player.Tap("masteryCheckDecide");
        session.Player.WaitIdle();
        Xunit.Assert.Equal("345", session.Player.Read("statuePanel/atk/valueText"));

        session.Start();
        session.GoTo(ScneType.StatueBuildSelect);
        Xunit.Assert.Equal(345, FormationSceneManager.Instance.DataBase.statueList.Find(static statue =>
            statue.statueId == "4000_01")!.atk);
    }
}
