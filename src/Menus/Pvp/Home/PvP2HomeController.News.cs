/*
 * Keeps the arena up to date while the player looks at it, and replays what others have done to
 * his teams. CheckNews counts down pollingCounter and, once the screen is free, either shows what
 * is waiting or starts PollAgain. Poll fetches the state, replaces the shared team list, season
 * and player data, and only gathers news in notices and strength. NotifyExec plays them later, so
 * asking and telling stay apart. Loading the screen goes through Poll and NotifyExec too, without
 * the check that PollAgain makes first.
 */
using System.Collections;

namespace Qov;

/// <summary>Asks the server now and then what others have done, and tells it.</summary>
public partial class PvP2HomeController
{
    /// <summary>Seconds between two questions, if the server doesn't say.</summary>
    const int usualPolling = 30;

    /// <summary>After so many battles all teams are fresh again.</summary>
    const int bpRecoveryTime = 4;

    [Authored] List<PvP2HomeNotifyWindowController> notifyWindowGroup;

    /// <summary>
    /// Keeps the strength on the gauges apart from the teams' real hp: ShowTeams draws its Shown,
    /// and NotifyExec plays its News before handing over the real value with Settle.
    /// </summary>
    readonly TeamStrength strength = new();

    /// <summary>Dialogs that wait for a moment without others.</summary>
    readonly Queue<string> notices = [];

    double pollingCounter;
    /// <summary>
    /// Set when a resting team wakes by itself. It makes the next poll due at once and spares it
    /// the check.
    /// </summary>
    bool forcePolling;

    void CheckNews()
    {
        // Held at zero, as the test below asks for exactly 0. It also runs while the screen is
        // busy, so an overdue question is asked as soon as the screen is free.
        pollingCounter = Math.Max(0, pollingCounter - Clock.RealDelta);
        if (!IsFree)
            return;
        if (notices.Count > 0 || strength.News.Count > 0)
            this.Do(Undisturbed(NotifyExec()));
        else if (forcePolling || pollingCounter == 0)
            Start(Undisturbed(PollAgain()));
    }

    /// <summary>Only news are worth to stop the player for.</summary>
    IEnumerator PollAgain()
    {
        // Set before asking, so that a failed or empty check waits another 30 seconds instead of
        // being repeated at once. Poll overwrites it when it gets through.
        pollingCounter = usualPolling;
        if (!forcePolling)
        {
            var check = Api.Ask(new PvpHomeAcqusitionCheckRequest { eventCampaignId = EventId });
            yield return check;
            if (!check.Succeeded || check.Param.result <= 0 || isStartBattle) // who goes home breaks off his fight
                yield break;
        }
        // Read again after the check, since a team may have woken meanwhile; that poll then counts
        // as Forced. The kind has to be taken before the flag is cleared.
        var kind = forcePolling ? PollKind.Forced : PollKind.Timed;
        forcePolling = false;
        yield return this.Do(Poll(kind));
    }

