namespace Qov;

/// <summary>Leads to the support, and shows the id that it will ask for.</summary>
public partial class ContactUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent? contactButton, uuidCopyButton;
    [Authored] BaseTextBox? userIdShowBox;

    static string UserId => SaveDataManager.Instance.LoadUserId() ?? "";

    protected override void OnFirstFrame()
    {
        userIdShowBox?.SetText(UserId);
        contactButton?.SetOnClickEvent(() =>
        {
            Device.Open(PlatformConst.ContactURL);
            UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        });
        uuidCopyButton?.SetOnClickEvent(() =>
        {
            if (UserId != "")
                Device.Clipboard = UserId;
            UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        });
    }
}
