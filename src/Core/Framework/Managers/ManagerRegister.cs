namespace GwSystem.GwFrameWork;

/// <summary>Which managers exist. Every layer adds its own, so that the root can run those it doesn't know.</summary>
public static class ManagerRegister
{
    static readonly SortedDictionary<int, ManagerPlace> places = [];

    /// <summary>All managers, by number.</summary>
    public static IEnumerable<ManagerPlace> Places => places.Values;

    public static void Add(params ReadOnlySpan<ManagerPlace> managers)
    {
        foreach (var place in managers)
            if (!places.TryAdd(place.Number, place) && places[place.Number] != place)
                throw new InvalidOperationException($"two managers at number {place.Number}");
    }
}
