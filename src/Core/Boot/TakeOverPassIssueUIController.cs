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
        issueButon.SetOnClickEvent(() => Start(IssueDataMovePass()));
        cautionText.SetTextLabel("pass_caution_01");
    }

    IEnumerator IssueDataMovePass()
    {
        try
        {
            var reply = Api.Ask(new CreateDataMovePasswordRequest());
            yield return reply;
            if (reply.Succeeded)
                Show(reply.Param.password);
            RequestResponseManager.Instance.ClearResponseCache<CreateDataMovePasswordResponse>();
        }
        finally
        {
            UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        }
    }

    void Show(string password)
    {
        passViewWindow.PlayOpen();
        passViewWindow.AutoAddOpenHistory();
        idText.SetText(UserId);
        passText.SetText(password);
        mailButon.SetOnClickEvent(() => Start(OnClickMailButton(password)));
        copyButon.SetOnClickEvent(() => OnClickCopyButton(password));
    }

    static void OnClickCopyButton(string password)
    {
        Device.Clipboard = $"{UserId}\n{password}";
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    static IEnumerator OnClickMailButton(string password)
    {
        takeOverPass = password;
        Device.Open($"mailto:?subject={Escaped("ERROR_TEXT_00300008")}&body={Escaped("ERROR_TEXT_00300009")}");
        yield return Wait.RealSeconds(1);
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);

        static string Escaped(string label) => Uri.EscapeDataString(TextManager.Instance.GetString(label));
    }
}
