using System.Collections;

namespace GwSystem.GwFrameWork;

/// <summary>
/// The runtime remembers which object was which type when somebody asked. Its table doubles when it is crowded, up to 100 KB, and would do
/// so in any frame. Here so much is asked that it is at its largest afterwards.
/// </summary>
public static class CastTable
{
    static readonly Type[] kinds =
        [typeof(IDisposable), typeof(IEnumerable), typeof(IComparable), typeof(IFormattable), typeof(IConvertible), typeof(ICloneable),
            typeof(IList), typeof(IDictionary), typeof(Delegate), typeof(Exception), typeof(Attribute), typeof(Array)];

    static bool isGrown;

    public static void Grow()
    {
        if (isGrown)
            return;
        isGrown = true;
        foreach (var type in typeof(CastTable).Assembly.GetTypes())
            foreach (var kind in kinds)
                kind.IsAssignableFrom(type);
    }
}
