/*
 * Hands the scene's standing places to StatueAndPedestalObjectManager when created, and on its end
 * resets the view mode and clears the display. The manager does the placing of statues, so nothing
 * is moved here.
 */
using static Qov.StatueAndPedestalObjectManager;

namespace Qov;

/// <summary>The places where statues stand while the player looks at his teams.</summary>
public partial class FormationSceneController : Component
{
    [Authored] SceneObject teamViewCenterPosition, teamViewLeftPosition, teamViewRightPosition, detailViewPosition, aloneViewPosition;

    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    protected override void OnCreate()
    {
        // The leader stands in the centre, so the names differ on this line only.
        Display.teamViewLeaderPosition = teamViewCenterPosition;
        Display.teamViewLeftPosition = teamViewLeftPosition;
        Display.teamViewRightPosition = teamViewRightPosition;
        Display.detailViewPosition = detailViewPosition;
        Display.aloneViewPosition = aloneViewPosition;
    }

    protected override void OnDestroyed()
    {
        Display.SetViewMode(ViewType.None);
        Display.Clear(fullClean: true);
    }
}
