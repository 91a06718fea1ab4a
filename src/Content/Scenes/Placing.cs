/*
 * Turns each node's Settings into an Area on the screen, or into Position, Angles and Scale in the
 * world. Run reads the scene's layer, then Place goes down each tree, parents first, because
 * AreaOf hangs an area under the object of its parent's. Text that can't be read is reported in
 * problems and the work goes on. SceneCompiler runs this on the nodes that Expander made, before
 * Wiring and SceneWriter use them.
 */
using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Turns the settings that every object has into its place on the screen or in the world.</summary>
sealed class Placing(Problems problems)
{
    /// <summary>The order of a scene's canvas by what it is for; those in front have higher numbers.</summary>
    public static readonly Dictionary<string, int> Layers = new()
    {
        ["under"] = -1, ["screen"] = 0, ["bar"] = 50, ["header"] = 51, ["overlay"] = 100, ["web"] = 130, ["popup"] = 150,
        ["load"] = 200, ["connect"] = 201, ["download"] = 202, ["dialog"] = 250, ["error"] = 300, ["touch"] = 500, ["debug"] = 1000,
    };

    /// <summary>
    /// Their members "Order" and "Template" are looked up by name below and taken to exist, so
    /// renaming one in the engine shows only at run time.
    /// </summary>
    static readonly AuthoredClass canvas = AuthoredClass.Of(typeof(Canvas)), animators = AuthoredClass.Of(typeof(Animator));

    public void Run(Markup scene, List<Node> roots, bool inWorld)
    {
        // Zero, the layer "screen", needs no canvas. An unknown layer ends at zero as well, since
        // a failed TryGetValue resets order.
        int order = 0;
        foreach (var attribute in scene.Attributes)
            if (attribute.Name != "layer")
                problems.Add(attribute.Place, "field", $"a Scene has no '{attribute.Name}'");
            else if (!Layers.TryGetValue(attribute.Text, out order))
                problems.Add(attribute.Place, "value",
                    $"there is no layer '{attribute.Text}'{Problems.Suggest(attribute.Text, Layers.Keys)}");
        foreach (var root in roots)
        {
            // Comes first, because the test for a canvas needs the Area that it sets. With layer
            // "popup" each root that has an area and no Canvas of its own gets one with Order 150.
            Place(root, inWorld);
            if (order == 0 || root.Area is null || root.Part(typeof(Canvas)) is not null)
                continue;
            var part = new Part(canvas, root, root.Place);
            part.Given[canvas.Member("Order")!] = new Value("order", order.ToString(CultureInfo.InvariantCulture), root.Place,
                root.NameOrigin);
            root.Parts.Add(part);
        }
    }

    void Place(Node node, bool inWorld)
    {
        var settings = node.Settings;
        bool isBoard = node.Part(typeof(Canvas)) is not null;
        // A Canvas leads out of the world that its parent stands in, but the tag Anchor or one of
        // pos, rot and scale leads into it even so. A Canvas with pos therefore gets both a place
        // and an area.
        inWorld = inWorld && !isBoard || node.Tag == "Anchor" || settings.Keys.Any(static name => name is "pos" or "rot" or "scale");
        if (inWorld)
        {
            node.Position = Vector("pos", Vector3.Zero);
            node.Angles = Vector("rot", Vector3.Zero);
            node.Scale = Vector("scale", Vector3.One);
        }
        // Must be set before AreaOf, which takes the object's Active from it.
        node.IsHidden = Truth("hidden");
        if (!inWorld || isBoard)
            node.Area = AreaOf(node);
        if (settings.TryGetValue("animator", out var animator))
        {
            if (node.Part(typeof(Animator)) is not { } part)
                node.Parts.Add(part = new Part(animators, node, node.Place));
            part.Given[animators.Member("Template")!] = animator;
        }
        // A number on the node itself, not the scene's named layer. A fraction is cut off, so 4.7
        // gives 4; text outside 0 to 31 is reported and leaves Layer as it was.
        if (settings.TryGetValue("layer", out var layer) && Number(layer, 0, 31) is { } number)
            node.Layer = (int)number;
        foreach (var child in node.Children)
            Place(child, inWorld);

        Vector3 Vector(string name, Vector3 standard)
        {
            if (!settings.TryGetValue(name, out var value))
                return standard;
            if (ValueReader.Floats(value.Text, 3) is { } numbers)
                return new Vector3(numbers);
            problems.Add(value.Place, "value", $"{name}: '{value.Text}' is not 3 numbers");
            return standard;
        }

        // A missing setting and "no" are false. Other text is true, and is reported unless it is
        // "yes".
        bool Truth(string name)
        {
            if (!settings.TryGetValue(name, out var value) || value.Text is "no")
                return false;
            if (value.Text != "yes")
                problems.Add(value.Place, "value", $"{name}: '{value.Text}' is neither yes nor no");
            return true;
        }
    }

