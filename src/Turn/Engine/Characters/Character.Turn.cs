/*
 * Plays out one character's turn in a single call and leaves the outcome in result lists and a
 * command list. OnTurnMain resets the state of the turn, settles the button, pays for the skill
 * and hands over to Act, which either takes a counter or executes both categories of the skill.
 * EndTurn then applies slip damage and regeneration and settles deaths, and CreateCommands follows
 * once the results are complete. The lists and flags at the top are shared by these steps and hold
 * from one Reset to the next. Tell refreshes modeState after each phase, and later steps ask
 * IsDecided whether to go on.
 */
using static Qov.BaseAffectType;

namespace Qov.dtbattle;

/// <summary>
/// His turn, computed at once: choice, cost, target, counter, both halves of the skill, what follows from them, what hurts or
/// heals at its end, deaths. The presentation plays the results. Every draw has its place: a saved battle goes on with the same ones.
/// </summary>
public sealed partial class Character
{
    /// <summary>
    /// RunHpBuffs goes through these in order, so slip damage is worked out before regeneration.
    /// </summary>
    static readonly BaseAffectType[] afterDamageBuffList =
    [
        BASE_DT_SLIP_FIX, BASE_DT_SLIP_RATE, BASE_DT_SLIP_ATK_DAM_CON, BASE_DT_SLIP_DAM_CON, BASE_DT_SLIP_RATE_CURRENT,
        BASE_DT_REGEN_FIX, BASE_DT_REGEN_RATE,
    ];
    /// <summary>
    /// UpDateDamagedBuff tells the first two apart by name and treats any other type as a gift to
    /// the opposing team, so a type added here needs its own branch there.
    /// </summary>
    static readonly BaseAffectType[] damagedBuffs = [BASE_DT_DMGED_BUF, BASE_DT_DMGED_BUF_TEAM_ALL, BASE_DT_DMGED_BUF_ENEMY_ALL];
    /// <summary>
    /// Handed to the update before each category, so affects that hang on these conditions are
    /// judged anew between the first and the second half of a skill.
    /// </summary>
    static readonly AffectCondition[] beforeSkillUpdateConditionList =
    [
        AffectCondition.PRVS_USE_GORVEMNILE, AffectCondition.PRVS_GORVEMNILE,
        AffectCondition.PRVS_USE_ZENDRITH, AffectCondition.PRVS_ZENDRITH,
    ];

    /// <summary>Of this turn: what his skill did, what a counter did to him, and his HP at its end.</summary>
    List<SkillResultInfo> skillResultInfo = new(Usual), skillCounterResultInfo = new(2);
    /// <summary>
    /// Unlike the two result lists it has no second copy and is emptied in place by Reset. A lost
    /// turn puts its stuns here too, with an amount of 0.
    /// </summary>
    readonly List<SlipDamageResultInfo> slipDamageResultInfo = new(Usual);

    /// <summary>More than come of nearly all turns.</summary>
    const int Usual = 16;

    /// <summary>Of the turn before: those who show it may still hold them.</summary>
    List<SkillResultInfo> lastResultInfo = new(Usual), lastCounterResultInfo = new(2);

    /// <summary>Who was to take damage, and whom the turn touched at all.</summary>
    readonly List<Character> targetList = new(Usual), attackTargetList = new(Usual);
    /// <summary>
    /// Filled by Hit and given out after both categories, so a buff reserved in the first half has
    /// no effect on the second.
    /// </summary>
    readonly List<BuffReserve> reservations = new(Usual);
    /// <summary>
    /// Reset leaves usedCalvorn alone: another character's skill sets it, and Resume reads and
    /// clears it. The other two belong to a single turn.
    /// </summary>
    bool usedCalvorn, isUnitChanged, hasDamaged;
    /// <summary>
    /// Sum of the positive damage of all hits in both categories; Drain heals by a share of it.
    /// </summary>
    long drained;

    /// <summary>What the battle has come to in the middle of the turn.</summary>
    DTBattleModeState modeState;

