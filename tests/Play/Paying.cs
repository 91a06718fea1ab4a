/*
 * Checks that each purchase changes the fighter it is meant for, in the battle of turns and in the
 * one by hand. The play first makes the player rich, then equips the team by requests, and then
 * goes through a table of purchases. Fighters starts both battles and describes each member as a
 * text of his values. The texts from before and after a purchase must differ for the member named
 * in the table.
 */
using Qov.Desktop;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

/// <summary>What a player has paid for has to arrive where it counts.</summary>
public static class Paying
{
    /// <summary>
    /// These lines are appended to start.csv. The empty line at the top makes the first entry begin
    /// on a line of its own, even if the file does not end with a line break. Of item 2003 the
    /// purchases use 1 + 9 + 9 + 1 = 20.
    /// </summary>
    const string Riches = """

        Statue,4080_01,1
        Money,20,900000
        Item,2003,50
        Item,2013,5
        Item,2101,200
        Item,2102,50
        Item,2103,9
        """;

    const string Turns = "STAGE_01_01_01", Action = "STAGE_02_01_01";

    /// <summary>Each kind of growth is bought, one after the other. The fighter whom it is for must be another one then, in both
    /// battles.</summary>
    [Play]
    public static void Growth_is_felt_in_both_battles(Session session)
    {
        var player = session.Player;
        // The world has to be changed before Start, so that the player begins with these riches.
        session.ChangeWorld(static world => File.AppendAllText(Path.Combine(world, "start.csv"), Riches));
        session.Start();
        session.GoTo(ScneType.Mypage);
        // Requests name a statue by the player's own statueuId, while the table uses statueId.
        // ToDictionary throws on a repeated key, so the player may have each statue only once
        // here.
        var statues = Ask(new StatueListRequest()).statueList
            .ToDictionary(static statue => statue.statueId, static statue => statue.statueuId);
        // A mind may be there several times; the first of each kind is taken, and the same one is
        // equipped and trained later.
        var minds = Ask(new MindListRequest()).mindList.DistinctBy(static mind => mind.mindId)
            .ToDictionary(static mind => mind.mindId, static mind => mind.minduId);
        // Equipping comes before the first look at the fighters, so that it is not mistaken for
        // growth. The statueSeq counts from 1, the member in the table from 0.
        Ask(new EquipMindRequest { teamNum = 1, statueSeq = 1, equipSeq = 1, minduId = minds["MIND_0001"] });
        Ask(new UnlockMindRequest()); // a place for minds that teach a skill
        Ask(new EquipMindRequest { teamNum = 1, statueSeq = 2, equipSeq = 5, minduId = minds["MIND_0004"] });
        Ask(new EquipMultipleAssistRequest
        {
            teamNum = 1, statueSeq = 3, statueList = [new() { equipSeq = 1, statueuId = statues["4080_01"] }],
        });

        (string What, int Member, System.Action Buy)[] growth =
        [
            ("a statue's levels", 0, () => Feed("4000_01", 2003)),
            ("its awakening", 0, () => Feed("4000_01", 2013)),
            ("a square that adds a value", 1, () => Open("4020_01", "craft_02", "craft_03")),
            ("one that trains a skill", 1, () => Open("4020_01", "craft_04")),
            ("a mind's training", 0, () => Train("MIND_0001")),
            ("that of one who teaches a skill", 1, () => Train("MIND_0004")),
            ("an assist's levels", 2, () => Feed("4080_01", 2003)),
            ("an evolution", 1, () => Ask(new StatueEvolutionExecRequest { statueuId = statues["4020_01"] })),
        ];
        var before = Fighters();
        foreach (var (what, member, buy) in growth)
        {
            buy();
            var after = Fighters();
            for (int battle = 0; battle < 2; battle++)
                Assert.True(before[battle][member] != after[battle][member],
                    $"{(battle == 0 ? Turns : Action)} doesn't feel {what}: {after[battle][member]}");
            // Each purchase is measured against the state just before it. Against the very first
            // state, the awakening would pass thanks to the levels bought before, since both
            // belong to member 0.
            before = after;
        }

        // A refused request ends the play with its name and status, so it can't look like a
        // purchase that is not felt.
        T Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new()
        {
            var reply = Api.Ask(request);
            player.Wait(() => !reply.IsConnecting, "the server");
            Assert.True(reply.Succeeded, $"{request.GetType().Name}: {reply.Status}");
            return reply.Param;
        }

        void Feed(string statue, int item) => Ask(new StatueStrengtheningItemRequest
        {
            statueuId = statues[statue], useItemList = [new() { itemId = item, count = 1 }], goldRatioInteger = GrowthTax.Whole,
        });

        void Train(string mind) => Ask(new MindStrengtheningItemRequest
        {
            minduIdBase = minds[mind], useItemList = [new() { itemId = 2003, count = 9 }], goldRatioInteger = GrowthTax.Whole,
        });

        void Open(string statue, params string[] squares) =>
            Ask(new TreeSquareRequest { statueuId = statues[statue], squareId = [.. squares], multiOpen = 1 });

        // What a blow and a turn are made of, for each member: in the battle of turns, then by hand.
        string[][] Fighters() => [OfTurns(), ByHand()];

        // Each look begins a new battle from home and leaves it unfinished. A better skill can
        // show here in how many turns it rests, and by hand in the power of its strikes.
        string[] OfTurns()
        {
            session.GoTo(ScneType.Mypage);
            var fight = new Fight(player);
            fight.Begin(Turns);
            // The characters are read only after the battle has asked for a first command.
            fight.UntilAsked();
            return [.. Fight.Battle!.teamManager.Members(dtbattle.TeamType.Player)
                .Select(static member => Fight.Battle.GetCharacter(member.handle)!.Status)
                .Select(static status => $"HP {status.MaxHp} attack {status.Offense} defence {status.Defense} rests "
                    + string.Join(' ', status.Skills.All.Select(static skill => skill.MaxCoolTurn)))];
        }

        string[] ByHand()
        {
            session.GoTo(ScneType.Mypage);
            var fight = new Fight(player);
            fight.Begin(Action);
            fight.UntilActs();
            var team = TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam)!;
            // Places 0 to 2 give the same order as the member numbers in the table, so one index
            // serves both battles.
            return [.. Enumerable.Range(0, 3).Select(place => (CharacterStatus)team.GetUnitCharacter(place)!.Status!)
                .Select(static status => $"HP {status.GetHpMax()} attack {status.GetOffensePower()} defence {status.GetDefensePower()} "
                    + $"strikes {string.Join(' ', status.skill.Select(static skill => skill.powerRate))}")];
        }
    }
}
