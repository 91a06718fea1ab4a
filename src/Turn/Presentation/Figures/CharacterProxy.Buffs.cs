using System.Collections;
using static Qov.dtbattle.CharacterTimelineController.SequentialTimelineType;

namespace Qov.dtbattle;

// What its buffs look like: a light as they come, a stance while they last.
public sealed partial class CharacterProxy
{
    const double BuffTextSec = 1;

    CharacterTimelineController? timelineController;

    /// <summary>The buff in whose stance it stands, and the stance. The buff itself may serve another one by then.</summary>
    (HashString Buff, HashString Action) abnormalityIdle;

    static readonly List<CharacterAffectBuff> none = [];
    List<CharacterAffectBuff> PlayedBuffs => Fighter?.Affects.GetPlayBuffList() ?? none;
    List<CharacterAffectBuff> OwnBuffs => Fighter?.Affects.GetBuffList() ?? none;

    static bool Counters(CharacterAffectBuff buff) => buff.Buff.eraceId == DTBuffEraceType.COUNTER_TYPE;

    static dtBuffEff? LookOf(CharacterAffectBuff buff) => dtSkillDataTable.GetBuffEffData(buff.Buff.buffEffectId);

    public bool HasBuff(int buffId)
    {
        foreach (var buffs in (ReadOnlySpan<List<CharacterAffectBuff>>)[PlayedBuffs, OwnBuffs])
            foreach (var buff in buffs)
                if (buff.buffId.hash == buffId)
                    return true;
        return false;
    }

    public bool IsPlayBufEffect() => timelineController.Exists() && timelineController.IsBuffEffectPlaying;
    public void OnHeal() => timelineController?.OnHeal();
    public void OnErace() => timelineController?.OnErace();

    /// <returns>True if there is something to see.</returns>
    public bool OnPlayBufEffect(CharacterAffectBuff buff)
    {
        if (Counters(buff))
            timelineController?.Switch(Counter, on: true);
        if (LookOf(buff) is not { } look)
            return false;
        if (buff.actionId.Valid)
            SetAbnormalityIdle(buff, outPlay: true);
        else
            timelineController?.BeginBuffEffect(HashString.Hash(look.buffEffectIn));
        return true;
    }

    /// <returns>False if it stands in it already.</returns>
    bool SetAbnormalityIdle(CharacterAffectBuff buff, bool outPlay)
    {
        if (abnormalityIdle.Buff == buff.buffId)
            return false;
        ClearAbnormalityIdle(outPlay);
        abnormalityIdle = (buff.buffId, buff.actionId);
        if (LookOf(buff) is { } look)
            timelineController?.BeginAbnormalityEffect(look.buffEffectIn, look.buffEffectLoop, look.buffEffectOut);
        return true;
    }

    public void ClearAbnormalityIdle(bool outPlay)
    {
        if (!abnormalityIdle.Buff.Valid)
            return;
        abnormalityIdle = default;
        timelineController?.EndAbnormalityEffect(outPlay);
        if (!outPlay)
            SetDitherValue(1, 0);
    }

    public void ClearCounter(bool outPlay) => timelineController?.Switch(Counter, on: false, outPlay);

    /// <summary>How it idles now.</summary>
    HashString GetAbnormalityIdle(HashString idle)
    {
        if (Fighter is not null && !PlayedBuffs.Exists(static buff => Counters(buff))
            && !OwnBuffs.Exists(static buff => Counters(buff)))
            timelineController?.Switch(Counter, on: false);
        if (!abnormalityIdle.Buff.Valid)
            return idle;
        if (HasBuff(abnormalityIdle.Buff.hash))
            return abnormalityIdle.Action.Valid ? abnormalityIdle.Action : idle;
        ClearAbnormalityIdle(outPlay: true);
        return idle;
    }

    public bool IsAbnormalityIdleAction() =>
        Fighter is { IsDeadForActor: false } && (abnormalityIdle.Buff.Valid || PlayedBuffs.Exists(static buff => buff.actionId.Valid));

    /// <summary>Its buffs have changed: takes the stance of the last one that has one.</summary>
    /// <param name="resume">A stored battle is taken up: also one that ends with this turn counts.</param>
    public void OnBuffAbnormalityReflesh(bool outPlay, bool resume)
    {
        if (Fighter is null)
            return;
        bool counters = false;
        CharacterAffectBuff? stance = null;
        foreach (var buff in PlayedBuffs)
        {
            if (!resume && buff.IsDeleteThisTurn)
                continue;
            counters |= Counters(buff);
            if (buff.actionId.Valid && !Retired)
                stance = buff;
        }
        timelineController?.Switch(Counter, counters, outPlay);
        bool changes = stance is null ? abnormalityIdle.Buff.Valid : SetAbnormalityIdle(stance, outPlay);
        if (stance is null)
            ClearAbnormalityIdle(outPlay);
        if (changes && GameConst.IsIdleActionSetId(CurrentActionSetId))
            Idle();
    }

