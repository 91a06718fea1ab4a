using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>A ribbon of light that follows its object, or the edge of a blade on it.</summary>
public sealed partial class Trail : Renderer
{
    const float LeastWay = 0.01f;

    readonly List<Mark> marks = []; // oldest first
    Vertex[] ribbon = [];

    /// <summary>Seconds until a place that it passed is dark again.</summary>
    [Authored] public float Life { get; set; } = 0.3f;

    /// <summary>Turned to the camera, if it has no edge.</summary>
    [Authored] public float Width { get; set; } = 0.1f;

    /// <summary>From the object to the other end of the edge that draws the ribbon, in the object's space.</summary>
    [Authored] public Vector3 Edge { get; set; }

    /// <summary>From its head to its end.</summary>
    [Authored] public Color[] Colors { get; set; } = [Color.White, Color.White.WithAlpha(0)];

    /// <summary>When off, what is there fades, and nothing is added.</summary>
    [Authored] public bool Emits { get; set; } = true;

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
        foreach (ref var mark in CollectionsMarshal.AsSpan(marks))
            mark.Age += Clock.Delta;
        marks.RemoveAll(mark => mark.Age > Life);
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

    internal override void Draw(ModelBatch batch, in Viewpoint view, Material? replacement)
    {
        if (marks.Count < 2)
            return;
        Material ??= new Material(Shader.Plain, Blend.Light) { TwoSided = true };
        if (ribbon.Length < marks.Count * 2)
            ribbon = new Vertex[marks.Count * 4];
        for (int i = 0; i < marks.Count; i++)
        {
            var mark = marks[i];
            (Vector3 from, Vector3 to) = (mark.From, mark.To);
            if (Edge == default)
            {
                var along = marks[Math.Min(i + 1, marks.Count - 1)].From - marks[Math.Max(i - 1, 0)].From;
                var side = Vector3.Cross(along, from - view.Position);
                side *= Width / 2 / Math.Max(side.Length(), 1e-6f);
                (from, to) = (from - side, from + side);
            }
            float age = Math.Clamp(mark.Age / Life, 0, 1);
            uint tint = Color.Mix(Colors, age).Straight;
            ribbon[i * 2] = new Vertex(from, Vector3.UnitY, new Vector2(age, 1)) { Tint = tint };
            ribbon[i * 2 + 1] = new Vertex(to, Vector3.UnitY, new Vector2(age, 0)) { Tint = tint };
        }
        batch.Add(ribbon.AsSpan(0, marks.Count * 2), replacement ?? Material, Object.Position);
    }

    record struct Mark(Vector3 From, Vector3 To, float Age);
}
