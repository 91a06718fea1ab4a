/*
 * Compares the numbers shown by CharacterUIController with the HP the battle really takes. Panels
 * keeps its own account of HP, moves it by each ShowDamage number, and checks it against Status.Hp
 * when the next team panel comes, which then sets the account anew. Numbers only collects what is
 * shown for one skill made by hand. Both work without frames: Panels completes commands as they
 * arrive, so PlayOut runs a whole battle in one call.
 */
namespace Qov.dtbattle.Tests;

/// <summary>What the player reads of a battle.</summary>
public sealed class ShownNumbersTests
{
    /// <summary>Moves everybody's HP by nothing but the numbers that appear.</summary>
    sealed class Panels : IBattlePresentation
    {
        /// <summary>
        /// One controller for each acting character, kept between commands, because the results
        /// given at SkillActSetup are still needed when ActCharacter comes.
        /// </summary>
        readonly Dictionary<ObjectHandle, CharacterUIController> numbers = [];
        /// <summary>
        /// An account opens with the first team panel of a character; numbers shown for him before
        /// that are passed over.
        /// </summary>
        readonly Dictionary<ObjectHandle, long> hp = [];

        public BattleManager Battle = null!;
        /// <summary>
        /// How many comparisons and team totals there were, so that a battle in which nothing
        /// arrives can't pass.
        /// </summary>
        public int Compared, TeamTotals;

        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
        {
            command.IsEventComplete = true;
            if (command is not BattleCharacterPlayCommand play)
                return;
            if (!numbers.TryGetValue(play.handle, out var shown))
                numbers[play.handle] = shown = new(Battle);
            // Setup has to come first, as it hands over the totals that the hits are taken from.
            // At the end of a turn the heal is tested before the general case, which would catch
            // it too, and its loss is negated: -30 is drawn as a heal of 30.
            if (type == CharacterProxyEventType.SkillActSetup)
                shown.Init(play.skillResultList ?? []);
            else if (type == CharacterProxyEventType.ActCharacter && play.skillResultList is { Count: > 0 } results)
                Strike(shown, results);
            else if (play is TurnEndCommand { Heals: true } heal)
                shown.OnHealDrawOnly(heal.handle, -heal.HpLoss);
            else if (play is TurnEndCommand end)
                shown.OnDamageDrawOnly(end.handle, end.HpLoss);
        }

        /// <summary>Three hits that don't add up by themselves; what is left comes at the end of the skill.</summary>
        static void Strike(CharacterUIController shown, List<SkillResultInfo> results)
        {
            foreach (var result in results)
            {
                // Whole numbers: a total of 100 gives three hits of 30 and leaves 10. A total of 3
                // gives 0, and then, as with a heal, no hits are set.
                long third = result.hpDamageTotal * 3 / 10;
                if (third > 0)
                    shown.SetHitRate(result.targetHandle, result.category, [third, third, third]);
            }
            // Works on a copy, because drawing and ending the skill may change the targets while
            // the loop runs.
            foreach (var target in shown.Targets.ToList())
            {
                // Only two of the three hits are drawn. Of 100 that shows 60, and the end of the
                // skill has to bring the other 40; after it nothing may be left to draw.
                shown.OnDamageDraw(target, out _);
                shown.OnDamageDraw(target, out _);
                shown.OnEndActiveSkillEffect(target);
                Assert.False(shown.OnDamageDraw(target, out _));
            }
        }

        void IBattlePresentation.PushEvent(BattleUIEventType type, EventMessageData data)
        {
            var handle = data.Handle;
            TeamTotals += type == BattleUIEventType.ShowTurnMaxDamage ? 1 : 0;
            // Kept between 0 and MaxHp like real HP: a hit of 80 on 50 leaves 0, and a negative
            // number heals no further than the maximum.
            if (type == BattleUIEventType.ShowDamage && hp.TryGetValue(handle, out long before))
                hp[handle] = Math.Clamp(before - ((ShownDamage)data).Damage, 0, Battle.GetCharacter(handle)!.Status.MaxHp);
        }

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            command.IsEventComplete = true;
            if (command is not BattleUITeamCommand { character: var character } panel)
                return;
            // Compared before it is overwritten, so a wrong number is reported at the next panel
            // and doesn't spread into later comparisons.
            if (hp.TryGetValue(panel.handle, out long shown))
            {
                Assert.Equal(character.Status.Hp, shown);
                Compared++;
            }
            hp[panel.handle] = character.Status.Hp;
        }
    }

    [Fact]
    public void TheNumbersOfABattleAddUpToWhatEverybodyLost()
    {
        for (int seed = 1; seed <= 5; seed++)
        {
            var panels = new Panels();
            panels.Battle = new(TurnWorld.Quest(seed), panels);
            panels.Battle.PlayOut();
            // Asked of each battle by itself, so one seed can't make up for another in which
            // little was shown.
            Assert.True(panels.Compared > 50);
            Assert.True(panels.TeamTotals > 5);
        }
    }

    sealed class Numbers : IBattlePresentation
    {
        public readonly List<long> Shown = [], Sums = [];

        void IBattlePresentation.PushEvent(BattleUIEventType type, EventMessageData data)
        {
            if (type != BattleUIEventType.ShowDamage)
                return;
            Shown.Add(((ShownDamage)data).Damage);
            Sums.Add(((ShownDamage)data).Sum);
        }
    }

    [Fact]
    public void BothHalvesOfASkillAreSplitByThemselves()
    {
        var numbers = new Numbers();
        // This battle is never played; the controller only needs one through which its numbers
        // reach the presentation.
        var shown = new CharacterUIController(new(TurnWorld.Quest(1), numbers));
        var target = new ObjectHandle { Id = 1 };
        var half = new SkillResultInfo { targetHandle = target, hpDamageTotal = 100 };
        // Two results for the same target, 100 in category 0 and 1000 in category 1. Each category
        // has its own hits, so the 50s must not be measured against the 1000.
        shown.Init([half, half with { hpDamageTotal = 1000, category = 1 }]);
        shown.SetHitRate(target, 0, [50, 50]);
        shown.SetHitRate(target, 1, [500, 500]);
        var isLast = new List<bool>();
        while (shown.OnDamageDraw(target, out bool last))
            isLast.Add(last);
        Assert.Equal([50, 50, 500, 500], numbers.Shown);
        // The sum runs on across both halves: 50 and 50 make 100, then 500 more make 600 and 1100.
        // Only the fourth hit is the last one.
        Assert.Equal([50, 100, 600, 1100], numbers.Sums);
        Assert.Equal([false, false, false, true], isLast); // nobody falls before
    }
}
