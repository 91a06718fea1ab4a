using System.Collections;
using GwSystem.GwIO;
using GwSystem.GwUI;

namespace Qov.dtbattle;

/// <summary>The door to the turn-based battle: starts it, ends it, and passes on what its three parties tell each other.</summary>
public class BattleProxy : HostedSingleton<BattleProxy>
{
    public enum BattleManagerType { Local }

    BattleManager? battleManager;
    Action? disposeEndCallback;

    /// <summary>Makes the presentation of a battle; none while there is none to make.</summary>
    public static Func<BattleSceneBaseControllerData, IBattlePresentation>? CreatePresentation { get; set; }

    /// <summary>Takes what figures are told while no battle runs.</summary>
    public static IBattlePresentation Stage { get; set; } = new NoPresentation();

    /// <summary>None while no battle runs.</summary>
    public static BattleManager? BattleManager => Instance?.battleManager;

    protected override string GetObjectName() => "BattleProxy";

    public override void OnFrame() => battleManager?.Update(TimeManager.DeltaTime);

    public static void StartBattle(BattleSceneBaseControllerData sceneControllData)
    {
        Instance.disposeEndCallback = null;
        GameSoundUtil.SetupBattleSoundCue();
        Instance.HostComponent.Start(Instance.OnBattle(sceneControllData));
    }

    IEnumerator OnBattle(BattleSceneBaseControllerData data)
    {
        var backup = data.Mode == BattleMode.Vorlan ? DTBattleBackup.LoadBackupData() : new();
        battleManager = new(data, CreatePresentation?.Invoke(data), HostComponent) { backupData = backup };
        yield return battleManager.BattleRoutine();
        if (battleManager.IsStuck)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Battle_Stuck", "Client_Mes_OK");
        battleManager = null;
        // Not from here: this very routine is among those that the disposal stops.
        QovManager.Instance!.Start(OnDisposeBattle());
    }

    IEnumerator OnDisposeBattle()
    {
        DisposeBattle();
        var callback = disposeEndCallback;
        disposeEndCallback = null;
        callback?.Invoke();
        yield break;
    }

    /// <summary>The player leaves for the title in the middle of a battle, if there is one: it can be taken up again.</summary>
    public static void BreakOff()
    {
        if (BattleManager is not null)
            DisposeBattle();
    }

    /// <summary>Ends whatever battle there is. One that was still running can be taken up again.</summary>
    public static void DisposeBattle()
    {
        var proxy = Instance;
        proxy.HostComponent.StopRoutines();
        proxy.battleManager?.BattleDestroy(forceDestroy: true);
        proxy.battleManager = null;
        AssetVersionManager.Instance.RemoveIgnoreVersionCheck(GameConst.DT_BATTLE_ASSET_VERSION_IGNORE);
        GameSoundUtil.DisposeBattleSoundCue();
        CameraManagerProxy.Mode = CameraManagerProxy.CameraMode.ActionBattle;
        CameraManagerProxy.CurrentManager?.ResetParam();
        HistoryManager.Instance.ClearAllHistory();
        HistoryManager.ReleaseBackKey(UIManager.DefaultLockName);
        UIManager.ReleaseAllButtonTouch();
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOn, 0);
        TimeManager.TimeScale = 1;
        GwSystem.GwHardware.HardwareSettings.ScreenSleep(false);
        VorlanQuestSceneManager.Instance.EndBattle();
    }

    public static void SetDisposeEndCallbackFunc(Action callbackFunc) => Instance.disposeEndCallback = callbackFunc;

    public static void SendEvent(BattleProxyEventType eventType, EventMessageData sendData = default) =>
        BattleManager?.SendEvent(eventType, sendData);

    /// <summary>Ends once the battle has done it.</summary>
    public static IEnumerator SendAndWaitEvent(BattleProxyEventType eventType, BattlePlayCommand sendData)
    {
        if (BattleManager is not { } battle)
            yield break;
        battle.SendEvent(eventType, sendData);
        yield return dtbattle.BattleManager.Completion(sendData);
    }

    static IBattlePresentation Figures => BattleManager?.Presentation ?? Stage;

    public static void SendEventToCharacterProxy(CharacterProxyEventType eventType, EventMessageData sendData) =>
        Figures.PushEvent(eventType, sendData);
    public static void SendEventToCharacterProxy(CharacterProxyEventType eventType, CustomEventMessageData sendData) =>
        Figures.PushEvent(eventType, sendData);

    public static IEnumerator SendAndWaitEventToCharacterProxy(CharacterProxyEventType eventType, BattleCharacterBaseCommand sendData)
    {
        Figures.PushEvent(eventType, sendData);
        return dtbattle.BattleManager.Completion(sendData);
    }

    public static void SendEventToBattleUI(BattleUIEventType eventType, EventMessageData sendData = default) =>
        BattleManager?.ShowHud(eventType, sendData);
    public static void SendEventToBattleUI(BattleUIEventType eventType, BattleUICommand sendData) =>
        BattleManager?.ShowHud(eventType, sendData);

    /// <summary>The pause screen would be in the way of a decided battle, and of scenes that come and go.</summary>
    public static bool IsEnableOpenPause() =>
        BattleManager is { battleState: not BattleState.Result, nextSceneControllType: NextSceneControllType.Stay }
        && !GameSceneSetManager.Instance.HasSceneSet("BattleContinueUI") && !GameSceneSetManager.Instance.HasSceneSet("DTSpecialSkill");
}
