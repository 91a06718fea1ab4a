/*
 * Works out what one category of a skill does to this character, who is the receiver, while the
 * user is passed in. CalcSkillResult rolls hit and critical once, stores them, and then branches
 * on the category's process type. Damage and healing only fill in a result, whose HP change waits
 * for ApplySkillResult, where an amount above 0 hurts and one below 0 heals; buffs, affects and
 * erasures change this character at once. Damage gathers rates and fixed amounts from the effects
 * of both sides, holds them within the tuning's limits and leaves the final formula to
 * DamageRules.
 */
using static Qov.BaseAffectType;
using static Qov.dtbattle.DTDamageCalcConfigType;

namespace Qov.dtbattle;

/// <summary>What others do to this character, computed by the one who receives it.</summary>
public sealed partial class CharacterStatus
{
    /// <summary>Both halves of a skill hit together, and are critical together.</summary>
    (bool isHit, bool isCritical)? calcCache;

    static readonly StatueAttributeType[] statueAttributes = Enum.GetValues<StatueAttributeType>();

    /// <summary>
    /// The stored roll belongs to the receiver, so each target of a skill rolls for himself. While
    /// it is there, CalcSkillResult ignores the hit and critical rates of whatever skill it is
    /// given.
    /// </summary>
    public void ClearCache() => calcCache = null;

    /// <param name="myself">The user is his own target.</param>
    public SkillResultInfo CalcSkillResult(Character user, SkillParameter skill, int category, bool myself)
    {
        var result = new SkillResultInfo { skillParam = skill };
        // Returns before anything is rolled, so a missing category does not fix the outcome for
        // the ones that follow.
        if (skill.GetCategoryData(category) is not { } data)
            return result;
        if (Battle.timeSkipManager.IsTimeSkipEnemyTeam(user.Handle))
        {
            result.damageAttribute = DTDamageAttribute.GorvemnileInvalidAtk;
            return result;
        }
        if (calcCache is not { } fate)
        {
            bool hits = CalcSkillHit(user.Status, skill);
            // The draw lies between 0 and 99 and has to be below this rate: 0 or less is never
            // critical, 100 or more is critical on every hit. A miss is never critical, and then
            // no second number is drawn.
            int criticalRate = user.Status.CriticalRate + skill.CriticalRate - Parameter.CriticalResist;
            calcCache = fate = (hits, hits && Battle.GetRandomInteger(0, 99) < criticalRate);
        }
        switch (data.ProcessType)
        {
            case DTSkillProcessType.DAMAGE:
                if (fate.isHit && Affects.HasBaseAffect(BASE_DT_COUNTER_BUF))
                    result.buffReserve = DrawCounterBuff();
                CalcSkillHpDamage(fate.isHit, fate.isCritical, user, skill, data.hpConfigAttr, ref result);
                result.damageStatus |= DTDamageStatus.AffectTarget;
                break;
            // A dead target is still marked as affected, but the amount stays 0.
            case DTSkillProcessType.HEAL:
                result.damageStatus = DTDamageStatus.AffectTarget;
                if (!IsDead)
                    CalcSkillHpHeal(fate.isHit, user.Status, skill, data.hpConfigAttr, ref result);
                break;
            case DTSkillProcessType.BUFF:
                result.damageAttribute = DTDamageAttribute.Buff;
                // Asks for HP instead of IsDead, so somebody at 0 HP whose death is not settled
                // yet gets no buffs either.
                if (Hp < 1)
                    break;
                var gift = new BuffGift(user.Handle, data.turn, DTBuffSourceType.Category, skill.HitRate, myself, user.IsAssist,
                    user.Status.StatueType, StatueType, fate.isHit);
                // Empty ids are passed over. One buff that SetBuff turns down is enough for
                // RegistBuff, and the remaining ones are still tried.
                foreach (string buffId in data.paramList)
                    if (buffId.Length > 0 && !Affects.SetBuff(HashString.Hash(buffId), gift))
                        result.damageAttribute |= DTDamageAttribute.RegistBuff;
                break;
            case DTSkillProcessType.AFFECT:
                result.damageStatus = DTDamageStatus.Affect;
                if (IsDead)
                    break;
                Affects.AddSkillAffect(data.GetParam(0), data.EffectValues, -1, durationTurns: 1);
                // Read after the affect has been added, so that one just given by this skill
                // already counts. HP is set directly to that part of MaxHp and not through the
                // result, so ApplySkillResult neither logs it nor remembers it as a blow.
                if (Affects.GetBaseAffectParameter(BASE_DT_HPRATE) is [> 0 and var share, ..])
                    Hp = AffectFixAndRateConfigInfo.Part(MaxHp, share);
                break;
            case DTSkillProcessType.ERACE:
                result.damageAttribute = DTDamageAttribute.EraceBuff;
                Affects.EraceBuff(EnumUtil.Parse<DTBuffEraceType>(data.GetParam(0)), data.GetNumber(1));
                break;
            // Does nothing for somebody who is not dead. Clearing confirmedDead ends IsDead at
            // once, before the HP arrives through ApplySkillResult. The number is a percentage, so
            // 10 gives a tenth of MaxHp, negative because it heals.
            case DTSkillProcessType.RECOVERY when IsDead:
                confirmedDead = false;
                result.hpDamageTotal = -(long)(data.GetNumber(0, 10) * MaxHp * 0.01f);
                result.damageAttribute = DTDamageAttribute.Resurrection;
                result.damageStatus = DTDamageStatus.AffectTarget;
                break;
        }
        return result;
    }

