/*
 * Checks where areas come to stand: by their own hang and extent, by the flow of their parent, and
 * after changes made by code. Root makes a parent about the centre, Child parses the words of a
 * scene file and places an item below it, and EdgesOf turns the result into distances from the
 * parent's upper left corner. Sizes are read straight after a change, without a frame in between,
 * except where an object is destroyed.
 */
using System.Numerics;

namespace Qov.Tests;

public class LayoutTests : EngineTest
{
    /// <summary>Places in a parent of 400 by 200: what a scene file says, and the edges that it means: left, top, width, height.</summary>
    [Theory]
    [InlineData("center", "fill", "fill", "0 0 400 200")]
    [InlineData("center", "100", "50%", "150 50 100 100")]
    [InlineData("top-right 24 16", "100", "50", "276 16 100 50")]
    [InlineData("bottom 30", "fill-48", "64", "24 106 352 64")]
    [InlineData("top 10 5", "25%", "fill-100", "160 5 100 100")]
    [InlineData("center 10 20", "100", "100", "160 70 100 100")]
    [InlineData("bottom-left 5 5", "fit", "fit", "5 135 80 60")]
    public void HangsWhereTheSceneSays(string at, string width, string height, string expected)
    {
        var item = Child(Root(400, 200), at, width, height);
        // Only "fit" takes its size from this inner child, so the last case becomes 80 by 60 and
        // its top 200 - 5 - 60 = 135.
        Child(item, "center", "80", "60");
        Assert.Equal(expected, EdgesOf(item));
    }

    /// <summary>
    /// A single number will do for an edge, as in "bottom 30", but the centre and the corners need
    /// two or none.
    /// </summary>
    [Theory]
    [InlineData("top 1 2 3"), InlineData("middle"), InlineData("center 4"), InlineData("top-left 4"), InlineData("")]
    public void RefusesOtherPlaces(string at) => Assert.False(Hang.TryParse(at, out _));

    [Theory]
    [InlineData("fill48"), InlineData("-5"), InlineData("wide"), InlineData("%"), InlineData("")]
    public void RefusesOtherSizes(string size) => Assert.False(Extent.TryParse(size, out _));

    /// <summary>Children of a parent of 400 by 200 with a padding of 10: their sizes, and where they come to stand.</summary>
    [Theory]
    [InlineData(Flow.Row, Align.Center, 10, "50x40 50x40", "145 80 50 40; 205 80 50 40")]
    [InlineData(Flow.Row, Align.Start, 10, "50x40 50xfill", "10 80 50 40; 70 10 50 180")]
    [InlineData(Flow.Row, Align.Center, 10, "50x40 fillx40 fill-20x40", "10 80 50 40; 70 80 155 40; 235 80 135 40")]
    [InlineData(Flow.Column, Align.End, 20, "fillx30 50%x30", "10 110 380 30; 105 160 190 30")]
    [InlineData(Flow.Column, Align.Center, 0, "fillxfill 100x60", "10 10 380 120; 150 130 100 60")]
    [InlineData(Flow.Grid, Align.Start, 5, "50x40 50x40 50x40", "10 10 50 40; 65 10 50 40; 10 55 50 40")]
    [InlineData(Flow.Grid, Align.Center, 20, "fillx40 fillx40 fillx40", "10 50 180 40; 210 50 180 40; 10 110 180 40")]
    public void LaysOutChildren(Flow flow, Align align, float gap, string sizes, string expected)
    {
        // The padding leaves 380 by 180. In the row of 50, fill and fill-20, two gaps and the 50
        // leave 310, so each share is 155 and the last one 155 - 20 = 135. Align works along the
        // flow; across it, children are centred.
        var root = Root(400, 200);
        (root.Area!.Flow, root.Area.Align, root.Area.Gap, root.Area.Columns, root.Area.Padding) =
            (flow, align, new Vector2(gap), 2, new Vector2(10));
        // The flow decides the place here, whatever the hang says.
        foreach (string size in sizes.Split(' '))
            Child(root, "center", size.Split('x')[0], size.Split('x')[1]);
        // A hidden child must take neither room nor a gap.
        var hidden = Child(root, "center", "500", "500");
        hidden.Active = false;
        Assert.Equal(expected, string.Join("; ", root.Children.Where(child => child.Active).Select(EdgesOf)));
    }

