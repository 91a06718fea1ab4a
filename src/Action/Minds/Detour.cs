using System.Numerics;

namespace Qov.AI;

/// <summary>Leads a runner past walls and pillars. He keeps to the side that he has chosen until his own way is free again.</summary>
public sealed class Detour
{
    const float Sight = 1.5f;

    /// <summary>What one doesn't step over, and what one doesn't walk under.</summary>
    const float Slim = 0.25f, Middle = 0.9f, Height = 1.2f;

    static readonly float[] turns = [35, 70, 105, 140];
    static readonly ShapeHit[] hits = new ShapeHit[1];

    int side;

    /// <param name="length">What stands farther than this doesn't matter.</param>
    public Vector3 Lead(Vector3 from, Vector3 way, float length)
    {
        if (IsFree(from, way, MathF.Min(length, Sight)))
        {
            side = 0;
            return way;
        }
        foreach (float turn in turns)
        {
            int first = side == 0 ? 1 : side;
            for (int chosen = first; chosen == first || side == 0 && chosen == -first; chosen -= 2 * first)
                if (Turned(way, turn * chosen) is var other && IsFree(from, other, Sight))
                {
                    side = chosen;
                    return other;
                }
        }
        side = -side; // a corner: back along the other side
        return way;
    }

    static bool IsFree(Vector3 from, Vector3 way, float length) =>
        Shapes.CapsuleCast(from + new Vector3(0, Middle, 0), Slim, Height, way * length, CollisionManager.MapLayerMask, hits) == 0;

    public static Vector3 Turned(Vector3 way, float degrees) => Vector3.Transform(way, Space.Rotation(new(0, degrees, 0)));
}
