using System.Collections;

namespace Qov;

/// <summary>A season has two ends: of its battles, and of the time in which its places can be seen.</summary>
public abstract partial class PvPHomeData
{
    [Authored] BaseTextBox pvpLeftTime;

    TimeSpan serverTimeOffset;
    DateTime pvpPlayLimitTime, pvpViewLimitTime;
    bool pvpIsOverDialog, pvpViewIsOverDialog;

    /// <summary>Battles are over; and all is over.</summary>
    protected bool pvpIsOver { get; private set; }
    protected bool pvpViewIsOver { get; private set; }

    DateTime ServerNow => Clock.Now + serverTimeOffset;
    protected TimeSpan PlayLeft => pvpPlayLimitTime - ServerNow;

    /// <summary>A date that is none counts as long past.</summary>
    protected void SetSeason(string? playEnd, string? viewEnd)
    {
        serverTimeOffset = Requests.serverTime - Clock.Now;
        pvpPlayLimitTime = TimeManager.GetDateTime(playEnd);
        pvpViewLimitTime = TimeManager.GetDateTime(viewEnd);
        CheckSeason();
    }

    /// <summary>The server says that nothing runs here any more.</summary>
    protected void PvPForceEndLock() => pvpPlayLimitTime = pvpViewLimitTime = DateTime.MinValue;

    void CheckSeason()
    {
        pvpViewIsOver = ServerNow >= pvpViewLimitTime;
        pvpIsOver = pvpViewIsOver || ServerNow > pvpPlayLimitTime;
    }

    void PvPEndcheck()
    {
        bool wasOver = pvpIsOver;
        CheckSeason();
        pvpLeftTime.SetText(TimeLeft.SeasonText(ServerNow, pvpPlayLimitTime, pvpViewLimitTime));
        if (pvpIsOver && !wasOver)
            EndBattles();
        if (IsFree && (pvpViewIsOver ? !pvpViewIsOverDialog : pvpIsOver && !pvpIsOverDialog))
            this.Do(Undisturbed(PvPEndDialog()));
    }

    /// <summary>Nobody can be fought any more.</summary>
    protected virtual void EndBattles() => Common.PushEvent(new PvPHomeOpponentLockEventParam(-1));

    IEnumerator PvPEndDialog()
    {
        pvpIsOverDialog = true;
        pvpViewIsOverDialog = pvpViewIsOver;
        yield return Tell(pvpViewIsOver ? "PVPHOME_00019_TEXT" : "PVPHOME_00020_TEXT");
        if (pvpViewIsOverDialog)
            LoadingManager.Instance.JumpLoad(ScneType.Mypage);
    }
}
