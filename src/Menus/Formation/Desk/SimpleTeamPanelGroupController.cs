/*
 * Shows one place of a team and passes the taps on it to the screen. Initialize comes first: it
 * fixes the Role and ties the buttons to the callbacks in MemberTaps. After that UpdateUI redraws
 * the place from the member, his values and the mode kept by FormationSceneManager, with SlotPart
 * drawing the slots and SkillRow the skills. The member himself isn't kept here, so a change to
 * him shows only at the next UpdateUI.
 */
using System.Collections;
using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>A member of the team: the place where the statue stands, what it is worth, and what it carries.</summary>
public partial class SimpleTeamPanelGroupController : Component
{
    [Authored] BaseImgButtonCallbackEvent placeButton;
    [Authored] SceneObject pickedLight, emptyMark, plateObject, messageObject;
    [Authored] BaseTextBox messageText;
    [Authored] TeamPlate plate;
    [Authored] MemberNumbers numbers;
    [Authored] BaseTextBox? leaderAbilityText;

    [Authored] SkillRow skillRow;

    /// <summary>One of them is shown while minds or assists are chosen.</summary>
    [Authored] SceneObject equipMindGroup, equipAssistGroup;

    [Authored] List<SlotPart> equipMindList, equipAssistList;
    [Authored] BaseTextBox equipMindCapacityCurrentText, equipMindCapacityMaxText;

    /// <summary>What the assists bring together; more about it behind the button.</summary>
    [Authored] BaseTextBox assistAbilityText, assistSkillNameText;
    [Authored] BaseImgButtonCallbackEvent assistAbilityButton;

    /// <summary>Opens three buttons, which put the member into another place.</summary>
    [Authored] BaseImgButtonCallbackEvent roleButton;
    [Authored] SceneObject rolePanel;

    /// <summary>Dims the crown of those who don't lead.</summary>
    [Authored] SceneObject followsSign;
    /// <summary>
    /// In the order of GameConst.TeamMemberRoleList: the two are zipped by position, so a button
    /// out of order would move the member to the wrong place.
    /// </summary>
    [Authored] List<BaseImgButtonCallbackEvent> roleButtonList;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    public TeamStatueRole Role { get; set; }

    public void Initialize(TeamStatueRole role, MemberTaps taps)
    {
        Role = role;
        this.On(placeButton, taps.OnPlace);
        this.On(skillRow.button, taps.OnSkills);
        this.On(assistAbilityButton, () => taps.OnAbilities?.Invoke());
        // Slots are numbered from 1 but Index counts from 0, so the first button reports 1.
        foreach (var (i, slot) in equipMindList.Index())
            this.On(slot.button, () => taps.OnMind?.Invoke(i + 1));
        foreach (var (i, slot) in equipAssistList.Index())
            this.On(slot.button, () => taps.OnAssist?.Invoke(i + 1));
        this.On(roleButton, () =>
        {
            // Read before OnRoles, which is free to close the panels, this one included. Read
            // afterwards, a tap on an open panel would find it closed and open it again.
            bool opens = !rolePanel.Active;
            taps.OnRoles();
            rolePanel.Active = opens;
        });
        foreach (var (button, to) in roleButtonList.Zip(GameConst.TeamMemberRoleList))
            this.On(button, () => Move(to));

        // Has no yield of its own, so the panel closes at once and not when the returned
        // enumerator is first stepped.
        IEnumerator Move(TeamStatueRole to)
        {
            rolePanel.Active = false;
            return taps.Move(to);
        }
    }

    public void CloseRoles() => rolePanel.Active = false;

    /// <param name="member">As he is now.</param>
    /// <param name="values">What he is worth.</param>
    /// <param name="changes">What is, or would be, more or less of it.</param>
    /// <param name="whyNot">What keeps the picked statue from this place.</param>
    public void UpdateUI(EditStatueSetting member, MemberValues values, MemberValues changes, MessageType whyNot)
    {
        var mode = Formation.SimpleFormationExecMode;
        bool isPicked = Role == Formation.selectedStatuePositionRole;
        pickedLight.Active = isPicked;
        emptyMark.Active = member.IsEmpty;
        plateObject.Active = !member.IsEmpty;
        messageObject.Active = whyNot != MessageType.None;
        messageText.SetTextLabel(LabelOf(whyNot));
        roleButton.Object.Active = !member.IsEmpty && mode == SimpleFormationMode.StatueSelect;
        followsSign.Active = Role != TeamStatueRole.Leader;
        CloseRoles();
        foreach (var (button, role) in roleButtonList.Zip(GameConst.TeamMemberRoleList))
            button.Interactable(role != Role);
        // For an empty place the plate, numbers and skills keep what they showed last. Whatever
        // must be right without a statue has to be set above.
        if (member.statueInfo is not { } statue)
            return;

        plate.Show(statue);
        numbers.Show(values, changes, showsTurns: Formation.isDtEditMode);
        leaderAbilityText?.SetTextLabel(statue.LeaderAbilityIn(Formation.EditedBattle)?.AbilityName ?? "");
        skillRow.rootObject.Active = mode == SimpleFormationMode.StatueSelect;
        // OfType drops the null of each slot that holds no mind.
        skillRow.Show(statue, member.equipMindList.Select(static slot => slot.mindInfo).OfType<MindInfo>(), Formation.EditedBattle);
        equipMindGroup.Active = mode == SimpleFormationMode.MindSelect;
        equipAssistGroup.Active = mode == SimpleFormationMode.AssistSelect;
        // Only the group on view is refreshed. Slot numbers are the same for all members, so
        // isPicked keeps the highlight to the picked one's panel.
        if (mode == SimpleFormationMode.MindSelect)
            ShowMinds(member, isPicked);
        if (mode == SimpleFormationMode.AssistSelect)
            ShowAssists(member, isPicked);
    }

    void ShowAssists(EditStatueSetting member, bool isPicked)
    {
        SlotPart.ShowAssists(equipAssistList, member, isPicked);
        SlotPart.ShowHelp(assistSkillNameText, member, Role);
        // Made a list because it is counted first and then walked for the text, one line for each
        // ability.
        var awake = AssistStatueAddParamCalculator.ActiveAbilities(member.ToStatueSetting().assistStatueList).ToList();
        assistAbilityText.SetText(awake.Count == 0 ? TextManager.Instance.GetString("Formation_NoAbility") : string.Join('\n',
            awake.Select(static ability => AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel))));
    }

    /// <summary>
    /// The room may include a mind that is only picked from the inventory: 7 carried and 3 picked
    /// show 10, in the warning colour if the capacity is 9.
    /// </summary>
    void ShowMinds(EditStatueSetting member, bool isPicked)
    {
        SlotPart.ShowRoom(equipMindCapacityCurrentText, equipMindCapacityMaxText, member);
        SlotPart.ShowMinds(equipMindList, member, isPicked);
    }
}
