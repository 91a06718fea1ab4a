using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>A stone that passes over the picture: what changes behind it is not seen.</summary>
public static class Wipe
{
    const float Seconds = 0.35f;

    /// <summary>Width of the picture by its height.</summary>
    const float Aspect = 1280f / 720;

    /// <summary>Covers the picture. It stays covered until it is opened, or a new screen comes.</summary>
    /// <param name="type">Where to the stone moves: right and down, up …</param>
    public static IEnumerator Close(InWipeType type = InWipeType.Normal)
    {
        if (TransitionUIController.IsOpenWait)
            yield break;
        Turn((int)type);
        if (type == InWipeType.White)
            TransitionUIController.OpenFade(TransitionUIController.FadeType.White, Seconds);
        else
            TransitionUIController.OpenWipe(TransitionUIController.WipeType.Normal, Seconds);
        yield return Wait.While(IsMoving, "the wipe to cover the picture");
    }

    /// <summary>Covers the picture at once, while something else still does.</summary>
    public static void Show() => TransitionUIController.ShowWipeScreen(TransitionUIController.WipeType.Normal);

    static bool IsMoving() => TransitionUIController.IsWipeAnim || TransitionUIController.IsFadeAnim;

    /// <summary>Whatever its way, it is large enough to cover all of the picture.</summary>
    static void Turn(int type)
    {
        float degrees = (InWipeType)type switch
        {
            InWipeType.RU => 24,
            InWipeType.Up => 90,
            InWipeType.LU => 156,
            InWipeType.RD => -24,
            InWipeType.Down => -90,
            InWipeType.LD => -156,
            _ => 0,
        };
        if (TransitionUIController.GetWipe(TransitionUIController.WipeType.Normal)?.animator.Object is not { } stone)
            return;
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        stone.LocalAngles = new(0, 0, degrees);
        stone.LocalScale = new Vector3(MathF.Abs(cos) + Aspect * MathF.Abs(sin));
    }

    static readonly IEnumerable intoTheDark = Blinking(into: true), outOfIt = Blinking(into: false);
    static readonly Wait blink = Wait.While(static () => TransitionUIController.IsFadeAnim, "a blink");

    /// <summary>A blink, where even a wipe would hold the player up: into the dark, and out of it again.</summary>
    public static IEnumerator Blink(bool into) => (into ? intoTheDark : outOfIt).GetEnumerator();

    static IEnumerable Blinking(bool into)
    {
        const float In = 0.1f, Out = 0.2f;
        if (into)
            TransitionUIController.OpenFade(TransitionUIController.FadeType.Black, In);
        else
            TransitionUIController.CloseFade(TransitionUIController.FadeType.Black, Out);
        yield return blink;
    }

    public static IEnumerator Open(OutWipeType type = OutWipeType.Normal)
    {
        if (TransitionUIController.IsFadeOpen)
            TransitionUIController.CloseFade(TransitionUIController.FadeType.White, Seconds);
        else
        {
            Turn((int)type);
            TransitionUIController.CloseWipe(TransitionUIController.WipeType.Normal, Seconds);
        }
        yield return Wait.While(IsMoving, "the wipe to pass");
    }
}
