using System.Collections;

namespace Qov;

/// <summary>A stone that passes over the picture: what changes behind it is not seen.</summary>
public static class Wipe
{
    const float Seconds = 0.35f;

    /// <summary>Covers the picture. It stays covered until it is opened, or a new screen comes.</summary>
    public static IEnumerator Close()
    {
        if (TransitionUIController.IsWipeOpenWait)
            yield break;
        TransitionUIController.OpenWipe(TransitionUIController.WipeType.Normal, Seconds);
        yield return Wait.While(static () => TransitionUIController.IsWipeAnim, "the wipe to cover the picture");
    }

    /// <summary>A blink, where even a wipe would hold the player up: into the dark, and out of it again.</summary>
    public static IEnumerator Blink(bool into)
    {
        const float In = 0.1f, Out = 0.2f;
        if (into)
            TransitionUIController.OpenFade(TransitionUIController.FadeType.Black, In);
        else
            TransitionUIController.CloseFade(TransitionUIController.FadeType.Black, Out);
        yield return Wait.While(static () => TransitionUIController.IsFadeAnim, "a blink");
    }

    public static IEnumerator Open()
    {
        TransitionUIController.CloseWipe(TransitionUIController.WipeType.Normal, Seconds);
        yield return Wait.While(static () => TransitionUIController.IsWipeAnim, "the wipe to pass");
    }
}
