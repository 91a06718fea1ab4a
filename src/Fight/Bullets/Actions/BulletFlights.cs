/*
 * Moves and turns a bullet frame by frame, scaled by Clock.Delta. Straight and homing flight first
 * turn the bullet and then step along its own forward axis, so a turn already counts in the same
 * frame. The parabola works the other way round: OnSetup copies the authored duration and height,
 * OnEnter fixes goal and speed from them, and OnUpdate moves the bullet and takes its rotation
 * from the way covered. The last two actions only rotate. While IsMoveForbid is set, flights stand
 * still and their time doesn't run.
 */
using System.Numerics;

namespace Qov;

/// <summary>Straight on, unless somebody magnetic draws it.</summary>
public sealed partial class BulletProcessMoveAhead : BulletAction
{
    [Authored] public float moveSpeed = 8;

    protected override void OnUpdate()
    {
        if (Bullet is not { IsMoveForbid: false } bullet)
            return;
        float step = moveSpeed * Clock.Delta;
        // A magnet is expected to come with a target. The way is taken level, so the pull doesn't
        // tilt the bullet up or down, and a zero way is left out because normalizing it would give
        // NaN.
        if (bullet.Magnet is var (param, level) && (bullet.Target!.Position - bullet.Position) with { Y = 0 } is var way
            && way != default)
        {
            // A turn power of 1 means 30 degrees a second; a speed-up rate of 50 makes the step
            // half as long again.
            bullet.Rotation = Turned(bullet.Rotation, Vector3.Normalize(way), param.GetBulletHomingTurnPower(level) * 30 * Clock.Delta);
            step *= 1 + param.GetBulletMoveSpeedUpRate(level) * 0.01f;
        }
        bullet.Position += Vector3.Transform(Vector3.UnitZ, bullet.Rotation) * step;
    }
}

/// <summary>Turns to the heart of its target as it flies.</summary>
public sealed partial class BulletProcessMoveHoming : BulletAction
{
    [Authored] public float moveSpeed = 6;

    /// <summary>Degrees a second.</summary>
    [Authored] public float rotSpeed = 180;

    SceneObject? heart;

    /// <summary>
    /// Taken once: if the bullet gets another target later, it still flies at this heart. Without
    /// one it flies straight on.
    /// </summary>
    protected override void OnEnter() => heart = HeartOf(Bullet?.Target);

    protected override void OnUpdate()
    {
        if (Bullet is not { IsMoveForbid: false } bullet)
            return;
        // At the very same point there is no direction to normalize, so the rotation stays.
        if (heart.Exists() && heart.Position != bullet.Position)
            bullet.Rotation = Turned(bullet.Rotation, Vector3.Normalize(heart.Position - bullet.Position), rotSpeed * Clock.Delta);
        bullet.Position += Vector3.Transform(Vector3.UnitZ, bullet.Rotation) * moveSpeed * Clock.Delta;
    }
}

/// <summary>In a bow, to where its target stands now; without one, to a place before its thrower.</summary>
public partial class BulletProcessMoveParabola : BulletAction
{
    const float LeastDuration = 0.25f, UsualRange = 1.5f, MostRatio = 2;

    /// <summary>For as far as the skill reaches: nearer it flies shorter and lower.</summary>
    [Authored] public float baseDuration = 0.25f, baseHeight = 0.5f;
    [Authored] public bool syncDurationWithDistance = true, syncHeightWithDistance = true;

    [Authored] public Vector3 targetNoEnemy = new(0, 0, 5);
    [Authored] public bool lookAtMoveDirection = true, aimToTargetSpine;

    /// <summary>Past its goal it falls so much faster with every frame.</summary>
    [Authored] public float fallSpeedGainRate = 1.15f;

    /// <summary>
    /// rise is the change of height in the current frame; it is kept because the fall past the goal
    /// grows from the last one.
    /// </summary>
    float duration, height, pastTime, rise;
    Vector3 start, goal, move, before;

    protected override void OnSetup()
    {
        base.OnSetup();
        duration = baseDuration;
        height = baseHeight;
        pastTime = 0;
        rise = 0;
    }

