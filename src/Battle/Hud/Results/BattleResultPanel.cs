using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Something special about a result. It opens over it, and the player closes it.</summary>
public abstract partial class BattleResultPanel : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    public bool IsClose => animator.Is("End");

    protected override void OnFirstFrame() => this.On(closeButton, Close);

    public void Open()
    {
        animator.SetTrigger("In");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.RESULT_WIN);
    }

    protected void Close() => animator.SetTrigger("Out");
}

public partial class BattleResultRankupUIController : BattleResultPanel
{
    [Authored] BaseTextBox preRankText, rankText;

    public void Setup(int before, int after)
    {
        preRankText.SetIntegerText(before);
        rankText.SetIntegerText(after);
    }
}

/// <summary>Rewards of a kind.</summary>
public partial class BattleResultClearRewardUIController : BattleResultPanel
{
    [Authored]
    public partial class ItemIconInfo
    {
        public BaseTextBox? itemNameText;
        public ItemIconController iconController = null!;
    }

    [Authored] List<ItemIconInfo> itemIconInfoList;

    /// <summary>Shows the set at this place; false when there is nothing in it.</summary>
    public bool Setup(ItemSetInfo? reward, int place)
    {
        var icon = itemIconInfoList[place].iconController;
        string name;
        if (reward is { itemList: [var item, ..] })
        {
            icon.SetItem(item.itemId, item.count);
            name = item.name;
        }
        else if (reward is { statueList: [var statue, ..] })
        {
            icon.SetStatue(statue.statueId, reward.statueList.Count);
            name = statue.name;
        }
        else if (reward is { mindList: [var mind, ..] })
        {
            icon.SetMind(mind.mindId, reward.mindList.Count);
            name = mind.name;
        }
        else
            return false;
        icon.Object.Active = true;
        itemIconInfoList[place].itemNameText?.SetTextLabel(name);
        return true;
    }

    public void Setup(EventItemInfo item, int place)
    {
        if (place >= itemIconInfoList.Count)
            return;
        itemIconInfoList[place].iconController.Object.Active = true;
        itemIconInfoList[place].iconController.SetItem(item.itemId, item.count);
    }
}

/// <summary>Offers to follow the one who has lent his statue.</summary>
public partial class BattleResultConfirmFollowUIController : BattleResultPanel
{
    [Authored] BaseTextBox userNameText;
    [Authored] BaseImgButtonCallbackEvent yesButton;
    [Authored] SceneObject statueIcon;

    string id = "";

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        this.On(yesButton, Follow);
    }

    public void Setup(UserInfoMini support)
    {
        id = support.id;
        userNameText.SetText(Text.Literal(support.username ?? ""));
        Thumbnails.ShowStatue(statueIcon, support.statueInfo?.statueId);
    }

    IEnumerator Follow()
    {
        var reply = Api.Ask(new SetFollowRequest { id = id });
        yield return reply;
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
            CommonUIManager.Instance.OpenTextBox(
                MultiWindowUIController.Type.Single, reply.Status, ResponseParameterCode.GetErrorTextLabel(reply.Status), "Client_Mes_OK");
        Close();
    }
}
