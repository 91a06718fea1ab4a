/*
 * Walks the node trees of a compiled scene twice: Fill gives the scene's objects their texts, then
 * Check measures the areas and adds what it finds to the scene's problems. The order matters,
 * since a text can change the sizes that Check reads. Excess, GridExcess and IsOff do the sums,
 * and a result within Slack passes. Fill adds components to the scene's own objects, so Run leaves
 * the scene changed.
 */
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Lays a scene out as the client will, with its texts in place, and tells what doesn't fit or can't be touched.</summary>
/// <param name="textOf">The text of a label.</param>
public sealed class LayoutCheck(Func<string, string?> textOf)
{
    /// <summary>What a finger meets, in units.</summary>
    const float SmallestTouch = 64;

    /// <summary>
    /// Tolerance in units, so that small rounding in a layout isn't told as a mistake: a widget 63
    /// wide passes, one of 62.5 doesn't.
    /// </summary>
    const float Slack = 1;

    public void Run(CompiledScene scene)
    {
        foreach (var root in scene.Roots)
            Fill(root);
        foreach (var root in scene.Roots)
            Check(root, isFree: false, scene.Problems);
    }

    /// <summary>Puts the texts in: their sizes are part of the layout.</summary>
    void Fill(Node node)
    {
        if (node.Area is { } area && node.Part(typeof(Text)) is { } part)
        {
            // The new Text takes the written values first; a sample then replaces its text, and
            // without a sample the written text stays.
            var text = new Text();
            foreach (var (member, value) in part.Values)
                member.SetIn(text, value);
            text.Value = SampleOf(node, textOf) ?? text.Value;
            area.Object.Add(text);
        }
        foreach (var child in node.Children)
            Fill(child);
    }

    /// <summary>What stands there before the game writes something else.</summary>
    public static string? SampleOf(Node node, Func<string, string?> textOf)
    {
        // A filled sample setting wins over the parts. After it the first filled member counts, in
        // the order of the parts; a label for which there is no text shows as the label itself.
        if (node.Settings.TryGetValue("sample", out var sample) && sample.Text.Length > 0)
            return sample.Text;
        foreach (var part in node.Parts)
            foreach (var (member, value) in part.Values)
                if (value is string { Length: > 0 } text && member.Name is "defaultTextLabel" or "defaultText")
                    return member.Name == "defaultText" ? text : textOf(text) ?? text;
        return null;
    }

    /// <param name="isFree">Inside something that scrolls or is cut off, things may lie anywhere.</param>
    static void Check(Node node, bool isFree, Problems problems)
    {
        if (node.Area is { } area)
        {
            // The flag is passed by value, so the freedom reaches this node and all below it, but
            // not its neighbours.
            isFree |= area.Clips || node.Part(typeof(ScrollView)) is not null;
            if (node.Parts.Exists(part => typeof(Widget).IsAssignableFrom(part.Class.Type))
                && (area.Size.X < SmallestTouch - Slack || area.Size.Y < SmallestTouch - Slack))
                problems.Add(node.Place, "layout",
                    $"{node.Title} is {area.Size.X:0} by {area.Size.Y:0}: fingers need {SmallestTouch} by {SmallestTouch}");
            if (area.Flow is Flow.Row or Flow.Column && Excess(area) is > Slack and var excess)
                problems.Add(node.Place, "layout",
                    $"{node.Title} lays out {excess:0} more than it is {(area.Flow == Flow.Row ? "wide" : "high")}");
            if (area.Flow == Flow.Grid && GridExcess(area) is > Slack and var over)
                problems.Add(node.Place, "layout", $"{node.Title} lays out {over:0} more than its grid has room for");
            // Only widgets and texts are held to the screen; other things may hang over its edge.
            if (!isFree && !area.IsFull && node.Parts.Exists(part => typeof(Widget).IsAssignableFrom(part.Class.Type)
                || part.Class.Type == typeof(Text)) && IsOff(area))
                problems.Add(node.Place, "layout", $"{node.Title} reaches beyond the screen");
        }
        foreach (var child in node.Children)
            Check(child, isFree, problems);
    }

    /// <summary>
    /// Positive if the children need more than there is. Three children 100 wide, gaps of 10 and a
    /// padding of 20 in a row of 350 give 300 + 20 + 40 - 350 = 10 too much. Inactive and full
    /// children take no place, and Math.Max keeps an empty row from counting minus one gap.
    /// </summary>
    static float Excess(Area area)
    {
        bool isRow = area.Flow == Flow.Row;
        float sum = 0;
        int count = 0;
        foreach (var child in area.Object.Children)
        {
            if (!child.Active || child.Area is not { IsFull: false } inner)
                continue;
            sum += isRow ? inner.Size.X : inner.Size.Y;
            count++;
        }
        return isRow ? sum + area.Gap.X * Math.Max(0, count - 1) + 2 * area.Padding.X - area.Size.X : sum
            + area.Gap.Y * Math.Max(0, count - 1) + 2 * area.Padding.Y - area.Size.Y;
    }

    /// <summary>By how much its cells reach beyond it, whichever way is worse.</summary>
    static float GridExcess(Area area)
    {
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var child in area.Object.Children)
        {
            if (!child.Active || child.Area is not { IsFull: false } inner)
                continue;
            var at = new Vector2(child.LocalPosition.X, child.LocalPosition.Y);
            least = Vector2.Min(least, at + inner.Min);
            most = Vector2.Max(most, at + inner.Max);
        }
        // If no child counted, most minus least is minus infinity, so an empty grid passes.
        var excess = most - least + 2 * area.Padding - area.Size;
        return Math.Max(excess.X, excess.Y);
    }

    /// <summary>
    /// The world's origin is taken as the middle of the screen, so the corners are held against
    /// half the design size on either side.
    /// </summary>
    static bool IsOff(Area area)
    {
        var corner = Vector3.Transform(new Vector3(area.Min, 0), area.Object.World);
        var end = Vector3.Transform(new Vector3(area.Max, 0), area.Object.World);
        var half = Area.DesignSize / 2 + new Vector2(Slack);
        return corner.X < -half.X || corner.Y < -half.Y || end.X > half.X || end.Y > half.Y;
    }
}
