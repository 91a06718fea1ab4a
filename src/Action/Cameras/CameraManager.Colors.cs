using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

// The colours of the picture tell what happens: time stands still, somebody's presence is felt, the team rushes.
public partial class CameraManager
{
    const int LeastGraphics = 3;

    static bool isSomebodyFelt;

    public COLOR_CORRECTION_TYPE BattleColor
    {
        get
        {
            var battle = BattleManager.Instance;
            if (battle.timeStopManager.TimeStopEffectExist)
                return ON_TIMESTOP;
            if (battle.mode != BattleManager.Mode.None && IsSomebodyFelt())
                return ON_YASMORTH;
            return battle.kivakiModeManager.ModeActive ? ON_TUWAWA : OFF;
        }
    }

    /// <summary>Slow machines show the fight in its own colours; those that are there already can always go.</summary>
    public void SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE type, bool onFinalFrm = false)
    {
        if (type == OFF || SaveDataManager.Instance.systemSettings.GraphicsSetting >= LeastGraphics)
            Effects.SetColor(type, onFinalFrm);
    }

    /// <summary>Whoever moves by hand needs to see where: only battles in turns are blurred.</summary>
    public void ActivateRadialBlur(float distance, float endBlurSec, float endDistance) { }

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
