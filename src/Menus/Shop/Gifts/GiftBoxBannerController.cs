/*
 * Draws one row of the gift box from a PresentInfo and passes a click on its button to the
 * callback of whoever fills the list. The row keeps no gift of its own: Show sets all that depends
 * on one, so a row can be filled again.
 */
using System.Globalization;

namespace Qov;

/// <summary>A gift in the list.</summary>
public partial class GiftBoxBannerController : Component
{
    [Authored] ItemIconController itemIcon;
    [Authored] BaseImgButtonCallbackEvent receiveButton;
    [Authored] SceneObject periodGroup, noLimitGroup, receivedGroup;
    [Authored] BaseTextBox periodText, receivedDateText, nameText, messageText, countText;

    /// <param name="receive">Gets the gift, and where its picture stands.</param>
    public void Show(PresentInfo gift, Action<PresentInfo, SceneObject> receive)
    {
        bool received = gift.notify == BoolType.True, limited = gift.indefinitely == BoolType.False;
        itemIcon.SetThumnail(gift.dataType, gift.dataId, 0); // the number stands beside the name
        nameText.SetTextLabel(gift.name);
        messageText.SetText(TextManager.Instance.GetStringDirect(gift.comment));
        countText.SetIntegerText(gift.count);
        receiveButton.SetActive(!received);
        receiveButton.SetOnClickEvent(() => receive(gift, itemIcon.Object));
        // Just one of the three groups is active: received wins, and a waiting gift shows either
        // its period or that it has none.
        receivedGroup.Active = received;
        periodGroup.Active = !received && limited;
        noLimitGroup.Active = !received && !limited;
        // A date is read only for the group that shows it, so a gift without a limit never has its
        // dueDate parsed.
        if (received)
            receivedDateText.SetText(TimeManager.GetDateTime(gift.receiveDate).ToString("yyyy/MM/dd HH:mm", CultureInfo.InvariantCulture));
        else if (limited)
            periodText.SetText(RequestResponseManager.Instance.GetRestTime(TimeManager.GetDateTime(gift.dueDate)));
    }
}
