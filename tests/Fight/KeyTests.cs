/*
 * Checks which keys of a clip or timeline are told, in which order, and what stops when its clip
 * does. The constructor registers four keys for the clip MOVE and subscribes Hear, which writes
 * the names of the keys into a list that the tests compare. Most courses are written as words,
 * which Do turns into calls on the animator, the event player or the messages of the fighter. The
 * animator has to move before the event player is updated, because the player reads how far the
 * clip has come.
 */
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.Tests.Battle;

/// <summary>When the keys of a clip happen. They tell their names.</summary>
public sealed class KeyTests : EngineTest
{
    /// <summary>
    /// All players report through the one event of FrameEventManager, so this list mixes whatever
    /// is running. Tests with two halves clear it in between.
    /// </summary>
    readonly List<string> happened = [];
    readonly BaseObject owner;
    readonly AnimatorController animator;
    readonly QovMotionFrameEventController events;

    public KeyTests()
    {
        ActionWorld.Create();
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        FrameEventManager.CreateInstance();
        // The keys lie at 0, 0.5, 0.6 and 1 second of a clip that lasts 1 second. "third" has a
        // condition with bit 3 set and so is heard only in stage 3; "again" alone repeats in later
        // rounds.
        FrameEventManager.Instance.RegistFrameEventData("test", new FrameEventAssetData
        {
            FrameMax = [new() { animName = "MOVE", frameMax = 60 }],
            GEACList =
            [
                new() { animName = "MOVE", GeneralActionName = "begin" },
                new() { animName = "MOVE", GeneralActionName = "again", beginSec = 0.5f, invokeEveryLoop = true },
                new() { animName = "MOVE", GeneralActionName = "third", beginSec = 0.6f, conditionsFlag = 1 << 3 },
                new() { animName = "MOVE", GeneralActionName = "end", beginSec = 1 },
            ],
        });
        FrameEventManager.Instance.FrameEventGeneralAction += Hear;
        owner = ActionWorld.Fighter(CharacterSide.Player);
        animator = owner.Object.Add<AnimatorController>();
        events = owner.Object.Add<QovMotionFrameEventController>();
        Game.Step();
    }

    public override void Dispose()
    {
        // The manager is reached through a static Instance, so a handler left behind could go on
        // writing into the list of a finished test.
        FrameEventManager.Instance.FrameEventGeneralAction -= Hear;
        // A blow may outlast its test, as in the "stop" case below, and would otherwise still be
        // there for the next one.
        AttackCollisionManager.Instance.Clear();
        base.Dispose();
    }

    void Hear(string name, float first, float second) => happened.Add(name);

    /// <summary>Words: play, loop, a new set, a stage; or seconds that pass.</summary>
    [Theory]
    [InlineData("play 0 0.4 0.2", "begin again")]
    [InlineData("play 0 3", "begin again end")] // what is left when it ends happens then, once
    [InlineData("loop 0 0.6 0.5 0.6", "begin again again")] // in the second round only what repeats
    [InlineData("play 0 play 0", "begin")] // the same clip in the same set: a round
    [InlineData("play 0 set play 0", "begin begin")]
    [InlineData("stage3 play 0 0.7", "begin again third")]
    [InlineData("stage2 play 0 0.7", "begin again")]
    public void Keys_happen_in_their_time(string course, string names)
    {
        // "loop 0 0.6 0.5 0.6" brings the clip to 0, 0.6, 1.1 and 1.7 seconds. It passes 0.5 in
        // the first round and 1.5 in the second, so "again" is heard twice. "begin" doesn't
        // repeat, and "end", at exactly 1, isn't heard when a loop goes past it.
        foreach (string word in course.Split(' '))
            Do(word);
        Assert.Equal(names, string.Join(' ', happened));
    }

    /// <summary>A clip that is replaced early still does what belongs to this step, and a round ends with its last key.</summary>
    [Fact]
    public void Where_turns_are_taken_no_key_is_lost()
    {
        var figure = new SceneObject("figure").Add<dtbattle.CharacterObject>();
        var clips = figure.Object.Add<AnimatorController>();
        var player = new MotionFrameEventPlayer(figure);
        clips.Play(new(new Clip("MOVE", 1, false, [])), 0);
        // The clip stands just before the key at 0.5 when it is replaced. OTHER has no keys, so
        // "again" can come only from MOVE.
        clips.UpdateAnimation(0.49f);
        player.Update();
        clips.Play(new(new Clip("OTHER", 1, false, [])), 0);
        player.Update();
        Assert.Equal(["begin", "again"], happened);
        // The first player is ended before the list is cleared, so that it can add nothing to what
        // the second one tells.
        player.OnDispose();

        happened.Clear();
        var song = new TimelineFrameEventPlayer(figure) { LoopPlay = true };
        song.ChangeFrameEvent(HashString.Hash("MOVE"));
        // 62 updates are two more than the 60 frames of MOVE. The second round has thus begun, but
        // "begin" isn't told again, because it lacks invokeEveryLoop.
        for (int i = 0; i < 62; i++)
            song.Update();
        Assert.Equal(["begin", "again", "end"], happened);
        song.OnDispose();
    }

