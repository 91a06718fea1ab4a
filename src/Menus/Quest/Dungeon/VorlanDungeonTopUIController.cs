/*
 * Runs the tower screen as a set of modes held in the manager's uiType. Each change takes the same
 * path through Load: Request gets what the mode needs from the server, the pictures are loaded,
 * and UpdateUI shows the one child controller that fits. The children don't switch each other;
 * they ask the manager for another mode, and OnFrame notices that and runs Load again.
 */
using System.Collections;
using static Qov.VorlanDungeonManager;

namespace Qov;

/// <summary>The towers: the choice of one, the floor under way, and what the way has brought. One screen shows them in turn.</summary>
public partial class VorlanDungeonTopUIController : Component
{
    [Authored] VorlanDungeonTopSelectController dungeonSelectController;
    [Authored] VorlanDungeonTopStageSelectController stageSelectController;
    [Authored] VorlanDungeonTopClearController clearController, retireController;
    [Authored] VorlanDungeonTopStatusController statusController;

    readonly Thumbnails thumbnails = new();
    readonly DungeonPictures pictures = new();

    static VorlanDungeonManager Dungeon => VorlanDungeonManager.Instance;

    protected override void OnFirstFrame()
    {
        // Request and UpdateUI have no case for Non, so the screen would stay empty without a
        // starting mode.
        if (Dungeon.uiType == TopUIType.Non)
            Dungeon.SetTopUIType(TopUIType.DungeonSelect);
        this.Open(StartLoad());
    }

    protected override void OnDestroyed()
    {
        // Header and footer live in scenes of their own, so if a result has hidden them they must
        // be shown again when this screen goes.
        SetMenuDisp(true);
        thumbnails.Release();
        pictures.Release();
    }

    /// <summary>The mode changes in place.</summary>
    protected override void OnFrame()
    {
        if (Dungeon.TakeNextUIType())
            this.Do(Load());
    }

    IEnumerator StartLoad()
    {
        yield return thumbnails.Prepare(30);
        yield return Load();
        // Stands outside Load so that the tutorial is checked once per opening, after the first
        // mode is drawn, and not at every change.
        Start(TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintVorlanDungeonLabel));
    }

    IEnumerator Load()
    {
        yield return Request();
        // Follows Request, which can fill the list of towers. With an empty list nothing is loaded
        // and a later call can still do it; once loaded, the call returns at once.
        yield return pictures.Load(Dungeon.dungeonList);
        UpdateUI();
    }

    IEnumerator Request()
    {
        yield return Dungeon.RequestUserInfo();
        switch (Dungeon.uiType)
        {
            case TopUIType.DungeonSelect:
                yield return Dungeon.RequestDungeonList(selectedDungeonInfoMake: false);
                // A tower found to be cleared turns the visit into a result: its reward is fetched
                // and the mode set to Clear before UpdateUI reads it.
                if (!Dungeon.IsDungeonClear)
                    break;
                yield return Dungeon.RequestEarnReward();
                Dungeon.SetTopUIType(TopUIType.Clear);
                break;
            case TopUIType.StageSelect:
                // The battle is settled before the stages are requested, so that the list is asked
                // for after its outcome.
                if (Dungeon.returnBattle)
                    yield return Dungeon.ReturnFromBattle();
                yield return Dungeon.RequestDungeonStageList();
                break;
            case TopUIType.Retire or TopUIType.Clear:
                yield return Dungeon.RequestEarnReward();
                break;
        }
    }

    void UpdateUI()
    {
        // Read only now, because Request may have changed the mode.
        var type = Dungeon.uiType;
        bool isResult = type is TopUIType.Retire or TopUIType.Clear;
        SetMenuDisp(!isResult);
        statusController.SetDisp(!isResult);
        dungeonSelectController.SetDisp(type == TopUIType.DungeonSelect);
        stageSelectController.SetDisp(type == TopUIType.StageSelect);
        // Objects are switched on before the child's UpdateUI below, which sets animation triggers
        // and starts coroutines on them.
        clearController.Object.Active = type == TopUIType.Clear;
        retireController.Object.Active = type == TopUIType.Retire;
        switch (type)
        {
            case TopUIType.DungeonSelect: dungeonSelectController.UpdateUI(); break;
            case TopUIType.StageSelect: stageSelectController.UpdateUI(); break;
            case TopUIType.Clear: clearController.UpdateUI(); break;
            case TopUIType.Retire: retireController.UpdateUI(); break;
        }
    }

    /// <summary>Header and footer give way to a result.</summary>
    static void SetMenuDisp(bool flag)
    {
        foreach (string scene in (string[])["HeaderUI", "FooterUI"])
            foreach (var root in GameSceneManager.Instance.GetSceneRootGameObjects(scene) ?? [])
            {
                var group = root.Need<CanvasGroup>();
                // Transparency alone would leave the hidden buttons open to touches, so both
                // values change together.
                group.Alpha = flag ? 1 : 0;
                group.TakesTouches = flag;
            }
    }
}
