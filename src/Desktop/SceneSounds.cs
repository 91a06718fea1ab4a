using System.Collections;
using GwSystem.GwFrameWork;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using GwSystem.GwSound;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>The few managers that widgets need, for a scene that is shown alone: clocks, texts, touches and sounds.</summary>
sealed class SceneSounds : Component
{
    protected override void OnCreate()
    {
        TimeManager.CreateInstance();
        TouchManager.CreateInstance().Init();
        ResourceManager.CreateInstance();
        TextManager.CreateInstance().Init();
        TextManager.Instance.SetupInApp();
        XorCrypt.SetKey(ResourceConst.InAppAssetBundleName);
        SoundPlayerManager.CreateInstance().Init();
        new SoundManagerSettings().Apply();
        Start(Open());
    }

    protected override void OnFrame()
    {
        TimeManager.Instance.OnFrame();
        TouchManager.Instance.OnFrame();
        SoundPlayerManager.Instance.OnFrame();
    }

    static IEnumerator Open()
    {
        yield return GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true);
        SaveDataManager.CreateInstance();
        GameSoundUtil.SetupInAppSoundCue();
    }
}
