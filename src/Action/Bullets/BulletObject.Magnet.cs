using System.Numerics;

namespace Qov;

// Whoever is magnetic draws bullets, also those of his own side: they turn to him, fly faster and strike harder.
public sealed partial class BulletObject
{
    Vector3 launchPosition;
    float secTillDrawn;
    bool canBeDrawn;

    /// <summary>In this frame somebody draws it.</summary>
    public bool MagnetFrocePull { get; private set; }

    /// <summary>How strongly it is drawn; null if it isn't.</summary>
    public (MagneticForceParam param, int level)? Magnet => MagnetFrocePull && Target is CharacterObject { MagneticForce.Level: var level }
        && CharacteristicSkillParameter.GetMagneticForceParameter() is { } param ? (param, level) : null;

    void BeginMagnet()
    {
        launchPosition = Position;
        canBeDrawn = false;
        MagnetFrocePull = false;
        secTillDrawn = CharacteristicSkillParameter.GetMagneticForceParameter()?.magneticForceBulletPullBeginSec ?? 0;
    }

    /// <summary>It leaves its thrower first. Then the strongest draws it, and of those the nearest.</summary>
    void UpdateMagnetForcePull()
    {
        MagnetFrocePull = false;
        if (!canBeDrawn && (secTillDrawn -= Clock.Delta) <= 0)
            canBeDrawn = ((Position - launchPosition) with { Y = 0 }).Length()
                >= (CharacteristicSkillParameter.GetMagneticForceParameter()?.magneticForceBulletPullBeginDistance ?? 0);
        if (!canBeDrawn)
            return;
        var (strongest, most, least) = (default(CharacterObject), 0, 0f);
        foreach (var handle in BattleManager.Instance.characterStatusManager.MagneticForcePullBulletEnableHandles)
        {
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is not { MagneticForce.Level: var level } magnetic)
                continue;
            float distance = Vector3.Distance(magnetic.Position, Position);
            if (strongest is null || level > most || (level == most && distance < least))
            {
                strongest = magnetic;
                most = level;
                least = distance;
            }
        }
        if (strongest is null)
            return;
        TargetObjectHandle = strongest.Handle;
        MagnetFrocePull = true;
        if (collisionHandle >= 0)
            AttackCollisionManager.Instance.SetCollisionLayer(collisionHandle, GameConst.GetAttackCollisionLayer(
                strongest.Side == CharacterSide.Player ? CharacterSide.Enemy : CharacterSide.Player));
    }
}
