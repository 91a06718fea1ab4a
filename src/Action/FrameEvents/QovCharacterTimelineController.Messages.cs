/*
 * Decides which looks start and end when something happens to the character. OnMessageRecieve
 * takes the object's own messages and passes those it has no case for to OnGiftChanged, while
 * OnBattleEvent hears the whole battle through BattleManager. Both lead to Play, Stop and
 * SetupAndPlay for looks that last, and to PlayOnce for those that pass. The flags that action
 * sets raise in the other half of the class are used up here, and shownBuff remembers whose look
 * the buff sequence is showing.
 */
using static Qov.BattleManager;
using static Qov.QovCharacterTimelineController.CharacterEffectType;
using static Qov.QovCharacterTimelineController.SequentialTimelineType;

namespace Qov;

// When each look comes and goes.
public partial class QovCharacterTimelineController : ObjectMessageReceiver
{
    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        // A message whose condition fails lands in the default too; OnGiftChanged has no case for
        // those, so nothing happens.
        switch (messageType)
        {
            case ObjectMessage.Type.ActionSetChanged: OnActionSetChanged(); break;
            case ObjectMessage.Type.CharacterObjectStartDone: OnStartDone(); break;
            case ObjectMessage.Type.BeginUnderPlayerControl when InBattleModeMain: OnControlSwitched(data.As<CharacterObject>()); break;
            case ObjectMessage.Type.CharacterVisibilitySwitched: OnVisibilitySwitched(); break;
            case ObjectMessage.Type.DeadDisappear when InBattleMode: OnDisappeared(); break;
            // Not each time stop asks for a look. EndTimeStop needs no such question, as Stop
            // passes over a sequence that isn't playing.
            case ObjectMessage.Type.BeginTimeStop when data.Is(out TimeStopManager.TimeStopInfo stop) && stop.playTimeStopTimeline:
                Play(TimeStop);
                break;
            case ObjectMessage.Type.EndTimeStop: Stop(TimeStop); break;
            case ObjectMessage.Type.TimeStopStatusReceived or ObjectMessage.Type.TimeStopStatusRemoved:
                // One loop for both messages: received pauses the slots of all sequences, removed
                // lets them go on.
                foreach (var sequence in sequences)
                    sequence.ManagementSlotController.SetPause<ManagementSlot>(messageType == ObjectMessage.Type.TimeStopStatusReceived);
                break;
            case ObjectMessage.Type.StopMotionFrameEvent:
                foreach (var sequence in sequences)
                    sequence.ManagementSlotController.StopAll();
                break;
            default: OnGiftChanged(messageType, data); break;
        }
    }

    void OnGiftChanged(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.MagneticForceLevelChanged when data.Is(out int level):
                // Going from one level to another stops the old look and starts the new one. Level
                // 0, or a level without parameters, just ends it.
                if (level > 0 && CharacteristicSkillParameter.GetMagneticForceParameter()?.Of(level) is { } look)
                    SetupAndPlay(MagneticForce, look.timelineIdIn, look.timelineIdLoop, look.timelineIdOut);
                else
                    Stop(MagneticForce);
                break;
            case ObjectMessage.Type.FamiliarGaugeStepIncreased
                when data.As<CharacteristicSkillParameter.FamiliarGaugeStepParameter>() is { } step:
                PlayOnce(step.timelineId);
                break;
            case ObjectMessage.Type.HighModeChanged when Character.FamiliarGauge is { } gauge:
                // The timelines were set up in OnCharacterInitialize for characters with a gauge,
                // so playing is enough here.
                if (gauge.HighMode)
                    Play(CharacteristicAura);
                else
                    Stop(CharacteristicAura);
                break;
            case ObjectMessage.Type.GrudgeEnergyChanged when data.Is(out GrudgeEnergyMessageData grudge):
                SetupAndPlay(CharacteristicAura, grudge.timelineIdIn, grudge.timelineIdLoop, grudge.timelineIdOut);
                break;
            case ObjectMessage.Type.ExpertStageChanged when data.Is(out ExpertStageMessageData expert):
                // The numbers in this message are the statue's own and need Own: 7 for PersonalId
                // 12 becomes the hash of tl_12_07. Grudge and fear messages bring finished ids.
                if (expert.stageUp)
                    PlayOnce(Own(expert.stageChangeTimelineId));
                // Asked before Own, which would turn the 0 into the hash of a name ending in _00.
                if (expert is { auraChange: true, auraTimelineIdLoop: 0 }) // it goes out
                    Stop(CharacteristicAura);
                else if (expert.auraChange)
                    SetupAndPlay(CharacteristicAura, 0, Own(expert.auraTimelineIdLoop), Own(expert.auraTimelineIdOut));
                break;
            case ObjectMessage.Type.FearStageChanged when data.Is(out FearStageMessageData fear):
                // The aura is this character's, while the single timeline is played by the
                // target's own controller, if the target is a character.
                SetupAndPlay(CharacteristicAura, 0, fear.auraTimelineIdLoop, fear.auraTimelineIdOut);
                (Character.TargetObject as CharacterObject)?.TimelineController?.PlayOnce(fear.enemyOneShotTimelineId);
                break;
            case ObjectMessage.Type.ShowFearSign when CharacteristicSkillParameter.GetFearStageParam() is { } sign:
                // No message ends the sign; OnFrame stops it once the status no longer reports it.
                SetupAndPlay(FearSign, 0, sign.fearSignTimelineIdLoop, sign.fearSignTimelineIdOut);
                break;
        }
    }

    void OnActionSetChanged()
    {
        // Stands before the check of the mode, so the ban on the aura ends with the action set in
        // any mode.
        isAuraOff = false;
        if (Mode == BattleManager.Mode.None)
            return;
        Stop(ActionSet);
        if (Character is { IsMainCharacter: true, ActionController: { } controller }
            && controller.CheckCurrentActionSetOption(ActionSetOption.Reversal | ActionSetOption.KivakiAction))
            PlayCharacterEffectTimeline(Reversal);
        // Lifts the action set's own reason and no other: a character who is invisible himself
        // keeps his looks hidden.
        if (areLooksOff)
            HideLooks(ManagementSlotEffect.InvisibleReason.ActionRequest, false);
        areLooksOff = false;
    }

    /// <summary>Who was called by a skill shows whose he is.</summary>
    void OnStartDone()
    {
        if (Mode != BattleManager.Mode.None)
        {
            // Must come before Play, because it may put the caller's timelines into the sequence
            // that is about to start.
            if (Character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
                ShowCaller();
            Play(ResidentAura);
        }
        Play(Always);
    }

    void ShowCaller()
    {
        // Without a caller, or on the enemy's side, the resident aura stays as it was set up.
        if (Character.Side == CharacterSide.Player
            && GameObjectManager.Instance.GetObject<CharacterObject>(Character.ParentCharacterHandle) is { } caller)
            Setup(ResidentAura, 0, HashString.Hash($"tl_{caller.PersonalId}_60"), HashString.Hash($"tl_{caller.PersonalId}_61"));
        // Also written into ids, so that a later request for SkillCharacterAppear finds the same
        // timeline.
        if (Character.SkillCharacterType is SkillCharacterType.CadaverATK or SkillCharacterType.CadaverDEF)
            PlayOnce(ids[(int)SkillCharacterAppear] = HashString.Hash("tl_3150_20"));
    }

    /// <summary>Whoever lay there bursts, and the next one stands in his dust.</summary>
    void OnControlSwitched(CharacterObject? previous)
    {
        if (!Character.IsMainCharacter)
            return;
        // The timeline is taken from the fallen one's ids, since how he bursts depends on who he
        // was, but this character plays it, at the other's position.
        if (previous is { Status: { } status, TimelineController: { } look } && previous != Character && status.IsRetired()
            && PlayOnce(look.ids[(int)CharacterEffectType.DeadDisappear]) is { } burst)
            burst.ExternalPosition = previous.Position;
        if (!ChangeEffectNone)
            PlayCharacterEffectTimeline(ControlCharacterSwitch);
        // Cleared whether or not it was needed, so it covers one switch and no more.
        ChangeEffectNone = false;
        // BeginKivakiMode started the look for whoever was led at that moment; one who takes over
        // later has to start it here.
        if (Character.KivakiMode)
            Play(SequentialTimelineType.KivaKivaMode);
    }

    void OnVisibilitySwitched()
    {
        // The flag is used up by a sub character in the main battle alone; until then it waits.
        // Hiding the looks below applies to all characters in any mode.
        if (InBattleModeMain && !Character.IsMainCharacter)
        {
            if (!skipsNextVisibilityLook)
                PlayCharacterEffectTimeline(Character.Visible ? SubCharacterAppear : SubCharacterDisappear);
            skipsNextVisibilityLook = false;
        }
        HideLooks(ManagementSlotEffect.InvisibleReason.OwnerInvisible, !Character.Visible);
    }

    /// <summary>What is seen of it stays where it vanished.</summary>
    void OnDisappeared()
    {
        if (Character.IsMainCharacter && Character.IsCharacterAttribute(CharacterAttribute.Disappear)
            && PlayCharacterEffectTimeline(CharacterEffectType.DeadDisappear) is { } player)
            player.ExternalPosition = Character.Position;
        // The resident aura isn't among statusLooks, so hiding the character doesn't hide it, and
        // it has to be stopped.
        Stop(ResidentAura);
    }

    void OnBattleEvent(BattleEventType eventType, QovObject? who, float arg1, float arg2)
    {
        // isSelf asks whether the event names this character, isLed whether the player leads him.
        // The kivaki events go by the second, whoever they name.
        bool isSelf = who == Character, isLed = Character.IsPlayerControlMainCharacter;
        switch (eventType)
        {
            case BattleEventType.Dead when isSelf && Character.IsMainCharacter && Character.IsCharacterAttribute(CharacterAttribute.Boss):
                PlayCharacterEffectTimeline(CharacterEffectType.Dead);
                break;
            case BattleEventType.BeginKivakiMode when isLed:
                Play(SequentialTimelineType.KivaKivaMode);
                if (InBattleModeMain)
                    PlayCharacterEffectTimeline(OnKivaKivaBegin);
                break;
            // Stopped without asking who is led, since the one who began it may have been switched
            // out meanwhile.
            case BattleEventType.EndKivakiMode:
                Stop(SequentialTimelineType.KivaKivaMode);
                if (isLed && InBattleModeMain)
                    PlayCharacterEffectTimeline(OnKivaKivaEnd);
                break;
            case BattleEventType.AbnormalStatusUpdate when isSelf: OnBuffsChanged((int)arg2); break;
        }
    }

    /// <summary>The newest buff with a look is seen, and goes when it ends.</summary>
    /// <param name="given">0 if some have gone.</param>
    void OnBuffsChanged(int given)
    {
        if (given > 0)
            Show(given);
        else if (!Character.Affect.HasBuff(shownBuff.uniqueId))
        {
            Stop(AbnormalStatus);
            shownBuff = (default, GameConst.InvalidBuffUniqueId);
        }
    }

    void Show(int given)
    {
        // A buff without a look leaves the shown one in place.
        if (Character.Affect.GetBuffParam(given) is not { HasEffectFrameEvent: true } buff)
            return;
        // The same buff given again lets its loop run on, but shownBuff takes the new unique id:
        // first given as 7, then as 9, the look now ends with 9. Buffs of status_group, and those
        // without a loop, start afresh.
        bool runsOn = shownBuff.id == buff.buffId && buff.frameEventIdLoop != 0 && buff.buffGroup != BuffGroup.status_group;
        shownBuff = (buff.buffId, given);
        if (runsOn)
            return;
        // Killed even if nothing follows, because shownBuff already names the new buff and the old
        // look must not outlive it.
        sequences[(int)AbnormalStatus].Kill();
        // Sub characters show no buffs. A look without a loop passes at once, so it is left out
        // while nobody could see it; one with a loop is started even then.
        if (!Character.IsMainCharacter || (buff.frameEventIdLoop == 0 && !(Object.Active && Character.Visible)))
            return;
        Setup(AbnormalStatus, buff.frameEventIdIn, buff.frameEventIdLoop, buff.frameEventIdOut);
        sequences[(int)AbnormalStatus].Play();
    }
}
