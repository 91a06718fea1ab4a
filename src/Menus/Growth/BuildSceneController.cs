using System.Numerics;

namespace Qov;

/// <summary>Where those who grow stand. It stays while the screens of growth change.</summary>
public partial class BuildSceneController : Component
{
    [Authored] SceneObject detailViewPosition, workshopPosition;
    [Authored] MindFrame mindFrame;

    Vector3 near;

    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    /// <summary>Null outside growth.</summary>
    public static BuildSceneController? Current { get; private set; }

    /// <summary>Moves with whoever stands on it.</summary>
    public SceneObject Place => detailViewPosition;

    protected override void OnCreate()
    {
        Current = this;
        near = detailViewPosition.LocalPosition;
        Display.detailViewPosition = Display.centerViewPosition = Display.movieViewPosition = detailViewPosition;
    }

    protected override void OnFirstFrame() => FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);

    protected override void OnDestroyed()
    {
        Display.SetViewMode(StatueAndPedestalObjectManager.ViewType.None);
        Display.Clear(fullClean: false);
        if (Current == this)
            Current = null;
    }

    public void Show(StatueInfo? statue)
    {
        mindFrame.Hide();
        Display.SetViewMode(StatueAndPedestalObjectManager.ViewType.RightDetailView);
        Display.InitCreateStatue();
        Display.AddCreateStatueObjTask(statue, TeamStatueRole.None);
    }

    public void Show(MindInfo? mind)
    {
        Display.InitCreateStatue();
        if (mind is not null)
            Start(mindFrame.Show(mind));
    }

    /// <summary>In the workshop even halos and halberds stay below the name.</summary>
    public void StandBack(bool isFar) => detailViewPosition.LocalPosition = isFar ? workshopPosition.LocalPosition : near;

    /// <summary>In the workshop a panel lies before its foot.</summary>
    public void LiftMind(bool isLifted) =>
        mindFrame.Object.LocalPosition = mindFrame.Object.LocalPosition with { Y = isLifted ? 0.4f : 0 };

    /// <summary>Who grows, as the manager has it; nobody while one is still being chosen.</summary>
    public void ShowTarget()
    {
        var manager = BuildSceneManager.Instance;
        if (manager.IsStatue)
            Show(manager.targetStatueInfo);
        else
            Show(manager.TargetMindInfo);
    }

    public void Hide()
    {
        mindFrame.Hide();
        Display.InitCreateStatue();
    }
}
