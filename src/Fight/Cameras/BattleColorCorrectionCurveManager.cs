using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>
/// The colours of the whole picture follow what happens in a battle: time stands still, somebody's presence is felt, the team rushes.
/// </summary>
public class BattleColorCorrectionCurveManager : BaseSingleton<BattleColorCorrectionCurveManager>
{
    COLOR_CORRECTION_TYPE look = OFF;

    static ICameraManager? Cameras => CameraManagerProxy.CurrentManager;

    /// <summary>What the battle calls for now.</summary>
    static COLOR_CORRECTION_TYPE WantedColor => Cameras?.BattleColor ?? OFF;

    public override void OnFrame()
    {
        if (CameraManagerProxy.Mode != CameraManagerProxy.CameraMode.ActionBattle)
            return;
        var now = WantedColor;
        if (now == look)
            return;
        look = now;
        Cameras?.SetColorCorrectionCurvesType(look);
    }

    /// <summary>Somebody asks for a look of his own. When he gives it back, the battle's returns at once.</summary>
    public void SetColor(COLOR_CORRECTION_TYPE color)
    {
        bool isGivenBack = color == OFF;
        if (isGivenBack)
            color = WantedColor;
        if (!isGivenBack || color == OFF || color != Cameras?.CurrentColorCorrectionType) // what is there goes on
            Cameras?.SetColorCorrectionCurvesType(color, onFinalFrm: isGivenBack && color != OFF);
    }
}
