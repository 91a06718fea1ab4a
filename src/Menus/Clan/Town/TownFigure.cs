using System.Numerics;

namespace Qov;

/// <summary>Somebody who walks about in the town: where he is led, or to a goal of his own.</summary>
public sealed class TownFigure : Component
{
    const string Walk = "TOWN_WALK", Run = "TOWN_RUN", Wave = "TOWN_WAVE";
    const float WalkSpeed = 1.5f, RunSpeed = 4.2f, TurnSpeed = 9, There = 0.2f, Radius = 0.3f, Height = 1.7f;

    /// <summary>Who gets nowhere for so long gives up his goal.</summary>
    const float Patience = 1;

    StatueObject statue = null!;
    Body body = null!;
    string shown = StatueObject.WaitClip;
    float waves, stuck;

    /// <summary>Where he goes by himself.</summary>
    public Vector3? Goal { get; set; }

    /// <summary>The way on which the player leads him, along the ground; as long as 1 he runs.</summary>
    public Vector3 Lead { get; set; }

    public bool IsMoving => body.Velocity.LengthSquared() > 0.01f;

    /// <summary>Puts a statue's figure on feet of its own.</summary>
    public static TownFigure Make(StatueObject statue, string name, Vector3 place)
    {
        var item = new SceneObject(name) { Layer = (int)CollisionLayer.ClanCharacter, Position = place };
        var shape = item.Add<CapsuleShape>();
        (shape.Center, shape.Radius, shape.Height) = (new(0, Height / 2, 0), Radius, Height);
        var figure = item.Add<TownFigure>();
        figure.body = item.Add<Body>();
        figure.statue = statue;
        statue.Object.SetParent(item);
        statue.Object.LocalPosition = Vector3.Zero;
        return figure;
    }

    /// <summary>This point of the picture shows him.</summary>
    public bool IsAt(Vector2 point)
    {
        if (Camera.Main is not { } camera)
            return false;
        var foot = camera.ToPicture(Object.Position);
        float height = camera.ToPicture(Object.Position + new Vector3(0, Height, 0)).Y - foot.Y;
        return foot.Z > 0 && MathF.Abs(point.X - foot.X) < height * 0.3f && point.Y > foot.Y && point.Y < foot.Y + height * 1.1f;
    }

    public void PlayWave()
    {
        if (IsMoving || !statue.PlayClip(Wave))
            return;
        (shown, waves) = (Wave, 2);
    }

    /// <summary>Stands there at once, and looks into the town.</summary>
    public void Warp(Vector3 place)
    {
        (Object.Position, Object.Rotation) = (place, Quaternion.Identity);
        Goal = null;
    }

    protected override void OnFrame()
    {
        waves -= Clock.Delta;
        var way = Lead != default ? Lead : WayToGoal();
        float strength = MathF.Min(1, way.Length());
        if (strength > 0.05f)
        {
            bool runs = strength > 0.6f;
            var ahead = Vector3.Normalize(way);
            Object.Rotation = Quaternion.Slerp(Object.Rotation, Space.Look(ahead), 1 - MathF.Exp(-TurnSpeed * Clock.Delta));
            body.Move(ahead * (runs ? RunSpeed : WalkSpeed) * Clock.Delta, Clock.Delta);
            Show(runs ? Run : Walk);
            waves = 0;
        }
        else
        {
            body.Move(Vector3.Zero, Clock.Delta);
            if (waves <= 0)
                Show(StatueObject.WaitClip);
        }
    }

    Vector3 WayToGoal()
    {
        if (Goal is not { } goal)
            return default;
        var way = (goal - Object.Position) with { Y = 0 };
        stuck = body.Velocity.Length() < WalkSpeed / 4 ? stuck + Clock.Delta : 0;
        if (way.Length() > There && stuck < Patience)
            return Vector3.Normalize(way) * (way.Length() > 6 ? 1 : 0.5f);
        (Goal, stuck) = (null, 0);
        return default;
    }

    void Show(string clip)
    {
        if (clip != shown && statue.PlayClip(clip))
            shown = clip;
    }
}
