using System.Collections;
using GwSystem.GwSecurity;
using GwSystem.GwSound;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Lets the buttons of a scene sound that is shown alone.</summary>
sealed class SceneSounds : Component
{
    protected override void OnCreate()
    {
        XorCrypt.SetKey(ResourceConst.InAppAssetBundleName);
        SoundPlayerManager.CreateInstance().Init();
        new SoundManagerSettings().Apply();
        Start(Open());
    }

    protected override void OnFrame() => SoundPlayerManager.Instance.OnFrame();

    static IEnumerator Open()
    {
        yield return GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true);
        SaveDataManager.CreateInstance();
        GameSoundUtil.SetupInAppSoundCue();
    }
}
