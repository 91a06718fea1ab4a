using static Qov.StatueAndPedestalObjectManager;

namespace Qov;

// The team on its pedestals.
public partial class FormationSceneManager
{
    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;

    /// <summary>Who stands there already doesn't wait for those who are still to be brought.</summary>
    public void ShowTeam(IEnumerable<(TeamStatueRole role, StatueInfo? statue)> members)
    {
        Display.SetViewMode(ViewType.Formation_TeamView);
        Display.InitCreateStatue();
        foreach (var (role, statue) in members.OrderByDescending(static place => Display.IsExistStatue(place.statue?.statueId ?? "")))
            Display.AddCreateStatueObjTask(statue, role);
    }

    /// <summary>Who has just been put there takes a breath and looks up.</summary>
    public static System.Collections.IEnumerator Wake(IEnumerable<string> statues)
    {
        yield return Wait.While(static () => Display.IsStatueLoading, "the new member");
        foreach (string statue in statues)
            Display.GetSelectStatueObject(statue)?.Get<StatueObject>()?.Life?.Wake();
    }

    /// <summary>One alone, a little nearer.</summary>
    public void ShowAlone(BaseStatueInfo? statue)
    {
        Display.SetViewMode(ViewType.Formation_StatueDetailView);
        Display.InitCreateStatue();
        Display.AddCreateStatueObjTask(statue, TeamStatueRole.None);
    }

    public void ShowNobody()
    {
        Display.InitCreateStatue();
        Display.SetViewMode(ViewType.None);
    }
}
