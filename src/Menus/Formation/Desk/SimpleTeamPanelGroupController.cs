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

    /// <summary>One of them is shown while minds or assists are chosen.</summary>
    [Authored] SceneObject equipMindGroup, equipAssistGroup;

    [Authored] List<SlotPart> equipMindList, equipAssistList;
    [Authored] BaseTextBox equipMindCapacityCurrentText, equipMindCapacityMaxText;

    /// <summary>What the assists bring together.</summary>
    [Authored] BaseTextBox assistAbilityText;

    /// <summary>Opens three buttons, which put the member into another place.</summary>
    [Authored] BaseImgButtonCallbackEvent roleButton;
    [Authored] SceneObject rolePanel;
    [Authored] List<BaseImgButtonCallbackEvent> roleButtonList;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    public TeamStatueRole Role { get; set; }

    /// <summary>What a tap does. Slots count from 1.</summary>
    public void Initialize(TeamStatueRole role, Action onPlace, Action<int> onMind, Action<int> onAssist)
    {
        Role = role;
        this.On(placeButton, onPlace);
        Listen(equipMindList, onMind);
        Listen(equipAssistList, onAssist);

        void Listen(List<SlotPart> slots, Action<int> press)
        {
            foreach (var (i, slot) in slots.Index())
                this.On(slot.button, () => press(i + 1));
        }
    }

    /// <param name="move">Puts the member into another place, or tells why not.</param>
    public void InitializeRoles(Func<TeamStatueRole, IEnumerator> move)
    {
        this.On(roleButton, () => rolePanel.Active = !rolePanel.Active);
        foreach (var (button, role) in roleButtonList.Zip(GameConst.TeamMemberRoleList))
            this.On(button, () => Move(role));

        IEnumerator Move(TeamStatueRole role)
        {
            rolePanel.Active = false;
            return move(role);
        }
    }

    /// <param name="member">As he is now.</param>
    /// <param name="values">What he is worth now.</param>
    /// <param name="changes">What that is more or less than before, or would be.</param>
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
        rolePanel.Active = false;
        foreach (var (button, role) in roleButtonList.Zip(GameConst.TeamMemberRoleList))
            button.Interactable(role != Role);
        if (member.statueInfo is not { } statue)
            return;

        plate.Show(statue);
        numbers.Show(values, changes, showsTurns: Formation.isDtEditMode && mode == SimpleFormationMode.StatueSelect);
        leaderAbilityText?.SetTextLabel(statue.LeaderAbilityIn(Formation.EditedBattle)?.AbilityName ?? "");
        equipMindGroup.Active = mode == SimpleFormationMode.MindSelect;
        equipAssistGroup.Active = mode == SimpleFormationMode.AssistSelect;
        if (mode == SimpleFormationMode.MindSelect)
            ShowMinds(member, statue, isPicked);
        if (mode == SimpleFormationMode.AssistSelect)
            ShowAssists(member, isPicked);
    }

    void ShowAssists(EditStatueSetting member, bool isPicked)
    {
        SlotPart.ShowAssists(equipAssistList, member, isPicked);
        var abilities = AssistStatueAddParamCalculator.ActiveAbilities(member.ToStatueSetting().assistStatueList);
        assistAbilityText.SetText(string.Join('\n',
            abilities.Select(static ability => AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel))));
    }

    void ShowMinds(EditStatueSetting member, StatueInfo statue, bool isPicked)
    {
        equipMindCapacityCurrentText.SetIntegerText(member.GetEquipMindCapacity());
        equipMindCapacityMaxText.SetIntegerText(statue.mindCapacity);
        SlotPart.ShowMinds(equipMindList, member, isPicked);
    }
}