    /// <summary>
    /// Answers for the most recent Tell, so it is only as fresh as that call.
    /// </summary>
    bool IsDecided => (modeState & DTBattleModeState.StopStatusCalc) != 0;

    public void OnTurnPrepare()
    {
        battle.LastCounterActionHandle = default;
        Affects.OnTurnPrepare();
        battle.Show(CharacterProxyEventType.CharaPrepareBuffReflesh, new EventMessageData(Handle.Id, 1));
        battle.timeSkipManager.NextTurnPrepare(Handle);
    }

    public void OnTurnBegin() => Status.OnTurnBegin();

    /// <summary>What the AI would do now. It draws nothing for good.</summary>
    public DTBattleButtonType GetAiPrediction()
    {
        if (!aiEnable)
            return DTBattleButtonType.None;
        // Mark and ResetMark have to enclose DoThink on every path. A return between them would
        // leave the mark set, and draws kept from a prediction would shift those of the real
        // choice.
        battle.GetRandom().Mark();
        var button = AiObserver.DoThink(LocalTurnCount, predict: true).Button;
        battle.GetRandom().ResetMark();
        return button;
    }

    /// <summary>
    /// Returns the character's own command list, which the next call clears, so a caller has to be
    /// done with it by then.
    /// </summary>
    public BattleCommandList OnTurnMain(DTBattleButtonType inputButtonType, ObjectHandle targetHandle)
    {
        Reset();
        var user = this;
        SkillParameter? skill = null, counterSkill = null;
        // Two ways to lose the turn: a stun, or being an enemy while the finishing stage runs.
        bool isLost = Affects.HasBaseAffect(BASE_DT_STN) || (Member is { teamType: TeamType.Enemy } && battle.reversalManager.IsOverKill());
        if (isLost)
            LoseTurn();
        else
        {
            var button = Choose(inputButtonType, targetHandle);
            battle.SelectTargetHandle = ActionTargetHandle;
            LastBattleButtonType = button;
            // The assist pays and his status goes into the calculation, while target, gauge and
            // turn count stay with this character.
            if (button == DTBattleButtonType.Assist && GetAssistCharacter() is { } assist)
                user = assist;
            skill = GetSkillParameter(button);
            // Leaves before EndTurn: the command list stays empty, LocalTurnCount doesn't advance
            // and no slip damage is taken.
            if (skill is not { Valid: true })
                return commands;
            // Has to precede Act, where an active reversal scales the cost through MulCost.
            user.Status.Skills.GetStatus(button)!.PayCost();
            // These two buttons still pay their cost and end the turn, but execute no category.
            if (button is not (DTBattleButtonType.Cancel or DTBattleButtonType.UnitChange))
                counterSkill = Act(user, skill, button);
        }
        // Runs for a lost turn too, so a stunned character still suffers slip damage and has the
        // turn counted.
        EndTurn();

        CreateCommands(user, skill, counterSkill);
        commands.commandResultType = isLost ? CommandResultType.None : CommandResultType.Acted;
        // Looks at his own skill's results; those of a counter are left out.
        foreach (var result in skillResultInfo)
            UniqueAttribute |= UniqueIn(result);
        return commands;
    }

    void Reset()
    {
        commands.Clear();
        UniqueAttribute = 0;
        buckupChargeCount = GameConst.DtCharacterChargeCountNoConfig;
        ChargeMask = false;

        (skillResultInfo, lastResultInfo) = (lastResultInfo, skillResultInfo);
        (skillCounterResultInfo, lastCounterResultInfo) = (lastCounterResultInfo, skillCounterResultInfo);
        // After the swap these are the lists of two turns ago, so clearing them leaves the results
        // of the last turn whole for one turn more.
        skillResultInfo.Clear();
        skillCounterResultInfo.Clear();
        slipDamageResultInfo.Clear();

        targetList.Clear();
        attackTargetList.Clear();
        reservations.Clear();
        isUnitChanged = false;
        hasDamaged = false;
        drained = 0;
        modeState = default;
        battle.SelectTargetHandle = default;
    }

