/*
 * Drives a character, or the model behind a proxy, along its own forward direction until the time
 * is up or the target is reached. OnEnter loads the speed and the time, Enter adjusts the speed of
 * a character, and OnUpdate hands each frame to one of the two Move methods. These raise moveEnd,
 * on which CheckEventFire waits before it sends the end event.
 */
using System.Numerics;

namespace Qov;

/// <summary>Goes straight on for a time, or until it has reached its target.</summary>
public partial class ProcessMoveAhead : FsmEventFireAction
{
    /// <summary>So near it stops before its target in the turn battle.</summary>
    const float ReachOfTurnBattle = 1.05f;

    /// <summary>Metres a second.</summary>
    [Authored] public float moveSpeed = 8;

    /// <summary>Below 0 the time doesn't end it.</summary>
    [Authored] public float moveEndSec = 1;
    [Authored(Event = true)] public string moveEndEventName = "MoveEnd";
    [Authored] public bool waitAnimationEnd = true;
    [Authored] public float beginOffsetTime = 0;
    [Authored] public bool ignoreTargetCharacterHit;

    float moveEndSecLeft, speed;
    bool moveEnd;
    Vector3? start;

    protected virtual bool IgnoreMoveSpeedUpAffect => false;

    /// <summary>
    /// Both values must be loaded before Enter, which scales the speed rather than setting it.
    /// </summary>
    protected override void OnEnter()
    {
        (speed, moveEndSecLeft) = (moveSpeed, moveEndSec);
        base.OnEnter();
    }

    protected override void Enter(CharacterObject character)
    {
        // The config calculates in thousandths: a speed of 8 goes in as 8000, and a result of 500
        // adds 0.5 to make 8.5. A large negative result stops at 0 instead of moving the character
        // backwards.
        if (character.ActionController?.CurrentActionId == GameConst.BattleStepActionName)
            speed = MathF.Max(0,
                speed + character.Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.StepRange,
                (int)(speed * 1000)) * 0.001f);
        var rush = character.ActionController?.CurrentActionIsSkill == true ? KivakiAffectType.SkillActionSpeedUp
            : KivakiAffectType.NoramlActionAndRunSpeedUp;
        // Comes after the step bonus, so the rate multiplies that too.
        if (character.Status?.IsKivakiAffectEnable(rush) == true)
            speed *= character.KivakiSpeedUpRate;
    }

    protected override void OnUpdate()
    {
        // While the offset runs, neither Move is called, so moveEndSec begins to count only
        // afterwards.
        if (moveEnd || beginOffsetTime > 0 && Machine.StateSeconds < beginOffsetTime)
            return;
        if (Character is not null)
            Move(Character);
        else if (Proxy is { ActionPause: false } && Proxy.GetCharacterObject() is { } model)
            Move(Proxy, model);
    }

    void Move(CharacterObject character)
    {
        if (character.Status?.IsTimeStop() == true || character.ActionController?.ActionPause == true)
            return;
        if (moveEndSec >= 0)
            moveEndSecLeft -= Clock.Delta;
        // The time is taken off before this test, so the frame that uses it up sets no velocity:
        // with 1 second and frames of 0.25, three frames move and the fourth ends it.
        moveEnd = moveEndSec >= 0 && moveEndSecLeft <= 0 || character.HitTargetCharacter && !ignoreTargetCharacterHit;
        if (!moveEnd)
            character.SetVelocity(character.Forward * speed, IgnoreMoveSpeedUpAffect);
    }

    void Move(dtbattle.CharacterProxy proxy, dtbattle.CharacterObject model)
    {
        start ??= model.Position;
        var target = ignoreTargetCharacterHit ? null
            : dtbattle.CharacterProxyManager.Instance.GetObject(proxy.CurrentActionSetTargetHandle, dtbattle.ObjectType.Character);
        float share = 1;
        // A frame of zero length would divide by zero below, so it leaves the time untouched.
        if (moveEndSec >= 0 && Clock.Delta > 0)
        {
            share = Math.Clamp(moveEndSecLeft / Clock.Delta, 0, 1); // the last frame goes only as far as the time is left
            moveEnd = (moveEndSecLeft -= Clock.Delta) <= 0;
        }
        model.SetVelocity(model.Forward * speed * share);
        if (target is null || Vector3.Distance(target.Position, model.Position) > ReachOfTurnBattle)
            return;
        moveEnd = true;
        // Puts the model 1.05 short of the target on the line from its start: from x 0 to a target
        // at x 5 it stands at 3.95. Equal points give no direction to normalize and are left out.
        if (start is { } from && from != target.Position)
            model.Position = target.Position - Vector3.Normalize(target.Position - from) * ReachOfTurnBattle;
    }

    public override void CheckEventFire()
    {
        if (moveEnd && (!waitAnimationEnd || IsClipOver))
            FireEvent(moveEndEventName);
    }
}

/// <summary>Nothing makes it faster or slower.</summary>
public sealed partial class ProcessMoveAheadIgnoreMoveSpeedUpAffect : ProcessMoveAhead
{
    /// <summary>
    /// Reaches only the SetVelocity call for a character; the changes that Enter makes to the speed
    /// still apply.
    /// </summary>
    protected override bool IgnoreMoveSpeedUpAffect => true;
}
