using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>What somebody leaves behind flies from where he fell to the number of finds.</summary>
public partial class FlyingFinds : Component
{
    const float Seconds = 0.8f, Rise = 110, Gap = 0.12f;

    /// <summary>Is copied.</summary>
    [Authored] SceneObject findImage;

    readonly Stack<SceneObject> free = [];
    int flying;

    protected override void OnFirstFrame()
    {
        const int AtOnce = 4;
        while (free.Count < AtOnce)
            free.Push(findImage.Copy(Object));
    }

    /// <param name="from">In the world.</param>
    public void Fly(Vector3 from, SceneObject goal, Action arrived) => Start(Show(from, goal, arrived));

    IEnumerator Show(Vector3 from, SceneObject goal, Action arrived)
    {
        yield return Wait.Seconds(Gap * flying++);
        if (!free.TryPop(out var image))
            image = findImage.Copy(Object);
        if (CameraManagerProxy.CurrentManager?.GetCameraComponent()?.ToPicture(from) is { Z: > 0 } seen)
        {
            image.Active = true;
            var (root, area) = (Object.NeedArea(), image.NeedArea());
            var (begin, end) = (root.FromPicture(new(seen.X, seen.Y)), root.FromPicture(goal.NeedArea().ToPicture(Vector2.Zero)));
            for (float way = 0; way < 1; way += Clock.Delta / Seconds)
            {
                area.Offset = Vector2.Lerp(begin, end, way * way) + Vector2.UnitY * (MathF.Sin(way * MathF.PI) * Rise);
                yield return null;
            }
        }
        image.Active = false;
        free.Push(image);
        flying--;
        arrived();
    }
}
