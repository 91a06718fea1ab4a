using GwSystem.GwUtil;

namespace GwSystem.GwUI;

/// <summary>
/// The named touch locks. While any is held, buttons, lists, fields and the back key leave the player's touches alone.
/// </summary>
public static class UIManager
{
    /// <summary>Taken by a pressed button; given back by whatever the press leads to, at the latest by the next change of screen.</summary>
    public const string DefaultLockName = "DefaultLock";

    static readonly NamedLocks buttonTouchLockList = new("touch", blocksTouches: true);
    static Dictionary<string, double>? tmpButtonTouchLockList;

    static UIManager() => Game.Starting += Clear;

    public static bool ButtonTouchLock => buttonTouchLockList.IsHeld;

    public static void LockButtonTouch(string name) => buttonTouchLockList.Take(name);

    public static void ReleaseButtonTouch(string name)
    {
        buttonTouchLockList.Release(name);
        tmpButtonTouchLockList?.Remove(name);
    }

    public static bool IsLockButtonTouch(string name) => buttonTouchLockList.Has(name);

    public static void ReleaseAllButtonTouch()
    {
        buttonTouchLockList.Clear();
        tmpButtonTouchLockList?.Clear();
    }

    public static void Clear()
    {
        tmpButtonTouchLockList = null;
        buttonTouchLockList.Clear();
    }

    /// <summary>Gives back the shared lock and forgets what a dialog had set aside.</summary>
    public static void ClearDefault()
    {
        tmpButtonTouchLockList = null;
        buttonTouchLockList.Release(DefaultLockName);
    }

    /// <summary>Sets all locks aside, so that a dialog above them can be answered.</summary>
    public static void TmpReleaseAllButtonTouch() => tmpButtonTouchLockList = buttonTouchLockList.SetAside();

    /// <summary>Brings them back in place of those that were taken since.</summary>
    public static void TmpReturnAllButtonTouch()
    {
        if (tmpButtonTouchLockList is { } aside)
            buttonTouchLockList.BringBack(aside);
        tmpButtonTouchLockList = null;
    }

    public static new string ToString() => "Button Touch Lock : " + List(buttonTouchLockList.Names) +
        (tmpButtonTouchLockList is { } aside ? "\nButton Tmp Touch Lock : " + List(aside.Keys) : "");

    static string List(IEnumerable<string> names) => string.Concat(names.Select(static name => name + ","));
}
