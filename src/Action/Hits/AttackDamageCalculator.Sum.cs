/*
 * Ends the reckoning of a blow: Sum takes the damage worked out so far and adds what both sides'
 * effects and the team contribute. Fixed damage and metal enemies leave early with numbers of
 * their own. Dealt and Received both reckon from the same incoming damage, so their extras add up
 * and don't multiply each other. The sums are long, so that several large values can be added
 * without overflow.
 */
using static Qov.AttackData;

namespace Qov;

// What is added to a blow, or taken from it.
public static partial class AttackDamageCalculator
{
    static long Sum(in Blow blow, int damage)
    {
        // Asked first, so fixed damage strikes metal enemies in full and gets no extras.
        if (blow.Data.FixedDamage)
            return Fixed(blow);
        // A negative skillPowerRate passes this by and is summed as usual.
        if (blow.Data.skillPowerRate >= 0 && blow.Receiver.Affect.HasBaseAffect(BaseAffectType.BASE_METAL_ENEMY))
            return 1;
        return (long)damage + Dealt(blow, damage) + Received(blow, damage) + CalcTeamUniteDamage(blow);
    }

    /// <summary>A number, and a share of the attacker's own HP.</summary>
    static long Fixed(in Blow blow)
    {
        var data = blow.Data;
        int hp = 0;
        if (data.CheckOption(Option.FixedDamage))
            hp = blow.Dealing?.GetHpMax() ?? 0;
        else if (data.CheckOption(Option.FixedDamageNowHp))
            hp = blow.Dealing?.GetHp() ?? 0;
        // Without either HP option the share is 0. A base of 200, a rate of 50 and 1000 HP give
        // 200 + 500 = 700; a base of -200 gives -700, since the share follows its sign. The cast
        // comes before the multiplication, which could overflow an int.
        long share = (long)hp * data.skillPowerRate / 100;
        return data.fixedDamageBase + (data.fixedDamageBase < 0 ? -share : share);
    }

    static long Dealt(in Blow blow, int damage)
    {
        var (data, dealing) = (blow.Data, blow.Dealing);
        long sum = blow.Dealt(DamageCalcConfigType.DealDamage, damage)
            + (dealing?.GetDamageCalcConfigValue(StatueTypeDamageCalcConfigType.DealDamage, blow.Receiving.GetStatueType(), damage) ?? 0)
            + OfAttributes(dealing, StatueAttributeDamageCalcConfigType.DealDamage, blow.Receiving, damage);
        // The crash bonus comes from the one named in the data, who need not be the dealer, and is
        // left out if he can't be found.
        if (data.CheckOption(Option.CharacterCrash)
            && GameObjectManager.Instance.GetObjectFromAllType(data.characterCrashDealObjectHandle) is { Status: { } thrower })
            sum += thrower.GetDamageCalcConfigValue(DamageCalcConfigType.CharacterClashDamage, damage);
        // For a summon's bomb the effects of its parent count; without a parent, the dealer's own.
        if (data.CheckOption(Option.BomberAttack))
            sum += (BattleUtility.GetSkillCharacterParent(blow.Dealer)?.Status ?? dealing)?.GetDamageCalcConfigValue(
                DamageCalcConfigType.BomberAttackDamage, damage) ?? 0;
        return sum;
    }

    static long Received(in Blow blow, int damage)
    {
        var (receiving, dealer) = (blow.Receiving, blow.Dealing?.GetStatueType() ?? StatueType.None);
        long sum = (long)blow.Received(DamageCalcConfigType.ReceiveDamage, damage)
            + receiving.GetDamageCalcConfigValue(StatueTypeDamageCalcConfigType.ReceiveDamage, dealer, damage)
            + OfAttributes(receiving, StatueAttributeDamageCalcConfigType.ReceiveDamage, blow.Dealing, damage);
        // Protection makes the sum negative, and this limits how far. If MostReduction were 0.9, a
        // damage of 1000 and a sum of -950 would give -900. Damage of 0 or less has no such limit.
        return damage > 0 ? Math.Max((long)MathF.Round(-damage * MostReduction), sum) : sum;
    }

    /// <summary>What effects add because of what the other one is.</summary>
    static long OfAttributes(BaseStatus? own, StatueAttributeDamageCalcConfigType type, BaseStatus? other, int damage)
    {
        long sum = 0;
        if (own is null || other is null)
            return sum;
        var attributes = other.GetStatueAttributeArray();
        // Each attribute brings its own extra, so an opponent with two can count twice.
        for (int i = 0; i < attributes.Count; i++)
            if (attributes[i] != StatueAttributeType.None)
                sum += own.GetDamageCalcConfigValue(type, attributes[i], damage);
        return sum;
    }

    /// <summary>In some rush modes the whole team stands behind each blow.</summary>
    static long CalcTeamUniteDamage(in Blow blow)
    {
        var battleMode = BattleManager.Instance.battleMode;
        if (BattleUtility.GetBulletThrower(blow.Dealer) is not { MyTeam: { } team, Status: { } status } striker
            || !status.IsKivakiAffectEnable(KivakiAffectType.TeamMemberUnite)
            || KivakiModeSetting.GetModeSetting(battleMode) is not { } setting)
            return 0;
        // Kinds above 1 use the same percentage as 1.
        var (receiver, kind) = (blow.Receiving.GetStatueType(), Math.Min(1, blow.Kind));
        // Independent of the blow's damage: a living member who lends 300 at 150 percent adds 450.
        // The striker and his pair are left out.
        long sum = 0;
        for (int i = 0; i < team.GetTeamMemberNum(); i++)
            if (team.GetUnitCharacter(i) is { Status: { } other } member && member != striker && !striker.IsPairCharacter(member)
                && !other.IsDead() && StatueAffinityTable.GetParameter(other.GetStatueType(), receiver) is { } pair)
                sum += (long)Math.Round(pair.GetDamagePercent(kind) * Lent(setting, other) * 0.01);
        return sum;
    }

    /// <summary>What a member of this type stands for.</summary>
    static long Lent(KivakiModeSetting.BattleModeSetting setting, BaseStatus member)
    {
        // Each type lends another of its values: at a rate of 5, a Brave with a defense power of
        // 2000 gives 100. Types not listed lend nothing.
        var (rate, power) = member.GetStatueType() switch
        {
            StatueType.Brave => (setting.uniteBraveDamageRate, member.GetDefensePower()),
            StatueType.Intelli => (setting.uniteIntelliDamageRate, member.GetHpMaxBeforeBattleModeRevision()),
            StatueType.Tenacity => (setting.uniteTenacityDamageRate, member.GetOffensePower()),
            StatueType.Maverick => (setting.uniteMaverickDamageRate, member.GetOffensePower()),
            _ => (0, 0),
        };
        return (long)MathF.Round(rate * power * 0.01f);
    }
}
