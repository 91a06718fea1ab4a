namespace Qov;

/// <summary>The bar at the bottom of the menus: six buttons to their main screens.</summary>
public partial class FooterUIController : UIBase
{
    public enum ButtonType { Home, Formation, Vorlan, Clan, Gasha, Shop }

    static readonly ScneType[] targets = [ScneType.Mypage, ScneType.FormationGrowth, ScneType.VorlanQuestCategorySelect, ScneType.Clan,
        ScneType.Gasha, ScneType.Shop1];

    static readonly (ButtonType Button, HaltState Halt)[] halts =
        [(ButtonType.Shop, HaltState.Shop), (ButtonType.Clan, HaltState.Clan), (ButtonType.Gasha, HaltState.Gasha)];

    /// <summary>Where teams are made, too: they need the room, and a step away from there would drop what isn't saved.</summary>
    static readonly string[] closedOver = ["Option", "Shop1", "PvpHome", "PvpRing", "Clan",
        "FormationTop", "FormationSimpleTop", "FormationStatueMind"];

    /// <summary>In the order of <see cref="ButtonType"/>.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> buttonList;
    [Authored(Plays = "On WaitOpen Off>Wait")] Animator footerAnimator;
    [Authored(Plays = "Normal Disabled")] List<Animator> footerButtonAnimatorList;
    [Authored(Plays = "On Off")] Animator vorlanOpenAnimator;

    /// <summary>The mark at the button whose part of the game the player is in.</summary>
    [Authored] List<SceneObject> here;

    ScneType shownScreen;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        for (int i = 0; i < Math.Min(buttonList.Count, targets.Length); i++)
        {
            var button = (ButtonType)i;
            this.On(buttonList[i], () => Jump(button));
        }
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.VorlanOpenCheck, "");
        OnEventCallback(GameSceneSetManager.SceneEventType.Maintenance, ""); // what was closed before this bar came
    }

    protected override void OnFrame()
    {
        var screen = GameSceneSetManager.Instance.CurrentSceneType;
        if (screen == shownScreen)
            return;
        shownScreen = screen;
        if (screen != ScneType.Mypage && !closedOver.Contains(screen.ToString())) // home opens it itself, once it is done
            Open();
        if (PartOf(screen) is { } part)
            Mark(part);
    }

    /// <summary>Screens of a part of the game share their hundreds. Battles belong to none.</summary>
    static ButtonType? PartOf(ScneType screen) => ((int)screen / 100) switch
    {
        3 or 6 or 8 or 16 => ButtonType.Home,
        4 => ButtonType.Gasha,
        5 => ButtonType.Shop,
        7 => ButtonType.Clan,
        9 or 12 or 13 or 14 or 21 => ButtonType.Formation,
        10 => ButtonType.Vorlan,
        _ => null,
    };

    void Mark(ButtonType part)
    {
        for (int i = 0; i < here.Count; i++)
            here[i].Active = i == (int)part;
    }

    void Jump(ButtonType button)
    {
        var target = targets[(int)button];
        var now = GameSceneSetManager.Instance.CurrentSceneType;
        if (now == target || (button == ButtonType.Clan && now == ScneType.ClanEntrance))
            return;
        if (button == ButtonType.Gasha)
            GashaSceneManager.Instance.gashaGroupId = -1;
        Mark(button);
        LoadingManager.Instance.JumpLoad(target);
    }

    protected override void OnEventCallback(GameSceneSetManager.SceneEventType eventType, string? sceneName)
    {
        switch (eventType)
        {
            case GameSceneSetManager.SceneEventType.SceneShow when sceneName == "FooterUI":
                Open();
                break;
            case GameSceneSetManager.SceneEventType.SceneShow when closedOver.Contains(sceneName):
            case GameSceneSetManager.SceneEventType.CloseFooter:
                Close();
                break;
            case GameSceneSetManager.SceneEventType.VorlanOpenCheck:
                MarkQuests(TutorialManager.Instance.IsClearAllTutorial() && TutorialManager.Instance.IsVorlanCategoryUnLock());
                break;
            case GameSceneSetManager.SceneEventType.Maintenance:
                foreach (var (button, halt) in halts)
                    Enable((int)button, !MaintenanceManager.IsMaintenanceStatus(halt));
                break;
        }
    }

    /// <summary>The mark shows while a newly opened category has not been visited.</summary>
    void MarkQuests(bool shown)
    {
        vorlanOpenAnimator.ResetTrigger(shown ? "Off" : "On");
        vorlanOpenAnimator.SetTrigger(shown ? "On" : "Off");
    }

    void Enable(int button, bool enabled)
    {
        footerButtonAnimatorList[button].SetTrigger(enabled ? "Normal" : "Disabled");
        buttonList[button].Interactable(enabled);
    }

    public void Open() => Turn("On", "On", "WaitOpen");

    public void ImmediageOpen() => Turn("WaitOpen", "On", "WaitOpen");

    public void Close() => Turn("Off", "Off", "Wait");

    void Turn(string trigger, string there, string alreadyThere)
    {
        if (!footerAnimator.Is(there) && !footerAnimator.Is(alreadyThere))
            footerAnimator.SetTrigger(trigger);
    }
}
