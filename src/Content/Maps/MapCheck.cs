/*
 * Checks a map's parts and standing places against its solids and reports what is missing or in
 * the way; it changes nothing. Run first compares the parts with the list for the map's use, then
 * tests the points of each Area and at last those of the turn battle. It needs the complete list
 * of solids, as MapBook has it once the parts are read.
 */
using System.Numerics;

namespace Qov.Content;

/// <summary>Finds what would leave a battle without a place to fight.</summary>
sealed class MapCheck(Problems problems)
{
    /// <summary>Both teams stand within this of their point.</summary>
    const float Field = 3.8f;

    /// <summary>Metres that somebody needs on each side.</summary>
    const float Body = 0.3f;

    /// <summary>What a map of battles needs: both times, and the points of the battle of turns.</summary>
    static readonly string[] needed = ["Base", "Day", "Night", "Turn"];

    /// <summary>What a clan's town needs.</summary>
    static readonly string[] neededInTowns = ["Base", "Collider", "Day", "Night", "Area"];

    /// <summary>What a room needs that is only filmed in.</summary>
    static readonly string[] neededOnStages = ["Base", "Night"];

    /// <summary>
    /// With no solids at all, each readable point is reported as having no floor.
    /// </summary>
    public void Run(Markup map, IReadOnlyList<Solid> solids)
    {
        // A missing or unknown "use" is held to the list for battles, the one that asks for Turn.
        var parts = map.Text("use") switch
        {
            "town" => neededInTowns,
            "stage" => neededOnStages,
            _ => needed,
        };
        foreach (string part in parts)
            if (!map.Children.Exists(child => child.Tag == part))
                problems.Add(map.Place, "map", $"the map has no <{part}>");
        // The map's own markup still holds its repeats unwritten, so they are written out here
        // again; otherwise repeated Points would go unchecked.
        foreach (var stands in map.Children.Where(static child => child.Tag == "Area")
            .SelectMany(area => area.Children).SelectMany(child => Repetition.WriteOut(child, problems))
            .Where(static child => child.Tag == "Points"))
            foreach (var (point, place) in PlacesOf(stands))
                CheckStand(point, place, solids);
        // Where Turn is needed, the loop above has already reported that it is missing. Towns and
        // stages may do without it.
        if (map.Children.Find(static child => child.Tag == "Turn") is not { } turn)
            return;
        if (turn.Children.Find(static child => child.Tag == "Points" && child.Text("name") == "PosPivot") is not { } points)
            problems.Add(turn.Place, "map", "battles look for <Points name=\"PosPivot\" at=\"...\"/>");
        else
            foreach (var (point, place) in PlacesOf(points))
                CheckFight(point, place, solids);
    }

    static IEnumerable<(Vector3 Point, Place Place)> PlacesOf(Markup points)
    {
        // Entries that aren't three numbers are passed over, since MapBook reports them when it
        // builds the anchors. Once an entry has been read, "at" must exist, which is why its place
        // can be taken without a check.
        foreach (string place in (points.Text("at") ?? "").Split(',', StringSplitOptions.TrimEntries))
            if (ValueReader.Floats(place, 3) is [var x, var y, var z])
                yield return (new Vector3(x, y, z), points["at"]!.Value.Place);
    }

    static string Where(Vector3 point) => $"{point.X} {point.Y} {point.Z}";

    /// <summary>Somebody will stand here.</summary>
    void CheckStand(Vector3 point, Place place, IReadOnlyList<Solid> solids)
    {
        CheckFloor(point, place, solids);
        // One solid in the way is enough, so only the first is named. Air solids don't count, and
        // floors have their own test.
        if (solids.FirstOrDefault(solid => solid is { IsFloor: false, IsAir: false } && solid.DistanceTo(point) < Body) is { } solid)
            problems.Add(place, "map", $"{Where(point)} is in a {solid.Kind}");
    }

    void CheckFloor(Vector3 point, Place place, IReadOnlyList<Solid> solids)
    {
        // The ray starts half a metre up, so that a point exactly on the floor, or slightly sunk
        // into it, still finds it. A floor 0.05 below the point is 0.55 away and counts; one 0.2
        // below is 0.7 away and doesn't.
        var above = point + new Vector3(0, 0.5f, 0);
        if (!solids.Any(solid => solid.IsFloor && solid.Hit(above, -Vector3.UnitY) < 0.6f))
            problems.Add(place, "map", $"there is no floor under {Where(point)}");
    }

    void CheckFight(Vector3 point, Place place, IReadOnlyList<Solid> solids)
    {
        CheckFloor(point, place, solids);
        // Here each solid that is too near is reported, and at its own place in the text, because
        // it is the solid that has to move. At exactly 3.8 it may stay.
        foreach (var solid in solids)
            if (solid is { IsFloor: false, IsAir: false } && solid.DistanceTo(point) is < Field and var distance)
                problems.Add(solid.Place, "map",
                    $"this {solid.Kind} stands in the fight around {Where(point)}: {distance:0.0} m are less than {Field}");
    }
}
