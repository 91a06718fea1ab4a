/*
 * Turns taps on assist slots and on listed statues into changes of the edited team. The first tap
 * picks a slot (Equip) or a statue (Inventory); the second one puts, exchanges or empties, and
 * Clear then drops the pick, even if WhyNot refused the statue. The pick lives in formation, so
 * this class keeps no state of its own.
 */
using static Qov.FormationSceneManager;
using static Qov.SimpleFormationSelectState;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>The same for those who assist the members. An assist may go from one member to another,
/// but not from another team against players.</summary>
public sealed class AssistChoice(FormationSceneManager formation)
{
    SimpleFormationSelectState State
    {
        get => formation.SimpleFormationSelectStateAssist;
        set => formation.SimpleFormationSelectStateAssist = value;
    }

    /// <summary>
    /// The role and the picked statue are fields that MemberChoice works with too, so they are
    /// reset for both.
    /// </summary>
    public void Clear()
    {
        State = None;
        formation.SimpleSelectedStatueInfo = null;
        formation.selectedStatuePositionRole = TeamStatueRole.None;
        formation.SimpleFormationAssistSelectSeq = GameConst.InvalidAssistSeq;
    }

    public void TapSlot(TeamStatueRole role, int seq)
    {
        if (formation.GetEditStatueSetting(role) is not { IsEmpty: false } member)
            return;
        var slot = member.GetEditAssistInfo(seq);
        if (State == Inventory)
            Put(slot, formation.SimpleSelectedStatueInfo);
        else if (State == Equip && Picked is { } picked && picked != slot)
        {
            // Two empty slots of one member, say seq 1 and then 2: with State at None the code
            // below picks slot 2 instead of clearing.
            if (role == formation.selectedStatuePositionRole && !picked.IsValid && !slot.IsValid)
                State = None; // nothing to exchange: the pick moves on
            else
                Exchange(picked, slot);
        }
        // Also reached when the picked slot is tapped again, which changes no slot and only drops
        // the pick.
        if (State != None)
        {
            Clear();
            return;
        }
        State = Equip;
        formation.selectedStatuePositionRole = role;
        formation.SimpleFormationAssistSelectSeq = seq;
        formation.SimpleSelectedStatueInfo = slot.statueInfo;
    }

    /// <param name="statue">None for the thumbnail that empties a slot.</param>
    /// <param name="isPicked">False when the tap took the pick back.</param>
    public void TapStatue(StatueInfo? statue, bool isPicked)
    {
        if (State == Equip && Picked is { } slot)
            Put(slot, statue);
        if (State == Equip || !isPicked)
        {
            Clear();
            return;
        }
        State = Inventory;
        formation.SimpleSelectedStatueInfo = statue;
    }

    /// <summary>
    /// Looked up anew at each use from the selection in formation; null if that gives no member.
    /// </summary>
    EditAssistInfo? Picked => formation.GetSelectedEditStatueSetting()?.GetEditAssistInfo(formation.SimpleFormationAssistSelectSeq);

    /// <summary>
    /// No WhyNot is asked here, as the two statues only trade slots they already hold.
    /// </summary>
    static void Exchange(EditAssistInfo one, EditAssistInfo two)
    {
        var first = one.statueInfo;
        one.SetStatueInfo(two.statueInfo);
        two.SetStatueInfo(first);
    }

    void Put(EditAssistInfo slot, StatueInfo? statue)
    {
        if (statue is not null && WhyNot(statue) != MessageType.None)
            return;
        // The removal goes by the statue's id and not by slot, so it has to come before the new
        // slot is filled.
        if (statue is not null && formation.GetSelectedEditTeamInfo() is { } team)
            formation.RemoveEditTeamAssist(team.teamNum, statue.statueuId);
        slot.SetStatueInfo(statue);
    }

    /// <summary>What keeps a statue from assisting in this team.</summary>
    public MessageType WhyNot(StatueInfo statue)
    {
        if (formation.GetSelectedEditTeamInfo() is not { } team)
            return MessageType.None;
        // ExistAssist falls under None: a statue that already assists in this team is allowed, and
        // Put moves it.
        return formation.IsExistEditTeam(team.teamNum, statue.statueuId, out _, out _) switch
        {
            EditTeamExistCondition.ExistMember => MessageType.TeamMemberStatue,
            EditTeamExistCondition.ExistOtherTeamMember or EditTeamExistCondition.ExistOtherTeamAssist => MessageType.PvpTeamEqipped,
            _ => MessageType.None,
        };
    }
}
