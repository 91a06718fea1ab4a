/*
 * Lays colour correction, radial blur, glow, fades and wipes over the battle picture. Requests set
 * up the mixer, the blur component or the glow fields, and UpdateEffects carries them to the
 * camera by Clock.Delta. Fades and wipes go straight to the transition calls instead. The graphics
 * level can refuse colour corrections and blur, but not glow or transitions.
 */
using GwSystem.GwGraphics;
using static Qov.COLOR_CORRECTION_TYPE;
using static Qov.TransitionUIController;

namespace Qov.dtbattle;

// What lies over its picture. The player's graphics setting leaves some of it out.
public partial class CameraManager
{
    const float PlainGlow = 0.4f, GlowOfStrength = 0.12f, WipeSec = 0.3f, BlurStrength = 100;

    readonly ChannelMixer mixer = new();
    float glow = PlainGlow, glowGoal = PlainGlow, glowSec;

    static int GraphicsLevel => SaveDataManager.Instance.systemSettings.GraphicsSetting;

    public COLOR_CORRECTION_TYPE CurrentColorCorrectionType => mixer.Type;

    public void SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE type, bool onFinalFrm = false)
    {
        // A refused type leaves the mixer as it was. OFF passes at every level, so a running
        // correction can always be ended.
        if (IsColorAllowed(type, GraphicsLevel))
            mixer.Set(type, onFinalFrm);
    }

    /// <summary>Slow machines keep those that belong to the story of a fight.</summary>
    static bool IsColorAllowed(COLOR_CORRECTION_TYPE type, int level) => level switch
    {
        >= 3 => true,
        2 => type is not (ON_TIMESTOP or ON_DT_REVERSAL_IN or ON_DT_REVERSAL_LOOP),
        _ => type is ON_DT_REVERSAL_FINISH or OFF,
    };

    public void ResetColorCorrectionCurves() => mixer.Reset();

    public void ActivateRadialBlur(float distance, float endBlurSec, float endDistance)
    {
        if (GraphicsLevel < 3 || CameraObject is not { } camera)
            return;
        // The component is reused, so repeated requests overwrite its values instead of stacking
        // blurs.
        var blur = camera.Get<GwRadialBlur>() ?? camera.Add<GwRadialBlur>();
        blur.Enabled = true;
        blur.Strength = BlurStrength;
        blur.Distance = distance;
        blur.EndBlurSec = blur.LerpBlurSec = endBlurSec;
        blur.EndDistance = endDistance;
        blur.IsLerp = endBlurSec > 0;
        // Each activation counts as one use, and an unforced ResetRadialBlur gives back one.
        blur.IncrementUsedCount();
    }

    public void ResetRadialBlur(bool force)
    {
        if (CameraObject?.Get<GwRadialBlur>() is not { } blur)
            return;
        blur.Distance = 0;
        blur.IsLerp = false;
        if (force)
            blur.ForceDecrementUsedCount();
        else
            blur.DecrementUsedCount();
        // Asked only after the count has gone down, since the component stays enabled until it
        // reports that it may be disabled.
        if (blur.DisableRadialBlur)
            blur.Enabled = false;
    }

    public void ActivateGlowEffect(float blurSpread, float glowStrength, float endGlowSec, float endBlurSpread, float endGlowStrength)
    {
        // Strength is added to the plain glow: 5 gives 0.4 + 5 * 0.12 = 1.0, and 0 gives the plain
        // 0.4.
        glow = PlainGlow + glowStrength * GlowOfStrength;
        glowGoal = PlainGlow + endGlowStrength * GlowOfStrength;
        glowSec = endGlowSec;
    }

    public void DeactivateGlowEffect()
    {
        glow = glowGoal = PlainGlow;
        glowSec = 0;
    }

    public void SetScreenOverlay(SCREEN_OVERLAY_INTENSITY_TYPE reqType, float frames)
    {
        // Only the fades use this length; wipes take WipeSec whatever frames says.
        float seconds = frames / Clock.FrameRate;
        switch (reqType)
        {
            case SCREEN_OVERLAY_INTENSITY_TYPE.WHITE_IN: OpenFade(FadeType.White, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WHITE_OUT: CloseFade(FadeType.White, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.BLACK_IN: OpenFade(FadeType.Black, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.BLACK_OUT: CloseFade(FadeType.Black, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WIPE_IN: OpenWipe(WipeType.Normal, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WIPE_OUT: CloseWipe(WipeType.Normal, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.YARVU_IN: OpenWipe(WipeType.Yarvu, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.YARVU_OUT: CloseWipe(WipeType.Yarvu, WipeSec); break;
        }
    }

    public void ResetScreenOverlay() => Clear();

    public void SetProTransitions(PRO_TRANSITION_WIPE_TYPE type)
    {
        if (type == PRO_TRANSITION_WIPE_TYPE.IN)
            OpenWipe(WipeType.Normal, WipeSec);
        else if (type == PRO_TRANSITION_WIPE_TYPE.OUT)
            CloseWipe(WipeType.Normal, WipeSec);
    }

    /// <summary>
    /// Fades and wipes stay as they are; ResetScreenOverlay clears those.
    /// </summary>
    public void ResetImageEffect()
    {
        ResetColorCorrectionCurves();
        ResetRadialBlur(force: true);
        DeactivateGlowEffect();
    }

    void UpdateEffects(Camera camera)
    {
        mixer.Update(camera, Clock.Delta);
        if (camera.Get<GwRadialBlur>() is { IsActive: true } blur)
            blur.UpdateMaterial();
        // Dividing by the time still left makes the change even: from 1.0 to 0.4 with 0.3 s left
        // and steps of 0.1 s, glow goes to 0.8, 0.6, 0.4. The test also keeps a glowSec of 0 out
        // of the division and lands the last step exactly on the goal.
        glow = glowSec > Clock.Delta ? float.Lerp(glow, glowGoal, Clock.Delta / glowSec) : glowGoal;
        glowSec = MathF.Max(0, glowSec - Clock.Delta);
        camera.Glow = glow;
    }
}
