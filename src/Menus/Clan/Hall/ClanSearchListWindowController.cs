/*
 * Fills one row of found clans from its ClanInfo and passes a press of the row's button on to the
 * callback that came with it.
 */
namespace Qov;

/// <summary>A clan on the list of a search.</summary>
public partial class ClanSearchListWindowController : Component
{
    [Authored] SceneObject emblem;
    [Authored] BaseTextBox clanName, clanLevelText, clanCapacityNum, clanCapacityMax, clanComment;
    [Authored] BaseTextBox approvalPolicy, clanPolicy, activityTime, clanLeaderName;
    [Authored] BaseImgButtonCallbackEvent applyButton;

    public void UpdateUI(ClanInfo clan, Action<ClanInfo> apply)
    {
        ClanCommonUtility.LoadClanEmblem(clan.emblem, emblem);
        clanName.SetText(clan.clanName);
        clanLevelText.SetIntegerText(clan.clanLevel);
        clanCapacityNum.SetIntegerText(clan.clanMemberNum);
        clanCapacityMax.SetIntegerText(clan.clanMemberMax);
        clanComment.SetText(clan.comment);
        // These three settings go through ClanCommonUtility, which turns them into labels, hence
        // SetTextLabel instead of SetText.
        approvalPolicy.SetTextLabel(ClanCommonUtility.GetApproval(clan.approval));
        clanPolicy.SetTextLabel(ClanCommonUtility.GetPolicyTextID(clan.policy));
        activityTime.SetTextLabel(ClanCommonUtility.GetAcitivTimeTextID(clan.activityTime));
        clanLeaderName.SetText(clan.clanLeaderName);
        // The handler holds on to this row's clan, so apply gets the very record that is shown.
        applyButton.SetOnClickEvent(() => apply(clan));
    }
}
