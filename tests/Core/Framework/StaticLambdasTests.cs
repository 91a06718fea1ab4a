/*
 * Checks that, after Prepare has gone over this assembly, the first use of a static lambda
 * allocates nothing on the calling thread.
 */
using GwSystem.GwFrameWork;

namespace Qov.Tests;

public class StaticLambdasTests
{
    [Fact]
    public void OneThatIsReadyTakesNoMemory()
    {
        StaticLambdas.Prepare(typeof(StaticLambdasTests).Assembly);
        long before = GC.GetAllocatedBytesForCurrentThread();
        var next = Next();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(8, next(7));
    }

    static Func<int, int> Next() => static number => number + 1;
}
