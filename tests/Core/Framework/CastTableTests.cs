/*
 * Asks of all types in two system assemblies whether they derive from a class, and checks that
 * this allocates nothing once CastTable has grown.
 */
using GwSystem.GwFrameWork;

namespace Qov.Tests;

public class CastTableTests
{
    /// <summary>Without it these would take 98 KB.</summary>
    [Fact]
    public void OnceItIsGrownNoCastTakesMemory()
    {
        CastTable.Grow();
        // Listed beforehand, so that gathering the types isn't measured.
        var types = typeof(Uri).Assembly.GetTypes().Concat(typeof(object).Assembly.GetTypes()).ToList();
        long before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var type in types)
            typeof(MarshalByRefObject).IsAssignableFrom(type);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
