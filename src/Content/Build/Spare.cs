namespace Qov.Content;

/// <summary>
/// Large arrays that have served and may serve again: to throw away a hundred megabytes for each picture or piece of music lets memory pile
/// up, and to collect them holds everybody up. Whenever memory is collected all the same, they go, too.
/// </summary>
static class Spare<T> where T : unmanaged
{
    static readonly Lock gate = new();
    static readonly List<WeakReference<T[]>> kept = [];

    /// <summary>At least so long, and empty as far as that.</summary>
    public static T[] Take(int length)
    {
        if (Find(length) is not { } found)
            return new T[length];
        Array.Clear(found, 0, length);
        return found;
    }

    /// <summary>The shortest that is long enough, unless it would be a waste.</summary>
    static T[]? Find(int length)
    {
        lock (gate)
        {
            int best = -1, shortest = length * 2 + 1024;
            for (int i = kept.Count - 1; i >= 0; i--)
                if (!kept[i].TryGetTarget(out var array))
                {
                    kept.RemoveAt(i);
                    if (best >= 0)
                        best--; // it stood behind
                }
                else if (array.Length >= length && array.Length < shortest)
                {
                    best = i;
                    shortest = array.Length;
                }
            if (best < 0 || !kept[best].TryGetTarget(out var found))
                return null;
            kept.RemoveAt(best);
            return found;
        }
    }

    public static void Keep(T[] array)
    {
        lock (gate)
            kept.Add(new WeakReference<T[]>(array));
    }
}
