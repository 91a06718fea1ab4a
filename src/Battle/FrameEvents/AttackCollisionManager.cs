using System.Numerics;

namespace Qov;

/// <summary>Keeps the volumes of attacks: where they are, and how long they live.</summary>
public class AttackCollisionManager : BaseSingleton<AttackCollisionManager>
{
    /// <returns>The volume's handle; -1 if there is no room for it.</returns>
    public int Entry(float lifeSec, CharacterBoneList.Bone baseBone, Vector3 positionOffset, Vector3 size, CollisionLayer colLayer,
        ObjectHandle ownerObjectHandle, ref AttackData attackData) => -1;

    public void RequestDelete(int collisionHandle) { }
    public bool IsCollisionHandle(int collisionHandle) => false;
    public void Clear() { }
}
