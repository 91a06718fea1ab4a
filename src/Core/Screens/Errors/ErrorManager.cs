using GwSystem.GwUI;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// Keeps the first fatal error until the player has confirmed it; that leads back to the title. Later ones, until everything is cleared
/// there, are only consequences.
/// </summary>
public class ErrorManager : BaseSingleton<ErrorManager>
{
    public const string ErrorScene = "Error";

    /// <summary>None: no error is shown.</summary>
    public ErrorReasonType errorReasonType { get; private set; }

    public string errorMessage { get; private set; } = "";

    /// <summary>What the player can tell the support.</summary>
    public string errorCodeStr { get; private set; } = "";

    public bool showErrorCode { get; private set; }

    /// <summary>The number in the text's label and what is appended: "E_00000011_S_10001".</summary>
    public static string CreateErrorCode(string label, string? appended)
    {
        int end = label.LastIndexOf('_');
        string code = end >= 0 && int.TryParse(label.AsSpan(end + 1), out int number) ? $"E_{number:D8}" : "";
        code = Join(code, appended ?? "");
        return code == "" ? TextManager.Instance.GetString("ERRORCODE_ERROR") : code;
    }

    /// <summary>The status of the reply and, unless it is 200, four times that of HTTP.</summary>
    public static string CreateHttpErrorCode(Status status, int httpStatus) =>
        Join(status is Status.E_UNKNOWN or Status.E_OK ? "" : $"S_{(int)status}", httpStatus == 200 ? "" : $"H_{httpStatus * 4}");

    public static string CreateHttpErrorCode(string label, Status status, int httpStatus) =>
        CreateErrorCode(label, CreateHttpErrorCode(status, httpStatus));

    public static string CreateSocketErrorCode(string label, SocketStatus.Status status) =>
        CreateErrorCode(label, status is SocketStatus.Status.E_None or SocketStatus.Status.E_OK ? null : $"SS_{(int)status}");

    public void SetHttpError(ErrorReasonType reason, Status status, int httpStatus, string? appendErrorMessage) =>
        SetError(reason, GetErrorTextLabel(status), appendErrorMessage, CreateHttpErrorCode(status, httpStatus), IsShowErroeCode(status));

    /// <summary>Shows the error over whatever is on the screen, unless one is shown already.</summary>
    public void SetError(ErrorReasonType reason, string errorMsgLabel, string? appendErrorMessage, string? appendErrorCode,
        bool showErrorCode)
    {
        if (errorReasonType != ErrorReasonType.None || LoadingManager.Instance.ReturnsToTitle)
        {
            Log.Warning($"one more error, {reason} {errorMsgLabel} {appendErrorCode}");
            return;
        }
        errorReasonType = reason;
        errorMessage = TextManager.Instance.GetString(errorMsgLabel);
        if (!string.IsNullOrEmpty(appendErrorMessage))
            errorMessage += "\n" + appendErrorMessage;
        errorCodeStr = CreateErrorCode(errorMsgLabel, appendErrorCode);
        this.showErrorCode = showErrorCode;
        Log.Warning($"error {reason}: {errorCodeStr} {errorMessage}");
        CommonUIManager.Instance.PushEvent(UIEventType.ErrorSet);
        AddLoadSceneFromError(ErrorScene);
    }

    /// <summary>Opens a scene that the player can leave only by its own buttons.</summary>
    public static void AddLoadSceneFromError(string sceneName)
    {
        if (LoadingManager.Instance.ReturnsToTitle)
            return;
        LoadingManager.Instance.ForceLoadEnd();
        var sets = GameSceneSetManager.Instance;
        if (!sets.ChangeSceneLock && sets.GetSceneSet(sceneName) is null)
        {
            // The one of an error just confirmed may still be closing: this one waits for it.
            var set = new LoadSceneSet(sceneName);
            set.AddScene(sceneName);
            sets.AddSceneSet(set, false);
        }
        sets.ChangeSceneLock = true;
    }

    /// <summary>The player has confirmed the error.</summary>
    public void StartLoadSceneFromError()
    {
        LoadingManager.Instance.ForceLoadEnd();
        ConfirmError();
    }

    /// <summary>Back to the title without an error window.</summary>
    public static void StartLoadSceneFromError(ErrorReasonType reason)
    {
        Instance.errorReasonType = reason;
        Instance.StartLoadSceneFromError();
    }

    public void ConfirmError()
    {
        var reason = errorReasonType;
        ClearError();
        CommonUIManager.Instance.PushEvent(UIEventType.ErrorConfirmed);
        if (reason == ErrorReasonType.None)
            return;
        UIManager.LockButtonTouch(UIManager.DefaultLockName); // until the initial load clears all locks
        HistoryManager.LockBackKey(UIManager.DefaultLockName);
        LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Normal3);
    }

    public void ClearError()
    {
        errorReasonType = ErrorReasonType.None;
        GameSceneSetManager.Instance.ChangeSceneLock = false;
    }

    static string Join(string first, string second) => first == "" || second == "" ? first + second : $"{first}_{second}";
}
