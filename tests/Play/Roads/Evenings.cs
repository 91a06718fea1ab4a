using System.Numerics;
using Qov.Engine;
using Text = Qov.Engine.Text;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

/// <summary>Small things of every evening.</summary>
public static class Evenings
{
    /// <summary>
    /// A slow drag turns the board on the home screen, a short one lets it glide back, and only a tap opens what it shows.
    /// </summary>
    [Play]
    public static void The_board_turns_under_a_slow_finger(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        var board = Scenes.FindObject("signboard")!.Get<GwSystem.GwUI.BaseCycleList>()!;
        foreach (var (way, turns) in ((int, int)[])[(-200, 1), (-40, 0), (200, -1)])
        {
            int before = board.CurrentShowIdx;
            player.Drag("touchArea", way, 0, seconds: 1);
            player.StepSeconds(0.6);
            Assert.Equal((before + turns + 4) % 4, board.CurrentShowIdx);
            Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
        }
    }

    /// <summary>Whoever looks at a member of his team can work on him there and then, and comes back to him.</summary>
    [Play]
    public static void A_member_leads_to_his_workshop_and_his_tree(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.FormationStatueMind);
        player.Tap("showRightMember");
        player.WaitIdle();
        string name = player.Read("plate/nameText");
        foreach (var (button, screen) in ((string, ScneType)[])
            [("statueBuildButton", ScneType.StatueBuildHome), ("growThreeButton", ScneType.GrowthTreeBoard)])
        {
            player.Tap(button);
            if (screen == ScneType.GrowthTreeBoard)
                session.SkipHint();
            else
                player.WaitIdle();
            Assert.Equal(screen, GameSceneSetManager.Instance.CurrentSceneType);
            player.Back();
            player.WaitIdle();
            Assert.Equal(name, player.Read("plate/nameText"));
        }
    }

    /// <summary>Links in the museum's pages lead somewhere.</summary>
    [Play]
    public static void The_news_lead_to_the_quests(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        player.Tap("news");
        player.WaitIdle();
        var link = Scenes.All.SelectMany(static scene => scene.Roots).SelectMany(static root => root.GetAll<Text>(withHidden: false))
            .Single(static text => text.Value.Contains("Take me to the quests"));
        var area = link.Object.NeedArea();
        var word = area.ToPicture(new Vector2(area.Min.X + 40, area.Max.Y - 12));
        Game.Step(1.0 / 60, [new InputEvent(InputKind.TouchDown) { Position = word }]);
        Game.Step(1.0 / 60, [new InputEvent(InputKind.TouchUp) { Position = word }]);
        player.Wait(static () => GameSceneSetManager.Instance.CurrentSceneType != ScneType.Mypage, "the quests");
        player.WaitIdle();
    }

    /// <summary>The back key at home asks before it leads to the title, as the options do.</summary>
    [Play]
    public static void Home_is_not_left_by_accident(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        player.Back();
        player.Tap("multiWindow/noButton");
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>Stamina fills while the player reads the news: he is told, once. A refill is no news to him.</summary>
    [Play]
    public static void Full_stamina_is_told(Session session)
    {
        var player = session.Player;
        session.ChangeWorld(Session.NobodyIsANewcomer, opensAll: false);
        session.Start();
        session.GoTo(ScneType.Mypage);
        Spend();
        Clock.SetDate(Clock.Now.AddHours(1));
        player.WaitFor("telopTextBox");
        Assert.Contains("stamina is full", player.Read("telopTextBox"));
        player.Wait(() => !player.Sees("telopTextBox"), "the line to pass");

        Spend();
        Api.Ask(new RecoverStaminaRequest { payType = PayType.Free });
        player.StepSeconds(3);
        Assert.False(player.Sees("telopTextBox"));

        void Spend()
        {
            var start = Api.Ask(new VorlanStartRequest { stageId = "STAGE_01_01_01", teamNo = 1 });
            player.Wait(() => !start.IsConnecting, "the quest");
            Assert.True(start.Succeeded, $"{start.Status}");
            player.StepSeconds(1.5);
        }
    }
}
