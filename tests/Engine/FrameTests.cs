/*
 * Checks the order of a frame's hooks, and how objects, scenes, input and errors behave across
 * frames. Small components write their hooks into a shared log or act from within a hook, and the
 * tests run Game.Step and compare the log or the state left behind. A component added as a
 * ready-made instance hears nothing until its object begins, whereas the scene's loading begins
 * the objects that OneScene makes.
 */
using System.Collections;

namespace Qov.Tests;

public class FrameTests : EngineTest
{
    readonly List<string> log = [];

    [Fact]
    public void HooksHaveTheirOrderAndASceneIsLoadedAfterItsFirstFrame()
    {
        Scenes.Sources.Add(new OneScene(log));
        var old = new SceneObject("old");
        old.Add<TouchArea>();
        old.Add(new Teller { Log = log });
        old.Add(new Early { Log = log });
        old.Begin();
        Game.Step();
        // Drops the hooks of old's own beginning, so that the list below holds a single frame.
        log.Clear();

        var load = Scenes.Load("arriving");
        old.Get<Teller>()!.Start(WaitForIt());
        Game.Step(1.0 / 60, [new InputEvent(InputKind.TouchDown) { Position = new(800, 450) }]);

        // The press comes first, then the new scene's objects begin, while the scene itself
        // doesn't yet count as loaded. The waiting routine goes on after the frame hooks and
        // before the end hooks. Early was added after Teller and still precedes it, owing to its
        // order of -1.
        Assert.Equal(
        [
            "old pressed",
            "new created", "new enabled", "new first", "not loaded yet",
            "old early fixed", "old fixed", "new fixed",
            "old early frame", "old frame", "new frame",
            "loaded",
            "old early end", "old end", "new end",
        ], log);

        IEnumerator WaitForIt()
        {
            yield return load;
            log.Add("loaded");
        }
    }

