using System.Numerics;

namespace GwSystem.GwGraphics;

/// <summary>Smears the picture of the camera beside it away from a point. Several may ask for it: it counts them.</summary>
public partial class GwRadialBlur : Component
{
    readonly Material screenMat = new(Shader.RadialBlur);
    int usedCount;
    bool isShown;

    /// <summary>In shares of the picture, from its lower left corner.</summary>
    public Vector2 MovingCenter { get; set; } = new(0.5f);

    public float Distance { get; set; }
    public float Strength { get; set; }

    /// <summary>While <see cref="IsLerp"/>, the distance goes to the end's in so many seconds, of which some are left.</summary>
    public float EndBlurSec { get; set; }
    public float EndDistance { get; set; } = 1;
    public float LerpBlurSec { get; set; }
    public bool IsLerp { get; set; }

    /// <summary>Nobody needs it any more.</summary>
    public bool DisableRadialBlur => usedCount < 1;

    public void IncrementUsedCount() => usedCount++;
    public void DecrementUsedCount() => usedCount--;
    public void ForceDecrementUsedCount() => usedCount = 0;

    protected override void OnCreate() => SetMaterial();

    void SetMaterial()
    {
        screenMat.Set("_Center", new Vector4(MovingCenter, 0, 0));
        screenMat.Set("_SampleDist", Distance);
        screenMat.Set("_Strength", Strength);
    }

    /// <summary>The camera's manager calls it each frame while it is in use.</summary>
    public void UpdateMaterial()
    {
        if (!isShown)
            Get<Camera>()?.Effects.Add(screenMat);
        isShown = true;
        SetMaterial();
        if (!IsLerp)
            return;
        LerpBlurSec -= Clock.Delta;
        if (LerpBlurSec <= 0)
        {
            Distance = EndDistance;
            LerpBlurSec = 0;
            IsLerp = false;
        }
        else
            Distance = Math.Clamp(float.Lerp(Distance, EndDistance, 1 - (EndBlurSec > 0 ? Math.Clamp(LerpBlurSec / EndBlurSec, 0, 1) : 1)),
                0, 1);
    }

    protected override void OnDisabled()
    {
        Get<Camera>()?.Effects.Remove(screenMat);
        isShown = false;
    }
}
