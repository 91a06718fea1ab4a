using System.Numerics;

namespace Qov;

/// <summary>Leads the volumes of attacks: they follow a bone of their owner, and live as long as their key says.</summary>
public class AttackCollisionManager : BaseSingleton<AttackCollisionManager>
{
    readonly List<CollisionInfo> infos = new(CollisionManager.COLLISION_WORK_SET_NUM);

    /// <param name="Bone">The owner's, which carries the volume.</param>
    record struct CollisionInfo(AttackCollision Volume, CharacterBoneList.Bone Bone, Vector3 Offset, float LifeSecLeft)
    {
        public bool DeleteRequest;
    }

    internal static bool IsPaused => PauseManager.Instance.IsPauseType(
        PauseManager.PauseType.BattleMenuPause | PauseManager.PauseType.BattleSpecialSkillPause);

    /// <returns>The volume's handle; -1 if there is no room for it.</returns>
    public int Entry(float lifeSec, CharacterBoneList.Bone baseBone, Vector3 positionOffset, Vector3 size, CollisionLayer colLayer,
        ObjectHandle ownerObjectHandle, ref AttackData attackData)
    {
        if (CollisionManager.Instance.SetAttackCollision(size, colLayer, ownerObjectHandle, attackData) is not { } volume)
            return -1;
        infos.Add(new(volume, baseBone, positionOffset, lifeSec));
        Follow(infos[^1]);
        return attackData.collisionHandle = volume.AttackData.collisionHandle;
    }

    /// <summary>The volume ends with the next step. Nothing happens if another has its handle by now.</summary>
    /// <param name="serial">Of the volume that is meant; 0 for whichever has the handle.</param>
    public void RequestDelete(int collisionHandle, int serial = 0)
    {
        int index = Find(collisionHandle);
        if (index >= 0 && (serial == 0 || infos[index].Volume.Serial == serial))
            infos[index] = infos[index] with { DeleteRequest = true };
    }

    public bool IsCollisionHandle(int collisionHandle) => Find(collisionHandle) >= 0;

    /// <summary>Tells the volume that has this handle now from those before and after it.</summary>
    public int GetSerial(int collisionHandle) => Find(collisionHandle) is >= 0 and var index ? infos[index].Volume.Serial : 0;

    public void SetCollisionLayer(int collisionHandle, CollisionLayer layer)
    {
        if (Find(collisionHandle) is >= 0 and var index)
            infos[index].Volume.Object.SetLayer((int)layer);
    }

    int Find(int collisionHandle)
    {
        for (int i = 0; i < infos.Count; i++)
            if (infos[i].Volume.AttackData.collisionHandle == collisionHandle)
                return i;
        return -1;
    }

    public void Clear()
    {
        for (int i = infos.Count - 1; i >= 0; i--)
            Delete(i);
    }

    void Delete(int index)
    {
        var volume = infos[index].Volume;
        infos.RemoveAt(index);
        if (volume.Exists())
            CollisionManager.Instance.ClearCollisionObjSet(volume.AttackData.collisionHandle);
    }

    public override void OnFixedStep()
    {
        if (IsPaused)
            return;
        for (int i = infos.Count - 1; i >= 0; i = Math.Min(i, infos.Count) - 1)
        {
            var info = infos[i];
            if (info.DeleteRequest || !info.Volume.Exists())
                Delete(i);
            else if (!IsLifePaused(info.Volume))
            {
                float left = info.LifeSecLeft - Clock.FixedDelta;
                infos[i] = info with { LifeSecLeft = left, DeleteRequest = left <= 0 };
            }
        }
    }

    public override void OnFrameEnd()
    {
        for (int i = 0; i < infos.Count; i++)
            if (!Follow(infos[i]))
                infos[i] = infos[i] with { DeleteRequest = true };
    }

    /// <summary>While its owner is frozen by another; some also in a hit stop.</summary>
    static bool IsLifePaused(AttackCollision volume) => volume.OwnerObject is CharacterObject { Status: { } status } && (status.IsTimeStop()
        || (volume.AttackData.CheckOption(AttackData.Option.PauseInHitStop) && volume.CheckOwnerInHitStop()));

    /// <returns>False if its owner is gone.</returns>
    static bool Follow(in CollisionInfo info)
    {
        if (!info.Volume.Exists() || info.Volume.OwnerObject is not { } owner)
            return false;
        var (position, rotation) = CalcCollisionPose(owner, info.Bone, info.Offset,
            info.Volume.AttackData.CheckOption(AttackData.Option.BindBoneRotation));
        info.Volume.Object.Position = position;
        info.Volume.Object.Rotation = rotation;
        return true;
    }

    /// <summary>On the owner's bone; on the one that all have, if it lacks that one.</summary>
    public static (Vector3 position, Quaternion rotation) CalcCollisionPose(QovObject owner, CharacterBoneList.Bone baseBone,
        Vector3 positionOffset, bool bindBoneRotation)
    {
        var bones = (owner as IBoneOwner)?.BoneTable;
        var bone = baseBone == CharacterBoneList.Bone.NULL ? owner.Object
            : bones?.GetBoneTransform(baseBone) ?? bones?.GetBoneTransform(CharacterBoneList.Bone.RESERVE) ?? owner.Object;
        var rotation = owner.Rotation;
        if (bindBoneRotation)
            rotation = Space.Rotation(Space.AnglesOf(bone.Rotation) with { Z = Space.AnglesOf(owner.Rotation).Z });
        return (bone.Position + Vector3.Transform(positionOffset, rotation), rotation);
    }
}
