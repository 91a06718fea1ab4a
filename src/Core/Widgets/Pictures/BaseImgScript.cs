using System.Collections;

namespace GwSystem.GwUI;

/// <summary>A colour that a gauge has up to a share of its length.</summary>
[Authored]
public partial class ColorSettingInfo
{
    public Color color = Color.Black;

    /// <summary>In percent.</summary>
    public int thresholdMax = 0;
}

/// <summary>A picture that fades in, or a gauge.</summary>
public partial class BaseImgScript : Component
{
    [Authored(Optional = true)] public Image? image;

    /// <summary>How much of a full turn the gauge covers when it is full, in degrees.</summary>
    [Authored] public float eulerMax = 360;

    [Authored] public float fadeInTimeSec = 0;
    [Authored] public float fadeInWaitTimeSec = 0;
    [Authored] public List<ColorSettingInfo> colorInfoList = [];

    Routine? fade;
    Action? faded;

    public double FillAmountDefaultValue { get; private set; }
    public double FillAmountMax { get; private set; }

    Image? Shown => image ??= Get<Image>();

    protected override void OnFirstFrame() => UpdateFill();

    /// <summary>Made once: lists show pictures all the time.</summary>
    Action Faded => faded ??= () => fade = null;

    protected override void OnEnabled() => fade = ContinueFadeIn(this, fade, Shown, fadeInTimeSec, fadeInWaitTimeSec, Faded);

    protected override void OnDestroyed() => RemoveSprite();

    // Pictures

    /// <summary>Shows a picture, fading it in.</summary>
    public void SetSprite(Sprite? sprite)
    {
        if (Shown is not { } shown)
            return;
        shown.Sprite = sprite;
        fade = StartFadeIn(this, fade, shown, fadeInTimeSec, fadeInWaitTimeSec, Faded);
    }

    /// <summary>Shows a picture as it is.</summary>
    public void SetImageSprite(Sprite? sprite) => Shown?.Sprite = sprite;

    public void RemoveSprite() => SetImageSprite(null);

    public void SetImageColor(float r, float g, float b, float a) => Shown?.Color = new Color(r, g, b, a);

    public void SetImageEnable(bool enable) => Shown?.Enabled = enable;

    public void SetActive(bool active) => Object.Active = active;

    // Gauges

    /// <summary>Fills the gauge.</summary>
    public void SettingUpdate(double setValue, double maxValue)
    {
        FillAmountMax = maxValue;
        SettingUpdate(setValue);
    }

    public void SettingUpdate(double setValue)
    {
        FillAmountDefaultValue = setValue;
        UpdateFill();
    }

    public bool IsFill() => FillAmountDefaultValue == FillAmountMax;

    void UpdateFill()
    {
        if (Shown is not { Fill: not Fill.Whole } shown)
            return;
        shown.FillAmount = FillAmountMax == 0 ? 0 : (float)(FillAmountDefaultValue / FillAmountMax * (eulerMax / 360));
        if (FillAmountMax == 0 || colorInfoList.Count == 0)
            return;
        float percent = shown.FillAmount * 100;
        shown.Color = ColorAt(percent);
    }

    Color ColorAt(float percent)
    {
        foreach (var setting in colorInfoList) // gauges are set in each frame
            if (setting.thresholdMax >= percent)
                return setting.color;
        return Color.White;
    }

    // Fading in

    /// <summary>Begins to fade a new picture in; on a hidden object it is simply there. Returns the running fade.</summary>
    internal static Routine? StartFadeIn(Component owner, Routine? current, Image image, float fadeInTimeSec, float fadeWaitTimeSec,
        Action endCallback)
    {
        current?.Stop();
        image.Color = image.Color.WithAlpha(1);
        if (!owner.Object.ActiveInHierarchy || fadeInTimeSec == 0)
            return null;
        var fade = owner.Start(SetFadeIn(image, fadeInTimeSec, fadeWaitTimeSec, endCallback));
        return fade.IsDone ? null : fade;
    }

    /// <summary>Fades a picture in over so many frames as the times say.</summary>
    public static IEnumerator SetFadeIn(Image? image, float fadeInTimeSec, float fadeWaitTimeSec, Action? endCallback)
    {
        if (image is null)
            yield break;
        var color = image.Color.WithAlpha(1);
        image.Color = color.WithAlpha(0);
        for (int frames = (int)(fadeWaitTimeSec * TimeManager.TargetFrameRate); frames > 0; frames--)
            yield return null;
        int steps = (int)(fadeInTimeSec * TimeManager.TargetFrameRate);
        for (int i = 1; i <= steps; i++)
        {
            image.Color = image.Color.WithAlpha((float)i / steps);
            yield return null;
        }
        image.Color = color;
        endCallback?.Invoke();
    }

    /// <summary>The object is shown again, and its hiding has ended the fade: begins it anew if it wasn't through.</summary>
    public static Routine? ContinueFadeIn(Component owner, Routine? current, Image? image, float fadeInTimeSec, float fadeWaitTimeSec,
        Action endCallback)
    {
        if (current is null || image is null)
            return null;
        current?.Stop();
        return image.Color.A == 1 ? null : StartFadeIn(owner, null, image, fadeInTimeSec, fadeWaitTimeSec, endCallback);
    }
}
