/*
 * Ends a raid battle by what the server answers, not by what the battle itself shows. OnResult and
 * OnFailed send the same request, which doesn't say who won, and read clearResult from the answer
 * to choose cuts and music. Both then call Leave, which goes to the damage screen or tells the
 * player in a text why there is none.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>Against an uninvited guest. The server holds him, and says what the battle has come to.</summary>
public sealed class RaidBattleSceneController(BattleManager battle) : ShownBattleSceneController(battle)
{
    /// <summary>
    /// Only damage done to the boss counts here, whereas a quest stage reports the damage to
    /// everybody.
    /// </summary>
    public RaidEndRequest Request() => new()
    {
        defeatedEnemyList = BattleEnd.Defeated(Battle),
        dtDropList = BattleEnd.PickedUp(Battle),
        totalDamage = Battle.battleLogManager.AttackTotalDamageToBoss(),
    };

    protected override IEnumerator OnBattleStartCut() => Show("BattleStartCutUI");

    protected override IEnumerator OnResult()
    {
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        GameSoundUtil.FadeStopBGM(2);
        yield return BattleEnd.Send(Request());
        var end = RequestResponseManager.Instance.GetResponse<RaidEndResponse>()!;
        // The winner is celebrated only if the server credits this player with the defeat.
        // Otherwise it goes on to Leave without finish or music, the old music having been faded
        // out above.
        if (end.clearResult == RaidResultType.MyDefeat)
        {
            yield return Show("BattleFinishCutUI");
            GameSoundUtil.PlayBGM(RaidWay.DamageMusic);
            yield return OnBattleResultCut();
        }
        yield return Leave(end);
    }

    protected override IEnumerator OnFailed()
    {
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        yield return BattleEnd.Send(Request());
        var end = RequestResponseManager.Instance.GetResponse<RaidEndResponse>()!;
        // With any other answer the failure cut is left out, and Leave explains what happened.
        if (end.clearResult == RaidResultType.Withdraw) // it says that he stays
        {
            GameSoundUtil.PlayBGM(GameConst.BattleRetireBGMCueId);
            yield return Show("BattleFailedCutUI");
        }
        else
            GameSoundUtil.FadeStopBGM(2);
        yield return Leave(end);
    }

    static IEnumerator Leave(RaidEndResponse end)
    {
        yield return Wipe.Close();
        // Null stands for the two results that have a damage screen. The others get a text, and a
        // value not listed here gets the common error text.
        string? told = end.clearResult switch
        {
            RaidResultType.Withdraw or RaidResultType.MyDefeat => null,
            RaidResultType.OtherDefeat => "RAID_RESULT_INFO_01",
            RaidResultType.Timeout => "RAID_RESULT_INFO_02",
            _ => ResponseParameterCode.CommonErrorTextLabel,
        };
        // The damage screen is asked for at once; the text has to wait until the battle is
        // disposed of, because it runs as a routine of the common UI.
        if (told is null)
            RaidWay.ToRaidBattleResult(RaidBattleResultUIController.Mode.DamageResult, end.raidStageInfo, end.raidBossInfo);
        else
            BattleProxy.SetDisposeEndCallbackFunc(() => CommonUIManager.Instance.StartStepRoutine(RaidWay.TellAndLeave(told)));
    }
}
