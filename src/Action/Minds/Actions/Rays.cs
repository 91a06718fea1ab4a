/*
 * Casts rays for a mind and turns what they meet into variables and events. PMCheckDodge stores
 * for seven directions whether a wall is there. PMRayCast stores the object its ray meets, and
 * PMCheckRayCast sends the event that fits such an object. These two can hand over only through a
 * variable of the machine, so the cast has to run first.
 */
using System.Numerics;

namespace Qov.AI;

/// <summary>Looks for walls all around, by the numbers of a keypad seen from behind its character: 8 is straight ahead.</summary>
public sealed partial class PMCheckDodge() : MindAction(Work.Once)
{
    const int Ways = 7;

    [Authored] public Var<float> checkDistance;
    [Authored(Sets = true)] public Var<bool> storeDir9 = false, storeDir6 = false, storeDir3 = false, storeDir2 = false, storeDir1 = false;
    [Authored(Sets = true)] public Var<bool> storeDir4 = false, storeDir7 = false;

    static readonly ShapeHit[] hits = new ShapeHit[1];

    protected override void Do()
    {
        // The order must follow the angles below: i = 0 is 45° for key 9, i = 3 is 180° for key 2,
        // i = 6 is 315° for key 7.
        ReadOnlySpan<Var<bool>> results = [storeDir9, storeDir6, storeDir3, storeDir2, storeDir1, storeDir4, storeDir7];
        for (int i = 0; i < Ways; i++)
        {
            var way = Vector3.Transform(Character.Forward, Space.Rotation(new(0, 45 * (i + 1), 0))) * checkDistance.In(Machine);
            results[i].Set(Machine, Shapes.RayCast(Character.Position, way, CollisionManager.MapLayerMask, hits) > 0);
        }
    }
}

/// <summary>What stands in the way that a ray goes.</summary>
public sealed partial class PMRayCast() : MindAction(Work.Stays)
{
    const float Gap = 0.1f;
    const uint Stopping = CollisionManager.MapLayerMask | CollisionManager.CharacterLayerMask;

    [Authored] public Var<Vector3> FromPos, Direction;
    [Authored] public Var<float> Distance;
    [Authored(Sets = true)] public Var<SceneObject?> HitObject;

    static readonly ShapeHit[] hits = new ShapeHit[1];

    protected override void Do()
    {
        SceneObject? hit = null;
        if (Direction.In(Machine) is var way && way != default)
        {
            way = Vector3.Normalize(way);
            // Distance counts from this shifted start: with a radius of 0.5 and a Distance of 3
            // the ray ends 3.6 from FromPos.
            var from = FromPos.In(Machine) + way * ((Object.Get<CapsuleShape>()?.Radius ?? 0) + Gap); // else it would meet itself
            if (Shapes.RayCast(from, way * Distance.In(Machine), Stopping, hits) > 0)
                hit = hits[0].Shape.Object;
        }
        // Written in any case, so an earlier hit is cleared when nothing is met or the direction
        // is zero.
        HitObject.Set(Machine, hit);
    }
}

/// <summary>Who or what that is.</summary>
public sealed partial class PMCheckRayCast() : MindAction(Work.Once)
{
    [Authored] public Var<SceneObject?> target;
    [Authored(Event = true)] public string HitEnemy = "", HitAlly = "", HitObstacle = "";

    protected override void Do()
    {
        // Nothing in the way sends the same event as a character of another side.
        if (target.In(Machine) is not { } hit)
            Fire(HitEnemy);
        else if (hit.Get<CharacterObject>() is not { } other)
            Fire(HitObstacle);
        else
            Fire(other.Side == Character.Side ? HitAlly : HitEnemy);
    }
}
