using System.Numerics;

namespace Qov;

// How it is now, and what can be done with it.
public partial class CharacterObject
{
    public int ActionStage { get; private set; }
    public int AttackContinueCount { get; private set; }
    public (int level, bool max) ChargeLevel { get; private set; }
    public int SpSkillVariation { get; set; }

    /// <summary>Where its model stands, seen from it.</summary>
    public Vector3 ModelOffset { get; set; }

    /// <summary>The rush mode runs for it, and how much faster that makes it.</summary>
    public bool KivakiMode => false;
    public float KivakiSpeedUpRate => 1;

    /// <summary>All others of its team have fallen.</summary>
    public bool IsSolitary => false;
    public bool IsMoribund => CharacterStatus.IsMoribundHp(status.GetHp(), status.GetHpMax());
    public bool CharacteristicCounterEnable => false;
    public bool CameraShakePermission { get; set; }
    public bool CameraChangePermission { get; set; }
    public bool TutorialMode { get; set; }

    /// <summary>The player touched it in this frame.</summary>
    public bool MyPageTouch { get; set; }
    public bool MapWallHit => false;
    public bool IsHighModeBegunInCurrentActionSet => false;
    public ObjectHandle CaughtHitStopCharacterHandle { get; set; }

    public void SetActionStage(int stage)
    {
        if (ActionStage == stage)
            return;
        ActionStage = stage;
        ObjectMessage.SendMessage(ObjectMessage.Type.ActionStageChanged, Object, stage);
    }

    public void OnAttackContinue() => AttackContinueCount++;
    public void SetChargeLevel(int level, bool max) => ChargeLevel = (level, max);

    /// <summary>The slot whose skill its action set belongs to.</summary>
    public bool GetCurrentActionSkillSlot(out SkillSlotType slot)
    {
        slot = SkillSlotType.Count;
        return false;
    }

    // Moving

    /// <summary>Metres a second, for this frame.</summary>
    /// <param name="ignoreModifiers">Nothing makes it faster or slower.</param>
    public void SetVelocity(Vector3 velocity, bool ignoreModifiers = false)
    {
        if (Get<Body>() is { IsActive: true } body)
            body.Move(velocity * Clock.Delta, Clock.Delta);
    }

    public void TurnCharacterBackToOpenArea(float maxDistance, float thresholdDistance, float rayAngle) { }

    // Doing

    /// <summary>At once, past all wishes of others.</summary>
    public void ChangeActionSetDirect(HashString set, int entry, ActionSetPriority priority) =>
        ActionController?.ChangeActionSetDirect(set, entry, priority);
    public void PaySkillCost(SkillSlotType slot, bool sendLog) { }
    public bool IsRunningAI => false;
    public void RunAI(bool run) { }
    public void BackBattleTime(BattleBackToSaveTimeType type) { }

    // Looks

    public void SetVisibilityWithReason(bool visible, CharacterVisibilityReason reason) => SetVisibility(visible);
    public bool CheckVisibilityReason(CharacterVisibilityReason reason) => false;
    public void SetCharacterControllerPushDisable(CharacterControllerPushDisableReason reason) { }
    public void ReleaseCharacterControllerPushDisable(CharacterControllerPushDisableReason reason) { }
    public void ActivateExtendCollider(Vector3 centre, Vector3 size) { }
    public void InactivateExtendCollider() { }
}
