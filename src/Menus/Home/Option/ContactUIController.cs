namespace Qov;

/// <summary>Leads to the support, and shows the id that it will ask for.</summary>
public partial class ContactUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent? contactButton, uuidCopyButton;
    [Authored] BaseTextBox? userIdShowBox, contactText;
    [Authored] SceneObject idGroup, writeGroup;

    static string UserId => SaveDataManager.Instance.LoadUserId() ?? "";

    protected override void OnFirstFrame()
    {
        userIdShowBox?.SetText(UserId);
        idGroup.Active = UserId != "";
        if (!idGroup.Active)
            contactText?.SetTextLabel("Contact_NoId");
        this.On(contactButton, () =>
        {
            if (Device.Open(PlatformConst.ContactURL))
                return;
            contactText?.SetTextLabel("Contact_NoPage"); // no browser: the window itself says what would stand there
            writeGroup.Active = false;
        });
        this.On(uuidCopyButton, static () =>
        {
            if (UserId != "")
                Device.Clipboard = UserId;
        });
    }
}
