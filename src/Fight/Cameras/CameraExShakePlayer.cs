using System.Numerics;

namespace Qov;

/// <summary>How strongly the picture shakes. In the turn battle, level 99 is the sway of a camera that somebody holds.</summary>
public enum CAMERA_SHAKE_LV
{
    CAMERA_SHAKE_LV_NON, CAMERA_SHAKE_LV_1, CAMERA_SHAKE_LV_2, CAMERA_SHAKE_LV_3, CAMERA_SHAKE_LV_0, CAMERA_SHAKE_LV_99,
}

/// <summary>How a level shakes.</summary>
public static class CameraExShakeParameter
{
    /// <param name="amplitude">Hundredths of a metre.</param>
    /// <param name="frequency">Swings a second.</param>
    /// <param name="isRandomOffset">Begins anywhere in its swing.</param>
    public readonly record struct OscillateParam(float amplitude, float frequency, bool isRandomOffset = false);

    /// <param name="priority">It takes over from one whose priority isn't higher.</param>
    /// <param name="duration">Seconds at full strength; below 0 for ever.</param>
    public sealed record ParamItem(CAMERA_SHAKE_LV level, int priority, float duration, float blendInTime, float blendOutTime,
        OscillateParam x, OscillateParam y, OscillateParam z = default);

    /// <summary>In the action battle, where everybody strikes at once: short, and soon over.</summary>
    public static readonly ParamItem[] actionParameters =
    [
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_0, 1, 0, 0, 0.075f, new(1.4f, 17, true), new(2, 21)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_1, 2, 0, 0, 0.1f, new(2.8f, 17, true), new(4, 21)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_2, 3, 0, 0, 0.25f, new(6, 14, true), new(10, 17)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_3, 4, 0, 0, 0.5f, new(7, 12, true), new(10, 15)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_99, 5, 0, 0, 0.5f, new(10, 13, true), new(10, 16)),
    ];

    /// <summary>In the turn battle, where each blow is a moment of its own.</summary>
    public static readonly ParamItem[] parameters =
    [
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_0, 1, 0.02f, 0, 0.12f, new(1.6f, 17, true), new(2.4f, 21)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_1, 2, 0.04f, 0, 0.2f, new(3, 15, true), new(4.6f, 19)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_2, 3, 0.08f, 0, 0.34f, new(5, 14, true), new(8, 17)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_3, 4, 0.2f, 0, 0.6f, new(8, 12, true), new(12, 15), new(4, 9)),
        new(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_99, 0, -1, 0.8f, 0.3f, new(2, 0.08f, true), new(1.6f, 0.113f, true)),
    ];
}

/// <summary>Moves the camera a little along its own axes. The swings slow down as they fade.</summary>
public sealed class CameraExShakePlayer
{
    const float NotRunning = -1, FullTurn = MathF.Tau;

    float elapsedTime = NotRunning, alpha, currentBlendInTime = NotRunning, currentBlendOutTime = NotRunning;
    Vector3 phase;
    CameraExShakeParameter.ParamItem? currentParam;

    public bool Playing => elapsedTime >= 0;
    public CAMERA_SHAKE_LV CurrentLv => Playing && currentParam is not null ? currentParam.level : CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_NON;

    /// <param name="levels">One of the tables of <see cref="CameraExShakeParameter"/>.</param>
    public void Play(CAMERA_SHAKE_LV level, CameraExShakeParameter.ParamItem[] levels)
    {
        foreach (var item in levels)
            if (item.level == level)
            {
                Play(item);
                return;
            }
    }

    public void Play(CameraExShakeParameter.ParamItem item)
    {
        if (Playing && currentParam?.priority > item.priority)
            return;
        currentParam = item;
        elapsedTime = 0;
        currentBlendOutTime = NotRunning;
        bool fadesIn = item.blendInTime > 0;
        currentBlendInTime = fadesIn ? 0 : NotRunning;
        alpha = fadesIn ? 0 : 1;
        phase = new(Begin(item.x), Begin(item.y), Begin(item.z));

        static float Begin(in CameraExShakeParameter.OscillateParam axis) =>
            axis.isRandomOffset ? (float)Random.Shared.NextDouble() * FullTurn : 0;
    }

    /// <summary>One without a beginning ends at once, too.</summary>
    public void Stop(bool immediately)
    {
        if (immediately || currentParam is not { blendInTime: > 0 })
            End();
        else if (currentBlendOutTime < 0)
        {
            // Its strength goes on falling from where it is.
            float missing = currentBlendInTime >= 0 ? 1 - currentBlendInTime / currentParam.blendInTime : 0;
            currentBlendOutTime = missing * currentParam.blendOutTime;
        }
    }

    /// <returns>How far the camera is moved to its right, up and ahead, in metres.</returns>
    public Vector3 Update(float deltaTime)
    {
        if (!Playing || currentParam is not { } item)
            return default;
        elapsedTime += deltaTime;
        if (currentBlendOutTime >= 0)
            FadeOut(item, deltaTime);
        else if (currentBlendInTime >= 0)
            FadeIn(item, deltaTime);
        else if (item.duration >= 0 && elapsedTime > item.duration)
        {
            if (item.blendOutTime > 0)
                currentBlendOutTime = 0;
            else
                End();
        }
        if (alpha <= 0)
            return default;
        var offset = new Vector3(Swing(item.x, ref phase.X), Swing(item.y, ref phase.Y), Swing(item.z, ref phase.Z));
        return offset * alpha * 0.01f;

        float Swing(in CameraExShakeParameter.OscillateParam axis, ref float angle)
        {
            if (axis is not { amplitude: > 0, frequency: > 0 })
                return 0;
            angle = (angle + axis.frequency * deltaTime * alpha * FullTurn) % FullTurn;
            return MathF.Sin(angle) * axis.amplitude;
        }
    }

    void FadeIn(CameraExShakeParameter.ParamItem item, float deltaTime)
    {
        currentBlendInTime += deltaTime;
        alpha = MathF.Min(1, currentBlendInTime / item.blendInTime);
        if (alpha >= 1)
            currentBlendInTime = NotRunning;
    }

    void FadeOut(CameraExShakeParameter.ParamItem item, float deltaTime)
    {
        currentBlendOutTime += deltaTime;
        if (currentBlendOutTime < item.blendOutTime)
            alpha = 1 - currentBlendOutTime / item.blendOutTime;
        else
            End();
    }

    void End()
    {
        elapsedTime = currentBlendInTime = currentBlendOutTime = NotRunning;
        alpha = 0;
    }
}