    /// <summary>Stunned, or the player's side is finishing it: nothing is shown but the reasons.</summary>
    void LoseTurn()
    {
        LastBattleButtonType = DTBattleButtonType.Cancel;
        battle.OnSkillCategoryBeforeCallback(DTBattleButtonType.Cancel, CommandResultType.None);
        // One entry for each stun, with amount 0 and the buff's id. A turn lost to the finishing
        // stage without a stun adds none.
        foreach (var stun in Affects.GetBaseAffectParameterList(BASE_DT_STN))
            slipDamageResultInfo.Add(new(default, default, 0, stun.buffId));
    }

    void EndTurn()
    {
        // Asked before the HP buffs, so that a battle decided by the skill or the counter skips
        // them.
        Tell(DTBattleOnTurnMainPhaseType.Counter_After);
        if (!IsDecided && !IsDead)
            RunHpBuffs();
        // Needed although RunHpBuffs settles deaths itself, because that step may have been
        // skipped. It comes before the last Tell, so the battle is judged with deaths settled.
        SettleDeaths();
        Tell(DTBattleOnTurnMainPhaseType.End);
        foreach (var touched in attackTargetList)
            if (!touched.IsDead)
                touched.Affects.CreatePlayBuffData();
        Status.OnTurnEnd();
        GetAssistCharacter()?.Status.Skills.Update();
        // Raised last, so the AI thinks about a character's first turn with a count of 0.
        LocalTurnCount++;
    }

    /// <summary>What the battle itself has to go through after this turn.</summary>
    static DTTurnMainUniqueAttribute UniqueIn(in SkillResultInfo result)
    {
        DTTurnMainUniqueAttribute unique = 0;
        // A result marked invalid asks nothing of the battle. A time stop that failed carries
        // World together with this mark and so yields 0 instead of TimeStop.
        if (result.Has(DTDamageAttribute.GorvemnileInvalidAtk))
            return unique;
        if (result.Has(DTDamageAttribute.UnitChange))
            unique |= DTTurnMainUniqueAttribute.UnitChange;
        if (result.Has(DTDamageAttribute.Calmivor))
            unique |= DTTurnMainUniqueAttribute.Calmivor;
        if (result.Has(DTDamageAttribute.World))
            unique |= DTTurnMainUniqueAttribute.TimeStop;
        return unique;
    }

    /// <summary>
    /// Without AI the player's button and target stand. With it both may be replaced, and the
    /// charge count and mask are taken over even if the chosen button turns out to be unusable.
    /// </summary>
    DTBattleButtonType Choose(DTBattleButtonType button, ObjectHandle targetHandle)
    {
        ActionTargetHandle = targetHandle;
        if (!aiEnable && !IsAutoAI)
            return button;
        bool isPlayers = battle.teamManager.GetTeamType(Handle) == TeamType.Player;
        if (isPlayers && !battle.timeSkipManager.IsTimeSkipEnemyTeam(Handle) && battle.reversalManager.GetGaugePercent() == 100)
            battle.SendEvent(BattleProxyEventType.ReversalUse, true);
        var result = AiObserver.DoThink(LocalTurnCount, predict: false);
        // If the AI names no valid target, the one handed in stays.
        if (result.Target.Valid)
            ActionTargetHandle = result.Target;
        buckupChargeCount = result.ChargeCount;
        ChargeMask = result.ChargeMask;
        return CanUseSkill(result.Button, true, true) ? result.Button : DTBattleButtonType.None;
    }

