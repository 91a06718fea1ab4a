/*
 * Tries single actions and conditions on a character by installing small state machines made in
 * code, without loading a set. The constructor gives two fighters a pad, an animator, a machine
 * and a controller, with the enemy 3 away along Z. Conditions are asked by
 * FsmEventFireAction.Sweep and judged by the state that their event leads to; actions take effect
 * during Install or in the next game step and are judged by what changed on the character or its
 * partner. The long list of conditions shares one pair of fighters, so its order matters.
 */
using System.Numerics;
using GwSystem.GwMotora;

namespace Qov.Tests.Battle;

/// <summary>What single actions and conditions make of the character that they find.</summary>
public sealed class ActionTests : EngineTest
{
    /// <summary>
    /// Stands in the expected column for a condition that has to stay silent.
    /// </summary>
    const string Nothing = "";

    readonly CharacterObject fighter;
    /// <summary>
    /// The fighter's target, and also its pair in the tests that set it so.
    /// </summary>
    readonly CharacterObject enemy;

    public ActionTests()
    {
        ActionWorld.Create();
        CollisionManager.CreateInstance();
        StatueActionResourceManager.CreateInstance();
        fighter = ActionWorld.Fighter(CharacterSide.Player);
        enemy = ActionWorld.Fighter(CharacterSide.Enemy);
        // The expected distances rest on this 3: a limit of 3 is met and 2.9 is not, and a warp
        // 1.5 behind the enemy ends at 4.5.
        enemy.Position = new Vector3(0, 0, 3);
        // The enemy needs a controller too, since messages to a pair arrive there.
        foreach (var who in (CharacterObject[])[fighter, enemy])
        {
            who.Object.Add<GamePlayPad>();
            var (animator, machine) = (who.Object.Add<AnimatorController>(), who.Object.Add<StateMachine>());
            var controller = who.Object.Add<QovCharacterActionController>();
            (controller.animatorController, controller.machine) = (animator, machine);
        }
    }

