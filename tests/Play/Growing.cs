/*
 * Two plays drive the growth screens through the player's taps. The first opens a square of the
 * tree and looks for the higher attack on the panel and, after another Start, in the client's
 * data. The second lays out minds in the workshop and has their use refused twice, for two
 * different reasons. What is laid out is held in BuildSceneManager's mindSelectedUIDList, which
 * the play compares with its own choice after the steps that change it. Start has to come before
 * GoTo, and WaitIdle lets a screen come to rest before the next tap.
 */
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
        // Back must have closed the window without opening the square, or the same square could
        // not be bought below.
        Xunit.Assert.False(session.Player.CanTap("statueInfoOpenDecide"));

        session.Player.Tap("strike_02/tipButton");
        session.Player.WaitIdle();
        session.Player.Tap("statueInfoOpenDecide");
        session.Player.WaitFor("masteryCheckDecide");
        session.Player.WaitIdle();
        session.Player.Tap("masteryCheckDecide");
        session.Player.WaitIdle();
        Xunit.Assert.Equal("345", session.Player.Read("statuePanel/atk/valueText"));

        // The second Start and the look into statueList show that 345 was saved and does not
        // merely stand on the panel.
        session.Start();
        session.GoTo(ScneType.StatueBuildSelect);
        Xunit.Assert.Equal(345, FormationSceneManager.Instance.DataBase.statueList.Find(static statue =>
            statue.statueId == "4000_01")!.atk);
    }

    /// <summary>
    /// In the workshop back closes what lies over it first. A refusal leaves laid out what may still be used up. Only other prices lead
    /// home.
    /// </summary>
    [Play]
    public static void The_workshop_keeps_what_is_laid_out(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.StatueBuildSelect);
        player.Tap("decideButton");
        player.WaitFor("plusButton");
        player.WaitIdle();
        player.Hold("iconButton", 1);
        player.WaitFor("itemDetails/contentsText");
        player.Back();
        player.WaitIdle();
        Xunit.Assert.Equal(ScneType.StatueBuildHome, GameSceneSetManager.Instance.CurrentSceneType);

        player.Tap("useMindButton");
        player.WaitIdle();
        // The first round marks one mind and leaves with back, so nothing may stay chosen. The
        // second marks two and decides. It has to come last, since its two minds are used below.
        foreach (bool isKept in (bool[])[false, true])
        {
            player.Tap("selectMaterialButton");
            player.WaitFor("UseMindSelectUIController/decideButton");
            player.WaitIdle();
            player.Tap("UseMindSelectUIController/UnitThumb[0]");
            player.WaitIdle();
            if (isKept)
            {
                player.Tap("UseMindSelectUIController/UnitThumb[1]");
                player.WaitIdle();
                player.Tap("UseMindSelectUIController/decideButton");
            }
            else
                player.Back();
            player.WaitIdle();
            Xunit.Assert.Equal(isKept ? 2 : 0, BuildSceneManager.Instance.mindSelectedUIDList.Count);
            Xunit.Assert.Equal(isKept, player.CanTap("resetButton"));
        }

        // A copy, because the refusal shortens the list itself.
        List<int> chosen = [.. BuildSceneManager.Instance.mindSelectedUIDList];
        // The request goes past the screens, so the workshop still shows the mind as usable and
        // learns of the protection only when it is refused.
        var elsewhere = Api.Ask(new MindProtectRequest { minduId = chosen[0], protectedFlg = 1 });
        player.Wait(() => !elsewhere.IsConnecting, "another device to protect it");
        Refuse(ScneType.StatueBuildHome);
        Xunit.Assert.Equal([chosen[1]], BuildSceneManager.Instance.mindSelectedUIDList);

        // From here on the strengthening is answered with this status, whatever is laid out.
        way.Only = "/statue/strengthening";
        way.Instead = $"{{\"status\":{(int)ResponseParameterCode.Status.E_COMPOSE_UNMATCH_COST}}}";
        Refuse(ScneType.Mypage);

        void Refuse(ScneType leadsTo)
        {
            player.Tap("buildStartButton");
            player.Wait(() => player.CanTap("singleWindow/button"), "the refusal");
            player.Tap("singleWindow/button");
            player.WaitIdle();
            Xunit.Assert.Equal(leadsTo, GameSceneSetManager.Instance.CurrentSceneType);
        }
    }
}
