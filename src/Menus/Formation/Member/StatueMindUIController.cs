/*
 * Shows one member of the current team alone and lets the player step through the team, change
 * what the member carries or go on to other scenes. Open loads the team data, and Show then brings
 * statue, buttons, counts, panel and hanging minds in step with the role held by
 * FormationSceneManager. That role is the shared state: ChangeTeamMember only moves it and calls
 * Show again between two animations. A chooser is laid over this screen, which Choose hides and
 * OnEventCallback brings back with another Show.
 */
using System.Collections;
using static Qov.GameSceneSetManager;
using static Qov.LoadUIController;

namespace Qov;

/// <summary>
/// A member of a team from near: a swipe turns the statue, what it carries hangs around it, and threads of light join what belongs
/// together. From here the player changes the statue, its minds and its assists, and goes to where it grows.
/// </summary>
public partial class StatueMindUIController : UIBase
{
    [Authored] SceneObject statuePoint;

    /// <summary>Carries the statue and what hangs around it.</summary>
    [Authored(Plays = "OutLeft OutRight InLeft InRight")] Animator turntableAnimator;

    [Authored] MindsAround mindsAround;
    [Authored] BaseImgButtonCallbackEvent statueChangeButton, mindChangeButton, assistChangeButton, growThreeButton, statueBuildButton;
    [Authored] BaseImgButtonCallbackEvent viewModeButton, infoButton, showLeftMember, showRightMember;
    [Authored] BaseTextBox currentEquipsNum, maxEquipsNum;
    [Authored] FavoriteButtonController favoriteButton;

    readonly StatueOnShow onShow = new();

