/*
 * Keeps and plays the timelines that show a character's state. ids holds one timeline for each
 * CharacterEffectType, and sequences holds one player of beginning, loop and end for each
 * SequentialTimelineType. OnCharacterInitialize has to fill the ids first and then set up the
 * sequences from them; after that, messages and battle events start and stop looks, and OnFrame
 * moves all sequences on. OnFrame also looks after the aura and the end of the fear sign by
 * itself. Action sets come in through the public methods near the end, some of which raise flags
 * that later messages take back.
 */
using GwSystem.GwTool;
using static Qov.QovCharacterTimelineController.CharacterEffectType;
using static Qov.QovCharacterTimelineController.SequentialTimelineType;

namespace Qov;

/// <summary>
/// What is seen of a character's state: its aura, buffs, stopped time, how it comes and goes. Each look has a timeline by name, of the
/// statue or of all; where none is written, nothing is seen.
/// </summary>
[Order(40)]
public partial class QovCharacterTimelineController : TimelineFrameEventController
{
    /// <summary>
    /// The values are indices into ids, so they must run from 0 without gaps, with Count last.
    /// </summary>
    public enum CharacterEffectType
    {
        AuraIn, AuraLoop, AuraOut, KivaKivaIn, KivaKivaLoop, KivaKivaOut, TimeStopIn, TimeStopLoop, TimeStopOut, SubCharacterAppear,
        SubCharacterDisappear, ControlCharacterSwitch, DeadDisappear, ResidentAuraIn, ResidentAuraLoop, ResidentAuraOut,
        SkillCharacterAppear, OnKivaKivaBegin, OnKivaKivaEnd, Dead, Reversal, AlwaysLoop, AlwaysOut, Count,
    }

    /// <summary>Looks that last.</summary>
    public enum SequentialTimelineType
    {
        /// <summary>
        /// Indices into sequences, with Count last. Setup also makes a number from the position, so
        /// changing the order changes those numbers.
        /// </summary>
        Aura, KivaKivaMode, TimeStop, AbnormalStatus, ResidentAura, ActionSet, MagneticForce, CharacteristicAura, FearSign, Always, Count,
    }

    /// <summary>
    /// Takes the reason and the switch as plain ints, 1 for hidden and 0 for shown, and so needs to
    /// capture nothing.
    /// </summary>
    static readonly ProcessSlotFunc hideLook = static (slot, why, hides) =>
        ((ManagementSlotEffect)slot).SetInvisibleReason((ManagementSlotEffect.InvisibleReason)why, hides > 0);

    /// <summary>Those that tell of a state: they vanish with their character.</summary>
    static readonly SequentialTimelineType[] statusLooks =
        [AbnormalStatus, MagneticForce, KivaKivaMode, FearSign, CharacteristicAura, Always];

    /// <summary>
    /// What OnCharacterInitialize doesn't name stays 0, such as ResidentAuraIn.
    /// </summary>
    readonly int[] ids = new int[(int)CharacterEffectType.Count];
    readonly SequentialTimelinePlayer[] sequences =
        [.. Enumerable.Range(0, (int)SequentialTimelineType.Count).Select(static _ => new SequentialTimelinePlayer())];

    /// <summary>
    /// One delegate, made in the constructor, serves both to register and to remove.
    /// </summary>
    readonly BattleManager.BattleEvent heard;
    (HashString id, int uniqueId) shownBuff = (default, GameConst.InvalidBuffUniqueId);
    /// <summary>
    /// The first and the last are raised by action sets and lowered in OnActionSetChanged; the
    /// middle one is lowered in OnVisibilitySwitched.
    /// </summary>
    bool isAuraOff, skipsNextVisibilityLook, areLooksOff;

    CharacterObject Character => field ??= Get<CharacterObject>()!;

    /// <summary>The next change of who is led isn't seen.</summary>
    public bool ChangeEffectNone { get; set; }

    static BattleManager.Mode Mode => BattleManager.Instance.mode;
    /// <summary>
    /// Wider than InBattleModeMain: any mode counts except these three.
    /// </summary>
    static bool InBattleMode => Mode is not (BattleManager.Mode.None or BattleManager.Mode.InIntroduce or BattleManager.Mode.Load);
    static bool InBattleModeMain => Mode is BattleManager.Mode.Battle or BattleManager.Mode.InBattleEvent;

