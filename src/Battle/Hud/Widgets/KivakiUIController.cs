/*
 * Mirrors the state of the KivakiModeManager in the gauges and the button. OnFrame polls it and
 * compares it with the values shown last, so that gauges are redrawn and animator triggers set
 * only on a change.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The row of gauges that the rush mode lives on, and its button.</summary>
public partial class KivakiUIController : Component
{
    public enum State { Wait, Ready, Run }

    [Authored] public ButtonTouchEvent kivakiModeButton;
    [Authored] Animator kivakiModeButtonAnimator;

    /// <summary>One for each gauge, from left to right.</summary>
    [Authored] List<BaseImgScript> kivakiGauge;

    /// <summary>
    /// At -1 even a count of 0 differs, so the first frame draws it.
    /// </summary>
    int currentKivakiPoint = -1, gaugeCount = -1;
    State state;

    static KivakiModeManager Rush => BattleManager.Instance.kivakiModeManager;

    protected override void OnFrame()
    {
        if (gaugeCount != Rush.KivakiGaugeCountMax)
            for (int i = 0; i < kivakiGauge.Count; i++)
                kivakiGauge[i].Object.Active = i < Rush.KivakiGaugeCountMax;
        gaugeCount = Rush.KivakiGaugeCountMax;
        if (Rush.CurrentKivakiPoint != currentKivakiPoint)
            ShowPoints(Rush.CurrentKivakiPoint);
        UpdateButton();
    }

    void ShowPoints(int points)
    {
        const int Full = KivakiModeManager.KivakiGaugePointCapacity;
        int fullBefore = Math.Max(0, currentKivakiPoint) / Full;
        currentKivakiPoint = points;
        for (int i = 0; i < kivakiGauge.Count; i++)
        {
            // Points fill the gauges from the left: 2.5 times Full gives Full, Full, half, then 0.
            kivakiGauge[i].SettingUpdate(Math.Clamp(points - i * Full, 0, Full), Full);
            // Only gauges that this change has filled play it; a loss of points triggers none.
            if (i >= fullBefore && i < points / Full)
                kivakiGauge[i].Get<Animator>()?.SetTrigger("Full");
        }
    }

    void UpdateButton()
    {
        var now = Rush.ModeReadyForBegin ? State.Ready : State.Wait;
        // A running mode wins over readiness.
        if (Rush.ModeActive)
            now = State.Run;
        if (now == state)
            return;
        state = now;
        // The names of the states are the animator's triggers, so both must be renamed together.
        kivakiModeButtonAnimator.SetTrigger(now.ToString());
    }
}
