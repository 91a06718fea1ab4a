using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

/// <summary>The great moments of statues, in a museum where everybody may evolve and two old friends wait in the gift box.</summary>
public static class Becoming
{
    const string Gifts = """
        dataType,dataId,count,days,comment
        Statue,4020_01,1,0,She has counted herself twice.
        Statue,4000_01,1,0,Another one like him.
        """;

    static ScneType Here => GameSceneSetManager.Instance.CurrentSceneType;

    /// <summary>
    /// An evolution can't be missed by accident and leads back to evolutions. A second statue of the same kind evolves into the first,
    /// who is more awake then: that has a film of its own, with the same way back.
    /// </summary>
    [Play]
    public static void A_statue_evolves_and_its_twin_becomes_part_of_it(Session session)
    {
        Begin(session);
        Evolve(session, "4000_01");
        Leave(session.Player, "skipButton", ScneType.EvolutionSelect);
        TakeGifts(session);
        Leave(session.Player, "skipButtonAll", ScneType.Mypage);

        Evolve(session, "4000_01");
        session.Player.Wait(() => session.Player.CanTap("skipButton"), "the end of the evolution");
        session.Player.Tap("skipButton");
        session.Player.Wait(static () => Here == ScneType.AwakeMovie, "the awakening");
        Leave(session.Player, "skipButtonAll", ScneType.EvolutionSelect);
        var statues = FormationSceneManager.Instance.DataBase.statueList;
        Assert.DoesNotContain(statues, static statue => statue.statueId == "4000_01");
        Assert.Equal(1, statues.Single(static statue => statue.statueId == "4000_02").convergence);
    }

    /// <summary>Whenever somebody leaves the film over the gift box, the box is there again, in light, and answers.</summary>
    [Play]
    public static void An_awakening_can_be_left_at_any_moment(Session session)
    {
        Begin(session);
        TakeGifts(session);
        session.Player.Wait(() => session.Player.CanTap("skipButtonAll"), "the film");
        session.Player.StepSeconds(4); // in the dark
        Leave(session.Player, "skipButtonAll", ScneType.Mypage);
        Assert.False(TransitionUIController.IsOpenWait);
        session.Player.Tap("'Taken'");
    }

    static void Begin(Session session)
    {
        session.ChangeWorld(static world => File.WriteAllText(Path.Combine(world, "gifts.csv"), Gifts));
        session.Start();
    }

    static void Evolve(Session session, string statueId)
    {
        var player = session.Player;
        session.GoTo(ScneType.Mypage);
        var statues = Api.Ask(new StatueListRequest());
        player.Wait(() => !statues.IsConnecting, "the statues");
        FormationSceneManager.Instance.backupSelectEvolutionStatueUID =
            statues.Param.statueList.Find(statue => statue.statueId == statueId)!.statueuId;
        session.GoTo(ScneType.EvolutionSelect);
        foreach (string button in (string[])["evoDetailButton", "preEvolutionButton", "doEvolutionButton"])
        {
            player.Wait(() => player.CanTap(button), button);
            player.Tap(button);
        }
        player.Wait(static () => Here == ScneType.EvolutionMovie && !LoadingManager.Instance.IsLoading, "the film");
        player.StepSeconds(2);
        player.Back();
        Assert.Equal(ScneType.EvolutionMovie, Here);
    }

    static void TakeGifts(Session session)
    {
        session.GoTo(ScneType.Mypage);
        session.Player.Tap("gifts");
        session.Player.WaitIdle();
        session.Player.Tap("allReceiveButton");
        session.Player.Wait(() => session.Player.CanTap("takeButton"), "what was received");
        session.Player.Tap("takeButton");
    }

    static void Leave(Player player, string button, ScneType leadsTo)
    {
        player.Wait(() => player.CanTap(button), button);
        player.Tap(button);
        player.Wait(() => !player.Sees(button), "the way back");
        player.WaitIdle();
        Assert.Equal(leadsTo, Here);
    }
}
