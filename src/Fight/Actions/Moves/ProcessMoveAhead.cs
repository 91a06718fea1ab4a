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

    /// <summary>What is left of the time, and metres a second as they are now.</summary>
    public float SecLeft { get; set; }
    public float Speed { get; set; }

    /// <summary>Where it began, for who stops before his target.</summary>
    public Vector3? Start { get; set; }

    public bool IsOver { get; set; }

    public virtual bool IgnoreMoveSpeedUpAffect => false;

    /// <summary>Degrees to the right of where it looks.</summary>
    protected virtual float YawRotation => 0;

    protected override void OnEnter()
    {
        Speed = moveSpeed;
        SecLeft = moveEndSec;
        base.OnEnter();
    }

    protected override void OnUpdate()
    {
        if (!IsOver && (beginOffsetTime <= 0 || Machine.StateSeconds >= beginOffsetTime))
            Step();
    }

    public Vector3 Way(Vector3 forward) => Vector3.Transform(forward, Space.Rotation(new(0, YawRotation, 0)));

    public override void CheckEventFire()
    {
        if (IsOver && (!waitAnimationEnd || IsClipOver))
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
    public override bool IgnoreMoveSpeedUpAffect => true;
}

/// <summary>As far from the other one of its pair as both can be apart.</summary>
public sealed partial class ProcessMoveAheadMoveLimitWexelRange : ProcessMoveAhead
{
    [Authored] public bool ignoreMoveSpeedUpAffect;

    public override bool IgnoreMoveSpeedUpAffect => ignoreMoveSpeedUpAffect;
}

/// <summary>Is where its set wants it when the clip ends.</summary>
public sealed partial class ProcessMoveAheadDTTargetPos : ProcessMoveAhead;
