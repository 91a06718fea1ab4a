/*
 * Adds up all effects on a character into sums by status, damage, statue type and attribute. Setup
 * brings in the abilities, Begin refreshes them on entry, and Step carries them through time: it
 * forgets what is gone, rechecks conditions, applies regeneration and slip damage and counts buffs
 * down. CalcAffect rebuilds the sums from affectList, so it has to follow each change to the
 * effects; where many are added, they pass calcAffect: false and one call closes the batch.
 */
using System.Runtime.InteropServices;
using static Qov.BaseAffectType;

namespace Qov;

/// <summary>The abilities and buffs of a character of the action battle, and what they add up to.</summary>
/// <param name="character">None in menus, where whatever depends on a battle rests.</param>
public sealed partial class AffectStatus(CharacterObject? character = null) : AffectGroup<AffectParam>
{
    /// <summary>
    /// Where an effect's first value goes, and whether it counts as a rate. Two types lead to
    /// SkillActionSpeed, so their rates add up in one sum.
    /// </summary>
    static readonly Dictionary<BaseAffectType, (CharacterStatusConfigType type, bool isRate)> statusSums = new()
    {
        [BASE_MOVE_RATECON] = (CharacterStatusConfigType.MoveSpeed, true),
        [BASE_SKILL_SPEED_RATECON] = (CharacterStatusConfigType.SkillActionSpeed, true),
        [BASE_DT_SPEED_RATECON] = (CharacterStatusConfigType.SkillActionSpeed, true), // assists give the same in both kinds of battle
        [BASE_KIVCHAGE_RATECON] = (CharacterStatusConfigType.KivCharge, true),
    };

    /// <summary>
    /// Same scheme for damage; critical probability and the upper limit go in as fixed amounts, the
    /// others as rates.
    /// </summary>
    static readonly Dictionary<BaseAffectType, (DamageCalcConfigType type, bool isRate)> damageSums = new()
    {
        [BASE_DMG_RATECON] = (DamageCalcConfigType.DealDamage, true),
        [BASE_VCT_DAM_RATECON] = (DamageCalcConfigType.ReceiveDamage, true),
        [BASE_CRTRATE_CON] = (DamageCalcConfigType.CriticalProbability, false),
        [BASE_CRT_DMG_RATECON] = (DamageCalcConfigType.DealCritical, true),
        [BASE_VCT_CRT_DMG_RATECON] = (DamageCalcConfigType.ReceiveCritical, true),
        [BASE_DMG_UPPER] = (DamageCalcConfigType.ReceiveDamageUpper, false),
    };

    public AffectConfigInfo<CharacterStatusConfigType> CharacterStatusConfig { get; } = new();
    public AffectConfigInfo<DamageCalcConfigType> DamageCalcConfig { get; } = new();
    public KeyedConfig<StatueTypeDamageCalcConfigType> StatueTypeDamageCalcConfig { get; } = new();
    public KeyedConfig<StatueAttributeDamageCalcConfigType> StatueAttributeDamageCalcConfig { get; } = new();
    public override AffectConfigInfo Powers => CharacterStatusConfig;

    /// <summary>What the others of its team lend it in a rush, and what is left of that.</summary>
    public TeamGift TeamGift
    {
        get;
        set
        {
            // Records compare by value, so setting the same four numbers again costs no
            // recalculation.
            if (value == field)
                return;
            field = value;
            CalcAffect();
        }
    }

    /// <summary>It comes in, as strong as it is now.</summary>
    public void Begin(BaseStatueInfo statue, AssistStatueAddParamCalculator.AddParam bonus)
    {
        Describe(statue, bonus);
        Recheck();
        // Recheck sums only if a condition has changed, so this call makes sure that the sums are
        // fresh in any case.
        CalcAffect();
    }

    AbilityInfo? vorlanEffect;

