using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

// The colours of the picture tell what happens: time stands still, somebody's presence is felt, the team rushes.
public partial class CameraManager
{
    const int LeastGraphics = 3;
    const string SubCameraName = "SubCamera";

    /// <summary>Who fights, the lights of blows, and what is right before the eye.</summary>
    const uint Spared = 1u << (int)CollisionLayer.PlayerImageEffectNon | 1u << (int)CollisionLayer.EnemyImageEffectNon
        | 1u << (int)CollisionLayer.ScreenEffect;

    static bool isSomebodyFelt;

    /// <summary>While the picture is coloured, it draws those over it who keep their own colours.</summary>
    Camera subCamera = null!;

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

    /// <summary>It paints among what the main one has painted: walls still hide who is behind them.</summary>
    static Camera CreateSubCamera(SceneObject main)
    {
        var camera = new SceneObject(SubCameraName, main).Add<Camera>();
        camera.Enabled = false;
        camera.Clearing = Clearing.Nothing;
        camera.Layers = Spared;
        return camera;
    }

    void UpdateSubCamera(Camera main)
    {
        subCamera.Enabled = Effects.IsColored;
        main.Layers = Effects.IsColored ? ~Spared : uint.MaxValue;
        if (!Effects.IsColored)
            return;
        subCamera.Fov = main.Fov;
        subCamera.Near = main.Near;
        subCamera.Far = main.Far;
        subCamera.Outlook = main.Outlook;
        subCamera.RoomLight = main.RoomLight;
        subCamera.GlowSpread = main.GlowSpread;
        subCamera.Glow = main.Glow;
        main.Glow = 0; // what both have painted shines together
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
