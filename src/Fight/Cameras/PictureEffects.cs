using GwSystem.GwGraphics;
using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>
/// What lies over a battle's picture: its colours, its glow, its blur. The player's graphics setting leaves some of it out.
/// </summary>
public sealed class PictureEffects
{
    const float BlurStrength = 100;
    const float DarkRoom = 0.5f, DarkenSec = 0.1f, BrightenSec = 0.25f;

    readonly ChannelMixer mixer;
    SceneObject? cameraObject;
    Shine glow = Shine.Plain, glowGoal = Shine.Plain;
    float glowSec, roomLight = 1;

    /// <param name="softness">How much coloured pictures are dimmed where they would glare.</param>
    public PictureEffects(float softness = 0) => mixer = new() { Softness = softness };

    static int GraphicsLevel => SaveDataManager.Instance.systemSettings.GraphicsSetting;

    public COLOR_CORRECTION_TYPE ColorType => mixer.Type;

    /// <summary>The picture isn't seen in its own colours now.</summary>
    public bool IsColored => mixer.Type != NON && !IsHidden;

    /// <summary>A scene of its own is seen in its own colours; those of the fight come back after it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>The room steps back for as long as somebody uses his special skill.</summary>
    public bool IsRoomDark { get; set; }

    /// <summary>A camera that has them from now on.</summary>
    public void Begin(SceneObject camera)
    {
        cameraObject = camera;
        camera.Need<GwRadialBlur>().Enabled = false;
        Reset();
        Shine.Plain.Show(camera.Get<Camera>()!);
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
        if (GraphicsLevel < 3 || !cameraObject.Exists() || cameraObject.Get<GwRadialBlur>() is not { } blur)
            return;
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

    /// <summary>How much bright things shine beyond what they always do, and how far.</summary>
    public readonly record struct Shine(float Strength, float Spread)
    {
        const float PlainStrength = 0.4f, OfStrength = 0.12f, OfSpread = 0.25f;

        public static readonly Shine Plain = default;

        public static Shine Lerp(in Shine from, in Shine to, float way) =>
            new(float.Lerp(from.Strength, to.Strength, way), float.Lerp(from.Spread, to.Spread, way));

        public void Show(Camera camera)
        {
            camera.Glow = PlainStrength + Strength * OfStrength;
            camera.GlowSpread = 1 + Spread * OfSpread;
        }
    }

    /// <summary>From one to the other in so many seconds; without a time the first one stays.</summary>
    public void Glow(Shine from, float seconds, Shine to)
    {
        glow = from;
        glowSec = seconds;
        glowGoal = seconds > 0 ? to : from;
    }

    public void ResetGlow() => Glow(Shine.Plain, 0, Shine.Plain);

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
        glow = glowSec > Clock.Delta ? Shine.Lerp(glow, glowGoal, Clock.Delta / glowSec) : glowGoal;
        glowSec = MathF.Max(0, glowSec - Clock.Delta);
        glow.Show(camera);
        float step = (1 - DarkRoom) * Clock.Delta / (IsRoomDark ? -DarkenSec : BrightenSec);
        camera.RoomLight = roomLight = Math.Clamp(roomLight + step, DarkRoom, 1);
    }
}
