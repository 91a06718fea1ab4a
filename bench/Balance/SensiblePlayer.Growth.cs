/*
 * Turns what the player owns into a stronger team. Grow runs the steps in order: evolve, open tree
 * squares, wake, feed, evolve again, then let the server form teams 1 and 6. The steps share the
 * fields statues and items, which are copies of the server's state, so whatever spends something
 * calls Look before the next choice is made. Help is apart from this and gives helpers to a team
 * already formed.
 */
namespace Qov.dtbattle.Bench;

partial class SensiblePlayer
{
    const int Evolution = 14;

    /// <summary>Food for statues, the best first; and what wakes more of one, by his stars.</summary>
    static readonly int[] food = [2003, 2002, 2001];
    /// <summary>
    /// An item is given just to statues whose rare equals the second number.
    /// </summary>
    static readonly (int Item, int Rare)[] wakes = [(2013, 3), (2014, 4), (2015, 5)];

    /// <summary>The three of different characters who will be the best once they are grown.</summary>
    List<StatueInfo> MainTeam() => [.. statues.OrderByDescending(Promise).DistinctBy(static statue => statue.charaTypeId).Take(3)];

    double Promise(StatueInfo statue)
    {
        var grown = server.World.StatueAt<StatueInfo>(statue.statueId, statue.maxLevel);
        // Judged at the highest level, with 3% more for each convergence: a sum of 10000 with
        // convergence 2 at level 40 gives 10640. The present level is small beside that and mainly
        // decides between equals, in favour of the one already fed.
        return (grown.hp + grown.atk + grown.def) * (1 + 0.03 * statue.convergence) + statue.level;
    }

    void Grow()
    {
        while (server.Does(new UnlockMindRequest()))
            diary.Saw("a slot for minds");
        Look();
        foreach (var statue in statues)
            diary.Saw($"statue {statue.statueId}");
        Evolve();
        OpenSquares();
        Wake();
        Feed();
        // Once more, since squares and food may have made a statue ready that wasn't before.
        Evolve();
        server.Ask(new AutoFomationRequest { teamNum = 1, changePlan = AutChangePlan.TotalPower });
        server.Ask(new AutoFomationRequest { teamNum = 6, changePlan = AutChangePlan.TotalPower });
        Look();
    }

    /// <summary>Whoever stays at home helps one of those who go: of his own type if there is one.</summary>
    void Help(int team)
    {
        const int slots = 3;
        if (!cleared.Contains(FirstBoss))
            return;
        var own = server.Ask(new TeamInfoRequest()).teamList!.Find(known => known.teamNum == team)!.Members.ToList();
        var free = statues.Where(statue => !own.Exists(member => member.charaTypeId == statue.charaTypeId))
            .OrderByDescending(static statue => statue.atk).ToList();
        for (int place = 0; place < own.Count; place++)
        {
            // True sorts before false, and the sort is stable, so his own type comes first and the
            // higher attack leads within each group. Whoever is taken leaves free, so nobody helps
            // twice: seven helpers spread as 3, 3 and 1.
            var helpers = free.OrderByDescending(statue => statue.statueType == own[place].statueType).Take(slots).ToList();
            free = [.. free.Except(helpers)];
            server.Ask(new EquipMultipleAssistRequest
            {
                teamNum = team, statueSeq = place + 1,
                statueList = [.. helpers.Select(static (statue, i) =>
                    new MultiEquipStatueReqInfo { equipSeq = i + 1, statueuId = statue.statueuId })],
            });
        }
    }

    void Wake()
    {
        // Eats refreshes items and statues, so each pass sees what is left. A refusal by the
        // server ends this item and goes on to the next.
        foreach (var (item, rare) in wakes)
            while (Has(item) > 0 && MainTeam().Find(statue => statue.rare == rare) is { } sleeper && Eats(sleeper, item, 1))
                awakened++;
    }