    /// <summary>Something for the member is being chosen, on a screen over this one.</summary>
    bool isChoosing;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        GameSceneSetManager.Instance.messageManager.PushEvent(SceneEventType.CloseFooter, "");
        this.On(statueChangeButton, () => Choose("StatueSelectUI"));
        this.On(mindChangeButton, () => Choose("MindSelectUI"));
        this.On(assistChangeButton, () => Choose("AssistStatueSelectUI"));
        this.On(growThreeButton, OpenTree);
        this.On(statueBuildButton, Build);
        this.On(viewModeButton, static () => LoadingManager.Instance.StartLoad(ScneType.FormationStatueMindView, LoadType.Blank));
        this.On(infoButton, LookUp);
        this.On(showLeftMember, () => ChangeTeamMember(-1));
        this.On(showRightMember, () => ChangeTeamMember(1));
        favoriteButton.SetOnClickEvent(isOn => this.Do(Protect(isOn)));
        Start(Open());
    }

    protected override void OnFrame() => onShow.Turn();

    /// <summary>
    /// The statue object comes from a manager that other screens use too, so the angles left by
    /// swipes are put back here.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StatueAndPedestalObjectManager.Instance.StopStatueVoice();
        onShow.StandBack();
    }

    IEnumerator Open()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(
            Formation.isDtEditMode ? GameConst.HintFormationLabel : GameConst.HintOldFormationLabel);
    }

    IEnumerator Load()
    {
        yield return Formation.DataBase.SetupTeamList(Formation.CurrentTeamType);
        yield return HangingMinds.Prepare();
        // Show reaches the panel through "?.", so without this wait a panel that is still missing
        // would be passed over silently and stay unfilled.
        yield return Wait.Until(static () => Formation.statueInfoUIController.Exists(), "the member's panel");
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
        if (Formation.selectedStatuePositionRole == TeamStatueRole.None)
            Formation.selectedStatuePositionRole = TeamStatueRole.Leader;
        // Show has to come before the wait: it orders the statue and hangs the minds, and
        // IsLoading watches just that work.
        Show();
        yield return Wait.While(static () => IsLoading, "the statue and its minds");
    }

    static bool IsLoading => StatueAndPedestalObjectManager.Instance.IsStatueLoading || HangingMinds.IsLoading;

    // Where a member can go from here

    void Choose(string scene)
    {
        // OnEventCallback ignores show events while this is unset, so the first appearance of this
        // scene, which Load handles, doesn't run Show a second time.
        isChoosing = true;
        Formation.ShowNobody();
        mindsAround.Hang(null, showsEmpty: false);
        Object.Active = false;
        // The panel stays only for the statue chooser, which draws its comparison there.
        Formation.statueInfoUIController?.SetVisible(scene == "StatueSelectUI");
        LoadingManager.Instance.StartAddSceneLoad(scene, LoadType.Blank);
    }

    /// <summary>Back again: the member is as he was left there, and the player hears what that has brought with it.</summary>
    protected override void OnEventCallback(SceneEventType eventType, string? sceneName)
    {
        if (!isChoosing || eventType != SceneEventType.SceneShow || sceneName != nameof(ScneType.FormationStatueMind))
            return;
        isChoosing = false;
        Object.Active = true;
        Formation.statueInfoUIController?.SetVisible(true);
        // The chooser may have changed statue, minds or assists, so all is drawn anew and not just
        // the part that was chosen.
        Show();
        Start(Formation.ShowFormationDialog());
    }

    static void Build()
    {
        BuildSceneManager.Instance.Clear();
        BuildSceneManager.Instance.targetStatueInfo = Formation.GetSelectedStatueInfo();
        LoadingManager.Instance.StartLoad(ScneType.StatueBuildHome, LoadType.Blank);
    }

    static void OpenTree()
    {
        // An empty place gives 0, though Show keeps this button off while nobody stands there.
        Formation.selectTreeStatueUID = Formation.GetSelectedStatueInfo()?.statueuId ?? 0;
        LoadingManager.Instance.StartLoad(ScneType.GrowthTreeBoard, LoadType.Normal2);
    }

    static void LookUp()
    {
        Formation.detailStatueInfo = Formation.GetSelectedStatueInfo();
        LoadingManager.Instance.StartLoad(ScneType.FormationStatueDetailUI, LoadType.Blank);
    }

    /// <summary>What the server refuses stays as it was.</summary>
    IEnumerator Protect(bool isOn)
    {
        if (Formation.GetSelectedStatueInfo() is not { } statue)
            yield break;
        yield return Formation.DataBase.SaveStatueProtectedFlag(statue.statueuId, isOn, _ => statue.protectedFlg = isOn ? 1 : 0);
        // Painted from the stored flag and not from isOn, so the button falls back when the flag
        // was not changed.
        favoriteButton.ChangeFavoriteState(statue.protectedFlg > 0);
    }

    /// <summary>An empty place is one to fill.</summary>
    IEnumerator ChangeTeamMember(int step)
    {
        var roles = GameConst.TeamMemberRoleList;
        int at = Array.IndexOf(roles, Formation.selectedStatuePositionRole);
        // The length is added before the remainder because C# keeps the sign of a negative one.
        // With three roles, a step of -1 from index 0 gives (0 - 1 + 3) % 3 = 2, the last role.
        Formation.selectedStatuePositionRole = roles[(at + step + roles.Length) % roles.Length];
        string away = step > 0 ? "OutLeft" : "OutRight";
        turntableAnimator.SetTrigger(away);
        Formation.statueInfoUIController?.Turn(isThere: false);
        yield return UIUtil.WaitAnimation(turntableAnimator, away);
        // The role has moved already, but the new member is drawn only once the old one has
        // finished leaving, and comes in only when loaded.
        Show();
        yield return Wait.While(static () => IsLoading, "the next member");
        Formation.statueInfoUIController?.Turn(isThere: true);
        turntableAnimator.SetTrigger(step > 0 ? "InRight" : "InLeft");
    }

    // Showing

    void Show()
    {
        if (Formation.GetSelectedTeamInfo() is not { } team)
            return;
        var member = Formation.GetSelectedStatueSetting();
        // A setting without a statue counts as an empty place: null clears the stand and turns the
        // buttons below off.
        var statue = member is { IsExistsStatue: true } ? member.statueInfo : null;
        onShow.Show(statue, statuePoint);
        // The buttons for changing the statue and for stepping left or right are left out, so an
        // empty place can be filled or passed by.
        foreach (var button in (BaseImgButtonCallbackEvent[])
            [mindChangeButton, assistChangeButton, growThreeButton, statueBuildButton, viewModeButton, infoButton])
            button.Interactable(statue is not null);
        favoriteButton.interactable = statue is not null;
        // For an empty place the comparison with null is false, which shows the favourite mark as
        // off.
        favoriteButton.ChangeFavoriteState(statue?.protectedFlg > 0);
        currentEquipsNum.SetIntegerText(member?.GetCurrentEquipMindNum() ?? 0);
        maxEquipsNum.SetIntegerText(Formation.DataBase.mindSeqInfo.GetUnlockNum());
        Formation.statueInfoUIController?.UpdateUI(team, Formation.selectedStatuePositionRole);
        // Empty frames appear only around a statue that stands: for an empty place Hang takes all
        // down and returns.
        mindsAround.Hang(member, showsEmpty: true);
    }
}
