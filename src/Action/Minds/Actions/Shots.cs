using System.Numerics;

namespace Qov.AI;

/// <summary>Whether somebody's bullet comes its way.</summary>
public sealed partial class PMCheckMissile() : MindAction(Work.Always)
{
    [Authored(Sets = true)] public Var<bool> storeResult;

    protected override void Do() =>
        storeResult.Set(Machine, BulletManager.Instance.GetNearestCollisionData(Character.Position, Character.Side).valid);
}

/// <summary>How far the nearest of its own bullets is from its target; 0 without either.</summary>
public sealed partial class PMGetDistanceBulletToTarget() : MindAction(Work.Always)
{
    [Authored, Names("bullet")] public int bulletId;

    /// <summary>Heights don't count.</summary>
    [Authored] public bool isPlaneDistance = true;
    [Authored(Sets = true)] public Var<float> distance;

    protected override void Do()
    {
        var bullet = BulletOf(Character) ?? BulletOf(Character.PairCharacter);
        var way = bullet is not null && Character.TargetObject is { } target ? target.Position - bullet.Position : default;
        distance.Set(Machine, (isPlaneDistance ? way with { Y = 0 } : way).Length());
    }

    BulletObject? BulletOf(CharacterObject? owner) => owner?.Get<CharacterBulletsController>()?.GetNearBulletObject(bulletId);
}
