using System.Globalization;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Asks once for the player's date of birth, for the monthly limits of the young; later it only shows it.</summary>
public partial class BirthdayCheckUIController : Component
{
    const int MimimumBirthYear = 1900;

    [Authored] SceneObject birthdayViewWindow, birthdayInputWindow;
    [Authored] BaseTextBox birthdayTextResistered;

    /// <summary>Year, month, day.</summary>
    [Authored] List<BaseInputField> birthdayInputField;
    [Authored] BaseImgButtonCallbackEvent enterButton, termButton;

    [Authored(Plays = "In>Open Out>End")] Animator birthdayConfirmWindow;
    [Authored] UIEventController finalEnterUiEvent;
    [Authored] BaseTextBox birthdayTextInput;
    [Authored] BaseImgButtonCallbackEvent finalEnterButton, closeFinalEnterButton;

    protected override void OnFirstFrame()
    {
        string? known = SaveDataManager.Instance.LoadUserBirthday();
        birthdayViewWindow.Active = !string.IsNullOrEmpty(known);
        birthdayInputWindow.Active = !birthdayViewWindow.Active;
        birthdayTextResistered.SetText(known);
        termButton.SetOnClickEvent(static () => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.TosURL, show: true,
            null));
        this.On(enterButton, OnClickEnterButton);
        closeFinalEnterButton.SetOnClickEvent(static () => HistoryManager.Instance.ExecBack());
    }

    void OnClickEnterButton()
    {
        if (Read([.. birthdayInputField.Select(static field => field.GetText())],
            RequestResponseManager.Instance.serverTime) is not { } birthday)
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Birthday_Wrong", "Client_Mes_OK");
            return;
        }
        birthdayTextInput.SetText(birthday);
        birthdayConfirmWindow.SetTrigger("In");
        finalEnterUiEvent.AddOpenHistory();
        this.On(finalEnterButton, () =>
        {
            if (!SaveDataManager.Instance.SaveUserBirthday(birthday))
                return;
            HistoryManager.Instance.RemoveLatestHistory(); // this window goes with the screen
            HistoryManager.Instance.ExecBack();
        });
    }

    /// <summary>
    /// Year, month and day as the date that is stored; null if they are none, or none that a player can have been born on.
    /// </summary>
    public static string? Read(IReadOnlyList<string> typed, DateTime now) =>
        typed is [var year, var month, var day]
        && DateTime.TryParseExact($"{year}-{month}-{day}", "yyyy-M-d", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
        && date.Year >= MimimumBirthYear && date <= now ? date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) : null;
}
