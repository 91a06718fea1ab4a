using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>A member on a list, or somebody who wants to be one.</summary>
public partial class ClanMemberInfoWindowController : Component
{
    [Authored] SceneObject thumbnail, leaderMark, subLeaderMark;
    [Authored] BaseTextBox userName, userPR, userRank, lastLoginTime;
    [Authored] BaseTextBox? contributionText;

    /// <summary>The whole row.</summary>
    [Authored] BaseImgButtonCallbackEvent profileButton;

    /// <summary>What can be done about him: for a member, or for somebody at the door.</summary>
    [Authored] BaseImgButtonCallbackEvent? managementButton, okButton, ngButton;

    void Fill(UserInfoClan user)
    {
        Thumbnails.ShowStatue(thumbnail, user.statueInfo?.statueId);
        this.On(profileButton, () => ShowProfile(user.id));
        userName.SetText(user.username);
        userPR.SetText(user.comment);
        userRank.SetIntegerText(user.userRank);
        if (IsHere(user))
            lastLoginTime.SetTextLabel("Clan_Here");
        else
            lastLoginTime.SetText(LastLogin.CreateLastLoginText(user.lastLoginAt));
        leaderMark.Active = user.position == (int)ClanPosition.Leader;
        subLeaderMark.Active = user.position == (int)ClanPosition.SubLeader;
    }

    void ShowProfile(string id)
    {
        if (id != ClanManager.Instance.userId)
            this.Do(UserDataManager.Instance.OpenProfile(id, static status => OpenRequestErrorMsg(status, ClanRequestScene.None)));
    }

    /// <summary>Somebody at the door belongs to no clan yet.</summary>
    static bool IsHere(UserInfoClan user) => user.id == ClanManager.Instance.userId
        || user.clanId != 0 && ServerDate.Parse(user.lastLoginAt) is { } date
        && RequestResponseManager.Instance.serverTime - date < TimeSpan.FromMinutes(5);

    /// <param name="manage">Only for those who may; nobody does anything about the leader, and only he about his deputies.</param>
    public void UpdateUI(UserInfoClan member, Action? manage)
    {
        Fill(member);
        contributionText?.SetIntegerText(member.clanDonationAmount);
        managementButton?.SetActive(manage is not null && member.position < ClanManager.Instance.ClanPosition);
        if (manage is not null)
            this.On(managementButton, manage);
    }

    public void UpdateUI(UserInfoClan applicant, Action letIn, Action refuse)
    {
        Fill(applicant);
        userPR.ClearText(); // strangers speak to the clan once they are in
        okButton?.SetOnClickEvent(letIn);
        ngButton?.SetOnClickEvent(refuse);
    }
}
