using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>A ribbon of light that follows its object, or the edge of a blade on it.</summary>
public sealed partial class Trail : Renderer
{
    const float LeastWay = 0.01f;

    /// <summary>Between two places that it passed the ribbon is a curve of so many pieces.</summary>
    const int Pieces = 4;

    /// <summary>All that draw fill the same one, each in its turn.</summary>
    static Vertex[] ribbon = new Vertex[512];

    readonly List<Mark> marks = []; // oldest first

    /// <summary>Seconds until a place that it passed is dark again.</summary>
    [Authored] public float Life { get; set; } = 0.3f;

    /// <summary>Turned to the camera, if it has no edge.</summary>
    [Authored] public float Width { get; set; } = 0.1f;

    /// <summary>From the object to the other end of the edge that draws the ribbon, in the object's space.</summary>
    [Authored] public Vector3 Edge { get; set; }

    /// <summary>How bright the edge is where the object itself stands, beside its other end.</summary>
    [Authored] public float Inner { get; set; } = 1;

    /// <summary>From its head to its end.</summary>
    [Authored] public Color[] Colors { get; set; } = [Color.White, Color.White.WithAlpha(0)];

    /// <summary>When off, what is there fades, and nothing is added.</summary>
    [Authored] public bool Emits { get; set; } = true;

    /// <summary>Its way has room from the start: many a weapon is first swung in the middle of a fight.</summary>
    protected internal override void OnCreate() => marks.EnsureCapacity((int)(Life * 60) + 4);

    /// <summary>Forgets its way, as after a leap to another place.</summary>
    public void Clear() => marks.Clear();

    public override Ball Ball
    {
        get
        {
            var center = Object.Position;
            float reach = 0;
            foreach (var mark in marks)
                reach = Math.Max(reach, Vector3.Distance(center, mark.From));
            return new Ball(center, reach + Width + Edge.Length());
        }
    }

    protected internal override void OnFrameEnd()
    {
        int faded = 0;
        foreach (ref var mark in CollectionsMarshal.AsSpan(marks))
            if ((mark.Age += Clock.Delta) > Life)
                faded++;
        marks.RemoveRange(0, faded);
        var world = Object.World;
        var at = world.Translation;
        if (Emits && Clock.Delta > 0 && (marks.Count == 0 || Vector3.Distance(marks[^1].From, at)
            + Vector3.Distance(marks[^1].To, Vector3.Transform(Edge, world)) > LeastWay))
            marks.Add(new Mark(at, Vector3.Transform(Edge, world), 0));
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    /// <summary>What is drawn in a fight must have its material before.</summary>
    public void GetReady() => Material ??= new Material(Shader.Plain, Blend.Light) { TwoSided = true };

    internal override void Draw(ModelBatch batch, in Viewpoint view, Material? replacement)
    {
        if (marks.Count < 2)
            return;
        GetReady();
        int count = (marks.Count - 1) * Pieces + 1;
        if (ribbon.Length < count * 2)
            ribbon = new Vertex[count * 4];
        for (int i = 0; i < count; i++)
        {
            var mark = MarkAt(i / Pieces, i % Pieces / (float)Pieces);
            Vector3 from = mark.From, to = mark.To;
            if (Edge == default)
            {
                var along = marks[Math.Min(i / Pieces + 1, marks.Count - 1)].From - marks[Math.Max(i / Pieces - 1, 0)].From;
                var side = Vector3.Cross(along, from - view.Position);
                side *= Width / 2 / Math.Max(side.Length(), 1e-6f);
                (from, to) = (from - side, from + side);
            }
            float fromHead = 1 - i / (float)(count - 1);
            float age = Math.Clamp(Math.Max(mark.Age / Life, fromHead * fromHead), 0, 1); // one that has just begun has no hard edge
            var color = Color.Mix(Colors, age);
            ribbon[i * 2] = new Vertex(from, Vector3.UnitY, new Vector2(age, 1)) { Tint = color.WithAlpha(color.A * Inner).Straight };
            ribbon[i * 2 + 1] = new Vertex(to, Vector3.UnitY, new Vector2(age, 0)) { Tint = color.Straight };
        }
        batch.Add(ribbon.AsSpan(0, count * 2), replacement ?? Material!, Object.Position);
    }

    /// <summary>A place on its way after one of the marks: a quick turn takes few frames, and yet it is round.</summary>
    Mark MarkAt(int index, float share)
    {
        var from = marks[index];
        if (share <= 0)
            return from;
        Mark before = marks[Math.Max(index - 1, 0)], to = marks[index + 1], after = marks[Math.Min(index + 2, marks.Count - 1)];
        return new Mark(Curve(before.From, from.From, to.From, after.From), Curve(before.To, from.To, to.To, after.To),
            float.Lerp(from.Age, to.Age, share));

        Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        {
            float t = share, t2 = t * t, t3 = t2 * t;
            return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t2 + (3 * b - a - 3 * c + d) * t3);
        }
    }

    record struct Mark(Vector3 From, Vector3 To, float Age);
}
