using Qov.Engine;
using static Qov.SceneChangeParam;

namespace Qov.Desktop;

/// <summary>Finds the way to a screen as a player does: answers what asks, and taps what leads there.</summary>
sealed class Road(Player player)
{
    /// <summary>What a player taps when it shows up, whatever he is on the way to. The first one that answers is tapped.</summary>
    static readonly string[] habits =
    [
        "singleWindow/button", "multiWindow/yesButton",
        "acceptButton", "firstAllEnterButton", "secondEnterButton", "uiBtn_Next", "daily/skipButton", "single/skipButton", "startButton",
    ];

    public void To(string screen)
    {
        if (!Enum.TryParse(screen, out ScneType goal))
            throw new PlayerException($"there is no screen '{screen}'");
        for (double end = Clock.RealTime + 300; GameSceneSetManager.Instance.CurrentSceneType != goal || Idle.Held().Any(); player.Step())
        {
            if (Clock.RealTime > end)
                throw new PlayerException($"waited 300 s on {GameSceneSetManager.Instance.CurrentSceneType}; held are {string.Join(", ", Idle.Held())}");
            if (habits.FirstOrDefault(player.CanTap) is { } button)
                player.Tap(button);
        }
    }
}
