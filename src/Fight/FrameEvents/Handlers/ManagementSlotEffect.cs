using GwSystem.GwGraphics;
using GwSystem.GwObject;

namespace Qov;

/// <summary>An effect that its owner may have to end, to hide or to hold. It follows him unless it hangs on him anyway.</summary>
public sealed class ManagementSlotEffect : ManagementSlot
{
    /// <summary>Why it isn't seen. It is seen again when no reason is left.</summary>
    [Flags]
    public enum InvisibleReason { None = 0, SlotDisable = 1, OwnerInvisible = 2, ActionRequest = 4, ObjectVisible = 8 }

    BaseObject? owner;
    EffectPoseCalculator.CalcData pose;
    TimeStopPauseType whenTimeStops;
    InvisibleReason reasons;
    bool isListed, isHeld, hasBegun;

    public int EffectHandle { get; private set; } = -1;

    public bool EffectExist => EffectManager.Instance?.IsManagedEffect(EffectHandle) == true;

    public override bool ServesAgain => true;

    public override void Forget()
    {
        EffectHandle = -1;
        owner = null;
    }

    /// <param name="recipe">Where it belongs from now on.</param>
    public void Begin(int handle, BaseObject? whose, in EffectPoseCalculator.CalcData recipe, FrameEventKeyEFCTData key)
    {
        EffectHandle = handle;
        owner = whose;
        pose = recipe;
        whenTimeStops = key.timeStopPause;
        isListed = GameConst.IsTimeStopPauseEffectId(key.effectId);
        reasons = InvisibleReason.None;
        isHeld = hasBegun = false;
    }

    public void SetInvisibleReason(InvisibleReason reason, bool set)
    {
        bool wasSeen = reasons == InvisibleReason.None;
        reasons = set ? reasons | reason : reasons & ~reason;
        if (wasSeen != (reasons == InvisibleReason.None))
            EffectManager.Instance?.SetDraw(EffectHandle, !wasSeen);
    }

    public override void OnEnabled() => SetInvisibleReason(InvisibleReason.SlotDisable, false);
    public override void OnDisabled() => SetInvisibleReason(InvisibleReason.SlotDisable, true);

    public override bool OnFrame()
    {
        if (!EffectExist)
            return true;
        if (StandsStill is { } still && still != isHeld)
            SetPause(still);
        return false;
    }

    /// <summary>Null where stopped time doesn't concern it.</summary>
    bool? StandsStill
    {
        get
        {
            var rules = FrameEventRules.Of(owner);
            if (!rules.KeysHoldEffects)
                return isListed ? rules.IsTimeStopped : null;
            if (whenTimeStops == TimeStopPauseType.NonPause)
                return null;
            if (whenTimeStops == TimeStopPauseType.Pause && !isListed)
            {
                bool isNew = !hasBegun; // a thing that begins in stopped time is seen
                hasBegun = true;
                if (isNew || (owner is not null && rules.GoesOnInStoppedTime(owner)))
                    return null;
            }
            return rules.IsTimeStopped;
        }
    }

    public override void OnFrameEnd()
    {
        if (!EffectExist)
            return;
        if (pose.transformType > EffectPoseCalculator.TransformType.PositionAndRotation
            && EffectPoseCalculator.Calc(out var position, out var rotation, owner, (owner as IBoneOwner)?.BoneTable, pose))
        {
            EffectManager.Instance.SetPosition(EffectHandle, position);
            if (EffectPoseCalculator.IsCalcRotation(pose.transformType))
                EffectManager.Instance.SetRotation(EffectHandle, Space.AnglesOf(rotation));
        }
        var rules = FrameEventRules.Of(owner);
        if (rules.KeysHoldEffects && owner is not null)
            SetInvisibleReason(InvisibleReason.ObjectVisible, rules.IsFaded(owner)
                || (whenTimeStops != TimeStopPauseType.NonPause && owner is VisibleObject { Visible: false }));
    }

    public override void SetPause(bool pause)
    {
        if (FrameEventRules.Of(owner).KeysHoldEffects && whenTimeStops == TimeStopPauseType.NonPause)
            return;
        EffectManager.Instance?.Pause(EffectHandle, pause);
        isHeld = pause;
    }

    /// <summary>What floats in the air already may fade.</summary>
    public void StopParticleEmit() => EffectManager.Instance?.StopEmit(EffectHandle);

    /// <summary>One without a name dies away, since what has begun it may be shorter than itself.</summary>
    public override void Stop()
    {
        if (ManagementId == 0)
            StopParticleEmit();
        else
            EffectManager.Instance?.Stop(EffectHandle);
    }
}
