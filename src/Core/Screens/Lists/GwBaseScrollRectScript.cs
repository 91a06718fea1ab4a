using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>A scroll view that a flick drives on, and that says when it may snap to a line.</summary>
public partial class GwBaseScrollRectScript : ScrollView
{
    FlickChecker? flickCkecker;

    /// <summary>The player has let go; cleared by the snap.</summary>
    public bool snapReady { get; set; }

    protected override void OnFirstFrame()
    {
        flickCkecker = Get<FlickChecker>();
        flickCkecker?.onFlick = OnFlick;
    }

    /// <param name="flickVelocity">In points of the picture a second.</param>
    public void OnFlick(Vector2 flickVelocity)
    {
        var velocity = Velocity * Canvas.PointsPerUnit + flickVelocity;
        Velocity = (flickCkecker?.LimitFlickVelocity(velocity) ?? velocity) / Canvas.PointsPerUnit;
        snapReady = true;
    }

    public override void OnDragEnd(PointerEvent e)
    {
        base.OnDragEnd(e);
        snapReady = true;
    }
}