    public QovCharacterTimelineController() => heard = OnBattleEvent;

    protected override void OnCreate() => BattleManager.Instance?.RegistBattleEvent(heard);

    protected override void OnDestroyed()
    {
        // Otherwise BattleManager would keep hold of this controller and go on calling it after
        // its end.
        BattleManager.Instance?.RemoveBattleEvent(heard);
        foreach (var sequence in sequences)
            sequence.Kill();
        base.OnDestroyed();
    }

    /// <summary>The character knows who it is.</summary>
    public void OnCharacterInitialize()
    {
        bool isSub = !Character.IsMainCharacter;
        // Main and sub characters fill different entries, so without this a change of role would
        // leave the old role's timelines behind.
        Array.Clear(ids);
        // A statue has two auras, 0 to 2 as main character and 3 to 5 as sub: with PersonalId 12
        // the loop is tl_12_01 or tl_12_04.
        Own(AuraIn, isSub ? 3 : 0);
        Own(AuraLoop, isSub ? 4 : 1);
        Own(AuraOut, isSub ? 5 : 2);
        Own(TimeStopIn, 97);
        Own(TimeStopLoop, 98);
        Own(TimeStopOut, 99);
        Own(ResidentAuraLoop, 50);
        Own(ResidentAuraOut, 51);
        Own(AlwaysLoop, 55);
        Own(AlwaysOut, 56);
        if (isSub)
        {
            Own(SubCharacterAppear, 6);
            Own(SubCharacterDisappear, 7);
        }
        else
        {
            Common(ControlCharacterSwitch, 48);
            Common(CharacterEffectType.DeadDisappear, DisappearNumber);
        }
        // For all others these ids stay 0.
        if (!isSub && Character.Side == CharacterSide.Player)
        {
            Common(KivaKivaIn, 167);
            Common(KivaKivaLoop, 168);
            Common(KivaKivaOut, 169);
        }
        Common(OnKivaKivaBegin, 177);
        Common(OnKivaKivaEnd, 178);
        Common(CharacterEffectType.Dead, 174);
        Common(Reversal, 175);

        // Setup takes the ids by value, so all must be written by now; a later change in ids
        // doesn't reach a sequence.
        Setup(Aura, AuraIn, AuraLoop, AuraOut);
        Setup(KivaKivaMode, KivaKivaIn, KivaKivaLoop, KivaKivaOut);
        Setup(TimeStop, TimeStopIn, TimeStopLoop, TimeStopOut);
        Setup(ResidentAura, ResidentAuraIn, ResidentAuraLoop, ResidentAuraOut);
        Setup(Always, null, AlwaysLoop, AlwaysOut);
        // Without a gauge, this sequence gets its timelines from the messages about grudge, expert
        // stage and fear.
        if (Character.FamiliarGauge is not null)
            Setup(CharacteristicAura, 0, Own(76), Own(77));
    }

    /// <summary>Who lies there in pieces doesn't burst once more.</summary>
    int DisappearNumber
    {
        get
        {
            // A breaking fall goes before the attribute, so a vampire who has one gets 123, not
            // 122.
            if (StatueActionResourceManager.Instance.FindBreakingFall(Character.CharacterId) is not null)
                return 123;
            return Character.Status?.IsStatueAttribute(StatueAttributeType.Vampire) == true ? 122 : 121;
        }
    }

    /// <summary>A timeline that belongs to the statue.</summary>
    int Own(int number) => HashString.Hash($"tl_{Character.PersonalId}_{number:00}");
    /// <summary>
    /// Own fills up to two digits, 3 becoming 03, while Common writes the number as it is.
    /// </summary>
    void Own(CharacterEffectType type, int number) => ids[(int)type] = Own(number);
    void Common(CharacterEffectType type, int number) => ids[(int)type] = HashString.Hash($"tl_res_{number}");

    void Setup(SequentialTimelineType type, CharacterEffectType? first, CharacterEffectType loop, CharacterEffectType last) =>
        Setup(type, first is { } begins ? ids[(int)begins] : 0, ids[(int)loop], ids[(int)last]);