    protected override void OnEnter()
    {
        if (Bullet is not { Thrower: { } thrower } bullet)
            return;
        goal = GoalOf(bullet, thrower);
        start = before = bullet.Position;
        var way = goal - start;
        float range = UsesSkillRange && bullet.SkillRange >= 0 ? bullet.SkillRange : UsualRange;
        // With a range of 5 and the default values, a goal 10 or more away gives 2: duration 0.5,
        // height 1. At 2.5 away it is 0.5: height 0.25, while the duration of 0.125 is raised to
        // LeastDuration. A range of 0 leaves both unscaled.
        float ratio = range > 0 ? MathF.Min(way.Length() / range, MostRatio) : 1;
        if (syncDurationWithDistance)
            duration = MathF.Max(LeastDuration, ratio * duration);
        if (syncHeightWithDistance)
            height *= ratio;
        // Units a second; OnUpdate uses only the level part, since the height follows its own
        // curve.
        move = duration > 0 ? way / duration : way;
    }

    protected virtual bool UsesSkillRange => true;

    protected virtual Vector3 GoalOf(IBullet bullet, VisibleObject thrower)
    {
        if (bullet.Target is not { } target)
            return PointBefore(thrower, targetNoEnemy);
        return aimToTargetSpine ? HeartOf(target)?.Position ?? target.Position : target.Position;
    }

    protected override void OnUpdate()
    {
        if (Bullet is not { IsMoveForbid: false } bullet)
            return;
        pastTime += Clock.Delta;
        // Without a duration it counts as past its goal from the first frame.
        float share = duration > 0 ? pastTime / duration : 2;
        // Up to the goal, rise is what is missing to the curve's height, so errors don't add up
        // over frames. The sine is 0 at both ends and adds the full height halfway. Beyond the
        // goal the last rise is multiplied: -0.1 becomes -0.115, then about -0.132, while the
        // level movement goes on.
        rise = share > 1 ? rise * fallSpeedGainRate
            : float.Lerp(start.Y, goal.Y, share) + MathF.Sin(share * MathF.PI) * height - bullet.Position.Y;
        bullet.Position += (move with { Y = 0 }) * Clock.Delta + new Vector3(0, rise, 0);
        const float Least = 0.01f;
        // before stays put on tiny steps, so they add up until the direction is clear enough to
        // look along.
        if (!lookAtMoveDirection || Vector3.Distance(bullet.Position, before) <= Least)
            return;
        bullet.Rotation = Space.Look(bullet.Position - before);
        before = bullet.Position;
    }
}

/// <summary>The same to a place before its thrower, whoever stands there. It doesn't turn on its way.</summary>
public sealed partial class BaseBulletProcessMoveParabola : BulletProcessMoveParabola
{
    [Authored] public Vector3 fallPos = new(0, 0, 5);

    public BaseBulletProcessMoveParabola() => lookAtMoveDirection = false;

    protected override bool UsesSkillRange => false;
    protected override Vector3 GoalOf(IBullet bullet, VisibleObject thrower) => PointBefore(thrower, fallPos);
}

/// <summary>Turns about itself.</summary>
public sealed partial class BulletProcessRotate : BulletAction
{
    [Authored] public Vector3 rotationPerSec = default;

    /// <summary>0: at once by all of it.</summary>
    [Authored] public float processSec;

    protected override void OnUpdate()
    {
        // Turning at once ignores IsMoveForbid; turning over time waits for it, and its time waits
        // too.
        bool isAtOnce = processSec <= 0;
        if (Bullet is null || (!isAtOnce && Bullet.IsMoveForbid))
            return;
        // Multiplied from the right, it turns about the bullet's own axes. At 90 degrees a second
        // for 0.5 seconds that makes about 45, give or take a frame.
        Bullet.Rotation *= Space.Rotation(rotationPerSec * (isAtOnce ? 1 : Clock.Delta));
        processSec -= Clock.Delta;
        if (processSec <= 0)
            Finish();
    }
}

/// <summary>Looks at its target now and then, level.</summary>
public sealed partial class BulletProcessRotateToTarget : BulletAction
{
    [Authored] public bool onlyOnce;

    /// <summary>Seconds between two looks.</summary>
    [Authored] public float processSec;

    float left;

    protected override void OnEnter()
    {
        left = processSec;
        // Unless it looks only once, the first look comes after processSec has passed, not on
        // entering.
        if (!onlyOnce)
            return;
        Turn();
        Finish();
    }

    protected override void OnUpdate()
    {
        if ((left -= Clock.Delta) > 0)
            return;
        Turn();
        left = processSec;
    }

    void Turn()
    {
        const float Least = 0.01f;
        // Closer than 0.01 on the level there is no useful direction, so the old rotation stays.
        if (Bullet is { IsMoveForbid: false, Target: { } target } && (target.Position - Bullet.Position) with { Y = 0 } is var way
            && way.Length() > Least)
            Bullet.Rotation = Space.Look(way);
    }
}
