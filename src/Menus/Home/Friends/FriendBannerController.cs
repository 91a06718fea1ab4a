/*
 * Fills one row of the friends' list from a user's data and passes the row's clicks back to the
 * FriendUIController that shows it. UpdateUI sets each text, icon and button state outright, on or
 * off, so nothing of a user drawn earlier in the same row remains.
 */
namespace Qov;

/// <summary>Another player on the list, with the statue that leads his team.</summary>
public partial class FriendBannerController : Component
{
    [Authored] BaseImgButtonCallbackEvent leaderIconButton, followerButton, followButton;
    [Authored] BaseTextBox followButtonText;
    [Authored] SceneObject newIcon, followIcon, followedIcon;
    [Authored] BaseTextBox playerNameText, lastLoginText, rankText, levelText, messageText;

    public void UpdateUI(FollowListUserInfo user, FriendUIController.SubMenu tab, FriendUIController screen)
    {
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, leaderIconButton.Object,
            ResourceConst.GetStatueThumnailAssetName(user.statueId));
        playerNameText.SetText(user.username);
        rankText.SetIntegerText(user.userRank);
        levelText.SetIntegerText(user.level);
        lastLoginText.SetText(LastLogin.CreateLastLoginText(user.lastLoginAt));
        messageText.SetText(user.comment);
        followIcon.Active = user.following;
        followedIcon.Active = user.followed;
        newIcon.Active = user.newFlg == 1;

        // Sending away is offered only for someone who does follow the player. On the block tab
        // both buttons are hidden, whatever the flags say.
        followerButton.SetActive(user.followed && tab != FriendUIController.SubMenu.Block);
        followButton.SetActive(tab != FriendUIController.SubMenu.Block);
        followButtonText.SetTextLabel(user.following ? "Profile_Unfollow" : "Profile_Follow");
        // The handlers capture this user, so they have to be set again whenever the row shows
        // another one.
        leaderIconButton.SetOnClickEvent(() => screen.OnClickLeaderButton(user));
        followerButton.SetOnClickEvent(() => screen.OnClickFollowerButton(user));
        followButton.SetOnClickEvent(() => screen.OnClickFollowButton(user));
    }
}
