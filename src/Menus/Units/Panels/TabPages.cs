namespace Qov;

/// <summary>Pages of which one is shown, each under its tab.</summary>
public partial class TabPages : Component
{
    [Authored] List<BaseImgButtonCallbackEvent> tabButtonList;
    [Authored(Plays = "On Off")] List<Animator> tabButtonAnimatorList;
    [Authored] List<SceneObject> pageList;

    /// <summary>Lights go out when the tabs are hidden.</summary>
    bool isLit;

    /// <summary>Called when the player turns to another page.</summary>
    public Action? onTurned { get; set; }

    protected override void OnFirstFrame()
    {
        foreach (var (i, tab) in tabButtonList.Index())
            this.On(tab, () => Turn(i));
        Show(0);
    }

    protected override void OnDisabled() => isLit = false;

    protected override void OnFrame()
    {
        if (isLit)
            return;
        isLit = true;
        tabButtonAnimatorList.Light(pageList.FindIndex(static page => page.Active));
    }

    void Turn(int page)
    {
        if (pageList[page].Active)
            return;
        Show(page);
        onTurned?.Invoke();
    }

    void Show(int page)
    {
        isLit = false;
        foreach (var (i, shown) in pageList.Index())
            shown.Active = i == page;
    }
}

public static class Tabs
{
    /// <summary>Of several tabs the one that is open.</summary>
    public static void Light(this IReadOnlyList<Animator> tabs, int open)
    {
        foreach (var (i, tab) in tabs.Index())
        {
            tab.ResetTriggers();
            tab.SetTrigger(i == open ? "On" : "Off");
        }
    }
}
