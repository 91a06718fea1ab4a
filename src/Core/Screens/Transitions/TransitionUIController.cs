/*
 * Covers and uncovers the screen through static methods that act on the one living instance, so
 * callers need no reference to it. Opening, closing and showing pass through Alone, which clears
 * the rest if the mode asks for it and returns the wipe or fade to play. OnFrameEnd then steps all
 * four in each frame. Without an instance the calls do nothing and the questions answer false.
 */
namespace Qov;

/// <summary>Wipes and fades over everything. Open covers the screen, close uncovers it.</summary>
public partial class TransitionUIController : Component
{
    public enum WipeType { Unknown, Normal, Yarvu }

    public enum FadeType { Unknown, Black, White }

    public enum ClearOnPlayModeType
    {
        /// <summary>What plays hides the others first.</summary>
        AllClear,

        /// <summary>A fade may lie over a wipe.</summary>
        Stay,
    }

    /// <summary>
    /// Kept because Enum.GetValues builds a new array on each call. Unknown is among the values but
    /// does no harm, as GetWipe and GetFade give null for it.
    /// </summary>
    static readonly WipeType[] wipes = Enum.GetValues<WipeType>();
    static readonly FadeType[] fades = Enum.GetValues<FadeType>();
    static TransitionUIController? instance;

    [Authored] TransitionUIInfo wipe, yarvuWipe, whiteFade, blackFade;

    /// <summary>Holds until <see cref="Clear"/>.</summary>
    public static ClearOnPlayModeType ClearOnPlayMode { get; set; }

    public static bool IsWipeOpen => Wipes(static info => info.IsOpen);
    public static bool IsWipeAnim => Wipes(static info => info.IsAnim);
    public static bool IsWipeWait => Wipes(static info => info.IsWait);
    public static bool IsFadeOpen => Fades(static info => info.IsOpen);
    public static bool IsFadeAnim => Fades(static info => info.IsAnim);
    public static bool IsFadeWait => Fades(static info => info.IsWait);
    public static bool IsWait => IsWipeWait || IsFadeWait;
    public static bool IsWipeOpenWait => IsWipeOpen || IsWipeWait;
    public static bool IsFadeOpenWait => IsFadeOpen || IsFadeWait;
    public static bool IsOpenWait => IsWipeOpenWait || IsFadeOpenWait;

    /// <summary>
    /// Null for Unknown and also while no instance exists, so callers have to use the result with a
    /// null check.
    /// </summary>
    public static TransitionUIInfo? GetWipe(WipeType type) => type switch
    {
        WipeType.Normal => instance?.wipe,
        WipeType.Yarvu => instance?.yarvuWipe,
        _ => null,
    };

    public static TransitionUIInfo? GetFade(FadeType type) => type switch
    {
        FadeType.Black => instance?.blackFade,
        FadeType.White => instance?.whiteFade,
        _ => null,
    };

    public static void OpenWipe(WipeType type, float seconds) => Alone(type)?.Open(seconds);
    /// <summary>
    /// Closing clears the others too: in AllClear mode, closing the Normal wipe hides the Yarvu
    /// wipe and both fades at once.
    /// </summary>
    public static void CloseWipe(WipeType type, float seconds) => Alone(type)?.Close(seconds);
    public static void ShowWipeScreen(WipeType type) => Alone(type)?.Show();
    public static void OpenFade(FadeType type, float seconds) => Alone(type)?.Open(seconds);
    public static void CloseFade(FadeType type, float seconds) => Alone(type)?.Close(seconds);
    public static void ShowFadeScreen(FadeType type) => Alone(type)?.Show();

    /// <summary>Hides all wipes and fades but these.</summary>
    public static void ClearOtherUI(WipeType wipe, FadeType fade)
    {
        // Unknown spares nothing of its kind. With Normal and Unknown, for example, the Yarvu wipe
        // and both fades are cleared and only the Normal wipe stays.
        foreach (var type in wipes)
            if (type != wipe)
                GetWipe(type)?.Clear();
        foreach (var type in fades)
            if (type != fade)
                GetFade(type)?.Clear();
    }

    public static void Clear()
    {
        // The mode is static and outlives the instance. As OnFirstFrame calls this, a mode set
        // before the first frame is lost.
        ClearOnPlayMode = ClearOnPlayModeType.AllClear;
        ClearOtherUI(WipeType.Unknown, FadeType.Unknown);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnFirstFrame() => Clear();

    protected override void OnDestroyed()
    {
        // If a newer instance has already taken the place, the old one must not clear it when it
        // goes.
        if (instance == this)
            instance = null;
    }

    protected override void OnFrameEnd()
    {
        wipe.Step();
        yarvuWipe.Step();
        whiteFade.Step();
        blackFade.Step();
    }

    static TransitionUIInfo? Alone(WipeType type)
    {
        // In Stay mode nothing is cleared, so a second wipe too may lie over the first, not just a
        // fade.
        if (ClearOnPlayMode == ClearOnPlayModeType.AllClear)
            ClearOtherUI(type, FadeType.Unknown);
        return GetWipe(type);
    }

    static TransitionUIInfo? Alone(FadeType type)
    {
        if (ClearOnPlayMode == ClearOnPlayModeType.AllClear)
            ClearOtherUI(WipeType.Unknown, type);
        return GetFade(type);
    }

    /// <summary>
    /// True if either wipe answers yes; the second is asked only when the first says no.
    /// </summary>
    static bool Wipes(Func<TransitionUIInfo, bool> ask) => instance is { } ui && (ask(ui.wipe) || ask(ui.yarvuWipe));

    static bool Fades(Func<TransitionUIInfo, bool> ask) => instance is { } ui && (ask(ui.blackFade) || ask(ui.whiteFade));
}
