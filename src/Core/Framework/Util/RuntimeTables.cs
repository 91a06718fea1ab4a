using System.Collections;
using System.Runtime.CompilerServices;

namespace GwSystem.GwFrameWork;

/// <summary>
/// The runtime has tables of its own that double when they are full, in whatever frame that is. Here they do so before a fight: there is
/// more room afterwards than it needs.
/// </summary>
public static class RuntimeTables
{
    static bool areGrown;

    public static void Grow()
    {
        if (areGrown)
            return;
        areGrown = true;
        var types = Array.FindAll(typeof(RuntimeTables).Assembly.GetTypes(),
            static type => type is { IsClass: true, ContainsGenericParameters: false });
        GrowCasts(types);
        GrowStatics(types);
    }

    /// <summary>Whoever asks whether an object is of a type has the answer remembered: 4,096 answers at most, 100 KB.</summary>
    static void GrowCasts(Type[] types)
    {
        Type[] kinds = [typeof(IDisposable), typeof(IEnumerable), typeof(IComparable), typeof(IFormattable), typeof(Delegate)];
        foreach (var type in types)
            foreach (var kind in kinds)
                kind.IsAssignableFrom(type);
    }

    /// <summary>
    /// Static fields that hold objects have their places in arrays of up to 16,320. This one is filled until another one begins.
    /// </summary>
    static void GrowStatics(Type[] types)
    {
        const int LessThanAnyArray = 8000;
        foreach (var type in types)
        {
            var holder = typeof(Places<>).MakeGenericType(type).TypeHandle;
            long before = GC.GetAllocatedBytesForCurrentThread();
            RuntimeHelpers.RunClassConstructor(holder);
            if (GC.GetAllocatedBytesForCurrentThread() - before > LessThanAnyArray)
                return;
        }
    }

#pragma warning disable CS0649, CS0169 // nobody uses them
    /// <summary>64 places for each type.</summary>
    static class Places<T>
    {
        static object?
            a0, a1, a2, a3, a4, a5, a6, a7, b0, b1, b2, b3, b4, b5, b6, b7,
            c0, c1, c2, c3, c4, c5, c6, c7, d0, d1, d2, d3, d4, d5, d6, d7,
            e0, e1, e2, e3, e4, e5, e6, e7, f0, f1, f2, f3, f4, f5, f6, f7,
            g0, g1, g2, g3, g4, g5, g6, g7, h0, h1, h2, h3, h4, h5, h6, h7;
    }
#pragma warning restore CS0649, CS0169
}