    [Fact]
    public void FollowsEveryChange()
    {
        var root = Root(400, 200);
        root.Area!.Flow = Flow.Column;
        var box = Child(root, "center", "fit", "fit");
        box.Area!.Padding = new Vector2(8);
        box.Area.Flow = Flow.Row;
        var text = Child(box, "center", "fit", "fit").Add<Text>();
        text.Value = "wake";
        var below = Child(root, "center", "fill", "fill");
        // Both are kept from before the text grows, to compare with later.
        float narrow = box.Area.Size.X, left = below.Area!.Size.Y;
        Assert.Equal(text.PreferredWidth + 16, narrow, 0.01);

        text.Value = "wake the statues\n";
        Assert.Equal(text.PreferredWidth + 16, box.Area.Size.X, 0.01);
        Assert.Equal(2 * 24 * 1.3f + 16, box.Area.Size.Y, 0.01); // the line feed at the end keeps its height
        // The box has grown by one line, 24 * 1.3 = 31.2, and the area that fills the rest must
        // shrink by as much.
        Assert.Equal(left - 24 * 1.3f, below.Area.Size.Y, 0.01);

        box.Active = false;
        Assert.Equal(200, below.Area.Size.Y);
        box.Active = true;
        box.Destroy();
        // The destroyed box keeps its place until the frame ends, so this needs a step where
        // hiding needed none.
        Game.Step();
        Assert.Equal(200, below.Area.Size.Y);
    }

    [Fact]
    public void MovedByCodeItKeepsItsDistance()
    {
        var root = Root(400, 200);
        var item = Child(root, "top-left", "100", "50");
        // Half the parent less half the item: -200 + 50 and 100 - 25, with Y pointing up.
        Assert.Equal(new Vector3(-150, 75, 0), item.LocalPosition);
        item.LocalPosition = new Vector3(-140, 60, 2);
        root.Area!.SizeDelta = new Vector2(600, 200);
        // Widening by 200 moves the left edge by 100, from -200 to -300. The item stays 60 from it
        // to its centre, so X goes from -140 to -240, while Y and Z remain.
        Assert.Equal(new Vector3(-240, 60, 2), item.LocalPosition);
        item.Area!.Shift = new Vector2(5, 0);
        item.LocalPosition = Vector3.Zero;
        // Setting the position has to allow for the shift, so that reading gives back what was set
        // and not 5 more.
        Assert.Equal(Vector3.Zero, item.LocalPosition);
    }

    static SceneObject Root(float width, float height)
    {
        var root = new SceneObject("root");
        root.NeedArea().Place(Hang.Center, width, height);
        return root;
    }

    static SceneObject Child(SceneObject parent, string at, string width, string height)
    {
        var item = new SceneObject("item", parent);
        // The single & evaluates all three calls, so that hang, x and y are assigned for the line
        // after.
        Assert.True(Hang.TryParse(at, out var hang) & Extent.TryParse(width, out var x) & Extent.TryParse(height, out var y));
        item.NeedArea().Place(hang, x, y);
        return item;
    }

    /// <summary>Left, top, width and height in the parent, from its upper left corner.</summary>
    static string EdgesOf(SceneObject item)
    {
        Vector2 outer = item.Parent!.Area!.Max, min = item.Parent.Area.Min, size = item.Area!.Size;
        var place = item.LocalPosition;
        // Y points up in the scene but the result counts down from the top, so the item's upper
        // edge is taken from the parent's. For 100 by 50 at (-150, 75) in 400 by 200 that is -150
        // - 50 + 200 = 0 and 100 - 75 - 25 = 0.
        return FormattableString.Invariant($"{place.X + item.Area.Min.X - min.X:0.##} {outer.Y - place.Y - item.Area.Max.Y:0.##} {size.X:0.##} {size.Y:0.##}");
    }
}
