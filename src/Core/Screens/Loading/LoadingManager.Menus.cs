using static Qov.LoadUIController;
using static Qov.SceneData;

namespace Qov;

/// <summary>From menu to menu nothing goes dark: the bars stay lit, and the next screen comes in over the last one.</summary>
public partial class LoadingManager
{
    /// <summary>The layer of header and footer.</summary>
    const int Bars = 50;

    /// <summary>The layer of the load screen. What lies before it, such as a dialog about a lost connection, is always seen.</summary>
    const int LoadScreens = 200;

    const double SecondsWithoutSign = 0.15; // its animation waits as long again, and longer

    /// <summary>Those of a battle, or with something to read or to wait for, bring their own load screen.</summary>
    static bool IsBetweenMenus(SceneChangeOption option) =>
        option is { loadTipsInfo: null, loadType: not (LoadType.Normal4 or LoadType.TimeWait or LoadType.ButtonWait) }
            && GetSceneSetting(option.sceneType) is { isMenu: true } && IsInMenus
            && !TransitionUIController.IsOpenWait; // a story has ended behind a wipe: the old menu must not come back

    /// <summary>The player is in no battle and no story.</summary>
    public static bool IsInMenus => GetSceneSetting(GameSceneSetManager.Instance.CurrentSceneType) is { isMenu: true };

    /// <summary>The player looks at something that he would miss if it went on without him.</summary>
    public static bool IsInShow => GetSceneSetting(GameSceneSetManager.Instance.CurrentSceneType) is { isShow: true };

    /// <summary>The next screen comes from the side of the button that leads there. A way back comes from the left.</summary>
    static void LeaveMenu(SceneChangeOption option, SceneSetting next)
    {
        var shared = GameSceneSetManager.Instance.ScenesThatStay(next.sceneNameList);
        Changeover.Begin(fromRight: option.AddHistory && Input.Pointer.X >= Picture.Width / 2,
            canvas => canvas.Space == CanvasSpace.Screen
                && (canvas.Order >= LoadScreens || (canvas.Order >= Bars && shared.Contains(canvas.Object.Scene))));
        LoadUIManager.Instance.OpenLoadUI(SecondsWithoutSign);
    }

    static void EnterMenu()
    {
        if (!Changeover.Covers)
            return;
        Changeover.End();
        LoadUIManager.Instance.CloseLoadUI();
    }
}
