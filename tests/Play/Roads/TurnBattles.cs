using Qov.Desktop;
using Qov.dtbattle;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class TurnBattles
{
    const string Stage = "STAGE_01_01_01";

    static Fight Begin(Session session)
    {
        if (GameSceneSetManager.Instance?.CurrentSceneType != ScneType.Mypage)
        {
            session.Start();
            session.GoTo(ScneType.Mypage);
        }
        var fight = new Fight(session.Player);
        fight.Begin(Stage);
        fight.UntilAsked();
        return fight;
    }

    /// <summary>Fought by hand, then the same stage again by the AI at double speed.</summary>
    [Play]
    public static void A_stage_is_won_by_hand_and_by_itself(Session session)
    {
        var fight = Begin(session);
        while (Fight.Battle is { IsRunningBattleState: true })
        {
            if (Fight.IsAsked && session.Player.CanTap("skillButtonControllerList/button[0]"))
                session.Player.Tap("skillButtonControllerList/button[0]");
            session.Player.Step();
        }
        Leave();

        fight = Begin(session);
        session.Player.Tap("speedButton");
        session.Player.Tap("autoButton");
        Leave();

        void Leave()
        {
            fight.Until(() => session.Player.CanTap("resultEndButton"), "the result");
            Assert.Equal(NextSceneControllType.Result, Fight.Battle!.nextSceneControllType);
            session.Player.Tap("resultEndButton");
            fight.Until(static () => Fight.Battle is null && !LoadingManager.Instance.IsLoading, "the way back");
            session.Player.WaitIdle();
            Assert.Equal(1, Clock.Scale);
        }
    }
}
