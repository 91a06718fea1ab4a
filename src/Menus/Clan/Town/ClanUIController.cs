/*
 * Runs the clan's town from entry to exit. OnFirstFrame registers four message handlers with
 * ClanManager and starts StartLoad, which logs in, waits for the player's own character and then
 * sets isUpdate. Until then OnFrame looks for errors and nothing else; afterwards it updates the
 * panels and either the characters or a change of background. An error clears isUpdate, shuts the
 * clan down and may start Relogin or GoHome. OnDestroyed takes the handlers out again and logs
 * out.
 */
using System.Collections;
using GwSystem.GwTouch;
using Qov.Socket;
using static Qov.ClanCommonUtility;
using Status = Qov.ResponseParameterCode.Status;

namespace Qov;

/// <summary>The clan's town: the player walks there among the others who are in it.</summary>
public partial class ClanUIController : Component
{
    const float MaintenanceInfoInterval = 20;

    /// <summary>A touch that lasts longer is one of the stick.</summary>
    const float TapTime = 0.3f;

    [Authored] GwTouchEventScript virtualStick;

    /// <summary>The same, for touches that don't move.</summary>
    [Authored] ButtonTouchEvent tapArea;
    [Authored] SceneObject namePlate, namePlateRoot;
    [Authored] TownCamera townCamera;

    readonly CharacterMessageHandler characterMessageHandler = new();
    readonly ChangeObjectMessageHandler changeObjectMessageHandler = new();
    readonly ChangeBgMessageHandler changeBgMessageHanlder = new();
    readonly TownInfoMessageHandler townInfoMessageHandler = new();
    readonly TownWay way = new(ClanManager.MoveNotify);
    readonly Thumbnails thumbnails = new();

    TownMap? map;
    /// <summary>
    /// Kept so that Runs can tell what is still going on, and so that GoHome can stop it.
    /// </summary>
    Routine? startLoad, characterLoad, backgroundChange, relogin, forceJump;
    /// <summary>
    /// The lowest value lets the first maintenance text through without waiting for the interval.
    /// </summary>
    double startTouchTime, maintenanceInfoLastTime = double.MinValue;
    /// <summary>
    /// True while the town runs: set at the end of StartLoad and of Relogin, cleared by an error.
    /// Taps, panels and characters depend on it.
    /// </summary>
    bool isUpdate;

    static ClanManager Clan => ClanManager.Instance;

    TownCharacterManager Characters => characterMessageHandler.CharacterManagerInstance;

    static bool Runs(Routine? routine) => routine is { IsDone: false };

