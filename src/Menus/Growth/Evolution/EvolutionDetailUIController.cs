/*
 * Shows the preview of one statue's evolution and starts it. ShowUI fetches the reply, or takes it
 * from the dictionary, and puts it in shown, from which the toggles, the requirements, the
 * confirmation window and Evolve all read; it therefore has to run before any of them has
 * something to work on. Evolve leaves only the statue's unique id in BuildSceneManager and loads
 * the movie scene. Closing ends with OnExecBackDelegate, which hands control back to the owner.
 */
using System.Collections;

namespace Qov;

/// <summary>What would become of a statue: at once, at its highest level, with its whole tree. From here it evolves.</summary>
public partial class EvolutionDetailUIController : Component
{
    enum DetailType { Evolution, EvolutionMax, EvolutionMaxTree }

    [Authored] UIEventController uiEvent;
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] StatueNamePartUI nameGroup;
    [Authored] StatusValue hp, atk, def;
    [Authored] BaseTextBox levelText;
    [Authored] BaseToggleGroup detailTypeToggle;
    [Authored] EvolutionConditionUIController conditionUI;

    /// <summary>Asks once more; only for those who have all that it takes.</summary>
    [Authored] BaseImgButtonCallbackEvent preEvolutionButton;
    [Authored] EvolutionConditionWindowController confirmWindowUI;

    [Authored] BaseImgButtonCallbackEvent doEvolutionButton, infoButton;

    /// <summary>What hangs behind it while teams for battles by hand are made ready, and while those for battles of turns are.</summary>
    [Authored] List<SceneObject> modeBgList;

    /// <summary>
    /// Replies by the statue's unique id, kept as long as this component lives, so looking at the
    /// same statue again asks nothing. A failed request stores nothing and is made anew next time.
    /// </summary>
    readonly Dictionary<int, StatueEvolutionInfoResponse> evolutionInfoDictionary = [];
    StatueEvolutionInfoResponse shown = new();
    DetailType currentDetailType;

    /// <summary>Where one comes from.</summary>
    public Action? OnExecBackDelegate { get; set; }

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnCreate()
    {
        uiEvent.RegistCloseCallback(() => this.Do(Close()));
        this.On(preEvolutionButton, () => confirmWindowUI.OpenWindow(shown));
        this.On(doEvolutionButton, Evolve);
        this.On(infoButton, () => UnitInfoUIController.Show(Preview(currentDetailType)!));
        // The enum's values serve as toggle indices, 0 to 2 in declared order, so that order has
        // to match the toggles in the group.
        foreach (var type in Enum.GetValues<DetailType>())
            detailTypeToggle.AddListener((int)type, on =>
            {
                // Reacts only to the toggle that goes on; one that goes off must not bring its own
                // values back.
                if (on)
                    ShowValues(type);
            });
    }

    BaseStatueInfo? Preview(DetailType type) => type switch
    {
        DetailType.EvolutionMax => shown.afterEvolutionStatueInfoMax,
        DetailType.EvolutionMaxTree => shown.afterEvolutionStatueInfoTreeMax,
        _ => shown.afterEvolutionStatueInfo,
    };

    public IEnumerator ShowUI(StatueInfo statue)
    {
        if (!evolutionInfoDictionary.TryGetValue(statue.statueuId, out var preview))
        {
            var result = new ResponseResult();
            yield return Formation.Ask(new StatueEvolutionInfoRequest { statueuId = statue.statueuId }, result, reply => preview = reply);
            // Without a reply it stops before anything is switched on, so the object stays
            // inactive, which ShowDetailUI checks afterwards.
            if (preview is null)
                yield break;
            evolutionInfoDictionary.Add(statue.statueuId, preview);
        }
        shown = preview;
        Object.Active = true;
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
        UIUtil.UiWindowBgSelect(modeBgList, Formation.isDtEditMode);
        Formation.ShowAlone(Preview(DetailType.Evolution));
        conditionUI.UpdateUI(shown.prevBaseStatueInfo);
        preEvolutionButton.SetActive(EvolutionSceneController.CanEvolve(shown.prevBaseStatueInfo));
        // The toggle goes back to the first choice with its listeners told to keep still, so
        // ShowValues is called by hand right after.
        detailTypeToggle.SetIsOnTrigger(0, isOn: true, forceIgnoreCallRegistFunc: true);
        ShowValues(DetailType.Evolution);
        animator.ResetTriggers();
        uiEvent.PlayOpen();
        uiEvent.AddOpenHistory();
        // Holds the caller until the statue has loaded; the window itself is already opening by
        // then.
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the statue");
    }

    void ShowValues(DetailType type)
    {
        // Set even when there is nothing to show, as the info button looks up its statue by it.
        currentDetailType = type;
        if (Preview(type) is not { } statue || shown.prevBaseStatueInfo is not { } now)
            return;
        nameGroup.Setup(statue);
        levelText.SetIntegerText(statue.level);
        // The second number is the gain over the statue as it is now: 1200 hp after 900 gives 1200
        // and 300.
        hp.Show(statue.hp, statue.hp - now.hp);
        atk.Show(statue.atk, statue.atk - now.atk);
        def.Show(statue.def, statue.def - now.def);
    }

    IEnumerator Evolve()
    {
        // Asked again at the last moment with the gold and items of now, since the button's state
        // dates from ShowUI.
        if (!EvolutionSceneController.CanEvolve(shown.prevBaseStatueInfo))
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Evolution_Text_03", "Client_Mes_OK");
            // The message has to be dismissed first, or going back would happen behind it.
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox);
            HistoryManager.Instance.ExecBack();
            yield break;
        }
        // Can't be null here, because CanEvolve is false for null.
        BuildSceneManager.Instance.EvolutionStatueUId = shown.prevBaseStatueInfo!.statueuId;
        LoadingManager.Instance.StartLoad(ScneType.EvolutionMovie, LoadUIController.LoadType.Normal2);
    }

    IEnumerator Close()
    {
        // The closing animation has to end before the object goes inactive, and only then does the
        // owner hear of it.
        yield return uiEvent.WaitClose();
        Object.Active = false;
        OnExecBackDelegate?.Invoke();
    }
}
