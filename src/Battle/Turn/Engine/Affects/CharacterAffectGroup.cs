/*
 * Keeps the effects on one character in lists by the hash of their id and answers the battle's
 * questions from them. Setup gives the owner, the base values and the assist bonus; AddAffect then
 * finds the table's row, updates the condition, files the effect and, if asked, has CalcAffect sum
 * up. Questions about values go through GetBaseAffectList, which passes over resting effects
 * unless told otherwise. Uses are paid in ReduceAffectUsableCount, which may remove a buff, so
 * code that pays while it loops works on copies.
 */
namespace Qov.dtbattle;

/// <summary>What conditions and boosts read of the statue itself.</summary>
public readonly record struct StatueBaseParam(int characterTypeId, int statueAttributeFlag, int hpMax, int offense, int defense);

/// <summary>An effect at work that a buff gave.</summary>
public readonly record struct AffectBuffParameter(HashString buffId, int[] affectParameters, ObjectHandle sourceHandle, CharacterAffect affect);

/// <summary>
/// Everything that works on a character: effects of abilities, minds and skills, and buffs with theirs. Whoever changes it
/// sums it up anew, and the formulas read the sums.
/// </summary>
public sealed partial class CharacterAffectGroup
{
    /// <summary>
    /// The key is the hash of the affect id. An amplifying effect stands in its list several times
    /// as the same object, so a walk meets it more than once.
    /// </summary>
    readonly ListDictionary<int, List<CharacterAffect>> affectList = new();
    /// <summary>
    /// Effects name their buff by buffUniqueId and hold no reference; whoever needs the buff looks
    /// it up here.
    /// </summary>
    readonly List<CharacterAffectBuff> buffs = [];

    /// <summary>None outside of battles, where whatever depends on one rests.</summary>
    public Character? Owner { get; private set; }

    public StatueBaseParam StatueBaseParameter { get; private set; }
    public IReadOnlyList<CharacterAffectBuff> GetBuffList() => buffs;

    /// <summary>The buffs as the turn has left them, for the presentation.</summary>
    public List<CharacterAffectBuff> GetPlayBuffList() => playBuffs;

    List<CharacterAffectBuff> playBuffs = [];

    public void Setup(Character? owner, BaseStatueInfo statueInfo, AssistStatueAddParamCalculator.AddParam bonus, CharacterManager.CorrectionParameter? streak)
    {
        Owner = owner;
        int flags = 0;
        // Each tribe sets one bit, its id modulo 32, so ids 1 and 33 share a bit.
        foreach (var tribe in statueInfo.tribeTypeList)
            flags |= 1 << ((int)tribe.tribeTypeId % 32);
        if (owner is { battle: { BattleMode: BattleMode.PVP } battle } && streak is not null && battle.teamManager.GetTeamType(owner.Handle) == TeamType.Player)
            winStreak = (streak.pvpWinningStreakAtkRate / 10, streak.pvpWinningStreakDefRate / 10);
        // Added, not set: a second Setup without clearing these sums would count the bonus twice.
        AssistStatueBonusConfig[DTCharacterStatusConfigType.HpPower].fixedValue += bonus.hp;
        AssistStatueBonusConfig[DTCharacterStatusConfigType.OffensePower].fixedValue += bonus.atk;
        AssistStatueBonusConfig[DTCharacterStatusConfigType.DefensePower].fixedValue += bonus.def;
        // These values hold the assist bonus already: 1000 hp and a bonus of 50 give 1050. Adding
        // AssistStatueBonusConfig on top would count it twice.
        StatueBaseParameter = new(statueInfo.charaTypeId, flags, (int)statueInfo.hp + bonus.hp, statueInfo.atk + bonus.atk, statueInfo.def + bonus.def);
    }