    /// <summary>
    /// Builds a living engine object just to hold the area, which SceneWriter later compares with
    /// an untouched one. Under a parent without an area it starts with no parent object.
    /// </summary>
    Area AreaOf(Node node)
    {
        var item = new SceneObject(node.Name, node.Parent?.Area?.Object, new Scene("content"));
        item.Active = !node.IsHidden;
        var area = item.NeedArea();
        // Kept until the loop ends and applied together, as at and size come in whatever order
        // they were written.
        var (hang, width, height) = (Hang.Center, Extent.Fill, Extent.Fill);
        foreach (var (name, value) in node.Settings)
        {
            string text = value.Text;
            string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            string wanted = "";
            switch (name)
            {
                // The guard does the parsing: text that can be read matches no case and only
                // leaves its result in hang, so the body runs for failures alone. The case for
                // size works the same way.
                case "at" when !Hang.TryParse(text, out hang):
                    wanted = "a corner, edge or center, and distances, such as top-right 24 16";
                    break;
                // A single word serves for both, since words[0] and words[^1] are then the same:
                // "40" makes 40 by 40.
                case "size" when words.Length is 0 or > 2 || !Extent.TryParse(words[0], out width)
                    || !Extent.TryParse(words[^1], out height):
                    wanted = "a width and a height, each a number, fill, fill-48, 50% or fit";
                    break;
                case "row" or "column":
                    area.Flow = name == "row" ? Flow.Row : Flow.Column;
                    area.Gap = new Vector2(Number(value, 0, 2000) ?? 0);
                    break;
                case "grid":
                    // The words are counted as well, because a lone number, which pad accepts, is
                    // not enough here. "3 8" makes 3 columns with a gap of 8.
                    if (ValueReader.Floats(text, 2) is not { } grid || words.Length != 2 || grid[0] < 1)
                        wanted = "the number of columns and the gap";
                    else
                    {
                        area.Flow = Flow.Grid;
                        area.Columns = (int)grid[0];
                        area.Gap = new Vector2(grid[1]);
                    }
                    break;
                case "align" when Enum.TryParse<Align>(text, true, out var align):
                    area.Align = align;
                    break;
                case "align":
                    wanted = "start, center or end";
                    break;
                case "pad":
                    if (ValueReader.Floats(text, 2) is { } pad)
                        area.Padding = new Vector2(pad[0], pad[1]);
                    else
                        wanted = "one number, or one for the sides and one for top and bottom";
                    break;
                case "alpha":
                    area.Alpha = Number(value, 0, 1) ?? 1;
                    break;
                case "clip":
                    area.Clips = text == "yes";
                    break;
                case "area":
                    area.IsFull = text == "full";
                    if (!area.IsFull)
                        wanted = "full";
                    break;
            }
            // wanted stays empty for settings that are handled elsewhere, and where Number has
            // already reported the slip, so nothing is told twice.
            if (wanted != "")
                problems.Add(value.Place, "value", $"{name}: '{text}' is not {wanted}");
        }
        area.Place(hang, width, height);
        return area;
    }

    /// <summary>
    /// Both limits are allowed, and NaN is refused because it fails the comparisons. Null tells the
    /// caller to use its own standard.
    /// </summary>
    float? Number(Value value, float least, float most)
    {
        if (float.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && number >= least
            && number <= most)
            return number;
        problems.Add(value.Place, "value", $"{value.Name}: '{value.Text}' is no number from {least} to {most}");
        return null;
    }
}
