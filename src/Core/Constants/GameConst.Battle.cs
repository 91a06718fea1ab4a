/*
 * Gathers the fixed numbers of battle, such as camera ids, limits, rates and display sizes, with
 * the small functions that sort ids and reactions by them. Camera and bullet ids are told apart by
 * range alone, so a new id must be chosen with the ranges in mind. Layers are picked by side
 * through LayerOf, and effects are recognized by hash in lists filled when the class is
 * initialized. GetCameraSetData works its ids out from the set's number: set 1 gives 30, 20, 10
 * and set 11 gives 130, 120, 110.
 */
using System.Numerics;
using static GwSystem.GwFrameWork.HashString;

namespace Qov;

public static partial class GameConst
{
    // Camera ids
    public const int BattleBossExcellCameraId = 201;
    /// <summary>
    /// The same number as DTBattleCameraIdFinishStart, so IsFinishCameraId is true for it; the
    /// number alone does not tell which is meant.
    /// </summary>
    public const int BattleResultExcellCameraId = 301;
    /// <summary>
    /// Start and End bound the test in IsBossEndCameraId; the two ids between them are single
    /// cameras within that range.
    /// </summary>
    public const int BattleBossEndExcellCameraIdStart = 350;
    public const int BattleBossEndExcellCameraId = 350;
    public const int BattleBossEndExcellCameraId2 = 351;
    /// <summary>
    /// The first id past the range: 399 is still a boss-end camera, 400 is not. The other camera
    /// ranges tested here include their end.
    /// </summary>
    public const int BattleBossEndExcellCameraIdEnd = 400;
    /// <summary>
    /// This block ends at 100399, right before the first mirrored range, so IsMirroringCameraId is
    /// false for all of it.
    /// </summary>
    public const int DtBattleStageFinishScriptCameraIdBegin = 100300;
    public const int DtBattleStageFinishScriptCameraIdEnd = 100399;
    public const int DtBattleStageFinishScriptCameraIdM = 100300;
    public const int DtBattleStageFinishScriptCameraIdCheapM = 100301;
    public const int DtBattleStageFinishScriptCameraIdS = 100310;
    public const int DtBattleStageFinishScriptCameraIdCheapS = 100311;
    public const int PVP_MYTEAM_INTRODUCE_CAMERA_ID = 41;
    public const int PVP_ENEMYTEAM_INTRODUCE_CAMERA_ID = 42;
    /// <summary>
    /// Equals BattleBossEndExcellCameraId2, so IsBossEndCameraId is true for it as well.
    /// </summary>
    public const int PVP_ROUND_FINISH_CAMERA_ID = 351;
    /// <summary>
    /// There are two mirrored ranges because the ids between them, 101000 to 109999, are not
    /// mirrored; the result cameras lie in that gap.
    /// </summary>
    public const int DTBattleCameraIdMirroringStart1 = 100400;
    public const int DTBattleCameraIdMirroringEnd1 = 100999;
    public const int DTBattleCameraIdMirroringStart2 = 110000;
    public const int DTBattleCameraIdMirroringEnd2 = 149999;
    public const int DTBattleCameraIdFinishStart = 301;
    public const int DTBattleCameraIdFinishEnd = 349;
    public const int DTBattleCameraIdResultStart = 101001;
    public const int DTBattleCameraIdResultEnd = 101024;

