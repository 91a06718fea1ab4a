/*
 * Shows one statue or one mind in the place of the team, and sends the player on to the screens
 * for it. The desk calls Initialize once to wire the buttons, then Show and Hide each time it
 * redraws. Show puts the former thing away, stores the new one in statue or mind and hands it to
 * ShowStatue or ShowMind. The button handlers and the turning in OnFrame read those same two
 * fields.
 */
using static Qov.LoadUIController;

namespace Qov;

/// <summary>
/// All about something that the player has: a statue, which stands there and can be turned, or a mind in its frame. From here it goes to
/// where it grows.
/// </summary>
public partial class PickedInfoUIController : Component
{
    [Authored] SceneObject statuePoint, mindPoint, statueGroup, mindGroup;
    [Authored] MemberTabs memberTabs;

    /// <summary>How far it has come, and what is said of it.</summary>
    [Authored] StatueInfoUIController aboutUI;

    [Authored] MindInfoUIController mindInfoUIController;
    [Authored] BaseImgButtonCallbackEvent statueGalleryButton, statueTreeButton, statueBuildButton, statueEvolutionButton;
    [Authored] BaseImgButtonCallbackEvent mindGalleryButton, mindBuildButton;

    readonly StatueOnShow onShow = new();
    readonly HangingMinds hanging;
    StatueInfo? statue;
    MindInfo? mind;

    public PickedInfoUIController() => hanging = new(this);

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    /// <param name="leave">Goes to another screen, or stays if something can't be saved.</param>
    public void Initialize(Func<ScneType, LoadType, System.Collections.IEnumerator> leave)
    {
        // The handlers read statue and mind when they are pressed, not now, so wiring them once
        // serves whatever is shown later.
        this.On(statueGalleryButton, () => leave(ScneType.FormationStatueMindView, LoadType.Blank));
        this.On(statueTreeButton, () =>
        {
            // The choice is left with the manager before leave is called, because leave takes only
            // the scene and the load type.
            Formation.selectTreeStatueUID = statue!.statueuId;
            return leave(ScneType.GrowthTreeBoard, LoadType.Normal2);
        });
        this.On(statueBuildButton, () =>
        {
            // Clear comes first, so that it can't wipe the target that is set next.
            BuildSceneManager.Instance.Clear();
            BuildSceneManager.Instance.targetStatueInfo = statue;
            return leave(ScneType.StatueBuildHome, LoadType.Normal2);
        });
        this.On(statueEvolutionButton, () =>
        {
            Formation.isJumpEvolutionDetailPhase = true;
            Formation.backupSelectEvolutionStatueUID = statue!.statueuId;
            return leave(ScneType.EvolutionSelect, LoadType.Normal2);
        });
        this.On(mindGalleryButton, () =>
        {
            Formation.detailMindInfo = mind;
            return leave(ScneType.FormationMindDetailUI, LoadType.Blank);
        });
        this.On(mindBuildButton, () =>
        {
            BuildSceneManager.Instance.Clear();
            BuildSceneManager.Instance.TargetMindInfo = mind;
            return leave(ScneType.MindBuildHome, LoadType.Normal2);
        });
    }

    protected override void OnFrame()
    {
        if (statue is not null)
            onShow.Turn();
    }

    protected override void OnDestroyed() => Hide();

    /// <summary>One of the two.</summary>
    public void Show(StatueInfo? statue, MindInfo? mind)
    {
        // The desk calls this on each redraw while something is looked up. The same pair again
        // stays as it stands, instead of being taken down and put up anew.
        if (Object.Active && statue == this.statue && mind == this.mind)
            return;
        // Hide sets both fields to null, so it has to run before the new ones are stored.
        Hide();
        this.statue = statue;
        this.mind = mind;
        Object.Active = true;
        statueGroup.Active = statue is not null;
        mindGroup.Active = mind is not null;
        if (statue is not null)
            ShowStatue(statue);
        else if (mind is not null)
            ShowMind(mind);
    }

    public void Hide()
    {
        // The desk also calls this on each redraw with nothing looked up, so a repeated call ends
        // here.
        if (!Object.Active)
            return;
        onShow.StandBack();
        hanging.TakeDown();
        statue = null;
        mind = null;
        Object.Active = false;
    }

    /// <summary>As it is by itself: nobody leads it, and it carries nothing.</summary>
    void ShowStatue(StatueInfo statue)
    {
        onShow.Show(statue, statuePoint);
        statueEvolutionButton.Interactable(EvolutionSceneController.CanEvolve(statue));
        // MemberTabs takes a team and a role, so a team is made with this statue alone in it. It
        // gets the left place, because in the leader's it would count as leading.
        var alone = new FormationSceneManager.EditTeamInfo { stageType = Formation.EditedBattle };
        alone.memberLeftStatue.SetStatueInfo(statue);
        aboutUI.Show(statue, Formation.EditedBattle);
        memberTabs.Show(alone.ToTeamInfo(Formation.CurrentTeamType), TeamStatueRole.Left);
    }

    void ShowMind(MindInfo mind)
    {
        // While something is looked up, the desk's ShowStatues returns before it touches the team,
        // so the statues are sent off here.
        Formation.ShowNobody();
        hanging.Hang(mind, mindPoint, MindFramePoolManager.MindPlace.MindInfo);
        mindInfoUIController.SetPvpMode(Formation.isPvPEditMode);
        mindInfoUIController.Show(mind, Formation.EditedBattle);
    }
}
