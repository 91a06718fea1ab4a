namespace Qov;

/// <summary>Turns the player's levels of graphics and speed into what the engine does.</summary>
public class OptionSettingManager : BaseSingleton<OptionSettingManager>
{
    const int Low = 1, WithoutCorrection = 2, Fast = 2;

    static SaveDataSystem Settings => SaveDataManager.Instance.systemSettings;

    public void SetGraphicsSetting()
    {
        int level = Settings.GraphicsSetting;
        QualitySettings.Level = level == Low ? Quality.Low : Quality.Standard;
        var camera = CameraManagerProxy.CurrentManager;
        camera?.SetColorCorrection(level is not (Low or WithoutCorrection));
        camera?.SetStylizedFog(level != Low);
        SetPeformanceSetting();
    }

    public void SetPeformanceSetting() => TimeManager.TargetFrameRate = Settings.PerformanceSetting == Fast ? 60 : 30;

    /// <summary>After the gacha's stage.</summary>
    public void ResetQuarityLv()
    {
        QualitySettings.Level = Settings.GraphicsSetting == Low ? Quality.Low : Quality.Standard;
        SetPeformanceSetting();
    }

    /// <summary>The gacha's stage shows all that the machine can do.</summary>
    public void SetGashaQuarityLv()
    {
        QualitySettings.Level = Quality.Best;
        SetPeformanceSetting();
    }
}
