using System.Collections;

namespace Qov.Engine;

/// <summary>All running routines, resumed once a frame in the order of their start.</summary>
static class Routines
{
    static readonly List<Routine> all = [];

    public static Routine Start(Component host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        if (!host.Exists() || !host.Object.ActiveInHierarchy)
        {
            Log.Error($"{host.Path}: routine {routine.Name} started on a hidden object");
            routine.Stop();
            return routine;
        }
        all.Add(routine); // now, so that it can be stopped from inside its first stretch
        routine.Run();
        return routine;
    }

    public static void Resume()
    {
        int count = all.Count;
        for (int i = 0; i < count; i++)
            all[i].Resume();
        all.RemoveAll(static routine => routine.IsDone);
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