    /// <summary>
    /// A skill that certainly hits draws no random number.
    /// </summary>
    public bool CalcSkillHit(CharacterStatus user, SkillParameter skill) =>
        skill.CertainlyHit || DamageRules.IsHit(user.HitRate + skill.HitRate - Evasion, Battle.GetRandomInteger(0, 99), Battle.DamageParam);

    /// <summary>
    /// Only the first counter effect is tried. Its chance is in thousandths: 250 succeeds in about
    /// a quarter of the draws, 0 never. The usable count goes down even when the draw fails.
    /// </summary>
    BuffReserve? DrawCounterBuff()
    {
        BuffReserve? reserve = null;
        if (Affects.GetBaseAffectParameterList(BASE_DT_COUNTER_BUF) is [var (_, source, chance, buff, turns), ..]
            && chance > Battle.GetRandomInteger(0, 1000))
            reserve = new(source, buff, turns);
        Affects.ReduceBaseAffectUsableCount(BASE_DT_COUNTER_BUF);
        return reserve;
    }

    void CalcSkillHpDamage(bool isHit, bool isCritical, Character user, SkillParameter skill, DTSkillHpConfigAttrType attribute,
        ref SkillResultInfo result)
    {
        // Without tuning or a rank table the result keeps an amount of 0 and gets neither a miss
        // nor a critical flag.
        if (Battle.DamageParam is not { } tuning || DtBattleDamageRankTable.GetDamageRankRate() is not { } ranks)
            return;
        var (atk, deal, take) = (user.Status, user.Status.Affects, Affects);
        StatueType atkType = atk.StatueType, type = StatueType;
        var affinity = DtStatueAffinityTable.GetParameter(atkType, type);
        float typeAffinity = CalcStatueTypeAffinity(atk, out int affinityPercent);

        // Both sides' effects: on any damage, by the other's type, by the kind of damage, by attributes, by the class of the skill,
        // by what else is on the target.
        var dealt = deal.DamageCalcConfig[DealDamage];
        var taken = take.DamageCalcConfig[ReceiveDamage];
        var dealtType = deal.StatueTypeDamageCalcConfig[(int)type, DamageSide.DealDamage];
        var takenType = take.StatueTypeDamageCalcConfig[(int)atkType, DamageSide.ReceiveDamage];
        var dealtKind = deal.HpConfigAttrDamageCalcConfig[(int)attribute, DamageSide.DealDamage];
        var takenKind = take.HpConfigAttrDamageCalcConfig[(int)attribute, DamageSide.ReceiveDamage];
        var attributes = CalcStatueAttributeDamageConfig(atk);
        var dealtClass = deal.SkillClassDamageCalcConfig[skill.SkillClass, DamageSide.DealDamage];
        var takenClass = take.SkillClassDamageCalcConfig[skill.SkillClass, DamageSide.ReceiveDamage];
        // The rates of both sides are added to 1, so an effect that protects the receiver has to
        // carry a negative permillage, while his resistance is subtracted. With 200 dealt, -100
        // taken and a resistance of 30 this gives 1 + 0.2 - 0.1 - 0.3 = 0.8.
        float rateSum = 1 + Rate(dealt.permillage) + Rate(taken.permillage)
            + Rate(dealtType.permillage) + Rate(takenType.permillage)
            - GetHpConfigAttrTypeRate(attribute) + Rate(dealtKind.permillage) + Rate(takenKind.permillage)
            + Rate(attributes.permillage)
            + Rate(dealtClass.permillage) + Rate(takenClass.permillage)
            + Rate(atk.GetAffectIdDamage(take));
        // Unlike the rates, the receiver's fixed values are subtracted here, so a positive one
        // protects him.
        int addDamage = dealt.fixedValue - taken.fixedValue
            + dealtType.fixedValue - takenType.fixedValue
            + dealtKind.fixedValue - takenKind.fixedValue
            + attributes.fixedValue;

        int jitter = Battle.GetRandomInteger(tuning.damageGitterMin, tuning.damageGitterMax);
        float chain = 1;
        bool isOverride = false;
        // Only attacks by the player's team take the chain rate; others count with 1. The
        // blackboard is told in both cases, so it holds the rate of the latest attack.
        if (Battle.teamManager.GetTeamType(user.Handle) == TeamType.Player)
            chain = Battle.chainManager.GetChainRate(out isOverride);
        Battle.Blackboard.UpdateChainRate(chain, isOverride);

        float multi = 1;
        // Applies only when the attacker's type wins against the receiver's. Effects worth 200
        // permillage give 1.2, which is then held within the tuning's limits.
        if (affinity is { statueTypeAffinity: StatueTypeAffinity.Win })
        {
            multi = 1 + Rate(deal.DamageCalcConfig[MultiDealDamage].permillage);
            multi = DamageRules.Clamp(multi, tuning.multiDealDamageMin, tuning.multiDealDamageMax);
        }
        int defense = attribute == DTSkillHpConfigAttrType.NODEF ? 0 : Defense;
        // The critical rate is limited inside CalcCriticalDamageRate and multiplied by the
        // tuning's own rate afterwards, so the product can lie above that upper limit.
        float damage = DamageRules.Damage(new(ranks[ApplyDamageRankAffect(skill, atk, ranks.Count)], atk.Offense, defense, jitter)
        {
            isHit = isHit,
            criticalRate = isCritical ? CalcCriticalDamageRate(atk, tuning) * tuning.criticalDamageRate : 1,
            typeAffinity = typeAffinity,
            characteristic = atk.CharacteristicRate(this),
            rateSum = DamageRules.Clamp(rateSum, tuning.limitRateMin, tuning.limitRateMax),
            addDamage = Math.Min(Math.Max(addDamage, tuning.addDamageMin), tuning.addDamageMax),
            multi = multi,
            raid = deal.GetBaseAffectParameter(BASE_DT_RAID_FNLDMG_RATECON) is [var raid, ..] ? Rate(raid) : 1,
            isMetal = take.HasBaseAffect(BASE_METAL_ENEMY),
        }, tuning);

        // The chain is multiplied in before rounding: 100.4 with a chain of 1.5 gives 150.6 and so
        // 151, not 150.
        long total = (long)MathF.Round(chain * damage);
        // A zeroing effect on either side is enough. The second pair counts only on a miss;
        // without it a missed attack keeps whatever DamageRules leaves of it.
        if (take.HasBaseAffect(BASE_DT_VCT_DMG_ZERO) || deal.HasBaseAffect(BASE_DT_DMG_ZERO)
            || (!isHit && (take.HasBaseAffect(BASE_DT_MISS_VCT_DMG_ZERO) || deal.HasBaseAffect(BASE_DT_MISS_DMG_ZERO))))
            total = 0;
        // The barrier works on the full amount and the cap comes last, so a barrier has to deal
        // with more than the cap would let through.
        result.hpDamageTotal = Math.Min(take.CalcDamageWithBarrierAffect(total), tuning.damageCap);
        result.hpDamageTotalWithoutChain = Math.Min((long)MathF.Round(damage), tuning.damageCap);
        result.damageAttribute |= (isHit ? 0 : DTDamageAttribute.Miss) | (isCritical ? DTDamageAttribute.Critical : 0);
        // Compares the table's percentage, untouched by effects, with 100. With a threshold of 10,
        // a table value of 110 sets no flag and 111 does.
        if (affinity is not null && Math.Abs(100 - affinityPercent) > tuning.statueAffinityThreshold)
            result.damageAttribute |= affinity.statueTypeAffinity switch
            {
                StatueTypeAffinity.Win => DTDamageAttribute.AffinityWin,
                StatueTypeAffinity.Lose => DTDamageAttribute.AffinityLose,
                _ => 0,
            };
    }

