/*
 * Plays a character through its pad and action controller, one game frame at a time, and checks
 * which action set, state or status comes of it. The constructor builds the world and two fighters
 * and lets three frames pass. A test then presses buttons through Press, files requests through
 * Ask, or forces a set with ChangeActionSetDirect, and moves time on with Step. Sets are compared
 * as hashes made by Set, states by their plain names. The frame counts belong to the expectations:
 * they place a press inside or after a blow, so a change in a set's timing can fail a test whose
 * logic still holds.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.ActionSetPriority;

namespace Qov.Tests.Battle;

/// <summary>A character and its pad, with the game's own sets: what is pressed, and what becomes of it.</summary>
public sealed class ActionControllerTests : EngineTest
{
    const float Frame = 1f / 60;

    /// <summary>
    /// The fighter is on the player's side at the origin and gets the input; the enemy starts 1.4
    /// further along Z, and its pad is left alone.
    /// </summary>
    readonly CharacterObject fighter, enemy;

    /// <summary>
    /// The world and its tables come before the fighters. Three frames run before a test's own
    /// code, so tests measure started sets as a difference from a count that they take first.
    /// </summary>
    public ActionControllerTests()
    {
        ActionWorld.Create();
        ActionWorld.UseTables();
        ActionText.Use();
        (fighter, enemy) = (Fighter(CharacterSide.Player, 0), Fighter(CharacterSide.Enemy, 1.4f));
        Step(3);
    }

    QovCharacterActionController Controller => fighter.ActionController!;
    GamePlayPad Pad => fighter.Pad!;
    /// <summary>
    /// The names come from the sets themselves, such as Blow1 or Wide, so renaming a state there
    /// breaks the tests that read it.
    /// </summary>
    string? State => Controller.machine.ActiveState;

    /// <summary>
    /// Builds a fighter with the components a played character needs. The controller gets its state
    /// machine and animator here by hand, before the character id is set.
    /// </summary>
    static CharacterObject Fighter(CharacterSide side, float z)
    {
        var made = ActionWorld.Fighter(side);
        var item = made.Object;
        item.Position = new Vector3(0, 0, z);
        item.Add<GamePlayPad>();
        var animator = item.Add<AnimatorController>();
        var machine = item.Add<StateMachine>();
        var controller = item.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) = (machine, animator);
        made.SetCharacterId("4000_0_ilvaro");
        // Array places 0 to 3 are turned into slots and get SKILL_4000_00 to SKILL_4000_03. The
        // last two digits return in the set's name: the skill in Skill1 is later seen as SKILL_01.
        for (int skill = 0; skill < 4; skill++)
            ((CharacterStatus)made.Status!).SetSkill(GameConst.GetSkillTypeFromSkillArray(skill),
                new SkillInfo { skillId = $"SKILL_4000_{skill:00}", skillLevel = 1 });
        return made;
    }

    /// <summary>
    /// Advances the whole game, so the enemy, blows and stopped time move on together with the
    /// fighter.
    /// </summary>
    static void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            Game.Step();
    }

    /// <summary>A button is down for one frame.</summary>
    void Press(Action<GamePlayPad> push)
    {
        push(Pad);
        Step();
        // Without this the button would stay down in the frames that follow, and one press would
        // count as many. Clear also lets go of the stick.
        Pad.Clear();
    }

    static HashString Set(string name) => HashString.Create(name);

    /// <summary>
    /// Files the requests in the order of the text and runs no frame in between, so those that wait
    /// compete in the same Step of the caller.
    /// </summary>
    void Ask(string wishes)
    {
        foreach (string wish in wishes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // "DAMAGE_S:10" gives a name and a priority. A third part makes the request instant by
            // being there at all; its wording isn't read.
            string[] parts = wish.Split(':');
            var request = new ActionSetRequest(Set(parts[0]), 0, int.Parse(parts[1]));
            Controller.RequestChangeActionSet(request, solveInstantly: parts.Length > 2);
        }
    }

    /// <summary>SET:PRIORITY, and ":now" for one that doesn't wait its turn. Two more sets are run: each counts.</summary>
    [Theory]
    [InlineData("STEP:0 DAMAGE_S:10 DAMAGE_B:10", "DAMAGE_S", 1)] // the first of the most urgent
    [InlineData("RUN:0 RUN:0 RUN:0 RUN:0 RUN:0 RUN:0 RUN:0 STEP:0 DIE:100", "RUN", 1)] // nobody hears a ninth
    [InlineData("STEP:0 GET_UP:0:now", "STEP", 1)] // one that waited is first, and drops the other
    [InlineData("GET_UP:0:now", "GET_UP", 1)]
    [InlineData("NOWHERE:0", "NOWHERE", 1)] // idles under the name that was asked for
    public void Of_all_wishes_one_is_granted(string wishes, string granted, int runs)
    {
        // The id rises with each set that starts, so the difference shows that the losing requests
        // were dropped and not merely played after one another.
        int before = Controller.CurrentActionSetExecId;
        // In the second case seven RUN and one STEP make eight requests, so DIE is the ninth and
        // is lost in spite of its 100. Among the eight, all at 0, the first one wins.
        Ask(wishes);
        Step();
        Assert.Equal(Set(granted), Controller.CurrentActionId);
        Assert.Equal(runs, Controller.CurrentActionSetExecId - before);
    }

    /// <summary>Each press comes while the blow before still swings.</summary>
    [Fact]
    public void An_early_press_strikes_on_and_a_skill_cuts_the_blows_short()
    {
        Press(static pad => pad.HoldAttack = true);
        Assert.Equal(Set("ATTACK"), Controller.CurrentActionId); // in the very frame
        Step(5);
        Press(static pad => pad.PushAttack = true);
        // Seven frames have passed since the first press. The second press is kept for later and
        // doesn't break the running blow.
        Assert.Equal("Blow1", State);
        Step(14);
        Assert.Equal("Blow2", State);
        Press(static pad => pad.PushSkill1 = true);
        // The skill, too, waits for its moment in the swing; twenty frames are enough for it to
        // take over from Blow2.
        Step(20);
        Assert.Equal(Set("SKILL_01"), Controller.CurrentActionId);
        Assert.Equal((1, 1), (Controller.CurrentActionEntryId, Controller.CurrentActionSetSkillId));
        // Counts the blow that the skill cut short: 2 here because Blow2 was running, 1 in the
        // test below, where the first blow is cut.
        Assert.Equal(2, Controller.CurrentActionCancelAttackStep);
        Assert.False(fighter.Status!.CanUseSkill(SkillSlotType.Skill1)); // it has been paid for
        // Nothing more is pressed, so the skill plays out and the fighter comes to rest by
        // himself.
        Step(90);
        Assert.Equal(GameConst.BattleIdleActionName, Controller.CurrentActionId);
    }

    /// <summary>Both were pressed during the first blow, in the moment in which it met somebody.</summary>
    [Fact]
    public void A_skill_comes_before_the_next_blow()
    {
        Press(static pad => pad.HoldAttack = true);
        Step(5);
        // At 60 frames a second 0.05 s is three frames, and the two presses take two, so both fall
        // into the hit stop and have to outlast it.
        Controller.StartHitStop(default, 0.05f);
        Press(static pad => pad.PushAttack = true);
        // Pressed after the attack on purpose: the skill must win by its rank, not by having come
        // first.
        Press(static pad => pad.PushSkill1 = true);
        Step(18);
        // The 1 shows that the skill came straight out of the first blow, with no second blow in
        // between.
        Assert.Equal((Set("SKILL_01"), 1), (Controller.CurrentActionId, Controller.CurrentActionCancelAttackStep));
    }

    /// <summary>Who reels can't strike, but a special skill answers.</summary>
    [Fact]
    public void A_special_skill_answers_a_blow()
    {
        ((CharacterStatus)fighter.Status!).SetSkill(SkillSlotType.Special1, new SkillInfo { skillId = "SKILL_4000_04", skillLevel = 1 });
        // Puts the fighter into the reeling set without a real hit, at the priority and with the
        // option of damage.
        Controller.ChangeActionSetDirect(Set("DAMAGE_B"), 0, Damage, ActionSetOption.Damage);
        // Skill and attack are down together, and neither may interrupt the reeling.
        Press(static pad => pad.PushSkill1 = pad.HoldAttack = true);
        Assert.Equal(Set("DAMAGE_B"), Controller.CurrentActionId);
        Press(static pad => pad.PushSp1 = true);
        Step(2);
        // SKILL_04 comes from the skill id put into Special1 above. The flag tells an answer given
        // while reeling from the same skill used freely.
        Assert.Equal((Set("SKILL_04"), true), (Controller.CurrentActionId, Controller.CurrentActionIsSpCounter));
    }

    /// <summary>He has pushed the stick once, early, and each blow comes just when he would have come to himself.</summary>
    [Theory]
    [InlineData("DAMAGE_S", 14)]
    [InlineData("DAMAGE_B", 29)]
    [InlineData("DAMAGE_HVY", 36)]
    public void Who_wants_to_step_out_of_a_row_of_blows_gets_out(string reels, int framesBetween)
    {
        Controller.ChangeActionSetDirect(Set(reels), 0, Damage, ActionSetOption.Damage);
        Press(static pad => pad.StickFlickVelocity = new(2000, 0));
        // The flick doesn't end the reeling at once. It is kept until the set lets the fighter go.
        Assert.Equal(Set(reels), Controller.CurrentActionId);
        // Together with the frame of the press, the step must have begun 15, 30 or 37 frames after
        // the blow. These numbers follow the length of each reeling set.
        Step(framesBetween);
        Assert.Equal(Set("STEP"), Controller.CurrentActionId);
        Step(90);
        Assert.Equal(Set("IDLE"), Controller.CurrentActionId); // once
    }

    [Fact]
    public void It_runs_as_long_as_the_stick_is_pushed()
    {
        (Pad.StickDir, Pad.StickStrength) = (Vector2.UnitX, 1);
        Step();
        // Taken once the run has begun. An equal id thirty frames later means that the held stick
        // keeps one run going and doesn't start the set anew each frame.
        int runs = Controller.CurrentActionSetExecId;
        Step(30);
        Assert.Equal((GameConst.BattleRunActionName, runs), (Controller.CurrentActionId, Controller.CurrentActionSetExecId));
        Pad.Clear();
        Step();
        Assert.Equal(GameConst.BattleIdleActionName, Controller.CurrentActionId);
    }

    /// <summary>The next clip begins while the one before stands still, and then has its own speed.</summary>
    [Fact]
    public void A_hit_stop_holds_whatever_clip_begins_meanwhile()
    {
        Controller.StartHitStop(default, 0.1f);
        Step(2);
        Controller.DoAction(new("RUN", loop: true, playSpeed: 1.5f, transitionSec: 0, applyRootMotion: false), 1.5f);
        Step(2);
        // Four frames have passed of a stop that lasts six at 60 frames a second, so the new clip
        // must not have moved from its start.
        Assert.Equal(0, Controller.animatorController.Current!.playedSec);
        Step(10);
        // The stop is over by now. The speed has to be the 1.5 of the new clip, not the one that
        // held when the stop began.
        Assert.Equal(1.5f, Controller.animatorController.Speed);
    }

    /// <summary>His victim is gone, or sinks, for a second.</summary>
    [Fact]
    public void Who_strikes_stands_still_for_his_own_time()
    {
        var blow = new SceneObject("blow").Add<AttackCollision>();
        // The two times lie far apart so that the result shows which one counts: eight frames
        // outlast 0.1 s but not 1 s.
        blow.Setup(fighter.Handle, new() { option = AttackData.Option.HitStopVanish, hitStopSec = 1, hitStopSecBase = 0.1f });
        // The message alone reports the hit to the striker; no collision takes place.
        ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, fighter.Object, new AttackDealtMessageData(enemy, blow));
        Assert.True(Controller.InHitStop);
        Step(8);
        Assert.False(Controller.InHitStop);
    }

    [Fact]
    public void A_clip_that_loops_drops_what_its_round_lasted_too_long_and_another_stops_at_its_end()
    {
        var animator = Controller.animatorController;
        var clip = new AnimationData(new Clip("round", 1, false, [])) { loop = true };
        animator.Play(clip, 0);
        // 0.7 and 0.7 make 1.4 s in a clip of 1 s. The 0.4 s left over is dropped, so the next
        // round starts at 0.
        animator.UpdateAnimation(0.7f);
        animator.UpdateAnimation(0.7f);
        Assert.Equal((0f, 1), (clip.playedSec, clip.playCount));
        int ends = 0;
        animator.OnAnimationEnd += _ => ends++;
        clip.loop = false;
        animator.Play(clip, 0);
        // The second update already passes the end. Two more follow to show that time stays at 1
        // and the end is reported once.
        for (int i = 0; i < 4; i++)
            animator.UpdateAnimation(0.7f);
        Assert.Equal((1f, 1, AnimationStatus.Finished), (clip.playedSec, ends, animator.Status));
    }

    /// <summary>Whatever a state permits or forbids ends with it, also if a blow ends it.</summary>
    [Fact]
    public void A_broken_state_leaves_nothing_behind()
    {
        var status = fighter.Status!;
        Controller.ChangeActionSetDirect(Set("SKILL_01"), 0, ActionFlow);
        Controller.machine.Install(null);
        status.RestartSkillCoolTime(SkillSlotType.Skill1);
        // The state to return to, read with no machine installed so that no action of a set has a
        // part in it.
        string nothing = Flags();
        Controller.machine.Install(new("all", new MachineState("All", new SetCanCharacterChange(), new SetCanUpdateTargetObject(),
            new SetIgnoreActionTarget(), new SetSkipSkillCoolTimeUpdate(),
            new SetCharacterAttackReceiveStatus { status = AttackReceiver.Status.Through }, new DoDisableCharacterCollisionDetect(),
            new DoExtendCharaterCollision { scale = Vector3.One })));
        // The words stand in the order in which Flags joins them. They are read without a frame in
        // between, as the actions take effect during Install.
        Assert.Equal("True True True Through 17 True", Flags());
        Controller.ChangeActionSetDirect(Set("DIE"), 0, Die);
        // Takes away the machine of DIE as well; otherwise its own actions could show in the flags
        // and hide whether the broken state cleaned up.
        Controller.machine.Install(null);
        Assert.Equal(nothing, Flags());

        string Flags() => string.Join(' ', status.CanPlayerCharacterChange(), status.CanUpdateTargetObject(), status.IsIgnoreTarget(),
            fighter.Get<AttackReceiver>()!.ReceiveStatus, fighter.Object.Layer,
            fighter.Object.Children.Any(static child => child.Get<BoxShape>() is { Enabled: true }));
    }

    /// <summary>Whoever has learned two skills begins his special one out of any blow, and answers while time stands still.</summary>
    [Fact]
    public void Who_has_learned_answers_at_any_moment()
    {
        fighter.SetCharacterId("4080_0_zanmire");
        fighter.SetFromServerData(new(new StatueInfo { statueId = "4080_01", hp = 1000 }, CharacterSide.Player));
        var status = (CharacterStatus)fighter.Status!;
        status.SetSkill(SkillSlotType.Special1, new SkillInfo { skillId = "SKILL_4080_03", skillLevel = 1 });
        StatueActionResourceManager.Instance.RegistStatueActionSetData("test", "4080_0_zanmire", new ActionSetSet(
            [ActionText.Machine("""<State name="Do" entry="1" loop="yes"/>""", "common_act_SKILL_03")])); // without its scene
        int learned = 0;
        // The rounds begin with 0, 1 and 2 skills learned, as one is learned after each check. So
        // the special skill fails twice and starts in the third round.
        foreach (string set in (string[])["DOWN", "DOWN", "SKILL_03"])
        {
            Controller.ChangeActionSetDirect(Set("DOWN"), 0, Damage, ActionSetOption.Damage);
            Press(static pad => pad.PushSp1 = true);
            Assert.Equal(Set(set), Controller.CurrentActionId);
            fighter.ExpertStage!.CanMemorizeSkill(Set($"skill {++learned}"), slip: false, SkillSlotType.Skill1);
        }
        Assert.True(Controller.CurrentActionIsSpCounter);
        Controller.ChangeActionSetDirect(Set("SKILL_01"), 0, ActionFlow);
        Assert.Equal("Wide", State); // what he has learned widens his own blows

        Controller.ChangeActionSetDirect(Set("IDLE"), 0, ActionFlow);
        // Turns the enemy toward negative Z, so a larger Z than his is behind his back. The
        // position check below relies on this.
        enemy.Rotation = Space.Rotation(new(0, 180, 0));
        Step(200); // whoever has answered can't be hit for a while
        BattleManager.Instance.timeStopManager.TryBeginTimeStop(enemy, 2, cannotReverse: false, playTimeStopTimeline: false);
        Step(2);
        Assert.True(status.IsTimeStop());
        var blow = new SceneObject("blow").Add<AttackCollision>();
        blow.Setup(enemy.Handle, new() { reactionType = AttackReactionType.DamageSmall, ownerSide = CharacterSide.Enemy });
        // Hands the blow straight to the receiver, so neither distance nor shapes decide whether
        // it hits.
        fighter.Get<AttackReceiver>()!.OnAttackCollide(blow);
        Step(2);
        // The answer does two things at once: it starts its own set and ends the enemy's stopped
        // time.
        Assert.Equal((Set("CHARACTERISTIC_COUNTER"), false), (Controller.CurrentActionId, status.IsTimeStop()));
        Assert.True(fighter.Position.Z > enemy.Position.Z); // behind him
        Assert.Equal(1000, status.GetHp());
    }

    /// <summary>However far the enemy is: he can't walk there first.</summary>
    [Fact]
    public void Some_skills_break_free_of_stopped_time()
    {
        var status = (CharacterStatus)fighter.Status!;
        status.SetSkill(SkillSlotType.Special1, new SkillInfo { skillId = "SKILL_4260_03", skillLevel = 1 });
        StatueActionResourceManager.Instance.RegistStatueActionSetData("test", "4000_0_ilvaro", new ActionSetSet(
            [ActionText.Machine("""<State name="Do" entry="0" loop="yes"/>""", "common_act_SKILL_03")])); // without its scene
        status.Step(60); // it is ready
        enemy.Position = new(0, 0, 9);
        BattleManager.Instance.timeStopManager.TryBeginTimeStop(enemy, 2, cannotReverse: false, playTimeStopTimeline: false);
        Step(2);
        // Makes sure that time really stands still for the fighter; without this the last check
        // could pass with nothing to break free of.
        Assert.True(status.IsTimeStop());
        Press(static pad => pad.PushSp1 = true);
        Step(2);
        Assert.Equal((Set("SKILL_03"), false), (Controller.CurrentActionId, status.IsTimeStop()));
    }

    [Fact]
    public void Who_dies_without_a_blow_falls_out_of_standing()
    {
        int deaths = 0;
        // Counts deaths of any character, so the 1 below also means that the death is announced
        // once and nobody else died.
        BattleManager.Instance.RegistBattleEvent((type, who, _, _) => deaths += type == BattleManager.BattleEventType.Dead ? 1 : 0);
        fighter.Status!.ForceKill();
        Step(2);
        // Entry 3 is the way into DIE for somebody who was standing and had no blow to throw him.
        Assert.Equal((Set("DIE"), 3, 1), (Controller.CurrentActionId, Controller.CurrentActionEntryId, deaths));
        Step(150);
        Assert.True(fighter.Status.IsKnockOut());
    }

    /// <summary>HP and life after each of two deadly blows.</summary>
    [Theory]
    [InlineData("", "0 out, 0 out")]
    [InlineData("BUFF_REVIVAL", "301 in, 0 out")] // once, with the last HP that it kept
    public void Whoever_is_to_rise_again_does(string buff, string expected)
    {
        fighter.Affect.SetBuff(Set(buff), 1, -1, fighter.Handle, SkillSlotType.Count);
        List<string> seen = [];
        for (int i = 0; i < 2; i++)
        {
            var blow = new SceneObject("blow").Add<AttackCollision>();
            blow.Setup(enemy.Handle, new()
            {
                fixedDamageBase = 9999, option = AttackData.Option.FixedDamageAbsolute, reactionType = AttackReactionType.DamageSmall,
                ownerSide = CharacterSide.Enemy,
            });
            fighter.Get<AttackReceiver>()!.OnAttackCollide(blow);
            // Removed before time goes on, so that one blow can't strike again during the 400
            // frames.
            blow.Object.Destroy();
            // Leaves time for the death, and for the rising where there is one, to finish before
            // HP and life are read.
            Step(400);
            seen.Add($"{fighter.Status!.GetHp()} {(fighter.Status.IsRetired() ? "out" : "in")}");
        }
        Assert.Equal(expected, string.Join(", ", seen));
    }
}
