using System.Numerics;

namespace Qov;

/// <summary>While it is there, mist drifts over the picture of battles, thickest at its edges: <c>&lt;Mist color="#9FB4FF70"/></c> in a
/// map.</summary>
public sealed partial class Mist : Component
{
    /// <summary>Slow machines do without.</summary>
    const int LeastGraphics = 3;

    readonly Material material = new(Shader.ScreenFog);
    Camera? camera;
    float seconds;

    /// <summary>It hangs where it is.</summary>
    public bool IsStill { get; set; }

    /// <summary>Its opacity is how much it hides at most.</summary>
    [Authored] public Color Color { get; set; } = new(0.62f, 0.7f, 1, 0.4f);

    /// <summary>In pictures a second, to the right and up.</summary>
    [Authored] public Vector2 Speed { get; set; } = new(0.02f, 0.004f);

    protected override void OnFrameEnd()
    {
        bool isWanted = SaveDataManager.Instance.systemSettings.GraphicsSetting >= LeastGraphics;
        var shown = isWanted ? CameraManagerProxy.CurrentManager?.GetCameraComponent() : null;
        if (shown != camera)
        {
            OnDisabled();
            (camera = shown)?.Effects.Insert(0, material);
        }
        if (!IsStill)
            seconds += Clock.Delta;
        material.Set("_Fog", Color);
        material.Set("_Drift", new Vector4(Speed * seconds, Speed.X * seconds * 2.3f, -Speed.Y * seconds * 1.7f));
    }

    protected override void OnDisabled()
    {
        if (camera.Exists())
            camera.Effects.Remove(material);
        camera = null;
    }
}
