/*
 * Plays random but repeatable battles, takes down the stored state as text along the way, and
 * checks that a battle begun from such a text ends like the one that was never interrupted. Quest
 * makes the same battle for a seed, AnyButton presses the same buttons in the same turn, and Play
 * joins the two, with or without a stored text. Further tests cover full HP at the start, going on
 * after paying, records of other battles, and healers. The constructor puts altered tables in
 * place that are shared with other tests, and Dispose puts the usual ones back.
 */
using System.Collections;

namespace Qov.dtbattle.Tests;

/// <summary>A program can end at any moment. The battle goes on where it stood.</summary>
public sealed class StoredBattleTests : IDisposable
{
    /// <summary>
    /// Quest draws from this list by index, so another order or length gives each seed a different
    /// battle.
    /// </summary>
    static readonly string[] characters = ["3040", "4000", "4010", "4020", "4080", "4110"];
    /// <summary>
    /// Choose filters this list and draws by index, so its order too decides what a seed presses.
    /// </summary>
    static readonly DTBattleButtonType[] buttons =
    [
        DTBattleButtonType.Attack, DTBattleButtonType.Skill1, DTBattleButtonType.Skill2, DTBattleButtonType.SpSkill1,
        DTBattleButtonType.SpSkill2,
        DTBattleButtonType.Assist, DTBattleButtonType.UnitChange, DTBattleButtonType.Cancel,
    ];

    /// <summary>Everybody has more HP the more stand beside him, and while he faces two or more; and one buff counts members.</summary>
    public StoredBattleTests()
    {
        // Emptied here, so that the errors asserted in Dispose come from this test alone.
        Log.Reset();
        var effects = GameTables.Table<AffectTable>("affect_table");
        effects.param.Add(new()
        {
            affectId = "HP_BY_MEMBERS", baseAffect = BaseAffectType.BASE_HP_RATECON,
            prvs = AffectCondition.PRVS_MEMBER_COUNT
        });
        effects.param.Add(new()
        {
            affectId = "HP_AGAINST_MANY", baseAffect = BaseAffectType.BASE_HP_RATECON,
            prvs = AffectCondition.PRVS_OVER_ENEMY
        });
        AffectTableManager.Use(effects);
        var abilities = GameTables.Table<AbilityDataTable>("dtbattle_ability_data_table");
        // Level 1 and level 10 have the same values, so the strength of the ability doesn't hang
        // on the level between them.
        abilities.paramList.Add(new() { abilityId = "CROWD", affectId = "HP_BY_MEMBERS", paramLv1 = [60], paramLv10 = [60] });
        abilities.paramList.Add(new()
        {
            abilityId = "CROWD", affectId = "HP_AGAINST_MANY", paramLv1 = [300, 0, 2],
            paramLv10 = [300, 0, 2]
        });
        AbilityDataTable.UseInTurnBattles(abilities);
        var skills = GameTables.Table<dtSkillDataTable>("dtbattle_skill_data_table");
        // Makes an existing buff depend on the number of members. That number can change during a
        // battle, so a value restored wrongly would show in the end result.
        skills.buffList.Find(static buff => buff.dtBuffId == "BUFF_ATTACK_UP")!.affectID = "DTAF_ATK_RATE_MEMBERS";
        dtSkillDataTable.Use(skills);
        AbilityDataTable.UseInActionBattles(GameTables.Table<AbilityDataTable>("ability_data_table"));
        AssistAbilityConditionTableData.Use(GameTables.Table<AssistAbilityConditionTableData>("assist_ability_condition_table"));
    }

    public void Dispose()
    {
        // Before the assertion, so that the tables are put back even when it fails.
        TurnWorld.UseTables();
        Assert.Empty(Log.Errors);
    }

    /// <summary>Any three against any four; the same for a seed.</summary>
    static BattleSceneControllerData Quest(int seed)
    {
        // One generator for all draws, used in a fixed order: three for the team, one for the
        // assist, four for the enemies. An added or moved draw changes all that follow. The same
        // character may be drawn several times.
        var random = new System.Random(seed);
        string Any() => characters[random.Next(characters.Length)];
        var team = GameTables.Team(Any(), Any(), Any());
        foreach (var role in GameConst.TeamMemberRoleList)
            team.GetStatueSetting(role)!.statueInfo!.dtAbilityList.Add(AbilityDataTable.GetDtParametor("CROWD"));
        var assist = GameTables.Statue<AssistStatueEquipInfo>(Any());
        assist.seq = 1;
        team.teamOrder!.leaderStatue!.assistStatueList.Add(assist);
        // The seed is also the stage's id, which makes Quest(1) and Quest(2) different quests to a
        // stored record.
        return new(seed, new() { stageId = $"{seed}", limitTurn = 60 })
        {
            teamInfo = team,
            areaInfoList = [GameTables.Area(Any(), Any()), GameTables.Area(Any(), Any())]
        };
    }

