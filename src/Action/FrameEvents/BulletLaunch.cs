/*
 * Answers the bullet key: Happen launches a single bullet from the thrower, or lets LaunchAtAll
 * send one to each enemy that FindNear has gathered. The two share the static list near, which
 * FindNear fills and sorts and LaunchAtAll empties, so one launch has to end before the next
 * begins.
 */
using System.Numerics;
using GwSystem.GwTool;

namespace Qov;

/// <summary>A bullet leaves the hand, or one falls on each enemy around.</summary>
static class BulletLaunch
{
    /// <summary>
    /// Used again for each launch, and emptied afterwards so that it doesn't hold on to characters
    /// in between.
    /// </summary>
    static readonly List<(CharacterObject Enemy, float Distance)> near = [];

    public static void Happen(FrameEventPlayer player, FrameEventKeyBLETData key)
    {
        if (player.OwnerObject is not CharacterObject thrower || thrower.Get<CharacterBulletsController>() is not { } bullets)
            return;
        if (key.launchAllEnemyInRange)
            LaunchAtAll(thrower, bullets, key);
        else
            bullets.LaunchBullet(key.bulletId, key.bulletFSMEntryId);
    }

    /// <summary>Its target first, then the nearest.</summary>
    static void LaunchAtAll(CharacterObject thrower, CharacterBulletsController bullets, FrameEventKeyBLETData key)
    {
        FindNear(thrower, key.enemyCheckRadius, key.enemyCheckAngleLimit);
        // A limit of 0 or less means no limit. With 5 enemies near, a limit of 3 gives 3 bullets;
        // with 2 near, it gives 2.
        int count = key.enemyCheckCountLimit > 0 ? Math.Min(key.enemyCheckCountLimit, near.Count) : near.Count;
        for (int i = 0; i < count; i++)
            bullets.LaunchBullet(key.bulletId, key.bulletFSMEntryId,
                new(near[i].Enemy.Position, near[i].Enemy.Rotation, near[i].Enemy.Handle));
        near.Clear();
    }

    /// <param name="angle">Degrees to either side of where he looks; 0 for all around.</param>
    static void FindNear(CharacterObject thrower, float radius, float angle)
    {
        near.Clear();
        var objects = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal);
        for (int i = 0; i < objects.Count; i++)
            if (objects[i] is CharacterObject { Visible: true, Object.Active: true } enemy && enemy.Side != thrower.Side
                && Vector3.Distance(enemy.Position, thrower.Position) is var distance && distance <= radius
                && IsBefore(thrower, enemy, angle))
                near.Add((enemy, distance));
        var target = thrower.TargetObjectHandle;
        // Distances start at 0, so -1 puts the target first however far off it is: others at 2 and
        // 5 and the target at 8 give target, 2, 5. It must have passed the checks above like the
        // rest.
        near.Sort((one, other) => Rank(one).CompareTo(Rank(other)));

        float Rank((CharacterObject Enemy, float Distance) found) => found.Enemy.Handle == target ? -1 : found.Distance;
    }

    static bool IsBefore(CharacterObject thrower, CharacterObject enemy, float angle)
    {
        var way = enemy.Position - thrower.Position;
        // An enemy on the very same spot has no direction to measure, and normalizing a zero
        // vector would give NaN.
        if (angle <= 0 || way == default)
            return true;
        float cosine = Vector3.Dot(thrower.Forward, Vector3.Normalize(way));
        // Rounding can push the cosine just past 1, where Acos gives NaN and the enemy would be
        // missed; hence the clamp. The small allowance keeps an enemy exactly at the limit: 45
        // degrees off passes a limit of 45.
        return MathF.Acos(Math.Clamp(cosine, -1, 1)) * 180 / MathF.PI <= angle + 0.01f;
    }
}
