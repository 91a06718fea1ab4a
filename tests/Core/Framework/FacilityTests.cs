/*
 * Tests the tools below the game: random numbers, object pool, worker thread, jobs, slots and the
 * debug log. The tests share no state of their own; each builds what it needs. Those with threads
 * use semaphores or Settle in place of waiting times, so their outcome doesn't hang on the speed
 * of the machine.
 */
using System.Text.Json;
using GwSystem.GwThread;

namespace Qov.Tests.Framework;

public class FacilityTests
{
    [Fact]
    public void RandomFollowsThePublishedSequenceOfItsFamily()
    {
        var random = new Random(123456789);
        uint[] published = [3701687786, 458299110, 2500872618, 3633119408, 516391518, 2377269574, 2599949379, 717229868, 137866584,
            395339113];
        // The sequence has 32 bits and Next gives no negative numbers, so the top bit is dropped:
        // 3701687786 becomes 1554204138.
        Assert.Equal(published.Select(output => (int)(output & int.MaxValue)), published.Select(_ => random.Next()));
    }

    [Fact]
    public void RandomGoesOnWhereItWasStoredAndForecastsUseUpNoDraws()
    {
        var random = new Random(-5);
        // Moves away from the state that the seed gives, so that restoring has to carry over the
        // state and not just the seed.
        for (int i = 0; i < 10; i++)
            random.Range(0, i);
        var restored = new Random();
        restored.State = GwSystem.GwUtil.RandomState.Parse($"{random.State}");

        // Mark keeps the present state and ResetMark goes back to it, so the draws between them
        // are a forecast of those that follow.
        random.Mark();
        int[] forecast = [.. Draws(random)];
        random.ResetMark();

        Assert.Equal(forecast, Draws(random));
        Assert.Equal(forecast, Draws(restored));
        // The stored text is JSON, and its members must keep these names and this order.
        using var stored = JsonDocument.Parse($"{random.State}");
        Assert.Equal(["x", "y", "z", "w"], stored.RootElement.EnumerateObject().Select(static member => member.Name));

        // Includes an empty range and the widest one, whose width of 4294967295 doesn't fit into
        // an int.
        static int[] Draws(Random random) =>
            [random.Range(-3, 3), random.Range(7, 7), random.Range(int.MinValue, int.MaxValue), random.Next(), random.Range(0, 999)];
    }

    [Theory]
    [InlineData(NotEnoughMode.None, null, "")]
    [InlineData(NotEnoughMode.AutoIncreate, "3", "create 3, borrow 3")]
    [InlineData(NotEnoughMode.UseMostOldObject, "1", "return 1, borrow 1")] // 2 is lent longer, but its owner won't give it back
    public void ShortPoolHelpsItselfAsToldTo(NotEnoughMode mode, string? lent, string told)
    {
        var log = new List<string>();
        int made = 0;
        var pool = new ObjectPoolManager<string>();
        // The items are called 0, 1 and 2 in the order of their making, and the last one made is
        // lent first. The final function tells whether an item may be taken back from its owner.
        pool.Init(3, mode, () => $"{made++}", null, item => log.Add($"create {item}"), item => log.Add($"borrow {item}"), item =>
            log.Add($"return {item}"), item => item != "2");
        Assert.Equal(["2", "1", "0"], [pool.BorrowObject(), pool.BorrowObject(), pool.BorrowObject()]);
        // Drops what filling the pool and the first three loans have logged.
        log.Clear();

        Assert.Equal(lent, pool.BorrowObject());
        Assert.Equal(told, string.Join(", ", log));
    }

    [Fact]
    public async Task WorkerWokenDuringItsWorkRunsOnceMore()
    {
        using var started = new SemaphoreSlim(0);
        using var goOn = new SemaphoreSlim(0);
        int runs = 0;
        var worker = new WorkerThread("test", ThreadPriority.Normal, 0, ExecuteType.RequestWait, 0);
        worker.ThreadStart(() =>
        {
            runs++;
            started.Release();
            goOn.Wait();
            throw new InvalidOperationException("work that fails doesn't end the thread");
        });
        worker.ThreadWakeup();
        // Waits until the first run is inside the work, so that both wakeups below come during it.
        // They make one further run together, not two.
        await started.WaitAsync(TestContext.Current.CancellationToken);
        worker.ThreadWakeup();
        worker.ThreadWakeup();
        // Lets one run go on, which then throws. The second run stays at its Wait until ThreadStop
        // interrupts it, so no third can begin.
        goOn.Release();
        await started.WaitAsync(TestContext.Current.CancellationToken); // the second run has begun
        Assert.True(worker.IsRunning);
        worker.ThreadStop(); // interrupts the work
        Assert.False(worker.IsRunning);
        Assert.Equal(2, runs);
        // A wakeup after the stop must not count as work in flight, or a stepped frame would wait
        // for it.
        worker.ThreadWakeup();
        Assert.Equal(0, InFlight.Count); // no frame waits for it any more
    }

    /// <summary>Else a battle with a seed would depend on how busy the machine is.</summary>
    [Fact]
    public void In_a_stepped_run_a_job_is_done_in_the_next_frame_however_fast_it_was()
    {
        Game.Start(stepped: true);
        var job = Job.Run("quick", static () => 1);
        // The work is over after this, so what keeps IsDone false is the rule and not a slow
        // thread.
        InFlight.Settle();
        Assert.False(job.IsDone);
        Game.Step();
        Assert.True(job.IsDone);
    }

    sealed class Slot : ManagementSlot
    {
        public Action? Work { get; set; }
        public int Frames { get; private set; }

        public override bool OnFrame()
        {
            Frames++;
            Work?.Invoke();
            return false;
        }

        public override void Stop() { }
    }

    [Fact]
    public void ASlotThatStopsAnOlderOneIsAdvancedOnce()
    {
        var slots = new ManagementSlotController();
        var (old, next) = (slots.Add<Slot>(1), slots.Add<Slot>(2));
        // The later slot has its turn first and stops the older one in the middle of the walk. The
        // older must then get no frame, and the later no second one.
        next.Work = () => slots.Stop<Slot>(1);
        slots.OnFrame();
        Assert.Equal((0, 1), (old.Frames, next.Frames));
    }

    [Fact]
    public void NoSecretLeavesWithTheDebugLog()
    {
        // The session holds an escaped backslash and an escaped quote, which must not be taken for
        // its end, or the rest would stay in the log. The password has blanks around its colon.
        // Names and spacing are kept, and only the two values are emptied.
        DebugUtil.HttpLogInfo.SetRequestJson("""{"session":"a\\\"b","name":"statue \"x\"","password" : "p","num":1}""");
        Assert.Equal("""{"session":"","name":"statue \"x\"","password" : "","num":1}""", DebugUtil.HttpLogInfo.requestLatestJsonStr);
    }
}