    /// <summary>The player of the one that has ended plays the next: who ends the first one doesn't end that.</summary>
    [Fact]
    public void A_timeline_is_not_ended_with_the_one_before()
    {
        FrameEventManager.Instance.Init();
        var timelines = owner.Object.Add<TimelineFrameEventController>();
        timelines.PlayTimeline(HashString.Hash("MOVE"), managementId: 1);
        Step(62);
        Assert.Equal(["begin", "again", "end"], happened);
        happened.Clear();
        timelines.PlayTimeline(HashString.Hash("MOVE"), managementId: 2);
        // Stopping id 1 comes after id 2 has started and must leave it alone. If the stop ignored
        // the id, the second list would end before "again" and "end".
        timelines.StopTimeline(1);
        Step(62);
        Assert.Equal(["begin", "again", "end"], happened);

        // Goes in single fixed steps, as a game does, and not in one leap over the whole timeline.
        static void Step(int count)
        {
            for (int i = 0; i < count; i++)
                Game.Step(Clock.FixedDelta);
        }
    }

    /// <summary>A clip has begun a timeline with a name, one without, and a blow that ends with its clip.</summary>
    [Theory]
    [InlineData("0.2", "named unnamed blow")]
    [InlineData("set", "unnamed")]
    [InlineData("play", "named unnamed")]
    [InlineData("stop", "blow")]
    [InlineData("dispose", "")]
    public void What_ends_with_what(string cause, string left)
    {
        // Nothing here ends by itself in the time of the test: LONG has 600 frames and loops, and
        // the blow lasts until 9 seconds while its clip takes 1. What is missing afterwards was
        // therefore ended by the cause.
        FrameEventManager.Instance.RegistFrameEventData("more", new FrameEventAssetData
        {
            FrameMax = [new() { animName = "SONG", frameMax = 60 }, new() { animName = "LONG", frameMax = 600 }],
            TMLNList =
            [
                new() { animName = "SONG", timelineId = "LONG", manageId = "one", loopPlay = true },
                new() { animName = "SONG", timelineId = "LONG", loopPlay = true },
            ],
            ATKHList = [new() { animName = "SONG", shapeName = "ClearHitAttack", endSec = 9 }],
        });
        // The "0" updates the player once at the start of the clip, so that both timelines and the
        // blow have begun before the cause comes. A new set ends the named timeline and the blow,
        // a new clip only the blow, a stop both timelines, and disposal all three.
        foreach (string word in new[] { "song", "0", cause })
            Do(word);
        AttackCollisionManager.Instance.OnFixedStep();
        var slots = events.FrameEventPlayer.ManagementSlotController;
        // A timeline with a manageId is found by the hash of that id, one without it under 0.
        // Blows have no name to search for, so handles 0 to 8 are tried.
        Assert.Equal(left, string.Join(' ', new[]
        {
            slots.SearchGetSlot<ManagementSlotFrameEvent>(HashString.Hash("one")) is null ? "" : "named",
            slots.SearchGetSlot<ManagementSlotFrameEvent>(0) is null ? "" : "unnamed",
            Enumerable.Range(0, 9).Any(AttackCollisionManager.Instance.IsCollisionHandle) ? "blow" : "",
        }.Where(static name => name != "")));
    }

    /// <summary>
    /// Understands one word of a course. A word that is no command is read as seconds, so a
    /// misspelt command fails with a format error and isn't passed over.
    /// </summary>
    void Do(string word)
    {
        switch (word)
        {
            case "play" or "loop" or "song":
                // Each call makes a new Clip, even for the same name. That "play 0 play 0" still
                // counts as one more round shows that clips are told apart by name, not by object.
                animator.Play(new(new Clip(word == "song" ? "SONG" : "MOVE", 1, false, [])) { loop = word == "loop" }, 0);
                break;
            case "stop": ObjectMessage.SendMessage(ObjectMessage.Type.StopMotionFrameEvent, owner.Object); break;
            case "dispose": events.FrameEventPlayer.OnDispose(); break;
            case "set": ObjectMessage.SendMessage(ObjectMessage.Type.ActionSetChanged, owner.Object); break;
            // Matches "stage" and exactly one more character. Subtracting '0' turns that digit
            // into its number, so '3' becomes 3.
            case ['s', 't', 'a', 'g', 'e', var number]:
                ObjectMessage.SendMessage(ObjectMessage.Type.ActionStageChanged, owner.Object, number - '0');
                break;
            default:
                // The invariant culture makes "0.4" the same number on a machine whose language
                // writes a decimal comma.
                animator.UpdateAnimation(float.Parse(word, System.Globalization.CultureInfo.InvariantCulture));
                events.FrameEventPlayer.Update();
                break;
        }
    }
}
