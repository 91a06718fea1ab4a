using System.Collections;
using static Qov.FormationSceneManager.DialogBitFlag;

namespace Qov;

// What a change has brought with it, until the player is at a screen that tells him.
public partial class FormationSceneManager
{
    /// <summary>What the player has to hear when he comes back to his team.</summary>
    [Flags]
    public enum DialogBitFlag
    {
        AutRemoveEquipMindForCapacityOver = 1,
        AutRemoveEquipMindForCondition = 2,
        Pvp_LeaderCanNotDisengage = 4,
        Pvp_LeaderHasPrioritySetup = 8,
        Pvp_IntervalFormationNg = 16,
        AutRemoveEquipAssist = 32,
    }

    /// <summary>In the order in which they are told.</summary>
    static readonly (DialogBitFlag flag, string label)[] notices =
    [
        (AutRemoveEquipMindForCapacityOver, "Formation_Massage_03"), (AutRemoveEquipMindForCondition, "Formation_Massage_02"),
        (AutRemoveEquipAssist, "Formation_Massage_14"), (Pvp_LeaderCanNotDisengage, "Formation_Massage_05"),
        (Pvp_LeaderHasPrioritySetup, "Formation_Massage_04"), (Pvp_IntervalFormationNg, "Formation_Massage_10"),
    ];

    public DialogBitFlag dialogBitFlags { get; set; }

    /// <summary>
    /// Notes what a place has lost because somebody else stands there now, and whom the others have lost: who stands in a team doesn't
    /// assist it.
    /// </summary>
    public void SetupRemoveEquipDialogFlag(TeamInfo? team, TeamInfo? changed, TeamStatueRole role)
    {
        dialogBitFlags &= ~(AutRemoveEquipMindForCapacityOver | AutRemoveEquipMindForCondition);
        if (team is null || changed?.GetStatueSetting(role) is not { statueInfo.IsValid: true } after)
            return;
        if (team.Places.Any(place => HasLostAssists(place.member, changed.GetStatueSetting(place.role))))
            dialogBitFlags |= AutRemoveEquipAssist;
        if (team.GetStatueSetting(role) is not { } before)
            return;
        var kept = after.equipMindList.Select(static mind => mind.minduId).ToHashSet();
        var lost = before.equipMindList.FindAll(mind => mind.IsValid && !kept.Contains(mind.minduId));
        if (lost.Exists(mind => !GameConst.IsEnableEquipMind(after.statueInfo, mind)))
            dialogBitFlags |= AutRemoveEquipMindForCondition;
        else if (lost.Count > 0)
            dialogBitFlags |= AutRemoveEquipMindForCapacityOver;

        static bool HasLostAssists(StatueSetting before, StatueSetting? after) => before.assistStatueList.Exists(assist =>
            assist.IsValid && after?.assistStatueList.Exists(other => other.statueuId == assist.statueuId) != true);
    }

    /// <summary>Tells all that has been noted, and ends when the player has read it.</summary>
    public IEnumerator ShowFormationDialog()
    {
        foreach (var (flag, label) in notices)
            if (dialogBitFlags.HasFlag(flag))
                CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
        dialogBitFlags = 0;
        yield return Wait.ForPlayer(() => !CommonUIManager.Instance.HasTextBox);
    }
}
