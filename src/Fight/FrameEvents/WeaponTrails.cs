using System.Numerics;

namespace Qov;

/// <summary>Light follows a weapon that is swung: one sees where a blow goes, however short it is.</summary>
[Order(910)] // the clip has moved the bones
public partial class WeaponTrails : Component
{
    /// <summary>Metres a second, beside those that the figure itself goes.</summary>
    const float Swung = 13;

    const float Ahead = 0.3f;

    /// <summary>The part of a weapon that draws the light, from its end.</summary>
    const float Blade = 0.7f, Grip = 0.12f;

    static readonly Color[] colors = [Color.Parse("#FFFFFF98"), Color.Parse("#CFE4FF60"), Color.Parse("#4A8DFF00")];

    readonly List<(Trail trail, Vector3 before)> trails = [];

    /// <summary>Where the highest weapon ends; the figure's feet if it has none.</summary>
    public Vector3 Top
    {
        get
        {
            var top = Object.Position;
            foreach (var (trail, _) in trails)
                if (Vector3.Transform(trail.Edge, trail.Object.World) is var tip && tip.Y > top.Y)
                    top = tip;
            return top;
        }
    }

    protected override void OnFirstFrame()
    {
        if (trails.Count == 0)
            GetReady();
    }

    /// <summary>Makes them for the figure, which is whole. For one who is still to come, that needs no frame of the fight.</summary>
    public void GetReady()
    {
        if (Object.GetBelow<Figure>() is not { Model: { } model } figure)
            return;
        for (int i = 0; i < model.Bones.Length; i++)
            if (model.Bones[i].Name is "OPTION0" or "OPTION1" && model.LengthOn(i) is > Grip * 2 and var length)
                trails.Add((Create(figure.Bones[i], length), default));
    }

    static Trail Create(SceneObject hand, float length)
    {
        float from = MathF.Max(Grip, length - Blade);
        var trail = new SceneObject("trail", hand) { LocalPosition = new Vector3(0, 0, from) }.Add<Trail>();
        trail.Edge = new Vector3(0, 0, length - from);
        trail.Inner = 0.1f;
        trail.GetReady();
        trail.Life = 0.15f;
        trail.Colors = colors;
        trail.Emits = false;
        return trail;
    }

    protected override void OnFrameEnd()
    {
        if (Clock.Delta <= 0)
            return;
        for (int i = 0; i < trails.Count; i++)
        {
            var (trail, before) = trails[i];
            var tip = Vector3.Transform(trail.Edge, trail.Object.World) - Object.Position;
            var way = tip - before;
            // Whoever draws back for a blow draws no light: it begins on the way to the enemy.
            trail.Emits = way.Length() > Swung * Clock.Delta && (trail.Emits || Vector3.Dot(way, Object.Forward) > way.Length() * Ahead);
            trails[i] = (trail, tip);
        }
    }
}