    /// <summary>Uses the skill, or runs into a counter, whose skill it returns.</summary>
    SkillParameter? Act(Character user, SkillParameter skill, DTBattleButtonType button)
    {
        // The taunt comes second, so it has the last word on the target.
        CorrectTarget(skill, button);
        FollowTaunt(skill, button);
        var reversal = battle.reversalManager;
        reversal.AddGauge(skill.GubbubuRate, Handle);
        // Asked after AddGauge, so the gauge gained by this very skill is already counted.
        if (reversal.IsActive(Handle))
            user.Status.Skills.GetStatus(button)!.MulCost(reversal.GetAddSkillCoolTimeRate(), ReversalManager.MaxRate);

        // Looked up only now, as both corrections above may have changed ActionTargetHandle.
        var target = battle.GetCharacter(ActionTargetHandle);
        // Draws random numbers, so moving it would change the draws that follow in the turn.
        bool isCountered = CounterCheck(target, button, draws: true);
        battle.OnSkillCategoryBeforeCallback(button, CommandResultType.Acted | (isCountered ? CommandResultType.Counter : 0));
        // The target can't be null here as long as CounterCheck answers true only for a target
        // that exists.
        var counterSkill = isCountered ? ReceiveCounter(target!, skill) : null;
        // A countered skill isn't executed at all: no category, no drain, no reserved buffs. Its
        // cost stays paid.
        if (!isCountered)
        {
            for (int category = 0; category < 2; category++)
            {
                // Stands above the null check, so it runs twice even for a skill with a single
                // category.
                battle.characterManager.UpdateCharacterAffect(updateBuff: false, targetConditionList: beforeSkillUpdateConditionList);
                if (skill.GetCategoryData(category) is not { } data)
                    continue;
                var phase = category == 0 ? DTBattleOnTurnMainPhaseType.Main : DTBattleOnTurnMainPhaseType.Sub;
                Execute(user, skill, category, data, target, phase);
                // Sets modeState but doesn't end the loop: the second category is executed even if
                // the first has decided the battle.
                Tell(phase);
            }
            Drain();
            GiveReservedBuffs();
        }
        // A decided battle has no revival here and no buffs for damage dealt or taken. Deaths are
        // still settled, by EndTurn.
        if (IsDecided)
            return counterSkill;
        // Has to come before SettleDeaths, while the fallen are at 0 HP but not yet judged. It
        // covers targets of DAMAGE categories; in a countered turn hasDamaged is false and nobody
        // is revived here.
        if (hasDamaged)
            foreach (var fallen in targetList)
                if (fallen.Status.Hp < 1 && fallen.Affects.HasBaseAffect(BASE_DT_RATE_RVVL))
                    RunRevival(fallen);
        SettleDeaths();
        RewardDamageDealt();
        foreach (var type in damagedBuffs)
        {
            UpDateDamagedBuff(type, this);
            foreach (var hit in targetList)
                UpDateDamagedBuff(type, hit);
        }
        return counterSkill;
    }

    /// <summary>
    /// The roles are reversed: target uses counterSkill and this character takes it. His own attack
    /// is recorded once as CounterRevenge in skillResultInfo, while the counter's hits go to
    /// skillCounterResultInfo. Without a valid counter skill it returns null and records nothing.
    /// </summary>
    SkillParameter? ReceiveCounter(Character target, SkillParameter skill)
    {
        if (target.Affects.Counter is not { } counter
            || target.Status.Skills.GetCounterParameter(counter.Skill) is not { Valid: true } counterSkill)
            return null;
        skillResultInfo.Add(new()
        {
            damageAttribute = DTDamageAttribute.CounterRevenge,
            sourceHandle = Handle,
            targetHandle = target.Handle,
            skillParam = skill,
        });
        // The rank counts in ten-thousandths of the incoming skill's: Rank 15000 against
        // DamageRank 200 gives 15000 * 200 / 10000 = 300. The long keeps the product from
        // overflowing before the division.
        if (counter.Rank >= 1)
            counterSkill.DamageRankEx = (int)((long)counter.Rank * skill.DamageRank / 10000);
        for (int category = 0; category < 2; category++)
        {
            if (counterSkill.GetCategoryData(category) is not { ProcessType: not DTSkillProcessType.NONE })
                continue;
            var result = ExecuteSkill(target, counterSkill, category);
            result.damageAttribute |= DTDamageAttribute.Counter;
            skillCounterResultInfo.Add(result);
            AddBattleLog(result);
            // Marked as Counter_After although the state is asked with Main or Sub below.
            if (Status.Hp == 0)
                DeadTiming = DTBattleOnTurnMainPhaseType.Counter_After;
            Tell(category == 0 ? DTBattleOnTurnMainPhaseType.Main : DTBattleOnTurnMainPhaseType.Sub);
        }
        target.Affects.ReduceBaseAffectUsableCount(BASE_DT_COUNTER_SKL);
        // Holds for this counter alone, so it is taken back after both categories.
        counterSkill.DamageRankEx = 0;
        return counterSkill;
    }

