using System.Numerics;

namespace Qov.dtbattle;

/// <summary>How the battle's camera frames groups: one row for each number of figures that must fit.</summary>
public static class QovCameraParameter
{
    /// <summary>Values for groups that stand so near to each other, and for those so far; between them what lies between.</summary>
    /// <param name="localAngleNear">Degrees by which the camera stands beside the line along which teams face each other.</param>
    /// <param name="lengthNear">Metres behind the point that it looks at.</param>
    /// <param name="lookRateNear">Where that point is between whom it is about, 0, and who faces them, 1.</param>
    public readonly record struct NearFarCamera(float near, float far, float localAngleNear, float localAngleFar,
        float lengthNear, float lengthFar, float heightNear, float heightFar,
        float lookRateNear, float lookRateFar, float lookHeightNear, float lookHeightFar)
    {
        const float ReversedTurn = 10, ReversedHeight = 0.55f;

        /// <summary>In a reversal.</summary>
        public NearFarCamera Reversed => this with
        {
            localAngleNear = localAngleNear + ReversedTurn,
            localAngleFar = localAngleFar + ReversedTurn,
            heightNear = heightNear * ReversedHeight,
            heightFar = heightFar * ReversedHeight,
        };

        /// <summary>More from before: else the nearest would hide the others.</summary>
        public NearFarCamera AmongFriends => this with { localAngleNear = localAngleNear / 2, localAngleFar = localAngleFar / 2 };

        /// <param name="showsFaces">From the enemies' side: those of the player's team are among themselves.</param>
        /// <param name="aside">So many degrees farther around them.</param>
        public (Vector3 position, Vector3 lookAt) Pose(Vector3 target, Vector3 other, bool showsFaces = false, float aside = 0)
        {
            float t = Math.Clamp((Vector3.Distance(target, other) - near) / MathF.Max(0.01f, far - near), 0, 1);
            var point = Vector3.Lerp(target, other, float.Lerp(lookRateNear, lookRateFar, t));
            float angle = float.Lerp(localAngleNear, localAngleFar, t) + aside;
            var turn = Space.Rotation(new Vector3(0, showsFaces ? 180 - angle : angle, 0));
            var offset = Vector3.Transform(new Vector3(0, 0, -float.Lerp(lengthNear, lengthFar, t)), turn);
            offset.Y = float.Lerp(heightNear, heightFar, t);
            return (point + offset, point + new Vector3(0, float.Lerp(lookHeightNear, lookHeightFar, t), 0));
        }
    }

    public static readonly NearFarCamera[] Focus =
    [
        new(2, 6, 28, 26, 6.4f, 8.2f, 2.4f, 3, 0.5f, 0.5f, 0.8f, 0.7f),
        new(2, 6, 15, 13, 7.6f, 9, 3.1f, 3.8f, 0.5f, 0.5f, 0.7f, 0.6f),
        new(2, 6, 12, 10, 8.4f, 9.8f, 3.7f, 4.4f, 0.5f, 0.5f, 0.65f, 0.5f),
    ];

    public static readonly NearFarCamera[] Overview =
    [
        new(1.5f, 6, 62, 40, 4.6f, 7, 1.3f, 1.9f, 0.45f, 0.5f, 0.95f, 0.9f),
        new(1.5f, 6, 52, 36, 5.6f, 7.6f, 1.6f, 2.1f, 0.4f, 0.5f, 0.9f, 0.9f),
        new(1.5f, 6, 44, 32, 6.6f, 8.4f, 1.9f, 2.4f, 0.35f, 0.5f, 0.9f, 0.85f),
    ];
}
