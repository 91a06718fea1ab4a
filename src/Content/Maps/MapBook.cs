/*
 * Turns the text of a map into compiled scenes, a list of named places and models that are still
 * to be painted. Read goes through the map's parts in order: Base fills the lists of solids and
 * openings, and Day and Night hand those same lists to their painters. A part's elements are
 * repeated, checked and built up first, then Scene compiles them. The Make functions in Models do
 * the painting later and look at the lists only then, so they belong after Read has returned.
 * Faulty values go to problems, and reading goes on with a substitute.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads maps: what stands there (Base), the light by Day and Night, the places of both battles. Each part becomes a scene of its own, as
/// the battles load them: "map_hall_base", "map_hall_hiru" by day, "map_hall_yoru" by night, "map_hall_collider", "map_hall_collider_dt"
/// for the turn battle, and one for each Area.
/// </summary>
sealed class MapBook(SceneCompiler compiler, Problems problems)
{
    /// <summary>Counts up when the painting changes.</summary>
    const int Version = 10;

    /// <summary>
    /// Pieces with one of these tags become a Solid: they are painted into the room's picture and
    /// get a collision shape, instead of going to the scene compiler as they are.
    /// </summary>
    static readonly string[] kinds = ["Floor", "Wall", "Box", "Pillar"];

    /// <summary>What such a piece can say of itself.</summary>
    static readonly string[] says = ["pos", "size", "stone", "color", "turn", "roll", "air"];

    /// <summary>What only maps know.</summary>
    static readonly string[] written = [.. kinds, "Window", "Dial", "Gear", "Arm", "Rope", "Barrier", "Points", "Zone", "Sky"];

    /// <summary>
    /// IsKnown asks this whether a tag names a class, so a map may use such classes directly as
    /// elements.
    /// </summary>
    readonly ClassSet classes = new();

    public List<CompiledScene> Scenes { get; } = [];

    /// <summary>Where battles put enemies, and the zones that call them: "map_hall_run/WAVE_01/02", "map_hall_run/TRIGGER_02".</summary>
    public List<string> Places { get; } = [];

    /// <summary>What the scenes show, each with the scene that it belongs to.</summary>
    public List<(string File, string Scene, string Name, string Key, Func<byte[]> Make)> Models { get; } = [];

    /// <summary>
    /// Adds to Scenes, Places and Models, and may be called for one map after another. A text that
    /// yields no markup adds nothing.
    /// </summary>
    public void Read(string file, string text)
    {
        if (Markup.Read(file, text, problems) is not { } map)
            return;
        string name = Path.GetFileNameWithoutExtension(file);
        bool isRoom = map.Text("roof") == "yes";
        // A wrong root is reported but doesn't end the reading, so problems further in are found
        // in the same run.
        if (map.Tag != "Map")
            problems.Add(map.Place, "element", $"this text belongs in <Map>, not <{map.Tag}>");
        // One list of each for the whole map. Day and Night keep the lists themselves and read
        // them when their models are made, so Base may come after them in the text.
        var solids = new List<Solid>();
        var openings = new List<Opening>();
        // Day and night share these measurements, because how open a place is doesn't depend on
        // sun or lamps. The key is a face's number, which is the same for both as they paint the
        // same solids in the same order.
        var open = new ConcurrentDictionary<int, Lazy<float[]>>();
        foreach (var part in map.Children)
        {
            // Repeats are written out first, then unknown tags are dropped, then ropes, gears and
            // arms are replaced by their pieces, which aren't checked again. ToList matters: the
            // items are gone through more than once, and without it each pass would report its
            // problems anew.
            var items = part.Children.SelectMany(child => Repetition.WriteOut(child, problems)).Where(IsKnown).SelectMany(Built).ToList();
            switch (part.Tag)
            {
                case "Base":
                    foreach (var item in items)
                        if (kinds.Contains(item.Tag))
                            solids.Add(Solid(item));
                        else if (item.Tag == "Window")
                            openings.Add(new Opening(Vector(item, "pos", 3),
                                new Vector2(Vector(item, "size", 2).X, Vector(item, "size", 2).Y), Vector(item, "turn", 1).X));
                        else if (item.Tag == "Dial")
                            openings.Add(new Opening(Vector(item, "pos", 3), new Vector2(Vector(item, "size", 1).X),
                                Vector(item, "turn", 1).X, new Dial(Vector(item, "hour", 1).X)));
                    // The scene of Base holds what is neither solid nor opening, plus a collision
                    // anchor for each solid that isn't air. Windows and dials leave no element
                    // here: they exist only in the light and in the painted mesh.
                    Scene(name + "_base", part,
                        [.. items.Where(item => !kinds.Contains(item.Tag) && item.Tag is not ("Window" or "Dial")),
                        .. solids.Where(static solid => !solid.IsAir).Select(Wall)]);
                    break;
                case "Collider":
                    Scene(name + "_collider", part, items);
                    break;
                case "Turn":
                    Scene(name + "_collider_dt", part, items);
                    AddPlaces(name, items.Where(static item => item.Text("name") == "PosPivot"));
                    break;
                // The scene gets the area's own name, without the map's before it. An Area with no
                // name, or an empty one, falls through to the default case and is reported there.
                case "Area" when part.Text("name") is { Length: > 0 } area:
                    Scene(area, part, items);
                    AddPlaces(area, items.Where(static item => item.Tag is "Points" or "Zone"));
                    break;
                case "Day" or "Night":
                    Time(file, name + (part.Tag == "Day" ? "_hiru" : "_yoru"), text, part, items, solids, openings, open, isRoom);
                    break;
                default:
                    problems.Add(part.Place, "element", "a Map holds Base, Collider, Day, Night, Turn and <Area name=\"...\">");
                    break;
            }
        }
        // This runs after the loop because it needs the solids of Base, wherever in the text that
        // part stands.
        new MapCheck(problems).Run(map, solids);
    }

    /// <summary>
    /// Lets through anchors, the tags that maps write, the kit's templates and known classes. What
    /// is turned away is reported once and left out of the scene.
    /// </summary>
    bool IsKnown(Markup item)
    {
        if (item.Tag == "Anchor" || written.Contains(item.Tag) || compiler.Kit.Find(item.Tag) is not null
            || classes.Find(item.Tag).Count > 0)
            return true;
        problems.Add(item.Place, "element", $"no map has a '{item.Tag}'"
            + Problems.Suggest(item.Tag, [.. written, .. compiler.Kit.All.Select(static template => template.Name)]));
        return false;
    }

    /// <summary>
    /// Lists a name for each entry in "at", numbered as Points numbers its anchors; the two must
    /// split the text alike or names would lead nowhere. With owner "map_hall_run" and name
    /// "WAVE_01", "1 0 2, 3 0 4" gives "map_hall_run/WAVE_01/01" and "map_hall_run/WAVE_01/02". A
    /// missing "at" counts as one entry, which is how a Zone, whose name takes no number, gets its
    /// line.
    /// </summary>
    void AddPlaces(string owner, IEnumerable<Markup> items)
    {
        foreach (var item in items)
            for (int i = 0; i < (item.Text("at") ?? "").Split(',').Length; i++)
                Places.Add($"{owner}/{item.Text("name")}{(item.Tag == "Zone" ? "" : $"/{i + 1:00}")}");
    }

    /// <summary>Ropes, gears and arms are written out as what they consist of.</summary>
    IEnumerable<Markup> Built(Markup item)
    {
        // The first number of size is halved before it is passed on. A gear has at least 6 teeth:
        // a missing "teeth" reads as 0 and so becomes 6 as well.
        if (item.Tag == "Gear")
            return Gear.Write(item, Vector(item, "pos", 3), Vector(item, "size", 2).X / 2, Vector(item, "size", 2).Y,
                Math.Max(6, (int)Vector(item, "teeth", 1).X), item.Text("flat") == "yes", Vector(item, "turn", 1).X);
        if (item.Tag == "Arm")
            return Arm.Write(item, Vector(item, "pos", 3), Vector(item, "size", 1).X, Vector(item, "turn", 1).X, Vector(item, "roll", 1).X);
        if (item.Tag != "Rope")
            return [item];
        // A rope with "ring" is written as a ring, and its "from" and "to" aren't looked at.
        if (item["ring"] is not null)
            return Rope.WriteRing(item.Place, Vector(item, "ring", 1).X);
        var (from, to) = (Vector(item, "from", 2), Vector(item, "to", 2));
        return Rope.Write(item.Place, new(from.X, from.Y), new(to.X, to.Y));
    }

    /// <summary>The map as it is seen by day or by night.</summary>
    void Time(string file, string scene, string text, Markup part, List<Markup> items, List<Solid> solids, List<Opening> openings,
        ConcurrentDictionary<int, Lazy<float[]>> open, bool isRoom)
    {
        // Skies are taken out before the scene is compiled, since a Sky is only a description for
        // SkyPainter. What stands in the scene is a Scenery that names the painted model.
        var skies = items.FindAll(static item => item.Tag == "Sky");
        items.RemoveAll(static item => item.Tag == "Sky");
        // The model's name here must be the one under which the painted room is added to Models
        // below; the same goes for the name with "_sky".
        items.Add(Element("Scenery", part.Place, ("model", scene)));
        items.Add(Element(nameof(MapAnimatorController), part.Place));
        if (skies.Count > 0)
            items.Add(Element("Scenery", part.Place, ("model", scene + "_sky"), ("isSky", "yes")));
        var compiled = Scene(scene, part, items);
        // Without "shade" the light from all around counts in full. The number is a factor on it:
        // 0.5 halves it and leaves sun and lamps alone.
        float shade = part["shade"] is null ? 1 : Vector(part, "shade", 1).X;
        var pane = Rgb(part, "pane", "#FFFFFF");
        // Built when the first model asks for it, then shared by room and sky. It finds sun and
        // lamps in the compiled nodes, so the scene has to be compiled before this.
        var light = new Lazy<MapLight>(() => new MapLight(solids, openings, compiled.Roots, isRoom, shade));
        // The scene's name in the key keeps day and night apart, and the whole text makes the key
        // change with any edit of the map. A change in the painting code alone doesn't show in it,
        // so Version has to go up then.
        Models.Add((file, scene, scene, Piece.KeyOf("map", $"{Version}", scene, text), () =>
        {
            var (mesh, picture) = new RoomPainter(light.Value, openings, pane, open).Paint(scene, solids);
            return SceneryModel.Write(mesh, picture);
        }
        ));
        // Only the first Sky is painted, as there is one model name for it.
        foreach (var sky in skies.Take(1))
        {
            string skyline = sky.Text("skyline") ?? "none";
            if (!SkyPainter.Skylines.Contains(skyline))
                problems.Add(sky.Place, "value", $"there is no skyline '{skyline}'{Problems.Suggest(skyline, SkyPainter.Skylines)}");
            // Colours and numbers are read here and not inside the function below, so that
            // mistakes in them are reported while the map is read, even if the sky is never
            // painted.
            var (top, horizon) = (Rgb(sky, "top", "#0A1030"), Rgb(sky, "horizon", "#3A4C80"));
            float stars = Vector(sky, "stars", 1).X, clouds = Vector(sky, "clouds", 1).X;
            Models.Add((file, scene, scene + "_sky", Piece.KeyOf("sky", $"{Version}", scene, text), () =>
                new SkyPainter(top, horizon, light.Value.Sun, light.Value.SunColor, stars, clouds, skyline).Paint(scene)));
        }
    }

    /// <summary>
    /// The pattern always matches; it only gives the colour a name, so that Tint runs once for the
    /// three channels. Alpha is dropped.
    /// </summary>
    Vector3 Rgb(Markup item, string name, string otherwise) =>
        Tint(item, name, otherwise) is var color ? new Vector3(color.R, color.G, color.B) : default;

    /// <summary>
    /// A missing attribute takes the text in "otherwise". A problem points at the attribute if
    /// there is one, else at the element.
    /// </summary>
    Color Tint(Markup item, string name, string otherwise)
    {
        if (!Color.TryParse(item.Text(name) ?? otherwise, out var color))
            problems.Add(item[name]?.Place ?? item.Place, "value", $"{name}: '{item.Text(name)}' is no colour: write #RRGGBB");
        return color;
    }

    /// <summary>
    /// Wraps the items in one Scene element, swaps Points, Zone and Barrier for the anchors and
    /// triggers they stand for, and compiles the result. The compiled scene is also returned,
    /// because Time needs its roots for the light.
    /// </summary>
    CompiledScene Scene(string name, Markup part, IEnumerable<Markup> items)
    {
        var scene = new Markup("Scene", part.Place);
        scene.Children.AddRange(items.Select(item => item.Tag switch
        {
            "Points" => Points(item),
            "Zone" => Zone(item),
            "Barrier" => Barrier(item),
            _ => item,
        }));
        var compiled = compiler.Compile(part.Place.File, name, scene, inWorld: true);
        Scenes.Add(compiled);
        return compiled;
    }

    /// <summary>
    /// Gives a Solid in any case: unknown attributes, stones and colours are reported, and the
    /// piece still takes part in painting and checking.
    /// </summary>
    Solid Solid(Markup item)
    {
        foreach (var other in item.Attributes.Where(static attribute => !says.Contains(attribute.Name)))
            problems.Add(other.Place, "field", $"a {item.Tag} has no '{other.Name}'{Problems.Suggest(other.Name, says)}");
        string stone = item.Text("stone") ?? (item.Tag == "Floor" ? "marble" : "blocks");
        if (StonePaint.Find(stone) is null)
            problems.Add(item["stone"]?.Place ?? item.Place, "value",
                $"there is no stone '{stone}'{Problems.Suggest(stone, StonePaint.Names)}");
        // A floor gives width and depth, a pillar width and height, the others all three. So "4 6"
        // is 4 by 0.5 by 6 for a Floor, and "1 5" is 1 by 5 by 1 for a Pillar.
        var size = Vector(item, "size", item.Tag is "Floor" or "Pillar" ? 2 : 3);
        if (item.Tag == "Floor")
            size = new Vector3(size.X, 0.5f, size.Y);
        else if (item.Tag == "Pillar")
            size = new Vector3(size.X, size.Y, size.X);
        // A floor's pos is its upper side, while other pieces stand on theirs. A Floor at height 0
        // therefore has its foot at -0.5 and is walked on at 0.
        var at = Vector(item, "pos", 3) - new Vector3(0, item.Tag == "Floor" ? size.Y : 0, 0);
        // An unknown stone becomes "blocks", because RoomPainter looks the stone up without a
        // check for null.
        return new Solid(item.Tag, item.Place, at, size, Vector(item, "turn", 1).X, StonePaint.Find(stone) is null ? "blocks" : stone,
            Tint(item, "color", "#FFFFFF"), Vector(item, "roll", 1).X)
        { IsAir = item.Text("air") == "yes" };
    }

    /// <summary>
    /// Reads one to three numbers and leaves the rest 0, so "4 6" with count 2 gives (4, 6, 0). A
    /// missing attribute gives zero silently, a wrong one gives zero and a problem.
    /// </summary>
    Vector3 Vector(Markup item, string name, int count)
    {
        if (item[name] is not { } written)
            return default;
        // The second half refuses a lone number where several are wanted: "4" for a size of three
        // is reported, whatever ValueReader makes of it.
        if (ValueReader.Floats(written.Text, count) is not { } numbers || count > 1 && written.Text.Trim().IndexOf(' ') < 0)
        {
            problems.Add(written.Place, "value", $"{name}: '{written.Text}' is not {count} numbers");
            return default;
        }
        return new Vector3(numbers[0], count > 1 ? numbers[1] : 0, count > 2 ? numbers[2] : 0);
    }

    /// <summary>What stops figures.</summary>
    static Markup Wall(Solid solid)
    {
        var size = solid.Size;
        // The layer is written as its number, and it is what tells floors from walls for
        // collisions.
        var wall = Element("Anchor", solid.Place, ("name", solid.Kind), ("pos", Text(solid.At)),
            ("rot", Text(new Vector3(0, solid.Turn, 0))),
            ("layer", $"{(int)(solid.IsFloor ? CollisionLayer.MapFloor : CollisionLayer.MapWall)}"));
        // The anchor is at the foot of the solid, so the shape's centre goes up by half the
        // height. A pillar 1 wide and 5 high gets radius 0.5, height 6 and centre 2.5.
        wall.Children.Add(solid.IsRound
            ? Element("Add.CapsuleShape", solid.Place, ("center", Text(new Vector3(0, size.Y / 2, 0))), ("radius", Text(size.X / 2)),
                ("height", Text(size.Y + size.X)), ("isFixed", "yes"))
            : Element("Add.BoxShape", solid.Place, ("center", Text(new Vector3(0, size.Y / 2, 0))), ("size", Text(size)),
                ("isFixed", "yes")));
        return wall;
    }

    /// <summary>Nobody sees it, and nobody passes.</summary>
    Markup Barrier(Markup item)
    {
        // Only the size is read as numbers, since the centre needs half the height. Position and
        // turn go on to the compiler as text.
        var size = Vector(item, "size", 3);
        var barrier = Element("Anchor", item.Place, ("name", item.Tag), ("pos", item.Text("pos") ?? "0 0 0"),
            ("rot", $"0 {item.Text("turn") ?? "0"} 0"), ("layer", $"{(int)CollisionLayer.AirWall}"));
        barrier.Children.Add(Element("Add.BoxShape", item.Place, ("center", Text(new Vector3(0, size.Y / 2, 0))), ("size", Text(size)),
            ("isFixed", "yes")));
        return barrier;
    }

    /// <summary>Whoever of the player's side walks in calls a wave.</summary>
    Markup Zone(Markup item)
    {
        var size = Vector(item, "size", 3);
        var zone = Element("SpawnTriggerController", item.Place, ("name", item.Text("name") ?? ""), ("pos", item.Text("pos") ?? "0 0 0"),
            ("layer", $"{(int)CollisionLayer.EventTrigger}"));
        // The shape isn't solid, so figures can walk into it; the controller is on the element
        // that holds it.
        zone.Children.Add(Element("Add.BoxShape", item.Place, ("center", Text(new Vector3(0, size.Y / 2, 0))), ("size", Text(size)),
            ("isSolid", "no"), ("isFixed", "yes")));
        return zone;
    }

    /// <summary>Places in a row: "01", "02" and so on.</summary>
    Markup Points(Markup item)
    {
        var group = Element("Anchor", item.Place, ("name", item.Text("name") ?? ""));
        int number = 0;
        // Empty entries aren't removed: "1 0 2,,3 0 4" reports the middle one but still gives it
        // "02", so the last stays "03" as in Places.
        foreach (string place in (item.Text("at") ?? "").Split(',', StringSplitOptions.TrimEntries))
        {
            if (ValueReader.Floats(place, 3) is null)
                problems.Add(item.Place, "value", $"at: '{place}' is not 3 numbers");
            group.Children.Add(Element("Anchor", item.Place, ("name", $"{++number:00}"), ("pos", place),
                ("rot", $"0 {item.Text("turn") ?? "0"} 0")));
        }
        return group;
    }

    /// <summary>
    /// What is built gets the place of the element it came from, so that a problem found later
    /// points into the map's text.
    /// </summary>
    static Markup Element(string tag, Place place, params ReadOnlySpan<(string Name, string Text)> attributes)
    {
        var element = new Markup(tag, place);
        foreach (var (name, text) in attributes)
            element.Attributes.Add(new MarkupValue(name, text, place));
        return element;
    }

    /// <summary>
    /// Numbers need a point whatever the machine's language: with a decimal comma, the text of a
    /// vector would no longer read back as the same numbers.
    /// </summary>
    static string Text(float value) => value.ToString(CultureInfo.InvariantCulture);
    static string Text(Vector3 value) => $"{Text(value.X)} {Text(value.Y)} {Text(value.Z)}";
}
