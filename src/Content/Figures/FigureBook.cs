/*
 * Turns the markup of figures into plans whose models are built only when asked for. Read takes in
 * all files, lets figures inherit, checks each by a trial run of Plan, and gives each a key and a
 * lazy call of Model. Plan stretches the shared skeleton and collects clay and carvings into
 * layers; Model makes a Sculptor for each layer, measures the daylight, and has Surface join
 * layers of one stone into a fine and a coarse mesh. Mistakes are thrown as MarkupSlip, which
 * Check turns into problems. Skeleton and parts must be complete before the first Plan.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Qov.Engine;

namespace Qov.Content;

/// <summary>A figure as it was written, ready to be modelled.</summary>
/// <param name="Thumbnail">The id of the statue whose thumbnail it gives; empty for none.</param>
/// <param name="Key">Another one means another figure.</param>
sealed record FigurePlan(string Name, string Thumbnail, Place Place, string Key, Lazy<byte[]> Model);

/// <summary>
/// Reads content/figures: one skeleton, parts that any figure may use, and the figures. A figure's own proportions stretch the skeleton
/// and all parts on it.
/// </summary>
sealed class FigureBook
{
    /// <summary>Raised when figures come out otherwise: all are modelled again.</summary>
    const int Version = 14;

    /// <summary>How far a surface may lie beside the clay, as a share of the clay's fineness.</summary>
    const float Flatness = 0.42f;

    /// <summary>So many times that for a figure which is small in the picture.</summary>
    const float Coarser = 6;

    const float Millimetre = 0.001f;

    readonly Problems problems;
    readonly Dictionary<string, Markup> parts = [];
    /// <summary>
    /// A bone's index here is its number everywhere: in the parents, in Setting.Bones and in the
    /// clay.
    /// </summary>
    readonly List<(string name, int parent, Vector3 place, Vector3 modelled, Vector3 size)> skeleton = [];
    readonly List<Markup> figures = [];

    FigureBook(Problems problems) => this.problems = problems;

    public static List<FigurePlan> Read(IEnumerable<(string file, string text)> files, Problems problems)
    {
        var book = new FigureBook(problems);
        var all = files.ToList();
        foreach (var (file, text) in all)
            foreach (var item in Markup.Read(file, text, problems)?.Children ?? [])
                book.Take(item);
        // Inheriting changes the figures themselves, so it has to be done for all before checks
        // and keys look at them. All files have been taken by now, because a figure may use parts
        // from a later one.
        book.figures.ForEach(book.Inherit);
        book.figures.ForEach(book.Check);
        // A plan is made even for a figure with problems; its Model would throw the same slip when
        // the value is asked for.
        return book.figures.ConvertAll(figure => new FigurePlan(figure.Text("name") ?? "", figure.Text("thumbnail") ?? "", figure.Place,
            book.KeyOf(figure), new(() => book.Model(figure))));
    }

    /// <summary>Changes with whatever the figure is made of, and with nothing else.</summary>
    string KeyOf(Markup figure)
    {
        var words = new List<string> { $"{Version}", string.Join(' ', skeleton) };
        var open = new HashSet<string>(); // a part that uses itself is told elsewhere
        Spell(figure);
        return Piece.KeyOf([.. words]);

        void Spell(Markup item)
        {
            words.Add(item.Tag);
            words.AddRange(item.Attributes.Select(static attribute => $"{attribute.Name}={attribute.Text}"));
            item.Children.ForEach(Spell);
            if (item.Tag == "Use" && item.Text("part") is { } name && parts.TryGetValue(name, out var part) && open.Add(name))
            {
                Spell(part);
                open.Remove(name);
            }
            // The empty word closes the item. Without it a child and a following sibling would
            // spell the same words.
            words.Add("");
        }
    }

    void Take(Markup item)
    {
        switch (item.Tag)
        {
            case "Bone":
                Grow(item, -1);
                break;
            case "Part" when item.Text("name") is { Length: > 0 } name:
                if (!parts.TryAdd(name, item))
                    problems.Add(item.Place, "figure", $"there are two parts {name}");
                break;
            case "Figure" when item.Text("name") is { Length: > 0 }:
                figures.Add(item);
                break;
            default:
                problems.Add(item.Place, "figure", "here stand Bone, Part and Figure, each with a name");
                break;
        }
    }

    /// <summary>A figure that is like another has all of it, and its own besides.</summary>
    void Inherit(Markup figure)
    {
        if (figure["like"] is not { } like)
            return;
        // Only a figure without a like of its own can be the model, so the result doesn't depend
        // on the order in which figures inherit, and circles can't arise.
        if (figures.Find(other => other.Text("name") == like.Text) is not { } model || model["like"] is not null)
        {
            problems.Add(like.Place, "figure", $"there is no first figure '{like.Text}' to be like");
            return;
        }
        // Own attributes win, since only names that the figure lacks are added; children come from
        // both, the model's first.
        figure.Attributes.AddRange(model.Attributes.Where(own => figure[own.Name] is null));
        figure.Children.InsertRange(0, model.Children);
    }

    void Grow(Markup bone, int parent)
    {
        // The bone is added before its children, so a parent's number is always lower than the
        // child's. A bone without a size counts as 1 in each direction.
        skeleton.Add((bone.Text("name") ?? "", parent, bone.Vector("place"), bone.Vector("modelled"),
            bone.Text("size") is null ? Vector3.One : bone.Vector("size")));
        int number = skeleton.Count - 1;
        foreach (var child in bone.Children)
            Grow(child, number);
    }

    /// <summary>Clay of one stone.</summary>
    /// <param name="Cell">How fine it is.</param>
    /// <param name="Lift">How much of the light gets there in spite of what is around: faces under helmets.</param>
    sealed record Layer(string Stone, bool Glows, Color Tint, float Cell, float Lift)
    {
        public List<Lump> Lumps { get; } = [];
        public List<Carving> Carved { get; } = [];

        /// <summary>It may come off: none of its faces is left out because others hide it.</summary>
        public bool IsLoose { get; init; }

        /// <summary>
        /// Takes over the look but neither lumps nor carvings of this layer; only the given lumps
        /// go in.
        /// </summary>
        public Layer Piece(IEnumerable<Lump> lumps)
        {
            var piece = new Layer(Stone, Glows, Tint, Cell, Lift) { IsLoose = true };
            piece.Lumps.AddRange(lumps);
            return piece;
        }

        public Layer With(IEnumerable<Carving> carved)
        {
            Carved.AddRange(carved);
            return this;
        }
    }

    /// <param name="Shadow">So far around the axis what stands on it takes the light; metres.</param>
    sealed record Carving(MeshBuilder Mesh, MeshBuilder Coarse, float Shadow);

    /// <summary>What a figure asks of its parts.</summary>
    sealed record Setting(Vector3 Stretch, Matrix4x4[] Bones, string Stone, string Trim, Markup Figure)
    {
        /// <summary>Where its stone is cracked: a place, and how far around it.</summary>
        public List<(Vector3 Place, float Radius)> Cracks { get; } = [];

        /// <summary>Parts that are being read: none of them may be used again inside itself.</summary>
        public HashSet<Markup> Open { get; } = [];

        public float CrackedAt(Vector3 place)
        {
            float most = 0;
            // Fully cracked within two thirds of the radius, then fading to nothing at its edge:
            // for a radius of 0.1 a place 0.08 away gets (1 - 0.8) * 3 = 0.6. Where cracks
            // overlap, the strongest counts.
            foreach (var (middle, radius) in Cracks)
                most = MathF.Max(most, Math.Clamp((1 - Vector3.Distance(place, middle) / radius) * 3, 0, 1));
            return most;
        }
    }

    /// <summary>Finds what would keep it from being modelled.</summary>
    void Check(Markup figure)
    {
        try
        {
            Plan(figure);
        }
        catch (MarkupSlip slip)
        {
            problems.Add(slip.Place, "figure", slip.Text);
        }
    }

    /// <summary>Its bones, and all clay on them.</summary>
    (FigureBone[] Bones, Setting Setting, List<Layer> Layers) Plan(Markup figure)
    {
        float height = figure.Number("height", 1);
        // Breadth is counted on top of height: height 1.2 and broad 1.1 stretch by 1.2 upwards and
        // by 1.32 across and in depth.
        float broad = figure.Number("broad", 1) * height;
        var stretch = new Vector3(broad, height, broad);
        FigureBone[] bones = [.. skeleton.Select(bone => new FigureBone(bone.name, bone.parent, PlaceOf(bone.name, bone.place) * stretch,
            bone.modelled))];
        var modelled = FigureModel.Modelled(bones);
        var setting = new Setting(stretch, modelled, figure.Text("stone") ?? "Marble", figure.Text("trim") ?? "Gold", figure);
        var layers = new List<Layer>();
        Collect(figure, setting, layers, figure);
        return (bones, setting, layers);

        // A figure that isn't built like a human says where its bones are: <Bone name="SHOULDER_*" place="0.3 0.1 0"/>.
        Vector3 PlaceOf(string name, Vector3 common)
        {
            // The first entry that fits wins. A star stands for exactly one letter, since the
            // lengths must agree; for a name that ends in L the place is mirrored, so SHOULDER_L
            // gets -0.3 0.1 0 from the example.
            foreach (var bone in figure.Children.Where(static child => child.Tag == "Bone"))
                if (bone.Text("name") is { } own && (own == name || own.EndsWith('*') && name.Length == own.Length
                    && name.StartsWith(own[..^1], StringComparison.Ordinal)))
                    return bone.Vector("place") * new Vector3(own.EndsWith('*') && name.EndsWith('L') ? -1 : 1, 1, 1);
            return common;
        }
    }

    byte[] Model(Markup figure)
    {
        var (bones, setting, layers) = Plan(figure);
        Sculptor[] sculptors = [.. layers.Select(layer => new Sculptor(layer.Lumps, layer.Cell))];
        // What hands hold is elsewhere in each pose: it neither takes light nor loses it.
        Sculptor[] worn = [.. layers.Zip(sculptors).Where(pair => !pair.First.Lumps.TrueForAll(lump => IsHeld(lump.Bone)))
            .Select(pair => pair.Second)];
        var daylight = new Daylight(worn);
        // Skin under cloth needs a second measure without what hangs; where nothing hangs, the
        // same one serves for both.
        var withoutCloth = Array.Exists(worn, static clay => clay.Hangs)
            ? new Daylight(Array.FindAll(worn, static clay => !clay.Hangs)) : daylight;
        var glow = Color.Parse(figure.Text("glow") ?? "#00000000");
        var surfaces = new List<FigureFile.Surface>();
        // Layers that share a stone and glow alike become one surface, so a stone can appear
        // twice, once glowing and once not.
        foreach (var same in layers.Zip(sculptors).GroupBy(pair => (pair.First.Stone, pair.First.Glows)))
        {
            var (stone, glows) = same.Key;
            var mesh = Surface(stone, same, sculptors, (daylight, withoutCloth), setting);
            surfaces.Add(new FigureFile.Surface(mesh, stone, Color.White, glows ? glow : Color.Clear));
        }
        return FigureFile.Write(figure.Text("name")!, bones, surfaces);
    }

    /// <summary>All layers of one stone as one mesh.</summary>
    /// <param name="all">The whole figure: it darkens its own hollows.</param>
    Mesh Surface(string name, IEnumerable<(Layer, Sculptor)> layers, Sculptor[] all, (Daylight Worn, Daylight Bare) daylight,
        Setting setting)
    {
        Corners fine = new(), coarse = new();
        foreach (var (layer, sculptor) in layers)
        {
            if (layer.Lumps.Count > 0)
            {
                // The order matters: the clay is thinned first, then bound to bones and lit, so
                // that this work is done only for the corners that stay. The coarse mesh is
                // thinned from that result and isn't bound or lit again. With a cell of 0.016 m
                // the first pass has a tolerance of about 0.0067 m, the second one of about 0.04
                // m.
                var (corners, faces) = sculptor.Model(all, layer.Tint, layer.Lift > 0, layer.IsLoose);
                (corners, faces) = Simplifier.Run(corners, faces, layer.Cell * Flatness);
                sculptor.Bind(corners);
                if (!layer.Lumps.TrueForAll(lump => IsHeld(lump.Bone)))
                    Shine(corners, layer.Lift, sculptor.Hangs ? null : sculptor);
                fine.Add(corners, faces);
                (corners, faces) = Simplifier.Run(corners, faces, layer.Cell * Flatness * Coarser);
                coarse.Add(corners, faces);
            }
            foreach (var carving in layer.Carved)
            {
                Carve(carving, carving.Mesh, 30, fine);
                Carve(carving, carving.Coarse, 60, coarse);
            }

            void Carve(Carving carving, MeshBuilder from, float smooth, Corners to)
            {
                var mesh = from.Build("carved", smooth);
                if (!IsHeld(from.Bone))
                    Shine(mesh.Vertices, layer.Lift, null, carving.Shadow);
                to.Add(mesh.Vertices, mesh.Triangles);
            }
        }
        // The crack's strength travels in the first texture coordinate, and whatever stood there
        // is overwritten. Plan has gathered the cracks of all parts by now.
        foreach (var surface in (Corners[])[fine, coarse])
            foreach (ref var corner in CollectionsMarshal.AsSpan(surface.Vertices))
                corner.Uv = new Vector2(setting.CrackedAt(corner.Position), 0);
        return fine.ToMesh(name, coarse.ToMesh(name));

        // Skin below cloth has the light that it gets when the cloth has gone.
        void Shine(Vertex[] corners, float lift, Sculptor? skin, float shadow = 0) => Parallel.For(0, corners.Length, i =>
        {
            var (place, normal) = (corners[i].Position, corners[i].Normal);
            float light = daylight.Worn.At(place, normal);
            if (skin is not null && Sculptor.Covered(all, skin, place) is > 0 and var covered)
                light = float.Lerp(light, daylight.Bare.At(place, normal), covered);
            // Lift closes part of the gap to full light: 0.5 with a lift of 0.4 becomes 0.7.
            light = float.Lerp(light, 1, lift);
            // Only faces that look up are darkened, by their distance from the figure's upright
            // axis: a quarter of the light is left at the axis, all of it from three quarters of
            // shadow on. With a shadow of 0.4 m, a place 0.1 m out keeps 0.25 + 0.25 = 0.5.
            if (shadow > 0 && normal.Y > 0.9f)
                light *= Math.Clamp(0.25f + new Vector2(place.X, place.Z).Length() / shadow, 0, 1);
            // The light takes the top byte of the tint and the colour below is kept: 0.5 becomes
            // 127, or 7F. It must lie between 0 and 1 to fit the byte.
            corners[i].Tint = corners[i].Tint & 0xFFFFFF | (uint)(light * 255) << 24;
        });
    }

    /// <summary>A surface that grows piece by piece.</summary>
    sealed class Corners
    {
        public List<Vertex> Vertices { get; } = [];
        public List<int> Triangles { get; } = [];

        /// <summary>
        /// Faces count corners from zero, so they are moved up by what is there already: with 100
        /// corners, face corner 2 becomes 102.
        /// </summary>
        public void Add(Vertex[] corners, int[] faces)
        {
            int first = Vertices.Count;
            Vertices.AddRange(corners);
            Triangles.AddRange(faces.Select(corner => corner + first));
        }

        public Mesh ToMesh(string name, Mesh? coarse = null) => new(name, [.. Vertices], [.. Triangles]) { Coarse = coarse };
    }

    /// <param name="use">What brings these parts in: the figure itself, or a "Use" that may colour them otherwise.</param>
    void Collect(Markup from, Setting setting, List<Layer> layers, Markup use)
    {
        foreach (var item in from.Children)
            switch (item.Tag)
            {
                case "Clay":
                    // The figure may have a stone of its own, which is only what own stands for.
                    // Taken for a Use, it would override the stone of every Clay directly in it.
                    var wish = use == setting.Figure ? null : use;
                    var layer = LayerOf(item, setting, wish);
                    Shapes(item, setting, layer, wish?.Text("side"));
                    if (item.Text("loose") == "yes") // each bone's clay is a piece for itself, with all its faces
                        layers.AddRange(layer.Lumps.GroupBy(static lump => lump.Bone).Select(piece => layer.Piece(piece)));
                    else
                        layers.Add(layer);
                    // Pieces carry lumps only, so the carvings of loose clay go into an extra
                    // layer without lumps.
                    if (item.Text("loose") == "yes" && layer.Carved.Count > 0)
                        layers.Add(layer.Piece([]).With(layer.Carved));
                    break;
                case "Bone":
                    break;
                case "Crack":
                    // The place is given in the bone's space and stretched with the figure; the
                    // radius stays as written.
                    var bone = setting.Bones[BoneOf(item.Text("on") ?? "NULL", item)];
                    setting.Cracks.Add((Vector3.Transform(item.Vector("at") * setting.Stretch, bone), item.Number("size", 0.1f)));
                    break;
                case "Use":
                    var part = Part(item);
                    if (!setting.Open.Add(part))
                        throw item.Slip($"the part '{item.Text("part")}' uses itself");
                    Collect(part, setting, layers, item);
                    setting.Open.Remove(part);
                    break;
                default:
                    throw item.Slip("a figure consists of Clay, Crack and Use");
            }
    }

    static Layer LayerOf(Markup clay, Setting setting, Markup? use)
    {
        // The Use goes before the Clay, and own and trim are resolved afterwards, so a Use may
        // also say trim.
        string stone = (use?.Text("stone") ?? clay.Text("stone") ?? "own") switch
        {
            "own" => setting.Stone,
            "trim" => setting.Trim,
            var other => other,
        };
        if (!Stone.Names.Contains(stone))
            throw clay.Slip($"there is no stone '{stone}'{Problems.Suggest(stone, Stone.Names)}");
        var tint = Color.Parse(use?.Text("tint") ?? clay.Text("tint") ?? "#FFFFFF");
        // Asked after trim is resolved: trim that comes out as Gold doesn't glow either.
        bool glows = clay.Text("glow") != "no" && stone != "Gold";
        return new Layer(stone, glows, tint, clay.Number("cell", 16) * Millimetre, clay.Number("lift", 0));
    }

    Markup Part(Markup use)
    {
        string name = use.Text("part") ?? "";
        if (!parts.TryGetValue(name, out var part))
            throw use.Slip($"there is no part '{name}'{Problems.Suggest(name, parts.Keys)}");
        return part;
    }

    /// <param name="only">R or L: of what stands on both sides just this one.</param>
    void Shapes(Markup clay, Setting setting, Layer layer, string? only = null)
    {
        foreach (var shape in clay.Children)
        {
            if (shape.Tag == "Use" && parts.TryGetValue(shape.Text("part") ?? "", out var part))
            {
                // Here a part lends just its shapes: they take the stone, tint and cell of the
                // layer they are put in, not those of their own Clay. The nearest side given wins.
                foreach (var inner in part.Children.Where(inner => inner.Tag == "Clay"))
                    Shapes(inner, setting, layer, shape.Text("side") ?? only);
                continue;
            }
            string on = shape.Text("on") ?? "NULL";
            if (on.EndsWith('*')) // on both sides, the left one mirrored
            {
                // THIGH_* becomes THIGH_R as written and THIGH_L mirrored. Asking for R leaves out
                // the second, for L the first.
                if (only != "L")
                    Shape(shape, on[..^1] + "R", 1, setting, layer);
                if (only != "R")
                    Shape(shape, on[..^1] + "L", -1, setting, layer);
            }
            else
            {
                // Here both halves stand on the same bone, one mirrored. A shape on one named bone
                // without both is made whichever side is wished.
                bool isOnBoth = shape.Text("both") == "yes";
                if (!isOnBoth || only != "L")
                    Shape(shape, on, 1, setting, layer);
                if (isOnBoth && only != "R")
                    Shape(shape, on, -1, setting, layer);
            }
        }
    }

    void Shape(Markup shape, string boneName, int side, Setting setting, Layer layer)
    {
        int bone = BoneOf(boneName, shape);
        var stretch = setting.Stretch * skeleton[bone].size;
        float widest = MathF.Max(stretch.X, MathF.Max(stretch.Y, stretch.Z)),
            narrowest = MathF.Min(stretch.X, MathF.Min(stretch.Y, stretch.Z));
        // Applied from left to right: turn, shift, mirror, stretch, bone. The mirror comes after
        // the shift, so the place is mirrored too; before it, both halves would stand on the same
        // side. Place and size in the markup are those of an unstretched figure.
        var place = Matrix4x4.CreateFromQuaternion(Space.Rotation(shape.Vector("turn"))) * Matrix4x4.CreateTranslation(shape.Vector("at"))
            * Matrix4x4.CreateScale(side, 1, 1) * Matrix4x4.CreateScale(stretch) * setting.Bones[bone];
        if (shape.Tag is "Blade" or "Turned")
        {
            layer.Carved.Add(new Carving(Carve(coarse: false), Carve(coarse: true), shape.Number("shadow", 0)));
            return;
        }
        var (form, radius) = FormOf(shape);
        if (shape.Numbers("furrows") is [var count, var depth, ..] furrows)
            form = Forms.Furrowed(form, (int)count, depth, furrows.Length > 2 ? furrows[2] : 0);
        // The reach from FormOf holds before stretching; the ratio makes room for uneven
        // proportions: a radius of 0.1 with a stretch between 1.0 and 1.2 gives (0.1 + 0.02) * 1.2
        // = 0.144.
        layer.Lumps.Add(new Lump(form, (radius + 0.02f) * widest / narrowest, place, narrowest, bone)
        {
            Soft = shape.Number("soft", 0.015f),
            Cuts = shape.Text("cuts") == "yes",
            Sways = shape.Text("sways") == "yes" ? Sways() : null,
            Along = [.. Along().Select(number => (number, HeightOf(number)))],
        });

        float HeightOf(int bone) => setting.Bones[bone].M42;

        MeshBuilder Carve(bool coarse)
        {
            var builder = new MeshBuilder { Place = place, Bone = bone, Tint = layer.Tint };
            var outline = shape.Points("outline");
            if (shape.Tag == "Turned")
                return builder.Lathe(outline, (int)shape.Number("sides", 20) / (coarse ? 2 : 1));
            // The second half runs back upwards with x negated. Points on the middle line are left
            // out, or they would stand there twice: (0, 1), (0.2, 0.5), (0, 0) gains only (-0.2,
            // 0.5).
            if (shape.Text("mirrored") == "yes") // the half on the right, from top to bottom
                outline = [.. outline, .. outline.Reverse().Where(point => point.X != 0).Select(point => point with { X = -point.X })];
            return builder.Extrude(outline, shape.Number("thick", 0.01f), coarse ? 0 : shape.Number("bevel", 0));
        }

        Skirt Sways()
        {
            var shins = (right: BoneOf("CLANK_R", shape), left: BoneOf("CLANK_L", shape));
            float from = HeightOf(bone) - 0.05f, knee = HeightOf(shins.right);
            // Without an outline the hem is taken as 1 below the form's origin, before stretching.
            // With the bone at a height of 1.0 and the knee at 0.5, from is 0.95; a hem at 0.6
            // then gives 0.775 for to, halfway between them, while one at 0.05 lies under the knee
            // and gives 0.1.
            float lowest = shape.Text("outline") is null ? -1 : shape.Points("outline").Min(static point => point.Y);
            float hem = place.Translation.Y + lowest * stretch.Y;
            // A kilt gives way to a lifted thigh at once, a gown only where it is wide.
            float to = hem > knee ? float.Lerp(hem, from, 0.5f) : 0.1f;
            return new((BoneOf("THIGH_R", shape), BoneOf("THIGH_L", shape)), shins, from, to, knee);
        }

        IEnumerable<int> Along() =>
            (shape.Text("along") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => BoneOf(name, shape));
    }

    static (Form form, float radius) FormOf(Markup shape)
    {
        switch (shape.Tag)
        {
            case "Ball":
                var radii = shape.Vector("size");
                return (Forms.Ball(radii), MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z)));
            case "Limb":
                Vector3 from = shape.Vector("from"), to = shape.Vector("to");
                // One number serves for both ends. The reach is the further end's distance plus
                // its thickness: from the origin to a length of 0.3, with 0.05 and 0.03, gives
                // 0.33.
                float[] thick = shape.Numbers("thick");
                return (Forms.Limb(from, to, thick[0], thick[^1]), MathF.Max(from.Length() + thick[0], to.Length() + thick[^1]));
            case "Box":
                var size = shape.Vector("size");
                return (Forms.Box(size, shape.Number("round", 0.005f)), size.Length() / 2);
            case "Ring":
                float[] wide = shape.Numbers("wide");
                float thin = shape.Number("thick", 0.01f), high = shape.Number("high", 0);
                return (Forms.Ring(wide[0], wide[^1], thin, high), MathF.Max(wide[0], wide[^1]) + thin + high / 2);
            case "Cloth":
                var outline = shape.Points("outline");
                // Fewer than two numbers mean no folds, and anything but two angles means all the
                // way round.
                float[] folds = shape.Numbers("folds") is [_, _, ..] given ? given : [0, 0];
                float[] arc = shape.Numbers("arc") is [_, _] between ? between : [-180, 180];
                var cloth = Forms.Cloth(outline, shape.Number("flat", 1), (int)folds[0], folds[1],
                    shape.Number("thick", 0), arc[0], arc[1], shape.Number("seed", 1));
                return (cloth, outline.Max(point => point.Length()) + folds[1] * 2);
            default:
                throw shape.Slip("clay has Ball, Limb, Box, Ring and Cloth, carved are Blade and Turned; not " + shape.Tag);
        }
    }

    bool IsHeld(int bone) => skeleton[bone].name is "OPTION0" or "OPTION1";

    int BoneOf(string name, Markup shape)
    {
        int bone = skeleton.FindIndex(bone => bone.name == name);
        if (bone < 0)
            throw shape.Slip($"there is no bone '{name}'{Problems.Suggest(name, skeleton.Select(bone => bone.name))}");
        return bone;
    }
}
