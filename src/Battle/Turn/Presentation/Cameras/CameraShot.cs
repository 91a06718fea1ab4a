using System.Numerics;
using static Qov.dtbattle.DTSkillAppealType;

namespace Qov.dtbattle;

/// <summary>A shot that was written for a moment: the camera circles one figure from step to step, and stays where the last one
/// ends.</summary>
public sealed class CameraShot(params CameraShot.Step[] steps)
{
    const float Radian = MathF.PI / 180;

    /// <param name="Seconds">From the step before.</param>
    /// <param name="Turn">Degrees around the figure; at 0 one sees its face.</param>
    /// <param name="Pitch">Degrees from above.</param>
    /// <param name="Height">Of the point that it looks at.</param>
    public readonly record struct Step(float Seconds, float Turn, float Pitch, float Length, float Height, float Fov);

    public const int AppealId = 100400, BossId = 100500, ResultId = 100600;

    static readonly Dictionary<int, CameraShot> all = new()
    {
        [GameConst.DtBattleStageFinishScriptCameraIdM] =
            new(new(0, 62, 3, 2.7f, 0.95f, 34), new(0.5f, 74, 5, 3, 0.9f, 34), new(1.4f, 104, 14, 4.2f, 0.6f, 38)),
        [GameConst.DtBattleStageFinishScriptCameraIdCheapM] = new(new(0, 34, 16, 4.4f, 0.8f, 36), new(1.8f, 8, 26, 5.4f, 0.5f, 38)),
        [AppealId + (int)A] = new(new(0, 40, -8, 2.3f, 1.35f, 34), new(0.9f, 14, -2, 1.8f, 1.5f, 32)),
        [AppealId + (int)B] = new(new(0, -34, 18, 2.6f, 1.1f, 36), new(0.9f, -12, 2, 1.9f, 1.45f, 32)),
        [AppealId + (int)C] = new(new(0, -58, 4, 3.2f, 1.2f, 36), new(0.9f, -20, 0, 2.2f, 1.5f, 34)),
        [AppealId + (int)D] = new(new(0, 0, -10, 3.6f, 1, 40), new(0.9f, 0, -4, 2, 1.5f, 34)),
        [BossId] = new(new(0, 16, 2, 2.2f, 0.3f, 38), new(1.3f, 6, -4, 2.2f, 1.45f, 36), new(1.6f, -4, 0, 3.2f, 1.2f, 38)),
        [ResultId] = new(new(0, 24, 4, 3.6f, 0.95f, 36), new(3, -8, 2, 2.8f, 1.15f, 34)),
    };

    public static CameraShot? Find(int id) => all.GetValueOrDefault(id);

    /// <summary>How a statue announces its special skill.</summary>
    public static int OfAppeal(DTSkillAppealType appeal) =>
        AppealId + (int)(appeal switch { A2 => A, B2 => B, C2 => C, D2 => D, _ => appeal });

    /// <param name="facing">The figure's turn, in radians.</param>
    public CameraPose Pose(Vector3 feet, float facing, float seconds)
    {
        var before = steps[0];
        foreach (var step in steps.AsSpan(1))
        {
            if (seconds < step.Seconds)
            {
                float way = seconds / step.Seconds;
                return CameraPose.Blend(At(before), At(step), way * way * (3 - 2 * way));
            }
            seconds -= step.Seconds;
            before = step;
        }
        return At(before);

        CameraPose At(in Step step)
        {
            var lookAt = feet with { Y = feet.Y + step.Height };
            var around = new CameraPose.Around(facing + step.Turn * Radian, step.Pitch * Radian, step.Length);
            return new(lookAt + around.Offset, lookAt, step.Fov);
        }
    }
}
