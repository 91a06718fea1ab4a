/*
 * Works out what the open squares of a statue's growth tree do to its stats and skills, and takes
 * payment for things with a price. Grow scales the base stats by awakenings, then passes the open
 * squares to Apply; FullyGrown passes the whole tree. Apply changes the statue in place, and skill
 * squares go on to Practise, which keeps a running total in one ability of the statue. Pay doesn't
 * check anything, so Has must have said yes to the same prices first.
 */
namespace Qov.Server;

/// <summary>What a statue's growth tree has made of it.</summary>
public static class Trees
{
    extension(Call call)
    {
        // An id without a form gives an empty tree, so callers need no null check. The query is
        // lazy and goes through the squares again at each enumeration.
        public IEnumerable<Square> TreeOf(string statueId) =>
            call.World.Forms.TryGetValue(statueId, out var form)
                ? call.World.Squares.Where(square => form.tree.Contains(square.treeId)) : [];

        /// <summary>The squares that are open count, and so does what the statue may become.</summary>
        internal void Grow(StatueInfo statue, OwnedStatue owned)
        {
            // Awakened has to see the stats before Apply adds the squares' flat amounts; the other
            // way round those would be scaled too.
            statue.hp = GrowthRules.Awakened(statue.hp, owned.convergence);
            statue.atk = (int)GrowthRules.Awakened(statue.atk, owned.convergence);
            statue.def = (int)GrowthRules.Awakened(statue.def, owned.convergence);
            var open = call.TreeOf(owned.statueId).Where(square => owned.squares.Contains(square.squareId));
            Apply(statue, open);
            // A statue that becomes nothing keeps its evolution fields as they were.
            if (!call.World.Forms.TryGetValue(owned.statueId, out var form) || form.becomes == "")
                return;
            statue.evolutionFlg = EvolutionFlag.Enable;
            // Apply has no case for Evolution squares; they only count here, where one open square
            // is enough.
            statue.openEvolutionTreeFlg = call.World.OpensAll || open.Any(static square => square.effect == TreeEffect.Evolution)
                ? OpenEvolutionTreeFlag.Enable : OpenEvolutionTreeFlag.Disable;
            statue.evolutionLevel = form.level;
            statue.evolutionConvergence = form.awakenings;
            statue.evolutionUseGold = form.gold;
            statue.evolutionUseItemList = form.items.ConvertAll(price => call.Item(price.ItemId, price.Count));
        }

        /// <summary>The statue at its last level, with its whole tree.</summary>
        public T FullyGrown<T>(string statueId) where T : BaseStatueInfo, new()
        {
            // Only the tree is added here: no awakenings are scaled in and no evolution fields
            // filled, as Grow would do.
            var statue = call.World.StatueAt<T>(statueId, call.World.Statues[statueId].maxLevel);
            Apply(statue, call.TreeOf(statueId));
            return statue;
        }

        // Prices of the same item are summed first: 30 and 40 of one item need 70, so holding 50
        // fails although it covers either alone. The sum is a long so that large counts don't
        // overflow. No prices at all gives true.
        public bool Has(IEnumerable<Price> prices) => prices.GroupBy(static price => price.ItemId)
            .All(same => call.Player.Holds(same.Key) >= same.Sum(static price => (long)price.Count));

        /// <summary>Whoever calls it has looked before.</summary>
        public void Pay(IEnumerable<Price> prices)
        {
            // Gold is a field of the player, the rest are entries in his item list, which must
            // exist here. An entry that is used up stays in the list with count 0.
            foreach (var price in prices)
                if (price.ItemId == PurseItem.Gold)
                    call.Player.money -= price.Count;
                else
                    call.Player.items.Find(held => held.itemId == price.ItemId)!.count -= price.Count;
        }
    }

    static long Holds(this Player player, int itemId) => itemId == PurseItem.Gold ? player.money : player.CountOf(itemId);

    /// <summary>What it can do grows by such squares, not how strong it is.</summary>
    public static bool Teaches(TreeEffect effect) => effect is TreeEffect.Skill1 or TreeEffect.Skill2 or TreeEffect.Special1
        or TreeEffect.Special2 or TreeEffect.LeaderAbility or TreeEffect.AssistSkill;

    /// <summary>What these squares bring.</summary>
    public static void Apply(BaseStatueInfo statue, IEnumerable<Square> open)
    {
        foreach (var square in open)
            switch (square.effect)
            {
                case TreeEffect.Attack: statue.atk += square.param; break;
                case TreeEffect.Defence: statue.def += square.param; break;
                case TreeEffect.Hp: statue.hp += square.param; break;
                case TreeEffect.MindCapacity: statue.mindCapacity += square.param; break;
                // Places count from 0 in the skill lists, so these four squares raise the second
                // to fifth entries and leave the first alone.
                case TreeEffect.Skill1: Train(statue, 1, square.param); break;
                case TreeEffect.Skill2: Train(statue, 2, square.param); break;
                case TreeEffect.Special1: Train(statue, 3, square.param); break;
                case TreeEffect.Special2: Train(statue, 4, square.param); break;
                case TreeEffect.AssistSkill:
                    // A statue without an assist skill skips these two lines, but Practise below
                    // still counts the square.
                    statue.assistSkillInfo?.skillLevel += square.param;
                    statue.dtAssistSkillInfo?.skillLevel += square.param;
                    statue.assistAbilityList.ForEach(ability => ability.abilityLevel += square.param);
                    Practise(statue, square.param);
                    break;
                // Teaches counts this effect too, yet it doesn't go through Practise, so
                // PracticeOf stays the same.
                case TreeEffect.LeaderAbility:
                    statue.leaderAbilityInfo?.abilityLevel += square.param;
                    statue.dtLeaderAbilityInfo?.abilityLevel += square.param;
                    break;
            }
    }

    static void Train(BaseStatueInfo statue, int place, int levels)
    {
        // A statue with fewer skills has nothing at this place and is skipped; each list is looked
        // at by itself, as one may be shorter.
        statue.skillList.ElementAtOrDefault(place)?.skillLevel += levels;
        statue.dtSkillList.ElementAtOrDefault(place)?.skillLevel += levels;
        Practise(statue, levels);
    }

    const string practice = "DTAB_PRACTICE";

    /// <summary>Where turns are taken a skill's level only lets it rest less: so each square makes all skills hit harder there.</summary>
    static void Practise(BaseStatueInfo statue, int levels)
    {
        // The first skill square adds the entry and later ones raise it, so Practise adds no
        // second one.
        var ability = Practice(statue);
        if (ability is null)
            statue.dtAbilityList.Add(ability = new() { abilityId = practice });
        // Levels are added, not squares: one square with param 2 counts as much as two with param
        // 1.
        ability.abilityLevel += levels;
    }

    /// <summary>How many squares have made its skills better.</summary>
    public static int PracticeOf(BaseStatueInfo statue) => Practice(statue)?.abilityLevel ?? 0;

    static DtAbilityInfo? Practice(BaseStatueInfo statue) =>
        statue.dtAbilityList.Find(static ability => ability.abilityId == practice);
}
