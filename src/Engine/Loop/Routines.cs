/*
 * Keeps running courses in one list and ended ones in a pool, from which Start takes before it
 * makes a new one. Stop only ends courses; Resume, after its pass, takes the ended ones out of the
 * list, so indexes hold while routines start or stop others.
 */
using System.Collections;

namespace Qov.Engine;

/// <summary>All running routines, resumed once a frame in the order of their start.</summary>
static class Routines
{
    static readonly List<Course> all = [];
    static readonly Stack<Course> free = new();

    public static Routine Start(Component host, IEnumerator steps)
    {
        var course = free.TryPop(out var used) ? used : new Course();
        var routine = course.Begin(host, steps);
        if (!host.Exists() || !host.Object.ActiveInHierarchy)
        {
            Log.Error($"{host.Path}: {routine} started on a hidden object");
            course.Stop();
            Free(course);
            return routine;
        }
        all.Add(course); // now, so that it can be stopped from inside its first stretch
        course.Run();
        return routine;
    }

    public static void Resume()
    {
        // Counted beforehand: a routine started during the pass has already run its first stretch
        // in Start and waits for the next call.
        int count = all.Count;
        for (int i = 0; i < count; i++)
            all[i].Resume();
        // Closes the gaps in order: of three with the second ended, the third moves to index 1 and
        // the last place is cut.
        int left = 0;
        for (int i = 0; i < all.Count; i++)
            if (all[i].IsDone)
                Free(all[i]);
            else
                all[left++] = all[i];
        all.RemoveRange(left, all.Count - left);
    }

    static void Free(Course course)
    {
        course.Free();
        free.Push(course);
    }

    public static void Stop(Component host, string? name = null)
    {
        for (int i = 0; i < all.Count; i++)
            if (all[i].Host == host && (name is null || all[i].Name == name))
                all[i].Stop();
    }

    public static void Reset()
    {
        for (int i = 0; i < all.Count; i++)
            all[i].Stop();
        all.Clear();
    }
}
