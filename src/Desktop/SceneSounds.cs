using System.Collections;
using Qov.Content;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Lets a scene sound that is shown alone: its buttons, and blows and voices on the bench.</summary>
sealed class SceneSounds : Component
{
    public static IEnumerator Open()
    {
        yield return GameSoundUtil.BindCPK("common", ResourceConst.SoundCommonPath, inApp: false);
        GameSoundUtil.SetupDefaultSoundCue(Content.ContentKeys.Load(new ContentOptions()).soundkey);
    }
}