    // Action-battle tuning
    public const float TargetPriorityDistanceRate = 30f;
    public const float TargetPriorityAngleRate = 1f;
    public const int OffensePowerCoeff = 1000;
    public const int DefensePowerCoeff = 1000;
    public const float MinimumDamageGuarantee = 0.1f;
    /// <summary>
    /// A whole percentage, 120 for a factor of 1.2, whereas rates such as MoribundHpRateThreshold
    /// are fractions of 1.
    /// </summary>
    public const int CriticalDamagePercent = 120;
    public const int CriticalProbability = 5;
    public const int CriticalProbabilitMinValue = 0;
    /// <summary>
    /// Measured on the scale of GetForceDownValue: 100 is reached by 100 small hits of 1, 20 big
    /// ones of 5 or 10 blows of 10.
    /// </summary>
    public const int ForceDownValueMax = 100;
    public const int SkillCreateCharacterMax = 6;
    public const int SkillUsableCountMax = 9;
    public const float MoveSpeedUpRateMin = 0.01f;
    public const float MoribundHpRateThreshold = 0.3f;
    public const int HpDamageMax = 9999999;
    public const int AttackReactionPriorityConfigFromPair = 100;
    public const uint EffectFreezeModeSeed = 1234;
    public const float TimeDamageIntervalSec = 1f;
    public const float CharacterMoveSpeedDefault = 8f;
    public const float CharacterTurnSpeedDefault = 864f;
    public const float StageLimitTop = 20f;
    public const float StageLimitBottom = -5f;
    public const float BeatComboDurationTime = 5f;
    public const float CharacterCrashCollisionLifeSec = 0.2f;
    public const float CharacterCrashCollisionSize = 0.6f;
    /// <summary>
    /// Kept as hashes because IsPutOnGroundEffect hashes the id it is given before searching. An
    /// entry is a whole id, not a prefix: ski2061_02_3 does not stand for other effects of that
    /// skill.
    /// </summary>
    public static readonly HashString[] onGroundEffectIdList =
        Hashes("map006", "map007", "map008", "map009", "hit032", "ski2061_02_3", "ski3270_01_2", "ski4240_00_6", "ski4192_00_4", "gmc005");
    /// <summary>
    /// Both entries are also in onGroundEffectIdList; the lists are searched separately, so an
    /// effect that needs both treatments has to be in each.
    /// </summary>
    public static readonly HashString[] timeStopPauseEffectIdList = Hashes("map008", "map009");
    public const float DeadCharacterChangeAfterInvincibleSec = 0.5f;
    public const float CharacterCrashCollisionOffensePowerRate = 0.2f;
    public const int AmpliAffectCountMax = 15;
    public const float AutoPlayInvalidTime = 1f;
    public const float StepInptuFlickMagnitudeThreshold = 1000f;
    public const int AffectedMaxHpMin = 1;
    public const int AffectedOffensePowerMin = 1;
    public const int AffectedDefensePowerMin = 1;
    public const float ReversalInvincibleSec = 1f;
    /// <summary>
    /// Gimmick bullets own the ids from here up to CharacterBulletIdStart, 100000 in all.
    /// </summary>
    public const int MapGimmickBulletIdStart = 900000;
    /// <summary>
    /// Also the end of the gimmick range, so moving it changes what IsMapGimmickBullet accepts.
    /// </summary>
    public const int CharacterBulletIdStart = 1000000;

    // Battle display
    public const int InBattleDamageDefaultMaxNum = 20;
    public const int InBattleEnemyDefaultMaxNum = 20;
    public const float HpbarShowOffsetY = 1f;
    public const float HpbarShowOffsetYFromModelParam = 0f;
    public const float DamageShowOffsetY = 1.5f;
    public const float DamageShowOffsetYFromModelParam = -0.2f;
    public const float ComboCountLimit = 0.4f;
    public const float ItemEffectShowTime = 1f;
    public static readonly Vector3 ItemEffectSize = Vector3.One;
    public const int BattleMaxStatueThumnailNum = 20;
    public const int BattleMaxMindThumnailNum = 12;
    public const int BattleMaxItemThumnailNum = 30;
    public const int BattleMaxCutinThumnailNum = 6;
    public const int ConvergenceDisplayMax = 9999;
    public const float HitStopDrawLengthPerSec = 3f;
    public const float SpSkillCutSceneWipMarginSec = 0.25f;
    public const float BuffTextShowAllTime = 1.3f;
    public const float BuffTextLastShowSec = 0.8f;

    // Rush mode
    public const int BattleKivakiPrefabMaxNum = 3;
    public const int KivakiUp1AnimStartPoint = 1000;
    public const int KivakiUp2StartAnimPoint = 3000;
    public const float KivakiAffectDealDamageRate = 2f;
    /// <summary>
    /// A factor, like the one above: 0.5 halves and 2 doubles, while 1 would change nothing.
    /// </summary>
    public const float KivakiAffectReceiveDamageRate = 0.5f;
    public const int KivakiTeamUnityAffectBonusCountLimit = 18;
    public const float KivakiSpeedUpRateDefault = 2f;
    public const float KivakiSpeedUpRateNormalAttack = 3f;
    public const float KivakiSpeedUpRateRun = 1.5f;
    public const float KivakiSpeedUpRateStep = 1.5f;
    public const float KivakiSpeedUpRateSkill = 1.5f;
    public const float KivakiInvincibleSec = 1f;
    public const float KivakiCancelStepEnableSec = 0.7f;

    /// <summary>
    /// Hashes the text on each call and walks the list, which is cheap only while the list is
    /// short.
    /// </summary>
    public static bool IsPutOnGroundEffect(string effectId) => onGroundEffectIdList.Contains(Create(effectId));

    public static bool IsTimeStopPauseEffectId(string effectId) => timeStopPauseEffectIdList.Contains(Create(effectId));

    /// <summary>
    /// The lower end counts and the upper does not: 900000 and 999999 pass, 1000000 is already a
    /// character's bullet.
    /// </summary>
    public static bool IsMapGimmickBullet(int bulletId) => bulletId is >= MapGimmickBulletIdStart and < CharacterBulletIdStart;

    /// <summary>
    /// Both ranges include their ends, so 100999 and 110000 are mirrored and 101000 is not.
    /// </summary>
    public static bool IsMirroringCameraId(int cameraId) =>
        cameraId is (>= DTBattleCameraIdMirroringStart1 and <= DTBattleCameraIdMirroringEnd1)
            or (>= DTBattleCameraIdMirroringStart2 and <= DTBattleCameraIdMirroringEnd2);

