using System.Numerics;

namespace Qov;

// Some rise again from the blow that kills them.
public partial class AttackReceiver
{
    GameObjectManager.CheckObjectFunc? findEnemy;
    float enemyRange;
    bool isEnemyNear;

    /// <summary>A deadly blow takes its buffs, and one revival if it has any and an enemy is near enough.</summary>
    bool CheckReviveReserve(BaseStatus status, in HitSum sum)
    {
        if ((sum.Attribute & DamageAttribute.CannotKill) != 0 || status.GetHp() > sum.Total
            || Character.Affect.LastBaseAffect(BaseAffectType.BASE_RATE_RVVL) is not { } revival)
            return false;
        if (IsEnemyWithin(revival.GetParamValue(1, true)))
        {
            status.SetReviveReserve(true, revival.GetParamValue(0, true) * 0.001f);
            Character.Affect.ReduceBaseAffectUsableCount(BaseAffectType.BASE_RATE_RVVL, false, 1, false);
        }
        Character.Affect.RemoveAllBuffs();
        return status.IsReviveReserved();
    }

    /// <param name="range">Below 1 it doesn't matter where they are.</param>
    bool IsEnemyWithin(float range)
    {
        if (range < 1)
            return true;
        enemyRange = range;
        isEnemyNear = false;
        GameObjectManager.Instance.CheckAllObject(findEnemy ??= FindEnemy, GameObjectManager.ObjectType.Normal);
        return isEnemyNear;
    }

    bool FindEnemy(ObjectHandle handle, QovObject item)
    {
        isEnemyNear = item is CharacterObject { IsMainCharacter: true } other && other.Side != Character.Side
            && Vector3.Distance(other.Position, Character.Position) <= enemyRange;
        return !isEnemyNear;
    }
}
