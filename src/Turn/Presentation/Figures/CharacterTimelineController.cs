/*
 * Runs the visual timelines that belong to one figure: lasting effects go through one sequential
 * player per SequentialTimelineType, short ones through the base class's PlayTimeline. Init has to
 * come first, because it stores the owner whose number goes into the timeline names and hands the
 * players their ids. After that the owner reports action sets, visibility, death and blows, and
 * those methods start or end effects through Play, Stop, Switch and PlayOnce. OnFrame advances the
 * players and ends the looping hit effect when its time is up, and OnDestroyed kills them.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwTool;
using static Qov.CharacterBoneList;
using static Qov.dtbattle.CharacterTimelineController.SequentialTimelineType;

namespace Qov.dtbattle;

/// <summary>
/// The effects that belong to one figure: the ring under who acts, what a buff looks like, what a blow leaves in the air. Each is a
/// timeline of a known name; one that nobody has written plays nothing.
/// </summary>
public sealed partial class CharacterTimelineController : TimelineFrameEventController
{
    /// <summary>What lasts.</summary>
    public enum SequentialTimelineType
    {
        /// <summary>
        /// A value's number is its index into players and also picks its block of management ids,
        /// so the values have to run from 0 without gaps. The three abnormality slots have to stay
        /// side by side: BeginAbnormalityEffect adds 0 to 2 to the first, and EndAbnormalityEffect
        /// counts from the first to the third.
        /// </summary>
        Aura, TargetRing, TimeStop, TimeSkip, ResidentAura, ActionSet, LoopHitEffect, Charge,
        AbnormalityEffectSet, AbnormalityEffectSet2, AbnormalityEffectSet3,
        ReversalChara, Reversal, OverKill, FinishA, FinishB, Always, Counter,
    }

    /// <summary>How something that lasts begins, goes on and ends. In a name "own" stands for the figure's number.</summary>
    readonly record struct Look(SequentialTimelineType Type, string In, string Loop, string Out);

    /// <summary>
    /// Type n gets its ids from 100 * (n + 1): Aura starts at 100, TargetRing at 200, Counter at
    /// 1800. The ids 1 to 3 of the buff effects lie below these blocks and so can't meet them.
    /// </summary>
    const int ManagementIds = 100, BuffEffectsAtOnce = 3, AbnormalitiesAtOnce = 3;
    const float HitBefore = 0.45f, HitHeight = 1.05f;

    /// <summary>
    /// LoopHitEffect and the three abnormality slots have no row, since their ids come with the
    /// call that plays them.
    /// </summary>
    static readonly Look[] looks =
    [
        new(Aura, "own_00", "own_01", "own_02"), new(TargetRing, "", "res_235", "res_236"), new(TimeStop, "own_97", "own_98", "own_99"),
        new(TimeSkip, "own_91", "own_92", "own_93"), new(ResidentAura, "", "own_50", "own_51"), new(Charge, "", "res_222", "res_223"),
        new(ReversalChara, "", "res_200", "res_201"), new(Reversal, "res_226", "res_227", "res_228"),
        new(OverKill, "res_232", "res_233", "res_234"), new(FinishA, "", "res_229", "res_237"), new(FinishB, "", "res_230", "res_238"),
        new(Always, "", "own_55", "own_56"), new(Counter, "", "res_69", "res_70"),
    ];

    /// <summary>The same for figures that fight beside others.</summary>
    static readonly Look standAura = new(Aura, "own_03", "own_04", "own_05");

    /// <summary>
    /// Aura is left out because UpdateAura starts and stops it with the visibility instead of
    /// hiding its slots.
    /// </summary>
    static readonly SequentialTimelineType[] seenWithOwner =
    [
        TargetRing, TimeStop, ResidentAura, ActionSet, Charge, AbnormalityEffectSet, AbnormalityEffectSet2, AbnormalityEffectSet3,
        Counter, ReversalChara, Always,
    ];

    readonly SequentialTimelinePlayer[] players =
        [.. Enum.GetValues<SequentialTimelineType>().Select(static _ => new SequentialTimelinePlayer())];
    CharacterProxy? owner;
    ReversalType reversalType;
    /// <summary>
    /// Seconds that the looping hit effect still has; at zero or below no countdown runs.
    /// </summary>
    float loopHitEffectLifeSec;
    int nextAbnormality;
    /// <summary>
    /// The first is used up by the next visibility change of a Stand figure; the second holds from
    /// StopAura until the next action set.
    /// </summary>
    bool skipsAppearance, hasNoAura;

    public void Init(CharacterProxy proxy)
    {
        // The owner must be set before the loop, since IdOf puts its PersonalId into the names.
        // The two Play calls come last because they need the ids that the loop hands out.
        owner = proxy;
        foreach (var look in looks)
            Setup(look.Type == Aura && proxy.Attribute == CharacterAttribute.Stand ? standAura : look);
        Play(ResidentAura);
        Play(Always);
    }

    void Setup(in Look look) => Setup(look.Type, IdOf(look.In), IdOf(look.Loop), IdOf(look.Out));

    void Setup(SequentialTimelineType type, int inId, int loopId, int outId) =>
        players[(int)type].Setup(this, ManagementIds * ((int)type + 1), inId, loopId, outId);

    /// <summary>None for a timeline that isn't there.</summary>
    int IdOf(string name)
    {
        const string Own = "own";
        // "own" is cut off and replaced by the figure's number: with a PersonalId of 12, "own_00"
        // becomes "tl_12_00", while "res_49" becomes "tl_res_49".
        int id = name.StartsWith(Own, StringComparison.Ordinal)
            ? HashString.Hash($"tl_{owner?.PersonalId}{name.AsSpan(Own.Length)}") : HashString.Hash($"tl_{name}");
        // An empty name or an unknown timeline gives the invalid id, which PlayOnce passes over,
        // so callers needn't check.
        return name != "" && FrameEventManager.Instance.SearchGetFrameEventData(id) is not null ? id : GameConst.InvalidFrameEventId;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        foreach (var player in players)
            player.Update();
        // The time is only taken off while some is left, so Stop is called just once, in the frame
        // that crosses zero: 0.05 s left at 0.03 s a frame gives 0.02, then -0.01 and the stop.
        if (loopHitEffectLifeSec > 0 && (loopHitEffectLifeSec -= Clock.Delta) <= 0)
            Stop(LoopHitEffect, outPlay: true);
    }

    protected override void OnDestroyed()
    {
        foreach (var player in players)
            player.Kill();
        base.OnDestroyed();
    }

    // What lasts

    public bool IsPlaying(SequentialTimelineType type) => players[(int)type].Playing;

    public void Play(SequentialTimelineType type, bool loopStart = false)
    {
        // A type that is playing is left alone, whatever loopStart says, so callers may repeat the
        // call each frame without starting it anew.
        var player = players[(int)type];
        if (player.Playing)
            return;
        if (loopStart)
            player.PlayLoop();
        else
            player.Play();
    }

    /// <param name="outPlay">It ends as it should; otherwise it is gone at once.</param>
    public void Stop(SequentialTimelineType type, bool outPlay)
    {
        if (outPlay)
            players[(int)type].Stop();
        else
            players[(int)type].Kill();
    }

    public void Switch(SequentialTimelineType type, bool on, bool outPlay = true)
    {
        if (on)
            Play(type);
        else if (IsPlaying(type))
            Stop(type, outPlay);
    }

    public void SetupAndPlaySequentialTimeline(SequentialTimelineType type, int inId, int loopId, int outId)
    {
        // The stop has to come first: Play does nothing for a type that still counts as playing,
        // and the new ids would not be begun.
        Stop(type, outPlay: true);
        Setup(type, inId, loopId, outId);
        Play(type);
    }

    /// <summary>Only one of them at a time: a change between two doesn't play the first one's end.</summary>
    public void SetReversalMode(ReversalType type, bool loopStart = false, bool outPlay = true)
    {
        if (type == reversalType)
            return;
        // The end is only played on the way back to Non. From Reversal to OverKill the first is
        // killed and the second begins; from OverKill to Non the end of OverKill plays, if outPlay
        // allows it.
        if (reversalType != ReversalType.Non)
            Stop(SlotOf(reversalType), outPlay && type == ReversalType.Non);
        if (type != ReversalType.Non)
            Play(SlotOf(type), loopStart);
        reversalType = type;

        // Types without a line of their own share the Reversal slot; Non doesn't get here, as both
        // callers rule it out.
        static SequentialTimelineType SlotOf(ReversalType type) => type switch
        {
            ReversalType.OverKill => OverKill,
            ReversalType.FinishA => FinishA,
            ReversalType.FinishB => FinishB,
            _ => Reversal,
        };
    }

    // States that its buffs bring, in three slots by turns: one is still seen to end when the next begins

    public void BeginAbnormalityEffect(string inName, string loopName, string outName)
    {
        // The first three calls take slots 1, 2 and 3, and the fourth takes slot 1 again, ending
        // what was there. The names are hashed as they come, without the "tl_" prefix and the
        // lookup of IdOf.
        var slot = AbnormalityEffectSet + nextAbnormality;
        nextAbnormality = (nextAbnormality + 1) % AbnormalitiesAtOnce;
        SetupAndPlaySequentialTimeline(slot, HashString.Hash(inName), HashString.Hash(loopName), HashString.Hash(outName));
    }

    public void EndAbnormalityEffect(bool outPlay)
    {
        // Slots don't remember which state they show, so the three end together.
        for (var type = AbnormalityEffectSet; type <= AbnormalityEffectSet3; type++)
            Stop(type, outPlay);
    }

    public void BeginBuffEffect(int inId)
    {
        // Takes the first of ids 1 to 3 whose timeline has finished. With 1 and 2 busy it is 3;
        // with all busy the search runs on to 4, and id 1 is used again.
        int id = 1;
        while (id <= BuffEffectsAtOnce && !IsFrameEventPlayFinished(id))
            id++;
        PlayTimeline(inId, id <= BuffEffectsAtOnce ? id : 1, keepsSlots: true);
    }

    public bool IsBuffEffectPlaying
    {
        get
        {
            for (int id = 1; id <= BuffEffectsAtOnce; id++)
                if (!IsFrameEventPlayFinished(id))
                    return true;
            return false;
        }
    }

    public void SetEffectPause(bool paused)
    {
        // Only the lasting effects are reached here, not the timelines begun with PlayTimeline.
        foreach (var player in players)
            player.ManagementSlotController.SetPause<ManagementSlot>(paused);
    }

    // Its owner tells what happens

    public void OnActionSetChanged(DTBattleActionSetPlayOption option)
    {
        // This only lifts the ban set by StopAura; the aura itself comes back with the next
        // UpdateAura(true).
        hasNoAura = false;
        Stop(ActionSet, outPlay: true);
        // A looping hit effect goes on while the figure passes into a damage action, and ends with
        // any other.
        if ((option & DTBattleActionSetPlayOption.Damage) == 0)
            Stop(LoopHitEffect, outPlay: true);
    }

    /// <summary>What belongs to it can only be seen with it.</summary>
    /// <param name="isSeen">One sees how it comes or goes.</param>
    public void OnVisibilityChanged(bool visible, bool isSeen)
    {
        if (owner?.Attribute == CharacterAttribute.Stand)
        {
            // Only a Stand figure has its aura tied to being visible, and only it has timelines
            // for coming and going. The skip flag is cleared even if nobody saw the change, so it
            // can't carry over to a later one.
            UpdateAura(visible);
            if (isSeen && !skipsAppearance)
                PlayOnce(IdOf(visible ? "own_06" : "own_07"));
            skipsAppearance = false;
        }
        // The static lambda captures nothing, so the state travels through the integer argument: 0
        // for visible, 1 for hidden.
        foreach (var type in seenWithOwner)
            players[(int)type].ManagementSlotController.ProcessAllSlot<ManagementSlotEffect>(static (slot, isHidden, _) =>
                ((ManagementSlotEffect)slot).SetInvisibleReason(ManagementSlotEffect.InvisibleReason.OwnerInvisible, isHidden == 1),
                visible ? 0 : 1, 0);
    }

    /// <summary>A pair glows while both are seen.</summary>
    public void UpdateAura(bool visible) => Switch(Aura, visible && !hasNoAura);

    public void StopAura()
    {
        // While this is set, UpdateAura(true) also switches the aura off, so a later visibility
        // change can't bring it back during the same action set.
        hasNoAura = true;
        Stop(Aura, outPlay: true);
    }

    public void SkipAppearanceOnce() => skipsAppearance = true;

    public void OnDead()
    {
        // ResidentAura isn't ended here: it stays until OnDeadDisappear.
        Stop(Charge, outPlay: true);
        Stop(ReversalChara, outPlay: true);
        Stop(Counter, outPlay: true);
    }

    public void OnDeadDisappear()
    {
        // A breaking fall found for the character goes before the Vampire attribute; without an
        // owner the general timeline plays.
        if (owner is not null && StatueActionResourceManager.Instance.FindBreakingFall(owner.CharacterId) is not null)
            PlayOnce(IdOf("res_123"));
        else
            PlayOnce(IdOf(owner?.HasStatueAttribute(StatueAttributeType.Vampire) == true ? "res_122" : "res_121"));
        Stop(ResidentAura, outPlay: true);
    }

    public void OnHeal() => PlayOnce(IdOf("res_49"));
    public void OnErace() => PlayOnce(IdOf("res_50"));

    // Blows

    /// <summary>Where the blow meets the body, as the weapon was led.</summary>
    /// <param name="multiHitFirst">The first of several that follow each other at once.</param>
    public void PlayHitEffect(in AttackHitEventInfo hit, bool multiHitFirst)
    {
        if (Get<CharacterObject>() is not { } struck)
            return;
        var attacker = CharacterProxyManager.Instance.GetObject(hit.handle, hit.objectType);
        // Points from the struck figure to the attacker, level with the ground, so a difference in
        // height doesn't tilt it.
        var way = ((attacker?.Position ?? default) - struck.Position) with { Y = 0 };
        // Without an attacker the difference means nothing, and at the same spot it is zero, which
        // Normalize would turn into NaN. The struck figure's own facing serves instead.
        if (attacker is null || way == default)
            way = Vector3.Transform(Vector3.UnitZ, struck.Rotation);
        // For a figure at the origin and an attacker at (0, 2, 4) the way is (0, 0, 4), and the
        // effect stands at (0, 1.05, 0.45).
        var place = struck.Position + Vector3.Normalize(way) * HitBefore + new Vector3(0, HitHeight, 0);
        // For a paired figure hitHandle names the one that struck, while handle names its main
        // character. The blade's angle has to come from the former.
        var weapon = CharacterProxyManager.Instance.GetObject(hit.hitHandle, ObjectType.Character) ?? attacker;
        var blade = hit.hitEffectType is HitEffectType.SlashS or HitEffectType.SlashL
            ? (weapon as CharacterObject)?.BoneTable.GetBoneTransform(Bone.UTILITY1) : null;
        var rotation = blade?.Rotation ?? Space.Sound(hit.hitEffectAddRotation);

        // A type in the table brings its own loop and end and has no beginning; otherwise the
        // three ids come from the hit.
        var known = ResourceConst.HitEffectTimelineIdTable.GetValueOrDefault(hit.hitEffectType);
        int inId = known is null ? hit.hitTimelines.In : GameConst.InvalidFrameEventId;
        int loopId = known?[0].hash ?? hit.hitTimelines.Loop;
        int outId = known?[1].hash ?? hit.hitTimelines.Out;
        // Without an end timeline the loop id is played as a single effect on every hit. With one,
        // only the first hit of a series starts it, and the later ones leave it running.
        if (outId == GameConst.InvalidFrameEventId)
            PlayOnce(loopId, place, rotation);
        else if (multiHitFirst)
        {
            // Place and rotation are set before the play call, so that the effect begins where the
            // blow landed.
            players[(int)LoopHitEffect].ExternalPosition = place;
            players[(int)LoopHitEffect].ExternalRotation = rotation;
            SetupAndPlaySequentialTimeline(LoopHitEffect, inId, loopId, outId);
            loopHitEffectLifeSec = hit.hitDurationSec;
        }
        PlayOnce(ResourceConst.ExHitEffectTimelineIdTable.GetValueOrDefault(hit.exHitEffectType).hash, place, rotation);
        PlayOnce(hit.hitTimelines.Once, place, rotation);
    }

    void PlayOnce(int id) => PlayOnce(id, Get<CharacterObject>()?.Position ?? default, Quaternion.Identity);

    /// <summary>It begins in this very picture: a blow, its sparks and its number are one.</summary>
    void PlayOnce(int id, Vector3 position, Quaternion rotation)
    {
        // Lets callers hand over a missing timeline's id as it is.
        if (id == GameConst.InvalidFrameEventId)
            return;
        var player = PlayTimeline(id, keepsSlots: true);
        // Both have to be set before Update, which makes the timeline begin at once and would
        // otherwise use the wrong place.
        player.ExternalPosition = position;
        player.ExternalRotation = rotation;
        player.Update();
    }
}
