/*
 * Copies a clan's data into the texts and the emblem of a panel; ClanEntranceUIController calls
 * Fill for the clan it proposes and for the one that the player waits for.
 */
namespace Qov;

/// <summary>A clan as everybody may see it.</summary>
public partial class ClanInfomationUI : Component
{
    [Authored] SceneObject emblem;
    [Authored] BaseTextBox nameText, levelText, memberText, memberMaxText, leaderText, policyText, timeText, approvalText, commentText;

    public void Fill(ClanInfo clan)
    {
        ClanCommonUtility.LoadClanEmblem(clan.emblem, emblem);
        nameText.SetText(clan.clanName);
        levelText.SetIntegerText(clan.clanLevel);
        memberText.SetIntegerText(clan.clanMemberNum);
        memberMaxText.SetIntegerText(clan.clanMemberMax);
        leaderText.SetText(clan.clanLeaderName);
        // These numbers get their labels from the same helpers as the form's pickers, so both use
        // the same words.
        policyText.SetTextLabel(ClanCommonUtility.GetPolicyTextID(clan.policy));
        timeText.SetTextLabel(ClanCommonUtility.GetAcitivTimeTextID(clan.activityTime));
        approvalText.SetTextLabel(ClanCommonUtility.GetApproval(clan.approval));
        commentText.SetText(clan.comment);
    }
}
