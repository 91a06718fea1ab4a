using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// Turns an installation into a logged-in player. It lives as long as the screen that offers the login, and so do the flows
/// that go on after a question to the player: new account, choice between accounts, another device.
/// </summary>
public class LoginChecker : HostedSingleton<LoginChecker>
{
    const string LockName = "LoginChecker";

    /// <summary>The text for a device on which no login can be saved.</summary>
    public const string NotSaved = "Save_Failed";

    static readonly string[] accountScreens = ["PolicyUI", "SelectSaveDataUI"];

    int running;

    /// <summary>A flow is under way; false while the player is being asked.</summary>
    public bool IsRunning => running > 0;

    protected override string GetObjectName() => "LoginChecker";

    /// <summary>The component with its object, made when there is none.</summary>
    public static LoginChecker Open()
    {
        var login = CreateInstance();
        login.Init();
        return login;
    }

    /// <summary>Ends all flows.</summary>
    public static void Close()
    {
        Instance?.Destroy();
        DestroyInstance();
    }

    public override void Destroy()
    {
        base.Destroy();
        running = 0;
        UIManager.ReleaseButtonTouch(LockName);
        RequestResponseManager.Instance.ClearResponseCache<LoginResponse>();
    }

    /// <summary>The whole login, with the download of what is missing or without. A second press finds the first one running.</summary>
    public static IEnumerator Login(bool resourceDownload)
    {
        if (!Instance.IsRunning)
            yield return Instance.Run(Instance.OnLogin(resourceDownload));
    }

    public void CreateUser() => Run(OnCreateUser());

    public void SaveDataSelect(int idx) => Run(OnSaveDataSelect(idx));

    public void ConfirmTerminalInfoChange(bool result) => Run(OnConfirmTerminalInfoChange());

    /// <summary>Runs a flow on the component's object. Buttons rest while it does.</summary>
    Routine Run(IEnumerator flow)
    {
        return HostComponent.Start(Locked());

        IEnumerator Locked()
        {
            running++;
            UIManager.LockButtonTouch(LockName);
            try
            {
                yield return flow;
            }
            finally
            {
                running--;
                UIManager.ReleaseButtonTouch(LockName);
            }
        }
    }

    IEnumerator OnLogin(bool resourceDownload)
    {
        var version = new ResponseResult();
        yield return RequestResponseManager.Instance.GetVersion(version, initServerURL: false);
        if (version.result != ResponseResult.Result.OK)
            yield break;
        ResourceDownloadManager.Instance.SetMode(resourceDownload ? ResourceDownloadManager.Mode.Login : ResourceDownloadManager.Mode.Non);
        yield return OnCheckLogin();
    }

