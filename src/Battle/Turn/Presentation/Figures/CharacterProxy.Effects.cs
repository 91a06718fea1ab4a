namespace Qov.dtbattle;

// Effects that belong to it for a while.
public sealed partial class CharacterProxy
{
    public bool IsAbnormalityIdleAction() => false;
    public bool IsPlayBufEffect() => false;
    public void OnHeal() { }
    public void OnErace() { }
    public void UpdateChargeCountEffect(int chargeCount, bool chargeMask) { }

    public void PlayTimeline(int frameEventId, string frameEventIdName, int managementId, bool loopPlay) { }
    public void StopTimeline(int managementId) { }

    /// <summary>A timeline that begins, goes on and ends with the running action set.</summary>
    public void SetupAndPlayActionSetSequentialTimeline(int inId, int loopId, int outId) { }
    public void StopActionSetSequentialTimeline() { }

    public void StopWexelAuraInCurrentActionSet() { }
    public void SkipWexelVisibilityChangeEffectOnce() { }

    /// <summary>Sparks and dust where it was struck.</summary>
    void PlayHitEffect(in AttackHitEventInfo hit) { }
}