    void CalcSkillHpHeal(bool isHit, CharacterStatus healer, SkillParameter skill, DTSkillHpConfigAttrType attribute,
        ref SkillResultInfo result)
    {
        if (Battle.DamageParam is not { } tuning || DtBattleDamageRankTable.GetDamageRankRate() is not { } ranks)
            return;
        // The rate and the added amount come from the receiver's effects. The healer brings his
        // offense, the skill and the effects that raise its rank.
        var recover = Affects.CharacterStatusConfig[DTCharacterStatusConfigType.HpRecover];
        float rate = DamageRules.Clamp(1 + Rate(recover.permillage), tuning.limitedHealRateMin, tuning.limitedHealRateMax);
        int add = Math.Min(Math.Max(recover.fixedValue, tuning.limitedHealAddMin), tuning.limitedHealAddMax);
        int jitter = Battle.GetRandomInteger(tuning.healFluctuationsMin, tuning.healFluctuationsMax);
        float chain = Battle.chainManager.GetChainRate(out bool isOverride);
        Battle.Blackboard.UpdateChainRate(chain, isOverride);
        float heal = DamageRules.Heal(ranks[ApplyDamageRankAffect(skill, healer, ranks.Count)], healer.Offense, rate, add, jitter,
            tuning) * Freshness;
        // A miss heals nothing, but the amount without chain below is filled in all the same. The
        // cast cuts off the fraction where the other amount is rounded.
        long change = isHit ? (long)(chain * heal) : 0;
        // What heals others burns those who shun the light.
        const int shunning = 1 << (int)StatueAttributeType.Vampire | 1 << (int)StatueAttributeType.Glomvar;
        // Turning the sign makes ApplySkillResult treat the healing as damage, which is also why
        // the Recover flag is left out in that case.
        bool hurts = attribute == DTSkillHpConfigAttrType.RUZEL && (Affects.StatueBaseParameter.statueAttributeFlag & shunning) != 0;
        result.hpDamageTotal = hurts ? -change : change;
        result.hpDamageTotalWithoutChain = (long)MathF.Round(heal);
        if (!hurts)
            result.damageAttribute |= DTDamageAttribute.Recover;
    }

