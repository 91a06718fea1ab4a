/*
 * Runs routines on a host component and compares what they log with the frame in which they log
 * it. FollowsItsRules takes a routine by its name from Cases, starts it and looks at the log three
 * times: after the start call and after each of two frames, with open set before the second. The
 * routines further down are the cases themselves; "never" marks a line that must not be reached. A
 * separate test covers reuse and memory.
 */
using System.Collections;

namespace Qov.Tests;

public class RoutineTests : EngineTest
{
    readonly List<string> log = [];
    readonly Host host = new SceneObject("host").Add<Host>();
    bool open;

    sealed class Host : Component;

    /// <summary>What has been logged by the end of the start call, and with each frame after it.</summary>
    public static TheoryData<string, string> Cases => new()
    {
        { nameof(RunsToItsFirstWait), "a | b | " },
        { nameof(NestedRunsInTheStartCall), "outer, inner | inner end, outer end | " },
        { nameof(WaitsForNothingThatIsOver), "a, b, c, d | | " },
        { nameof(ParentGoesOnWithItsChild), "| child end, parent | " },
        { nameof(WaitsForACondition), "| | sees it, seen" },
        { nameof(StopsItself), "before, finally | | " },
        { nameof(StopsAllFromInside), "other | inner finally, outer finally | " },
        { nameof(HidingTheHostEndsIt), "| finally | " },
        { nameof(ThrowsAndRunsFinally), "finally | after | " },
    };

