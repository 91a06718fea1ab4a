using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

// The lists beside the team: whom and what the player can choose, and why not.
public partial class SimpleFormationUIController
{
    [Authored] StatueSelectUI statueSelect;
    [Authored] MindSelectUI mindSelect;
    [Authored] SceneObject statueListObject, mindListObject;

    void SetupLists()
    {
        var (statues, gifts) = (Owned.statueSortSetting, Owned.defaultMindSortSetting);
        statueSelect.Initialize(Owned.statueList, SortUIController.SortSceneType.StatueDefault, statues.sortOrderType, statues.sortType,
            statues.filterSet,
            ImagePoolType.StatueThumnail, Mark);
        statueSelect.onClickThumnail = (_, index, isPicked, _) => Tap(statueSelect.GetCommonInfo(index), isPicked);
        statueSelect.onChangedAnySort = () => statues.Remember(statueSelect);
        mindSelect.Initialize(Owned.mindList, SortUIController.SortSceneType.MindSelect, gifts.sortOrderType, gifts.sortType,
            gifts.filterSet,
            ImagePoolType.MindThumnail, Mark);
        mindSelect.onClickThumnail = (_, index, isPicked, _) => Tap(mindSelect.GetCommonInfo(index), isPicked);
        mindSelect.onChangedAnySort = () => gifts.Remember(mindSelect);
    }

    void Tap(StatueInfo? statue, bool isPicked)
    {
        if (Formation.SimpleFormationExecMode == SimpleFormationMode.AssistSelect)
            assists.TapStatue(statue, isPicked);
        else
            members.TapStatue(statue, isPicked);
        Refresh();
    }

    void Tap(MindInfo? mind, bool isPicked)
    {
        minds.TapMind(mind, isPicked);
        Refresh();
    }

    void RefreshLists()
    {
        bool choosesMinds = Formation.SimpleFormationExecMode == SimpleFormationMode.MindSelect;
        mindListObject.Active = choosesMinds;
        statueListObject.Active = !choosesMinds;
        if (choosesMinds)
        {
            if (Formation.SimpleFormationSelectStateMind != SimpleFormationSelectState.Inventory)
                mindSelect.ResetSelectThumbnail();
            mindSelect.UpdateThumbnailAppendMap();
            mindSelect.RePaint(false);
            return;
        }
        if (Formation.SimpleFormationSelectStateStatue != SimpleFormationSelectState.Inventory
            && Formation.SimpleFormationSelectStateAssist != SimpleFormationSelectState.Inventory)
            statueSelect.ResetSelectThumbnail();
        statueSelect.UpdateThumbnailAppendMap();
        statueSelect.RePaint(false);
    }

    // Marks

    void Mark(ThumbnailAppendStatueSelect marks)
    {
        if (Formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        bool choosesAssists = Formation.SimpleFormationExecMode == SimpleFormationMode.AssistSelect;
        if (statueSelect.GetCommonInfo(marks.commonIndex) is not { } statue)
        {
            marks.isDisable = !choosesAssists && !Formation.isPvPEditMode && Formation.selectedStatuePositionRole == TeamStatueRole.Leader;
            return;
        }
        var found = IsExistEditTeam(team, statue.statueuId, out _);
        marks.isTeamIcon = found != EditTeamExistCondition.None;
        marks.isAssistMemberText = found == EditTeamExistCondition.ExistAssist;
        var whyNot = choosesAssists ? assists.WhyNot(statue) : WhyNotMember(team, statue);
        marks.isDisable = whyNot != MessageType.None;
        marks.isMyTeamMemberText = whyNot == MessageType.TeamMemberStatue;
        marks.isCharaTypeDuplicateText = whyNot == MessageType.CharaTypeDuplicateMember;
        marks.isAssistOnlyText = whyNot == MessageType.AssistOnlyMember;
        marks.isDtBattleTypeMissMatch = whyNot == MessageType.DtBattleTypeMissMatch;
        marks.isPvpTeamEqipped = whyNot is MessageType.PvPDuplicateMember or MessageType.ImpossibleMember or MessageType.PvpTeamEqipped;
    }

    /// <summary>For the picked place; without one, what keeps the statue from all of them.</summary>
    MessageType WhyNotMember(EditTeamInfo team, StatueInfo statue)
    {
        if (Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Equip)
            return members.WhyNot(team, Formation.selectedStatuePositionRole, statue);
        var reasons = GameConst.TeamMemberRoleList.Select(role => members.WhyNot(team, role, statue)).ToList();
        return reasons.Contains(MessageType.None) ? MessageType.None : reasons[0];
    }

    void Mark(ThumbnailAppendMindSelect marks)
    {
        if (mindSelect.GetCommonInfo(marks.commonIndex) is not { } mind || Formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        marks.isEquippedText = team.Places.Any(place => place.member.equipMindList.Exists(slot => slot.minduId == mind.minduId));
        marks.isTeamIcon = marks.isEquippedText;
        marks.isImpossibleMindEquip = !GameConst.IsEnableEquipMindWithMindType(mind);
        marks.isImpossibleEquipment = mind.mindType == MindType.PvP && !Formation.isPvPEditMode;
        marks.isDisable = marks.isImpossibleMindEquip || marks.isImpossibleEquipment;
        if (marks.isDisable || Formation.SimpleFormationSelectStateMind != SimpleFormationSelectState.Equip
            || Formation.GetSelectedEditStatueSetting() is not { } member)
            return;
        var whyNot = minds.WhyNot(member, Formation.SimpleFormationMindSelectSeq, mind);
        marks.isDisable = whyNot != DisableState.None;
        marks.isEquippedText &= !marks.isDisable;
        marks.isMismatchSlotType = whyNot == DisableState.MismatchSlotType;
        marks.isEquipmentMismatch = whyNot == DisableState.MismatchEquipLimit;
        marks.isUpperLimitSomeEquip = whyNot == DisableState.UpperLimitSomeEquip;
        marks.isCapacityOver = whyNot == DisableState.MindCapacityOver;
        marks.isPvpMindDuplicateEquip = whyNot == DisableState.GenericDisable;
    }
}
