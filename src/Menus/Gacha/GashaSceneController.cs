namespace Qov;

/// <summary>The room of all gacha screens: it stays while they change, and with it what they share.</summary>
public partial class GashaSceneController : Component
{
    [Authored] SceneObject detailViewPosition, movieViewPosition, resultViewPosition;

    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    protected override void OnCreate()
    {
        GashaSceneManager.Instance.Clear();
        Display.detailViewPosition = detailViewPosition;
        Display.centerViewPosition = detailViewPosition;
        Display.movieViewPosition = movieViewPosition;
        Display.resultViewPosition = resultViewPosition;
    }

    protected override void OnDestroyed()
    {
        GashaSceneManager.Instance.Clear();
        GashaSceneManager.Instance.gashaCategoryId = GashaCategory.None;
    }
}
