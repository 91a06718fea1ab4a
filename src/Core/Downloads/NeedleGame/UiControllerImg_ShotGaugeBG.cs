using System.Numerics;

namespace Qov;

/// <summary>
/// The gauge: a needle, the marker where the first tap caught it, a meter of strength and the zones to hit. Needle and marker
/// run from -320 to 320; the zones are measured from the gauge's left end.
/// </summary>
public partial class UiControllerImg_ShotGaugeBG : UiControllerInstance2
{
    const float HalfLength = 320, MarkerMiddle = 4, offset = HalfLength;

    [Authored] Image uiImg_PowerMator, uiImg_HitZone, uiImg_MaxZone, uiImg_StopPoint, uiImg_MoveLine;

    float moveSpeed = 2, changeScaleSpeed;

    /// <summary>The meter grows from the gauge's left end.</summary>
    protected override void onInit() => uiImg_PowerMator.Area.Pivot = new Vector2(0, 0.5f);

    /// <summary>Puts the needle; -1 is the left end, 1 the right one.</summary>
    public void SetCurrentBar(float par) => CurrentMoveLine(Math.Clamp(par, -1, 1) * HalfLength);

    public void CurrentMoveLine(float point) => SetX(uiImg_MoveLine, Math.Clamp(point, -HalfLength, HalfLength));

    public float GetMoveLinePos() => X(uiImg_MoveLine);

    /// <summary>Puts the marker where the needle is.</summary>
    public void CurrentStopPoint()
    {
        changeScaleSpeed = moveSpeed / Width(uiImg_PowerMator);
        SetX(uiImg_StopPoint, X(uiImg_MoveLine));
    }

    public float GetStopPoint() => X(uiImg_StopPoint) + offset + MarkerMiddle;

    public void ChangeMaterScale(float afterScale) =>
        uiImg_PowerMator.Object.LocalScale = uiImg_PowerMator.Object.LocalScale with { X = Math.Clamp(afterScale, 0, 1) };

    public float GetMaterScale() => uiImg_PowerMator.Object.LocalScale.X;

    public void SetSpeed(float speed) => moveSpeed = speed;

    public float GetSpeed() => moveSpeed;

    public float GetScaleSpeed() => changeScaleSpeed;

    float NeedleFromLeft => X(uiImg_MoveLine) + offset;

    /// <summary>The needle touches the zone that counts.</summary>
    public bool Hitting() =>
        NeedleFromLeft < Left(uiImg_HitZone) + Width(uiImg_HitZone) && Left(uiImg_HitZone) < NeedleFromLeft + Width(uiImg_MoveLine);

    /// <summary>It stands in the best zone.</summary>
    public bool Excelent()
    {
        float inZone = NeedleFromLeft + Width(uiImg_MoveLine) / 4 - Left(uiImg_MaxZone);
        return inZone >= 0 && inZone < Width(uiImg_MaxZone);
    }

    /// <summary>1 at the edge of the best zone on the needle's side, 0 at that of the zone that counts.</summary>
    public float GetPoint()
    {
        float hit = Left(uiImg_HitZone), max = Left(uiImg_MaxZone);
        if (max < NeedleFromLeft)
        {
            hit += Width(uiImg_HitZone);
            max += Width(uiImg_MaxZone);
        }
        float between = MathF.Abs(hit - max);
        return (between - MathF.Abs(NeedleFromLeft - max)) / between;
    }

    static float X(Image item) => item.Object.LocalPosition.X;

    static void SetX(Image item, float x) => item.Object.LocalPosition = item.Object.LocalPosition with { X = x };

    static float Width(Image item) => item.Area.Size.X;

    /// <summary>Where a zone begins, seen from the gauge's left end.</summary>
    float Left(Image item) => X(item) + item.Area.Min.X + offset;
}
