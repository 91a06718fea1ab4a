/*
 * Turns the messages sent to a character into changes of its state, its costs and its health.
 * OnMessageRecieve is the way in: it settles small matters itself and hands action set changes,
 * blows dealt and blows suffered to methods of their own. Each new action set wipes what was
 * gathered during the last one, then settles skill costs, with unpaid carrying a debt from one set
 * to the next. A blow suffered ends in Suffer or in OnDieByDamage, and the latter sends Kill to
 * the dealer, where the same switch counts it.
 */
using GwSystem.GwMotora;
using static Qov.BattleLogManager;
using static Qov.BattleManager;

namespace Qov;

// What it is told.
public partial class CharacterObject
{
    /// <summary>
    /// The slot of a skill begun under SkipTillDamage and not yet charged. It lasts until the next
    /// action set or the next PaySkillCost, whichever comes first.
    /// </summary>
    SkillSlotType? unpaid;

    /// <summary>
    /// A message whose data is not of the type its case asks for matches nothing and is ignored.
    /// </summary>
    public override void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.ActionSetChanged when data.Is(out ActionSetRequest request): OnActionSetChanged(request); break;
            case ObjectMessage.Type.AttackDealt when data.Is(out AttackDealtMessageData dealt): OnAttackDealt(dealt); break;
            case ObjectMessage.Type.DealDamage when data.Is(out DealDamageMessageData hit): DealDamage(hit); break;
            case ObjectMessage.Type.HpRecover when data.Is(out HpRecoverMessageData help):
                // In percent mode the value is a percentage of full health: 25 goes on as a rate
                // of 0.25.
                recovered += help.maxHpPercentMode
                    ? status.RecoverHpByRate(help.recoverValue * 0.01f) : status.RecoverHp(help.recoverValue);
                break;
            case ObjectMessage.Type.BeginUnderPlayerControl or ObjectMessage.Type.EndUnderPlayerContorl:
                bool begins = messageType == ObjectMessage.Type.BeginUnderPlayerControl;
                CameraShakePermission = CameraChangePermission = begins && MyTeam is { isControlTeam: true }; // the camera is the player's
                if (begins)
                    ChooseTarget(); // his first action needs one
                else
                    BattleManager.Instance.timeStopManager.TryEndTimeStop(this);
                break;
            case ObjectMessage.Type.DeadDisappear:
                SetVisibility(false);
                Get<CapsuleShape>()?.Enabled = false;
                break;
            case ObjectMessage.Type.FearPointGet when data.Is(out FearPointMessageData fear): FearStage?.Add(fear.fearPoint); break;
            // Once true it stays so until the next action set, even if the high mode ends before
            // that.
            case ObjectMessage.Type.HighModeChanged: IsHighModeBegunInCurrentActionSet |= FamiliarGauge is { HighMode: true }; break;
            case ObjectMessage.Type.Kill: KillOtherCharacterCount++; break;
            case ObjectMessage.Type.CounterSucceed when data.Is(out CounterSuccessMessageData counter):
                counteredLast = BattleUtility.GetBulletThrower(counter.attackCollision.OwnerObject)?.Handle ?? default;
                break;
            case ObjectMessage.Type.AttackReceived when data.Is(out AttackReceivedMessageData got)
                && got.attackCollision.AttackData.CheckOption(AttackData.Option.ClearAllBuff):
                Affect.RemoveAllBuffs();
                PairCharacter?.Affect.RemoveAllBuffs();
                break;
            // Bullets that miss don't count. A hit sets the count back to zero, so it tells misses
            // in a row within one action set.
            case ObjectMessage.Type.AttackMissed when data.As<AttackCollision>() is { } missed
                && !missed.AttackData.CheckOption(AttackData.Option.FromBullet):
                AttackMissCountWithOutBullet++;
                break;
        }
    }

    void OnAnimationBegin(AnimationData clip) => ObjectMessage.SendMessage(ObjectMessage.Type.AnimationChanged, Object, clip);

    void OnActionSetChanged(in ActionSetRequest request)
    {
        ChargeLevel = default;
        AttackContinueCount = 0;
        AttackMissCountWithOutBullet = 0;
        hitLast = default;
        MapWallHit = hasHitTarget = IsHighModeBegunInCurrentActionSet = false;
        expertStage?.OnActionSetChanged();
        // All bits set, so whatever reasons were holding the push off are released together.
        ReleaseCharacterControllerPushDisable((CharacterControllerPushDisableReason)~0);
        InactivateExtendCollider();
        SetCastShadowOffTillActionSetEnd(false);
        // Warp stops at walls and keeps the height: with a wall met after 3 metres of a 5 metre
        // pull, it ends 3 metres along.
        if (EnumUtil.CheckActionSetOption(request.actionSetOption, ActionSetOption.PullWarp))
            Warp(Position, request.pullTargetPosition);
        if (EnumUtil.CheckActionSetOption(request.actionSetOption, ActionSetOption.KivakiAction) && IsPlayerControlMainCharacter)
            BattleManager.Instance.kivakiModeManager.PayKivakiActionCost();
        // PayFor asks the action controller for the slot, not the request, so the controller must
        // already be in the new set when this message is handled.
        PayFor(request);
        if (status.IsTimeStop() && CanBreakFree(request.actionSetId))
            SetFrozen(false, TimeStopStatusRemoveType.ReverseTimeStop);
    }

    /// <summary>Some skills work while another stops time.</summary>
    bool CanBreakFree(HashString set) => set == GameConst.BattleCharacteristicCounterActionName
        || (GetCurrentActionSkillSlot(out var slot) && status.HasSkillUsableCondition(slot, SkillUsableCondition.TimeStopReceiverCanUse));

    /// <summary>A skill costs what it costs when it begins; some only if a blow breaks them off.</summary>
    void PayFor(in ActionSetRequest request)
    {
        // The old debt is settled before the new set's own slot is looked up. A skill begun under
        // SkipTillDamage is charged here if the next set is a Damage one; if any other set
        // follows, the debt is dropped and the skill was free.
        if (unpaid is { } brokenOff && EnumUtil.CheckActionSetOption(request.actionSetOption, ActionSetOption.Damage))
            PaySkillCost(brokenOff, sendLog: true);
        unpaid = null;
        if (!GetCurrentActionSkillSlot(out var slot))
            return;
        if (request.skillCostPayType == SkillCostPayType.Normal)
            PaySkillCost(slot, sendLog: true);
        else if (request.skillCostPayType == SkillCostPayType.SkipTillDamage)
            unpaid = slot;
    }

    public void PaySkillCost(SkillSlotType slot, bool sendLog)
    {
        // Cleared before anything can return, so a cost paid by a direct call is not charged again
        // when a blow breaks the skill off.
        unpaid = null;
        if (!IsMainCharacter)
            return;
        // A supporter's use is booked on the support unit alone; an assist, below, is booked on
        // its unit and still goes on to the ordinary cost.
        if (IsCharacterAttribute(CharacterAttribute.Support))
        {
            PayAsSupport(sendLog);
            return;
        }
        if (IsCharacterAttribute(CharacterAttribute.Assist))
            MyTeam?.GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Assist)?.UseSkill();
        // Only the cost is spared; the use is still logged below.
        if (!CheckFearSignSkillCostCut(slot))
            status.PaySkillCost(slot);
        if (!sendLog || !IsPlayerMainCharacter || UsableStatue)
            return;
        if (EnumUtil.IsSkill(slot))
            BattleManager.Instance.SendLog(LogType.UseSkill, 1, isAdd: true);
        else if (EnumUtil.IsSpecialSkill(slot))
            BattleManager.Instance.SendLog(LogType.UseSpSkill, 1, isAdd: true);
    }

    static void PayAsSupport(bool sendLog)
    {
        if (TeamManager.Instance.GetSupportTeamUnitInfo() is not { } support)
            return;
        support.UseSkill();
        if (sendLog)
            BattleManager.Instance.SendLog(LogType.UseSupport, 1, isAdd: true);
    }

    void OnAttackDealt(in AttackDealtMessageData dealt)
    {
        hitLast = dealt.attackReceivedObject.Handle;
        AttackMissCountWithOutBullet = 0;
        // Compared before the target may change below. If A is the target and a ChangeTarget blow
        // strikes B, this stays false although B is the target afterwards; the other way round it
        // would count as a hit.
        hasHitTarget |= hitLast == TargetObjectHandle;
        if (dealt.attackCollision.AttackData.CheckOption(AttackData.Option.ChangeTarget))
            ForceChangeTargetObject(dealt.attackReceivedObject);
        GainFrom(dealt);
    }

    // It is hurt: all is done when this returns, for the next line asks whether it is dead

    void DealDamage(in DealDamageMessageData hit)
    {
        // A blow on one already dead does nothing, so its death isn't announced a second time.
        if (status.IsDead())
            return;
        int damage = Math.Max(0, hit.damage), left = status.GetHp() - damage;
        // With 30 health and 50 damage, left is -20; CannotKill makes that 1.
        status.SetHp(hit.CheckAttribute(DamageAttribute.CannotKill) ? Math.Max(1, left) : left);
        // The full damage is reported, even beyond the health that was left. A blow of zero
        // reports nothing but still goes on to Suffer, so it can leave a status behind.
        if (damage > 0)
        {
            BattleManager.Instance.PushEvent(BattleEventType.Damage, this, damage, (int)hit.damageAttribute);
            if (IsPlayerMainCharacter && !UsableStatue)
                BattleManager.Instance.SendLog(LogType.Damege, damage, isAdd: true);
        }
        if (status.IsDead())
            OnDieByDamage(hit);
        else
            Suffer(hit);
    }

    /// <summary>What a blow leaves behind in one who lives.</summary>
    void Suffer(in DealDamageMessageData hit)
    {
        if (hit.abnormalStatusId.Valid)
        {
            Affect.SetBuff(hit.abnormalStatusId, hit.abnormalStatusLevel, -1, hit.damageDealerHandle, hit.skillSlotType);
            PairCharacter?.Affect.SetBuff(hit.abnormalStatusId, hit.abnormalStatusLevel, -1, hit.damageDealerHandle, hit.skillSlotType);
        }
        Magnetize(hit.giveMagnetForce);
        // A master who waits while his servant fights is hurt with him, never to death.
        if (hit.slaveToMasterCharacterDamage > 0 && IsCharacterAttribute(CharacterAttribute.SlaveCharacter)
            && MasterSlaveRelationshipCharacter is { Object.Active: false } master)
            master.status.SetHp(Math.Max(1, master.status.GetHp() - hit.slaveToMasterCharacterDamage));
    }

    void OnDieByDamage(in DealDamageMessageData hit)
    {
        // The manner of death is settled before the Dead event is pushed, so whoever handles that
        // event finds it set.
        CheckSpecialRetire(hit);
        status.BodyBombDie = hit.CheckAttribute(DamageAttribute.BodyBomb);
        BattleManager.Instance.PushEvent(BattleEventType.Dead, this);
        if (IsCharacterAttribute(CharacterAttribute.Boss) && IsMainCharacter)
            SendBossLogs(hit);
        if (GameObjectManager.Instance.GetObjectFromAllType(hit.damageDealerHandle) is { } killer)
            ObjectMessage.SendMessage(ObjectMessage.Type.Kill, killer.Object, hit);
    }

    /// <summary>By some hands, or in some places, it falls in a scene of its own.</summary>
    void CheckSpecialRetire(in DealDamageMessageData hit)
    {
        var dealer = GameObjectManager.Instance.GetObjectFromAllType(hit.damageDealerHandle);
        var killer = BattleUtility.GetBulletThrower(dealer)?.status;
        // Count or above stands for no skill, and the check keeps the index within the slots.
        string? skillId = hit.skillSlotType < SkillSlotType.Count ? killer?.skill[(int)hit.skillSlotType].Id : null;
        // Set on each death, to false as well: without a SpecialRetire the comparison with null
        // gives false.
        status.SetSpecialRetire(SpecialRetire?.Fits(BattleManager.Instance.mapId ?? "", killer?.param.statueId, skillId) == true);
    }

    /// <summary>
    /// The checks don't exclude each other: a boss felled by a special skill in the rush mode is
    /// logged under both.
    /// </summary>
    static void SendBossLogs(in DealDamageMessageData hit)
    {
        if (BattleManager.Instance.kivakiModeManager.ModeActive)
            BattleManager.Instance.SendLog(LogType.KillBossInKivaki, 1, isAdd: true);
        if (hit.CheckAttribute(DamageAttribute.Skill))
            BattleManager.Instance.SendLog(LogType.KillBossInSkill, 1, isAdd: true);
        if (hit.CheckAttribute(DamageAttribute.SpSkill))
            BattleManager.Instance.SendLog(LogType.KillBossInSpSkill, 1, isAdd: true);
    }
}
