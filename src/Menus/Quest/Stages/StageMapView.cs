using System.Numerics;

namespace Qov;

/// <summary>The window on a map: the same hands as on the growth board, but the map always fills it.</summary>
public partial class StageMapView : GrowthTreeScrollRectWrapper
{
    protected override Vector2 Most
    {
        get
        {
            var (map, view) = (boardImageObj.NeedArea().Size, Object.NeedArea().Size);
            return Vector2.Max(Vector2.Zero, (map * Scale - view) / 2);
        }
    }

    /// <summary>Stands there at once.</summary>
    /// <param name="place">On the map, from its middle.</param>
    public void Show(Vector3 place) => boardImageObj.LocalPosition = Bounded(-place * Scale);
}
