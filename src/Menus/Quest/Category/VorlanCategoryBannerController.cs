namespace Qov;

/// <summary>One running event on the quest home.</summary>
public partial class VorlanCategoryBannerController : Component
{
    [Authored] BaseImgButtonCallbackEvent bannerImage, buttonEvent;
    [Authored] SceneObject newIcon;
    [Authored] BaseTextBox remainingText;

    public BaseImgButtonCallbackEvent button => buttonEvent;

    public void SetSprite(Sprite? sprite) => bannerImage.SetSprite(sprite);

    public void SetNewIcon(bool isNew) => newIcon.Active = isNew;

    public void SetRemainingText(int days) => remainingText.SetIntegerText(days);
}
