using GwSystem.GwGraphics;

namespace Qov;

/// <summary>Turns the player's levels of graphics and speed into what the engine does.</summary>
public class OptionSettingManager : BaseSingleton<OptionSettingManager>
{
    const int Low = 1, Fast = 2;

    static SaveDataSystem Settings => SaveDataManager.Instance.systemSettings;

    public void SetGraphicsSetting()
    {
        SetQuality(Settings.GraphicsSetting == Low ? Quality.Low : Quality.Standard);
        SetPeformanceSetting();
    }

    public void SetPeformanceSetting() => TimeManager.TargetFrameRate = Settings.PerformanceSetting == Fast ? 60 : 30;

    /// <summary>After the gacha's stage.</summary>
    public void ResetQuarityLv()
    {
        SetQuality(Settings.GraphicsSetting == Low ? Quality.Low : Quality.Standard);
        SetPeformanceSetting();
    }

    /// <summary>The gacha's stage shows all that the machine can do.</summary>
    public void SetGashaQuarityLv()
    {
        if (Device.Window is not { Graphics.IsSoftware: true }) // where the processor draws, it can do no more
            SetQuality(Quality.Best);
        SetPeformanceSetting();
    }

    static void SetQuality(Quality level)
    {
        QualitySettings.Level = level;
        int share = level == Quality.Low ? 2 : 1;
        ScreenManager.SetResolution(GameConst.DefaultScreenWidth / share, GameConst.DefaultScreenHeight / share);
    }
}
