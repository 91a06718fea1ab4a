namespace Qov;

/// <summary>
/// The device's settings. Changes go into the shared record at once; they are stored when the screen or the game closes, and then applied,
/// too, except that switches for sounds are heard at once.
/// </summary>
public partial class SystemConfigUIController : Component
{
    public enum MenuSlider { Graphic, Performance }
    public enum MenuToggle { BGM, SE, Voice, BattleCamera, TownCamera, EnemyHealthBar, GasyaProductionSkip, AwakeProductionSkip }

    /// <summary>A switch of the record, and the value that choice 0 of its toggle stands for.</summary>
    sealed record Switch(Func<SaveDataSystem, bool> Get, Action<SaveDataSystem, bool> Set, bool First = true);

    static readonly Switch[] switches =
    [
        new(s => s.SoundSetting[(int)SaveDataSystem.SoundCategory.BGM], (s, on) =>
            s.SoundSetting[(int)SaveDataSystem.SoundCategory.BGM] = on),
        new(s => s.SoundSetting[(int)SaveDataSystem.SoundCategory.SE], (s, on) =>
            s.SoundSetting[(int)SaveDataSystem.SoundCategory.SE] = on),
        new(s => s.SoundSetting[(int)SaveDataSystem.SoundCategory.VOICE], (s, on) =>
            s.SoundSetting[(int)SaveDataSystem.SoundCategory.VOICE] = on),
        new(s => s.CameraSetting[(int)SaveDataSystem.CameraCategory.Battle], (s, on) =>
            s.CameraSetting[(int)SaveDataSystem.CameraCategory.Battle] = on, First: false),
        new(s => s.CameraSetting[(int)SaveDataSystem.CameraCategory.Clan], (s, on) =>
            s.CameraSetting[(int)SaveDataSystem.CameraCategory.Clan] = on, First: false),
        new(s => s.EnableEnemyHitpoint, (s, on) => s.EnableEnemyHitpoint = on),
        new(s => s.GasyaProductionSkip, (s, on) => s.GasyaProductionSkip = on),
        new(s => s.AwakeProductionSkip, (s, on) => s.AwakeProductionSkip = on),
    ];

    /// <summary>In the order of <see cref="MenuSlider"/>.</summary>
    [Authored] List<Slider> sliders;

    /// <summary>In the order of <see cref="MenuToggle"/>, each with two choices.</summary>
    [Authored] List<BaseToggleGroup> toggles;

    SaveDataSystem currentSetting = null!;
    bool modified;

    protected override void OnFirstFrame()
    {
        currentSetting = SaveDataManager.Instance.systemSettings;
        modified = false;
        sliders[(int)MenuSlider.Graphic].Value = currentSetting.GraphicsSetting;
        sliders[(int)MenuSlider.Performance].Value = currentSetting.PerformanceSetting;
        for (int i = 0; i < sliders.Count; i++)
        {
            var slider = (MenuSlider)i;
            sliders[i].Changed += _ => OnSliderValueChanged(slider);
        }
        for (int i = 0; i < toggles.Count; i++)
        {
            var toggle = (MenuToggle)i;
            toggles[i].SetIsOnTrigger(switches[i].Get(currentSetting) == switches[i].First ? 0 : 1, isOn: true,
                forceIgnoreCallRegistFunc: true);
            toggles[i].AddListener(0, on => OnToggleValueChanged(toggle, 0, on));
            toggles[i].AddListener(1, on => OnToggleValueChanged(toggle, 1, on));
        }
    }

    protected override void OnDestroyed()
    {
        if (!modified)
            return;
        SaveDataManager.Instance.SaveSystemData(currentSetting);
        OptionSettingManager.Instance.SetGraphicsSetting();
        GameSoundUtil.UpdateSaveDataVolume();
    }

    protected override void OnAppQuit()
    {
        if (modified)
            SaveDataManager.Instance.SaveSystemData(currentSetting);
    }

    public void OnSliderValueChanged(MenuSlider slider)
    {
        int value = (int)sliders[(int)slider].Value;
        if (slider == MenuSlider.Graphic)
            currentSetting.GraphicsSetting = value;
        else
            currentSetting.PerformanceSetting = value;
        modified = true;
    }

    public void OnToggleValueChanged(MenuToggle toggle, int choice, bool turnedOn)
    {
        var item = switches[(int)toggle];
        bool value = choice == 0 ? item.First : !item.First;
        if (!turnedOn || item.Get(currentSetting) == value)
            return;
        item.Set(currentSetting, value);
        modified = true;
        if (toggle <= MenuToggle.Voice)
            GameSoundUtil.UpdateSaveDataVolume(); // who switches the music off wants to hear that it is
    }
}