    IEnumerator Poll(PollKind kind)
    {
        bool isFirst = kind is PollKind.First or PollKind.AfterBattle;
        var player = Api.Ask(new UserInfoRequest());
        var home = Api.Ask(new PvpHomeInfoRequest { eventCampaignId = EventId, pollingFlg = kind == PollKind.Timed ? 1 : 0 });
        yield return player;
        yield return home;
        if (home.Status == ResponseParameterCode.Status.E_PVP_ALREADY_START)
            yield break;
        var reply = home.Succeeded ? home.Param : new();
        // The old list is held because strength.Update needs the hp from before this reply.
        var known = pvpTeamList;
        pvpTeamList = reply.pvpTeamList;
        pvpUserInfo = reply.pvpUserInfo ?? new() { rank = -1, rankingPoint = -1, nextEventPoint = -1 };
        battleType = reply.battleType;
        autoBattle.Active = battleType == PvpBattleType.PvpAuto;
        campaigns = reply.eventCampaignList;
        pollingCounter = reply.pollingTimes > 0 ? reply.pollingTimes : usualPolling;
        SetSeason(reply.endDate, reply.finishDate);
        // After a battle the earlier hp comes from what StartBattle stored in Arena, otherwise
        // from the old list, with 0 for a place that had no team. StartLoad may therefore clear
        // the stored values only after this.
        strength.Update(kind, team => kind == PollKind.AfterBattle ? Arena.GetTeamHitPoint(team) : known.ElementAtOrDefault(team)?.hp ?? 0,
            pvpTeamList, reply.damageInfo);
        // A timed poll leaves the cursor alone, so the choice doesn't jump while the player is
        // looking.
        if (isFirst)
            reSelectCursor();
        else if (kind == PollKind.Forced && alradySortietNo < 0) // somebody has woken, perhaps the only one who can go
            reSelectCursor();
        CollectNotices(reply, kind);
        SetPlayerInformation();
        todaysPoints.SetText(reply.todaysPoint.ToString("N0"));
        for (int i = 0; i < bpRecoveryBattleGauge.Count; i++)
            bpRecoveryBattleGauge[i].Active = i < reply.recoveryTimes;
        ShowTeams();
        if (isFirst)
            yield return ShowWhoIsOut();
    }

    /// <summary>A team that was out when the player left still is.</summary>
    IEnumerator ShowWhoIsOut()
    {
        int outside = pvpTeamList.FindIndex(static team => team.useFlg == 1);
        if (pvpIsOver || outside < 0)
        {
            ShowOpponents("Close");
            yield break;
        }
        selectTeamIndex = outside;
        yield return GetEnemyTeam("StayOpen", isShuffle: false, static _ => { });
    }

    void CollectNotices(PvpHomeInfoResponse reply, PollKind kind)
    {
        var texts = TextManager.Instance;
        if (reply.forceDefeatFlg)
            notices.Enqueue(texts.GetString("PVPHOME_00031_TEXT"));
        bool hasMore = pvpTeamList.Count(static team => !team.IsEmptyMember) > 1;
        if (kind == PollKind.AfterBattle && reply.recoveryTimes == bpRecoveryTime && hasMore)
            notices.Enqueue(texts.GetStringFormat("PVPHOME_00029_TEXT", bpRecoveryTime));
        if (pvpUserInfo is { tormalidNotifyFlg: true, tormalidPoint: >= GameConst.PVP_TORMALID_MAX })
            notices.Enqueue(texts.GetString("PVPHOME_00028_TEXT"));
    }

    IEnumerator NotifyExec()
    {
        while (notices.TryDequeue(out string? text))
            yield return TellPlain(text);
        // Walks over a copy, so that Settle may change News during the loop.
        foreach (var (team, news) in strength.News.ToList())
        {
            foreach (var entry in news.defenseInfo)
            {
                var window = notifyWindowGroup.Find(static window => window.isClosedWindow);
                window?.initDialog(TextManager.Instance.GetStringFormat(LabelOf(entry), Text.Literal(entry.enemyName)));
                yield return null; // the next one finds it open
            }
            if (news.totalDamage > 0)
            {
                yield return Wait.Seconds(0.5);
                yield return teamList[team].DamageAction(news.totalDamage);
            }
            // Comes after the gauge has run down; ShowTeams below then draws the settled value.
            strength.Settle(team, pvpTeamList[team].hp);
            yield return Wait.Until(() => notifyWindowGroup.TrueForAll(static window => window.isClosedWindow), "the news");
        }
        if (alradySortietNo < 0)
            reSelectCursor();
        ShowTeams();
    }

    /// <summary>
    /// The first fitting arm wins: any type but 0 decides alone, whatever the damage. Type 0 with
    /// damage 120 gives 00044, and both 0 give 00049.
    /// </summary>
    static string LabelOf(PvpHomeInfoResponse.DefenseInfo entry) => entry switch
    {
        { type: not 0 } => "PVPHOME_00050_TEXT",
        { damage: not 0 } => "PVPHOME_00044_TEXT",
        _ => "PVPHOME_00049_TEXT",
    };
}