    /// <summary>One half of his skill, on all whom it is meant for.</summary>
    void Execute(Character user, SkillParameter skill, int category, dtSkillCategory data, Character? target,
        DTBattleOnTurnMainPhaseType phase)
    {
        // While skipped, DEAD and DEAD_CHANGE take no HP. Their results are still recorded, with
        // the invalid mark that UniqueIn checks first.
        bool isSkipped = battle.timeSkipManager.IsTimeSkipEnemyTeam(Handle);
        var invalid = isSkipped ? DTDamageAttribute.GorvemnileInvalidAtk : 0;
        var result = new SkillResultInfo { category = category };
        switch (data.ProcessType)
        {
            case DTSkillProcessType.WORLD:
                // The start can fail. The result is recorded either way, and the mark tells the
                // two apart.
                bool hasStopped = battle.timeStopManager.StartTimeStop(user.Handle, data.turn);
                var failed = hasStopped ? 0 : DTDamageAttribute.GorvemnileInvalidAtk;
                skillResultInfo.Add(result with { damageAttribute = DTDamageAttribute.World | failed });
                break;
            case DTSkillProcessType.GORVEMNILE:
                if (battle.timeSkipManager.StartTimeSkip(user.Handle, data.turn))
                    skillResultInfo.Add(result with { damageAttribute = DTDamageAttribute.Gorvemnile });
                else
                    skillResultInfo.Add(new() { damageAttribute = DTDamageAttribute.GorvemnileMiss });
                break;
            case DTSkillProcessType.CALVORN:
                foreach (var marked in GetTargetList(data.TargetType, target, isUnitChanged))
                {
                    // Set on the marked character, not on the user; it waits there for that
                    // character's Resume.
                    marked.usedCalvorn = true;
                    result.damageAttribute = DTDamageAttribute.Calmivor;
                    result.sourceHandle = Handle;
                    result.targetHandle = marked.Handle;
                    skillResultInfo.Add(result);
                }
                break;
            case DTSkillProcessType.CHANGE:
                skillResultInfo.Add(result with { damageAttribute = DTDamageAttribute.UnitChange | invalid });
                // Changes whom GetTargetList picks in a following category, and makes
                // GiveReservedBuffs look for the one who comes in.
                isUnitChanged = true;
                break;
            case DTSkillProcessType.DEAD_CHANGE:
                // He pays with the HP he has left: at 3200 HP the damage is 3200, with no skill
                // calculation in between.
                result = HpChange(DTDamageAttribute.UnitChange, Handle, Status.Hp) with
                {
                    category = category,
                    targetHandle = Handle,
                    skillType = skill.SkillType,
                };
                if (!isSkipped)
                    Status.ApplySkillResult(result);
                DeadTiming = phase;
                skillResultInfo.Add(result with { damageAttribute = DTDamageAttribute.UnitChange | invalid });
                isUnitChanged = true;
                break;
            case DTSkillProcessType.DEAD when isSkipped:
                skillResultInfo.Add(new() { damageAttribute = invalid });
                break;
            case DTSkillProcessType.DEAD:
                foreach (var doomed in GetTargetList(data.TargetType, target, isUnitChanged))
                {
                    // The damage is the target's remaining HP, taken before it is applied, so the
                    // recorded result shows what was lost.
                    var end = result with { sourceHandle = Handle, targetHandle = doomed.Handle, hpDamageTotal = doomed.Status.Hp };
                    skillResultInfo.Add(end);
                    doomed.Status.ApplySkillResult(end, forceExecute: true);
                    doomed.DeadTiming = phase;
                    // SettleDeaths goes by this list. targetList is left alone, so being felled
                    // here doesn't by itself lead to a revival or to damagedBuffs.
                    if (!attackTargetList.Contains(doomed))
                        attackTargetList.Add(doomed);
                }
                break;
            default:
                if (data.TargetType != DTSkillTargetType.NONE)
                    Hit(user, skill, category, data, target, phase);
                break;
        }
    }