    /// <summary>What it has from the beginning: its own abilities and those of all who stand by it.</summary>
    public void Setup(CharacterEntry entry, AssistStatueAddParamCalculator.AddParam bonus)
    {
        Describe(entry.statueInfo, bonus);
        // Reads the mode of the current battle, so a BattleManager has to exist by now.
        this.AddAbilities(new(entry.statueInfo, entry.leaderAbility, entry.mindList, entry.assistStatueList), isOfTurns: false,
            isAgainstPlayers: BattleManager.Instance.vsMode);
        foreach (var link in entry.linkList)
            AddAffect(link.abilityInfo, AffectSourceType.VemoLink, calcAffect: false);
        foreach (var link in entry.mindLinkList)
            AddAffect(link.abilityInfo, AffectSourceType.MindLink, calcAffect: false);
        AddAffect(entry.supportAbility, AffectSourceType.Support, calcAffect: false);
        AddAffect(entry.tarotAbility, AffectSourceType.Tarot, calcAffect: false);
        CalcAffect();
        const int AtOnce = 12;
        Expect(AtOnce);
    }

    /// <summary>What is special about an area or a quest, in place of the last one.</summary>
    public void SetVorlanEffect(AbilityInfo? ability)
    {
        // Giving the same ability again leaves its effects untouched instead of removing and
        // adding them.
        if (ability == vorlanEffect)
            return;
        vorlanEffect = ability;
        // Removal goes by source, so effects of the last area or quest go while those from
        // abilities and buffs stay.
        DeleteAffectBySource(AffectSourceType.Vorlan);
        AddAffect(ability, AffectSourceType.Vorlan, calcAffect: false);
        CalcAffect();
    }

    protected override void Update(AffectParam affect) => affect.Update(character, StatueBaseParameter);

    public override void CalcAffect()
    {
        // What follows only adds, so anything left from the last time would count twice.
        CharacterStatusConfig.Clear();
        DamageCalcConfig.Clear();
        StatueTypeDamageCalcConfig.Clear();
        StatueAttributeDamageCalcConfig.Clear();
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (affect is { IsPrvs: true, IsDelete: false })
                    Add(affect);
        FoldPowers();
        // The gift comes after FoldPowers and so takes no part in the folding. Its Permille goes
        // to attack and defence alike, and a default gift adds zeros.
        CharacterStatusConfig[CharacterStatusConfigType.OffensePower].Add(TeamGift.Offense, TeamGift.Permille);
        CharacterStatusConfig[CharacterStatusConfigType.DefensePower].Add(TeamGift.Defense, TeamGift.Permille);
        CharacterStatusConfig[CharacterStatusConfigType.KivakiSpeedUp].Add(TeamGift.SpeedUp, 0);
    }

    void Add(AffectParam affect)
    {
        // What the second value means depends on the type: a cap for powers, or whom it counts
        // against for AddAgainst.
        int value = affect.GetGeneralValue(0), second = affect.GetGeneralValue(1);
        if (AddPower(affect.BaseAffect, value, cap: second))
            return;
        if (statusSums.TryGetValue(affect.BaseAffect, out var status))
            CharacterStatusConfig.Add((int)status.type, value, status.isRate);
        else if (damageSums.TryGetValue(affect.BaseAffect, out var damage))
            DamageCalcConfig.Add((int)damage.type, value, damage.isRate);
        else
            AddAgainst(affect.BaseAffect, value, whom: second);
    }

    /// <summary>What counts only against some.</summary>
    void AddAgainst(BaseAffectType type, int rate, int whom)
    {
        // Types without a case add nothing to the sums. Regeneration and slip end here, as their
        // work is done in Hurt.
        switch (type)
        {
            case BASE_STYPE_DMG_RATECON: StatueTypeDamageCalcConfig.AddRate(whom, StatueTypeDamageCalcConfigType.DealDamage, rate); break;
            case BASE_STYPE_VCT_DAM_RATECON:
                StatueTypeDamageCalcConfig.AddRate(whom, StatueTypeDamageCalcConfigType.ReceiveDamage, rate);
                break;
            case BASE_ATRBT_DMG_RATECON:
                StatueAttributeDamageCalcConfig.AddRate(whom, StatueAttributeDamageCalcConfigType.DealDamage, rate);
                break;
            case BASE_ATRBT_VCT_DAM_RATECON:
                StatueAttributeDamageCalcConfig.AddRate(whom, StatueAttributeDamageCalcConfigType.ReceiveDamage, rate);
                break;
        }
    }

