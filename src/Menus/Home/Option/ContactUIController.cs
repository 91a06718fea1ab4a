namespace Qov;

/// <summary>Leads to the support, and shows the id that it will ask for.</summary>
public partial class ContactUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent? contactButton, uuidCopyButton;
    [Authored] BaseTextBox? userIdShowBox, contactText;
    [Authored] SceneObject idGroup;

    static string UserId => SaveDataManager.Instance.LoadUserId() ?? "";

    protected override void OnFirstFrame()
    {
        userIdShowBox?.SetText(UserId);
        idGroup.Active = UserId != "";
        if (!idGroup.Active)
            contactText?.SetTextLabel("Contact_NoId");
        this.On(contactButton, static () => Device.Open(PlatformConst.ContactURL));
        this.On(uuidCopyButton, static () =>
        {
            if (UserId != "")
                Device.Clipboard = UserId;
        });
    }
}
