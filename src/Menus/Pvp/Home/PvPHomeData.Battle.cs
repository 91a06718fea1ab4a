/*
 * Takes a tap on an opponent through points, a question and the server's consent to the battle
 * scene. BattleStartFunc checks both sides, lets NeedPoints fill up what is missing and asks the
 * player; StartBattle then tells the server and hands its reply to Arena. A refusal leaves the
 * player on the screen, and may lock the opponent's row.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>From a tap on an opponent into the battle.</summary>
public abstract partial class PvPHomeData
{
    /// <summary>With less left of the season the battle may end after it.</summary>
    static readonly TimeSpan lastMinutes = TimeSpan.FromMinutes(10);

    /// <summary>Opponents who have gone meanwhile.</summary>
    protected HashSet<int> opponentErrorLockList { get; } = [];

    protected IEnumerator BattleStartFunc(int teamIndex, int opponentIndex)
    {
        if (pvpIsOver || pvpOpponentTeamList.ElementAtOrDefault(opponentIndex) is not { } opponent)
            yield break;
        // Also catches -1, when no team is chosen or out.
        if (pvpTeamList.ElementAtOrDefault(teamIndex) is not { } team)
        {
            yield return Tell("PVPHOME_00003_TEXT");
            yield break;
        }
        bool hasPoints = false, begins = false;
        yield return NeedPoints(teamIndex, enough => hasPoints = enough);
        if (!hasPoints)
            yield break;
        yield return Ask(Question, Yes, No, answer => begins = answer);
        // Tested again, because the season may have ended while the dialog was open.
        if (begins && !pvpIsOver)
            yield return StartBattle(teamIndex, opponent, opponentIndex);

        // A function rather than a finished text, so that cost and remainder can be worked out
        // anew while the dialog stands. With 5 points and a cost of 2 it names 2 and 3.
        string Question() => TextManager.Instance.GetStringFormat(PlayLeft < lastMinutes ? "PVPHOME_00036_TEXT" : "PVPHOME_00004_TEXT",
            (char)('A' + teamIndex), Text.Literal(opponent.enemyName), CostOf(team), // it rests while the player thinks
            Player.GetCurrentBattlePoint() - CostOf(team));
    }

    IEnumerator StartBattle(int teamIndex, PvpOpponentTeamInfo opponent, int opponentIndex)
    {
        // Set before the request, so that a running PollAgain gives up; a refusal has to take it
        // back.
        isStartBattle = true;
        var reply = Api.Ask(new PvpBattleStartRequest
        {
            eventCampaignId = EventId,
            teamNum = pvpTeamList[teamIndex].teamNum,
            enemyuId = opponent.enemyuId,
            enemyTeamNum = opponent.pvpTeamInfo?.teamNum ?? 0,
        });
        yield return reply;
        if (!reply.Succeeded)
        {
            isStartBattle = false;
            if (reply.Status == Status.E_PVP_TEAM_ENEMY_EMPTY)
            {
                opponentErrorLockList.Add(opponentIndex);
                Common.PushEvent(new PvPHomeOpponentLockEventParam(opponentIndex));
            }
            // Only an answer that arrived but said no is explained here.
            if (reply.IsOk)
                yield return Refuse(reply.Status);
            yield break;
        }
        Arena.pvpBattleStartResponse = reply.Param;
        Arena.homeScene = GameSceneSetManager.Instance.CurrentSceneType;
        // Keeps each team's hp from before the battle, by place, for the arena to compare with on
        // return.
        for (int i = 0; i < pvpTeamList.Count; i++)
            Arena.SetTeamHitPoint(i, pvpTeamList[i].hp);
        VorlanQuestSceneManager.Instance.StartPVPBattle();
    }

    protected IEnumerator Refuse(Status status)
    {
        if (status == Status.E_EVENT_NOT_OPEN)
            PvPForceEndLock();
        else
            yield return pvpHomeCommErrorDisp(status);
    }
}
