/*
 * Shows where hits land on the character and keeps lasting effects alive while their attack still
 * touches. PlayHitEffect picks effect, place and rotation for one queued hit, then plays it once
 * or starts it on the one shared loop player. Touches reported through KeepLoopHit mark an entry
 * of loopHits as active, and OnFixedStep takes the mark back and ends entries that stayed
 * unmarked.
 */
using System.Numerics;
using GwSystem.GwTool;
using static Qov.HitEffectType;

namespace Qov;

// Sparks where it is hit.
public partial class AttackReceiver
{
    const int LoopHitTimelineId = 97531;
    const float HitBefore = 0.5f, HitHeight = 1;

    readonly SequentialTimelinePlayer loopHitTimelinePlayer = new();

    /// <summary>The attacks whose lasting effect is seen, and whether each has touched since the last fixed step.</summary>
    readonly List<(int collisionHandle, bool active)> loopHits = [];

    void PlayHitEffect(QovObject? dealer, in AttackReceiveInfo info)
    {
        if (Get<TimelineFrameEventController>() is not { } controller)
            return;
        var attack = info.attack;
        // Armour or a used barrier replaces the attack's own effect, and a looping effect becomes
        // the looping armour one, so that it still ends with the touch.
        var type = info.receiveStatus is Status.Armor or Status.ArmorType2 || info.damageInfo.barrierAffectUsed
            ? attack.hitEffect is >= KnockS_Loop and <= Shave_Loop or Armor_Loop ? Armor_Loop : Armor : attack.hitEffect;
        var way = ((dealer?.Position ?? default) - Character.Position) with { Y = 0 };
        // Normalizing a zero vector gives NaN, so a missing dealer, or one straight above or
        // below, is replaced by the character's forward direction.
        if (dealer is null || way == default)
            way = Character.Forward with { Y = 0 };
        var place = Character.Position + Vector3.Normalize(way) * HitBefore + new Vector3(0, HitHeight, 0);
        var blade = type is SlashS or SlashL && dealer is CharacterObject striker
            ? striker.BoneTable.GetBoneTransform(CharacterBoneList.Bone.UTILITY1) : null;
        var rotation = (blade?.Rotation ?? Quaternion.Identity) * Space.Sound(attack.hitEffectAddRotation);

        if (ResourceConst.HitEffectTimelineIdTable.GetValueOrDefault(type) is [var first, var last])
        {
            if (!last.Valid)
                PlayOnce(controller, first, place, rotation);
            else if (!loopHits.Exists(hit => hit.collisionHandle == attack.collisionHandle))
            {
                // There is one player for all loops, so a new attack's loop cuts off the one that
                // runs.
                loopHits.Add((attack.collisionHandle, true));
                loopHitTimelinePlayer.Kill();
                loopHitTimelinePlayer.Setup(controller, LoopHitTimelineId, GameConst.InvalidFrameEventId, first.hash, last.hash,
                    burstPlayIn: false);
                (loopHitTimelinePlayer.ExternalPosition, loopHitTimelinePlayer.ExternalRotation) =
                    (Character.Position + new Vector3(0, HitHeight, 0), rotation);
                loopHitTimelinePlayer.Play();
            }
        }
        if (ReceiveStatus == Status.Default)
            PlayOnce(controller, ResourceConst.ExHitEffectTimelineIdTable.GetValueOrDefault(attack.exHitEffect), place, rotation);
    }

    /// <summary>It begins in this very picture.</summary>
    static void PlayOnce(TimelineFrameEventController controller, HashString timeline, Vector3 place, Quaternion rotation)
    {
        if (!timeline.Valid)
            return;
        // The pose must be set before Update, which evaluates the timeline at once.
        var player = controller.PlayTimeline(timeline.hash, keepsSlots: true);
        (player.ExternalPosition, player.ExternalRotation) = (place, rotation);
        player.Update();
    }

    /// <summary>A lasting effect ends when its attack no longer touches.</summary>
    protected override void OnFixedStep()
    {
        // Runs backwards because RemoveAt shifts the later entries. An entry touched since the
        // last step only loses its mark here; without a new touch the next step removes it.
        for (int i = loopHits.Count - 1; i >= 0; i--)
        {
            if (loopHits[i].active)
            {
                loopHits[i] = loopHits[i] with { active = false };
                continue;
            }
            loopHits.RemoveAt(i);
            loopHitTimelinePlayer.Stop();
        }
    }

    void KeepLoopHit(int collisionHandle)
    {
        int index = loopHits.FindIndex(hit => hit.collisionHandle == collisionHandle);
        if (index >= 0)
            loopHits[index] = (collisionHandle, true);
    }
}
