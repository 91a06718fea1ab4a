/*
 * Defines the read-only values that go with messages about hits, damage, healing and stages. They
 * compare by value. Some name the parties by object, others by handle, and a handle has to be
 * looked up through GameObjectManager, which gives null once its object is gone.
 */
namespace Qov;

// What messages carry.

public readonly record struct AttackDealtMessageData(QovObject attackReceivedObject, AttackCollision attackCollision);

/// <summary>
/// Unlike the dealt message, this one can come without a dealer, so a reader has to check
/// attackDealtObject for null.
/// </summary>
public readonly record struct AttackReceivedMessageData(QovObject? attackDealtObject, AttackCollision attackCollision,
    AttackReceiver.Status receiveStatus, bool barrierAffectUsed);

public readonly record struct DealDamageMessageData(int damage, DamageAttribute damageAttribute, HashString abnormalStatusId,
    int abnormalStatusLevel,
    ObjectHandle damageReceiverHandle, ObjectHandle damageDealerHandle, int giveMagnetForce, int slaveToMasterCharacterDamage,
        SkillSlotType skillSlotType, CharacterSide attackOwnerSide)
{
    /// <summary>
    /// One shared bit is enough: 6 against 4 leaves 4, so true; 6 against 1 leaves 0, so false. An
    /// empty mask gives false.
    /// </summary>
    public bool CheckAttribute(DamageAttribute any) => (damageAttribute & any) != 0;
}

/// <param name="recoverValue">HP, or percent of the most.</param>
public readonly record struct HpRecoverMessageData(int recoverValue, bool maxHpPercentMode, bool attackAbsorb);

public readonly record struct SlipDamageMessageData(int damage, int absorbHp, ObjectHandle dealerObjectHandle, SkillSlotType skillSlot);

public readonly record struct CounterSuccessMessageData(AttackReceiver.Status status, AttackCollision attackCollision);

/// <summary>The numbers of timelines stand after "tl_", the person's id and "_".</summary>
public readonly record struct ExpertStageMessageData(int stage, bool stageUp, int stageChangeTimelineId, bool auraChange,
    int auraTimelineIdLoop, int auraTimelineIdOut);

public readonly record struct FearStageMessageData(int stage, int auraTimelineIdLoop, int auraTimelineIdOut, int enemyOneShotTimelineId);
public readonly record struct GrudgeEnergyMessageData(int level, int timelineIdIn, int timelineIdLoop, int timelineIdOut);
public readonly record struct FearPointMessageData(int fearPoint, int fearPointType);

public enum TimeStopStatusRemoveType { Default, ReverseTimeStop }
