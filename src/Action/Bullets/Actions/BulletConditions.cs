/*
 * Two conditions for the state machine of a bullet, both read from the BulletObject beside them
 * and answered by firing a named event. One compares the magnetic level of the target, the other
 * asks whether target or thrower is out. Without a BulletObject neither fires.
 */
using GwSystem.GwMotora;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>Whom it is for is magnetic, so strongly.</summary>
public sealed partial class FsmEventBulletTargetMagnetLevel : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "MagnetLevel";
    [Authored] public int magnetLevel;
    [Authored] public MathUtil.CompareType compareType = MathUtil.CompareType.Equal;

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish();
    }

    public override void CheckEventFire()
    {
        // A target that is no character, or has no MagneticForce, fires nothing, whatever the
        // comparison.
        if (Object.Get<BulletObject>()?.Target is CharacterObject { MagneticForce.Level: var level }
            && MathUtil.Compare(compareType, level, magnetLevel))
            FireEvent(eventName);
    }
}

/// <summary>Whom it is for has gone, or is out of the fight.</summary>
public sealed partial class FsmEventBulletTargetInvalid : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventName = "TargetInvalid";

    /// <summary>Its thrower instead of its target.</summary>
    [Authored] public bool checkOwner;
    [Authored] public bool checkKnockOut, checkDie;

    /// <summary>The player leads somebody else now.</summary>
    [Authored] public bool checkPlayerControl;

    public override void CheckEventFire()
    {
        if (Object.Get<BulletObject>() is { } bullet && IsOut((checkOwner ? bullet.Thrower : bullet.Target) as QovObject))
            FireEvent(eventName);
    }

    bool IsOut(QovObject? subject)
    {
        // A character is judged by its main character, so the state of a companion figure doesn't
        // decide.
        if (subject is CharacterObject character)
            subject = BattleUtility.GetStatueMainCharacter(character);
        // Nobody there counts as out even with all the options off.
        if (subject is null)
            return true;
        // Only for characters with a team; others go on to the checks below.
        if (checkPlayerControl && subject is CharacterObject { MyTeam: not null, IsTeamControlMainCharacter: false })
            return true;
        return subject.Status is { } status && ((checkDie && status.IsDead()) || (checkKnockOut && status.IsKnockOut()));
    }
}
