using System.Globalization;
using System.Numerics;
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
    const int Version = 2;

    /// <summary>How far a surface may lie beside the clay, as a share of the clay's fineness.</summary>
    const float Flatness = 0.16f;

    const float Millimetre = 0.001f;

    readonly Problems problems;
    readonly Dictionary<string, Markup> parts = [];
    readonly List<(string name, int parent, Vector3 place, Vector3 modelled)> skeleton = [];
    readonly List<Markup> figures = [];

    FigureBook(Problems problems) => this.problems = problems;

    public static List<FigurePlan> Read(IEnumerable<(string file, string text)> files, Problems problems)
    {
        var book = new FigureBook(problems);
        var all = files.ToList();
        foreach (var (file, text) in all)
            foreach (var item in Markup.Read(file, text, problems)?.Children ?? [])
                book.Take(item);
        string shared = Piece.KeyOf([$"{Version}", .. all.Select(file => file.text)]);
        return [.. book.figures.Select(figure => new FigurePlan(figure.Text("name") ?? "", figure.Text("thumbnail") ?? "", figure.Place, shared, new(() => book.Model(figure))))];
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

    void Grow(Markup bone, int parent)
    {
        skeleton.Add((bone.Text("name") ?? "", parent, Vector(bone, "place"), Vector(bone, "modelled")));
        int number = skeleton.Count - 1;
        foreach (var child in bone.Children)
            Grow(child, number);
    }

    sealed class Layer(string stone, bool glows, Color tint, float cell)
    {
        public string Stone => stone;
        public bool Glows => glows;
        public Color Tint => tint;
        public float Cell => cell;
        public List<Lump> Lumps { get; } = [];
        public List<MeshBuilder> Carved { get; } = [];
    }

    sealed record Setting(Vector3 Stretch, Matrix4x4[] Bones, string Stone, string Trim, Markup Figure);

    byte[] Model(Markup figure)
    {
        float height = Number(figure, "height", 1), broad = Number(figure, "broad", 1) * height;
        var stretch = new Vector3(broad, height, broad);
        FigureBone[] bones = [.. skeleton.Select(bone => new FigureBone(bone.name, bone.parent, bone.place * stretch, bone.modelled))];
        var setting = new Setting(stretch, FigureModel.Modelled(bones), figure.Text("stone") ?? "Marble", figure.Text("trim") ?? "Gold", figure);
        var layers = new List<Layer>();
        Collect(figure, setting, layers, figure);

        var sculptors = layers.ConvertAll(layer => new Sculptor(layer.Lumps, layer.Cell));
        var glow = Color.Parse(figure.Text("glow") ?? "#00000000");
        var surfaces = new List<FigureFile.Surface>();
        foreach (var same in layers.Zip(sculptors).GroupBy(pair => (pair.First.Stone, Glows: pair.First.Glows && pair.First.Stone != "Gold")))
        {
            var vertices = new List<Vertex>();
            var triangles = new List<int>();
            foreach (var (layer, sculptor) in same)
            {
                if (layer.Lumps.Count > 0)
                {
                    var (corners, faces) = sculptor.Model(sculptors, layer.Tint);
                    (corners, faces) = Simplifier.Run(corners, faces, layer.Cell * Flatness);
                    Add(corners, faces);
                }
                foreach (var carved in layer.Carved)
                {
                    var mesh = carved.Build("carved", 30);
                    Add(mesh.Vertices, mesh.Triangles);
                }
            }
            surfaces.Add(new FigureFile.Surface(new Mesh(same.Key.Stone, [.. vertices], [.. triangles]), same.Key.Stone, Color.White, same.Key.Glows ? glow : Color.Clear));

            void Add(Vertex[] corners, int[] faces)
            {
                int first = vertices.Count;
                vertices.AddRange(corners);
                triangles.AddRange(faces.Select(corner => corner + first));
            }
        }
        return FigureFile.Write(figure.Text("name")!, bones, surfaces);
    }

    void Collect(Markup from, Setting setting, List<Layer> layers, Markup use)
    {
        foreach (var item in from.Children)
            if (item.Tag == "Clay")
            {
                string stone = (use.Text("stone") is { } given && use != setting.Figure ? given : item.Text("stone")) ?? "own";
                var layer = new Layer(stone switch { "own" => setting.Stone, "trim" => setting.Trim, _ => stone }, item.Text("glow") != "no", Color.Parse((use != setting.Figure ? use.Text("tint") : null) ?? item.Text("tint") ?? "#FFFFFF"), Number(item, "cell", 16) * Millimetre);
                if (!Stone.Names.Contains(layer.Stone))
                    throw new InvalidDataException($"{item.Place}: there is no stone '{layer.Stone}'{Problems.Suggest(layer.Stone, Stone.Names)}");
                Shapes(item, setting, layer, use != setting.Figure ? use.Text("side") : null);
                layers.Add(layer);
            }
            else if (item.Tag == "Use" && parts.TryGetValue(item.Text("part") ?? "", out var part))
                Collect(part, setting, layers, item);
            else
                throw new InvalidDataException($"{item.Place}: {(item.Tag == "Use" ? $"there is no part '{item.Text("part")}'{Problems.Suggest(item.Text("part") ?? "", parts.Keys)}" : "a figure consists of Clay and Use")}");
    }

    /// <param name="only">R or L: of what stands on both sides just this one.</param>
    void Shapes(Markup clay, Setting setting, Layer layer, string? only = null)
    {
        foreach (var shape in clay.Children)
        {
            if (shape.Tag == "Use" && parts.TryGetValue(shape.Text("part") ?? "", out var part))
            {
                foreach (var inner in part.Children.Where(inner => inner.Tag == "Clay"))
                    Shapes(inner, setting, layer, shape.Text("side") ?? only);
                continue;
            }
            string on = shape.Text("on") ?? "NULL";
            if (on.EndsWith('*')) // on both sides, the left one mirrored
            {
                if (only != "L")
                    Shape(shape, on[..^1] + "R", 1, setting, layer);
                if (only != "R")
                    Shape(shape, on[..^1] + "L", -1, setting, layer);
            }
            else
            {
                Shape(shape, on, 1, setting, layer);
                if (shape.Text("both") == "yes")
                    Shape(shape, on, -1, setting, layer);
            }
        }
    }

    void Shape(Markup shape, string boneName, int side, Setting setting, Layer layer)
    {
        int bone = BoneOf(boneName, shape);
        var place = Matrix4x4.CreateFromQuaternion(Space.Rotation(Vector(shape, "turn"))) * Matrix4x4.CreateTranslation(Vector(shape, "at"))
            * Matrix4x4.CreateScale(side, 1, 1) * Matrix4x4.CreateScale(setting.Stretch) * setting.Bones[bone];
        if (shape.Tag is "Blade" or "Turned")
        {
            layer.Carved.Add(Carve(shape, place, bone, layer.Tint));
            return;
        }
        var (form, radius) = FormOf(shape);
        if (Numbers(shape, "furrows") is [var count, var depth, ..] furrows)
            form = Forms.Furrowed(form, (int)count, depth, furrows.Length > 2 ? furrows[2] : 0);
        layer.Lumps.Add(new Lump(form, (radius + 0.02f) * MathF.Max(setting.Stretch.X, setting.Stretch.Y) / MathF.Min(setting.Stretch.X, setting.Stretch.Y), place, MathF.Min(setting.Stretch.X, setting.Stretch.Y), bone)
        {
            Soft = Number(shape, "soft", 0.015f),
            Cuts = shape.Text("cuts") == "yes",
            Sways = shape.Text("sways") == "yes" ? (BoneOf("THIGH_R", shape), BoneOf("THIGH_L", shape), setting.Bones[bone].M42 - 0.05f, 0.1f) : null,
            Along = [.. (shape.Text("along") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => BoneOf(name, shape)).Select(number => (number, setting.Bones[number].M42))],
        });
    }

    static (Form form, float radius) FormOf(Markup shape)
    {
        switch (shape.Tag)
        {
            case "Ball":
                var radii = Vector(shape, "size");
                return (Forms.Ball(radii), MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z)));
            case "Limb":
                Vector3 from = Vector(shape, "from"), to = Vector(shape, "to");
                float[] thick = Numbers(shape, "thick");
                return (Forms.Limb(from, to, thick[0], thick[^1]), MathF.Max(from.Length() + thick[0], to.Length() + thick[^1]));
            case "Box":
                var size = Vector(shape, "size");
                return (Forms.Box(size, Number(shape, "round", 0.005f)), size.Length() / 2);
            case "Ring":
                float[] wide = Numbers(shape, "wide");
                float thin = Number(shape, "thick", 0.01f), high = Number(shape, "high", 0);
                return (Forms.Ring(wide[0], wide[^1], thin, high), MathF.Max(wide[0], wide[^1]) + thin + high / 2);
            case "Cloth":
                var outline = Points(shape, "outline");
                float[] folds = Numbers(shape, "folds") is [_, _, ..] given ? given : [0, 0], arc = Numbers(shape, "arc") is [_, _] between ? between : [-180, 180];
                return (Forms.Cloth(outline, Number(shape, "flat", 1), (int)folds[0], folds[1], Number(shape, "thick", 0), arc[0], arc[1], Number(shape, "seed", 1)),
                    outline.Max(point => point.Length()) + folds[1] * 2);
            default:
                throw new InvalidDataException($"{shape.Place}: clay has Ball, Limb, Box, Ring and Cloth, carved are Blade and Turned; not {shape.Tag}");
        }
    }

    static MeshBuilder Carve(Markup shape, Matrix4x4 place, int bone, Color tint)
    {
        var builder = new MeshBuilder { Place = place, Bone = bone, Tint = tint };
        var outline = Points(shape, "outline");
        if (shape.Tag == "Turned")
            return builder.Lathe(outline, (int)Number(shape, "sides", 20));
        if (shape.Text("mirrored") == "yes") // the half on the right, from top to bottom
            outline = [.. outline, .. outline.Reverse().Where(point => point.X != 0).Select(point => point with { X = -point.X })];
        return builder.Extrude(outline, Number(shape, "thick", 0.01f), Number(shape, "bevel", 0));
    }

    int BoneOf(string name, Markup shape)
    {
        int bone = skeleton.FindIndex(bone => bone.name == name);
        return bone >= 0 ? bone : throw new InvalidDataException($"{shape.Place}: there is no bone '{name}'{Problems.Suggest(name, skeleton.Select(bone => bone.name))}");
    }

    static float Number(Markup item, string name, float otherwise) => Numbers(item, name) is [var number, ..] ? number : otherwise;

    static Vector3 Vector(Markup item, string name) => Numbers(item, name) switch
    {
        [] => default,
        [var all] => new Vector3(all),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => throw new InvalidDataException($"{item.Place}: {name} has one number or three"),
    };

    /// <summary>"0.1 0, 0.2 0.5": points with commas between them.</summary>
    static Vector2[] Points(Markup item, string name) =>
        [.. (item.Text(name) ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(point => Parse(item, name, point) is [var x, var y] ? new Vector2(x, y) : throw new InvalidDataException($"{item.Place}: {name} has points of two numbers"))];

    static float[] Numbers(Markup item, string name) => Parse(item, name, item.Text(name) ?? "");

    static float[] Parse(Markup item, string name, string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : throw new InvalidDataException($"{item.Place}: {name}: '{word}' is no number"))];
}
