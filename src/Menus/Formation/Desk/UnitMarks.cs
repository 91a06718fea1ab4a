using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>What the lists say about statues and minds: where in the team they are already, and what keeps them from the picked place.
/// </summary>
public sealed class UnitMarks(FormationSceneManager formation)
{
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
            marks.isDisable = !choosesAssists && !formation.isPvPEditMode && formation.selectedStatuePositionRole == TeamStatueRole.Leader;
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
        marks.isBattleTypeMissMatch = whyNot == MessageType.BattleTypeMissMatch;
        marks.isDtBattleTypeMissMatch = whyNot == MessageType.DtBattleTypeMissMatch;
        marks.isPvpTeamEqipped = whyNot is MessageType.PvPDuplicateMember or MessageType.ImpossibleMember or MessageType.PvpTeamEqipped;
    }

    /// <summary>For the picked place; without one, what keeps the statue from all of them.</summary>
    MessageType WhyNotMember(EditTeamInfo team, StatueInfo statue)
    {
        if (formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Equip)
            return members.WhyNot(team, formation.selectedStatuePositionRole, statue);
        var reasons = GameConst.TeamMemberRoleList.Select(role => members.WhyNot(team, role, statue)).ToList();
        return reasons.Contains(MessageType.None) ? MessageType.None : reasons[0];
    }

    public void Mark(ThumbnailAppendMindSelect marks, MindInfo? mind)
    {
        if (mind is null || formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        marks.isEquippedText = team.Places.Any(place => place.member.equipMindList.Exists(slot => slot.minduId == mind.minduId));
        marks.isTeamIcon = marks.isEquippedText;
        marks.isImpossibleMindEquip = !GameConst.IsEnableEquipMindWithMindType(mind);
        marks.isImpossibleEquipment = mind.mindType == MindType.PvP && !formation.isPvPEditMode;
        marks.isDisable = marks.isImpossibleMindEquip || marks.isImpossibleEquipment;
        if (marks.isDisable || formation.SimpleFormationSelectStateMind != SimpleFormationSelectState.Equip
            || formation.GetSelectedEditStatueSetting() is not { } member)
            return;
        var whyNot = minds.WhyNot(member, formation.SimpleFormationMindSelectSeq, mind);
        marks.isDisable = whyNot != DisableState.None;
        marks.isEquippedText &= !marks.isDisable;
        marks.isMismatchSlotType = whyNot == DisableState.MismatchSlotType;
        marks.isEquipmentMismatch = whyNot == DisableState.MismatchEquipLimit;
        marks.isUpperLimitSomeEquip = whyNot == DisableState.UpperLimitSomeEquip;
        marks.isCapacityOver = whyNot == DisableState.MindCapacityOver;
        marks.isPvpMindDuplicateEquip = whyNot == DisableState.GenericDisable;
    }
}
