using Qov.Engine;
using static Qov.SceneChangeParam;

namespace Qov.Desktop;

/// <summary>Finds the way to a screen as a player does: answers what asks, and taps what leads there.</summary>
sealed class Road(Player player)
{
    /// <summary>What a player taps when it shows up, whatever he is on the way to. The first one that answers is tapped.</summary>
    static readonly string[] answers =
    [
        "singleWindow/button", "multiWindow/yesButton", "daily/skipButton", "single/skipButton",
        "acceptButton", "firstAllEnterButton", "secondEnterButton", "uiBtn_Next",
        "choice0", "touchEventScreen",
    ];

    /// <summary>What leads from a screen to another; without a goal, to all the others.</summary>
    static readonly (ScneType from, ScneType? to, string button)[] ways =
    [
        (ScneType.Title, null, "startButton"),
        (ScneType.Mypage, ScneType.FormationGrowth, "buttonList/statue"),
        (ScneType.Mypage, ScneType.VorlanQuestCategorySelect, "buttonList/quest"),
        (ScneType.Mypage, ScneType.ClanEntrance, "buttonList/clan"),
        (ScneType.Mypage, ScneType.Gasha, "buttonList/summon"),
        (ScneType.Mypage, ScneType.Shop1, "buttonList/shop"),
        (ScneType.Mypage, ScneType.Option, "optionButton"),
    ];

    public void To(string screen)
    {
        if (!Enum.TryParse(screen, out ScneType goal))
            throw new PlayerException($"there is no screen '{screen}'");
        for (double end = Clock.RealTime + 300; Here != goal || Idle.Held().Any(); player.Step())
        {
            if (Clock.RealTime > end)
                throw new PlayerException($"waited 300 s on {Here}; held are {string.Join(", ", Idle.Held())}");
            if ((answers.FirstOrDefault(player.CanTap) ?? Way()) is { } button)
                player.Tap(button);
        }

        string? Way() => Here == goal ? null : ways.FirstOrDefault(way => way.from == Here && (way.to ?? goal) == goal && player.CanTap(way.button)).button;
    }

    static ScneType Here => GameSceneSetManager.Instance.CurrentSceneType;
}
