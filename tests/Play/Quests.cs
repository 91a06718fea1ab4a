using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Quests
{
    /// <summary>From the footer into the first stage, through the battle, and back to the same chapter, where the next stage waits.</summary>
    [Play]
    public static void The_first_stage_opens_the_second(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        int gold = int.Parse(player.Read("moneyText"));
        Open(player, "buttonList/quest", "storyVorlanButton", "chapter[0]", "stage[0]", "startVorlanButton", "supporter[1]", "vorlanStartButton");

        var fight = new Fight(player);
        fight.UntilAsked();
        player.Tap("autoButton");
        fight.Until(() => HasLeft(player), "the way back");
        player.WaitIdle();

        Assert.True(player.Sees("stage[1]"));
        Assert.Equal("1", player.Read("chapterButtonController/chapterClearCurrentText"));
        Assert.Equal("95", player.Read("staminaCurrentText"));
        Assert.True(int.Parse(player.Read("moneyText")) > gold);
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.VorlanQuestCategorySelect, GameSceneSetManager.Instance.CurrentSceneType);

        session.GoTo(ScneType.Mypage);
        player.Tap("signboard/touchArea"); // tonight's first banner says where to go
        player.WaitIdle();
        Assert.True(player.Sees("stage[1]") && player.Sees("nextFrame"));
    }

    /// <summary>Reads what the result has to say, window by window.</summary>
    static bool HasLeft(Player player)
    {
        if (((string[])["closeButton", "resultEndButton"]).FirstOrDefault(player.CanTap) is { } next)
            player.Tap(next);
        return GameSceneSetManager.Instance.CurrentSceneType == ScneType.VorlanQuestChapterSelect;
    }

    static void Open(Player player, params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
        {
            player.Tap(button);
            if (button != "vorlanStartButton")
                player.WaitIdle();
        }
    }
}
