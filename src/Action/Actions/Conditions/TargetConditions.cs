using System.Numerics;

namespace Qov;

/// <summary>Its target is so near, or there is none.</summary>
public sealed partial class FsmEventTargetDistance() : Condition("TargetDistance")
{
    [Authored] public float distance = 0;

    protected override bool Holds =>
        (Character?.TargetObject is { } target ? Vector3.Distance(target.Position, Character.Position) : 0) <= distance;
}

/// <summary>Its skill reaches the target.</summary>
public sealed partial class FsmEventTargetInAttackRange() : Condition("TargetInAttackRange")
{
    protected override bool Holds => Character is { CheckTargetInAttackRange: true };
}

/// <summary>Its target is gone or has fallen.</summary>
public sealed partial class FsmEventTargetChangedInActionSet() : Condition("TargetChanged")
{
    protected override bool Holds =>
        Character is { ActionController: not null } && (Character.TargetObject is not { } target || target.Status?.IsDead() == true);
}

/// <summary>It has been at all targets that it was to warp to.</summary>
public sealed partial class FsmEventRandomTargetWarpLimit() : Condition("RandomTargetWarpLimit")
{
    protected override bool Holds => Character?.RandomTargetWarp?.TargetGetTryCountLimitReached != false;
}

/// <summary>Its target is afraid, and its skill costs nothing.</summary>
public sealed partial class FsmEventFearSign() : Condition("FearSign")
{
    protected override bool Holds => Character?.CheckFearSignSkillCostCut(SkillSlotType.Count) == true;
}

/// <summary>It has run against a wall.</summary>
public sealed partial class FsmEventIsMapWallHit() : Condition("MapWallHit")
{
    protected override bool Holds => Character is { MapWallHit: true };
}