    // Time

    /// <summary>Buffs end, conditions come true or false, and what works again and again has its turn.</summary>
    public void Step(float seconds)
    {
        ForgetGone();
        // Comes before Hurt, so regeneration and slip go by the conditions of this step.
        Recheck();
        bool hasEnded = false;
        // Only a living, active main character is hurt or healed, but the buffs below run down for
        // anyone.
        if (character is { Object.Active: true, IsMainCharacter: true } active && active.Status is { } status && !status.IsDead())
            Hurt(active, status, seconds);
        // The span gives references, as the buffs are structs and changes to copies would be lost.
        // The operator doesn't short-circuit, so each buff loses its time even after one has
        // ended. An infinite time stays infinite.
        foreach (ref var buff in CollectionsMarshal.AsSpan(buffs))
            hasEnded |= (buff.SecondsLeft -= seconds) <= 0;
        // Waits until the loop is over, since the list must not change while the span is in use.
        if (hasEnded)
            RemoveBuffs(static (buff, _) => buff.SecondsLeft <= 0, 0);
    }

    /// <summary>Conditions come true or false.</summary>
    public void Recheck()
    {
        bool isChanged = false;
        foreach (var same in affectList.valueList)
            for (int i = 0; i < same.Count && (i == 0 || same[i] != same[0]); i++)
                isChanged |= same[i].Param.condition != AffectCondition.PRVS_NONE && same[i].Update(character, StatueBaseParameter);
        if (!isChanged)
            return;
        UpdateAmpliAffect();
        CalcAffect();
    }

    /// <summary>Once a second what slips and what comes back.</summary>
    void Hurt(CharacterObject character, BaseStatus status, float seconds)
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
            {
                // Time is added in the last part of the test, so the clock of an effect stands
                // still while its condition doesn't hold.
                if (!affect.IsPrvs || affect.IsDelete || !EnumUtil.IsIntervalBaseAffect(affect.BaseAffect)
                    || (affect.Seconds += seconds) < GameConst.TimeDamageIntervalSec)
                    continue;
                // Subtracting keeps the surplus: with an interval of 1, a clock at 1.02 goes on
                // from 0.02. An effect gets at most one turn for each visit, and the rest of a
                // long step waits for the next.
                affect.Seconds -= GameConst.TimeDamageIntervalSec;
                // The rate types use the share of the highest HP, the fixed ones the value itself:
                // 5 as a fixed value is 5 HP.
                int value = affect.GetGeneralValue(0), share = (int)AffectFixAndRateConfigInfo.Part(status.GetHpMax(), value);
                switch (affect.BaseAffect)
                {
                    case BASE_REGEN_RATE: Heal(character, share); break;
                    case BASE_REGEN_FIX: Heal(character, value); break;
                    case BASE_SLIP_RATE: Slip(character, affect, share); break;
                    // Any interval type not named above is treated as fixed slip damage.
                    default: Slip(character, affect, value); break;
                }
            }
    }

    /// <summary>
    /// The second argument is false because hp is an amount here; DoRecoverHealth.Heal passes true
    /// with a percentage.
    /// </summary>
    static void Heal(CharacterObject character, int hp) =>
        ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, character.Object, new HpRecoverMessageData(hp, false, false));

    /// <summary>Who gave the buff has dealt the damage.</summary>
    void Slip(CharacterObject character, AffectParam affect, int hp)
    {
        // Null if no held buff has this id; the damage then has a default dealer and
        // SkillSlotType.Count as its slot. A share that was cut to 0 still costs 1 HP.
        var buff = GetBuffParam(affect.buffUniqueId);
        ObjectMessage.SendMessage(ObjectMessage.Type.SlipDamage, character.Object,
            new SlipDamageMessageData(Math.Max(1, hp), 0, buff?.Dealer ?? default, buff?.Slot ?? SkillSlotType.Count));
    }
}