    protected override void OnFirstFrame()
    {
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.CloseFooter, "");
        changeObjectMessageHandler.Setup();
        changeBgMessageHanlder.Setup(Clan.backgroundId);
        // They are in place before StartLoad logs in, so they are there for what follows the
        // login.
        foreach (var handler in Handlers)
            Clan.Register(handler);
        InitPanels();
        TouchManager.Instance.SetVirtualKey(virtualStick, null);
        tapArea.downCallEvent = _ => startTouchTime = Clock.RealTime;
        tapArea.clickCallEvent = OnTap;
        startLoad = this.Open(StartLoad());
        Start(Welcome());
    }

    /// <summary>The first time somebody tells what one does here.</summary>
    IEnumerator Welcome()
    {
        yield return startLoad;
        // StartLoad also ends after a failed login, and then there is no town to explain.
        if (isUpdate)
            yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintClanLabel);
    }

    /// <summary>
    /// A new array at each call but the same four objects, so OnDestroyed unregisters just those
    /// that were registered.
    /// </summary>
    IMessageHandler[] Handlers => [characterMessageHandler, changeObjectMessageHandler, changeBgMessageHanlder, townInfoMessageHandler];

    // Coming in

    IEnumerator StartLoad()
    {
        yield return SetupClanEmblem();
        yield return thumbnails.Prepare(GameConst.ClanMemberCountMax);
        Characters.SetupNamePlate(namePlate, namePlateRoot);
        // BindMap needs the map's scenes, so it waits for them.
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync());
        BindMap();

        yield return Clan.LoginCoroutine(Refuse, static () => Clan.SetError("ERROR_TEXT_00900031"));
        if (!Clan.IsLogin)
        {
            Clan.SetError("ERROR_TEXT_00900034");
            yield break;
        }
        yield return Clan.GetClanInfoCoroutine(Refuse);
        yield return Clan.GetAddRequestCoroutine(Refuse);
        // The login alone isn't enough: a statue can be assigned once the player himself is
        // registered.
        yield return Wait.Until(() => Characters.IsRegisted(Clan.userId));
        yield return Characters.AssignStatueCoroutine(Clan.userId);
        if (!Characters.IsMyInfoEnable)
        {
            Clan.SetError("");
            yield break;
        }
        ShowOwnCharacter();
        // Last, because OnFrame now touches the map, the camera and the own character.
        isUpdate = changeBgMessageHanlder.IsActive = true;
        if (townInfoMessageHandler.IsLeaderChange)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single,
                townInfoMessageHandler.NewLeaderId == Clan.userId ? "Clan_LeaderChangeMe" : "Clan_LeaderChange", "ClanOkText_01");
    }

    static void Refuse(Status status) => Clan.SetError(GetResponseErrorMsg(status, ClanRequestScene.ClanHome));

    /// <summary>
    /// Needs the map's scenes loaded and Clan.backgroundId up to date. The handler's list of places
    /// is refilled, not replaced.
    /// </summary>
    void BindMap()
    {
        map = TownMap.Bind(Clan.backgroundId);
        changeObjectMessageHandler.clanObjectPositionList.Clear();
        changeObjectMessageHandler.clanObjectPositionList.AddRange(map.Places);
        map.SetTime(!Characters.IsVimpire);
    }

    /// <summary>
    /// Needs the own character to be there, as both ! assume; StartLoad asks IsMyInfoEnable first.
    /// A change of background calls it again, so that camera and way start from where he stands
    /// now.
    /// </summary>
    void ShowOwnCharacter()
    {
        var own = Characters.MyInfo!.Character!;
        townCamera.Watch(own.Object);
        way.Begin(own.Object.Position);
        map?.SetTime(!Characters.IsVimpire);
    }

    // Each frame

    protected override void OnFrame()
    {
        if (!Clan.IsSetup)
            return;
        // Asked before isUpdate, so that a failure during loading is dealt with too. The message
        // is used before Cleanup.
        if (Clan.ErrorMessageHandlerInstance is { IsError: true } errors)
        {
            UpdateErrorHandling(errors.ErrorMessage!);
            errors.Cleanup();
            return;
        }
        if (!isUpdate)
            return;
        CheckMaintenance();
        UpdatePanels();
        if (Runs(backgroundChange))
            return;
        if (changeBgMessageHanlder.IsChange)
            backgroundChange = Start(ChangeBackground());
        else
            UpdateCharacters();
    }

    void UpdateCharacters()
    {
        Characters.Update();
        map?.SetTime(!Characters.IsVimpire);
        // One statue at a time: the next user is asked for when the last routine is done.
        if (!Runs(characterLoad) && Characters.GetReadyToLoadUserId() is { } next)
            characterLoad = Start(Characters.AssignStatueCoroutine(next));
        if (Characters.MyInfo is not { isEntry: true, Character: { } own })
        {
            Clan.SetError("");
            return;
        }
        var stick = townCamera.OnGround(TownInput.Stick);
        // A stick pushed to (1, 1) has length 1.41 and counts as 1; at 0 it isn't touched.
        float strength = MathF.Min(1, stick.Length());
        GamePlayPadManager.Instance.SetStickState(new(stick.X, stick.Z), default, strength, touched: strength > 0);
        way.Update(own.Position, Clock.Delta);
    }

    /// <summary>Who touches himself waves, and the others see it.</summary>
    void OnTap(PointerEvent? e)
    {
        // Pressed at 10.0 and released at 10.2 it is a tap; released at 10.5 it isn't.
        if (!isUpdate || e is null || Clock.RealTime - startTouchTime > TapTime || Characters.MyInfo?.Character is not { } own
            || !townCamera.Shows(own.Object, e.Position))
            return;
        own.ChangeActionSetDirect(GameConst.ClanReactionActionName, 0, ActionSetPriority.ActionFlow);
        ClanManager.ActionNotify();
    }

    void CheckMaintenance()
    {
        // While another box is open the time isn't noted, so the text follows as soon as that box
        // is gone.
        if (!townInfoMessageHandler.IsMaintenance || Clock.RealTime - maintenanceInfoLastTime < MaintenanceInfoInterval
            || CommonUIManager.Instance.HasTextBox)
            return;
        maintenanceInfoLastTime = Clock.RealTime;
        TouchManager.Instance.Clear();
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, townInfoMessageHandler.MaintenanceMessage,
            "Client_Mes_OK");
    }

    /// <summary>The clan has moved. The load screen covers it, and windows close with the old town.</summary>
    IEnumerator ChangeBackground()
    {
        const string reason = "background change";
        changeBgMessageHanlder.IsProcessBreak = true;
        try
        {
            yield return Wait.ForPlayer(static () => !GwSystem.GwUI.UIManager.ButtonTouchLock && !LoadingManager.Instance.IsLoading);
            // Added before the load begins, it keeps the load screen up until finally removes it,
            // so the new map is bound beneath it.
            LoadingManager.Instance.AddLoadExtensionReason(reason);
            ClanSceneChanger.SceneChange(ClanSceneChanger.SceneType.ChangeBg, changeBgMessageHanlder.backgroundId, clearHistory: false);
            // Waits just for the part before the extension, as the rest waits for this routine.
            yield return Wait.While(static () => LoadingManager.Instance.IsLoadingBeforeExtensionWait);
            // Has to come before BindMap, which reads it.
            Clan.backgroundId = changeBgMessageHanlder.backgroundId;
            BindMap();
            changeObjectMessageHandler.UpdateClanObject();
            ShowOwnCharacter();
        }
        finally
        {
            changeBgMessageHanlder.IsProcessBreak = false;
            LoadingManager.Instance?.RemoveLoadExtensionReson(reason);
        }
    }

    // What goes wrong

    void UpdateErrorHandling(MessageError error)
    {
        isUpdate = false;
        // && binds first: on the way home no further error matters, while a running relogin holds
        // back just another Reconnect. A ForceQuit still gets through.
        if (Runs(forceJump) || error.ErrorLevel == MessageError.Level.Reconnect && Runs(relogin))
            return; // somebody sees to it already
        bool isStarting = Runs(startLoad);
        Clan.Shutdown();
        switch (error.ErrorLevel)
        {
            case MessageError.Level.FatalError: // the error screen stands over the town already
                break;
            case MessageError.Level.ForceQuit:
                forceJump = Start(GoHome(error.Message));
                break;
            // A line lost during the first load isn't tried again; the player goes home.
            case MessageError.Level.Reconnect when isStarting:
                forceJump = Start(GoHome("ERROR_TEXT_00900030"));
                break;
            case MessageError.Level.Reconnect when !Runs(relogin):
                relogin = Start(Relogin());
                break;
        }
    }

    IEnumerator Relogin()
    {
        Characters.ForgetOthers();
        yield return Wait.While(static () => Clan.IsLeaving, "the answer whether he may leave");
        var player = Api.Ask(new UserInfoRequest());
        yield return player;
        // A failed request proves nothing, so the login is tried all the same.
        if (player is { Succeeded: true, Param.userInfo.IsJoinClan: false })
        {
            Clan.SetError("Clan_ThrownOut"); // the channel would refuse him, and that leads to the title
            yield break;
        }
        yield return Clan.LoginCoroutine(Refuse, null);
        // The line may have broken again since the login, so both are asked.
        if (!Clan.IsLogin || !ClanSocketProxy.IsConnecting)
        {
            Clan.SetError("ERROR_TEXT_00900034");
            yield break;
        }
        if (Characters.MyInfo?.Character is { } own)
            ClanManager.MoveNotify(own.Position); // his last steps may be lost with the old line
        isUpdate = true;
    }

    /// <param name="message">Empty if there is nothing to say.</param>
    IEnumerator GoHome(string message)
    {
        // Stopped first, so that none of them goes on with the town while the player reads.
        foreach (var routine in (Routine?[])[characterLoad, backgroundChange, relogin])
            routine?.Stop();
        if (message != "")
        {
            bool isRead = false;
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, message, "ClanOkText_01",
                callback: _ => isRead = true);
            yield return Wait.ForPlayer(() => isRead);
        }
        LoadingManager.Instance.StartLoad(ScneType.Mypage, LoadUIController.LoadType.Normal);
        startLoad?.Stop(); // it holds the load screen until here
    }

    protected override void OnDestroyed()
    {
        TouchManager.Instance?.SetVirtualKey(null, null);
        // The manager may be gone already; then nothing is left to unregister or log out from.
        if (Clan is null)
            return;
        // The handlers leave before they are cleaned up, so no message reaches one that is half
        // gone.
        foreach (var handler in Handlers)
            Clan.Unregister(handler);
        Characters.Cleanup();
        changeObjectMessageHandler.Cleanup();
        thumbnails.Release();
        DestroyClanEmblem();
        Clan.Logout();
        Clan.Cleanup(true);
    }
}
