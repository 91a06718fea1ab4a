/*
 * Plays the action sets of the models, from each of their entries, and lists those that get stuck
 * in one state. The test loads tables and managers once; EntriesOf reads the entry numbers from a
 * set's state machine, and EndlessState plays one entry with fresh fighters and returns the state
 * it hangs in, or null. Each entry is played at two times of day, with and without an opponent.
 * The runs share the battle singletons, so EndlessState clears up before and after itself.
 */
using System.Numerics;
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.Tests.Battle;

/// <summary>Whatever a figure begins comes to an end by itself: otherwise it stands there, and the battle with it.</summary>
public sealed class EndTests : EngineTest
{
    const double Frame = 1 / 30.0;
    /// <summary>
    /// Counted in steps of Frame: 240 are 8 seconds in one state, 450 are 15 seconds for a whole
    /// set.
    /// </summary>
    const int LongestState = 240, LongestSet = 450;

    /// <summary>Here one stands until the player wants something.</summary>
    static readonly string[] standing = ["IDLE", "IDLE_CLAN"];

    [Fact]
    public void EverySetOfEveryModelEndsIndoorsAndOut()
    {
        ActionWorld.Create();
        CommonUIManager.CreateInstance();
        ActionWorld.UseTables();
        ActionText.Use();
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        FrameEventManager.CreateInstance();
        VorlanQuestManager.CreateInstance();
        BulletManager.CreateInstance();
        ReactionTable.Use(default, GameTables.Table<ReactionTable>("reaction_table_normal"));
        var store = StatueActionResourceManager.Instance;
        // Gathered instead of asserted one by one, so that a single run names every stuck set.
        var stuck = new List<string>();
        foreach (string model in ActionText.Models)
            foreach (string set in store.GetActionSetNames(model).Except(standing))
                foreach (int entry in EntriesOf(store.SearchGetActionSetData(model, HashString.Create(set))))
                    foreach (var time in (AreaMapTimeType[])[AreaMapTimeType.Night, AreaMapTimeType.RoomNight])
                        foreach (bool isAlone in (bool[])[false, true])
                            if (EndlessState(model, set, entry, time, isAlone) is { } state)
                                stuck.Add($"{model} {set} {entry}: {state}, {time}{(isAlone ? ", alone" : "")}");
        Assert.Empty(stuck);
    }

    /// <summary>
    /// An entry is an event name made of the prefix and a number: the prefix followed by 3 gives 3.
    /// A set without such an event yields no run, and a suffix that is no number throws.
    /// </summary>
    static IEnumerable<int> EntriesOf(MachineTemplate? set) => set is null ? []
        : set.States.SelectMany(static state => state.On).Distinct()
            .Where(static happening => happening.StartsWith(GameConst.ActionSetEntryEventNamePrefix, StringComparison.Ordinal))
            .Select(static happening => int.Parse(happening[GameConst.ActionSetEntryEventNamePrefix.Length..]));

    /// <summary>The state that waits for something that never comes.</summary>
    static string? EndlessState(string model, string set, int entry, AreaMapTimeType time, bool isAlone)
    {
        BattleManager.Instance.timeStopManager.Clear();
        BattleManager.Instance.SetMapInfo("map", time);
        var hero = Fighter(model, CharacterSide.Enemy, default); // whose special skills open no scene
        var enemy = isAlone ? null : Fighter("4010_0_dafwin", CharacterSide.Player, new(0, 0, 2));
        Game.Step(Frame);
        hero.ForceChangeTargetObject(enemy);
        var controller = hero.ActionController!;
        controller.ChangeActionSetDirect(HashString.Create(set), entry, ActionSetPriority.ActionFlow);
        // The id is read after the change, so it belongs to this set. As soon as another set takes
        // over, the id differs and the loop ends.
        int run = controller.CurrentActionSetExecId, waited = 0;
        string? state = null;
        for (int steps = 0; steps < LongestSet && waited < LongestState && controller.CurrentActionSetExecId == run; steps++, waited++)
        {
            // Asked for on each step, because a set may lead into another mode, and modes can hold
            // a pause that only the fight lifts.
            BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
            Game.Step(Frame);
            if (controller.machine.ActiveState != state)
                (state, waited) = (controller.machine.ActiveState, 0);
        }
        var last = controller.machine.Template!.States.FirstOrDefault(one => one.Name == state);
        // Standing for 240 steps counts only if the state fires an event itself. A set that keeps
        // changing states until step 450 isn't reported.
        bool isEndless = waited == LongestState && last?.Actions.Any(static action => action is FsmEventFireAction) == true;
        GameObjectManager.Instance.DeleteAllObject();
        Game.Step(Frame);
        return isEndless ? state : null;
    }

    static CharacterObject Fighter(string model, CharacterSide side, Vector3 place)
    {
        var made = ActionWorld.Fighter(side);
        var item = made.Object;
        item.Position = place;
        item.Add<GamePlayPad>();
        item.Add<CapsuleShape>().Radius = 0.3f;
        item.Add<Body>();
        var animator = item.Add<AnimatorController>();
        var machine = item.Add<StateMachine>();
        var controller = item.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) = (machine, animator);
        // The components are in place before the model is set. Its first four characters name the
        // skills: 4010_0_dafwin gets SKILL_4010_00 to SKILL_4010_03.
        made.SetCharacterId(model);
        for (int skill = 0; skill < 4; skill++)
            ((CharacterStatus)made.Status!).SetSkill(GameConst.GetSkillTypeFromSkillArray(skill),
                new SkillInfo { skillId = $"SKILL_{model[..4]}_{skill:00}", skillLevel = 1 });
        return made;
    }
}
