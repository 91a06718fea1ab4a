/*
 * Drives a character forward each update until it is close enough, its time runs out or the battle
 * leaves its normal mode. OnEnter resets the timer and lets Begin fix the speed, OnUpdate steers
 * and decides on moveEnd, and CheckEventFire turns that flag into the authored event.
 */
using System.Numerics;

namespace Qov;

/// <summary>Runs to its target until the skill that is to follow can reach it, or to where the next enemies wait.</summary>
public sealed partial class ProcessAutoPositioningMove : FsmEventFireAction<CharacterObject>
{
    /// <summary>Near enough to a point; and how long it runs on with nothing to run to.</summary>
    const float There = 0.5f, AimlessSec = 0.5f;

    /// <summary>Metres a second.</summary>
    [Authored] public float moveSpeed = 8;
    [Authored] public float moveEndSec = 5;
    [Authored(Event = true)] public string moveEndEventName = "MoveEnd";

    /// <summary>
    /// Seconds of running left, not of time passed: a time stop doesn't use them up.
    /// </summary>
    float moveEndSecLeft, speed;
    bool moveEnd;

    protected override void OnEnter()
    {
        moveEnd = false;
        moveEndSecLeft = moveEndSec;
        if (Owner is not null)
            Begin(Owner);
        // The fields are reset before this, so the base never sees moveEnd from an earlier run.
        base.OnEnter();
    }

    void Begin(CharacterObject character)
    {
        speed = moveSpeed * (ModelTable.GetParameter(HashString.Create(character.ModelId))?.autoPosMoveSpeedRate ?? 1);
        if (character.ActionController is { IsAutoPositioningToNextSpawnPoint: false } && character.TargetObject is null)
            moveEndSecLeft = AimlessSec;
    }

    protected override void OnUpdate()
    {
        if (Owner is not { ActionController: { } controller } character)
        {
            moveEnd = true;
            return;
        }
        if (BattleManager.Instance.mode != BattleManager.Mode.Battle)
        {
            // The skill waiting for the end of the run is dropped, or it would still be reserved
            // in another mode.
            controller.ClearReservedActionSetInfo();
            moveEnd = true;
            return;
        }
        Vector3? point = controller.IsAutoPositioningToNextSpawnPoint ? controller.NearestSpawnPoint : null;
        // With a spawn point the distance to it counts, without one the attack range to the
        // target.
        moveEnd |= point is { } goal ? Vector3.Distance(goal, character.Position) < There : character.CheckTargetInAttackRange;
        if (moveEnd || character.Status?.IsTimeStop() == true)
            return;
        if (point is { } place)
            character.FaceToTargetPosition(place);
        else
            character.FaceToTargetObject();
        // At the default 5 seconds and 8 metres a second it gets 40 metres at most, before any
        // model rate or rush.
        moveEnd = (moveEndSecLeft -= Clock.Delta) <= 0;
        if (!moveEnd)
            character.SetVelocity(character.Forward * Rush.Faster(character, speed, KivakiAffectType.NoramlActionAndRunSpeedUp));
    }

    public override void CheckEventFire()
    {
        if (moveEnd)
            FireEvent(moveEndEventName);
    }
}
