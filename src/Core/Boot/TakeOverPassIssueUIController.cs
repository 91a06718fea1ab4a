/*
 * Requests a password when the issue button is pressed and shows it beside the user id, ready to
 * be mailed or copied. The handlers of those two buttons carry the password themselves; only
 * mailing also puts it into the static property.
 */
using System.Collections;

namespace Qov;

/// <summary>Issues the password by which another device can take this account over.</summary>
public partial class TakeOverPassIssueUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent issueButon;
    [Authored] UIEventController passViewWindow;
    [Authored] BaseImgButtonCallbackEvent mailButon, copyButon;
    [Authored] BaseTextBox cautionText, idText, passText;

    /// <summary>The password last put into a mail, for the tag in the mail's text. It is never stored.</summary>
    public static string takeOverPass { get; private set; } = "";

    static string UserId => SaveDataManager.Instance.LoadUserId() ?? "";

    protected override void OnFirstFrame()
    {
        this.On(issueButon, IssueDataMovePass);
        cautionText.SetTextLabel("pass_caution_01");
    }

    IEnumerator IssueDataMovePass()
    {
        var reply = Api.Ask(new CreateDataMovePasswordRequest());
        yield return reply;
        // On failure the window stays closed and the player can press again.
        if (reply.Succeeded)
            Show(reply.Param.password);
    }

    void Show(string password)
    {
        passViewWindow.PlayOpen();
        passViewWindow.AutoAddOpenHistory();
        idText.SetText(UserId);
        passText.SetText(password);
        this.On(mailButon, () => OnClickMailButton(password));
        this.On(copyButon, () => Device.Clipboard = $"{UserId}\n{password}");
    }

    IEnumerator OnClickMailButton(string password)
    {
        // Set before the address is built, because the body's text is fetched there and its tag
        // reads this value.
        takeOverPass = password;
        if (!Device.Open($"mailto:?subject={Escaped("ERROR_TEXT_00300008")}&body={Escaped("ERROR_TEXT_00300009")}"))
            mailButon.SetActive(false);
        yield return Wait.RealSeconds(1);

        // Escaping keeps the text inside its own field: a "&" in it becomes "%26" and can't begin
        // another one.
        static string Escaped(string label) => Uri.EscapeDataString(TextManager.Instance.GetString(label));
    }
}
