/*
 * Fills a team in memory by greedy choice: candidates are rated by Plan, sorted best first, and
 * the first that is still free is taken. Execute clears the parts it may set, then chooses
 * members, assists and minds in that order, because assists are rated by the type of the member
 * they help and minds must fit his capacity. What is taken is read from the teams before each
 * step, so earlier choices count in later ones. Parts that are not to be set stay, except for what
 * the new members can't have, which Execute reports.
 */
using System.Globalization;
using Qov.dtbattle;
using static Qov.AssistStatueAddParamCalculator;
using static Qov.FormationSceneManager;

namespace Qov;

/// <summary>What the player wants most of his team.</summary>
public enum AutoFormationPlan { TotalPower, Attack, Defense, Hp, Speed, Hit, Evasion, Critical }

/// <summary>The type that he wants it to be of; the numbers are those of <see cref="StatueType"/>.</summary>
public enum AutoFormationType { All, Brave, Intelli, Tenacity, Unity, Maverick }

/// <summary>
/// Fills a team from all that the player has: members, their assists, their minds. Against players, what stands in any other team there
/// stays where it is.
/// </summary>
/// <param name="statues">All that he has.</param>
/// <param name="minds">All that he has with him.</param>
/// <param name="openSlots">How many slots for minds are open.</param>
/// <param name="rivals">The teams against players, this one included; none for a team of another kind.</param>
public sealed class AutoFormation(
    IReadOnlyList<StatueInfo> statues, IReadOnlyList<MindInfo> minds, int openSlots, IReadOnlyList<EditTeamInfo> rivals)
{
    const float third = 0.333333f, hundredth = 0.01f;
    /// <summary>
    /// Lifts statues of the wanted type above the others in Rate.
    /// </summary>
    const int typeFirst = 1_000_000;

    public AutoFormationType Type { get; init; }
    public AutoFormationPlan Plan { get; init; }
    public bool SetsStatues { get; init; } = true;
    public bool SetsMinds { get; init; } = true;
    public bool SetsAssists { get; init; } = true;

    /// <summary>The battle that the team is for.</summary>
    public BattleType Battle { get; init; } = BattleType.DTBattle;

    /// <summary>
    /// It decides whose statues and minds count as taken, and in which mode assists and gifts are
    /// rated.
    /// </summary>
    bool IsPvp => rivals.Count > 0;

    /// <summary>A statue that may be taken, and what speaks for it: first the value, then its strength as a whole.</summary>
    readonly record struct Candidate(StatueInfo statueInfo, int sortValue, int totalPower);

    /// <summary>What had to go because the new members can't have it.</summary>
    public readonly record struct Dropped(bool minds, bool assists);

    /// <summary>
    /// All clearing comes before any choosing. Against players the team is itself among the rivals,
    /// so whatever it still held would count as taken and could not be chosen again.
    /// </summary>
    public Dropped Execute(EditTeamInfo team)
    {
        if (SetsStatues)
            team.RemoveAllMember();
        if (SetsMinds)
            team.RemoveAllMind();
        if (SetsAssists)
            team.RemoveAllAssist();

        if (SetsStatues)
            SelectMembers(team);
        if (SetsAssists)
            foreach (var (_, member) in team.Places)
                SelectAssists(team, member);
        // Also needed when assists are kept: a newly chosen member may be one of the assists that
        // the team had before.
        bool assistsDropped = DropDoubledAssists(team);

        bool mindsDropped = false;
        // Minds that were not chosen anew, or can't be because no slot is open, are checked
        // against whoever stands there now. "|=" has no short cut, so each member is checked even
        // after one has lost something.
        foreach (var (_, member) in team.Places)
            if (SetsMinds && openSlots > 0)
                SelectMinds(team, member);
            else
                mindsDropped |= member.CheckEquipMind();
        return new(mindsDropped, assistsDropped);
    }

    // Members

    void SelectMembers(EditTeamInfo team)
    {
        var ranked = Ranked(statues.Where(CanStand).Select(Rate));
        var taken = UsedIn(rivals);
        // Characters are barred as well as statues: if another team uses one statue of a
        // character, a second statue of that character can't be chosen here. For a team of another
        // kind rivals is empty, and both sets start empty.
        var characters = ranked.Where(statue => taken.Contains(statue.statueuId)).Select(static statue => statue.charaTypeId).ToHashSet();
        foreach (var (_, member) in team.Places)
        {
            // When nobody is left, the remaining places stay empty.
            if (ranked.Find(statue => !taken.Contains(statue.statueuId) && !characters.Contains(statue.charaTypeId)) is not { } best)
                return;
            member.SetStatueInfo(best);
            // This also keeps the statue itself from being chosen twice, since taken is not
            // extended in the loop.
            characters.Add(best.charaTypeId);
        }
    }

    bool CanStand(StatueInfo statue) => statue.assistAttr != AssistAttribute.OnlyAssist && statue.CanFightIn(Battle);

    /// <summary>One of the wanted type goes before all others.</summary>
    Candidate Rate(StatueInfo statue)
    {
        int value = Plan switch
        {
            AutoFormationPlan.TotalPower => (int)statue.hp + statue.atk + statue.def,
            AutoFormationPlan.Attack => statue.atk,
            AutoFormationPlan.Defense => statue.def,
            AutoFormationPlan.Hp => (int)statue.hp,
            _ => RateAgility(statue, new((int)statue.hp, statue.atk, statue.def)),
        };
        // With Attack wanted, 5000 of the right type becomes 1,005,000, while 9000 of another type
        // sinks to 900. The others stay in the list and fill the places for which the wanted type
        // doesn't suffice.
        if (Type != AutoFormationType.All)
            value = (int)statue.statueType == (int)Type ? value + typeFirst : value / 10;
        return new(statue, value, Power((int)statue.hp, statue.atk, statue.def));
    }

    /// <summary>Where statues are equally quick, the stronger one goes first.</summary>
    int RateAgility(StatueInfo statue, AddParam strength)
    {
        int agility = Plan switch
        {
            AutoFormationPlan.Speed => statue.speed,
            AutoFormationPlan.Hit => statue.hitrate,
            AutoFormationPlan.Evasion => statue.evasion,
            AutoFormationPlan.Critical => statue.criticalRate,
            _ => 0,
        };
        // Speed 120 with hp 3050, atk 510 and def 420 gives 1,200,000 + 39. Strength decides only
        // between equal agility as long as the three values together stay below 1,000,000, where
        // their hundredth would reach one point of agility.
        return agility * 10000 + (int)(strength.atk * hundredth + strength.def * hundredth + strength.hp * hundredth);
    }

    /// <summary>
    /// Hp counts for a third, and the fraction is cut off: hp 3000, atk 500 and def 400 give 1899,
    /// not 1900.
    /// </summary>
    static int Power(int hp, int atk, int def) => (int)(hp * third + atk + def);

    /// <summary>The best first. Among equals the one of the lower number, and then the older one.</summary>
    static List<StatueInfo> Ranked(IEnumerable<Candidate> candidates) =>
    [
        .. candidates.OrderByDescending(static candidate => candidate.sortValue).ThenByDescending(static candidate => candidate.totalPower)
            .ThenBy(static candidate => NumberOf(candidate.statueInfo.statueId)).ThenBy(static candidate => candidate.statueInfo.statueuId)
            .Select(static candidate => candidate.statueInfo),
    ];

    /// <summary>"4000_01" reads 400001; an id of another form 0.</summary>
    public static int NumberOf(string statueId) =>
        statueId.Length >= 7 ? Number(string.Concat(statueId.AsSpan(0, 4), statueId.AsSpan(5, 2))) : 0;

    /// <summary>"MIND_0012" reads 12.</summary>
    public static int NumberOfMind(string mindId) => mindId.Length >= 9 ? Number(mindId.AsSpan(5, 4)) : 0;

    /// <summary>
    /// Only plain digits are read. A sign, a space or a number too large for an int gives 0 instead
    /// of an exception, so an odd id still gets a place in the order.
    /// </summary>
    static int Number(ReadOnlySpan<char> digits) =>
        int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>
    /// A statue counts as used whether it stands in a team or assists there.
    /// </summary>
    static HashSet<int> UsedIn(IEnumerable<EditTeamInfo> teams)
    {
        var members = teams.SelectMany(static team => team.Places).Select(static place => place.member).ToList();
        var assists = members.SelectMany(static member => member.assistStatueList).Select(static assist => assist.statueuId);
        return [.. members.Select(static member => member.statueuId), .. assists];
    }

    // Assists

    void SelectAssists(EditTeamInfo team, EditStatueSetting member)
    {
        if (member.statueInfo is not { } parent)
            return;
        // Read again for each member, so an assist given to the one before is no longer free.
        var taken = UsedIn(IsPvp ? rivals : [team]);
        var free = statues.Where(statue => !taken.Contains(statue.statueuId));
        // Neither CanStand nor the character is asked here, so statues that can only assist are
        // candidates too.
        var ranked = Ranked(free.Select(statue => RateAssist(statue, parent.statueType)));
        member.RemoveAssistStatue();
        // Index counts from 0 and the assist places from 1. With too few candidates the last
        // places stay empty.
        foreach (var (i, assist) in ranked.Take(GameConst.MaxEquipAssistNum).Index())
            member.GetEditAssistInfo(i + 1).SetStatueInfo(assist);
    }

    /// <summary>
    /// What counts is what the statue gives to a parent of this type, not its own strength. For the
    /// agility plans its own agility leads, and what it gives only settles ties. The wanted type
    /// plays no part.
    /// </summary>
    Candidate RateAssist(StatueInfo statue, StatueType parent)
    {
        var gives = DTCalcAddParam([statue], parent, IsPvp ? BattleMode.PVP : BattleMode.Vorlan);
        int power = Power(gives.hp, gives.atk, gives.def);
        int value = Plan switch
        {
            AutoFormationPlan.TotalPower => power,
            AutoFormationPlan.Attack => gives.atk,
            AutoFormationPlan.Defense => gives.def,
            AutoFormationPlan.Hp => gives.hp,
            _ => RateAgility(statue, gives),
        };
        return new(statue, value, power);
    }

    /// <summary>Nobody assists in a team in which he stands.</summary>
    static bool DropDoubledAssists(EditTeamInfo team)
    {
        var members = team.Places.Select(static place => place.member.statueuId).ToHashSet();
        var assists = team.Places.SelectMany(static place => place.member.assistStatueList);
        // IsValid keeps an empty assist place from matching an empty member. The list is completed
        // before anything is removed, because Remove changes what the query reads.
        var doubled = assists.Where(assist => assist.IsValid && members.Contains(assist.statueuId)).ToList();
        doubled.ForEach(static assist => assist.Remove());
        return doubled.Count > 0;
    }

    // Minds

    /// <summary>For each slot the best mind is tried. If it is too much for the statue, the slot stays empty.</summary>
    void SelectMinds(EditTeamInfo team, EditStatueSetting member)
    {
        if (member.statueInfo is not { } statue)
            return;
        var members = (IsPvp ? rivals : [team]).SelectMany(static other => other.Places).Select(static place => place.member);
        // Against players a mind worn in any of the rival teams is taken; otherwise only this team
        // counts.
        var taken = members.Where(static other => !other.IsEmpty).SelectMany(static other => other.equipMindList)
            .Select(static mind => mind.minduId).ToHashSet();
        var fit = minds.Where(mind => GameConst.IsEnableEquipMindWithMindType(mind) && GameConst.IsEnableEquipMind(statue, mind));
        // Made into a list now, so that the rankings below work on a fixed set instead of running
        // the checks again.
        var free = fit.Where(mind => !taken.Contains(mind.minduId)).ToList();
        member.RemoveMind();

        // The order of the four calls sets who goes first, as all slots draw on one capacity:
        // skills, then golden frames, then sub frames with what is left.
        Fill(MindSeqType.SkillFrame, RankedSkills(free, SkillType.SKILL_TYPE_NORMAL));
        Fill(MindSeqType.SpSkillFrame, RankedSkills(free, SkillType.SKILL_TYPE_SPECIAL));
        var gifts = RankedGifts(free, statue);
        // Golden frames choose from all gifts. The same list is then thinned for the sub frames,
        // so this call can't be moved below the removal.
        Fill(MindSeqType.GoldenFrame, gifts);
        gifts.RemoveAll(mind => mind.IsBonus(Battle)); // a bonus works in golden frames only
        Fill(MindSeqType.SubFrame, gifts);

        // With capacity 100 and 90 in use, a best mind of cost 15 would make 105 and is not set,
        // even if a later one costs 5. It stays first in line, so the next slot of this kind tries
        // it again.
        void Fill(MindSeqType kind, List<MindInfo> ranked)
        {
            foreach (int seq in Enumerable.Range(1, openSlots).Where(seq => MindFit.KindOf(seq) == kind))
                if (ranked.Find(mind => !IsUsed(mind)) is { } best && member.GetEquipMindCapacity() + best.cost <= statue.mindCapacity)
                    member.GetEditMindInfo(seq).SetMindInfo(best);
        }

        // A limitCount of 0 means no limit. With a limit of 1, a second copy under another minduId
        // is passed over once this member wears the first.
        bool IsUsed(MindInfo mind) => member.equipMindList.Exists(worn => worn.minduId == mind.minduId)
            || mind.limitCount > 0 && member.GetEditMindCount(mind.mindId) >= mind.limitCount;
    }

    /// <summary>
    /// Plan has no say in skills: the higher number in the mind's id goes first, then the higher
    /// level, then the lower minduId.
    /// </summary>
    List<MindInfo> RankedSkills(List<MindInfo> free, SkillType type)
    {
        return
        [
            .. free.Where(mind => MindEquipCheck.SkillTypeOf(mind) == type && LevelOf(mind) > 0)
                .OrderByDescending(static mind => NumberOfMind(mind.mindId)).ThenByDescending(LevelOf).ThenBy(static mind => mind.minduId),
        ];

        // A mind without a skill for this battle reads as level 0 and is filtered out above.
        int LevelOf(MindInfo mind) => mind.SkillIn(Battle)?.skillLevel ?? 0;
    }

    List<MindInfo> RankedGifts(List<MindInfo> free, StatueInfo statue)
    {
        var calculator = new UIStatusCalclator();
        // Each mind is paired with its worth, so both sort keys come from a single calculation.
        var rated = free.Where(static mind => mind.mindType == MindType.Ability).Select(mind => (mind, worth: Worth(mind)));
        return
        [
            .. rated.OrderByDescending(static item => item.worth.value).ThenByDescending(static item => item.worth.power)
                .ThenBy(static item => item.mind.minduId).Select(static item => item.mind),
        ];

        (int value, int power) Worth(MindInfo mind)
        {
            // One calculator serves all minds, so it is cleared first to keep the mind rated
            // before out of this result.
            calculator.Clear();
            calculator.SetStatueInfo(statue);
            calculator.SetMindInfoForSort(mind);
            calculator.Apply(UIStatusCalclator.ModeOf(Battle, IsPvp));
            int hp = calculator.GetAffectOnlyParam(CharacterStatusConfigType.HpPower);
            int atk = calculator.GetAffectOnlyParam(CharacterStatusConfigType.OffensePower);
            int def = calculator.GetAffectOnlyParam(CharacterStatusConfigType.DefensePower);
            int power = Power(hp, atk, def);
            // Power goes along as the second key. Under Critical, minds whose offset is 0 all tie
            // at 0 and are then ranked by power, so they can still fill slots.
            return (Plan switch
            {
                AutoFormationPlan.TotalPower => power,
                AutoFormationPlan.Attack => atk,
                AutoFormationPlan.Defense => def,
                AutoFormationPlan.Hp => hp,
                AutoFormationPlan.Speed => calculator.DtSpeedOffset,
                AutoFormationPlan.Hit => calculator.DtHitrateOffset,
                AutoFormationPlan.Evasion => calculator.DtEvasionOffset,
                AutoFormationPlan.Critical => calculator.DtCriticalOffset,
                _ => 0,
            }, power);
        }
    }
}
