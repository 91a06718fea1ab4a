using System.Numerics;
using Qov;

namespace GwSystem.GwMotora;

/// <summary>How the cost of a skill's set is paid.</summary>
public enum SkillCostPayType { Normal, Skip, SkipTillDamage }

/// <summary>Wishes a character another action set. Of those of one frame the one with the highest priority is granted.</summary>
public record struct ActionSetRequest(HashString actionSetId, int actionSetEntryId = 0, int priority = 0, int actionSetOption = 0)
{
    /// <summary>Knock-back at its start, seconds of hit stop.</summary>
    public float hitBackPower { get; set; }
    public float hitStopTime { get; set; }

    // The battle in turns knows whom it is about

    /// <summary>The other one of the pair, and whom they act on.</summary>
    public ObjectHandle pairHandle { get; init; }
    public List<ObjectHandle>? targetHandleList { get; init; }
    public Vector3 targetPosition { get; init; }
    public float skillRange { get; init; }

    /// <summary>-1 for a set that is no skill.</summary>
    public int skillManageId { get; init; } = GameConst.InvalidSkillId;

    // In the battle by hand it often answers a blow

    /// <summary>Seconds that the reaction lasts.</summary>
    public float reactionContinueTime { get; set; }

    /// <summary>A set that is to follow, such as the skill for which the character first walks to its place.</summary>
    public HashString reservedActionSetId { get; set; }
    public int reservedActionSetEntryId { get; set; }
    public int reservedActionSetOption { get; set; }

    public SkillCostPayType skillCostPayType { get; set; }

    /// <summary>Where a pull leads.</summary>
    public Vector3 pullTargetPosition { get; set; }

    /// <summary>Of the attack that brought it about, and who struck.</summary>
    public int offensePower { get; set; }
    public ObjectHandle attackerObjectHandle { get; set; }

    /// <summary>The skill that counts when the set is the plain attack.</summary>
    public int instantSolveActionSkillId { get; set; }

    /// <summary>The blow after which an attack was cancelled for this.</summary>
    public int cancelAttackStep { get; set; }

    /// <summary>Options for the set that a hub chooses next.</summary>
    public int throughNextOption { get; set; }
}