    /// <summary>Presses anything that can be pressed, the same in the same turn, and takes down what is stored before each.</summary>
    sealed class AnyButton(int seed) : IBattlePresentation
    {
        /// <summary>
        /// The turn of the last unit change; -1 lets one happen even in turn 0.
        /// </summary>
        int changedIn = -1;

        public BattleManager Battle = null!;
        public readonly List<string> Stored = [];
        /// <summary>
        /// Called once, right after the first state is taken down, and then forgotten.
        /// </summary>
        public Action? First;

        public bool HasPlayer => true;

        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
        {
            command.IsEventComplete = true;
            // Of the events in which characters are shown, only those during BattleUpdateInit are
            // taken. The state is kept as text, since the battle goes on changing its own data.
            if (type == CharacterProxyEventType.SetCharaPlayShowState && Battle.CurrentMode == BattleManager.Mode.BattleUpdateInit)
            {
                Stored.Add(Battle.backupData.ToText());
                First?.Invoke();
                First = null;
            }
        }

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            // The choice is handed over before the command is marked as done below, so whoever
            // waits for it finds the button already chosen.
            if (command is BattleUIInputCommand asked)
                asked.touchCallbackFunc(Choose(Battle.GetCharacter(asked.handle)!));
            command.IsEventComplete = true;
        }

