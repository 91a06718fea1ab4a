using System.Numerics;

namespace Qov.Engine;

/// <summary>What a component shows and how much room that takes.</summary>
interface IContent
{
    /// <summary>Takes any size, as a background does: it asks for room only where it stands alone.</summary>
    bool Stretches { get; }

    float PreferredWidth { get; }
    float PreferredHeight(float width);
}

/// <summary>
/// The layout. Widths come first, then heights, since the height of a text depends on its width. What is settled has a settled
/// parent; so a change unsettles everything below, and what it is laid out or measured with.
/// </summary>
partial class Area
{
    Vector2 size;
    bool settled, measured;
    float contentWidth, contentHeight, heightFor;
    float trial; // a length along the parent's flow, while the parent works it out

    Area? Parent => item.Parent?.Area;

    bool IsArranged => item.Active && !isFull && Parent is { flow: not Flow.Free };

    /// <summary>A rule of its own, or which children it has, changed: it may need another size.</summary>
    internal void Changed()
    {
        var top = this;
        for (measured = false; top.Parent is { } parent && (parent.measured || parent.flow != Flow.Free); top = parent)
            parent.measured = false;
        top.Unsettle();
    }

    /// <summary>The content is another one; that matters only where something was measured by it.</summary>
    internal void ContentChanged()
    {
        if (measured)
            Changed();
    }

    void Unsettle()
    {
        if (!settled)
            return;
        settled = false;
        item.Moved();
        for (int i = 0; i < item.Children.Count; i++)
            item.Children[i].Area?.Unsettle();
    }

    internal void Settle()
    {
        if (settled)
            return;
        var parent = Parent;
        parent?.Settle();
        if (IsArranged)
        {
            parent!.Arrange();
            return;
        }
        Vector2 outer = parent?.size ?? DesignSize, corner = -(parent?.pivot ?? new Vector2(0.5f)) * outer;
        if (isFull)
        {
            corner = -DesignSize / 2;
            for (var above = item.Parent; above is not null; above = above.Parent)
                corner -= new Vector2(above.LocalPosition.X, above.LocalPosition.Y);
            outer = DesignSize;
        }
        else if (parent is null)
        {
            corner += SafeMargins.Min;
            outer -= SafeMargins.Min + SafeMargins.Max;
        }
        Vector2 part = anchorMax - anchorMin;
        float width = fitsWidth ? ContentWidth() : part.X * outer.X + sizeDelta.X;
        float height = fitsHeight ? ContentHeight(width) : part.Y * outer.Y + sizeDelta.Y;
        Put(corner + HangIn(outer, new Vector2(width, height)), new Vector2(width, height));
    }

    /// <summary>The lower left corner of a box of this size that hangs in the parent's, seen from the parent's.</summary>
    Vector2 HangIn(Vector2 outer, Vector2 box) => Vector2.Lerp(anchorMin, anchorMax, hold) * outer + offset - hold * box;

    void Put(Vector2 corner, Vector2 box)
    {
        size = box;
        settled = true;
        item.PutAt(corner + pivot * box + shift);
    }

    // What it needs

    float ContentWidth()
    {
        if (measured)
            return contentWidth;
        measured = true;
        heightFor = float.NaN;
        float sum = 0, most = 0;
        int count = 0;
        foreach (var child in new Members(item, flow != Flow.Free))
        {
            float width = child.NeededWidth(alone: flow == Flow.Free);
            sum += width;
            most = Math.Max(most, width);
            count++;
        }
        int used = Math.Min(columns, count);
        return contentWidth = count == 0 && item.Get<IContent>() is { } content ? content.PreferredWidth : 2 * padding.X + flow switch
        {
            Flow.Row => sum + Gaps(count, gap.X),
            Flow.Grid => most * used + Gaps(used, gap.X),
            _ => most,
        };
    }

    float ContentHeight(float width)
    {
        ContentWidth();
        if (heightFor == width)
            return contentHeight;
        heightFor = width;
        float sum = 0, most = 0;
        int count = 0;
        if (flow != Flow.Free)
            ShareWidths(width - 2 * padding.X);
        foreach (var child in new Members(item, flow != Flow.Free))
        {
            bool alone = flow == Flow.Free;
            float height = child.NeededHeight(alone ? child.FreeWidth(width) : child.trial, alone);
            sum += height;
            most = Math.Max(most, height);
            count++;
        }
        int lines = (count + columns - 1) / columns;
        return contentHeight = count == 0 && item.Get<IContent>() is { } content
            ? content.PreferredHeight(width) : 2 * padding.Y + flow switch
            {
                Flow.Column => sum + Gaps(count, gap.Y),
                Flow.Grid => most * lines + Gaps(lines, gap.Y),
                _ => most,
            };
    }

    /// <summary>What it would take up in a parent that fits: what fills needs its content there.</summary>
    float NeededWidth(bool alone)
    {
        float part = anchorMax.X - anchorMin.X;
        return Math.Max(0, fitsWidth || part > 0 ? ContentWidth() - sizeDelta.X : sizeDelta.X) + (alone ? Room(hold.X, offset.X) : 0);
    }

    float NeededHeight(float width, bool alone)
    {
        float part = anchorMax.Y - anchorMin.Y;
        return Math.Max(0, fitsHeight || part > 0 ? ContentHeight(width) - sizeDelta.Y : sizeDelta.Y)
            + (alone ? Room(hold.Y, offset.Y) : 0);
    }

    /// <summary>What hangs off the middle needs its distance on both sides.</summary>
    static float Room(float hold, float distance) => hold switch
    {
        <= 0 => Math.Max(0, distance),
        >= 1 => Math.Max(0, -distance),
        _ => 2 * MathF.Abs(distance),
    };