    /// <summary>Each is asked once. The table says what the character is like, and the event that the condition then sends.</summary>
    [Fact]
    public void Conditions_send_their_events()
    {
        fighter.ForceChangeTargetObject(enemy);
        var status = (CharacterStatus)fighter.Status!;
        // The digits at the end of a skill id name the event: 01 in Skill1 gives DoSkill01, 63 in
        // Skill2 gives DoSkill63.
        status.SetSkill(SkillSlotType.Attack, new SkillInfo { skillId = "SKILL_4000_00", isInit = true });
        status.SetSkill(SkillSlotType.Skill1, new SkillInfo { skillId = "SKILL_4000_01", isInit = true });
        status.SetSkill(SkillSlotType.Skill2, new SkillInfo { skillId = "SKILL_4000_63", isInit = true });
        status.SetSkill(SkillSlotType.MindSkill, new SkillInfo { skillId = "SKILL_4000_11", isInit = true });
        var (pad, controller, animator) = (fighter.Pad!, fighter.ActionController!, fighter.Get<AnimatorController>()!);
        // The clip carries the character's id in its name, while the condition below asks for RUN
        // alone. It lasts 1 s, from which the times below are reckoned.
        var clip = new AnimationData(new Clip("4000_0_ilvaro_RUN", 1, false, []));

        Check(new FsmEventDoAttack(), "DoAttack", () => pad.HoldAttack = true);
        // The same held button as above, but this input type wants a fresh push.
        Check(new FsmEventDoAttack { inputType = FsmEventDoAttack.InputType.Push }, Nothing, () => pad.HoldAttack = true);
        Check(new FsmEventDoSkill(), "DoSkill01", () => (pad.PushSkill1, pad.PushSkill2) = (true, true)); // the lower button wins
        Check(new FsmEventDoSkill(), "DoSkill63", () => pad.PushSkill2 = true);
        Check(new FsmEventDoSkill(), Nothing, () => pad.PushSkill3 = true); // no set belongs to 11
        // The stick has to be pushed far enough: 0.2 makes him run, 0.1 in the next case doesn't.
        Check(new FsmEventDoRun(), "DoRun", () => pad.StickStrength = 0.2f);
        Check(new FsmEventDoRun(), Nothing, () => pad.StickStrength = 0.1f);
        Check(new FsmEventDoStep(), "DoStep", () => pad.StickFlickVelocity = new Vector2(0, 1001));
        Check(new FsmEventStickTouchDown(), "NotStickTouchDown");
        Check(new FsmEventDoSkillHold { skillButton = SkillSlotType.Special1 }, "SkillButtonHold", () => pad.HoldSp1 = true);
        Check(new FsmEventDoSkillHold { checkCurrentSkillButton = true }, Nothing);

        // This and the next two are asked before the clip is played. A wait for played time or for
        // the next blow is then over at once, while a wait for the end of a clip goes on.
        Check(new FsmEventAnimationPlayedSec(), "AnimationSec");
        Check(new FsmEventAnimationEnd(), Nothing);
        Check(new FsmEventAttackContinue { waitForAnimationEnd = false }, "AttackEnd");
        animator.Play(clip, 0);
        // Leaves 0.2 s of the clip, so a limit of 0.1 s left isn't reached yet.
        animator.UpdateAnimation(0.8f);
        Check(new FsmEventAnimationPlaySecLeft { secLeft = 0.1f }, Nothing);
        Check(new FsmEventAnimationPlaySecLeft { checkType = FsmEventAnimationPlaySecLeft.CheckType.SpSkillCutScene }, "AnimationSecLeft");
        Check(new FsmEventCurrentAnimationName { animationName = "RUN" }, "AnimationName");
        // At 0.8 s the link time of 0.7 is past and the push leads to the next blow; with 0.9 the
        // same push is too early.
        Check(new FsmEventAttackContinue { linkSec = 0.7f }, "AttackContinue", () => pad.PushAttack = true);
        Check(new FsmEventAttackContinue { linkSec = 0.9f }, Nothing, () => pad.PushAttack = true);
        // 1.8 s in all goes beyond the clip's 1 s and brings it to its end.
        animator.UpdateAnimation(1);
        Check(new FsmEventAnimationEnd(), "AnimationEnd");

        Check(new FsmEventTargetDistance { distance = 3 }, "TargetDistance");
        Check(new FsmEventTargetDistance { distance = 2.9f }, Nothing);
        Check(new FsmEventTargetInAttackRange(), Nothing);
        Check(new FsmEventReactionContinueTimeEnd(), "ReactionTimeEnd");
        Check(new FsmEventActionStage { compareType = GwSystem.GwUtil.MathUtil.CompareType.Less, actionStage = 1 }, "ActionStage");
        Check(new FsmEventCharacterSide(), "Player");
        Check(new FsmEventStanAffect(), "StanAffect"); // it asks for somebody whom nothing holds
        Check(new FsmEventStanAffect { checkStanExist = true }, Nothing);
        Check(new FsmEventSkillLevel { skillLevel = 1 }, "SkillLevel");
        // Two messages are received together, and the condition picks its own out of them.
        Check(new FsmEventPairCharacterMessage { eventName = "Ready", message = PairCharacterMessage.AttackReady }, "Ready",
            () => controller.ReceivePairCharacterMessage(PairCharacterMessage.AttackReady | PairCharacterMessage.CommonMessageA));
        // With no pair set, the pair counts as invisible. The case with a pair follows further
        // down.
        Check(new FsmEventPairCharacterVisibility { eventNameInvisible = "Alone" }, "Alone");
        Check(new FsmEventRandomTargetWarpLimit(), "RandomTargetWarpLimit");
        Check(new FsmEventSkillCharacterMessage { eventName = "Done", message = SkillCharacterMessage.AttackFinish }, "Done",
            () => controller.ReceiveSkillCharacterMessage(SkillCharacterMessage.AttackFinish));
        Check(new FsmEventFsmEntryId(), "EntryId");
        Check(new FsmEventRarity { compareType = GwSystem.GwUtil.MathUtil.CompareType.Greater, rarity = 3 }, Nothing);
        Check(new FsmEventStatuePersonalId { checkPersonalId = [1, 0] }, "PersonalId");
        Check(new FsmEventStatueClassificationId { classificationId = 1 }, Nothing);
        Check(new FsmEventAnimationLoopCount { loopCount = 1 }, Nothing);
        Check(new FsmEventRandomDamageAnimation { eventNames = ["Hurt"] }, "Hurt");
        Check(new FsmEventAttackDealtCount(), Nothing); // not even 0, as long as nobody is hit
        Check(new FsmEventIsSolitary(), Nothing);
        Check(new FsmEventIsSupportCharacter(), "SupportCharacter", () => fighter.Attribute = CharacterAttribute.Support);
        Check(new FsmEventIsMapGimmickCharacter(), "MapGimmick", () => fighter.Attribute = CharacterAttribute.MapGimmick);
        // Clear resets the pad but not the attribute, so it has to be put back by hand.
        fighter.Attribute = CharacterAttribute.None;
        Check(new FsmEventCharacterTouch(), "CharacterTouch", () => fighter.MyPageTouch = true);
        Check(new FsmEventPairCharacterDistance { distance = 3 }, Nothing);
        // The same question as before, now with a partner exactly 3 away.
        fighter.PairCharacter = enemy;
        Check(new FsmEventPairCharacterDistance { distance = 3 }, "PairDistance");
        Check(new FsmEventPairCharacterVisibility { eventNameVisible = "Beside" }, "Beside");
        fighter.PairCharacter = null;
        Check(new FsmEventIsTimeStopUsing(), Nothing);
        // The fighter holds the time stop himself, and as one that can't be reversed, which the
        // narrower question after the next has to turn down.
        BattleManager.Instance.timeStopManager.TryBeginTimeStop(fighter, 1, cannotReverse: true, playTimeStopTimeline: false);
        Check(new FsmEventIsTimeStopUsing(), "TimeStopUsing");
        Check(new FsmEventIsTimeStopUsing { checkOnlyReversableTimeStop = true }, Nothing);
        // Ended here so that the conditions that follow aren't asked in stopped time.
        BattleManager.Instance.timeStopManager.TryEndTimeStop(fighter);
        // Stays near the end of the list, because the cases above need a living target.
        enemy.Status!.ForceKill();
        Check(new FsmEventTargetChangedInActionSet(), "TargetChanged");
        fighter.ForceChangeTargetObject(null);
        Check(new FsmEventTargetDistance(), "TargetDistance"); // no target counts as near

        // Asks one condition in a machine of two states: Ask holds it, and Answer is reached by
        // the expected event.
        void Check(FsmEventFireAction condition, string expected, Action? arrange = null)
        {
            // The pad is emptied before the case sets its own buttons. Everything else that a case
            // changes, such as pair, target or clip, is carried over to the later ones.
            pad.Clear();
            arrange?.Invoke();
            string name = condition.GetType().Name;
            var machine = controller.machine;
            machine.Install(new("asked", new MachineState("Ask", condition), new MachineState("Answer") { On = [expected] }));
            // Asks the condition directly, without a game step, so that no time passes between the
            // cases.
            FsmEventFireAction.Sweep(machine, actionPause: false);
            // Answer is reached by an event of the right name only. Staying in Ask isn't proof of
            // silence, since an event of another name would end there as well; EventFired settles
            // that.
            Assert.True(machine.ActiveState == (expected == Nothing ? "Ask" : "Answer"), $"{name} doesn't send '{expected}'");
            if (expected == Nothing)
                Assert.False(((FsmEventFireAction)machine.ActiveActions[0]).EventFired, name);
        }
    }

