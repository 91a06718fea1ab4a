/*
 * Wires this layer into the game: Register hands over the table of manager factories, registers
 * the steps of the layer, then fills the hooks through which other classes reach the error,
 * loading and connection managers. The factories are only passed on here, not called, and the
 * hooks look up Instance when they run, so filling them needs no manager to exist yet. A hook does
 * need its manager by the time it is first called.
 */
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwSocial;
using GwSystem.GwSound;
using GwSystem.GwText;

namespace Qov;

/// <summary>What this layer gives to the ones below it, each thing at its numbered place.</summary>
public static class CoreLayer
{
    /// <summary>
    /// The first number and Frame are separate: ResourceManager is 27 in the list but 7 by Frame,
    /// between LoadingManager at 6 and GameSceneSetManager at 8. The numbers have gaps but no
    /// repeats within a kind, and an entry may have no Frame or FrameEnd at all.
    /// </summary>
    static readonly ManagerPlace[] managers =
    [
        new(1, ErrorManager.CreateInstance),
        new(2, SystemConfigManager.CreateInstance),
        new(3, TimeManager.CreateInstance, Frame: 1),
        new(4, SaveDataManager.CreateInstance),
        new(7, HttpManager.CreateInstance, Frame: 3),
        new(9, RequestResponseManager.CreateInstance, Frame: 5),
        new(10, LoadingManager.CreateInstance, Frame: 6),
        new(11, LoadUIManager.CreateInstance, Frame: 35),
        new(12, GameSceneSetManager.CreateInstance, Frame: 8),
        new(13, GameSceneManager.CreateInstance),
        new(14, TouchManager.CreateInstance, Frame: 9),
        new(15, SoundPlayerManager.CreateInstance, Frame: 10),
        new(19, EffectManager.CreateInstance, Frame: 13),
        new(27, ResourceManager.CreateInstance, Frame: 7),
        new(28, ResourceUtility.CreateInstance),
        new(32, LocalStorageManager.CreateInstance, Frame: 25),
        new(34, TextManager.CreateInstance),
        new(41, HistoryManager.CreateInstance, Frame: 32),
        new(42, SkinChangeManager.CreateInstance),
        new(43, EffectController.CreateInstance, FrameEnd: 2),
        new(44, AssetVersionManager.CreateInstance),
        new(45, CommonUIManager.CreateInstance, Frame: 31),
        new(49, StatueObjectManager.CreateInstance),
        new(51, TutorialManager.CreateInstance),
        new(55, AffectTableManager.CreateInstance),
        new(57, StatueAndPedestalObjectManager.CreateInstance, Frame: 34),
        new(58, AchievementManager.CreateInstance),
        new(60, LocalPushNotificationManager.CreateInstance, Frame: 38),
        new(68, ResourceDownloadManager.CreateInstance),
    ];

    public static void Register()
    {
        ManagerRegister.Add(managers);
        CoreSteps.Register();
        FatalError.Shown = static (reason, label, code, showCode) => ErrorManager.Instance.SetError(reason, label, null, code, showCode);
        ResourceUtility.AskAddresses = FileAddresses.Ask;
        ResourceUtility.Started = static progress => LoadUIManager.Instance.AddLoadProgress(progress);
        // Either condition alone is enough: something is loading, or the loading manager is not in
        // show.
        Game.GoesOnUnseen = static () => LoadingManager.Instance.IsLoading || !LoadingManager.IsInShow;
        HistoryManager.IsConnecting = static () => RequestResponseManager.Instance.IsConnecting;
        // The first argument is dropped, so the text is read from the bytes alone.
        AssetKinds.Register(TextData.AssetKind, static (_, bytes) => TextData.Read(bytes));
    }
}
