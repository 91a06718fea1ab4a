namespace Qov.Engine;

/// <summary>
/// What keeps a screen from being at rest. Whoever holds something up registers here, and a test fails on what is left behind.
/// </summary>
public static class Idle
{
    static readonly List<Probe> probes = [];

    /// <summary>Registers something that a screen at rest holds none of, and how to tell what is held now.</summary>
    /// <param name="what">Stands before each name in messages.</param>
    /// <param name="held">The names of what is held.</param>
    /// <param name="blocksTouches">While any is held, widgets leave the player's touches alone.</param>
    public static void Watch(string what, Func<IEnumerable<string>> held, bool blocksTouches = false) =>
        probes.Add(new Probe(what, held, blocksTouches));

    /// <summary>Everything that is still held, each as "touch lock: DefaultLock".</summary>
    public static IEnumerable<string> Held()
    {
        foreach (var probe in probes)
            foreach (string name in probe.Held())
                yield return $"{probe.What}: {name}";
        foreach (var scene in Scenes.All)
            if (!scene.IsLoaded)
                yield return $"scene on its way: {scene.Name}";
        if (!PointerEvents.Enabled)
            yield return "touches are switched off";
        if (InFlight.Count > 0)
            yield return $"work in flight: {InFlight.Count}";
    }

    /// <summary>Whether anything that is held keeps widgets from answering.</summary>
    public static bool BlocksTouches() =>
        !PointerEvents.Enabled || probes.Exists(static probe => probe.BlocksTouches && probe.Held().Any());

    sealed record Probe(string What, Func<IEnumerable<string>> Held, bool BlocksTouches);
}
