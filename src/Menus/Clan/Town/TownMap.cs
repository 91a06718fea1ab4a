using System.Numerics;

namespace Qov;

/// <summary>The place that the clan's town is, by day and by night, with room for the clan's objects.</summary>
public sealed class TownMap
{
    const string FirstMap = "map00_clan00", ObjectPlaces = "ClanObjectPosition";

    readonly Scene? day, night;
    bool? isDaytime;

    TownMap(string name)
    {
        day = Scenes.Find(name + "_hiru");
        night = Scenes.Find(name + "_yoru");
        Places = [.. Scenes.FindObject(ObjectPlaces)?.Children.Select(static place => place.Position) ?? []];
    }

    /// <summary>Where the clan's objects stand, by the number of their place.</summary>
    public IReadOnlyList<Vector3> Places { get; }

    static string NameOf(int mapId) => ClanObjectTable.GetParameter(mapId)?.clanObjectmodel is { Length: > 0 } name ? name : FirstMap;

    public static string[] ScenesOf(int mapId)
    {
        string name = NameOf(mapId);
        return [name + "_base", name + "_collider", name + "_hiru", name + "_yoru", "area_" + name];
    }

    /// <summary>Once its scenes are there.</summary>
    public static TownMap Bind(int mapId) => new(NameOf(mapId));

    /// <summary>Each half brings its own light.</summary>
    public void SetTime(bool isDay)
    {
        if (isDaytime == isDay)
            return;
        isDaytime = isDay;
        foreach (var root in day?.Roots ?? [])
            root.Active = isDay;
        foreach (var root in night?.Roots ?? [])
            root.Active = !isDay;
    }
}
