/*
 * Measures strength by letting two teams duel many times and printing how often the first wins.
 * Pairs sets each hero against each other one; Bought sets a team with some purchase against the
 * same team without it. Both describe teams as functions, which Wins calls anew for each duel, so
 * changes made to one team don't reach the next. Duel runs a single battle from the first team's
 * point of view, and Wins lets both teams take that side equally often.
 */
using Qov.Server;

namespace Qov.dtbattle.Bench;

/// <summary>Heroes against each other at the same level, and a team that has bought something against itself without it.</summary>
/// <param name="level">Everybody's.</param>
sealed class Comparison(World world, int level)
{
    static readonly string[] starters = ["4000_01", "4020_01", "4010_01"];

    /// <summary>
    /// The ids that end in _01; other forms are reached through becomes.
    /// </summary>
    string[] Heroes => [.. world.Statues.Keys.Where(static id => id.EndsWith("_01", StringComparison.Ordinal))];

    /// <summary>Each hero with two starters, against each other one with the same two.</summary>
    public void Pairs()
    {
        const int times = 12;
        // The first four characters of an id are the key, so they must differ between heroes, or
        // ToDictionary throws. A pair is fought twice over, once for the row of each.
        var rows = Heroes.Select(one => (Hero: world.Statues[one], Won: Heroes.Where(other => other != one)
            .ToDictionary(static other => other[..4], other => Wins(times, () => With(one), () => With(other))))).ToList();
        foreach (var (hero, won) in rows.OrderByDescending(static row => row.Won.Values.Average()))
            Console.WriteLine($"{hero.statueId[..4]} {hero.rare}* {hero.statueType,-8} {won.Values.Average(),3:0}%   "
                + string.Join(' ', won.Select(static pair => $"{pair.Key}:{pair.Value:0}")));
    }

    /// <summary>What a mind, an awakening, an evolution or some squares of a tree are worth: 50 is nothing.</summary>
    /// <param name="part">Of the names of those that are tried.</param>
    public void Bought(string part)
    {
        // Each seed is fought from both sides, so this makes 800 duels and steps of 0.125 percent;
        // the 12 of Pairs make 24 duels and steps of about 4.
        const int times = 400;
        foreach (var mind in world.Minds.Values.Where(static mind => mind.mindType != MindType.Boost))
            Tell(mind.mindId, member => Wear(member, mind.mindId));
        Tell("an awakening", static member => Scale(member.statueInfo!, 103));
        // The whole statue is replaced by the form it becomes, at the same level, so this must not
        // be combined with changes made to the old one.
        Tell("an evolution", member =>
            member.statueInfo = world.StatueAt<StatueInfo>(world.Forms[member.statueInfo!.statueId].becomes, level));
        foreach (var effect in world.Squares.Select(static square => square.effect).Distinct().Where(IsFelt))
            Tell($"squares: {effect}", member => Open(member.statueInfo!, square => square.effect == effect), team: OwnersOf(effect));
        Tell("a whole tree", member => Open(member.statueInfo!, static _ => true));
        Tell("three assists each", member => Help(member));
        // The other team has the same assists without squares, so the result shows what the
        // squares add and not the assists themselves.
        Tell("those assists' AssistSkill", member => Help(member, static square => square.effect == TreeEffect.AssistSkill),
            member => Help(member));
        Tell("those assists' whole trees", member => Help(member, static _ => true), member => Help(member));

        void Tell(string what, Action<StatueSetting> buy, Action<StatueSetting>? had = null, string[]? team = null)
        {
            // Without a team of its own, a purchase is tried with the starters. All three members
            // buy it.
            if (what.Contains(part, StringComparison.Ordinal))
                Console.WriteLine($"{what,-26} {Wins(times, () => Team(team ?? starters, buy), () => Team(team ?? starters, had)),3:0}%");
        }

        static bool IsFelt(TreeEffect effect) => effect is not (TreeEffect.Start or TreeEffect.Stones or TreeEffect.MindCapacity
            or TreeEffect.Evolution);
    }

    /// <summary>Three who have such squares, or as many as there are.</summary>
    string[] OwnersOf(TreeEffect effect) =>
        [.. starters.Concat(Heroes).Distinct().Where(hero => SquaresOf(hero).Any(square => square.effect == effect)).Take(3)];