    /// <summary>
    /// 250 becomes 0.25.
    /// </summary>
    static float Rate(int permillage) => permillage * 0.001f;

    float CalcCriticalDamageRate(CharacterStatus atk, DtBattleDamageParam.Param tuning)
    {
        // Starts from the attacker's own rate, which is 1, and adds both sides: 300 dealt and -100
        // taken give 1.2 before the limits.
        var dealt = atk.Affects.DamageCalcConfig[DealCritical];
        var taken = Affects.DamageCalcConfig[ReceiveCritical];
        float rate = atk.Parameter.CriticalDamageRate + Rate(dealt.permillage) + Rate(taken.permillage);
        return DamageRules.Clamp(rate, tuning.criticalDamageLowerLimit, tuning.criticalDamageUpperLimit);
    }

    /// <param name="affinityDamageRaito">The percentage of the table, before anything works on it.</param>
    public float CalcStatueTypeAffinity(CharacterStatus atk, out int affinityDamageRaito)
    {
        // Stays 0 when the table has no entry for the two types, while the factor returned is then
        // 1.
        affinityDamageRaito = 0;
        if (DtStatueAffinityTable.GetParameter(atk.StatueType, StatueType) is not { } affinity)
            return 1;
        int percent = affinityDamageRaito = affinity.GetDamagePercent(atk.ControllerType, Battle.BattleMode);
        if (affinity.statueTypeAffinity == StatueTypeAffinity.Win)
            percent += atk.Affects.DamageCalcConfig.CalcConfigValue(DealStatueTypeWin, percent);
        // Asks the table from the receiver's side, and works from the table's percentage, so the
        // attacker's bonus does not enlarge the reduction. With 150 from the table, 30 added above
        // and 15 taken off here, 165 remain and the factor is 1.65.
        if (GetStatueAffinity(atk.StatueType) == StatueTypeAffinity.Lose)
            percent -= Affects.DamageCalcConfig.CalcConfigValue(ReceiveStatueTypeLose, affinityDamageRaito);
        // Reductions can bring the factor down to 0 but not below, where damage would change its
        // sign.
        return Math.Max(percent, 0) * 0.01f;
    }

    /// <summary>
    /// Seen from this character: Lose means that his type is the weaker one against the other.
    /// </summary>
    public StatueTypeAffinity GetStatueAffinity(StatueType other) => DtStatueAffinityTable.GetAffinity(StatueType, other);