    /// <summary>If nobody is there to receive it, the rest of the turn goes on.</summary>
    void Hit(Character user, SkillParameter skill, int category, dtSkillCategory data, Character? target, DTBattleOnTurnMainPhaseType phase)
    {
        // Only a recovery may also reach the fallen.
        bool includingCadaver = data.ProcessType == DTSkillProcessType.RECOVERY;
        foreach (var hit in GetTargetList(data.TargetType, target, isUnitChanged, includingCadaver))
        {
            if (!attackTargetList.Contains(hit))
                attackTargetList.Add(hit);
            // Called on the one who is hit, with the user as argument, so inside it Status is the
            // receiver's.
            var result = hit.ExecuteSkill(user, skill, category);
            if (result.buffReserve is { } reserve)
                reservations.Add(reserve);
            skillResultInfo.Add(result);
            // A later hit that still finds him at 0 HP overwrites the phase.
            if (hit.Status.Hp == 0)
                hit.DeadTiming = phase;
            AddBattleLog(result);
            // Healing has a negative total and counts as 0: results of 700, -200 and 300 add up to
            // 1000.
            drained += Math.Max(result.hpDamageTotal, 0);
            // What follows concerns damage proper: targetList is what revival and damagedBuffs go
            // by.
            if (data.ProcessType != DTSkillProcessType.DAMAGE)
                continue;
            hasDamaged = true;
            if (!targetList.Contains(hit))
                targetList.Add(hit);
        }
    }

    /// <summary>One half of another's skill on this character.</summary>
    SkillResultInfo ExecuteSkill(Character user, SkillParameter skill, int category)
    {
        var result = Status.CalcSkillResult(user, skill, category, myself: user == this) with
        {
            sourceHandle = user.Handle,
            targetHandle = Handle,
            skillType = skill.SkillType,
            category = category,
        };
        bool isDamage = result.hpDamageTotal >= 1;
        // Without AffectTarget the result is returned and recorded, but no HP change and no damage
        // log come of it.
        if ((result.damageStatus & DTDamageStatus.AffectTarget) != 0)
        {
            Status.ApplySkillResult(result);
            // Credited to the user, who is the assist when his skill is used.
            if (isDamage)
                user.Status.AddAtackDamgeLog(result.hpDamageTotal);
        }
        // Goes by the calculated damage, whether or not it was applied above.
        if (isDamage && !result.Has(DTDamageAttribute.Recover))
            battle.reversalManager.AddGaugeDamage(Handle);
        return result;
    }

    void AddBattleLog(in SkillResultInfo result)
    {
        var log = battle.battleLogManager;
        if (result.skillType == SkillType.SKILL_TYPE_SPECIAL)
            log.AddLog(BattleLogType.UseSPSkill, result.sourceHandle, result.targetHandle);
        else if (result.skillType == SkillType.SKILL_TYPE_NORMAL)
            log.AddLog(BattleLogType.UseSkill, result.sourceHandle, result.targetHandle);
        // The receiver stands first and the giver second, the other way round from the skill
        // entries.
        if (result.Has(DTDamageAttribute.Buff))
            log.AddLog(BattleLogType.Buff, result.targetHandle, result.sourceHandle);
    }

