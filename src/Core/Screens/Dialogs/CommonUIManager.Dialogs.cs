using System.Collections;
using SocketState = Qov.SocketStatus.Status;
using Status = Qov.ResponseParameterCode.Status;

namespace Qov;

public partial class CommonUIManager
{
    const string dialogScene = "MultiWindowUI";

    readonly Queue<MultiWindowInfo> waitingDialogs = [];

    /// <summary>The dialog that is open, or was last.</summary>
    public MultiWindowInfo multiWindowInfo { get; private set; } = new();

    /// <summary>From the request until the dialog's scene has gone.</summary>
    public bool IsOpenTextBox => GameSceneSetManager.Instance.HasSceneSet(dialogScene);

    /// <summary>A dialog is open or will open.</summary>
    public bool HasTextBox => IsOpenTextBox || waitingDialogs.Count > 0;

    /// <summary>Asks the player. Dialogs open one after another; the callback gets true for yes and for a single button.</summary>
    /// <param name="checkOpenedTextBox">Don't ask while another dialog is open.</param>
    public void OpenTextBox(MultiWindowUIController.Type type, string label, string yesLabel, string noLabel = "",
        Action<bool>? callback = null, bool checkOpenedTextBox = false)
    {
        if (!checkOpenedTextBox || !IsOpenTextBox)
            Open(new() { type = type, textLabel = label, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback });
    }

    /// <summary>With the error code of a reply's status.</summary>
    public void OpenTextBox(MultiWindowUIController.Type type, Status status, string label, string yesLabel, string noLabel = "",
        Action<bool>? callback = null) =>
        Open(new()
        {
            type = type, textLabel = label, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback,
            responseStatus = status
        });

    public void OpenTextBox(MultiWindowUIController.Type type, SocketState status, string label, string yesLabel, string noLabel = "",
        Action<bool>? callback = null) =>
        Open(new()
        {
            type = type, textLabel = label, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback,
            socketResponseStatus = status
        });

    /// <summary>The text is shown as it is, without looking it up.</summary>
    public void OpenPlaneTextBox(MultiWindowUIController.Type type, string text, string yesLabel, string noLabel = "",
        Action<bool>? callback = null, bool checkOpenedTextBox = false)
    {
        if (!checkOpenedTextBox || !IsOpenTextBox)
            Open(new() { type = type, text = text, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback });
    }

    public void OpenPlaneTextBox(MultiWindowUIController.Type type, Status status, string text, string yesLabel, string noLabel = "",
        Action<bool>? callback = null) =>
        Open(new()
        {
            type = type, text = text, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback,
            responseStatus = status
        });

    public void OpenPlaneTextBox(MultiWindowUIController.Type type, SocketState status, string text, string yesLabel, string noLabel = "",
        Action<bool>? callback = null) =>
        Open(new()
        {
            type = type, text = text, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback,
            socketResponseStatus = status
        });

    public void OpenErrorBox(MultiWindowUIController.Type type, string label, string errorCode, string yesLabel, string noLabel = "",
        Action<bool>? callback = null) =>
        Open(new()
        {
            type = type, textLabel = label, yesButtonLabel = yesLabel, noButtonLabel = noLabel, callbackFunc = callback,
            errorCodeStr = errorCode
        });

    /// <summary>Waits until a dialog is open and complete.</summary>
    public IEnumerator WaitOpenTextBox()
    {
        yield return Wait.Until(() => IsOpenTextBox && GameSceneManager.Instance.IsEndLoadSceneAsync(dialogScene), "a dialog to open");
        yield return null;
    }

    public IEnumerator WaitCloseTextBox()
    {
        yield return Wait.ForPlayer(() => !IsOpenTextBox);
    }

    /// <summary>Drops the dialogs that wait, unanswered, and closes the open one as the back key would.</summary>
    public void CancelAllTextBox()
    {
        waitingDialogs.Clear();
        if (GameSceneSetManager.Instance.GetSceneSet(dialogScene)?.IsLoading() == true)
            GameSceneSetManager.Instance.DeleteSceneSet(dialogScene);
        else
            PushEvent(UIEventType.CommonWindowForceClose);
    }

    /// <summary>Those that wait belong to a screen that is being left for the title.</summary>
    public void DropWaitingTextBoxes() => waitingDialogs.Clear();

    void Open(MultiWindowInfo info)
    {
        waitingDialogs.Enqueue(info);
        OpenNextDialog();
    }

    void OpenNextDialog()
    {
        if (waitingDialogs.Count == 0 || IsOpenTextBox)
            return;
        if (GameSceneSetManager.Instance.ChangeSceneLock)
        {
            waitingDialogs.Clear(); // an error has the player's attention, and returns him to the title
            return;
        }
        multiWindowInfo = waitingDialogs.Dequeue();
        GameSceneSetManager.Instance.AddScene(dialogScene);
    }
}
