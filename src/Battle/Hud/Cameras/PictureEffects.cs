using GwSystem.GwGraphics;
using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>
/// What lies over a battle's picture: its colours, its glow, its blur. The player's graphics setting leaves some of it out.
/// </summary>
public sealed class PictureEffects
{
    const float PlainGlow = 0.4f, GlowOfStrength = 0.12f, BlurStrength = 100;
    const float DarkRoom = 0.5f, DarkenSec = 0.1f, BrightenSec = 0.25f;

    readonly ChannelMixer mixer = new();
    SceneObject? cameraObject;
    float glow = PlainGlow, glowGoal = PlainGlow, glowSec, roomLight = 1;

    static int GraphicsLevel => SaveDataManager.Instance.systemSettings.GraphicsSetting;

    public COLOR_CORRECTION_TYPE ColorType => mixer.Type;

    /// <summary>A scene of its own is seen in its own colours; those of the fight come back after it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>The room steps back for as long as somebody uses his special skill.</summary>
    public bool IsRoomDark { get; set; }

    /// <summary>A camera that has them from now on.</summary>
    public void Begin(SceneObject camera)
    {
        cameraObject = camera;
        Reset();
        camera.Get<Camera>()!.Glow = PlainGlow;
    }

    public void SetColor(COLOR_CORRECTION_TYPE type, bool onFinalFrm)
    {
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

    public void ResetColor() => mixer.Reset();

    public void Blur(float distance, float endBlurSec, float endDistance)
    {
        if (GraphicsLevel < 3 || !cameraObject.Exists())
            return;
        var blur = cameraObject.Get<GwRadialBlur>() ?? cameraObject.Add<GwRadialBlur>();
        blur.Enabled = true;
        blur.Strength = BlurStrength;
        blur.Distance = distance;
        blur.EndBlurSec = blur.LerpBlurSec = endBlurSec;
        blur.EndDistance = endDistance;
        blur.IsLerp = endBlurSec > 0;
        blur.IncrementUsedCount();
    }

    /// <param name="force">For all who asked for it.</param>
    public void ResetBlur(bool force)
    {
        if (!cameraObject.Exists() || cameraObject.Get<GwRadialBlur>() is not { } blur)
            return;
        blur.Distance = 0;
        blur.IsLerp = false;
        if (force)
            blur.ForceDecrementUsedCount();
        else
            blur.DecrementUsedCount();
        if (blur.DisableRadialBlur)
            blur.Enabled = false;
    }

    public void Glow(float strength, float seconds, float endStrength)
    {
        glow = PlainGlow + strength * GlowOfStrength;
        glowGoal = PlainGlow + endStrength * GlowOfStrength;
        glowSec = seconds;
    }

    public void ResetGlow()
    {
        glow = glowGoal = PlainGlow;
        glowSec = 0;
    }

    public void Reset()
    {
        ResetColor();
        ResetBlur(force: true);
        ResetGlow();
        IsRoomDark = false;
    }

    /// <summary>Call it each frame, when the camera has moved.</summary>
    public void Update(Camera camera)
    {
        mixer.Update(camera, Clock.Delta, IsHidden);
        if (camera.Get<GwRadialBlur>() is { IsActive: true } blur)
            blur.UpdateMaterial();
        glow = glowSec > Clock.Delta ? float.Lerp(glow, glowGoal, Clock.Delta / glowSec) : glowGoal;
        glowSec = MathF.Max(0, glowSec - Clock.Delta);
        camera.Glow = glow;
        float step = (1 - DarkRoom) * Clock.Delta / (IsRoomDark ? -DarkenSec : BrightenSec);
        camera.RoomLight = roomLight = Math.Clamp(roomLight + step, DarkRoom, 1);
    }
}
