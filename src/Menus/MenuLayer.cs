/*
 * Connects the menus to the rest of the program. Register first lets FightLayer, ActionLayer and
 * TurnLayer register, then adds this layer's managers, tables and Lua data types, and last fills
 * the hooks for developer tools, clan jumps, loading at the title and the return to it. The
 * lambdas among these hooks reach for a manager's Instance only when they are called, not while
 * registering.
 */
using GwSystem.GwScript;

namespace Qov;

/// <summary>What this layer gives to the ones below it, each thing at its numbered place.</summary>
public static class MenuLayer
{
    /// <summary>
    /// The entries hold the CreateInstance methods themselves, not finished managers. Frame is a
    /// number apart from the place and need not rise with it: ClanManager has place 52 and frame
    /// 30, ClanObjectManager place 53 and frame 29.
    /// </summary>
    static readonly ManagerPlace[] managers =
    [
        new(5, OptionSettingManager.CreateInstance),
        new(8, Socket.SocketManager.CreateInstance, Frame: 4),
        new(31, LuaStateManager.CreateInstance),
        new(37, FormationSceneManager.CreateInstance, Frame: 26),
        new(38, BuildSceneManager.CreateInstance, Frame: 27),
        new(39, GashaSceneManager.CreateInstance, Frame: 28),
        new(46, UserDataManager.CreateInstance),
        new(50, GameScriptManager.CreateInstance, Frame: 33),
        new(52, ClanManager.CreateInstance, Frame: 30),
        new(53, ClanObjectManager.CreateInstance, Frame: 29),
        new(54, InAppPurchaseManager.CreateInstance),
        new(59, NgWordManager.CreateInstance),
        new(61, RankingDataManager.CreateInstance),
    ];

    public static void Register()
    {
        FightLayer.Register();
        ActionLayer.Register();
        TurnLayer.Register();
        ManagerRegister.Add(managers);
        MasterTables.Add(MenusTables.AddTo);
        TouchManager.DeveloperTools = static host => host.Add<DebugButtonController>();
        LoadingManager.ClanJump = static () => ClanManager.Instance.Jump();
        DataAsset.Register<QOVLuaCommand>();
        DataAsset.Register<QOVLuaText>();
        TitleLoad.AfterArchives["store"] = static () => InAppPurchaseManager.Instance.InitIAP();
        ReturnToTitle.Steps.Add(212, "purchases", static () => InAppPurchaseManager.Instance.Abandon());
        ReturnToTitle.Steps.Add(410, "gacha tags", GashaSceneManager.AddTags);
        // SetGraphicsSetting also sets the frame rate, so this one step applies both saved options
        // again.
        ReturnToTitle.Steps.Add(504, "options", static () => OptionSettingManager.Instance.SetGraphicsSetting());
    }
}
