/*
 * Plays a clip of one second, for which four keys are registered under the name MOVE, and compares
 * the names of the keys that were heard, in their order, with the expected ones. The constructor
 * registers the keys, listens to the manager and gives a fighter an animator and an event
 * controller. A course is split into words, which Do turns into plays, messages or passing
 * seconds, while Hear gathers the names in happened.
 */
using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov.Tests.Battle;

/// <summary>When the keys of a clip happen. They tell their names.</summary>
public sealed class KeyTests : EngineTest
{
    readonly List<string> happened = [];
    readonly BaseObject owner;
    readonly AnimatorController animator;
    readonly QovMotionFrameEventController events;

    public KeyTests()
    {
        ActionWorld.Create();
        FrameEventManager.CreateInstance();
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
        // The manager is reached through a static Instance, so without this it would go on calling
        // Hear on an object whose test is over.
        FrameEventManager.Instance.FrameEventGeneralAction -= Hear;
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
        foreach (string word in course.Split(' '))
            Do(word);
        Assert.Equal(names, string.Join(' ', happened));
    }

    void Do(string word)
    {
        switch (word)
        {
            case "play" or "loop":
                // A new Clip is made at each play. That "play 0 play 0" gives a single begin shows
                // that a round needs the same name, not the same object.
                animator.Play(new(new Clip("MOVE", 1, false, [])) { loop = word == "loop" }, 0);
                break;
            case "set": ObjectMessage.SendMessage(ObjectMessage.Type.ActionSetChanged, owner.Object); break;
            // Fits six characters exactly, so a stage has one digit: '3' - '0' is 3, the bit that
            // the third key asks for. A longer number would fall through to float.Parse and throw.
            case ['s', 't', 'a', 'g', 'e', var number]:
                ObjectMessage.SendMessage(ObjectMessage.Type.ActionStageChanged, owner.Object, number - '0');
                break;
            default:
                // Time moves first, then the keys that were passed are told. After "loop 0 0.6 0.5
                // 0.6" the clip has run 1.7 seconds, which is 0.7 in the second round, beyond the
                // repeated key at 0.5.
                animator.UpdateAnimation(float.Parse(word, System.Globalization.CultureInfo.InvariantCulture));
                events.FrameEventPlayer.Update();
                break;
        }
    }
}
