/*
 * Moves an account in two stages: the first button opens a window that repeats the typed id, and
 * its yes button sends id and password to the server. Before that, TakeOver makes sure that saving
 * works and that the version request succeeds. On success the new identity is stored first, then
 * announced through UserDataMove, and two steps back in the history leave the windows.
 */
using System.Collections;

namespace Qov;

/// <summary>Takes an account over to this device, by its id and the password that the old device issued.</summary>
public partial class TakeOverController : Component
{
    [Authored] BaseInputField idInputBox, passwordInputBox;
    [Authored] BaseImgButtonCallbackEvent? takeOverButton;
    [Authored] UIEventController confirmWindow;
    [Authored] BaseTextBox confirmId;
    [Authored] BaseImgButtonCallbackEvent confirmYes;

    protected override void OnFirstFrame()
    {
        this.On(takeOverButton, OpenConfirmWindow);
        idInputBox.SetInputLimit(GameConst.UserIDMaxDigit);
        idInputBox.RegistOnValueChanged(RestUntilFilled);
        passwordInputBox.RegistOnValueChanged(RestUntilFilled);
        // Called once by hand, since no change event has come yet: the button starts out disabled
        // while a box is empty.
        RestUntilFilled("");
    }

    /// <summary>
    /// The argument goes unused because it tells of one box only; the button needs text in both.
    /// </summary>
    void RestUntilFilled(string typed) => takeOverButton?.Interactable(idInputBox.GetText() != "" && passwordInputBox.GetText() != "");

    IEnumerator OpenConfirmWindow()
    {
        confirmId.SetText(idInputBox.GetText());
        this.On(confirmYes, TakeOver);
        confirmWindow.PlayOpen();
        confirmWindow.AddOpenHistory();
        yield return Wait.RealSeconds(0.5);
    }

    IEnumerator TakeOver()
    {
        if (!SaveDataManager.Instance.CanSave()) // the password works once: the account would be nowhere
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, LoginChecker.NotSaved, "Client_Mes_OK");
            yield break;
        }
        var version = new ResponseResult();
        yield return RequestResponseManager.Instance.GetVersion(version, initServerURL: true);
        if (version.result != ResponseResult.Result.OK)
            yield break;
        var reply = Api.Ask(new DataMoveRequest
        {
            user_id = idInputBox.GetText(),
            password = passwordInputBox.GetText(),
            backupId = HardwareConst.GetBackupID(),
        });
        yield return reply;
        // Without IsOk the routine simply ends; with IsOk but not Succeeded, the status is shown
        // and the player goes one step back.
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            LoginChecker.OpenErrorWindow(reply.Status);
            yield return Wait.ForPlayer(() => !CommonUIManager.Instance.HasTextBox);
            HistoryManager.Instance.ExecBack(); // the question: what was typed can be put right
            yield break;
        }
        // Must precede the event below: the title's handler reads the id from the save data again
        // to show it.
        SaveDataManager.Instance.SaveUserId(reply.Param.user_id);
        SaveDataManager.Instance.SaveUUID(reply.Param.uuid);
        RequestResponseManager.Instance.uuid = reply.Param.uuid;
        CommonUIManager.Instance.PushEvent(new CommonUIManager.EventParameter(UIEventType.UserDataMove));
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Data_Inheriting_Ok", "Client_Mes_OK");
        yield return Wait.ForPlayer(() => !CommonUIManager.Instance.HasTextBox);
        HistoryManager.Instance.ExecBack(); // the question
        HistoryManager.Instance.ExecBack(); // and this window
    }
}
