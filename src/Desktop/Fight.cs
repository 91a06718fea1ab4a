using Qov.dtbattle;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>A battle, begun as if the player had chosen its stage.</summary>
public sealed class Fight(Player player)
{
    /// <summary>
    /// What nobody would wait for: the load screen that waits for a touch, stories and cuts, and what the result shows in passing.
    /// </summary>
    static readonly string[] skipped = ["buttonWaitTouchArea", "skip", "skipButton", "singleWindow/button", "closeButton", "takeButton"];

    /// <summary>No stages: a battle against another player's team, by hand or in turns.</summary>
    public const string Versus = "VERSUS", Arena = "ARENA";

    const string Attack = "skillButtonControllerList/button[0]";

    public static dtbattle.BattleManager? Battle => BattleProxy.BattleManager;

    public static bool IsRunning => Battle is not null || VorlanQuestManager.Instance.vorlanQuest is not null || IsVersus;

    public static bool IsVersus => VSBattleSceneManager.Instance.vsData is not null;

    /// <summary>Of the action battle.</summary>
    public static BattleSceneState State => IsVersus ? VSBattleSceneManager.Instance.state : VorlanQuestManager.Instance.state;

    /// <summary>The battle wants to know what the player does.</summary>
    public static bool IsAsked => Battle is { CurrentMode: dtbattle.BattleManager.Mode.PlayerInputWait };

    /// <param name="stageId">The player stands at home.</param>
    /// <param name="change">Makes the battle another one than the server has sent.</param>
    public void Begin(string stageId, Action<VorlanQuestSceneManager>? change = null)
    {
        VorlanQuestSceneManager.ForgetInterruptedBattles();
        if (stageId is Versus or Arena)
            Challenge(isOfTurns: stageId == Arena);
        else
            Choose(stageId, change);
        player.Wait(static () => IsRunning, $"the battle of {stageId}");
    }

    void Choose(string stageId, Action<VorlanQuestSceneManager>? change)
    {
        var request = new VorlanStartRequest { stageId = stageId, teamNo = 1, stageType = BattleType.DTBattle };
        var start = Ask(Api.Ask(request), stageId);
        var quest = VorlanQuestSceneManager.Instance;
        quest.Clear();
        quest.Take(start, start.seed);
        change?.Invoke(quest);
        quest.StartVorlanQuest(fromScript: false, new());
    }

    /// <summary>The first team against the first whom the arena offers.</summary>
    void Challenge(bool isOfTurns)
    {
        const string match = "a match";
        var arena = VSBattleManager.Instance;
        arena.pvpEventCampaignInfo = RequestResponseManager.Instance.GetResponse<EventListResponse>()?.GetNearyPVPInfo();
        string season = arena.pvpEventCampaignInfo?.eventCampaignId ?? throw new PlayerException("the arena is closed");
        var opponent = Ask(Api.Ask(new PvpOpponentInfoRequest { eventCampaignId = season, teamNo = 1 }), match).pvpTeamList[0];
        arena.pvpBattleStartResponse = Ask(Api.Ask(new PvpBattleStartRequest
        {
            eventCampaignId = season,
            teamNum = 1,
            enemyuId = opponent.enemyuId,
            enemyTeamNum = opponent.pvpTeamInfo?.teamNum ?? 0,
        }), match);
        if (isOfTurns)
            VorlanQuestSceneManager.Instance.StartPVPBattle();
        else
            VSBattleSceneManager.Instance.StartPVPBattle();
    }

    T Ask<T>(ResponseInfo<T> reply, string battle) where T : ResponseParamBase, new()
    {
        player.Wait(() => !reply.IsConnecting, $"the start of {battle}");
        if (reply.Succeeded)
            return reply.Param;
        if (Road.IsStage(battle))
            _ = Road.StageOf(battle);
        throw new PlayerException($"the server doesn't start {battle}: {reply.Status}");
    }

    /// <summary>Told of each frame on the way.</summary>
    public Action? Passed { get; set; }

    /// <summary>Goes on until this holds, and takes no rest on the way.</summary>
    public void Until(Func<bool> condition, string what, double seconds = 120)
    {
        for (double end = Clock.RealTime + seconds; !condition(); player.Step())
        {
            if (Clock.RealTime > end)
                throw new PlayerException($"waited {seconds} s for {what}; held are {string.Join(", ", Idle.Held())}");
            SkipCuts(player);
            Passed?.Invoke();
        }
    }

    /// <summary>Taps away what only waits for that.</summary>
    public static void SkipCuts(Player player)
    {
        if (skipped.FirstOrDefault(player.CanTap) is { } button)
            player.Tap(button);
    }

    /// <summary>Attacks, turn by turn, until this holds.</summary>
    public void AttackUntil(Func<bool> condition, string what) => Until(() =>
    {
        if (condition())
            return true;
        if (IsAsked && player.CanTap(Attack))
            player.Tap(Attack);
        return false;
    }, what);

    /// <summary>The player may do something: command, or fight.</summary>
    public void UntilActs() =>
        Until(static () => IsAsked || State == BattleSceneState.Run, "the player's turn");

    public void UntilAsked() => Until(static () => IsAsked, "the player's turn");
}
