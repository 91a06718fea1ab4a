/*
 * Shows the fever's gauge, button or remaining time, and starts it on the player's wish.
 * InitFeverStatus sets up the clock in Arena, and CalcFeverStatus derives the mode from that
 * clock, the gauge and pvpIsOver. FeverStartFunc never sets the mode: it changes the clock and the
 * gauge, and the next CalcFeverStatus draws the result.
 */
using System.Collections;

namespace Qov;

/// <summary>The fever: battles fill its gauge; for a while then points count double.</summary>
public abstract partial class PvPHomeData
{
    public enum kFeverMode { kNoInit, kCharge, kFever, kReady, kOver }

    [Authored] SceneObject feverChargeGauge, feverEffectGauge, feverEffectBonus;
    [Authored] BaseImgScript feverMeter;
    [Authored] BaseTextBox feverTimeText;
    [Authored] BaseImgButtonCallbackEvent feverStartButton;

    /// <summary>
    /// The mode drawn last. ModeOf never gives kNoInit, so the first call switches every object to
    /// its right state.
    /// </summary>
    kFeverMode feverMode;

    void InitFeverStatus()
    {
        Arena.InitFeverTimeLeftSec(Requests.serverTime, TimeManager.GetDateTime(pvpUserInfo.feverEndDate), pvpUserInfo.feverAddFlag == 1);
        this.On(feverStartButton, () => Undisturbed(FeverStartFunc()));
        CalcFeverStatus();
    }

    void CalcFeverStatus()
    {
        double left = Arena.GetFeverTimeLeftSec();
        var mode = ModeOf(left);
        // Time and gauge move within a mode, so they are written before the early return. Parts of
        // a second are cut off: 59.9 shows as 59.
        if (mode == kFeverMode.kFever)
            feverTimeText.SetText(TimeLeft.Text(TimeSpan.FromSeconds((int)left)));
        if (mode == kFeverMode.kCharge)
            feverMeter.SettingUpdate(pvpUserInfo.feverGauge, GameConst.feverGaugeMax);
        if (mode == feverMode)
            return;
        feverMode = mode;
        feverChargeGauge.Active = mode == kFeverMode.kCharge;
        feverEffectGauge.Active = mode == kFeverMode.kFever;
        feverStartButton.SetActive(mode == kFeverMode.kReady);
        feverEffectBonus.Active = mode == kFeverMode.kFever && Arena.pvpFeverModeEndExtended;
    }

    /// <summary>
    /// The order decides: a season that is over beats a fever still running, and a running one
    /// beats a full gauge.
    /// </summary>
    kFeverMode ModeOf(double left)
    {
        if (pvpIsOver)
            return kFeverMode.kOver;
        if (left > 0)
            return kFeverMode.kFever;
        return pvpUserInfo.feverGauge < GameConst.feverGaugeMax ? kFeverMode.kCharge : kFeverMode.kReady;
    }

    IEnumerator FeverStartFunc()
    {
        bool begins = false;
        yield return Ask(TextManager.Instance.GetString("PVPHOME_00030_TEXT"), "Arena_FeverStart", No, answer => begins = answer);
        if (!begins)
            yield break;
        var reply = Api.Ask(new PvpFeverModeStartRequest { eventCampaignId = EventId });
        yield return reply;
        if (reply.Succeeded)
        {
            // The gauge is taken over along with the end; the old full one would bring the start
            // button back once the time is up.
            pvpUserInfo.feverEndDate = reply.Param.feverEndDate;
            pvpUserInfo.feverGauge = reply.Param.feverGauge;
            var end = TimeManager.GetDateTime(reply.Param.feverEndDate);
            Arena.InitFeverTimeLeftSec(Requests.serverTime, end, reply.Param.feverAddFlag == 1);
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.GUBBUBU);
        }
        else if (reply.IsOk)
            yield return pvpHomeCommErrorDisp(reply.Status);
    }
}
