using System.Numerics;

namespace Qov;

/// <summary>A name above somebody's head, and for a while what he has just said.</summary>
public partial class TownNamePlate : Component
{
    const float SecondsSaid = 6;

    /// <summary>Whoever says more than fits here says it in several lines.</summary>
    const float Widest = 400;

    /// <summary>Beyond it names are too small to read; who is nearer stands below the picture.</summary>
    const float Farthest = 26, Nearest = 2.5f;

    [Authored] BaseTextBox nameText, saidText;
    [Authored] SceneObject saidGroup, leaderMark;

    /// <summary>In the corner at the top left, and at the right edge: no name is seen through them.</summary>
    [Authored] SceneObject panels, ways;

    /// <summary>What a name takes up, with room to the next one; what is said stands a little above it.</summary>
    const float Beside = 130, Line = 28, SaidAbove = 8;

    double saidUntil;
    float distance, lift;

    public void Show(string name, bool isLeader)
    {
        nameText.SetText(name);
        leaderMark.Active = isLeader;
        saidGroup.Active = false;
        Object.Active = true;
    }

    public void Say(string text)
    {
        saidText.SetText(text);
        if (saidText.Get<Text>() is { } words)
            words.Area.SizeDelta = new(MathF.Min(Widest, MathF.Ceiling(words.PreferredWidth)), 0);
        saidGroup.Active = true;
        saidUntil = Clock.RealTime + SecondsSaid;
    }

    /// <summary>Stands on this point of the world.</summary>
    public void Follow(Vector3 point)
    {
        if (saidGroup.Active && Clock.RealTime > saidUntil)
            saidGroup.Active = false;
        if (Camera.Main is not { } camera || Object.Parent?.Area is not { } root)
            return;
        var seen = camera.ToPicture(point);
        var area = Object.Area!;
        area.IsShown = seen.Z is > Nearest and < Farthest && !IsUnderPanels(new(seen.X, seen.Y));
        distance = seen.Z;
        var place = root.FromPicture(new(seen.X, seen.Y)) + new Vector2(0, area.Size.Y / 2);
        lift = float.Lerp(lift, Room(place), Math.Min(1, 8 * Clock.Delta));
        Object.LocalPosition = new Vector3(place.X, place.Y + lift, 0);
    }

    /// <summary>How much of the picture the name takes up, together with what was said.</summary>
    Vector2 Taken()
    {
        if (!saidGroup.Active)
            return new(Beside, Line);
        var said = saidGroup.Area!.Size;
        return new(MathF.Max(Beside, said.X), Line + SaidAbove + said.Y);
    }

    bool IsUnderPanels(Vector2 foot)
    {
        var corner = panels.Area!;
        var edge = ways.Area!;
        var inCorner = corner.FromPicture(foot);
        var atEdge = edge.FromPicture(foot);
        float half = nameText.Get<Text>()?.PreferredWidth / 2 ?? 0;
        return (inCorner.X - half < corner.Max.X && inCorner.Y + Line > corner.Min.Y)
            || (atEdge.X + half > edge.Min.X && atEdge.Y + Line > edge.Min.Y && atEdge.Y < edge.Max.Y);
    }

    /// <summary>How much higher it has to hang to leave the names and words of those who stand nearer readable.</summary>
    float Room(Vector2 place)
    {
        float height = place.Y;
        var own = Taken();
        foreach (var other in Object.Parent!.Children)
            if (other.Get<TownNamePlate>() is { Object.Area.IsShown: true } plate && other.Active && plate.distance < distance)
            {
                var at = other.LocalPosition;
                var taken = plate.Taken();
                if (MathF.Abs(at.X - place.X) < (own.X + taken.X) / 2 && height < at.Y + taken.Y && at.Y < height + own.Y)
                    height = at.Y + taken.Y;
            }
        return height - place.Y;
    }
}
