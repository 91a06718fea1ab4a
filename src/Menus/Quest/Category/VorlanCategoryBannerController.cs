/*
 * Passes what the quest home knows about an event on to the pictures and texts of one banner, and
 * hands out the button for the caller to hook up.
 */
namespace Qov;

/// <summary>One running event on the quest home.</summary>
public partial class VorlanCategoryBannerController : Component
{
    [Authored] BaseImgButtonCallbackEvent bannerImage, buttonEvent;
    /// <summary>What lasts longer has no end worth telling.</summary>
    const int MostDaysTold = 99;

    [Authored] SceneObject newIcon, remainingGroup;
    [Authored] BaseTextBox nameText, remainingText;

    public BaseImgButtonCallbackEvent button => buttonEvent;

    public void SetSprite(Sprite? sprite) => bannerImage.SetSprite(sprite);

    public void SetNewIcon(bool isNew) => newIcon.Active = isNew;

    public void SetName(string label) => nameText.SetTextLabel(label);

    public void SetRemainingText(int days)
    {
        // 99 days are still shown, 100 hide the whole group; the text is set either way.
        remainingGroup.Active = days <= MostDaysTold;
        remainingText.SetIntegerText(days);
    }
}
