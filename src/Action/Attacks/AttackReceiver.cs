/*
 * Keeps what decides how a character takes hits: a base receive status, an invincibility timer and
 * counts of the hits it has dealt. OnMessageRecieve is where most of this state changes, since a
 * new action set, a new clip or a change of control each resets its own part.
 * GetAffectedReceiveStatus then lays the timer, a reversed time stop and the armour effects over
 * the status it is given, and writes nothing back. Slip damage has no collision, so ReceiveSlip
 * builds a hit by hand and passes it to AttackReceive.
 */
using System.Numerics;

namespace Qov;

/// <summary>Takes the hits of a character: filters them as they touch, and once a frame lets them be felt.</summary>
public partial class AttackReceiver : HitReceiver, ObjectMessageReceiver
{
    const int AttackReceiveMax = 8;

    /// <summary>
    /// The constant is only the starting room here; the list grows by itself if more hits come.
    /// </summary>
    readonly List<AttackReceiveInfo> receivedAttacks = new(AttackReceiveMax);
    readonly DealtAttackCounter dealtAttacks = new();
    CharacterObject? character;
    float timerInvincibleSecLeft;

    /// <summary>What hits it while the one whom it obeys is away: that one feels it.</summary>
    int slaveToMasterDamage;

    public Status ReceiveStatus { get; set; }

    /// <summary>Many small blows bring it down in the end.</summary>
    public int ForceDownValue { get; set; }
    public bool CounterSucceed { get; set; }
    public Vector3 LastCounterSucceedAttackOwnerPosition { get; private set; }

    /// <summary>
    /// Looked up on first use and then kept, so this component needs a CharacterObject on the same
    /// object.
    /// </summary>
    CharacterObject Character => character ??= Get<CharacterObject>()!;
    DamageRactionTableType ReactionType => Character.ModelParameter?.damageReactionTableType ?? default;
    bool NothingThrowsIt => ReactionType == DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW;

    /// <summary>
    /// Replaces the time left and doesn't add to it: with 2 seconds left, a call with 0.5 leaves
    /// 0.5.
    /// </summary>
    public void StartTimerInvincible(float sec) => timerInvincibleSecLeft = sec;

    /// <summary>So many hits, on its target alone or on anybody.</summary>
    public bool CheckDealtAttackCount(int count, bool targetCharacterOnly, DealtAttackCounter.Type infoType)
    {
        var info = dealtAttacks.GetInfo(infoType);
        // Until a main character has been hit since the last clear this is false, even for a count
        // of 0.
        return info.dealtMainCharacterOnce && (targetCharacterOnly ? info.targetCharacterCount : info.count) >= count;
    }

    protected override void OnFirstFrame()
    {
        if (Character.IsCharacterAttribute(CharacterAttribute.Assist | CharacterAttribute.SkillCharacter))
            ReceiveStatus = Status.Through;
    }

    protected override void OnFrame()
    {
        // A pause holds only this timer. It may end a little below zero, which is why readers test
        // for more than zero.
        if (timerInvincibleSecLeft > 0 && !PauseManager.Instance.IsPause)
            timerInvincibleSecLeft -= Clock.Delta;
        loopHitTimelinePlayer.Update();
    }

    protected override void OnFrameEnd() => UpdateLook();

    protected override void OnDisabled() => loopHitTimelinePlayer.Kill();

    /// <summary>What its state and its effects make of the hits that find it.</summary>
    public Status GetAffectedReceiveStatus(Status status)
    {
        // Comes before the armour, so an invincible character is Through whatever effects it
        // carries.
        if (timerInvincibleSecLeft > 0 || IsReversingTimeStop)
            return Status.Through;
        if (status is Status.Armor or Status.Default)
        {
            // The stronger effect is asked first and wins when both are there. Statuses other than
            // Armor and Default are left alone by either.
            if (Character.Affect.HasBaseAffect(BaseAffectType.BASE_SUPER_ARMOR))
                status = Status.ArmorType2;
            else if (Character.Affect.HasBaseAffect(BaseAffectType.BASE_ARMOR))
                status = Status.Armor;
        }
        if (Character.Status?.IsKivakiAffectEnable(KivakiAffectType.ArmorPlus) != true)
            return status;
        // One step up from what the effects above have made: Default with BASE_ARMOR is Armor by
        // now and leaves as ArmorType2, which itself goes no higher.
        return status switch
        {
            Status.Default => Status.Armor,
            Status.Armor => Status.ArmorType2,
            _ => status,
        };
    }

