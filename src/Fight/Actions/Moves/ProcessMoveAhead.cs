using System.Numerics;

namespace Qov;

/// <summary>Goes straight on for a time, or until it has reached its target.</summary>
public partial class ProcessMoveAhead : FsmEventFireAction
{
    /// <summary>Metres a second.</summary>
    [Authored] public float moveSpeed = GameConst.CharacterMoveSpeedDefault;

    /// <summary>Below 0 the time doesn't end it.</summary>
    [Authored] public float moveEndSec = 1;
    [Authored(Event = true)] public string moveEndEventName = "MoveEnd";
    [Authored] public bool waitAnimationEnd = true;

    /// <summary>Seconds after the state's begin.</summary>
    [Authored] public float beginOffsetTime = 0;
    [Authored] public bool ignoreTargetCharacterHit;

    protected float moveEndSecLeft, speed;
    bool moveEnd;

    protected virtual bool IgnoreMoveSpeedUpAffect => false;

    /// <summary>Degrees to the right of where it looks.</summary>
    protected virtual float YawRotation => 0;

    /// <summary>How far a paired figure may go from the other one: as far as that one's skill reaches; 0 for any distance.</summary>
    protected virtual float LimitFrom(CharacterObject pair) =>
        pair.GetCurrentActionSkillSlot(out var slot) ? pair.Status?.GetSkillRange(slot) ?? 0 : 0;

    protected override void OnEnter()
    {
        (speed, moveEndSecLeft) = (moveSpeed, moveEndSec);
        base.OnEnter();
    }

    protected override void Enter(CharacterObject character)
    {
        character.HitTargetCharacter = false;
        if (character.ActionController?.CurrentActionId == GameConst.BattleStepActionName)
            speed = MathF.Max(0, speed + Farther(character, speed));
        speed = Rush.Faster(character, speed, Rush.KindOf(character));
    }

    static float Farther(CharacterObject character, float speed) =>
        character.Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.StepRange, (int)(speed * 1000)) * 0.001f;

    protected override void OnUpdate()
    {
        if (moveEnd || beginOffsetTime > 0 && Machine.StateSeconds < beginOffsetTime)
            return;
        if (Character is { ActionController: not { ActionPause: true } } && Character.Status?.IsTimeStop() != true)
            moveEnd = Move(Character);
        else if (Proxy is { ActionPause: false } && Proxy.GetCharacterObject() is { } model)
            moveEnd = Move(Proxy, model);
    }

    Vector3 Way(Vector3 forward) => Vector3.Transform(forward, Space.Rotation(new(0, YawRotation, 0)));

    /// <returns>True at its end.</returns>
    bool Move(CharacterObject character)
    {
        if (moveEndSec >= 0 && (moveEndSecLeft -= Clock.Delta) <= 0)
            return true;
        if (character.HitTargetCharacter && !ignoreTargetCharacterHit)
        {
            character.HitTargetCharacter = false;
            return true;
        }
        character.SetVelocity(Way(character.Forward) * speed, IgnoreMoveSpeedUpAffect);
        return character is { IsMainCharacter: false, PairCharacter: { } pair } && IsHeldBack(character, pair);
    }

    bool IsHeldBack(CharacterObject character, CharacterObject pair)
    {
        var way = character.Position - pair.Position;
        if (LimitFrom(pair) is not (> 0 and var limit) || way.Length() < limit)
            return false;
        character.Position = pair.Position + Vector3.Normalize(way) * limit;
        return true;
    }

    public override void CheckEventFire()
    {
        if (moveEnd && (!waitAnimationEnd || IsClipOver))
            FireEvent(moveEndEventName);
    }
}

/// <summary>Off the way that it looks.</summary>
public sealed partial class ProcessMove : ProcessMoveAhead
{
    [Authored] public float yawRotation = 0;

    protected override float YawRotation => yawRotation;
}

/// <summary>Nothing makes it faster or slower.</summary>
public sealed partial class ProcessMoveAheadIgnoreMoveSpeedUpAffect : ProcessMoveAhead
{
    protected override bool IgnoreMoveSpeedUpAffect => true;
}

/// <summary>As far from the other one of its pair as both can be apart.</summary>
public sealed partial class ProcessMoveAheadMoveLimitWexelRange : ProcessMoveAhead
{
    [Authored] public bool ignoreMoveSpeedUpAffect;

    protected override bool IgnoreMoveSpeedUpAffect => ignoreMoveSpeedUpAffect;
    protected override float LimitFrom(CharacterObject pair) => pair.PairCharacterDistanceLimit;
}
