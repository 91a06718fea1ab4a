using static Qov.StatueAndPedestalObjectManager;

namespace Qov;

/// <summary>A statue that stands alone and is turned by swipes. When it goes, it stands as it did before.</summary>
public sealed class StatueOnShow
{
    StatueRotateController turning = new();
    StatueAndPedestalObjectManager.Task shown = new();

    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    /// <param name="statue">None leaves the place empty.</param>
    /// <param name="place">Where it stands.</param>
    public void Show(BaseStatueInfo? statue, SceneObject place)
    {
        StandBack();
        shown = new() { statueInfo = statue };
        turning = new();
        Display.centerViewPosition = place;
        Display.SetViewMode(ViewType.CenterView);
        Display.InitCreateStatue();
        Display.AddCreateStatueObjTask(statue, TeamStatueRole.None);
    }

    /// <summary>Call it each frame.</summary>
    /// <param name="skipSwipe">The player's finger is busy elsewhere.</param>
    public void Turn(bool skipSwipe = false) => turning.UpdateRotate(shown, skipSwipe);

    public void StandBack()
    {
        if (shown.statueInfo is { } statue)
            Display.GetSelectStatueObject(statue.statueId)?.LocalAngles = default;
    }
}