    IEnumerator OnCheckLogin()
    {
        RequestResponseManager.Instance.uuid = SaveDataManager.Instance.LoadUUID() ?? "";
        if (!HardwareConst.IsGetBackupID)
        {
            OpenBox("ERROR_TEXT_00000013");
            yield return Wait.ForPlayer(() => !CommonUIManager.Instance.HasTextBox);
            HardwareConst.ApplicationQuit();
            yield break;
        }
        var request = new LoginRequest
        {
            model = HardwareConst.DeviceModel,
            os = HardwareConst.OperatingSystem,
            osVersion = HardwareConst.OperatingSystemVersion,
            backupId = HardwareConst.GetBackupID(),
        };
        yield return HardwareConst.GetAdvertisingIdentifier((id, _, _) => request.ad_id = id);
        var reply = Api.Ask(request, keep: true); // the choice of accounts reads it
        yield return reply;
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            OpenErrorWindow(reply.Status);
            yield break;
        }
        var login = reply.Param;
        if (login.is_ca == 1)
        {
            WebViewUIController.StartWebView(login.ca_html, HttpConst.S3WebURL + HttpConst.WebViewPagePath, show: true, null);
            yield break;
        }
        switch (login.existStatus)
        {
            case LoginResponeStatusPattern.Patter1:
                yield return EnterGame(login);
                break;
            case LoginResponeStatusPattern.Patter2 or LoginResponeStatusPattern.Patter4:
                LoadingManager.Instance.StartAddSceneLoad("SelectSaveDataUI", LoadUIController.LoadType.Blank);
                break;
            case LoginResponeStatusPattern.Patter3:
                OpenBox("Terminal_Identification_Change", login.status, ConfirmTerminalInfoChange);
                break;
            case LoginResponeStatusPattern.Patter5:
                PolicyUIController.StartPolicyUI();
                break;
            case LoginResponeStatusPattern.Error1:
                OpenBox("ERROR_TEXT_00300003", login.status);
                break;
            case LoginResponeStatusPattern.Error2:
                OpenBox("ERROR_TEXT_00300004", login.status);
                break;
            case LoginResponeStatusPattern.Error3:
                OpenBox("ERROR_TEXT_00300005", login.status);
                break;
            default:
                OpenBox(CommonErrorTextLabel, login.status);
                break;
        }
    }

    /// <summary>The account is there: on to the title load, by way of the download screen if that was asked for.</summary>
    static IEnumerator EnterGame(LoginResponse login)
    {
        CommonUIManager.Instance.PushEvent(new SkinChangeManager.TeamInfoEventParameter(login.teamInfo));
        HttpUtility.Login = true;
        Analytics.SetTag("User ID", SaveDataManager.Instance.LoadUserId() ?? "");
        var download = ResourceDownloadManager.Instance;
        if (download.mode == ResourceDownloadManager.Mode.Login)
        {
            LoadingManager.Instance.StartAddSceneLoad("ResourceDownloadTitleUI", LoadUIController.LoadType.Blank);
            UIManager.ReleaseButtonTouch(LockName); // the download screen asks the player
            yield return Wait.ForPlayer(() => download.result != ResourceDownloadManager.Result.Non);
            if (download.result != ResourceDownloadManager.Result.OK)
                yield break;
        }
        LoadingManager.Instance.StartLoad(ScneType.TitleLoad, LoadUIController.LoadType.Normal3);
    }

    IEnumerator OnCreateUser()
    {
        if (!SaveDataManager.Instance.CanSave())
        {
            OpenBox(NotSaved);
            yield break;
        }
        var nonce = Api.Ask(new GetNonceRequest());
        yield return nonce;
        if (!nonce.IsOk)
            yield break;
        if (!nonce.Succeeded)
        {
            OpenErrorWindow(nonce.Status);
            yield break;
        }
        var request = new CreateUserRequest
        {
            nonce = nonce.Param.nonce,
            signature = HttpUtility.CreateUserCreateSignature(nonce.Param.nonce),
            backupId = HardwareConst.GetBackupID(),
            platform_user_id = HardwareConst.PlatformUserId,
        };
        yield return HardwareConst.GetAdvertisingIdentifier((id, _, _) => request.ad_id = id);
        var reply = Api.Ask(request);
        yield return reply;
        if (!TakeAccount(reply, static user => (user.user_id, user.uuId)))
            yield break;
        Analytics.Send("Register");
        ResourceDownloadManager.Instance.userCreate = true;
        yield return OnCheckLogin();
    }

    IEnumerator OnSaveDataSelect(int idx)
    {
        var reply = Api.Ask(new UserSelectRequest { data_num = idx });
        yield return reply;
        if (TakeAccount(reply, static user => (user.user_id, user.uuid)))
            yield return OnCheckLogin();
    }

    IEnumerator OnConfirmTerminalInfoChange()
    {
        var reply = Api.Ask(new ChangeBackupIdRequest());
        yield return reply;
        if (TakeAccount(reply, static user => (user.user_id, user.uuid)))
            yield return OnCheckLogin();
    }

    /// <summary>Stores the account that a reply gives; otherwise tells why there is none.</summary>
    static bool TakeAccount<T>(ResponseInfo<T> reply, Func<T, (string id, string uuid)> account) where T : ResponseParamBase, new()
    {
        if (!reply.IsOk)
            return false;
        if (!reply.Succeeded)
        {
            OpenErrorWindow(reply.Status);
            return false;
        }
        var (id, uuid) = account(reply.Param);
        if (!SaveDataManager.Instance.SaveUserId(id) || !SaveDataManager.Instance.SaveUUID(uuid))
        {
            OpenBox(NotSaved);
            return false;
        }
        CloseAccountScreens();
        return true;
    }

    /// <summary>The screens that led to the account have had their say; a second press there would make a second account.</summary>
    static void CloseAccountScreens()
    {
        foreach (string name in accountScreens)
            GameSceneSetManager.Instance.DeleteSceneSet(name);
        HistoryManager.Instance.ClearAllHistory();
    }

    public static void OpenErrorWindow(Status status)
    {
        if (GetErrorTextLabel(status) is { Length: > 0 } label)
            OpenBox(label, status);
    }

    static void OpenBox(string label, Status status = Status.E_OK, Action<bool>? callback = null) =>
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, status, label, "Client_Mes_OK", "", callback);
}
