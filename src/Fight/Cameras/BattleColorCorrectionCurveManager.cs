using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>
/// The colours of the whole picture follow what happens in a battle: time stands still, somebody's presence is felt, the team rushes.
/// </summary>
public class BattleColorCorrectionCurveManager : BaseSingleton<BattleColorCorrectionCurveManager>
{
    static bool isSomebodyFelt;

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
    public void SetColor(COLOR_CORRECTION_TYPE color)
    {
        bool isGivenBack = color == OFF;
        if (isGivenBack)
            color = NextColor();
        if (!isGivenBack || color == OFF || color != Cameras?.CurrentColorCorrectionType) // what is there goes on
            Cameras?.SetColorCorrectionCurvesType(color, onFinalFrm: isGivenBack && color != OFF);
    }

    /// <summary>What the battle calls for now.</summary>
    static COLOR_CORRECTION_TYPE NextColor()
    {
        if (CameraManagerProxy.Mode == CameraManagerProxy.CameraMode.DtBattle)
            return dtbattle.BattleProxy.BattleManager is { } turns ? NextColor(turns) : OFF;
        var battle = BattleManager.Instance;
        if (battle.timeStopManager.TimeStopEffectExist)
            return ON_TIMESTOP;
        if (battle.mode != BattleManager.Mode.None && IsSomebodyFelt())
            return ON_YASMORTH;
        return battle.kivakiModeManager.ModeActive ? ON_TUWAWA : OFF;
    }

    static COLOR_CORRECTION_TYPE NextColor(dtbattle.BattleManager battle)
    {
        if (battle.timeStopManager.TimeStopEffectExist)
            return ON_TIMESTOP;
        if (battle.reversalManager.IsOverKillFinish())
            return ON_DT_REVERSAL_FINISH;
        return battle.reversalManager.IsOverKill() ? ON_DT_REVERSAL_LOOP : OFF;
    }

    /// <summary>There are models whose mere presence colours everything.</summary>
    static bool IsSomebodyFelt()
    {
        isSomebodyFelt = false;
        GameObjectManager.Instance.CheckAllObject(static (_, there) => !(isSomebodyFelt =
            there is CharacterObject { ModelParameter.yasmorthScreen: true, Visible: true, Object.ActiveInHierarchy: true }),
            GameObjectManager.ObjectType.Normal);
        return isSomebodyFelt;
    }
}
