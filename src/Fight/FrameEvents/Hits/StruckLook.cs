using System.Numerics;

namespace Qov;

/// <summary>A figure that is struck lights up and is jolted away from the blow; it shivers as long as it stands in it.</summary>
public sealed class StruckLook
{
    const float FlashSec = 0.13f, FlashLight = 1f, JoltWidth = 0.07f;

    float flash, light = 1;
    Vector3 jolt;

    /// <summary>It lights up in this very picture.</summary>
    /// <param name="way">Where the blow drives it, as it sees it; with its strength as length, 1 for a heavy one.</param>
    public void Strike(VisibleObject? model, Vector3 way)
    {
        flash = 1;
        jolt = way;
        if (model is not null)
            Light(model, 1 + FlashLight);
    }

    /// <param name="isHeld">It stands in the blow.</param>
    /// <returns>How far its figure is from where it should be.</returns>
    public Vector3 Update(VisibleObject model, float deltaTime, bool isHeld)
    {
        const float Held = 0.3f;
        Light(model, 1 + flash * FlashLight);
        float swing = Clock.Frame % 4 < 2 ? 1 : -0.7f;
        var offset = isHeld && flash > 0 ? jolt * JoltWidth * flash * swing : default;
        flash = MathF.Max(0, flash - (isHeld ? Held : 1) * deltaTime / FlashSec);
        return offset;
    }

    void Light(VisibleObject model, float value)
    {
        if (light == value)
            return;
        light = value;
        model.SetLook("_LightColor", new Vector4(value, value, value, 1));
    }
}