    void Drain()
    {
        // The list pattern also turns away null and an empty list, so a character without the
        // affect leaves here.
        if (drained == 0 || Affects.GetBaseAffectParameter(BASE_DT_DRAIN_RATECON) is not [var rate, ..])
            return;
        // The rate is in thousandths, and a negative amount means healing: rate 250 with 4000
        // drained gives -1000. Fractions are cut off.
        long heal = -(long)(rate * 0.001f * drained);
        Status.DirectHpRecover(Handle, heal);
        skillResultInfo.Add(HpChange(DTDamageAttribute.Recover, Handle, heal) with { targetHandle = Handle, category = 1 });
    }

    /// <summary>A change of HP that no chain has worked on.</summary>
    static SkillResultInfo HpChange(DTDamageAttribute what, ObjectHandle source, long amount) =>
        new() { damageAttribute = what, sourceHandle = source, hpDamageTotal = amount, hpDamageTotalWithoutChain = amount };

    /// <summary>Those he hit had prepared something for him, or for whom he leaves his place to.</summary>
    void GiveReservedBuffs()
    {
        var receiver = this;
        if (isUnitChanged)
            receiver = battle.GetCharacter(battle.Blackboard.GetTeamInfo(Handle)?.changeTargetCharaHandle ?? default);
        // If there is no receiver or he has no HP left, the buffs lapse, and the next Reset drops
        // them.
        foreach (var (source, buff, turns) in reservations)
            if (receiver is { Status.Hp: >= 1 })
                receiver.Affects.SetBuff(buff, new(source, turns, DTBuffSourceType.Affect, fromAssistStatue: true,
                    attackerStatueType: receiver.Status.StatueType, receiverStatueType: Status.StatueType));
    }

    /// <summary>
    /// This character goes along as the actor, so the revival is recorded in his results and not in
    /// those of the fallen.
    /// </summary>
    void RunRevival(Character fallen) =>
        fallen.Status.ExecuteHpBuff(BASE_DT_RATE_RVVL, this, static (actor, fallen, heal, _, _) => actor.Revive(fallen, heal));

    void Revive(Character fallen, long heal)
    {
        var result = HpChange(DTDamageAttribute.Resurrection, fallen.Handle, heal);
        skillResultInfo.Add(result);
        fallen.Status.ApplySkillResult(result);
        // The heal may not have been enough; then the fall is dated after the skill.
        if (fallen.Status.Hp == 0)
            fallen.DeadTiming = DTBattleOnTurnMainPhaseType.Counter_After;
        // A retire scene chosen for the fatal blow must not outlast the revival.
        fallen.Status.IsSpecialRetire = false;
    }

    /// <summary>Also of those who fell without being hit: by a defeat at once, or by a healing that burns.</summary>
    void SettleDeaths()
    {
        // A turn comes through here several times, and this character can be in the list himself,
        // so DeterminationOfDeath has to bear repeated calls.
        foreach (var target in attackTargetList)
            target.Status.DeterminationOfDeath();
        Status.DeterminationOfDeath();
    }

    /// <summary>
    /// The affect holds the threshold, the buff and its turns, in that order.
    /// </summary>
    void RewardDamageDealt()
    {
        if (IsDead || Affects.GetBaseAffectParameter(BASE_DT_ADDDMG_BUF) is not [var damage, var buff, var turns, ..])
            return;
        // The damage has to exceed the threshold; an equal amount isn't enough. The log is then
        // cleared, so the next reward needs the full amount again.
        if (Status.attackDamageLog > AffectFixAndRateConfigInfo.Part(Status.MaxHp, damage) && Status.Hp >= 1)
        {
            Status.ClearAttackDamageLog();
            Affects.SetBuff(buff, new(Handle, turns, DTBuffSourceType.Affect, selfBuff: true));
        }
        // A use is spent even if the threshold wasn't reached.
        Affects.ReduceBaseAffectUsableCount(BASE_DT_ADDDMG_BUF);
    }

