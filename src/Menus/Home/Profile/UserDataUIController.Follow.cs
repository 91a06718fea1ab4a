/*
 * Shows how the player stands to the one on the card and lets him follow, unfollow, block or
 * unblock. Each button chooses a request and the status that is to hold after it; Change sends the
 * request and, on success only, stores that status, sets followStatusModified and redraws the
 * icons and buttons. StartLoad must set followStatus before SetUpFollow draws from it, and
 * OnDestroyed passes the flag on.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

public partial class UserDataUIController
{
    [Authored] SceneObject followingIcon, followedIcon;
    [Authored] BaseImgButtonCallbackEvent followButton, blockButton;
    [Authored] BaseTextBox followButtonText, blockButtonText;

    FollowStatus followStatus;

    /// <summary>The lists that led here are out of date.</summary>
    bool followStatusModified;

    void SetUpFollow(bool isOther)
    {
        // The status is read at each click, so the same button unfollows once following has
        // succeeded.
        this.On(followButton, () => followStatus.IsFollowing
            ? Change(new ReleaseFollowRequest { id = userInfoMini.id }, followStatus.Following(false))
            : Change(new SetFollowRequest { id = userInfoMini.id }, followStatus.Following(true)));
        this.On(blockButton, OnClickBlockButton);
        blockButton.SetActive(isOther);
        // One's own card skips the redraw, which would turn the follow button on again.
        if (isOther)
            UpdateFollowIconAndButtonVisual();
        else
            followingIcon.Active = followedIcon.Active = followButton.Object.Active = false;
    }

    void UpdateFollowIconAndButtonVisual()
    {
        bool isBlocking = followStatus == FollowStatus.Blocking;
        followingIcon.Active = followStatus.IsFollowing;
        followedIcon.Active = followStatus.IsFollowed;
        // While the other is blocked there is no follow button; the player has to unblock him
        // first.
        followButton.SetActive(!isBlocking);
        followButtonText.SetTextLabel(followStatus.IsFollowing ? "Profile_Unfollow" : "Profile_Follow");
        blockButtonText.SetTextLabel(isBlocking ? "Profile_Unblock" : "Profile_Block");
    }

    /// <summary>Only blocking asks first.</summary>
    IEnumerator OnClickBlockButton()
    {
        if (followStatus == FollowStatus.Blocking)
        {
            // Unblocking ends at None, so a following from before the block does not come back.
            yield return Change(new UnblockUserRequest { id = userInfoMini.id }, FollowStatus.None);
            yield break;
        }
        // Stays false unless the player says yes, so any other end of the box sends nothing.
        bool block = false;
        Common.OpenTextBox(MultiWindowUIController.Type.Loss, "FollowFollower_BlockCheck", "Client_Mes_0001", "Client_Mes_0002", yes =>
            block = yes);
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
        if (block)
            yield return Change(new BlockUserRequest { id = userInfoMini.id }, FollowStatus.Blocking);
    }

    /// <summary>
    /// The new status comes from the caller, not from the reply, so it must match what the request
    /// does.
    /// </summary>
    IEnumerator Change<T>(RequestParam<T> request, FollowStatus then) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        yield return reply;
        if (reply.Succeeded)
        {
            followStatus = then;
            followStatusModified = true;
            UpdateFollowIconAndButtonVisual();
        }
        else if (reply.IsOk)
            yield return Tell(GetErrorTextLabel(reply.Status));
    }
}