    /// <summary>
    /// Hands each valid effect to the overload by id. With calcAffect the sums are made once per
    /// effect, so for many abilities it is cheaper to pass false and sum up at the end.
    /// </summary>
    public void AddAffect(AbilityInfo? ability, AffectSourceType sourceType, bool calcAffect)
    {
        if (ability is not { IsValid: true })
            return;
        foreach (var effect in ability.AbilityParamList)
        {
            if (!effect.IsValid)
                continue;
            // Row may be null here, because the overload by id puts the table's row in before it
            // makes the effect.
            AddAffect(effect.affectId, new()
            {
                Row = null!,
                source = sourceType,
                level = Math.Clamp(ability.abilityLevel, GameConst.AffectLevelMin, GameConst.AffectLevelMax),
                usableCountMax = effect.giveLimit,
                sourceAbilityIdHash = HashString.Hash(ability.abilityId),
                generalValues = effect.GetValuePairs(),
            }, calcAffect);
        }
    }

    /// <summary>An effect that a skill or the game itself gives, without a buff.</summary>
    public CharacterAffect? AddSkillAffect(string affectId, int[] values, int usableCount, DTSkillHpConfigAttrType hpConfigType, int durationTurns, bool calcAffect = true) =>
        AddAffect(affectId, new()
        {
            Row = null!,
            source = AffectSourceType.Skill,
            usableCountMax = usableCount,
            hpConfigType = hpConfigType,
            affectDurationTurns = durationTurns,
            generalValues = values,
        }, calcAffect);

    /// <summary>None when the table doesn't know the effect.</summary>
    public CharacterAffect? AddAffect(string affectId, CharacterAffectParam param, bool calcAffect)
    {
        if (AffectTableManager.GetParameter(affectId) is not { } row)
            return null;
        var affect = new CharacterAffect(param with { Row = row });
        // The effect is not in the list yet, so a condition that looks through this group does not
        // find the effect itself.
        affect.UpdateAffectCondition(this, isBattleLoad: false);
        int id = HashString.Hash(affectId);
        if (affectList.TryGetValue(id, out var same))
        {
            same.Add(affect);
            // The new effect is itself the first when DeleteAffectBySource has emptied the list
            // but left the key. Otherwise the first one takes it in and needs its condition
            // updated again.
            if (affect.IsAmpliAffect && same[0] != affect)
            {
                same[0].AddAffectParam(affect);
                same[0].UpdateAffectCondition(this, isBattleLoad: false);
            }
        }
        else
            affectList.Add(id, same = [affect]);
        UpdateAmpliAffect(same);
        if (calcAffect)
            CalcAffect();
        // May be an object that the list no longer holds: once an amplifying first effect has
        // taken it in, the list is filled with that first one alone.
        return affect;
    }

    /// <summary>What works by a count stands in its list as often as was counted.</summary>
    void UpdateAmpliAffect()
    {
        foreach (var same in affectList.valueList)
            UpdateAmpliAffect(same);
    }

    static void UpdateAmpliAffect(List<CharacterAffect> same)
    {
        // The pattern gets hold of the first effect before Clear empties the list. With
        // AmpliAffectNum at 3, and the cap no lower, the list becomes three references to one
        // object, so sums count its values three times. With a count of 0 the list stays as it is.
        if (same is not [{ IsAmpliAffect: true, AmpliAffectNum: > 0 } first, ..])
            return;
        same.Clear();
        same.AddRange(Enumerable.Repeat(first, Math.Min(first.AmpliAffectNum, GameConst.AmpliAffectCountMax)));
    }

