using System.Numerics;

namespace Qov.dtbattle;

// Where it goes and what it throws.
public sealed partial class CharacterProxy
{
    /// <summary>Where the targets of its skill stand, and where it goes for that.</summary>
    public Vector3 CurrentTargetPosition { get; set; }
    public Vector3 CurrentMoveTargetPosition { get; set; }
    public Quaternion CurrentMoveTargetRotate { get; set; } = Quaternion.Identity;

    public DTBattleRangeType GetTargetRangeType(bool moveSkillFlag) => DTBattleRangeType.Non;
    public DTBattleMoveDirectType GetTargetFrontBackType() => DTBattleMoveDirectType.Front;
    public DTBattleMoveDirectType GetTargetRollType() => DTBattleMoveDirectType.Non;
    public DTBattleHeightType GetHeightType() => DTBattleHeightType.Normal;

    // Actions begin a turn or a move when their set is taken up, and lead it on until it answers true

    public void StartActionRollTarget(float speed) { }
    public void StartActionRollAreaPos(float speed, Vector3 areaPos) { }
    public bool UpdateActionRollTarget(float seconds, bool reverse) => true;
    public void StartActionRollInitial(float speed, DTBattleDirectType directType) { }
    public bool UpdateActionRollInitial(float seconds) => true;
    public void StartActionMoveTarget(DTBattleTargetMoveType moveType, float value, Vector3 target) { }
    public bool UpdateActionMoveTarget(float seconds) => true;

    public void LaunchBulletCurrentTargets(int bulletId, int bulletFsmEntryId) { }
    public void IgniteBullets(int bulletId) { }
    public void SetBulletDelayInfo(int bulletId, int entryId, DTBattleBulletTargetType targetType, float seconds) { }

    /// <summary>How much of it is seen, 1 for all.</summary>
    public float GetDitherValue() => 1;
    public void SetDitherValue(float value, float seconds) { }
}
