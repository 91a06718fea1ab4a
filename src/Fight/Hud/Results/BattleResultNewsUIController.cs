/*
 * Gathers a rank rise, three kinds of rewards and an offer to follow a helper in one panel. Setup
 * fills each part, hides those that have nothing to show and returns whether anything is left; the
 * result screen opens the panel only if so. Following runs apart from that, as a coroutine started
 * by the button, which asks the server and shows its answer.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>All that is special about a result, in one window that is closed once.</summary>
public partial class BattleResultNewsUIController : BattleResultPanel
{
    [Authored] BattleResultRankupUIController rankupUIController;
    [Authored] SceneObject rewardGroup, firstTimeGroup, specialGroup, eventGroup;
    [Authored] List<BattleResultRewardController> firstTimeRewardList, specialRewardList, eventRewardList;
    [Authored] BattleResultConfirmFollowUIController confirmFollowUIController;

    /// <summary>False when all was as always.</summary>
    public bool Setup(int rankBefore, int rank, VorlanEndResponse result, UserInfoMini? support)
    {
        bool isRankUp = rankupUIController.Setup(rankBefore, rank);
        firstTimeGroup.Active = BattleResultRewardController.Setup(firstTimeRewardList, result.firstRewardList);
        specialGroup.Active = BattleResultRewardController.Setup(specialRewardList, result.starRewardList);
        var items = result.eventResult is { HasGetEventItem: true } quest ? quest.getEventItemList : [];
        // A place without an item gets null and hides itself: with three places and one item, the
        // second and third go off.
        for (int i = 0; i < eventRewardList.Count; i++)
            eventRewardList[i].Setup(items.ElementAtOrDefault(i));
        eventGroup.Active = items.Count > 0;
        rewardGroup.Active = firstTimeGroup.Active || specialGroup.Active || eventGroup.Active;
        // Called on its own line because inside the || below it would be skipped after a rank
        // rise, and the offer would be left as the scene had it.
        bool isNewFriend = confirmFollowUIController.Setup(support);
        return isRankUp || rewardGroup.Active || isNewFriend;
    }
}

public partial class BattleResultRankupUIController : Component
{
    [Authored] BaseTextBox preRankText, rankText;

    /// <summary>Newcomers fight as long as they like; whoever is one no longer hears it here.</summary>
    [Authored] BaseTextBox staminaText;

    /// <summary>False when the player's rank is what it was.</summary>
    public bool Setup(int before, int after)
    {
        preRankText.SetIntegerText(before);
        rankText.SetIntegerText(after);
        var config = SystemConfigManager.Instance.SystemConfig;
        // Shown just when the rank passes the limit: with a limit of 10, going from 10 to 11 or
        // from 8 to 12 shows it, 9 to 10 and 11 to 12 don't.
        staminaText.Object.Active = config is not null && before <= config.gameStartStamina0Rank && after > config.gameStartStamina0Rank;
        // Without a config the null carries through the division and becomes 0; the box is hidden
        // in that case.
        staminaText.SetText(TextManager.Instance.GetStringFormat("Battle_Result_StaminaBegins", config?.apOneRecoveryTime / 60 ?? 0));
        return Object.Active = before != after;
    }
}

/// <summary>Offers to follow the one who has lent his statue.</summary>
public partial class BattleResultConfirmFollowUIController : Component
{
    [Authored] BaseTextBox userNameText, followText;
    [Authored] BaseImgButtonCallbackEvent yesButton;
    [Authored] SceneObject statueIcon;

    /// <summary>
    /// The user to follow. Setup fills it before the offer becomes visible, and Follow sends it.
    /// </summary>
    string id = "";

    protected override void OnFirstFrame() => this.On(yesButton, Follow);

    /// <summary>False when nobody has, or the player follows him already.</summary>
    public bool Setup(UserInfoMini? support)
    {
        // The pattern fails for null as well as for someone already followed, so both hide the
        // offer.
        if (support is not { IsFollowing: false })
            return Object.Active = false;
        id = support.id;
        userNameText.SetText(Text.Literal(support.username ?? ""));
        Thumbnails.ShowStatue(statueIcon, support.statueInfo?.statueId);
        return Object.Active = true;
    }

    IEnumerator Follow()
    {
        var reply = Api.Ask(new SetFollowRequest { id = id });
        yield return reply;
        // Without a proper reply the button stays usable, so the player can press it again. Once
        // there is one, the button is locked, whether the status means success or an error.
        if (!reply.IsOk)
            yield break;
        yesButton.Interactable(false);
        if (reply.Succeeded)
            followText.SetTextLabel("Battle_Result_Followed");
        else
            CommonUIManager.Instance.OpenTextBox(
                MultiWindowUIController.Type.Single, reply.Status, ResponseParameterCode.GetErrorTextLabel(reply.Status), "Client_Mes_OK");
    }
}