    /// <summary>Minds give together no more than the table allows: the first ones lose what is too much.</summary>
    public void Restriction()
    {
        foreach (var same in affectList.valueList)
        {
            // Distinct, since an amplifying mind would otherwise be added up and cut once for each
            // time it stands in the list.
            var minds = same.Where(static affect => affect.Param.source is AffectSourceType.Mind or AffectSourceType.MindPvP).Distinct().ToList();
            if (minds.Count == 0)
                continue;
            for (int i = 0; i < GameConst.AffectParamCount; i++)
            {
                int sum = minds.Sum(affect => affect.Param.GetGeneralValue(i)), limit = minds[0].Param.Row.GetAffectLimit(i, AffectTable.LimitType.Normal);
                // A limit of 0 means none, and a negative one bounds from below. The excess keeps
                // the sign: sum 110 at limit 50 gives 60, sum -110 at limit -50 gives -60.
                int excess = (limit > 0 && sum > limit) || (limit < 0 && sum < limit) ? sum - limit : 0;
                foreach (var affect in minds)
                {
                    int value = affect.Param.GetGeneralValue(i);
                    // A value smaller than the excess goes entirely, a larger one loses just the
                    // excess. Values 20 and 90 at limit 50 have an excess of 60: the first drops
                    // to 0, the second loses the other 40 and keeps 50.
                    int taken = (excess > 0 && value < excess) || (excess < 0 && value > excess) ? value : excess;
                    affect.SetRestrictionParameters(i, value - taken);
                    excess -= taken;
                }
            }
        }
    }

    // Questions. An effect counts when it is at work; ignorePrvs also takes those that rest.

    public IEnumerable<CharacterAffect> GetBaseAffectList(BaseAffectType type, bool ignorePrvs = false)
    {
        // Walks the live lists lazily, so nothing may add or remove effects until the loop has
        // ended.
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (affect.BaseAffect == type && !affect.IsDelete && (affect.IsPrvs || ignorePrvs))
                    yield return affect;
    }

