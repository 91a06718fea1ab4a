using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>The colours of the whole picture follow what happens in an action battle: time stands still, or the team rushes.</summary>
public class BattleColorCorrectionCurveManager : BaseSingleton<BattleColorCorrectionCurveManager>
{
    COLOR_CORRECTION_TYPE look = OFF;

    static ICameraManager? Cameras => CameraManagerProxy.CurrentManager;

    public override void OnFrame()
    {
        if (CameraManagerProxy.Mode != CameraManagerProxy.CameraMode.ActionBattle)
            return;
        var now = NextColor();
        if (now == look)
            return;
        look = now;
        Cameras?.SetColorCorrectionCurvesType(look);
    }

    /// <summary>Somebody asks for a look of his own. When he gives it back, the battle's returns at once.</summary>
    public void SetColor(COLOR_CORRECTION_TYPE color) =>
        Cameras?.SetColorCorrectionCurvesType(color == OFF ? look : color, onFinalFrm: color == OFF && look != OFF);

    static COLOR_CORRECTION_TYPE NextColor()
    {
        var battle = BattleManager.Instance;
        if (battle.timeStopManager.TimeStopEffectExist)
            return ON_TIMESTOP;
        return battle.kivakiModeManager.ModeActive ? ON_TUWAWA : OFF;
    }
}
