/*
 * Works out the factors by which a blow is scaled: statue types, damage category, model, Kivaki
 * mode, magnetism, combos and characteristics. Each method looks at one cause alone and gives its
 * neutral value, 1 or 100 percent, where that cause doesn't apply. They keep no state and don't
 * call each other.
 */
using static Qov.DamageCategory;

namespace Qov;

// What makes a blow stronger or weaker as a whole.
public static partial class AttackDamageCalculator
{
    static (StatueTypeAffinity affinity, int percent) Affinity(in Blow blow)
    {
        // An override in the data beats the dealer's own type; without a dealer it is None.
        var attacker = blow.Data.CheckOption(AttackData.Option.OverrideStatueType) ? blow.Data.overrideStatueType
            : blow.Dealing?.GetStatueType() ?? StatueType.None;
        if (StatueAffinityTable.GetParameter(attacker, blow.Receiving.GetStatueType()) is not { } pair)
            return (StatueTypeAffinity.Even, 100);
        // The effects are reckoned from the pair's own percentage and then added to it. If a
        // losing pair gives 70 and Received gives 7, 63 remain. The result can't fall below 0, so
        // no blow turns into its opposite here.
        int percent = pair.GetDamagePercent(blow.Kind);
        percent += pair.statueTypeAffinity switch
        {
            StatueTypeAffinity.Win => blow.Dealt(DamageCalcConfigType.DealStatueTypeWin, percent),
            StatueTypeAffinity.Lose => -blow.Received(DamageCalcConfigType.ReceiveStatueTypeLose, percent),
            _ => 0,
        };
        return (pair.statueTypeAffinity, Math.Max(0, percent));
    }

    /// <summary>Some peoples can't bear some lights.</summary>
    static float CalcDamageCategoryRevisionRate(CharacterObject receiver, DamageCategory category)
    {
        var (vampire, glomvar) = category switch
        {
            DM_CATE_RUZEL => (1.5f, 1.2f),
            DM_CATE_UV => (1.4f, 1.1f),
            _ => (1, 1),
        };
        // Who has both attributes suffers both: for DM_CATE_RUZEL that is 1.5 * 1.2 = 1.8.
        return (receiver.Status!.IsStatueAttribute(StatueAttributeType.Vampire) ? vampire : 1)
            * (receiver.Status.IsStatueAttribute(StatueAttributeType.Glomvar) ? glomvar : 1);
    }

    /// <summary>
    /// Only the listed pairs change anything; a receiver without ModelParameter gets 1.
    /// </summary>
    static float CalcModelRevisionRate(CharacterObject receiver, DamageCategory category) =>
        (category, receiver.ModelParameter?.modelAttributeType) switch
        {
            (DM_CATE_PHYSICAL or DM_CATE_HEAL_VMP or DM_CATE_HEAL_FUSION, ModelAttributeType.Stand) => 0.8f,
            (DM_CATE_MIND, ModelAttributeType.Stand) => 1.2f,
            (DM_CATE_UV, ModelAttributeType.Human) => 0.8f,
            (DM_CATE_UV, ModelAttributeType.Stand) => 0.9f,
            (DM_CATE_WEAPON, ModelAttributeType.Human) => 1.5f,
            (DM_CATE_WEAPON, ModelAttributeType.Stand) => 0.8f,
            _ => 1,
        };

    static float CalcKivakiDamageRevisionRate(QovObject? dealer, CharacterObject receiver)
    {
        if (dealer is null || !BattleManager.Instance.kivakiModeManager.ModeActive)
            return 1;
        // The battle mode may have no setting; the rates of GameConst then step in. If both
        // effects are active, their rates are multiplied.
        var setting = KivakiModeSetting.GetModeSetting(BattleManager.Instance.battleMode);
        float factor = 1;
        if (dealer.Status?.IsKivakiAffectEnable(KivakiAffectType.DealDamageUp) == true)
            factor *= setting?.dealDamageRate ?? GameConst.KivakiAffectDealDamageRate;
        if (receiver.Status!.IsKivakiAffectEnable(KivakiAffectType.ReceiveDamageDown))
            factor *= setting?.receiveDamageRate ?? GameConst.KivakiAffectReceiveDamageRate;
        return factor;
    }

    /// <summary>A bullet that somebody magnetic has drawn strikes harder.</summary>
    static float MagnetFactor(QovObject? dealer) => dealer is BulletObject { Magnet: var (param, level) }
        ? 1 + param.GetBulletDamageUpRate(level) * 0.01f : 1;

    /// <summary>Against players a special skill after some blows is worth more.</summary>
    static float ComboFactor(in Blow blow) => blow.Kind > 0 && EnumUtil.IsSpecialSkill(blow.Data.skillSlot)
        ? BattlePvpComboParam.GetMagnification(blow.Kind == 2, blow.Data.normalAttackCancelStep) : 1;

    /// <summary>Who is strong against what the other one is.</summary>
    static double Characteristic(in Blow blow)
    {
        // Both sides need at least one characteristic, and absolute fixed damage is never changed
        // by them.
        if (blow.Data.CheckOption(AttackData.Option.FixedDamageAbsolute)
            || BattleUtility.GetBulletThrower(blow.Dealer)?.characteristicAffectList is not { Count: > 0 } own
            || blow.Receiver.characteristicAffectList is not { Count: > 0 } others)
            return 1;
        int total = 0;
        foreach (var affect in own)
            foreach (var other in others)
                if (other.Id == affect.StrongId)
                {
                    total += affect.GetParameter();
                    // Each of the attacker's affects counts once, however many of the receiver's
                    // it beats.
                    break;
                }
        // The parameters are percentages added up: 10 and 20 give 1.3. At -100 or less the factor
        // is 0.
        return MathF.Max(0, total / 100f + 1);
    }
}