    /// <summary>
    /// The same test as GetBaseAffectList makes without ignorePrvs. Some methods below ask it first
    /// because Max and Last throw on an empty sequence.
    /// </summary>
    public bool HasBaseAffect(BaseAffectType type)
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (affect.BaseAffect == type && !affect.IsDelete && affect.IsPrvs)
                    return true;
        return false;
    }

    /// <summary>
    /// Looks for the key alone; whether an effect rests or is marked deleted plays no part.
    /// </summary>
    public bool HasAffect(int affectIdHash) => affectList.ContainsKey(affectIdHash);

    /// <summary>The values of all of them added up; none without any.</summary>
    public int[]? GetBaseAffectParameter(BaseAffectType type)
    {
        int[]? sum = null;
        foreach (var affect in GetBaseAffectList(type))
        {
            sum ??= new int[GameConst.AffectParamCount];
            // Values 10 and 15 give 25; an amplifying effect of 10 that stands three times in its
            // list gives 30.
            for (int i = 0; i < sum.Length; i++)
                sum[i] += affect.GetGeneralValue(i);
        }
        return sum;
    }

    public List<AffectBuffParameter> GetBaseAffectParameterList(BaseAffectType type)
    {
        var found = new List<AffectBuffParameter>();
        // Passes over effects without a buff and those whose buff is no longer in the list.
        foreach (var affect in GetBaseAffectList(type))
            if (affect.IsFromBuff && buffs.Find(buff => buff.buffUniqueId == affect.Param.buffUniqueId) is { } buff)
                found.Add(new(buff.buffId, affect.Values(), buff.sourceHandle, affect));
        return found;
    }

    /// <summary>
    /// The first effect found decides, whatever later ones say; false when none is at work.
    /// </summary>
    public bool IsBaseAffectThisTurn(BaseAffectType type) => GetBaseAffectList(type).FirstOrDefault() is { AddThisTurn: true };

    public bool GetAffectChainRate(out double chainRate)
    {
        chainRate = 0;
        if (!HasBaseAffect(BaseAffectType.BASE_DT_CHAIN_FIXCON))
            return false;
        // The highest one counts, not the sum, and the value is in hundredths: 120 and 150 give
        // 1.5.
        chainRate = GetBaseAffectList(BaseAffectType.BASE_DT_CHAIN_FIXCON).Max(static affect => affect.GetGeneralValue(0)) / 100d;
        return true;
    }

    /// <summary>The type that an effect gives instead of the statue's own.</summary>
    public StatueType? GetAffectedStatueType() =>
        HasBaseAffect(BaseAffectType.BASE_DT_CHANGE_STYPE) ? (StatueType)GetBaseAffectList(BaseAffectType.BASE_DT_CHANGE_STYPE).Last().GetGeneralValue(0) : null;

    /// <summary>
    /// The third value is tried as a key of the counter table first. With a row, its paramList must
    /// contain the class; without one, the value is itself the class to match.
    /// </summary>
    public bool CheckCounterTargetSkillClass(int checkSkillClass) => GetBaseAffectParameter(BaseAffectType.BASE_DT_COUNTER_SKL) is { } values
        && (dtSkillDataTable.GetCounterData(values[2]) is { } counter ? counter.paramList.Contains(checkSkillClass) : checkSkillClass == values[2]);

    // Uses

    public void ReduceBaseAffectUsableCount(BaseAffectType type, bool reduceAllFounds = false, int reduceCount = 1)
    {
        // Copies, because a last use removes a buff while the loops run. The break leaves only the
        // inner loop, so without reduceAllFounds one effect pays for each affect id, not one in
        // all.
        foreach (var same in affectList.valueList.ToArray())
            foreach (var affect in same.ToArray())
                if (affect.BaseAffect == type && ReduceAffectUsableCount(affect, reduceCount) && !reduceAllFounds)
                    break;
    }

    /// <summary>A buff goes with the last use of its effect.</summary>
    public bool ReduceAffectUsableCount(CharacterAffect affect, int reduceCount)
    {
        // A resting effect pays nothing; the false lets ReduceBaseAffectUsableCount try the next
        // one.
        if (!affect.IsPrvs || !affect.ReduceUsableCount(reduceCount))
            return false;
        if (affect.UsableCount == 0 && affect.IsFromBuff && buffs.Find(buff => buff.buffUniqueId == affect.Param.buffUniqueId) is { } buff)
            Remove(buff);
        return true;
    }

    /// <summary>What barriers leave of a hit. Those that stop everything come first, then the larger ones.</summary>
    public long CalcDamageWithBarrierAffect(long damage)
    {
        if (!HasBaseAffect(BaseAffectType.BASE_DT_BARRIER))
            return damage;
        var barriers = GetBaseAffectList(BaseAffectType.BASE_DT_BARRIER).OrderBy(static barrier => barrier.GetGeneralValue(0) == 0 ? 0 : 1)
            .ThenByDescending(static barrier => barrier.GetGeneralValue(1)).ThenByDescending(static barrier => barrier.GetGeneralValue(0)).ThenByDescending(static barrier => barrier.DurationTurns);
        // A copy, since paying a use below can remove the barrier's buff in the middle of the
        // loop.
        foreach (var barrier in barriers.ToList())
        {
            int uses = 1;
            long left = barrier.UsableBarrierValue;
            if (barrier.GetGeneralValue(0) == 0)
                damage = 0;
            else if (barrier.GetGeneralValue(1) == (int)AffectBarrierType.Threshold)
                damage = left >= damage ? 0 : damage;
            else
            {
                // This kind wears down: a hit of 500 against 300 left lets 200 through, while the
                // log takes the full 500. UsableBarrierValue is read anew afterwards, and a
                // barrier with nothing left pays all its uses at once so that its buff goes too.
                if (left > 0)
                {
                    barrier.reciveBarrierLog += damage;
                    damage = Math.Max(damage - left, 0);
                }
                if (barrier.UsableBarrierValue <= 0)
                    uses = barrier.Param.usableCountMax;
            }
            ReduceAffectUsableCount(barrier, uses);
            // Barriers further down keep their uses once nothing is left of the hit.
            if (damage < 1)
                break;
        }
        return damage;
    }

    public void AddReciveDamageLog(BaseAffectType type, long damage)
    {
        foreach (var affect in GetBaseAffectList(type))
            affect.reciveDamageLog += damage;
    }

    /// <summary>Takes away what came from there; who calls it sums up afterwards.</summary>
    public void DeleteAffectBySource(AffectSourceType sourceType)
    {
        // A list may end up empty but keeps its key, which AddAffect allows for.
        foreach (var same in affectList.valueList)
            same.RemoveAll(affect => affect.Param.source == sourceType);
    }

    public void Recover()
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                affect.Recover();
    }
}