    [Fact]
    public void Actions_change_their_character_or_the_one_beside_it()
    {
        fighter.PairCharacter = enemy;
        fighter.ForceChangeTargetObject(enemy);
        fighter.ActionController!.ClearActionSetRequests(); // else it begins to idle
        // The actions begin during Install, so stage, charge and rotation can be checked before
        // any frame runs.
        fighter.ActionController.machine.Install(new("all", new MachineState("Do",
            new DoChangeActionStage { actionStage = 3 }, new DoChangeChargeLevel { chargeLevel = 2, max = true },
            new DoChangeSpSkillVariation { spSkillVariation = 4 }, new DoRotateCharacter { yawRotation = 90 },
            new DoSendPairCharacterMessage { message = PairCharacterMessage.AttackReady })));
        Assert.Equal((3, (2, true), 4), (fighter.ActionStage, fighter.ChargeLevel, fighter.SpSkillVariation));
        // A yaw of 90 degrees turns the view from the Z axis to the X axis.
        Assert.Equal(1, fighter.Forward.X, 0.001f);
        Assert.False(enemy.ActionController!.IsPairCharacterMessage(PairCharacterMessage.AttackReady)); // once all have acted
        Game.Step();
        Assert.True(enemy.ActionController.IsPairCharacterMessage(PairCharacterMessage.AttackReady));
    }

