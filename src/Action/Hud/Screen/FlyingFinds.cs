using System.Numerics;

namespace Qov;

/// <summary>What somebody leaves behind flies from where he fell to the number of finds.</summary>
public partial class FlyingFinds : Component
{
    const float Seconds = 0.8f, Rise = 110, Gap = 0.12f;

    /// <summary>Is copied.</summary>
    [Authored] SceneObject findImage;

    const int AtOnce = 4;

    /// <summary>Both ends lie in the area of this object.</summary>
    readonly record struct Flight(SceneObject Image, Vector2 From, Vector2 To, double Start, Action Arrived);

    readonly Stack<SceneObject> free = new(AtOnce);
    readonly List<Flight> flights = new(AtOnce);

    protected override void OnFirstFrame()
    {
        while (free.Count < AtOnce)
            free.Push(findImage.Copy(Object));
    }

    /// <summary>Several follow each other. What fell out of sight has arrived at once.</summary>
    /// <param name="from">In the world.</param>
    public void Fly(Vector3 from, SceneObject goal, Action arrived)
    {
        if (CameraManagerProxy.CurrentManager?.GetCameraComponent()?.ToPicture(from) is not { Z: > 0 } seen)
        {
            arrived();
            return;
        }
        var area = Object.NeedArea();
        flights.Add(new(free.TryPop(out var image) ? image : findImage.Copy(Object), area.FromPicture(new(seen.X, seen.Y)),
            area.FromPicture(goal.NeedArea().ToPicture(Vector2.Zero)), Clock.Time + Gap * flights.Count, arrived));
    }

    protected override void OnFrame()
    {
        for (int i = flights.Count - 1; i >= 0; i--)
        {
            var (image, from, to, start, arrived) = flights[i];
            float way = (float)(Clock.Time - start) / Seconds;
            image.Active = way is >= 0 and < 1;
            if (way < 1)
                image.NeedArea().Offset = Vector2.Lerp(from, to, way * way) + Vector2.UnitY * (MathF.Sin(way * MathF.PI) * Rise);
            else
            {
                flights.RemoveAt(i);
                free.Push(image);
                arrived();
            }
        }
    }
}
