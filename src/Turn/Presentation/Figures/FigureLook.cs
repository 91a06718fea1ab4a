using System.Numerics;

namespace Qov.dtbattle;

/// <summary>How much of a figure is seen: it fades from one value to another. 1 is all.</summary>
public sealed class CharacterDither
{
    float startValue, endValue = 1, time, endTime;

    public float Value { get; private set; } = 1;

    public void Set(float value, float seconds)
    {
        startValue = Value;
        endValue = value;
        time = 0;
        endTime = seconds;
        if (seconds <= 0)
            Value = value;
    }

    public void Update(float deltaTime)
    {
        if (time >= endTime)
            return;
        time = MathF.Min(time + deltaTime, endTime);
        Value = float.Lerp(startValue, endValue, time / endTime);
    }
}

/// <summary>What happens to a figure's own picture: struck, it lights up and shivers; in the way of the camera it fades.</summary>
sealed class FigureLook
{
    const float FadeSpeed = 7;

    readonly StruckLook struck = new();
    float clear = 1, shown = 1;

    public CharacterDither Dither { get; } = new();

    /// <summary>Others are in the picture now: it must not stand before them.</summary>
    public bool GivesWay { get; set; }

    /// <summary>It lights up in this very picture.</summary>
    public void OnStruck(CharacterObject? model) => struck.Strike(model, Vector3.UnitX / 2);

    /// <param name="isHeld">It stands in the blow.</param>
    public void Update(CharacterObject model, float deltaTime, bool isHeld)
    {
        Dither.Update(deltaTime);
        var offset = struck.Update(model, Clock.Delta, isHeld); // a blow's light fades in stopped time too
        model.Figure?.LocalPosition = offset;
    }

    /// <summary>Call it when the camera stands where this picture is seen from: after a cut nobody is in its way for even a
    /// moment.</summary>
    public void GiveWay(CharacterObject model)
    {
        var camera = CameraManager.Instance;
        float wanted = camera.SeesPast(model.Handle, model.Position, GivesWay);
        clear = float.Lerp(clear, wanted, 1 - MathF.Exp(-FadeSpeed * Clock.RealDelta));
        if (camera.PlaysShot || camera.HasCut || MathF.Abs(clear - wanted) < 0.01f)
            clear = wanted;
        Draw(model, clear * Dither.Value);
    }

    void Draw(CharacterObject model, float value)
    {
        if (shown == value)
            return;
        shown = value;
        model.IsFaded = value < 0.5f;
        model.SetLook("_DitherAlpha", new Vector4(value));
    }
}