    /// <summary>
    /// Gives each look a hundred of its own: Aura gets 100, KivaKivaMode 200, and so on up to
    /// Always with 1000.
    /// </summary>
    void Setup(SequentialTimelineType type, int first, int loop, int last) =>
        sequences[(int)type].Setup(this, (int)type * 100 + 100, first, loop, last);

    /// <summary>
    /// Replaces what DisappearNumber chose until the next OnCharacterInitialize. The fighter who
    /// takes over from a retired one reads this entry too.
    /// </summary>
    public void SetDisappearFrameEventId(int frameEventId) => ids[(int)CharacterEffectType.DeadDisappear] = frameEventId;

    protected override void OnFrame()
    {
        base.OnFrame();
        // UpdateAura would otherwise start the aura again right after an action set has stopped
        // it.
        if (!isAuraOff)
            UpdateAura();
        // A character without a Status counts as having no sign.
        if (Character.Status?.IsFearSignAppear() != true)
            Stop(FearSign);
        // Comes last, so that what was started or stopped above is taken up in the same frame.
        foreach (var sequence in sequences)
            sequence.Update();
    }

    /// <summary>Both of a pair glow while the figure beside the main character is there.</summary>
    void UpdateAura()
    {
        // The main character watches his partner, and the partner watches himself, so both come to
        // the same answer. Without a partner the aura is left as it is.
        if ((Character.IsMainCharacter ? Character.PairCharacter : Character) is not { } figure)
            return;
        if (!figure.Visible)
            Stop(Aura);
        else if (InBattleMode)
            Play(Aura);
    }

    // Playing

    public FrameEventPlayer? PlayCharacterEffectTimeline(CharacterEffectType type) => PlayOnce(ids[(int)type]);

    /// <summary>
    /// Null tells the callers that nothing plays; those who want to fix the position have to check
    /// for it.
    /// </summary>
    FrameEventPlayer? PlayOnce(int timeline) => timeline == GameConst.InvalidFrameEventId ? null : PlayTimeline(timeline);

    void Play(SequentialTimelineType type)
    {
        // UpdateAura calls this frame after frame; without the check the look would begin anew
        // each time.
        if (!sequences[(int)type].Playing)
            sequences[(int)type].Play();
    }

    void Stop(SequentialTimelineType type)
    {
        // Makes it harmless to call this again and again, as OnFrame does for the fear sign.
        if (sequences[(int)type].Playing)
            sequences[(int)type].Stop();
    }

    void SetupAndPlay(SequentialTimelineType type, int first, int loop, int last)
    {
        // The old look has to be stopped while the sequence still holds its timelines; Setup
        // replaces them.
        Stop(type);
        Setup(type, first, loop, last);
        sequences[(int)type].Play();
    }

    // What action sets ask for

    public void SetupAndPlayActionSetSequentialTimeline(int first, int loop, int last) => SetupAndPlay(ActionSet, first, loop, last);
    public void StopActionSetSequentialTimeline() => Stop(ActionSet);

    /// <summary>Until its next action set.</summary>
    public void StopWexelAuraInCurrentActionSet()
    {
        Stop(Aura);
        // Stopping alone would last until the next frame, when UpdateAura would start the aura
        // again.
        isAuraOff = true;
    }

    /// <inheritdoc cref="StopWexelAuraInCurrentActionSet"/>
    public void SetStatusEffectInvisibleInCurrentActionSet()
    {
        areLooksOff = true;
        // The looks are hidden, not stopped, so they run on unseen and needn't be started again
        // afterwards.
        HideLooks(ManagementSlotEffect.InvisibleReason.ActionRequest, true);
    }

    public void SkipWexelVisibilityChangeEffectOnce() => skipsNextVisibilityLook = true;

    void HideLooks(ManagementSlotEffect.InvisibleReason reason, bool hide)
    {
        // Aura, TimeStop, ResidentAura and ActionSet aren't in the list and stay as they are.
        foreach (var type in statusLooks)
            sequences[(int)type].ManagementSlotController.ProcessAllSlot<ManagementSlotEffect>(hideLook, (int)reason, hide ? 1 : 0);
    }
}
