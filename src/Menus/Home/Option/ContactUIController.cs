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
        this.On(contactButton, static () => Device.Open(PlatformConst.ContactURL));
        this.On(uuidCopyButton, static () =>
        {
            if (UserId != "")
                Device.Clipboard = UserId;
        });
    }
}
