/*
 * Chooses whom a mind fights and steers its character by that target. The actions derived from
 * TargetAction pick somebody, write his place, distance and direction into the machine through
 * TellOf, keep his handle in the mind, and send an event that says whether it worked. Nearest and
 * Compare do the searching, with IsPossible of the derived class as the filter. The remaining
 * actions don't search: they take over the parent as target, turn towards the target or push the
 * stick towards it.
 */
using System.Numerics;

namespace Qov.AI;

/// <summary>One that looks for a target and tells its machine where that is.</summary>
[Sets("IN_TargetPos", typeof(Vector3)), Sets("IN_TargetDistance", typeof(float)), Sets("IN_TargetDir", typeof(Vector3))]
public abstract partial class TargetAction : MindAction
{
    const float Farthest = 999999;

    readonly GameObjectManager.CheckObjectFunc compare;
    (CharacterObject? character, float distance) nearest;

    protected TargetAction(Work work) : base(work) => compare = Compare;

    /// <summary>The nearest of those that are possible, nearer than this.</summary>
    protected CharacterObject? Nearest(float within = Farthest)
    {
        // Compare narrows this down during the pass, so each search must start afresh. The
        // comparison is strict: somebody exactly at this distance isn't found, and 0 finds nobody.
        nearest = (null, within);
        GameObjectManager.Instance.CheckAllObject(compare, GameObjectManager.ObjectType.Normal);
        return nearest.character;
    }

    bool Compare(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject other && IsPossible(other)
            && DistanceBetween(Character, other) is var distance && distance < nearest.distance)
            nearest = (other, distance);
        return true;
    }

    /// <summary>
    /// Nobody is possible by default, so a class that calls Nearest must override this.
    /// </summary>
    protected virtual bool IsPossible(CharacterObject other) => false;

    protected void TellOf(Vector3 place)
    {
        var way = place - Character.Position;
        Machine.Variable<Vector3>("IN_TargetPos") = place;
        Machine.Variable<float>("IN_TargetDistance") = way.Length();
        // A way of (3, 0, 4) gives the distance 5 and the direction (0.6, 0, 0.8). A zero way
        // stays zero, as normalising it would give NaN.
        Machine.Variable<Vector3>("IN_TargetDir") = way == default ? default : Vector3.Normalize(way);
    }
}

/// <summary>Chooses the nearest enemy, or whom its parent fights; without any enemy the nearest zone that lets others come.</summary>
[Sends("AI/FOUND", "AI/NOT FOUND")]
public sealed partial class PMGetTarget() : TargetAction(Work.Once)
{
    protected override void Do()
    {
        // The target of the chased character goes first and isn't tested by IsPossible; the search
        // runs only if there is none.
        var target = GameObjectManager.Instance.GetObject<CharacterObject>(Mind.ChaseTargetHandle)?.TargetObject ?? Nearest();
        Mind.TargetHandle = target?.Handle ?? default;
        if (target is null)
            Mind.TargetSpawn = GameObjectSpawnManager.Instance.GetNearestTriggerSpawnObj(Character.Position, checkNotTriggered: true);
        // AI/FOUND is also sent for a zone alone; the target handle is empty then.
        if ((target?.Position ?? Mind.TargetSpawn?.Position) is { } place)
        {
            TellOf(place);
            Fire("AI/FOUND");
        }
        else
            Fire("AI/NOT FOUND");
    }

    protected override bool IsPossible(CharacterObject other) =>
        other.IsCharacterSide(CharacterSide.Enemy) && other.Object.ActiveInHierarchy && other.Status?.IsDead() != true
        && !other.IsCharacterAttribute(CharacterAttribute.MapGimmick);
}

/// <summary>Notices a main character of the player's side who is near enough.</summary>
[Sends("AI/ACTIVE", "AI/NOT ACTIVE")]
public sealed partial class PMIsActive() : TargetAction(Work.Stays)
{
    protected override void Do()
    {
        // Without data the range is 0 and nobody is noticed. The search runs once, when the state
        // is entered; after that only an event leads away.
        if (Nearest(Mind.dataType?.distance ?? 0) is { } target)
        {
            TellOf(target.Position);
            Mind.TargetHandle = target.Handle;
            Mind.SetActive();
            Fire("AI/ACTIVE");
        }
        else
            Fire("AI/NOT ACTIVE");
    }

    protected override bool IsPossible(CharacterObject other) => other.IsCharacterSide(CharacterSide.Player) && other.IsMainCharacter
        && other.Object.ActiveInHierarchy && other.Status?.IsDead() != true;
}

/// <summary>An alert mind goes on with whom its character fights, however far he has gone.</summary>
[Sends("AI/ACTIVE", "AI/NOT ACTIVE")]
public sealed partial class KeepTarget() : TargetAction(Work.Once)
{
    protected override void Do()
    {
        // The character's own target is asked for only when the mind has none. Unlike in the
        // searches, a target without a status is refused.
        if (Mind.ActiveCount > 0 && (Mind.Target ?? Character.TargetObject) is CharacterObject { Status: { } status } target
            && !status.IsDead())
        {
            TellOf(target.Position);
            Mind.TargetHandle = target.Handle;
            Fire("AI/ACTIVE");
        }
        else
            Fire("AI/NOT ACTIVE");
    }
}

/// <summary>Turns to whoever has called it.</summary>
public sealed partial class PMChangeTarget2Parent() : MindAction(Work.Once)
{
    protected override void Do()
    {
        // If the parent can't be found, the old target stays.
        if (GameObjectManager.Instance.GetObject<CharacterObject>(Character.ParentCharacterHandle) is { } parent)
            Mind.TargetHandle = parent.Handle;
    }
}

/// <summary>Keeps its eyes on its target while it stands.</summary>
public sealed partial class LookAtTarget() : MindAction(Work.Frames)
{
    const float DegreesPerSecond = 360;

    protected override void Do()
    {
        // Turns only during the idle action, and only on the level. At 360° a second, a frame of
        // 0.02 s allows 7.2°.
        if (Character.ActionController?.CurrentActionId == GameConst.BattleIdleActionName && Mind.Target is { } target
            && (target.Position - Character.Position) with { Y = 0 } is var way && way != default)
            Character.Rotation = Space.Towards(Character.Rotation, Space.Look(way), DegreesPerSecond * Clock.Delta);
    }
}

/// <summary>Goes to its target as one sees it on the screen, until it is near enough.</summary>
[Sets("Distance", typeof(float))]
public sealed partial class PMActionMove() : MindAction(Work.Frames)
{
    [Authored] public Var<float> Length;

    protected override void Do()
    {
        // Without a target or a pad it doesn't finish, and tries again in the next frame.
        if (Mind.Target is not { } target || Character.Pad is not { } pad)
            return;
        float distance = DistanceBetween(target, Character);
        Machine.Variable<float>("Distance") = distance;
        // Released first, so that being near enough, or having no camera, leaves the stick at
        // rest.
        pad.StickDir = default;
        pad.StickStrength = 0;
        pad.StickTouchDown = false;
        if (distance > Length.In(Machine) && CameraManagerProxy.CurrentManager?.GetCameraComponent() is { } camera
            && camera.ToPicture(target.Position) - camera.ToPicture(Character.Position) is var way && way != default)
        {
            way = Vector3.Normalize(way);
            pad.StickDir = new(way.X, way.Y);
            pad.StickStrength = 1;
            pad.StickTouchDown = true;
        }
        // One push and it is done; to keep walking, the state has to be entered again.
        Finish();
    }
}
