/*
 * Checks how an Animator moves between the states of its template, drives its area, takes triggers
 * and calls events. The constructor builds a window that holds a Listener and, below it, a panel
 * with the Animator, and each test starts from there in "Wait". Triggers are set by hand and
 * frames are run with Game.Step, after which state, area and what the Listener heard are compared.
 */
namespace Qov.Tests;

public partial class AnimatorTests : EngineTest
{
    readonly Animator animator;
    readonly Listener listener;

    public AnimatorTests()
    {
        var window = new SceneObject("window");
        window.NeedArea();
        listener = window.Add<Listener>();
        var panel = new SceneObject("panel", window);
        // A resting alpha other than 1 shows that the Alpha track is a factor: at its end value of
        // 1 the area must read 0.5.
        panel.NeedArea().Alpha = 0.5f;
        animator = panel.Add<Animator>();
        // "Dialog" gives "In" only an event, and Like fills in the length, the tracks and the next
        // state from "Window". The event names no time and so comes at the end of "In".
        animator.Template = new AnimatorTemplate("Dialog",
            new AnimatorState("In") { Events = [new AnimatorEvent { Call = "OpenAnimationEnd" }] }).Like(new AnimatorTemplate("Window",
            new AnimatorState("Wait") { Tracks = [new AnimatorTrack(AnimatorProperty.Shown, 0)] },
            new AnimatorState("In")
            {
                Time = 0.2f, Then = "Open",
                Tracks = [new AnimatorTrack(AnimatorProperty.Alpha, 0, 1), new AnimatorTrack(AnimatorProperty.X, -40, 0)]
            },
            new AnimatorState("Open"),
            new AnimatorState("Out") { Time = 0.1f, Then = "End", Tracks = [new AnimatorTrack(AnimatorProperty.Alpha, 0)] },
            new AnimatorState("End") { Tracks = [new AnimatorTrack(AnimatorProperty.Shown, 0)] },
            new AnimatorState("Lit") { On = ["Light"], From = ["Open"] }));
    }

    sealed partial class Listener : Component
    {
        public string Heard = "";
        public string StateThen = "";
        public Animator? Source;
        /// <summary>
        /// Notes the state during the call as well, since the animator has already gone on to
        /// "Open" once the step returns.
        /// </summary>
        [Callable] public void OpenAnimationEnd() => (Heard, StateThen) = (Heard + "opened ", Source?.StateName ?? "");
    }

    [Fact]
    public void ATriggerReadsAsTheStateOneFrameLaterAndItsEventComesAtItsEnd()
    {
        listener.Source = animator;
        var area = animator.Object.Area!;
        Assert.False(area.IsShown);

        animator.SetTrigger("In");
        Assert.Equal("Wait", animator.StateName);
        Game.Step();
        Assert.Equal("In", animator.StateName);
        Assert.True(area.IsShown);
        Assert.Equal(-40, area.Shift.X);
        Assert.Equal(0, area.Alpha);

        Game.Step(); // it has lasted one frame
        // One frame of 1/60 in a state of 0.2 seconds is 1/12, or about 0.083. Eleven more frames
        // fill the 0.2 seconds.
        Assert.InRange(animator.NormalizedTime, 0.08f, 0.09f);
        for (int i = 0; i < 11; i++)
        {
            Assert.Equal("", listener.Heard);
            Game.Step();
        }
        Assert.Equal(("opened ", "In"), (listener.Heard, listener.StateThen));
        Assert.Equal("Open", animator.StateName);
        Assert.Equal((0.5f, 0f), (area.Alpha, area.Shift.X));
    }

    [Fact]
    public void WhatALoopHasReachedStays()
    {
        animator.Template = new AnimatorTemplate("Cursor",
            new AnimatorState("Lit") { Time = 0.2f, Loops = true, Tracks = [new AnimatorTrack(AnimatorProperty.Alpha, 0)] });
        // Fifteen frames last 0.25 seconds, so the second round has begun. It must not start again
        // from the resting 0.5.
        for (int i = 0; i < 15; i++)
            Game.Step();
        Assert.Equal(0, animator.Object.Area!.Alpha);
    }

