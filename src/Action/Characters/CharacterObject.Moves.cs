using System.Numerics;

namespace Qov;

// Where it stands and goes.
public partial class CharacterObject
{
    const uint Map = 1u << (int)CollisionLayer.MapWall | 1u << (int)CollisionLayer.AirWall;

    static readonly ShapeHit[] hits = new ShapeHit[1];

    bool isMoved;

    /// <summary>Where its model stands, seen from it.</summary>
    public Vector3 ModelOffset { get; set; }

    /// <summary>It has touched its target, or anybody if that is gone.</summary>
    public bool HitTargetCharacter { get; set; }

    /// <summary>It has run against a wall in this action set.</summary>
    public bool MapWallHit { get; private set; }

    /// <summary>Metres a second, for this frame.</summary>
    /// <param name="ignoreModifiers">Nothing makes it faster or slower.</param>
    public void SetVelocity(Vector3 velocity, bool ignoreModifiers = false)
    {
        if (Get<Body>() is not { IsActive: true } body)
            return;
        if (!ignoreModifiers)
        {
            int permille = Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.MoveSpeed, 1000);
            velocity *= MathF.Max(1 + permille * 0.001f, GameConst.MoveSpeedUpRateMin);
        }
        Move(body, velocity);
    }

    void Move(Body body, Vector3 velocity)
    {
        isMoved = true;
        body.Move(velocity * Clock.Delta, Clock.Delta);
        if (BattleManager.Instance.mode != BattleManager.Mode.None && Position.Y < 0)
            Position = Position with { Y = 0 };
    }

    /// <summary>Who stands still falls too, leaves whom he stands in, and gives his comrades room.</summary>
    void Settle()
    {
        if (!isMoved && Get<Body>() is { IsActive: true } body)
            Move(body, GivesRoom ? AwayFromComrades() : default);
        isMoved = false;
    }

    /// <summary>Nobody glides who has fallen, or for whom time stands still.</summary>
    bool GivesRoom => Side == CharacterSide.Enemy && IsMainCharacter && !status.IsDead() && !status.IsTimeStop();

    static readonly GameObjectManager.CheckObjectFunc giveRoom = GiveRoom;
    static CharacterObject? crowded;
    static Vector3 away;

    /// <summary>
    /// Metres a second. Bodies are narrower than what is seen of them, so that nobody is kept from his enemy: who has come to stand in
    /// another steps out of him.
    /// </summary>
    Vector3 AwayFromComrades()
    {
        const float speed = 1.2f;
        away = default;
        crowded = this;
        GameObjectManager.Instance.CheckAllObject(giveRoom, GameObjectManager.ObjectType.Normal);
        crowded = null;
        return away == default ? default : Vector3.Normalize(away) * speed;
    }

    static bool GiveRoom(ObjectHandle handle, QovObject item)
    {
        const float share = 0.75f; // of what blows find of both
        if (item is CharacterObject { Side: CharacterSide.Enemy, IsMainCharacter: true, Object.ActiveInHierarchy: true } other
            && other != crowded && other.Status?.IsDead() != true)
        {
            var apart = (crowded!.Position - other.Position) with { Y = 0 };
            float room = share * ((crowded.ModelParameter?.attackHitColSize ?? 0) + (other.ModelParameter?.attackHitColSize ?? 0));
            if (apart != default && apart.Length() < room)
                away += Vector3.Normalize(apart);
        }
        return true;
    }

    void OnTouched(Shape other)
    {
        MapWallHit |= (Map & (1u << other.Object.Layer)) != 0;
        if ((other.Get<CharacterObject>() ?? other.Object.Parent?.Get<CharacterObject>()) is not { } touched)
            return;
        HitTargetCharacter |= TargetObjectHandle.Valid && (TargetObject is not CharacterObject { Object.Active: true } target
            || target == touched || target.IsPairCharacter(touched));
    }

    /// <summary>It goes no farther than the next wall, and keeps its height.</summary>
    public override void Warp(Vector3 from, Vector3 to)
    {
        float radius = Get<CapsuleShape>()?.Radius ?? 0;
        var way = (to - from) with { Y = 0 };
        float free = Free(from + new Vector3(0, radius + 0.1f, 0), way, radius);
        Position = (way == default ? from : from + Vector3.Normalize(way) * free) with { Y = Position.Y };
    }

    /// <summary>How far a ball gets on the way before the map stops it.</summary>
    static float Free(Vector3 from, Vector3 way, float radius) =>
        way != default && Shapes.BallCast(from, radius, way, Map, hits) > 0 ? hits[0].Distance : way.Length();

    /// <summary>With a wall behind it, it turns its back to where there is more room.</summary>
    public void TurnCharacterBackToOpenArea(float maxDistance, float thresholdDistance, float rayAngle)
    {
        float straight = Behind(0);
        if (straight >= maxDistance)
            return;
        float right = Behind(rayAngle), left = Behind(-rayAngle);
        if (MathF.Max(right, left) > straight)
            Rotate(Space.Rotation(new(0, right >= left ? rayAngle : -rayAngle, 0)));

        float Behind(float turn)
        {
            float radius = Get<CapsuleShape>()?.Radius ?? 0;
            var back = Vector3.Transform(new Vector3(0, 0, -maxDistance), Rotation * Space.Rotation(new(0, turn, 0)));
            return Free(Position + new Vector3(0, radius + 0.1f, 0), back, radius);
        }
    }
}
