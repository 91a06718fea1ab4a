using GwSystem.GwGraphics;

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
    void PlayHitEffect(in AttackHitEventInfo hit)
    {
        string effect = hit.hitEffectType switch
        {
            HitEffectType.SlashS or HitEffectType.SlashL or HitEffectType.SlashS_Loop or HitEffectType.SlashL_Loop => "slash",
            HitEffectType.KnockS or HitEffectType.KnockS_Loop or HitEffectType.ExplosionS or HitEffectType.ExplosionS_Loop => "hit_small",
            _ => "hit_big",
        };
        if (GetCharacterObject() is { } model && (model.BoneTable.GetBoneTransform(CharacterBoneList.Bone.SPINE1) ?? model.Object) is var body)
            EffectManager.Instance.Play(effect, body.Position, Space.AnglesOf(model.Rotation), autoDispose: EffectManager.AutoDisposeType.OnlyDispose);
    }

    /// <summary>A defeated enemy falls apart; those of the player's team lie there until somebody brings them back.</summary>
    void FallApart()
    {
        if (Fighter?.Member is not { teamType: TeamType.Enemy } || GetCharacterObject() is not { } model)
            return;
        EffectManager.Instance.Play("shatter", model.Position, Space.AnglesOf(model.Rotation), autoDispose: EffectManager.AutoDisposeType.OnlyDispose);
        SetVisibility(false);
    }
}
