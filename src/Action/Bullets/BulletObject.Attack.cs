/*
 * Keeps the bullet's blow as a wish, apart from the volume in AttackCollisionManager. Registering
 * and unregistering only change hasAttack and its data; UpdateAttackCollision, called from
 * OnFrameEnd, then enters or deletes the volume. In map mode the bullet can raise a wall, and it
 * carries a blow only if that is BulletErasable. Touches arrive through OnTouch, become events of
 * the state machine and may end the bullet.
 */
using System.Numerics;

namespace Qov;

// Where it hurts, and what it touches.
public sealed partial class BulletObject
{
    BoxShape? wall;
    AttackData attack;
    Vector3 attackOffset, attackSize;
    /// <summary>
    /// -1 means that no volume is entered. The serial is taken right after the entry and handed
    /// back with the handle on deletion.
    /// </summary>
    int collisionHandle = -1, collisionSerial;
    bool hasAttack;

    /// <summary>A blow has struck it down: what it has just hit isn't felt.</summary>
    public bool ErasedByAttack { get; private set; }

    /// <summary>From now on it hurts, or stands in the way.</summary>
    public void RegistAttackCollisionData(Vector3 positionOffset, Vector3 scale, in AttackData attackData)
    {
        // Comes first because map mode may return early below: the last blow or wall would
        // otherwise stay.
        UnRegistAttackCollisionData();
        if (Get<BoxShape>() is { } touched)
        {
            touched.Enabled = !row.mapCollisionMode; // what stands in the way isn't stopped by the map itself
            touched.Center = positionOffset;
            // Only the touching box is scaled: a scale of 2 with mapHitScale 0.5 gives 1, with 0
            // it stays 2.
            touched.Size = scale * (row.mapHitScale > 0 ? row.mapHitScale : 1);
        }
        attack = attackData;
        if (row.mapCollisionMode)
        {
            if (row.mapCollisionModeBoxShape)
                BuildWall(positionOffset, scale);
            if (!attackData.CheckOption(AttackData.Option.BulletErasable))
                return;
            attack.option |= AttackData.Option.NotHitCharacter;
        }
        hasAttack = true;
        attackOffset = positionOffset;
        attackSize = scale;
    }

    /// <summary>Only the other side runs against it.</summary>
    void BuildWall(Vector3 center, Vector3 size)
    {
        wall ??= new SceneObject("bulletWallCollision", Object).Add<BoxShape>();
        wall.Object.Layer = (int)(Side == CharacterSide.Player ? CollisionLayer.MapWallEnemyOnly : CollisionLayer.MapWallPlayerOnly);
        wall.Center = center;
        wall.Size = size;
        wall.Object.Active = true;
    }

    public void UnRegistAttackCollisionData()
    {
        hasAttack = false;
        wall?.Object.Active = false;
    }

    void UpdateAttackCollision()
    {
        if (!hasAttack)
            DeleteAttackCollision();
        else if (collisionHandle < 0)
        {
            var layer = attack.CheckOption(AttackData.Option.HitNoSide | AttackData.Option.HitOnlyFriend) ? CollisionLayer.NoSideAtk
                : GameConst.GetAttackCollisionLayer(Side);
            collisionHandle = AttackCollisionManager.Instance.Entry(float.MaxValue, CharacterBoneList.Bone.NULL, attackOffset,
                attackSize, layer, Handle, ref attack);
            collisionSerial = AttackCollisionManager.Instance.GetSerial(collisionHandle);
        }
    }

    void DeleteAttackCollision()
    {
        if (collisionHandle >= 0)
            AttackCollisionManager.Instance.RequestDelete(collisionHandle, collisionSerial);
        // Forgotten, so that the next blow is entered anew.
        collisionHandle = -1;
    }

    void ITouch.OnTouch(Shape own, Shape other, bool isNew)
    {
        // Only a first contact counts, and a bullet that one touch has ended ignores the next.
        if (!isNew || !Living)
            return;
        if (other.Get<AttackCollision>() is { } struck)
            OnStruck(struck);
        else if (other.IsSolid)
            OnMapHit((CollisionLayer)other.Object.Layer);
    }

    void OnMapHit(CollisionLayer layer)
    {
        if (layer == CollisionLayer.MapFloor)
            Machine.SendEvent("GroundHit");
        // Asked again, since the event may already have ended it.
        if (Living && row.dieAtMapHit)
            StartDying();
    }

    /// <summary>The layers see to it that only blows of the other side, or of nobody's, touch it.</summary>
    void OnStruck(AttackCollision struck)
    {
        // Its own volume is entered under Handle, so it could otherwise be struck by itself.
        if (struck.OwnerObjectHandle == Handle)
            return;
        Machine.SendEvent("AttackHit");
        if (!Living || !row.dieAtBulletErasableAttackHit || !struck.AttackData.CheckOption(AttackData.Option.BulletErasable))
            return;
        StartDying();
        ErasedByAttack = true;
    }
}
