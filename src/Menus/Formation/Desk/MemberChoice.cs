using static Qov.FormationSceneManager;
using static Qov.SimpleFormationSelectState;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>
/// What taps do to the members of a team. What is tapped first is picked: a place, or a statue of the list;
/// the second tap puts the one into the other, or lets two members change places.
/// </summary>
/// <param name="formation">Holds the team and what is picked.</param>
/// <param name="tell">Shows the player a text by its label.</param>
public sealed class MemberChoice(FormationSceneManager formation, Action<string> tell)
{
    const string BecomesLeader = "Formation_Massage_04", LeaderStays = "Formation_Massage_05", MindsDropped = "Formation_Massage_03";

    SimpleFormationSelectState State
    {
        get => formation.SimpleFormationSelectStateStatue;
        set => formation.SimpleFormationSelectStateStatue = value;
    }

    public void Clear()
    {
        State = None;
        formation.SimpleSelectedStatueInfo = null;
        formation.selectedStatuePositionRole = TeamStatueRole.None;
    }

    public void TapPlace(TeamStatueRole role)
    {
        if (formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        if (State == None)
        {
            State = Equip;
            formation.selectedStatuePositionRole = role;
            formation.SimpleSelectedStatueInfo = team.GetStatueInfo(role);
            return;
        }
        if (State == Inventory)
            Put(team, role, formation.SimpleSelectedStatueInfo);
        else if (role != formation.selectedStatuePositionRole)
            team.Swap(formation.selectedStatuePositionRole, role);
        Clear();
    }

    /// <param name="statue">None for the thumbnail that empties a place.</param>
    /// <param name="isPicked">False when the tap took the pick back.</param>
    public void TapStatue(StatueInfo? statue, bool isPicked)
    {
        if (formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        if (State == Equip)
            Put(team, formation.selectedStatuePositionRole, statue);
        if (State == Equip || !isPicked)
        {
            Clear();
            return;
        }
        State = Inventory;
        formation.SimpleSelectedStatueInfo = statue;
    }

    void Put(EditTeamInfo team, TeamStatueRole role, StatueInfo? statue)
    {
        if (statue is null)
        {
            Remove(team, role);
            return;
        }
        if (role != TeamStatueRole.Leader && team.IsLeaderEmpty)
        {
            tell(BecomesLeader);
            role = TeamStatueRole.Leader;
        }
        if (WhyNot(team, role, statue) != MessageType.None)
            return;
        var found = formation.IsExistEditTeam(team.teamNum, statue.statueuId, out var from, out int otherTeam);
        if (found == EditTeamExistCondition.ExistMember)
        {
            team.Swap(from, role);
            return;
        }
        if (found is EditTeamExistCondition.ExistAssist or EditTeamExistCondition.ExistOtherTeamAssist)
            formation.RemoveEditTeamAssist(otherTeam, statue.statueuId);
        var place = team.GetStatueSetting(role)!;
        place.SetStatueInfo(statue);
        if (place.CheckEquipMind())
            tell(MindsDropped);
    }

    /// <summary>Somebody leads as long as there is a team; against players there may be none.</summary>
    void Remove(EditTeamInfo team, TeamStatueRole role)
    {
        if (role != TeamStatueRole.Leader)
            team.GetStatueSetting(role)?.Clear();
        else if (formation.isPvPEditMode && team.memberLeftStatue.IsEmpty && team.memberRightStatue.IsEmpty)
            team.leaderStatue.Clear();
        else
            tell(LeaderStays);
    }

    /// <summary>What keeps a statue from a place, as it is told across the picture there.</summary>
    public MessageType WhyNot(EditTeamInfo team, TeamStatueRole role, StatueInfo statue)
    {
        if (!statue.CanFightIn(team.stageType))
            return team.stageType == BattleType.Battle ? MessageType.BattleTypeMissMatch : MessageType.DtBattleTypeMissMatch;
        if (statue.assistAttr == AssistAttribute.OnlyAssist)
            return MessageType.AssistOnlyMember;
        switch (formation.IsExistEditTeam(team.teamNum, statue.statueuId, out var from, out int otherTeam))
        {
            case EditTeamExistCondition.ExistOtherTeamMember:
                return MessageType.PvPDuplicateMember;
            case EditTeamExistCondition.ExistOtherTeamAssist when formation.GetPvPTeamInfo(otherTeam) is { IsFormationBlocked: true }:
                return MessageType.ImpossibleMember;
            case EditTeamExistCondition.ExistMember:
                bool leavesNoLeader = from == TeamStatueRole.Leader && team.GetStatueSetting(role) is { IsEmpty: true };
                return leavesNoLeader ? MessageType.LeaderNotExistMember : MessageType.None;
        }
        return formation.IsExistEditTeamSameChara(team.teamNum, statue, role) ? MessageType.CharaTypeDuplicateMember : MessageType.None;
    }

    /// <summary>What a place says while something is picked; nothing if a tap on it will do.</summary>
    public MessageType MessageAt(EditTeamInfo team, TeamStatueRole role)
    {
        if (State == Inventory)
            return formation.SimpleSelectedStatueInfo is { } statue ? WhyNot(team, role, statue) : MessageType.None;
        if (State != Equip || role == formation.selectedStatuePositionRole
            || team.GetStatueSetting(formation.selectedStatuePositionRole) is not { } picked)
            return MessageType.None;
        bool emptiesLeader = role == TeamStatueRole.Leader && picked.IsEmpty
            || formation.selectedStatuePositionRole == TeamStatueRole.Leader && team.GetStatueSetting(role) is { IsEmpty: true };
        return emptiesLeader ? MessageType.LeaderNotExistMember : MessageType.None;
    }
}