    float FreeWidth(float outer) => fitsWidth ? ContentWidth() : (anchorMax.X - anchorMin.X) * outer + sizeDelta.X;

    float FreeHeight(float outer, float width) => fitsHeight ? ContentHeight(width) : (anchorMax.Y - anchorMin.Y) * outer + sizeDelta.Y;

    static float Gaps(int count, float gap) => Math.Max(0, count - 1) * gap;

    // Children in a row, a column or a grid

    /// <summary>Gives each child its width, in <see cref="trial"/>, and returns that of all.</summary>
    float ShareWidths(float inner)
    {
        if (flow == Flow.Column)
        {
            foreach (var child in new Members(item, true))
                child.trial = child.FreeWidth(inner);
            return inner;
        }
        if (flow == Flow.Row)
            return Share(inner, gap.X, static (child, _) => child.FreeWidth(0), static child => child.anchorMax.X - child.anchorMin.X);

        float widest = 0;
        int count = 0;
        bool fills = false;
        foreach (var child in new Members(item, true))
        {
            fills |= !child.fitsWidth && child.anchorMax.X > child.anchorMin.X;
            widest = Math.Max(widest, child.FreeWidth(0));
            count++;
        }
        int used = fills ? columns : Math.Min(columns, count);
        if (fills)
            widest = (inner - Gaps(used, gap.X)) / used;
        foreach (var child in new Members(item, true))
            child.trial = widest;
        return widest * used + Gaps(used, gap.X);
    }

    /// <summary>Lengths along a row or column: what fills shares what the others leave.</summary>
    float Share(float inner, float gap, Func<Area, float, float> fixedLength, Func<Area, float> share)
    {
        float taken = 0;
        int count = 0, fills = 0;
        foreach (var child in new Members(item, true))
        {
            float part = share(child);
            child.trial = fixedLength(child, child.trial);
            if (part >= 1)
                fills++;
            else
                taken += child.trial += part * inner;
            count++;
        }
        taken += Gaps(count, gap);
        if (fills == 0)
            return taken;
        float each = Math.Max(0, inner - taken) / fills;
        foreach (var child in new Members(item, true))
            if (share(child) >= 1)
                child.trial = Math.Max(0, child.trial + each);
        return Math.Max(taken, inner);
    }

    void Arrange()
    {
        Vector2 inner = size - 2 * padding, corner = -pivot * size + padding; // lower left, seen from the pivot
        float lengths = ShareWidths(inner.X);
        foreach (var child in new Members(item, true))
            child.size.X = child.trial;
        switch (flow)
        {
            case Flow.Row:
                float x = Begin(inner.X - lengths);
                foreach (var child in new Members(item, true))
                {
                    var box = new Vector2(child.size.X, child.FreeHeight(inner.Y, child.size.X));
                    child.Put(corner + new Vector2(x + child.offset.X, child.HangIn(inner, box).Y), box);
                    x += box.X + gap.X;
                }
                break;
            case Flow.Column:
                lengths = Share(inner.Y, gap.Y, static (child, width) => child.FreeHeight(0, width), static child =>
                    child.anchorMax.Y - child.anchorMin.Y);
                float y = inner.Y - Begin(inner.Y - lengths);
                foreach (var child in new Members(item, true))
                {
                    var box = new Vector2(child.size.X, child.trial);
                    y -= box.Y;
                    child.Put(corner + new Vector2(child.HangIn(inner, box).X, y + child.offset.Y), box);
                    y -= gap.Y;
                }
                break;
            default:
                ArrangeGrid(inner, corner, lengths);
                break;
        }
    }

    void ArrangeGrid(Vector2 inner, Vector2 corner, float width)
    {
        float tallest = 0;
        int count = 0;
        bool fills = false;
        foreach (var child in new Members(item, true))
        {
            fills |= !child.fitsHeight && child.anchorMax.Y > child.anchorMin.Y;
            tallest = Math.Max(tallest, child.FreeHeight(0, child.size.X));
            count++;
        }
        int lines = (count + columns - 1) / columns;
        if (fills)
            tallest = (inner.Y - Gaps(lines, gap.Y)) / lines;
        var start = new Vector2(Begin(inner.X - width), inner.Y - Begin(inner.Y - tallest * lines - Gaps(lines, gap.Y)));
        int at = 0;
        foreach (var child in new Members(item, true))
        {
            var box = new Vector2(child.size.X, tallest);
            var step = (box + gap) * new Vector2(at % columns, -(at / columns));
            child.Put(corner + start + step - new Vector2(0, box.Y) + child.offset, box);
            at++;
        }
    }

    float Begin(float left) => align switch { Align.Start => 0, Align.End => left, _ => left / 2 };

    /// <summary>The children that are laid out: the visible ones. Those that cover the picture don't count.</summary>
    readonly struct Members(SceneObject item, bool arranged)
    {
        public Enumerator GetEnumerator() => new(item.Children, arranged);

        public struct Enumerator(IReadOnlyList<SceneObject> all, bool arranged)
        {
            int at = -1;

            public readonly Area Current => all[at].Area!;

            public bool MoveNext()
            {
                while (++at < all.Count)
                    if (all[at] is { Active: true, Area: { isFull: false } area } && (arranged || !area.IsBackground))
                        return true;
                return false;
            }
        }
    }

    /// <summary>Fills its parent and takes any size: it asks for no room.</summary>
    bool IsBackground =>
        anchorMin == Vector2.Zero && anchorMax == Vector2.One && item.Children.Count == 0
        && item.Get<IContent>() is not { Stretches: false };
}