    /// <summary>A set may ask for anything, also for what belongs to the other battle: nobody takes harm.</summary>
    [Fact]
    public void Every_action_can_begin_and_end_anywhere()
    {
        fighter.ForceChangeTargetObject(enemy);
        var machine = fighter.ActionController!.machine;
        // Reflection finds the actions, so a new class is tested without being listed here. It
        // needs a constructor without parameters, as its fields keep their defaults.
        foreach (var type in typeof(GameAction).Assembly.GetTypes())
        {
            if (type.IsAbstract || !type.IsAssignableTo(typeof(GameAction)))
                continue;
            // A waiting request could replace the test's machine with a set of the controller's
            // own during the step.
            fighter.ActionController.ClearActionSetRequests();
            machine.Install(new("all", new MachineState("Do", (GameAction)Activator.CreateInstance(type)!),
                new MachineState("Rest") { On = ["Enough"] }));
            // A frame and a sweep let the action run before it is ended, so its beginning, its
            // running and its end are covered.
            Game.Step();
            FsmEventFireAction.Sweep(machine, actionPause: false);
            // Leads to Rest, which makes the action end in the regular way; the frame after it
            // brings out errors that show late.
            machine.SendEvent("Enough");
            Game.Step();
            // Checked after each type so that the message names the one that caused the error. All
            // types use the same fighter, so what one leaves behind is there for the next.
            Assert.True(Log.Errors.Count == 0, $"{type.Name}: {string.Join('\n', Log.Errors)}");
        }
    }

    /// <summary>It warps behind its target; a wall between them stops it.</summary>
    [Theory]
    [InlineData(false, 4.5f)]
    [InlineData(true, 3.5f)]
    public void A_warp_stops_at_a_wall(bool hasWall, float z)
    {
        fighter.ForceChangeTargetObject(enemy);
        if (hasWall)
        {
            var wall = new SceneObject("wall") { Position = new Vector3(0, 0, 4), Layer = (int)CollisionLayer.MapWall };
            // Centred on 4 and 1 deep, the wall begins at 3.5, between the enemy at 3 and the goal
            // at 4.5. That face is where the warp has to stop.
            wall.Add<BoxShape>().Size = new Vector3(6, 4, 1);
            // The wall gets a frame before the warp looks for it, as the warp itself takes place
            // during Install.
            Game.Step();
        }
        fighter.ActionController!.machine.Install(new("warp", new MachineState("Warp",
            new DoPositionWarp { warpTarget = DoPositionWarp.WarpTarget.Target, offsetLength = 1.5f })));
        Assert.Equal(z, fighter.Position.Z, 0.02f);
    }

    /// <summary>Its target first, then whom it would choose next: rather one before it than a nearer one behind it.</summary>
    [Theory]
    [InlineData(3, 9, "3 5 -4")]
    [InlineData(2, 9, "3 5")]
    [InlineData(3, 4.5f, "3 -4 3")]
    [InlineData(3, 2, "0 0 0")] // nobody is near enough: it stays
    public void A_random_warp_goes_round_among_the_enemies(int count, float range, string places)
    {
        // With the target at 3 there are now enemies before and behind the fighter. A range of 4.5
        // leaves out the one at 5, so the round is 3, -4 and then 3 again.
        foreach (float z in (float[])[-4, 5])
            ActionWorld.Fighter(CharacterSide.Enemy).Position = new(0, 0, z);
        fighter.ForceChangeTargetObject(enemy);
        List<float> seen = [];
        fighter.RandomTargetWarp.Setup(count, range, searchFromPair: false);
        // Failed tries count toward the limit as well; with a range of 2 nobody is found, and the
        // loop still ends after three.
        while (!fighter.RandomTargetWarp.TargetGetTryCountLimitReached)
            seen.Add(fighter.RandomTargetWarp.TryGetNextRandomTargetWarpPosition(out var target) ? target!.Position.Z : 0);
        Assert.Equal(places, string.Join(' ', seen));
    }
}