    /// <summary>Those without whom the next stages can't be entered: the stage says so, and from which level they are good there.</summary>
    IEnumerable<string> Needed() =>
        from stage in OpenStages()
        where !cleared.Contains(stage.stageId) && Dares(stage)
        from condition in stage.startConditionList
        where condition is { type: StartConditionType.StatueID, optionType: 1 }
        from statue in statues
        where BaseStatueInfo.IsSameFigure(statue.statueId, condition.value)
        select statue.statueId;

    void Feed()
    {
        // Fixed before the feeding: stages that come within reach as the levels rise wait for the
        // next call.
        var needed = Needed().ToHashSet();
        while (MainTeam().Concat(statues.Where(statue => needed.Contains(statue.statueId)))
            .Where(static statue => statue.level < statue.maxLevel).MinBy(static statue => statue.level) is { } hungry)
        {
            // The default 0 means that no food is left. The last kind is given up to five at a
            // time, the better ones singly, so that the lowest level is looked for again after
            // each.
            int item = food.FirstOrDefault(item => Has(item) > 0);
            if (item == 0 || !Eats(hungry, item, item == food[^1] ? Math.Min(Has(item), 5) : 1))
                return;
        }
    }

    bool Eats(StatueInfo statue, int item, int count)
    {
        bool done = server.Does(new StatueStrengtheningItemRequest
        {
            statueuId = statue.statueuId, useItemList = [new() { itemId = item, count = count }], goldRatioInteger = GrowthTax.Whole,
        });
        // Needed after a refusal too, as the loops that call this read Has and MainTeam again.
        Look();
        return done;
    }

    /// <summary>The way to the evolution first, then whatever is cheapest.</summary>
    void OpenSquares()
    {
        foreach (var statue in MainTeam())
            while (Next(server.Ask(new TreeListRequest { statueuId = statue.statueuId }).treeInfo!.squareList) is { } square
                && server.Does(new TreeSquareRequest { statueuId = statue.statueuId, squareId = [square.squareId], multiOpen = 1 }))
            {
                squares++;
                Look();
            }
    }

    SquareInfo? Next(List<SquareInfo> tree)
    {
        var open = tree.Where(static square => square.openFlg == TreeSquareState.Open).Select(static square => square.squareId).ToHashSet();
        var way = new HashSet<string>();
        var at = tree.Find(static square => square.squareEffectList!.squareEffectId == Evolution);
        // Walks from the evolution square back to the root, where no square before it is found.
        // The links must not form a ring, or this wouldn't end.
        for (; at is not null; at = tree.Find(square => square.squareId == at.beforeSquareId))
            way.Add(at.squareId);
        // What can't be paid is dropped before sorting, so a cheap square off the way is bought
        // while the next one on it is too dear. If both can be paid, one on the way for 2000 goes
        // before another for 500.
        return tree.Where(square => square.openFlg == TreeSquareState.Close && open.Contains(square.beforeSquareId) && CanPay(square))
            .OrderByDescending(square => way.Contains(square.squareId))
            .ThenBy(static square => square.openMaterialList.Where(static price => price.itemId == Gold).Sum(static price => price.count))
            .FirstOrDefault();
    }

    bool CanPay(SquareInfo square)
    {
        const int pocketMoney = 1000;
        var locks = square.unlockFlg == TreeSquareLockState.Lock ? square.lockList : [];
        // Gold must leave 1000 over: a price of 500 needs 1500. A locked square also asks for the
        // items of its lock.
        return square.openMaterialList.Concat(locks)
            .All(price => Has(price.itemId) >= price.count + (price.itemId == Gold ? pocketMoney : 0));
    }

    void Evolve()
    {
        // MainTeam returns a list of its own, so Look may replace statues during the loop.
        foreach (var statue in MainTeam())
            if (statue.evolutionFlg == EvolutionFlag.Enable && server.Does(new StatueEvolutionExecRequest { statueuId = statue.statueuId }))
            {
                evolved++;
                diary.Saw($"evolved {statue.statueId}");
                Look();
            }
    }
}
