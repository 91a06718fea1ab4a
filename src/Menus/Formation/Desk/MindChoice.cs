using static Qov.FormationSceneManager;
using static Qov.SimpleFormationSelectState;

namespace Qov;

/// <summary>The same for the minds that the members carry: from the list into a slot, or from slot to slot,
/// also between two members.</summary>
public sealed class MindChoice(FormationSceneManager formation)
{
    SimpleFormationSelectState State
    {
        get => formation.SimpleFormationSelectStateMind;
        set => formation.SimpleFormationSelectStateMind = value;
    }

    public void Clear()
    {
        State = None;
        formation.SimpleSelectedMindInfo = null;
        formation.selectedStatuePositionRole = TeamStatueRole.None;
        formation.SimpleFormationMindSelectSeq = GameConst.InvalidMindSeq;
    }

    public void TapSlot(TeamStatueRole role, int seq)
    {
        if (formation.GetEditStatueSetting(role) is not { IsEmpty: false } member)
            return;
        if (State == Inventory)
            Put(member, seq, formation.SimpleSelectedMindInfo);
        else if (State == Equip && formation.GetSelectedEditStatueSetting() is { } picked)
            TapOther(picked, formation.SimpleFormationMindSelectSeq, member, seq);
        if (State != None)
        {
            Clear();
            return;
        }
        State = Equip;
        formation.selectedStatuePositionRole = role;
        formation.SimpleFormationMindSelectSeq = seq;
        formation.SimpleSelectedMindInfo = member.GetMindIn(seq);
    }

    void TapOther(EditStatueSetting picked, int pickedSeq, EditStatueSetting member, int seq)
    {
        bool isSame = picked == member && pickedSeq == seq;
        if (!isSame && picked.GetMindIn(pickedSeq) is null && member.GetMindIn(seq) is null)
            State = None; // nothing to exchange: the pick moves on
        else if (WhyNotExchange(picked, pickedSeq, member, seq) == DisableState.None)
            Exchange(picked.GetEditMindInfo(pickedSeq), member.GetEditMindInfo(seq));
    }

    /// <param name="mind">None for the thumbnail that empties a slot.</param>
    /// <param name="isPicked">False when the tap took the pick back.</param>
    public void TapMind(MindInfo? mind, bool isPicked)
    {
        if (State == Equip && formation.GetSelectedEditStatueSetting() is { } member)
            Put(member, formation.SimpleFormationMindSelectSeq, mind);
        if (State == Equip || !isPicked)
        {
            Clear();
            return;
        }
        State = Inventory;
        formation.SimpleSelectedMindInfo = mind;
    }

    void Put(EditStatueSetting member, int seq, MindInfo? mind)
    {
        if (mind is null)
            member.GetEditMindInfo(seq).Remove();
        else if (WhyNot(member, seq, mind) == DisableState.None)
        {
            formation.RemoveEditTeamMind(formation.GetSelectedEditTeamInfo()!.teamNum, mind.minduId);
            member.GetEditMindInfo(seq).SetMindInfo(mind);
        }
    }

    /// <summary>What keeps a mind from a slot. Where it is carried now counts as empty: it would leave that slot.</summary>
    public DisableState WhyNot(EditStatueSetting member, int seq, MindInfo mind)
    {
        if (formation.isPvPEditMode && IsCarriedElsewhere(mind))
            return DisableState.GenericDisable;
        var own = member.equipMindList.Find(slot => slot.minduId == mind.minduId && slot.seq != seq);
        own?.Remove();
        var reason = member.CheckMind(seq, mind);
        own?.SetMindInfo(mind);
        return reason;
    }

    /// <summary>By another team against players.</summary>
    public bool IsCarriedElsewhere(MindInfo mind)
    {
        var team = formation.GetSelectedEditTeamInfo();
        return formation.editPvpTeamList.Exists(other => other != team
            && other.Places.Any(place => place.member.equipMindList.Exists(slot => slot.minduId == mind.minduId)));
    }

    /// <summary>What a slot says while something is picked; none if a tap on it will do.</summary>
    public DisableState MessageAt(EditStatueSetting member, int seq)
    {
        if (State == Inventory && formation.SimpleSelectedMindInfo is { } mind)
            return WhyNot(member, seq, mind);
        return State == Equip && formation.GetSelectedEditStatueSetting() is { } picked
            ? WhyNotExchange(picked, formation.SimpleFormationMindSelectSeq, member, seq) : DisableState.None;
    }

    /// <summary>Both minds have to fit where the other one was. For that both are taken out for a moment.</summary>
    static DisableState WhyNotExchange(EditStatueSetting one, int seq1, EditStatueSetting two, int seq2)
    {
        var (slot1, slot2) = (one.GetEditMindInfo(seq1), two.GetEditMindInfo(seq2));
        var (mind1, mind2) = (slot1.mindInfo, slot2.mindInfo);
        slot1.Remove();
        slot2.Remove();
        var reason = Check(two, seq2, mind1);
        slot2.SetMindInfo(mind1); // what the first one takes counts for the second if both are one statue's
        if (reason == DisableState.None)
            reason = Check(one, seq1, mind2);
        slot1.SetMindInfo(mind1);
        slot2.SetMindInfo(mind2);
        return reason;

        static DisableState Check(EditStatueSetting member, int seq, MindInfo? mind) =>
            mind is null ? DisableState.None : member.CheckMind(seq, mind);
    }

    static void Exchange(EditMindInfo one, EditMindInfo two)
    {
        var first = one.mindInfo;
        one.SetMindInfo(two.mindInfo);
        two.SetMindInfo(first);
    }
}
