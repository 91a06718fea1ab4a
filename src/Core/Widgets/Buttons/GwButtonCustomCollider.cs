/*
 * Limits touches to a polygon: the filter turns a point of the picture into the object's own
 * coordinates, and the collider on the same object tests it.
 */
using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>The corners of an area, seen from the object's pivot.</summary>
public partial class PolygonCollider : Component
{
    [Authored] public List<Vector2> points = [];

    public bool Contains(Vector2 point)
    {
        bool inside = false;
        for (int i = 0, before = points.Count - 1; i < points.Count; before = i++)
        {
            Vector2 a = points[i], b = points[before];
            // Each edge crossed to the right of the point flips the answer, so an odd count means
            // inside. Level edges fail the first test, which keeps the division from being by
            // zero.
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}

/// <summary>Limits the touchable part of a button to a polygon.</summary>
public partial class GwButtonCustomCollider : Component, ITouchFilter
{
    PolygonCollider? colliderComponent;

    protected override void OnCreate() => colliderComponent = Get<PolygonCollider>();

    bool ITouchFilter.TakesTouchAt(Vector2 point) => IsRaycastLocationValid(point);

    /// <summary>
    /// Without a collider no point is valid.
    /// </summary>
    public bool IsRaycastLocationValid(Vector2 screenPosition) =>
        colliderComponent is not null && colliderComponent.Contains(Object.NeedArea().FromPicture(screenPosition));
}