    /// <summary>
    /// Takes 301 to 349; 350 already belongs to the boss-end cameras, so the two tests never both
    /// hold.
    /// </summary>
    public static bool IsFinishCameraId(int cameraId) => cameraId is >= DTBattleCameraIdFinishStart and <= DTBattleCameraIdFinishEnd;

    /// <summary>
    /// Takes 350 to 399, the end being left out here.
    /// </summary>
    public static bool IsBossEndCameraId(int cameraId) =>
        cameraId is >= BattleBossEndExcellCameraIdStart and < BattleBossEndExcellCameraIdEnd;

    /// <summary>
    /// Takes 101001 to 101024, ids that IsMirroringCameraId turns down.
    /// </summary>
    public static bool IsResultCameraId(int cameraId) => cameraId is >= DTBattleCameraIdResultStart and <= DTBattleCameraIdResultEnd;

    /// <summary>The three cameras of a set; null for a set that doesn't exist.</summary>
    public static int[]? GetCameraSetData(int setId) => setId switch
    {
        >= 1 and <= 6 => [29 + setId, 19 + setId, 9 + setId],
        >= 11 and <= 14 => [119 + setId, 109 + setId, 99 + setId],
        _ => null,
    };

    /// <summary>
    /// The layer of the side that strikes; GetAttackReceiveCollisionLayer gives that of the side's
    /// own body when it is struck.
    /// </summary>
    public static CollisionLayer GetAttackCollisionLayer(CharacterSide side) =>
        LayerOf(side, CollisionLayer.PlayerAtk, CollisionLayer.EnemyAtk);

    /// <summary>
    /// Bullets have layers apart from those of other attacks, so collision rules can differ between
    /// the two.
    /// </summary>
    public static CollisionLayer GetBulletCollisionLayer(CharacterSide side) =>
        LayerOf(side, CollisionLayer.PlayerBullet, CollisionLayer.EnemyBullet);

    /// <summary>Where a figure is seen, not where its body is hit: what colours the picture leaves it out.</summary>
    public static CollisionLayer GetFigureLayer(CharacterSide side) =>
        LayerOf(side, CollisionLayer.PlayerImageEffectNon, CollisionLayer.EnemyImageEffectNon);

    public static CollisionLayer GetAttackReceiveCollisionLayer(CharacterSide side) =>
        LayerOf(side, CollisionLayer.PlayerAtkReceive, CollisionLayer.EnemyAtkReceive);

    /// <summary>How much a hit adds to the value that throws its target down.</summary>
    public static int GetForceDownValue(AttackReactionType reaction) => reaction switch
    {
        AttackReactionType.DamageSmall => 1,
        AttackReactionType.DamageBig or AttackReactionType.DamageHeavy => 5,
        AttackReactionType.DamageBlow or AttackReactionType.DamageBind or AttackReactionType.DamageParalysis => 10,
        _ => 0,
    };

    /// <summary>Of two reactions at once the higher one is shown.</summary>
    public static int GetAttackReactionPriorityBase(AttackReactionType reaction) => reaction switch
    {
        AttackReactionType.DamageSmall => 10,
        AttackReactionType.DamageBig => 20,
        AttackReactionType.DamageHeavy => 30,
        AttackReactionType.DamageBlow => 10000,
        AttackReactionType.DamageBind or AttackReactionType.DamageBindDown => 9000,
        AttackReactionType.DamageParalysis or AttackReactionType.DamageParalysisDown => 8000,
        AttackReactionType.Down => 7000,
        _ => 0,
    };

    /// <summary>The part of the defence that an attack passes by.</summary>
    public static float GetDefensePowerIgnoreRate(DefensePowerIgnoreType type) => type switch
    {
        DefensePowerIgnoreType.Little => 0.2f,
        DefensePowerIgnoreType.Medium => 0.5f,
        DefensePowerIgnoreType.Large => 0.8f,
        DefensePowerIgnoreType.Full => 1,
        _ => 0,
    };

    /// <summary>
    /// The one place where a side becomes a layer: callers pass both candidates, and a side that is
    /// neither Player nor Enemy gets Normal instead of an exception.
    /// </summary>
    static CollisionLayer LayerOf(CharacterSide side, CollisionLayer player, CollisionLayer enemy) => side switch
    {
        CharacterSide.Player => player,
        CharacterSide.Enemy => enemy,
        _ => CollisionLayer.Normal,
    };

    /// <summary>
    /// Runs while the static fields are still being set, so it must work from its arguments alone
    /// and read no static field that may not be filled yet.
    /// </summary>
    static HashString[] Hashes(params string[] names) => [.. names.Select(name => Create(name))];
}