    void Idle() => RequestChangeActionSet(GameConst.BattleIdleActionName, 0, CurrentActionSetPairHandle, Self);

    /// <summary>What waits for its turn shows how many are left.</summary>
    public void UpdateChargeCountEffect(int chargeCount, bool chargeMask)
    {
        bool charges = chargeCount > 0 && !chargeMask && visibleFlag && Fighter is { IsDead: false };
        if (chargeCount != GameConst.DtCharacterChargeCountNoSend)
            timelineController?.Switch(Charge, charges);
    }

    // At the end of a turn

    static readonly Wait buffText = Wait.Seconds(BuffTextSec);

    readonly Steps<HashString> showingBuff;
    readonly Steps<TurnEndCommand> feelingTurnEnd;
    readonly Wait hasFeltTurnEnd, hasFallenByBuff;

    /// <summary>What it feels at the end of the turn hurts.</summary>
    bool isHurtByBuff;

    CharacterAffectBuff? FindPlayed(HashString buffId)
    {
        foreach (var buff in PlayedBuffs)
            if (buff.buffId == buffId)
                return buff;
        return null;
    }

    /// <summary>A buff takes hold.</summary>
    public IEnumerator ShowBuff(HashString buffId) => showingBuff.With(buffId);

    IEnumerable OnBuffAction(Given<HashString> given)
    {
        if (FindPlayed(given.Value) is not { } buff)
            yield break;
        if (TellBuff(buff))
        {
            Idle();
            yield return buffText;
        }
        if (buff.IsDeleteThisTurn)
            OnBuffAbnormalityReflesh(outPlay: true, resume: false);
    }

    /// <summary>What a buff does as the turn ends: it hurts, heals, or only shows itself.</summary>
    public IEnumerator FeelTurnEnd(TurnEndCommand command) => feelingTurnEnd.With(command);

    IEnumerable OnTurnEndBuffReaction(Given<TurnEndCommand> given)
    {
        var command = given.Value;
        var buff = FindPlayed(command.Buff); // none for what lies in the air
        if (Battle is not { } battle || Fighter is not { } fighter || (buff is null && command.OnlyShows))
            yield break;
        bool hurts = isHurtByBuff = !command.Heals && !command.OnlyShows;
        if (buff is not null)
            TellBuff(buff);
        Expect(battle);
        if (command.Heals)
            uiController!.OnHealDrawOnly(Handle, -command.HpLoss);
        else if (hurts)
            uiController!.OnDamageDrawOnly(Handle, command.HpLoss);
        if (buff is not null)
            OnPlayBufEffect(buff);
        if (hurts)
        {
            look.OnStruck(GetCharacterObject());
            if (fighter is { IsDead: true, IsDeadForActor: false })
                OnDeadEffect();
            StartPlayDamage(AttackReactionType.DamageSmall);
        }
        else if (buff is { actionId.Valid: true })
            Idle();
        yield return hasFeltTurnEnd;
        if (!hurts || !fighter.IsDeadForActor)
            yield break;
        StartPlayDead(AttackReactionType.DIE_DOWN);
        SetChangeFinishCamera(null, DTStageFinishCameraType.CheapFinish);
        if (OnDamageReversalMode())
            Manager.FinishReversal();
        yield return hasFallenByBuff;
    }

    /// <returns>False for one that needs no words: its owner has just given it to himself.</returns>
    bool TellBuff(CharacterAffectBuff buff)
    {
        if (Fighter is not { } fighter || buff.ShortExplainTextLabel.Length == 0 || (buff.SelfBuff && buff.ThisTurn))
            return false;
        Battle?.ShowBuffText(fighter, buff);
        return true;
    }

    // Timelines that its action sets play

    public void PlayTimeline(int frameEventId, int managementId, bool loopPlay)
    {
        if (!PauseTimeStop)
            timelineController?.PlayTimeline(frameEventId, managementId, loopPlay);
    }

    public void StopTimeline(int managementId) => timelineController?.StopTimeline(managementId);

    /// <summary>A timeline that begins, goes on and ends with the running action set.</summary>
    public void SetupAndPlayActionSetSequentialTimeline(int inId, int loopId, int outId)
    {
        if (!PauseTimeStop)
            timelineController?.SetupAndPlaySequentialTimeline(ActionSet, inId, loopId, outId);
    }

    public void StopActionSetSequentialTimeline() =>
        timelineController?.Stop(ActionSet, outPlay: true);
    public void StopWexelAuraInCurrentActionSet() => timelineController?.StopAura();
    public void SkipWexelVisibilityChangeEffectOnce() => timelineController?.SkipAppearanceOnce();
}