    /// <summary>Who has taken enough damage gives a buff: to himself, to his own side, or to the other one.</summary>
    void UpDateDamagedBuff(BaseAffectType affectType, Character receiver)
    {
        if (receiver.IsDead || !receiver.Affects.HasBaseAffect(affectType))
            return;
        // Gather and PutAway belong together, so the loop skips with continue; a return inside it
        // would miss PutAway.
        var affects = receiver.Affects.Gather(affectType);
        foreach (var affect in affects)
        {
            long enough = AffectFixAndRateConfigInfo.Part(receiver.Status.MaxHp, affect.GetGeneralValue(0));
            // The log is the receiver's, but Status is that of the character whose turn it is:
            // with less than 1 HP he causes no gift.
            if (affect.reciveDamageLog <= enough || Status.Hp < 1)
                continue;
            receiver.Status.ClearReciveDamageLog();
            affect.reciveDamageLog = 0;
            int buff = affect.GetGeneralValue(1);
            var gift = new BuffGift(receiver.Handle, affect.GetGeneralValue(2), DTBuffSourceType.Affect);
            if (affectType == BASE_DT_DMGED_BUF)
            {
                receiver.Affects.SetBuff(buff, gift with { selfBuff = true });
                continue;
            }
            var team = affectType == BASE_DT_DMGED_BUF_TEAM_ALL
                ? battle.Blackboard.GetMyTeamList(receiver.Handle)
                : battle.Blackboard.GetOpposeTeamList(receiver.Handle);
            // A missing team makes the comparison false, so the loop doesn't start.
            for (int i = 0; i < team?.Count; i++)
            {
                var member = team[i];
                if (!member.IsFront)
                    continue;
                member.Affects.SetBuff(buff, gift);
                // Puts the member among those for whom EndTurn builds play data. The list may grow
                // here because Act is going through targetList, not this one.
                if (!attackTargetList.Contains(member))
                    attackTargetList.Add(member);
            }
        }
        receiver.Affects.PutAway(affects);
        receiver.Affects.ReduceBaseAffectUsableCount(affectType);
    }

    void RunHpBuffs()
    {
        foreach (var type in afterDamageBuffList)
            if (Affects.HasBaseAffect(type))
                Status.ExecuteHpBuff(type, this, static (actor, _, amount, buff, source) => actor.RunHpBuff(amount, buff, source));
        // Comes before the gifts, because UpDateDamagedBuff turns away a receiver who is dead.
        SettleDeaths();
        foreach (var type in damagedBuffs)
            UpDateDamagedBuff(type, this);
    }

    /// <summary>
    /// A positive amount is damage and goes through the barrier first; a negative one is healing
    /// and doesn't. The list gets the absolute value, so -150 is shown as 150 with Recover.
    /// </summary>
    void RunHpBuff(long amount, HashString buffId, ObjectHandle source)
    {
        if (amount > 0)
            amount = Affects.CalcDamageWithBarrierAffect(amount);
        slipDamageResultInfo.Add(new(amount < 0 ? DTDamageAttribute.Recover : 0, Handle, Math.Abs(amount), buffId));
        var change = HpChange(0, source, amount) with { skillType = SkillType.SKILL_TYPE_COMBO };
        // Looks for a unit change among this turn's results, since the HP change is applied
        // differently to one who is leaving.
        bool isLeaving = skillResultInfo.Exists(static result => result.Has(DTDamageAttribute.UnitChange));
        Status.ApplySkillResult(change, isUnitChanging: isLeaving);
        if (Status.Hp == 0)
            DeadTiming = DTBattleOnTurnMainPhaseType.End;
    }

    /// <summary>Asks what the battle has come to. The finishing stage waits until its hit was shown.</summary>
    void Tell(DTBattleOnTurnMainPhaseType phase)
    {
        // Replaces the earlier state instead of adding to it.
        modeState = battle.UpdateBattleState(phase, enableCheckResult: true);
        // Both reservations only gather here: a later phase without the flag doesn't take them
        // back.
        battle.reversalManager.OverKillReservation |= (modeState & DTBattleModeState.LaunchOverKill) != 0;
        battle.reversalManager.OverKillFinishReservation |= (modeState & DTBattleModeState.FinishOverKill) != 0;
    }
}
