/*
 * Runs the player's actions on the PvP home screen as coroutines: sending a team out, drawing new
 * opponents for stones, and waking teams with stones or with the full gauge. Each checks or asks
 * first and then sends its request through GetEnemyTeam or recoveryRequest. These report success
 * through a callback, because an iterator can neither return a result nor have out parameters. The
 * paid actions use that answer to decide whether ShowPaid follows.
 */
using System.Collections;
using static Qov.PvPHomeBpRecoveryDialogController.kRecoveryType;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>What the player can do here: send a team out, fight, wake his teams.</summary>
public partial class PvP2HomeController
{
    /// <summary>
    /// The number of the member is sent as typeId, 0 for Tormalid and 1 for BrisnelCoin, so their
    /// order must not change.
    /// </summary>
    enum hpRecoveryMethodType { Tormalid, BrisnelCoin }

    [Authored] PvP2HomeUsedBCoinWindowController bcUseResultsDialog;

    IEnumerator SortiePreparation()
    {
        if (pvpIsOver)
            yield break;
        // An index outside the list, such as -1, gives null here instead of an exception.
        // GetEnemyTeam indexes the list directly and relies on this check.
        if (pvpTeamList.ElementAtOrDefault(selectTeamIndex) is null)
        {
            yield return Tell("PVPHOME_00003_TEXT");
            yield break;
        }
        bool hasPoints = false;
        yield return NeedPoints(selectTeamIndex, enough => hasPoints = enough);
        if (hasPoints)
            yield return GetEnemyTeam("Open", isShuffle: false, static _ => { });
    }

    /// <summary>
    /// The callback hears whether the server accepted, before any message is shown. It is therefore
    /// true even when the list of opponents turns out empty.
    /// </summary>
    IEnumerator GetEnemyTeam(string shutter, bool isShuffle, Action<bool> result)
    {
        var reply = Api.Ask(new PvpOpponentInfoRequest
        {
            eventCampaignId = EventId,
            teamNo = pvpTeamList[selectTeamIndex].teamNum,
            reChoiceFlg = isShuffle ? 1 : 0,
        });
        yield return reply;
        result(reply.Succeeded);
        if (reply.Status == Status.E_PVP_TEAM_INTERVAL)
            forcePolling = true;
        if (!reply.Succeeded)
        {
            if (reply.IsOk)
                yield return Refuse(reply.Status);
            yield break;
        }
        pvpOpponentTeamList = reply.Param.pvpTeamList;
        if (pvpOpponentTeamList.Count == 0)
        {
            yield return Tell("PVPHOME_00002_TEXT");
            yield break;
        }
        // Set only once there are opponents to show; a refusal or an empty list leaves the former
        // value.
        alradySortietNo = selectTeamIndex;
        ShowOpponents(shutter);
        ShowTeams();
    }

    // What stones and courage can do

    IEnumerator ShuffleEnemyTeam()
    {
        bool isAccepted = false, isDone = false;
        // Read before the request, because ShowPaid reads the count again afterwards to show both
        // numbers.
        int before = Player.GetStoneNum();
        yield return Confirm(Stones, kSHUFFLE_TEAM, TextManager.Instance.GetString("PVPHOME_00040_TEXT"), yes => isAccepted = yes);
        if (isAccepted)
            yield return GetEnemyTeam("StayOpen", isShuffle: true, done => isDone = done);
        // Stays false if the player declined or the server refused, so a result is shown only for
        // an accepted request.
        if (isDone)
            yield return ShowPaid(before, "PVPHOME_00051_TEXT");
    }

    IEnumerator Wake(int teamIndex)
    {
        bool isAccepted = false, isDone = false;
        int before = Player.GetStoneNum();
        yield return Confirm(Stones, kRECOVERY_HP, TextManager.Instance.GetString("PVPHOME_00038_TEXT"), yes => isAccepted = yes);
        if (isAccepted)
            yield return recoveryRequest(hpRecoveryMethodType.BrisnelCoin, teamIndex, done => isDone = done);
        if (isDone)
            yield return ShowPaid(before, "PVPHOME_00052_TEXT");
    }

    IEnumerator ShowPaid(int before, string label)
    {
        bcUseResultsDialog.initDialog(before, Player.GetStoneNum(), TextManager.Instance.GetString(label));
        yield return bcUseResultsDialog.Closed;
    }

    /// <summary>The full gauge wakes all teams at once.</summary>
    IEnumerator Rally()
    {
        // Only a team with members and no hp left counts as asleep; an empty team with hp 0 does
        // not.
        if (!pvpTeamList.Exists(static team => team is { IsEmptyMember: false, hp: 0 }))
        {
            yield return Tell("PVPHOME_00045_TEXT");
            yield break;
        }
        bool begins = false;
        yield return Ask(TextManager.Instance.GetString("PVPHOME_00027_TEXT"), "PVPHOME_00047_TEXT", No, answer => begins = answer);
        // The request needs a team number even though the gauge wakes all, so the first team's is
        // sent. Index 0 exists, since the check above has found a team in the list.
        if (begins)
            yield return recoveryRequest(hpRecoveryMethodType.Tormalid, 0, static _ => { });
    }

    IEnumerator recoveryRequest(hpRecoveryMethodType method, int teamIndex, Action<bool> result)
    {
        var reply = Api.Ask(new Pvp2RecoveryHpRequest
        {
            typeId = (int)method,
            eventCampaignId = EventId,
            teamNum = pvpTeamList[teamIndex].teamNum,
        });
        yield return reply;
        result(reply.Succeeded);
        // Polls anew after a success, and also when the server answers that the team's interval is
        // already over, since the state shown here is then out of date.
        forcePolling = reply.Succeeded || reply.Status == Status.E_PVP_TEAM_INTERVAL_ALREADY_FINISHED;
        if (reply.IsOk && !reply.Succeeded)
            yield return Refuse(reply.Status);
    }
}