    /// <summary>What he lets go of while the window is away isn't told: he would run on when he comes back.</summary>
    [Fact]
    public void WhoPutsTheWindowAwayHoldsNothing()
    {
        // No release is ever sent for the key or the touch, so only putting the window away can
        // have let go of them.
        Game.Step(1.0 / 60, [new InputEvent(InputKind.KeyDown) { Key = Key.W }, new InputEvent(InputKind.TouchDown)]);
        Assert.True(Input.IsDown(Key.W));
        Game.Step(1.0 / 60, [new InputEvent(InputKind.Minimised)]);
        Game.Step(1.0 / 60, [new InputEvent(InputKind.Restored)]);
        Assert.False(Input.IsDown(Key.W));
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void WhatThrowsLosesOnlyThatHook()
    {
        var faulty = new SceneObject("faulty").Add<Faulty>();
        var after = new SceneObject("after");
        after.Add(new Teller { Log = log });
        after.Begin();
        Game.Step();
        Game.Step();
        // A hook that throws is called again in the next frame, and the objects after it still get
        // theirs.
        Assert.Equal(2, faulty.Calls);
        Assert.Equal(2, log.Count(line => line == "after frame"));
        Assert.All(TakeErrors(), error => Assert.StartsWith("Permanent/faulty<Faulty>", error));
    }

    [Fact]
    public void TheDestroyedGoAtTheEndOfTheFrameAndStayAKey()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent).Add<Mourner>();
        var kept = new Dictionary<Component, int> { [child] = 7 };
        parent.Destroy();
        // Destroy only marks the object; it exists until the step is over.
        Assert.True(child.Exists());
        Game.Step();
        Assert.False(child.Exists());
        Assert.Equal("Permanent/parent/child", child.Last);
        // The hash and equality of a component must outlast its destruction, or collections keyed
        // by it would lose their entries.
        Assert.Equal(7, kept[child]);
        Assert.Null(Scenes.FindObject("parent"));
    }

    [Fact]
    public void ADraftHearsNothingUntilItEntersAndThenIsTheYoungest()
    {
        var draft = new SceneObject("template").Draft();
        draft.Name = "draft";
        draft.Add(new Teller { Log = log });
        var older = new SceneObject("older");
        older.Add(new Teller { Log = log });
        // Switching a draft off and on would tell a living object's components, but here nothing
        // may be logged.
        draft.Active = false;
        draft.Active = true;
        Game.Step();
        Assert.Empty(log);

        older.Begin();
        // The draft was made before older but enters after it, and the order of entering decides
        // the order of hooks.
        draft.Enter(new SceneObject("parent"));
        // A step of no length runs the frame hooks but no fixed step, so none is in the list.
        Game.Step(0);
        Assert.Equal(
        [
            "older created", "older enabled", "draft created", "draft enabled", "older first", "draft first",
            "older frame", "draft frame", "older end", "draft end",
        ], log);
    }

    [Fact]
    public void HooksMayHideOrShowTheirObjectAgain()
    {
        var item = new SceneObject("item");
        var child = new SceneObject("child", item);
        var stubborn = item.Add<Switcher>();
        stubborn.Wanted = true;
        // OnDisabled sets Active back to true while this assignment is still running. The inner
        // change must win, for the child as well.
        item.Active = false;
        Assert.True(item.Active && child.ActiveInHierarchy);
        stubborn.Wanted = false;
        item.Active = false;
        // Now it is OnEnabled that hides the object again in the midst of being shown.
        item.Active = true;
        Assert.False(item.Active || child.ActiveInHierarchy);
    }

    [Fact]
    public void WhatAppearsInAFixedStepBeginsWithItsFirstFrame()
    {
        new SceneObject("maker").Add<Maker>().Log = log;
        Game.Step();
        // There is no "made fixed": the object was made during the fixed step and must not join it
        // before its first frame.
        Assert.Equal(["made created", "made enabled", "made first", "made frame", "made end"], log);
    }

    [Fact]
    public void ASceneIsUnloadedOnceNothingIsLeftOfIt()
    {
        Scenes.Sources.Add(new OneScene(log));
        Scenes.Load("arriving");
        Game.Step();
        var heir = new SceneObject("heir", scene: Scenes.Find("arriving")).Add<Heir>();
        var unload = Scenes.Unload(heir.Object.Scene);
        // The same scene is asked for again while the first is being unloaded. Heir ends this
        // second one before it has arrived, and its load must still come to be done.
        var late = Scenes.Load("arriving");
        Game.Step();
        Game.Step();
        Assert.True(unload.IsDone && late.IsDone);
        Assert.Empty(Scenes.All);
        Assert.False(heir.Left.Exists());
    }

    [Fact]
    public void FramesOfAboutAStepsLengthGetOneFixedStepEach()
    {
        var old = new SceneObject("old");
        old.Add(new Teller { Log = log });
        old.Begin();
        // A fixed seed gives the same frame lengths in each run.
        var jitter = new System.Random(1);
        double last = 0;
        for (int frame = 1; frame <= 3600; frame++)
        {
            // The jitter of up to 1 ms is added to the absolute time and so doesn't pile up. After
            // 0.9 ms and then 0.1 ms, a frame lasts about 15.9 ms instead of 16.7, and such a
            // frame must still get its one fixed step.
            double now = frame / 60.0 + jitter.NextDouble() / 1000;
            Game.Step(now - last);
            last = now;
            Assert.Single(log, "old fixed");
            log.Clear();
        }
    }

    [Fact]
    public void ATapShorterThanAFrameIsSeenToBeginAndToEnd()
    {
        InputEvent down = new(InputKind.TouchDown), up = new(InputKind.TouchUp);
        // Both events arrive in one step, so the end has to be held back for the next one;
        // otherwise nobody would see the touch begin.
        Game.Step(1.0 / 60, [down, up]);
        Assert.Equal(TouchPhase.Began, Assert.Single(Input.Touches).Phase);
        Game.Step();
        Assert.Equal(TouchPhase.Ended, Assert.Single(Input.Touches).Phase);
        Game.Step();
        Assert.Empty(Input.Touches);
    }

    class Teller : Component, IPointerDown
    {
        public required List<string> Log;
        protected virtual string Name => Object.Name;
        public void OnPointerDown(PointerEvent e) => Log.Add($"{Name} pressed");
        protected internal override void OnCreate() => Log.Add($"{Name} created");
        protected internal override void OnEnabled() => Log.Add($"{Name} enabled");
        protected internal override void OnFirstFrame()
        {
            Log.Add($"{Name} first");
            // Matches only a scene that is there and unfinished. Without any scene of that name
            // the pattern fails and nothing is logged.
            if (Scenes.Find("arriving") is { IsLoaded: false })
                Log.Add("not loaded yet");
        }
        protected internal override void OnFixedStep() => Log.Add($"{Name} fixed");
        protected internal override void OnFrame() => Log.Add($"{Name} frame");
        protected internal override void OnFrameEnd() => Log.Add($"{Name} end");
    }

    [Order(-1)]
    sealed class Early : Component
    {
        public required List<string> Log;
        protected internal override void OnFixedStep() => Log.Add($"{Object.Name} early fixed");
        protected internal override void OnFrame() => Log.Add($"{Object.Name} early frame");
        protected internal override void OnFrameEnd() => Log.Add($"{Object.Name} early end");
    }

    sealed class Faulty : Component
    {
        public int Calls;
        protected internal override void OnFrame()
        {
            Calls++;
            throw new InvalidOperationException("on purpose");
        }
    }

    sealed class Mourner : Component
    {
        public string Last = "";
        /// <summary>
        /// Looks itself up by name, which works only if objects can still be found, with their
        /// parents, while this hook runs.
        /// </summary>
        protected internal override void OnDestroyed() => Last = Scenes.FindObject("child")!.Path;
    }

    /// <summary>Puts its object back into the state that it wants.</summary>
    sealed class Switcher : Component
    {
        public bool Wanted = true;
        protected internal override void OnEnabled() => Object.Active = Wanted;
        protected internal override void OnDisabled() => Object.Active = Wanted;
    }

    sealed class Maker : Component
    {
        public List<string>? Log;
        protected internal override void OnFixedStep()
        {
            var made = new SceneObject("made");
            made.Add(new Teller { Log = Log! });
            made.Begin();
            // Stops after one object, or each further fixed step would make another.
            Enabled = false;
        }
    }

    /// <summary>Leaves something behind, and ends a scene that is still on its way.</summary>
    sealed class Heir : Component
    {
        public SceneObject? Left;
        protected internal override void OnDestroyed()
        {
            // An object made in a scene that is going must go with it, or the scene would never be
            // empty.
            Left = new SceneObject("left", scene: Object.Scene);
            // The last in the list is the scene loaded latest, here the one that hasn't arrived
            // yet.
            Scenes.Unload(Scenes.All[^1]);
        }
    }

    sealed class OneScene(List<string> log) : ISceneSource
    {
        /// <summary>
        /// Null says that this source has no such scene. For "arriving" it returns the action that
        /// fills the scene, which runs in a later step and not during the call.
        /// </summary>
        public Action<Scene>? FindScene(string name) => name != "arriving" ? null : scene =>
            new SceneObject("new", scene: scene).Add(new Teller { Log = log });
    }
}
