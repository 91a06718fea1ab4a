/*
 * Turns the state of the edited team into flags on the thumbnails of statues and minds. Each Mark
 * reads the team and the picked place from the formation manager and asks MemberChoice,
 * AssistChoice or MindChoice what stands in the way. Reasons come first, because isDisable decides
 * whether the flags about who already carries the unit are set at all. A path that returns early
 * leaves the remaining flags as the caller passed them.
 */
using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>What the lists say about statues and minds: where in the team they are already, and what keeps them from the picked place.
/// </summary>
public sealed class UnitMarks(FormationSceneManager formation)
{
    /// <summary>
    /// The callback does nothing, since only WhyNot is asked of it here.
    /// </summary>
    readonly MemberChoice members = new(formation, static _ => { });
    readonly AssistChoice assists = new(formation);
    readonly MindChoice minds = new(formation);

    /// <param name="marks">Of its thumbnail.</param>
    /// <param name="statue">None for the thumbnail that empties a place.</param>
    public void Mark(ThumbnailAppendStatueSelect marks, StatueInfo? statue)
    {
        if (formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        bool choosesAssists = formation.SimpleFormationExecMode == SimpleFormationMode.AssistSelect;
        if (statue is null)
        {
            // Only the leader's place can't be emptied, and only outside PvP teams. Assist slots
            // always can.
            marks.isDisable = !choosesAssists && !formation.isPvPEditMode && formation.selectedStatuePositionRole == TeamStatueRole.Leader;
            return;
        }
        var whyNot = choosesAssists ? assists.WhyNot(statue) : WhyNotMember(team, statue);
        // Every reason disables, also one that has no flag of its own below.
        marks.isDisable = whyNot != MessageType.None;
        marks.isCharaTypeDuplicateText = whyNot == MessageType.CharaTypeDuplicateMember;
        marks.isAssistOnlyText = whyNot == MessageType.AssistOnlyMember;
        marks.isBattleTypeMissMatch = whyNot == MessageType.BattleTypeMissMatch;
        marks.isDtBattleTypeMissMatch = whyNot == MessageType.DtBattleTypeMissMatch;
        marks.isPvpTeamEqipped = whyNot is MessageType.PvPDuplicateMember or MessageType.ImpossibleMember or MessageType.PvpTeamEqipped;

        var found = IsExistEditTeam(team, statue.statueuId, out var place);
        bool isMember = found == EditTeamExistCondition.ExistMember;
        bool isPicked = place == formation.selectedStatuePositionRole;
        marks.isTeamIcon = isMember;
        // Only ever taken away here: the caller decides what is new, and a member of the team no
        // longer counts as such.
        marks.isNew &= !isMember;
        marks.isMyself = choosesAssists
            ? formation.SimpleFormationSelectStateAssist == SimpleFormationSelectState.Equip && formation.SimpleSelectedStatueInfo == statue
            : isMember && isPicked;
        marks.isMyTeamMemberText = isMember;
        // A disabled statue tells its reason alone, without the assist texts.
        if (found != EditTeamExistCondition.ExistAssist || marks.isDisable)
            return;
        marks.isAssistMemberText = !choosesAssists || formation.selectedStatuePositionRole == TeamStatueRole.None;
        marks.isAssistMyselfEquipment = isPicked;
        marks.isAssistOtherEquipment = !isPicked;
    }

    /// <summary>For the picked place; without one, what keeps the statue from all of them.</summary>
    MessageType WhyNotMember(EditTeamInfo team, StatueInfo statue)
    {
        // With a place picked, only that place counts.
        if (formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Equip)
            return members.WhyNot(team, formation.selectedStatuePositionRole, statue);
        // One open place is enough to leave the statue enabled. If all refuse, the reason for the
        // first role in the list is told, even where the others differ.
        var reasons = GameConst.TeamMemberRoleList.Select(role => members.WhyNot(team, role, statue)).ToList();
        return reasons.Contains(MessageType.None) ? MessageType.None : reasons[0];
    }

    public void Mark(ThumbnailAppendMindSelect marks, MindInfo? mind)
    {
        if (mind is null || formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        // If nobody carries the mind, FirstOrDefault gives a default entry. The next line counts
        // on its role being None.
        var place = team.Places.FirstOrDefault(place => place.member.equipMindList.Exists(slot => slot.minduId == mind.minduId)).role;
        marks.isTeamIcon = place != TeamStatueRole.None;
        marks.isImpossibleMindEquip = !GameConst.IsEnableEquipMindWithMindType(mind);
        marks.isImpossibleEquipment = mind.mindType == MindType.PvP && !formation.isPvPEditMode;
        marks.isPvpMindDuplicateEquip = formation.isPvPEditMode && minds.IsCarriedElsewhere(mind);
        marks.isDisable = marks.isImpossibleMindEquip || marks.isImpossibleEquipment || marks.isPvpMindDuplicateEquip;
        var member = formation.GetSelectedEditStatueSetting();
        // MarkForMember assigns isDisable anew, so it may run only while nothing has blocked the
        // mind yet; otherwise it could clear that block.
        if (!marks.isDisable && member is not null)
            MarkForMember(marks, member, mind);
        // Asked again because MarkForMember may just have disabled it.
        if (marks.isDisable || !marks.isTeamIcon)
            return;
        // With no member picked, a carried mind is simply marked as equipped. With one picked, a
        // mind at another place is marked as the other's.
        marks.isEquippedText = member is null || place == formation.selectedStatuePositionRole;
        marks.isOtherEquipment = !marks.isEquippedText;
    }

    /// <summary>Some minds go with certain statues only: that is told before a slot is picked.</summary>
    void MarkForMember(ThumbnailAppendMindSelect marks, EditStatueSetting member, MindInfo mind)
    {
        // Slot type and capacity are judged for a certain slot, so without one only the match of
        // statue and mind is checked. An empty place blocks nothing.
        if (formation.SimpleFormationSelectStateMind != SimpleFormationSelectState.Equip)
        {
            marks.isDisable = marks.isEquipmentMismatch = member.statueInfo is { } statue && !GameConst.IsEnableEquipMind(statue, mind);
            return;
        }
        int seq = formation.SimpleFormationMindSelectSeq;
        var whyNot = minds.WhyNot(member, seq, mind);
        marks.isSelectedText = member.MindIn(seq) == mind.minduId;
        marks.isDisable = whyNot != DisableState.None;
        marks.isMismatchSlotType = whyNot == DisableState.MismatchSlotType;
        marks.isEquipmentMismatch = whyNot == DisableState.MismatchEquipLimit;
        marks.isUpperLimitSomeEquip = whyNot == DisableState.UpperLimitSomeEquip;
        marks.isCapacityOver = whyNot == DisableState.MindCapacityOver;
    }
}
