using System.Collections;
using static Qov.MindFramePoolManager;
using static Qov.StatueAndPedestalObjectManager;

namespace Qov;

/// <summary>A member of the team from near: a swipe turns the statue, and the memories that it carries hang around it.</summary>
public partial class StatueMindViewUIController : Component
{
    [Authored] SceneObject statuePoint;

    /// <summary>Where the minds of the first four slots hang.</summary>
    [Authored] List<SceneObject> mindPointList;
    [Authored] BaseTextBox statueName, descriptionText;
    [Authored] RarityPartUI rarityPartUI;
    [Authored] BaseImgButtonCallbackEvent showLeftMember, showRightMember, infoButton, statueBuildButton, growThreeButton;
    [Authored] FavoriteButtonController favoriteButton;

    readonly List<Request> frames = [];
    StatueRotateController turning = new();
    StatueAndPedestalObjectManager.Task shown = new();

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static StatueAndPedestalObjectManager Display => StatueAndPedestalObjectManager.Instance;
    static MindFramePoolManager Frames => CommonUIManager.Instance.mindFramePoolManager;

    protected override void OnFirstFrame()
    {
        this.On(showLeftMember, () => Step(-1));
        this.On(showRightMember, () => Step(1));
        this.On(infoButton, () => UnitInfoUIController.Show(shown.statueInfo!));
        this.On(statueBuildButton, Build);
        this.On(growThreeButton, OpenTree);
        favoriteButton.SetOnClickEvent(isOn => this.Do(Protect(isOn)));
        this.Open(Load());
    }

    protected override void OnFrame() => turning.UpdateRotate(shown, skipSwipe: false);

    /// <summary>The statue stands as it did before.</summary>
    protected override void OnDestroyed()
    {
        if (shown.statueInfo is { } statue)
            Display.GetSelectStatueObject(statue.statueId)?.LocalAngles = default;
        TakeDownMinds();
    }

    IEnumerator Load()
    {
        yield return Formation.DataBase.SetupTeamList(Formation.CurrentTeamType);
        yield return Frames.InitPool((int)MindPlace.Num);
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
        if (Formation.GetSelectedStatueSetting() is not { IsExistsStatue: true })
            Formation.selectedStatuePositionRole = TeamStatueRole.Leader;
        Show();
        yield return Wait.While(static () => Display.IsStatueLoading || Frames.IsLoading, "the statue and its minds");
    }

    // Where a member can go from here

    static void Build()
    {
        BuildSceneManager.Instance.targetStatueInfo = Formation.GetSelectedStatueInfo();
        LoadingManager.Instance.StartLoad(ScneType.StatueBuildHome, LoadUIController.LoadType.Blank);
    }

    static void OpenTree()
    {
        Formation.selectTreeStatueUID = Formation.GetSelectedStatueInfo()?.statueuId ?? 0;
        LoadingManager.Instance.StartLoad(ScneType.GrowthTreeBoard, LoadUIController.LoadType.Normal2);
    }

    /// <summary>What the server refuses stays as it was.</summary>
    IEnumerator Protect(bool isOn)
    {
        if (Formation.GetSelectedStatueInfo() is not { } statue)
            yield break;
        yield return Formation.DataBase.SaveStatueProtectedFlag(statue.statueuId, isOn);
        favoriteButton.ChangeFavoriteState(statue.protectedFlg > 0);
    }

    /// <summary>Empty places are passed over.</summary>
    void Step(int step)
    {
        var roles = GameConst.TeamMemberRoleList;
        int at = Array.IndexOf(roles, Formation.selectedStatuePositionRole);
        do
            at = (at + step + roles.Length) % roles.Length;
        while (Formation.GetSelectedTeamInfo()?.teamOrder?.IsExistsStatue(roles[at]) != true);
        Formation.selectedStatuePositionRole = roles[at];
        Show();
    }

    void Show()
    {
        if (Formation.GetSelectedStatueSetting() is not { statueInfo: { } statue } member)
            return;
        if (shown.statueInfo is { } last)
            Display.GetSelectStatueObject(last.statueId)?.LocalAngles = default;
        shown = new() { statueInfo = statue };
        turning = new();
        Display.centerViewPosition = statuePoint;
        Display.SetViewMode(ViewType.CenterView);
        Display.InitCreateStatue();
        Display.AddCreateStatueObjTask(statue, TeamStatueRole.None);
        statueName.SetTextLabel(statue.name);
        descriptionText.SetTextLabel(statue.description);
        rarityPartUI.Update(statue);
        favoriteButton.ChangeFavoriteState(statue.protectedFlg > 0);
        HangMinds(member);
    }

    void HangMinds(StatueSetting member)
    {
        TakeDownMinds();
        foreach (var (i, point) in mindPointList.Index())
        {
            if (member.GetEquipMindInfo(i + 1) is not { } mind)
                continue;
            var frame = new Request(point, MindFrameType.Info, formationEquipPlaceList[i], AutoFormation.NumberOfMind(mind.mindId),
                mind.rare);
            frames.Add(frame);
            Start(Frames.CreateObject(frame));
        }
    }

    void TakeDownMinds()
    {
        foreach (var frame in frames)
        {
            frame.isDispose = true;
            if (frame.GetResponse() is { } hanging && hanging.Exists())
                hanging.Object.Destroy();
        }
        frames.Clear();
    }
}