    [Fact]
    public void TriggersWaitUntilAStateTakesThem()
    {
        // This trigger is kept through "In" and takes effect when "Open" is reached.
        animator.SetTrigger("Light"); // only "Open" does
        animator.SetTrigger("In");
        Game.StepUntil(() => animator.Is("Lit"), 1);
        Assert.True(animator.Is("Lit"));

        animator.SetTrigger("Light");
        animator.ResetTrigger("Light");
        animator.SetTrigger("In");
        Game.Step();
        // "Lit" must not come now, so this runs out its time and the animator is left in "Open".
        Game.StepUntil(() => animator.Is("Lit"), 1);
        Assert.True(animator.Is("Open"));
    }

    [Fact]
    public void AStateLastsAFrameAndATriggerOfALateHookIsNotLate()
    {
        animator.SetTrigger("In");
        Game.Step();
        animator.Object.Add<Closer>();
        // Closer sets "Out" in the end hook of this very step, and the step must still take it.
        Game.Step();
        Assert.Equal("Out", animator.StateName);
        Game.StepUntil(() => animator.Is("End"), 1);
        Game.Step(0); // for a rule of no length
        Assert.Equal("End", animator.StateName);
    }

    sealed class Closer : Component
    {
        bool done;
        protected internal override void OnFrameEnd()
        {
            // Asked for only once, as a trigger in every frame would lead out of "End" again.
            if (!done)
                Get<Animator>()!.SetTrigger("Out");
            done = true;
        }
    }

    [Fact]
    public void ACopyMadeOnTheWayBeginsAtRest()
    {
        animator.SetTrigger("In");
        Game.Step();
        // The panel stands at alpha 0 and shift -40 at this moment. The copy must take the resting
        // 0.5 and 0 instead, or its own "In" would end in the wrong place.
        var copy = animator.Object.Copy(animator.Object.Parent).Get<Animator>()!;
        copy.SetTrigger("In");
        Game.StepUntil(() => copy.Is("Open"), 1);
        Assert.Equal((0.5f, 0f), (copy.Object.Area!.Alpha, copy.Object.Area.Shift.X));
    }

    [Fact]
    public void ShowingItBeginsAnewAndSwitchingItOffKeepsThePose()
    {
        animator.SetTrigger("In");
        Game.Step();
        Game.Step();
        animator.Enabled = false;
        Game.Step();
        Assert.InRange(animator.Object.Area!.Alpha, 0.01f, 0.49f);
        Assert.False(animator.IsInitialized);
        animator.Enabled = true;
        Assert.Equal("In", animator.StateName);

        animator.SetTrigger("Out");
        animator.Object.Parent!.Active = false;
        // Hiding the parent, unlike Enabled, clears the state and puts the resting alpha back. The
        // pending "Out" is dropped too, so "Wait" follows after showing.
        Assert.Equal(("", 0.5f), (animator.StateName, animator.Object.Area.Alpha));
        animator.Object.Parent.Active = true;
        Game.Step();
        Game.Step();
        Assert.Equal("Wait", animator.StateName);
    }

    [Fact]
    public void ItsClockIsTheRealOneAndItsHashesAreThoseOfNames()
    {
        Clock.Scale = 0;
        animator.SetTrigger(Animator.Hash("In"));
        // An Advance of no length is enough to take the trigger, without a frame.
        animator.Advance(0);
        Assert.Equal((Animator.Hash("In"), Animator.Hash("Base Layer.In"), 0.2f),
            (animator.StateHash, animator.StateFullHash, animator.StateLength));
        // Game time stands still at scale 0, yet "In" must run to its end.
        Game.StepUntil(() => animator.Is("Open"), 1);
        Assert.True(animator.Is("Open"));

        animator.SetTrigger("Nonsense");
        Assert.Equal("missing animator trigger: Dialog/Nonsense", Assert.Single(TakeErrors()));
    }
}
