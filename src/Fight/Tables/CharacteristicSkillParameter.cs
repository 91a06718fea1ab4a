namespace Qov;

/// <summary>What only some statues have.</summary>
public enum CharacteristicGift { None, Expert, Familiar, Fear }

/// <summary>How the gifts of some statues work: learning, a gauge, fear. And magnetism, which anybody can be given.</summary>
public sealed partial class CharacteristicSkillParameter : Record
{
    public sealed partial class Owner : Record
    {
        [Plain] public int personalId;
        public CharacteristicGift gift;

        /// <summary>With what an expert counters.</summary>
        [Plain] public int counterSkillId = GameConst.InvalidSkillId, counterActionSetEntryId;
    }

    /// <summary>So many learned skills make this stage. Timelines are numbers behind "tl_", the person's id and "_".</summary>
    public sealed partial class ExpertStageStep : Record
    {
        public int learned, attackAreaExtendLevel;
        [Names("timeline", "tl_4080_*")] public int stageChangeTimelineId, auraTimelineIdLoop, auraTimelineIdOut;
        public bool counter, additionalBullet;
    }

    /// <summary>Reached with so many points.</summary>
    public sealed partial class FamiliarGaugeStepParameter : Record
    {
        public int gauge;
        [Names("timeline")] public int timelineId;

        /// <summary>By how much longer its owner can stop time.</summary>
        public float timeStopSecBonus;
    }

    public sealed partial class FearStageStep : Record
    {
        public int points;
        [Names("timeline")] public int auraTimelineIdLoop, auraTimelineIdOut, enemyOneShotTimelineId;
    }

    /// <summary>What a kind of blow frightens: less each time that fear was complete.</summary>
    public sealed partial class FearPointRow : Record { public int type; public List<int> points = []; }

    /// <summary>What so many blows on his caller make of somebody with a grudge.</summary>
    public sealed partial class GrudgeLevel : Record
    {
        public int blows, powerPermille;
        [Names("timeline")] public int timelineIdIn, timelineIdLoop, timelineIdOut;
    }

    public sealed partial class MagneticLevel : Record
    {
        public float seconds;
        [Names("timeline")] public int timelineIdIn, timelineIdLoop, timelineIdOut;

        /// <summary>What it does to bullets: percent, degrees in a thirtieth of a second, percent.</summary>
        public int speedUpRate, homingTurnPower, damageUpRate;
    }

    static CharacteristicSkillParameter? current;
    static MagneticForceParam? magnet;

    public List<Owner> ownerList = [];
    public List<ExpertStageStep> expertList = [];
    public List<FamiliarGaugeStepParameter> familiarList = [];
    public List<FearStageStep> fearList = [];
    public List<FearPointRow> fearPointList = [];
    public List<MagneticLevel> magneticList = [];
    public List<GrudgeLevel> grudgeList = [];

    /// <summary>Percent of the damage that a learned skill still deals.</summary>
    public int rememberedSkillDamageReducePercent = 100;

    /// <summary>A full gauge lasts so long.</summary>
    public float highModeSec = 10;

    /// <summary>What it gives meanwhile.</summary>
    [Names("buff")] public string highModeBuff = "";

    [Names("timeline")] public int fearSignTimelineIdLoop, fearSignTimelineIdOut;
    public int bodyBombBulletIdentifierValue;

    /// <summary>From when, and from how far, bullets are drawn.</summary>
    public float magneticForceBulletPullBeginSec, magneticForceBulletPullBeginDistance;

    [MasterTable("characterestic_skill_parameter")]
    public static void Use(CharacteristicSkillParameter table)
    {
        current = table;
        magnet = new(table);
    }

    public static CharacteristicSkillParameter? Current => current;

    public static Owner? GetOwner(int personalId)
    {
        foreach (var row in current?.ownerList ?? [])
            if (row.personalId == personalId)
                return row;
        return null;
    }

    public static bool GetExpertCounterSkillId(int personalId, out int skillId)
    {
        skillId = GetOwner(personalId)?.counterSkillId ?? GameConst.InvalidSkillId;
        return skillId != GameConst.InvalidSkillId;
    }

    public static bool GetExpertCounterActionSetEntryId(int personalId, out int entryId)
    {
        entryId = GetOwner(personalId)?.counterActionSetEntryId ?? 0;
        return GetExpertCounterSkillId(personalId, out _);
    }

    public static ExpertStageParameter? GetExpertStageParam() =>
        current is { } table ? new(table.rememberedSkillDamageReducePercent) : null;
    public static FearStageParameter? GetFearStageParam() =>
        current is { } table ? new(table.fearSignTimelineIdLoop, table.fearSignTimelineIdOut) : null;
    public static BodyBombParameter? GetBodyBombParam() => current is { } table ? new(table.bodyBombBulletIdentifierValue) : null;
    public static MagneticForceParam? GetMagneticForceParameter() => magnet;

    public static int GetFearPoint(int pattern, int type)
    {
        foreach (var row in current?.fearPointList ?? [])
            if (row.type == type)
                return row.points.ElementAtOrDefault(pattern);
        return 0;
    }

    /// <summary>The highest step that so many points reach.</summary>
    public static FamiliarGaugeStepParameter? GetFamiliarGaugeStepParameter(int gauge)
    {
        FamiliarGaugeStepParameter? reached = null;
        foreach (var step in current?.familiarList ?? [])
            if (step.gauge <= gauge)
                reached = step;
        return reached;
    }
}

public readonly record struct ExpertStageParameter(int rememberedSkillDamageReducePercent);
public readonly record struct FearStageParameter(int fearSignTimelineIdLoop, int fearSignTimelineIdOut);
public readonly record struct BodyBombParameter(int bodyBombBulletIdentifierValue);

/// <summary>How bullets are drawn by somebody magnetic, by his level.</summary>
public sealed class MagneticForceParam(CharacteristicSkillParameter table)
{
    public float magneticForceBulletPullBeginSec => table.magneticForceBulletPullBeginSec;
    public float magneticForceBulletPullBeginDistance => table.magneticForceBulletPullBeginDistance;
    public int LevelMax => table.magneticList.Count - 1;

    /// <summary>Level 0 is nobody's: it has no looks.</summary>
    public CharacteristicSkillParameter.MagneticLevel? Of(int level) => table.magneticList.ElementAtOrDefault(level);

    public int GetBulletMoveSpeedUpRate(int level) => Of(level)?.speedUpRate ?? 0;
    public int GetBulletHomingTurnPower(int level) => Of(level)?.homingTurnPower ?? 0;
    public int GetBulletDamageUpRate(int level) => Of(level)?.damageUpRate ?? 0;
}
