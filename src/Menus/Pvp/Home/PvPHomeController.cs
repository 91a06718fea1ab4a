/*
 * Runs the open ring, where both tables are loaded once and a battle starts straight from a tap on
 * an opponent. Open waits for StartLoad, which fetches the teams and opponents, picks a team and
 * fills the tables. Choose then moves selectTeamIndex, which a tap on an opponent hands to
 * BattleStartFunc. The tables hold no data themselves: their rows read the shared lists by index,
 * so the lists must be set before Init.
 */
using System.Collections;

namespace Qov;

/// <summary>The open ring: whoever waits there today takes on any of the player's teams. Nobody has to be sent out for it.</summary>
public partial class PvPHomeController : PvPHomeData
{
    [Authored] BaseScrollRectController scrollRectTeamTable, scrollRectOpponentTable;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame()
    {
        scrollRectTeamTable.loadThumnail = (row, index) =>
            row.Get<PvPHomeTeamBannerController>()?.UpdateUI(pvpTeamList[index], index, index == selectTeamIndex);
        scrollRectTeamTable.onClickThumnail = (_, index) => Choose(index);
        scrollRectOpponentTable.loadThumnail = (row, index) => row.Get<PvPHomeOpponentBannerController>()
            ?.UpdateUI(pvpOpponentTeamList[index], index, pvpIsOver || opponentErrorLockList.Contains(index));
        scrollRectOpponentTable.onClickThumnail = (_, index) => this.Do(Undisturbed(BattleStartFunc(selectTeamIndex, index)));
        this.Do(Open());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Open()
    {
        yield return this.Open(StartLoad());
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen to open");
        isEnableUpdate = true;
        // An empty list during the season is told to the player, and a failed request for
        // opponents ends up here as well.
        if (!pvpIsOver && pvpOpponentTeamList.Count == 0)
            yield return Undisturbed(Tell("PVPHOME_00002_TEXT"));
        yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintPvpHomeLabel);
    }

    IEnumerator StartLoad()
    {
        yield return thumbnails.Prepare(64);
        Arena.pvpRecoveryMode = false;
        var player = Api.Ask(new UserInfoRequest());
        // All three are asked before the first is waited for, and none of the answers is used
        // until all are in.
        var home = Api.Ask(new PvpHomeInfoRequest { eventCampaignId = EventId, pollingFlg = PvpHomeInfoRequest.Quiet });
        var opponents = Api.Ask(new PvpOpponentInfoRequest { eventCampaignId = EventId });
        yield return player;
        yield return home;
        yield return opponents;
        var reply = home.Succeeded ? home.Param : new();
        pvpTeamList = reply.pvpTeamList;
        // Without player data, -1 stands in for rank and points, so the code below needn't test
        // for null.
        pvpUserInfo = reply.pvpUserInfo ?? new() { rank = -1, rankingPoint = -1, nextEventPoint = -1 };
        pvpOpponentTeamList = opponents.Succeeded ? opponents.Param.pvpTeamList : [];
        SetSeason(reply.endDate, reply.finishDate);
        yield return LoadRecoveryItems();
        // Needs the new team list, and comes before Init so that the chosen row is drawn as
        // selected.
        reSelectCursor();
        scrollRectTeamTable.Init(pvpTeamList.Count);
        scrollRectOpponentTable.Init(pvpOpponentTeamList.Count);
        SetPlayerInformation();
        InitButtons();
    }

    /// <summary>A team without anybody is filled first.</summary>
    void Choose(int index)
    {
        if (pvpTeamList[index].IsEmptyMember)
            EditTeam(index);
        // Ends the method for an empty team as well, after EditTeam has been called for it.
        if (!IsReady(pvpTeamList[index]))
            return;
        selectTeamIndex = Arena.selectedTeamIndex = index;
        // Set up again because the rows get their selection only when they are drawn.
        scrollRectTeamTable.Init(pvpTeamList.Count);
    }
}