    /// <summary>What both sides' effects make of the other's attributes.</summary>
    AffectFixAndRateConfigInfo CalcStatueAttributeDamageConfig(CharacterStatus atk)
    {
        var sum = new AffectFixAndRateConfigInfo(0, 0);
        foreach (var attribute in statueAttributes)
        {
            // The conditions are crossed: the attacker's effects count for attributes that the
            // receiver has, the receiver's effects for those of the attacker. Somebody with
            // several attributes collects the effects for each of them.
            if (Has(this))
                Add(atk.Affects.StatueAttrDamageCalcConfig[(int)attribute, DamageSide.DealDamage]);
            if (Has(atk))
                Add(Affects.StatueAttrDamageCalcConfig[(int)attribute, DamageSide.ReceiveDamage]);

            bool Has(CharacterStatus status) => (status.Affects.StatueBaseParameter.statueAttributeFlag & (1 << (int)attribute)) > 0;
        }
        return sum;

        void Add(AffectFixAndRateConfigInfo info) => sum = new(sum.fixedValue + info.fixedValue, sum.permillage + info.permillage);
    }

    /// <summary>
    /// Resistances are percentages: 40 gives 0.4, which the caller subtracts from the sum of rates,
    /// so a negative resistance raises the damage. Kinds not listed here meet no resistance.
    /// </summary>
    float GetHpConfigAttrTypeRate(DTSkillHpConfigAttrType attribute) => attribute switch
    {
        DTSkillHpConfigAttrType.RUZEL => GetResistanceValue(DTBuffResistCategory.RUZEL) * 0.01f,
        DTSkillHpConfigAttrType.VMP => GetResistanceValue(DTBuffResistCategory.VAMPIRE) * 0.01f,
        DTSkillHpConfigAttrType.MIND => GetResistanceValue(DTBuffResistCategory.MIND) * 0.01f,
        DTSkillHpConfigAttrType.NODEF => GetResistanceValue(DTBuffResistCategory.NODEF) * 0.01f,
        _ => 0,
    };

    /// <summary>Effects raise the rank of one kind of skill up to a ceiling: kind, ceiling, by how much.</summary>
    static int ApplyDamageRankAffect(SkillParameter skill, CharacterStatus user, int count)
    {
        // The order of ceilings matters. From rank 3, a raise by 4 up to 5 and then one by 2 up to
        // 8 lead to 5 and then 7; the other way round, the rank would stop at 5. A rank already
        // above a ceiling is left alone by its raises.
        int rank = DamageRules.Rank(skill.DamageRank, count);
        // The lowest ceiling first
        for (int last = int.MinValue; NextCeiling(last) is { } ceiling; last = ceiling)
            foreach (var raise in user.Affects.GetBaseAffectList(BASE_DT_DR_CON))
                if (raise.GetGeneralValue(1) == ceiling && raise.GetGeneralValue(0) == (int)skill.SkillType && rank <= ceiling)
                    rank = Math.Min(ceiling, rank + raise.GetGeneralValue(2));
        // A ceiling may lie beyond the table, so the rank is brought back to a valid index.
        return Math.Clamp(rank, 0, count - 1);

        // Gives the lowest ceiling above the last one, or null, which ends the loop. Raises that
        // share a ceiling are all handled in the same round.
        int? NextCeiling(int above)
        {
            int? next = null;
            foreach (var raise in user.Affects.GetBaseAffectList(BASE_DT_DR_CON))
                if (raise.GetGeneralValue(1) is var ceiling && ceiling > above && ceiling < (next ?? int.MaxValue))
                    next = ceiling;
            return next;
        }
    }

    /// <summary>More damage against those who carry certain effects.</summary>
    int GetAffectIdDamage(CharacterAffectGroup target)
    {
        // Each effect names in its value 1 the affect it looks for on the target. The permillages
        // of those found add up: 100 and 50 give 150, which is 0.15 in the sum of rates.
        int sum = 0;
        foreach (var affect in Affects.GetBaseAffectList(BASE_DT_STATE_DMG_RATECON))
            if (affect.GetGeneralValue(1) is var id && target.HasAffect(id))
                sum += Affects.AffectIdDamageCalcConfig[id, DamageSide.DealDamage].permillage;
        return sum;
    }

    /// <summary>Some characteristics hit others harder.</summary>
    float CharacteristicRate(CharacterStatus target)
    {
        // The target's characteristic has to be the very one that the attacker's is strong
        // against; otherwise the factor is 1. A parameter of 25 gives 1.25.
        if (Parameter.Characteristic is not { } own || target.Parameter.Characteristic?.Id != own.StrongId)
            return 1;
        return own.GetParameter() * 0.01f + 1;
    }
}