    bool IsReversingTimeStop => Character.ActionController?.CheckCurrentActionSetOption(ActionSetOption.ReverseTimeStop) == true;

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.ActionSetChanged:
                // Each action set starts from Default, so a status set during the last one doesn't
                // carry over.
                ReceiveStatus = Status.Default;
                dealtAttacks.Clear(DealtAttackCounter.Type.ActionSet);
                if (data.Is(out GwSystem.GwMotora.ActionSetRequest request))
                    BecomeInvincible(request);
                break;
            case ObjectMessage.Type.AnimationChanged:
                // Only the count for the clip starts again; the one for the action set runs on
                // through all its clips.
                dealtAttacks.Clear(DealtAttackCounter.Type.Animation);
                CounterSucceed = false;
                break;
            case ObjectMessage.Type.AttackDealt when data.Is(out AttackDealtMessageData dealt):
                // The target is read at the moment of the hit, so a later change of target doesn't
                // recount earlier hits.
                dealtAttacks.OnAttackDealt(dealt.attackReceivedObject, dealt.attackCollision, Character.TargetObjectHandle);
                break;
            case ObjectMessage.Type.BeginUnderPlayerControl:
                ForceDownValue = 0;
                // The data holds the one who led before. If he is dead the newcomer gets a time of
                // grace, otherwise 0 also ends any time still running.
                timerInvincibleSecLeft = data.As<QovObject>() is { Status: { } before } && before.IsDead()
                    ? GameConst.DeadCharacterChangeAfterInvincibleSec : 0;
                break;
            case ObjectMessage.Type.EndUnderPlayerContorl:
                receivedAttacks.Clear();
                loopHitTimelinePlayer.Stop();
                loopHits.Clear();
                break;
            case ObjectMessage.Type.SlipDamage when data.Is(out SlipDamageMessageData slip): ReceiveSlip(slip); break;
            // Both must hold: Through that was set during another action stays.
            case ObjectMessage.Type.TimeStopStatusReceived when ReceiveStatus == Status.Through
                && Character.ActionController?.CurrentActionId == GameConst.BattleStepActionName:
                ReceiveStatus = Status.Default;
                break;
        }
    }

    /// <summary>Who gets up, and who answers a blow, can't be hit at once.</summary>
    void BecomeInvincible(in GwSystem.GwMotora.ActionSetRequest request)
    {
        // The table goes first; the Reversal option counts only for an action set without an
        // entry.
        if (GameConst.ActionSetAfterInvincibleSecTable.TryGetValue(request.actionSetId, out float seconds))
            StartTimerInvincible(seconds);
        else if (EnumUtil.CheckActionSetOption(request.actionSetOption, ActionSetOption.Reversal))
        {
            StartTimerInvincible(GameConst.ReversalInvincibleSec);
            // Only the main character passes it on, and straight to the timer of the other, so the
            // two can't call each other in a circle.
            if (Character.IsMainCharacter)
                Character.PairCharacter?.Get<AttackReceiver>()?.StartTimerInvincible(GameConst.ReversalInvincibleSec);
        }
    }

    /// <summary>Poison and the like: no blow, nobody can step aside.</summary>
    void ReceiveSlip(in SlipDamageMessageData slip)
    {
        int damage = slip.damage;
        // With a limit of 300, a slip of 500 becomes 300 and one of 200 stays 200.
        if (Character.Affect.HasBaseAffect(BaseAffectType.BASE_DMG_UPPER) && Character.Status is { } status)
            damage = Math.Min(damage, status.GetDamageCalcConfigValue(DamageCalcConfigType.ReceiveDamageUpper, damage));
        var side = BattleUtility.GetObjectCharacterSide(slip.dealerObjectHandle, EnumUtil.GetOtherCharacterSide(Character.Side));
        // Goes in as Default without asking GetAffectedReceiveStatus, so neither timer nor armour
        // changes the status handed over here.
        AttackReceive(new(slip.dealerObjectHandle, new AttackData { ownerSide = side },
            new(damage, slip.skillSlot) { absorbHp = slip.absorbHp, slip = true }, Status.Default));
    }
}