        DTBattleButtonType Choose(Character character)
        {
            int turn = Battle.Blackboard.TotalTurnNum;
            // A unit change needs somebody alive at the back and is offered once in a turn. The
            // draw below depends on the turn alone, so without this rule the same change could be
            // chosen over and over in one turn.
            var usable = buttons.Where(button => character.CanUseSkill(button, true, false)
                && (button != DTBattleButtonType.UnitChange || changedIn != turn && Battle.GetAliveBackCharacterNum(TeamType.Player) > 0))
                    .ToList();
            // A new generator for each choice, made from seed and turn: seed 3 in turn 7 always
            // uses 3007. A generator that ran through the battle would stand elsewhere after a
            // restart, and the resumed battle would press other buttons.
            var chosen = usable[new System.Random(seed * 1000 + turn).Next(usable.Count)];
            if (chosen == DTBattleButtonType.UnitChange)
                changedIn = turn;
            return chosen;
        }
    }

    static (BattleManager Battle, List<string> Stored) Play(int seed, string? from = null)
    {
        var player = new AnyButton(seed);
        // The stored state is set after the battle is built and before it is played. The player
        // gets the same seed in both cases, or the ends couldn't be compared.
        player.Battle = new(Quest(seed), player) { backupData = DTBattleBackup.Read(from) };
        player.Battle.PlayOut();
        return (player.Battle, player.Stored);
    }

    [Fact]
    public void WhateverIsPressedAStoredBattleGoesOnToTheSameEnd()
    {
        const int Every = 12; // turn: all of them take half a minute
        List<string> different = [];
        for (int seed = 1; seed <= 50; seed++)
        {
            var (battle, stored) = Play(seed);
            // Each seed starts at another place, so that together they cover all turns: seed 5
            // resumes from entries 5, 17, 29 and so on, seed 12 from 0, 12, 24. The message counts
            // from one.
            for (int turn = seed % Every; turn < stored.Count; turn += Every)
                if (BattleTests.EndOf(Play(seed, stored[turn]).Battle) is var end && end != BattleTests.EndOf(battle))
                    different.Add($"seed {seed}, turn {turn + 1} of {stored.Count}:\n{BattleTests.EndOf(battle)}\n\n{end}");
        }
        Assert.True(different.Count == 0, $"{different.Count}: {different.FirstOrDefault()}");
    }

    [Fact]
    public void NobodyBeginsWounded()
    {
        var player = new AnyButton(1);
        var battle = player.Battle = new(Quest(1), player);
        List<string> wounded = [];
        // Looks at everybody when the first state is stored. The abilities added to the team raise
        // MaxHp, so whoever got the higher maximum without the HP to fill it would be listed.
        player.First = () => wounded.AddRange(battle.characterManager.All.Where(static one => one.Status.Hp != one.Status.MaxHp)
            .Select(static one => $"{one.Handle}: {one.Status.Hp} of {one.Status.MaxHp}"));
        battle.PlayOut();
        Assert.Empty(wounded);
    }

    /// <summary>Notes what is stored when the battle is lost, and gives up.</summary>
    sealed class GivesUp(BattleManager battle) : BaseBattleSceneController(battle)
    {
        public string Stored = "";

        protected override IEnumerator? OnContinueCheck()
        {
            // Taken down before the base class decides, so the text holds the battle as it was
            // lost and before anything is done about it. A later check would overwrite it.
            Stored = Battle.backupData.ToText();
            return base.OnContinueCheck();
        }
    }

    sealed class Watcher : IBattlePresentation
    {
        public GivesUp Controller = null!;
        /// <summary>
        /// The battle asks for its controller here, which is how the test gets hold of the stored
        /// text afterwards.
        /// </summary>
        BaseBattleSceneController IBattlePresentation.CreateSceneController(BattleManager battle) => Controller = new(battle);
    }

    /// <summary>Lost by the clock, paid to go on, and the program ended before anybody stood up: he doesn't pay twice.</summary>
    [Fact]
    public void WhoHasPaidGoesOnThoughTheProgramEnded()
    {
        const int limit = 6;
        // Built anew for each of the two battles, so that nothing the first one did to its data
        // reaches the second.
        BattleSceneControllerData Short() =>
            new(3, new() { limitTurn = limit })
            {
                teamInfo = GameTables.Team("4110", "4010"),
                areaInfoList = [GameTables.Area("4110", "4010")]
            };
        var watcher = new Watcher();
        new BattleManager(Short(), watcher).PlayOut();

        var data = Short();
        // The record comes from before the payment while the quest already counts one: this is the
        // state after a program that ended in between.
        data.continueCount = 1;
        var battle = new BattleManager(data) { backupData = DTBattleBackup.Read(watcher.Controller.Stored) };
        battle.PlayOut();
        // Six turns from the record and six that were paid for make twelve. A battle that ended at
        // once would stay at six.
        Assert.Equal(2 * limit, battle.Blackboard.TotalTurnNum);
    }

    /// <summary>A record of another quest counts as none, and a battle against players leaves the quest's in its place.</summary>
    [Fact]
    public void OnlyItsOwnRecordIsTakenUp()
    {
        // The last state that was stored in quest 1. It is offered to three battles, and
        // IsNewData, read back from each, tells whether it was taken up.
        string stored = Play(1).Stored[^1];
        Assert.False(new BattleManager(Quest(1)) { backupData = DTBattleBackup.Read(stored) }.backupData.IsNewData);
        Assert.True(new BattleManager(Quest(2)) { backupData = DTBattleBackup.Read(stored) }.backupData.IsNewData);
        Assert.True(new BattleManager(new BattleScenePVPControllerData(5,
            null))
        { backupData = DTBattleBackup.Read(stored) }.backupData.IsNewData);
    }

    /// <summary>Healers on both sides may not keep a battle going for ever.</summary>
    [Fact]
    public void HealersComeToAnEnd()
    {
        // The usual tables again, without the abilities and the changed buff from the constructor.
        TurnWorld.UseTables();
        // Six by six pairings, each with 4110 twice on both sides and played by the AI.
        var turns = characters.SelectMany(static own => characters, static (own, other) =>
        {
            var data = new BattleSceneControllerData(7, new() { limitTurn = 400 })
            {
                teamInfo = GameTables.Team("4110", own, "4110"),
                areaInfoList = [GameTables.Area("4110", other, "4110")], backupAutoMode = AutoMode.On
            };
            var battle = new BattleManager(data);
            battle.PlayOut();
            return battle.Blackboard.TotalTurnNum;
        }).ToList();
        // Reaching 400 would mean that only the limit had stopped the battle. The message lists
        // the turns of all pairings in the order in which they were played.
        Assert.True(turns.Max() < 400, string.Join(" ", turns));
    }
}
