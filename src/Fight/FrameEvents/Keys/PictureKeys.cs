/*
 * Holds the data of the keys that change the picture; nothing here acts. Each class adds its own
 * values to the times, the clip name and the stage bits of FrameEventKeyData. FrameEventPlayer
 * compares beginSec with its own time and hands a key that is due to FrameEventHandlers.
 */
namespace Qov;

// What changes the whole picture, or how the character looks in it.

/// <summary>Shows or hides the map.</summary>
[Authored]
public sealed partial class FrameEventKeyBGDRData : FrameEventKeyData
{
    public bool Draw = true;
}

[Authored]
public sealed partial class FrameEventKeySHKEData : FrameEventKeyData
{
    public int shakeLevel = 0;

    /// <summary>
    /// Here invokeEveryLoop has no say. From the second round of a loop on, FrameEventPlayer skips
    /// a key for which this is false, so a shake comes again in each round even if the flag was
    /// left unset.
    /// </summary>
    public override bool RepeatsInLoops => true;
}

[Authored]
public sealed partial class FrameEventKeyCCOLData : FrameEventKeyData
{
    public bool IsCharacterLightColor;
    public Color CharacterLightColor = Color.White;
}

/// <summary>Fades the character.</summary>
[Authored]
public sealed partial class FrameEventKeyDITHData : FrameEventKeyData
{
    public float Value = 1, Time = 0;
}

public enum ImpactRangeType { NotImpact, Self, All }

[Authored]
public sealed partial class FrameEventKeyGLOWData : FrameEventKeyData
{
    public string manageId = "";
    public bool IsGlowEffect;
    public ImpactRangeType GlowEffectImpactRangeType = ImpactRangeType.NotImpact;
    public float blurSpread = 0, glowStrength = 0, endGlowSec = 0, endBlurSpread = 0, endGlowStrength = 0;
}

[Authored]
public sealed partial class FrameEventKeyIMEFData : FrameEventKeyData
{
    public SCREEN_OVERLAY_INTENSITY_TYPE ScreenOverlayType = SCREEN_OVERLAY_INTENSITY_TYPE.NON;

    /// <summary>In frames.</summary>
    public float ScreenOverlayTime = 30;

    public COLOR_CORRECTION_TYPE ColorCorrectionType = COLOR_CORRECTION_TYPE.NON;
    public PRO_TRANSITION_WIPE_TYPE ProTransitionWipeType = PRO_TRANSITION_WIPE_TYPE.NON;
}

[Authored]
public sealed partial class FrameEventKeyBLURData : FrameEventKeyData
{
    public string manageId = "";
    public bool IsRadialBlur;
    public float Distance = 0, endBlurSec = 0, endDistance = 0;
}