    IEnumerable<Square> SquaresOf(string statueId) =>
        world.Squares.Where(square => world.Forms[statueId].tree.Contains(square.treeId));

    /// <summary>Three stand by him, of his own type first; the leader's first one also fights.</summary>
    void Help(StatueSetting member, Func<Square, bool>? squares = null)
    {
        const int slots = 3;
        // True sorts before false here, and equals keep their order. Starters are left out, so
        // none of them assists a team of starters.
        var friends = Heroes.Except(starters).OrderByDescending(id => world.Statues[id].statueType == member.statueInfo!.statueType);
        foreach (string friend in friends.Take(slots))
        {
            var helper = world.StatueAt<AssistStatueEquipInfo>(friend, level);
            // Numbers begin at 1 and follow the order in which helpers are added.
            helper.seq = member.assistStatueList.Count + 1;
            if (squares is not null)
                Open(helper, squares);
            member.assistStatueList.Add(helper);
        }
    }

    /// <summary>
    /// Needs at least one id, for the leader; the second and third places stay empty when there are
    /// fewer. The change is applied to each member before the team is put together.
    /// </summary>
    public Qov.TeamInfo Team(IReadOnlyList<string> ids, Action<StatueSetting>? change = null)
    {
        var members = ids.Select(id => new StatueSetting { statueInfo = world.StatueAt<StatueInfo>(id, level) }).ToList();
        members.ForEach(member => change?.Invoke(member));
        return new()
        {
            teamNum = 1,
            teamOrder = new()
            {
                leaderStatue = members[0], memberLeftStatue = members.ElementAtOrDefault(1),
                memberRightStatue = members.ElementAtOrDefault(2),
            },
        };
    }

    /// <summary>
    /// A hero who is no starter gets 4020_01 and 4010_01. A starter gets the other two, so nobody
    /// stands in a team twice.
    /// </summary>
    Qov.TeamInfo With(string hero) => Team([hero, .. starters.Where(starter => starter != hero).TakeLast(2)]);

    void Open(BaseStatueInfo statue, Func<Square, bool> which) =>
        Trees.Apply(statue, SquaresOf(statue.statueId).Where(which));

    /// <summary>
    /// Multiplies before it divides: in whole numbers 103 / 100 would be 1, and nothing would
    /// change.
    /// </summary>
    static void Scale(StatueInfo statue, int percent)
    {
        statue.hp = statue.hp * percent / 100;
        statue.atk = statue.atk * percent / 100;
        statue.def = statue.def * percent / 100;
    }

    void Wear(StatueSetting member, string id)
    {
        const int skill = 5, special = 6;
        // Worn at its highest level, and as a copy in the type that members wear. Its seq says
        // where it goes: 1 for an ability, 5 for a normal skill, 6 for any other.
        var mind = world.MindAt(id, world.Minds[id].maxLevel).Copy<EquipMindInfo>();
        mind.seq = mind switch
        {
            { mindType: MindType.Ability } => 1,
            { dtSkillInfo.skillType: SkillType.SKILL_TYPE_NORMAL } => skill,
            _ => special,
        };
        member.equipMindList.Add(mind);
    }

    /// <summary>How often the first team wins, in percent; each begins as often as the other.</summary>
    static double Wins(int times, Func<Qov.TeamInfo> one, Func<Qov.TeamInfo> other)
    {
        // In the second duel the sides are swapped, and the first team scores when the other
        // doesn't win. If neither duel is won, that makes one point of two, so undecided battles
        // pull towards 50. Of 12 seeds, 18 points give 75 percent.
        int won = Enumerable.Range(1, times).Sum(seed => (Duel(seed, one(), other()) ? 1 : 0) + (Duel(seed, other(), one()) ? 0 : 1));
        return won * 50.0 / times;
    }

    static bool Duel(int seed, Qov.TeamInfo team, Qov.TeamInfo enemies) => Outcome.Of(new BattleScenePVPControllerData(seed, enemies)
    {
        teamInfo = team, areaInfoList = [new() { mapId = "map", clearAreaType = DTBattleClearAreaType.KILL_ALL, limitTurn = 200 }],
    }).IsWon;
}