    [Theory, MemberData(nameof(Cases))]
    public void FollowsItsRules(string routine, string expected)
    {
        // The routines are private and found by name, so nameof in Cases must match a method
        // without parameters. Invoking an iterator runs none of its body yet; that begins with
        // host.Start.
        var steps = (IEnumerator)GetType().GetMethod(routine,
            System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.Invoke(this, null)!;
        string[] frames = expected.Split('|', StringSplitOptions.TrimEntries);
        host.Start(steps);
        Check(0);
        Game.Step();
        Check(1);
        // Set between the frames, so that waits for it can end in the second frame and not
        // earlier.
        open = true;
        Game.Step();
        Check(2);
        // The exception must not come out of host.Start or Game.Step; it is kept as an error,
        // which has to be taken here.
        if (routine == nameof(ThrowsAndRunsFinally))
            Assert.Contains("on purpose", Assert.Single(TakeErrors()));

        void Check(int frame)
        {
            Assert.Equal(frames[frame], string.Join(", ", log));
            log.Clear();
        }
    }

    /// <summary>What a routine leaves behind serves the next ones, which nothing of the old one may reach.</summary>
    [Fact]
    public void BeginsAgainWithoutMemoryAndNeverMeetsItsLastUse()
    {
        // One and a half frames at sixty a second: one frame is too short and two are enough, with
        // no rounding at the border.
        var pause = Wait.Seconds(1.5 / 60);
        var steps = new Steps<(List<string> log, string name)>(Tell);
        Routine old = default, young = default;
        for (int i = 0; i < 3; i++)
        {
            log.Clear();
            long before = GC.GetAllocatedBytesForCurrentThread();
            old = host.Start(steps.With((log, "old")));
            Game.Step();
            old.Stop();
            Game.Step();
            young = host.Start(steps.With((log, "young")));
            host.Start(steps.With((log, "other")));
            // This handle is already done. If its inner parts now serve "young", stopping it once
            // more must not end that one, which the "goes on" of both later routines proves.
            old.Stop();
            Game.Step();
            Game.Step();
            Game.Step();
            // The first two rounds may still allocate, for the log's growth among others. From the
            // third on, starting, stopping and waiting must take nothing.
            if (i == 2)
                Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
            Assert.Equal(["old", "ends", "young", "other", "goes on", "ends", "goes on", "ends"], log);
            Assert.True(old.IsDone && young.IsDone);
        }

        // The values come in through given rather than captured variables, so one Steps object
        // serves all three names.
        IEnumerable Tell(Given<(List<string> log, string name)> given)
        {
            var (told, name) = given.Value;
            told.Add(name);
            try
            {
                yield return pause;
                told.Add("goes on");
            }
            finally
            {
                told.Add("ends");
            }
        }
    }

    IEnumerator RunsToItsFirstWait()
    {
        log.Add("a");
        yield return null;
        log.Add("b");
    }

    IEnumerator NestedRunsInTheStartCall()
    {
        log.Add("outer");
        // The inner steps begin at once, without a frame between, and their end lets the outer
        // ones go on in the same frame.
        yield return Inner();
        log.Add("outer end");

        IEnumerator Inner()
        {
            log.Add("inner");
            yield return null;
            log.Add("inner end");
        }
    }

    IEnumerator WaitsForNothingThatIsOver()
    {
        log.Add("a");
        // None of these three waits has anything left to wait for, so all four letters fall into
        // the start call.
        yield return Wait.Seconds(0);
        log.Add("b");
        yield return Wait.Until(() => true);
        log.Add("c");
        yield return host.Start(Enumerable.Empty<object>().GetEnumerator());
        log.Add("d");
    }

    IEnumerator ParentGoesOnWithItsChild()
    {
        // Unlike nested steps this waits for a routine of its own, yet the parent still goes on in
        // the frame in which the child ends.
        yield return host.Start(Child());
        log.Add("parent");

        IEnumerator Child()
        {
            yield return null;
            log.Add("child end");
        }
    }

    IEnumerator WaitsForACondition()
    {
        // Other begins to wait first, but this routine was started before it and therefore sees
        // the condition first.
        host.Start(Other());
        yield return Wait.Until(() => open);
        log.Add("sees it");

        IEnumerator Other()
        {
            yield return Wait.While(() => !open);
            log.Add("seen");
        }
    }

    IEnumerator StopsItself()
    {
        try
        {
            log.Add("before");
            // The body is running at this moment, so the stop takes hold when it reaches its next
            // yield; then finally runs, still within the start call.
            host.StopRoutines(nameof(StopsItself));
            yield return null;
            log.Add("never");
        }
        finally
        {
            log.Add("finally");
        }
    }

    IEnumerator StopsAllFromInside()
    {
        try
        {
            // Stopping all must end this one as well: it would log "never" in the second frame,
            // when open is true.
            host.Start(Other());
            yield return Inner();
            log.Add("never");
        }
        finally
        {
            log.Add("outer finally");
        }

        IEnumerator Inner()
        {
            try
            {
                yield return null;
                // Ends the steps from the inside out: the finally of Inner runs before that of the
                // steps that wait for it.
                host.StopRoutines();
                yield return null;
                log.Add("never");
            }
            finally
            {
                log.Add("inner finally");
            }
        }

        IEnumerator Other()
        {
            log.Add("other");
            yield return Wait.Until(() => open);
            log.Add("never");
        }
    }

    IEnumerator HidingTheHostEndsIt()
    {
        try
        {
            new SceneObject("hider").Add<Hider>().Target = host.Object;
            // Two waits, so "never" stays out of reach whether the hider or the routine comes
            // first in a frame.
            yield return null;
            yield return null;
            log.Add("never");
        }
        finally
        {
            log.Add("finally");
        }
    }

    sealed class Hider : Component
    {
        public SceneObject Target = null!;
        protected internal override void OnFrame() => Target.Active = false;
    }

    IEnumerator ThrowsAndRunsFinally()
    {
        // Has to live on: an exception in one routine must not take others of the same host along.
        host.Start(After());
        try
        {
            // This wait is over already, so the exception is thrown within the start call.
            yield return Wait.Until(() => true);
            throw new InvalidOperationException("on purpose");
        }
        finally
        {
            log.Add("finally");
        }

        IEnumerator After()
        {
            yield return null;
            log.Add("after");
        }
    }
}
