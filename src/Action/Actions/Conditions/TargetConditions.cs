using System.Numerics;

namespace Qov;

/// <summary>Its target is so near, or there is none.</summary>
public sealed partial class FsmEventTargetDistance() : Condition<CharacterObject>("TargetDistance")
{
    [Authored] public float distance = 0;

    protected override bool Holds =>
        (Owner?.TargetObject is { } target ? Vector3.Distance(target.Position, Owner.Position) : 0) <= distance;
}

/// <summary>Its skill reaches the target.</summary>
public sealed partial class FsmEventTargetInAttackRange() : Condition<CharacterObject>("TargetInAttackRange")
{
    protected override bool Holds => Owner is { CheckTargetInAttackRange: true };
}

/// <summary>Its target is gone or has fallen.</summary>
public sealed partial class FsmEventTargetChangedInActionSet() : Condition<CharacterObject>("TargetChanged")
{
    protected override bool Holds =>
        Owner is { ActionController: not null } && (Owner.TargetObject is not { } target || target.Status?.IsDead() == true);
}

/// <summary>It has been at all targets that it was to warp to.</summary>
public sealed partial class FsmEventRandomTargetWarpLimit() : Condition<CharacterObject>("RandomTargetWarpLimit")
{
    protected override bool Holds => Owner?.RandomTargetWarp?.TargetGetTryCountLimitReached != false;
}

/// <summary>Its target is afraid, and its skill costs nothing.</summary>
public sealed partial class FsmEventFearSign() : Condition<CharacterObject>("FearSign")
{
    protected override bool Holds => Owner?.CheckFearSignSkillCostCut(SkillSlotType.Count) == true;
}

/// <summary>It has run against a wall.</summary>
public sealed partial class FsmEventIsMapWallHit() : Condition<CharacterObject>("MapWallHit")
{
    protected override bool Holds => Owner is { MapWallHit: true };
}
