using System.Numerics;

namespace Qov.AI;

/// <summary>Walks about in a clan's town as the blackboard says, and stops before walls, others and narrow gaps.</summary>
public sealed partial class PMClanHome() : MindAction(Work.Frames)
{
    /// <summary>So near it has arrived, and so near a wall stops it: both are compared with squares of lengths.</summary>
    const float GiveUpLength = 0.3f;

    /// <summary>What stands more than 30° to the side isn't in its way.</summary>
    const float Ahead = 0.8660254f;

    /// <summary>Where he is wanted is so far away that he runs.</summary>
    const float Hurry = 3;

    const float Knee = 0.8f, Elbow = 0.2f, Gap = 0.1f;
    const int Most = 10;
    const uint Around = CollisionManager.CharacterLayerMask | 1u << (int)CollisionLayer.MapWall | 1u << (int)CollisionLayer.AirWall;

    static readonly ShapeHit[] hits = new ShapeHit[4];
    static readonly Shape[] found = new Shape[Most];
    readonly List<Vector3> left = new(Most), right = new(Most);

    public override bool Lasts => true;

    protected override void Do()
    {
        var board = QovAIBlackboard.Instance.GetCharacterBlackboard(Character.Handle);
        if (board.actionId >= 0)
            Character.ChangeActionSetDirect(GameConst.ClanReactionActionName, 0, ActionSetPriority.ActionFlow);
        board.actionId = -1;
        var way = board.moveGoalPos - Character.Position;
        if (way == default || Object.Get<CapsuleShape>() is not { } body || Character.Pad is not { } pad || IsStopped(way, body))
            return;
        float strength = way.Length() > Hurry ? 1 : 0.5f;
        way = Vector3.Normalize(way);
        pad.StickDir = new(way.X, way.Z);
        pad.StickStrength = strength;
        pad.StickTouchDown = true;
    }

    bool IsStopped(Vector3 way, CapsuleShape body)
    {
        var ahead = Vector3.Normalize(way);
        float step = (Object.Get<Body>()?.Velocity.Length() ?? 0) / TimeManager.TargetFrameRate;
        float square = step * step;
        var from = Character.Position + new Vector3(0, Knee, 0);
        int count = Shapes.BallCast(from, body.Radius, ahead * MathF.Max(square, body.Radius), uint.MaxValue, hits);
        var others = hits.AsSpan(0, count);
        while (others is [var own, ..] && own.Shape.Object == Object)
            others = others[1..];
        if (others is not [var hit, ..])
            return way.LengthSquared() < MathF.Max(square, GiveUpLength) || IsNarrow(way, body);
        float distance = Vector3.DistanceSquared(from, hit.Point);
        return distance <= MathF.Max(square, GiveUpLength)
            || distance < body.Radius + Gap && Vector3.Dot(Vector3.Normalize(hit.Shape.Object.Position - Character.Position), ahead) > Ahead
            || IsNarrow(way, body);
    }

    /// <summary>Something on the left and something on the right leave no room between them.</summary>
    bool IsNarrow(Vector3 way, CapsuleShape body)
    {
        left.Clear();
        right.Clear();
        var (here, middle) = (Character.Position, Character.Position + body.Center);
        int count = Shapes.Overlap(middle, body.Radius + Elbow, Around, found);
        foreach (var shape in found.AsSpan(0, count))
        {
            if (shape.Object == Object)
                continue;
            var point = shape.Nearest(middle) with { Y = 0 };
            float side = Vector3.Cross(way, point - here).Y;
            if (side != 0)
                (side > 0 ? left : right).Add(point);
        }
        foreach (var one in left)
            foreach (var other in right)
                if (Vector3.Cross(other - one, other - here).Y > 0 && Vector3.DistanceSquared(one, other) < 2 * body.Radius)
                    return true;
        return false;
    }
}
