namespace Qov;

/// <summary>The start of every run.</summary>
public static class AppMain
{
    /// <summary>The scene in which the run began; developers may begin in any.</summary>
    public static string startActiveSceneName { get; private set; } = "";

    /// <summary>Scenes that lie over all screens.</summary>
    public static IReadOnlyList<string> Overlays { get; } = ["LoadResidentUI", "TouchEffectUI", "transitionUI"];

    public static bool IsDefaultLaunch => startActiveSceneName == "Manager";

    /// <summary>Called once, with the first scene loaded: brings in the root and what lies over all screens.</summary>
    public static void Initialize()
    {
        startActiveSceneName = Scenes.Active.Name;
        if (!IsDefaultLaunch)
        {
            foreach (var scene in Scenes.All)
                Scenes.Unload(scene);
            Scenes.LoadNow("Manager");
        }
        TextManager.Instance.SetupInApp(); // the logo has a name
        foreach (string overlay in Overlays)
            Scenes.LoadNow(overlay);
        LoadingManager.Instance.StartLoad(IsDefaultLaunch ? ScneType.Logo : ScneType.InitialLoad, LoadUIController.LoadType.Blank);
    }
}
