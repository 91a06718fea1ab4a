/*
 * Plays the timelines of a hit on the body that shows it. PlayHitEffect picks the kind, the place
 * and the timelines; short ones go to PlayOnce, and those with an end go through PlayLook to the
 * one loop player. The list loopHits ties that player to attacks: a contact marks its entry
 * through KeepLoopHit, and OnFixedStep takes the mark away again, so an entry not marked anew is
 * dropped in the step after.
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

    static readonly HashString critical = HashString.Create("tl_critical");

    readonly SequentialTimelinePlayer loopHitTimelinePlayer = new();

    /// <summary>The attacks whose lasting effect is seen, and whether each has touched since the last fixed step.</summary>
    readonly List<(int collisionHandle, bool active)> loopHits = [];

    /// <summary>
    /// Called by Take for hits that aren't slip. With HitEffectPlayAttacker it runs on the dealer's
    /// receiver, and Character is then the dealer himself.
    /// </summary>
    void PlayHitEffect(QovObject? dealer, in AttackReceiveInfo info)
    {
        var attack = info.attack;
        bool isArmored = info.receiveStatus is Status.Armor or Status.ArmorType2 || info.damageInfo.barrierAffectUsed;
        var type = attack.hitEffect;
        // Armour and a barrier put their own effect in place of the attack's, lasting if that one
        // was lasting. An effect shown on the attacker stays, since it isn't his armour that was
        // struck.
        if (isArmored && !attack.CheckOption(AttackData.Option.HitEffectPlayAttacker))
            type = AttackData.LoopHitEffectType(type) ? Armor_Loop : Armor;
        var (place, rotation) = PlaceOf(dealer, type, attack.hitEffectAddRotation);

        var (first, loop, last) = (GameConst.InvalidFrameEventId, attack.hitTimelines.Loop, attack.hitTimelines.Out);
        // A kind with exactly two entries in the table overrules the attack's own loop and end,
        // and has no beginning. Otherwise the attack's own are used, if it has a loop.
        if (ResourceConst.HitEffectTimelineIdTable.GetValueOrDefault(type) is [var once, var end])
        {
            loop = once.hash;
            last = end.hash;
        }
        else if (loop != GameConst.InvalidFrameEventId)
            first = attack.hitTimelines.In;
        // The special armour replaces only the middle timeline; beginning and end stay as chosen
        // above.
        if (loop != GameConst.InvalidFrameEventId)
            PlayLook(first, SpecialArmor(1) ?? loop, last, attack.collisionHandle, place, rotation);
        // A critical hit swallowed by a barrier has 0 damage and shows nothing here.
        if (info.damageInfo is { critical: true, damage: > 0 })
            PlayOnce(critical.hash, place, rotation);
        // This asks the status of now, not the one noted in the hit.
        if (ReceiveStatus != Status.Default)
            return;
        PlayOnce(ResourceConst.ExHitEffectTimelineIdTable.GetValueOrDefault(attack.exHitEffect).hash, place, rotation);
        PlayOnce(attack.hitTimelines.Once, place, rotation);
    }

    /// <summary>Between it and its attacker, turned as his blade is.</summary>
    (Vector3 place, Quaternion rotation) PlaceOf(QovObject? dealer, HitEffectType type, Quaternion turned)
    {
        // Without a dealer, or with one on the same spot, its own forward stands in, as a zero
        // vector can't be normalized.
        var way = ((dealer?.Position ?? default) - Character.Position) with { Y = 0 };
        if (dealer is null || way == default)
            way = Character.Forward with { Y = 0 };
        var rotation = type is SlashS or SlashL ? BladeOf(dealer) : Quaternion.Identity;
        // With the character at the origin and the dealer at (0, 0, 3), the place is (0, 1, 0.5).
        // On the dealer himself it is straight above his position.
        var before = dealer == Character ? default : Vector3.Normalize(way) * HitBefore;
        return (Character.Position + before + new Vector3(0, HitHeight, 0), rotation * Space.Sound(turned));
    }

    /// <summary>
    /// A dealer without bones lends his own rotation; one who has bones but lacks this one gives
    /// none.
    /// </summary>
    static Quaternion BladeOf(QovObject? dealer)
    {
        if (dealer is not IBoneOwner striker)
            return dealer?.Rotation ?? Quaternion.Identity;
        return striker.BoneTable.GetBoneTransform(CharacterBoneList.Bone.UTILITY1)?.Rotation ?? Quaternion.Identity;
    }

    /// <summary>Some armour rings in its own way.</summary>
    /// <param name="number">Which of its three timelines: as it begins, goes on, ends.</param>
    int? SpecialArmor(int number)
    {
        if (Character.Affect.FirstBaseAffect(BaseAffectType.BASE_SUKA_ARMOR) is not { } armor)
            return null;
        int timeline = armor.GetParamValue(number, true);
        // Parameter 0 chooses how the name is built. With timeline 12 and PersonalId 3, kind 0
        // gives the resident prefix and 12, kind 1 the other prefix and 3_12. Any other kind gives
        // the invalid id, which isn't null and so still replaces the attack's loop.
        return armor.GetParamValue(0, true) switch
        {
            0 => HashString.Hash($"{ResourceConst.ResidentEffectTimeLinePrefix}{timeline}"),
            1 => HashString.Hash($"{ResourceConst.EffectTimeLinePrefix}{Character.PersonalId}_{timeline}"),
            _ => GameConst.InvalidFrameEventId,
        };
    }

    /// <summary>One that has an end lasts as long as its attack touches; the newest takes the place of the one before.</summary>
    void PlayLook(int first, int loop, int last, int attack, Vector3 place, Quaternion rotation)
    {
        // An attack whose effect lasts already doesn't start it again, however often it hits.
        if (last == GameConst.InvalidFrameEventId)
            PlayOnce(loop, place, rotation);
        else if (Get<TimelineFrameEventController>() is { } controller && !Loops(attack))
        {
            // It enters as active, so the next fixed step only takes the mark away and the one
            // after that can end it.
            loopHits.Add((attack, true));
            loopHitTimelinePlayer.Kill();
            loopHitTimelinePlayer.Setup(controller, LoopHitTimelineId, first, loop, last, burstPlayIn: false);
            // A lasting effect sits on the body; the given place is only for short ones.
            loopHitTimelinePlayer.ExternalPosition = Character.Position + new Vector3(0, HitHeight, 0);
            loopHitTimelinePlayer.ExternalRotation = rotation;
            loopHitTimelinePlayer.Play();
        }
    }

    /// <summary>The look of this attack lasts already.</summary>
    bool Loops(int attack)
    {
        foreach (var (handle, _) in loopHits)
            if (handle == attack)
                return true;
        return false;
    }

    /// <summary>It begins in this very picture.</summary>
    void PlayOnce(int timeline, Vector3 place, Quaternion rotation)
    {
        if (timeline == GameConst.InvalidFrameEventId || Get<TimelineFrameEventController>() is not { } controller)
            return;
        var player = controller.PlayTimeline(timeline, keepsSlots: true);
        player.ExternalPosition = place;
        player.ExternalRotation = rotation;
        // The place has to be set before this first update.
        player.Update();
    }

    /// <summary>A lasting effect ends when its attack no longer touches.</summary>
    protected override void OnFixedStep()
    {
        // Backwards, since RemoveAt shifts what follows.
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

    /// <summary>
    /// Only marks entries that PlayLook has made; an attack without a lasting effect is passed
    /// over.
    /// </summary>
    void KeepLoopHit(int collisionHandle)
    {
        for (int i = 0; i < loopHits.Count; i++)
            if (loopHits[i].collisionHandle == collisionHandle)
                loopHits[i] = (collisionHandle, true);
    }
}
