using System.Collections;
using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Lets the buttons of a scene sound that is shown alone.</summary>
sealed class SceneSounds : Component
{
    protected override void OnCreate() => Start(Open());

    static IEnumerator Open()
    {
        XorCrypt.SetKey(ResourceConst.InAppAssetBundleName);
        yield return GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true);
        GameSoundUtil.SetupInAppSoundCue();
    }
}
