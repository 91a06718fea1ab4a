/*
 * Keeps a list of attack volumes from Entry until their life runs out or somebody requests their
 * deletion. Fixed steps count the life down and remove what is flagged, while the end of each
 * frame moves the volumes after their owners. Other methods only set DeleteRequest, and apart from
 * Clear the removal happens in OnFixedStep alone.
 */
using System.Numerics;

namespace Qov;

/// <summary>Keeps the volumes of attacks: they follow a bone of their owner, and live as long as their key says.</summary>
public class AttackCollisionManager : BaseSingleton<AttackCollisionManager>
{
    readonly List<CollisionInfo> infos = [];

    sealed class CollisionInfo
    {
        public required int CollisionHandle, Layer;
        public required AttackCollision Volume;
        public required CharacterBoneList.Bone BaseBone;
        public required Vector3 PositionOffset;
        public float LifeSecLeft;
        public bool DeleteRequest;
    }

    /// <summary>
    /// Only these two causes stop the countdown; under another one, such as LoadPause, life runs
    /// on.
    /// </summary>
    static bool IsPaused => PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleMenuPause)
        || PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleSpecialSkillPause);

    /// <returns>The volume's handle; -1 if there is no room for it.</returns>
    public int Entry(float lifeSec, CharacterBoneList.Bone baseBone, Vector3 positionOffset, Vector3 size, CollisionLayer colLayer,
        ObjectHandle ownerObjectHandle, ref AttackData attackData)
    {
        if (CollisionManager.Instance.SetAttackCollision(size, colLayer, ownerObjectHandle, attackData) is not { } volume)
            return -1;
        var info = new CollisionInfo
        {
            CollisionHandle = volume.AttackData.collisionHandle, Layer = (int)colLayer, Volume = volume,
            BaseBone = baseBone, PositionOffset = positionOffset, LifeSecLeft = lifeSec,
        };
        infos.Add(info);
        // Places the volume at once, so that it does not wait for the next frame end to reach its
        // owner.
        Follow(info);
        // Written back through the ref parameter, so the caller's own data carries the handle that
        // RequestDelete needs.
        attackData.collisionHandle = info.CollisionHandle;
        return info.CollisionHandle;
    }

    /// <summary>
    /// Only raises a flag, so it can be called while the list is being walked. An unknown handle is
    /// ignored.
    /// </summary>
    public void RequestDelete(int collisionHandle) => Find(collisionHandle)?.DeleteRequest = true;
    public bool IsCollisionHandle(int collisionHandle) => Find(collisionHandle) is not null;

    CollisionInfo? Find(int collisionHandle) => infos.Find(info => info.CollisionHandle == collisionHandle);

    public void Clear()
    {
        foreach (var info in infos)
            CollisionManager.Instance.ClearCollisionObjSet(info.CollisionHandle);
        infos.Clear();
    }

    public override void OnFixedStep()
    {
        if (IsPaused)
            return;
        // Runs backwards, because RemoveAt shifts only entries that have been visited already.
        for (int i = infos.Count - 1; i >= 0; i--)
        {
            var info = infos[i];
            // A volume whose life ends is flagged in one step and removed in the next unpaused
            // one. With 0.05 seconds left and steps of 0.02, the third step flags it and the
            // fourth removes it. A request is carried out even while the owner's life countdown is
            // paused.
            if (info.DeleteRequest)
            {
                CollisionManager.Instance.ClearCollisionObjSet(info.CollisionHandle);
                infos.RemoveAt(i);
            }
            else if (!IsLifePaused(info))
                info.DeleteRequest = (info.LifeSecLeft -= Clock.FixedDelta) <= 0;
        }
    }

    public override void OnFrameEnd()
    {
        foreach (var info in infos)
            Follow(info);
    }

    /// <summary>While its owner is frozen by another; some also in a hit stop.</summary>
    static bool IsLifePaused(CollisionInfo info) => info.Volume.OwnerObject is CharacterObject owner
        && (owner.Status?.IsTimeStop() == true
            || (info.Volume.AttackData.CheckOption(AttackData.Option.PauseInHitStop) && owner.ActionController is { InHitStop: true }));

    static void Follow(CollisionInfo info)
    {
        // A volume or owner that is gone leaves nothing to follow, so the entry is flagged for the
        // next fixed step.
        if (!info.Volume.Exists() || info.Volume.OwnerObject is not { } owner)
        {
            info.DeleteRequest = true;
            return;
        }
        var bone = (owner as IBoneOwner)?.BoneTable.GetBoneTransform(info.BaseBone) ?? owner.Object;
        // The rotation also turns the offset: an offset of (0, 0, 1) under a quarter turn about Y
        // puts the volume at (1, 0, 0) from the bone.
        var rotation = info.Volume.AttackData.CheckOption(AttackData.Option.BindBoneRotation) ? bone.Rotation : owner.Rotation;
        (info.Volume.Object.Position, info.Volume.Object.Rotation) =
            (bone.Position + Vector3.Transform(info.PositionOffset, rotation), rotation);
    }
}
