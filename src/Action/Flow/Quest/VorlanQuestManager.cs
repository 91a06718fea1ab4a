/*
 * Carries a quest from the player's choice through its areas to its end. StartQuest prepares the
 * quest and its backup, and LoadArea hands the loading to the base's OnStartLoad, which ends by
 * setting Run. From then on OnRun updates the quest in each frame and answers its judgement with
 * the next area, the continue scene or the clearing steps. These steps share vorlanQuest and
 * currentAreaIdx; Clean resets both, so StartQuest cleans first and fills them afterwards.
 */
using System.Collections;
using static Qov.BattleManager;
using static Qov.LoadUIController;

namespace Qov;

/// <summary>Runs a stage that is fought in action: area after area, to its result and back to the quests.</summary>
public sealed partial class VorlanQuestManager : BattleSceneManager<VorlanQuestManager>
{
    const string PauseScene = "BattlePauseUI", ContinueScene = "BattleContinueUI";

    /// <summary>The player likes to watch: he does so in the next quest, too.</summary>
    bool statAutoMode;

    /// <summary>None outside a quest.</summary>
    public VorlanQuest? vorlanQuest { get; private set; }

    /// <summary>
    /// Counts from 0. Startup takes it from the backup, StartNextArea raises it, Clean sets it
    /// back.
    /// </summary>
    public int currentAreaIdx { get; private set; }

    /// <summary>Signs up here while its scene is there.</summary>
    public IBattleHud? battleUIController { get; set; }

    static VorlanQuestSceneManager Choice => VorlanQuestSceneManager.Instance;
    static TeamController? Team => TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam);

    public AreaInfo? GetCurrentAreaInfo() => vorlanQuest?.GetAreaInfo(currentAreaIdx);

    /// <summary>The first character who is one.</summary>
    public static CharacterObject? GetBossObj()
    {
        var all = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal);
        for (int i = 0; i < all.Count; i++)
            if (all[i] is CharacterObject character && character.Exists() && character.IsCharacterAttribute(CharacterAttribute.Boss))
                return character;
        return null;
    }

    /// <summary>
    /// Looks at the first existing boss alone: while that one lives this is null, whoever else has
    /// fallen.
    /// </summary>
    static CharacterObject? FallenBoss => GetBossObj() is { Status: { } status } boss && status.IsDead() ? boss : null;

    /// <summary>What the player has to do in this area, as a text's label.</summary>
    public string? GetCurrentAreaGoalPurposeText()
    {
        if (vorlanQuest?.stageInfo is not { } stage || GetCurrentAreaInfo() is not { } area)
            return null;
        // The stage's times replace the area's as a pair, not one by one. With a stage of limit 0
        // and endure 60 and an area of limit 90, the result is limit 0 and endure 60; the 90
        // doesn't count.
        bool hasStageTime = stage.limitTime > 0 || stage.endureTime > 0;
        int limit = hasStageTime ? stage.limitTime : area.limitTime, endure = hasStageTime ? stage.endureTime : area.endureTime;
        return VorlanAreaRule.TextOf(limit, endure, isBossRule: area.clearWaveNum != GameObjectSpawnManager.AllWaves);
    }

    // Into the battle

    /// <summary>Begins the stage that the player has chosen, or goes on where it was broken off.</summary>
    /// <param name="startFromScript">A story covers the picture.</param>
    public void StartQuest(bool startFromScript)
    {
        if (state != BattleSceneState.Stop)
            return;
        Clean();
        // After Clean, which would set it to null, and before Startup, which loads the backup for
        // it. LoadArea comes last because it reads the area index that Startup sets.
        vorlanQuest = new(Choice);
        Startup();
        LoadArea(startFromScript, isFirstLoad: true);
    }

    protected override void Startup()
    {
        base.Startup();
        BattleManager.Instance.battleMode = BattleManager.BattleMode.Vorlan;
        BattleManager.Instance.AutoMode = statAutoMode;
        BattleManager.Instance.continueCount = Choice.continueCount;
        BattleManager.Instance.LoadBattleBackup(vorlanQuest!);
        currentAreaIdx = BattleManager.Instance.battleBackup?.areaIdx ?? 0;
    }

    void LoadArea(bool isCovered, bool isFirstLoad)
    {
        InWipeType? wipe = isCovered ? null : GetCurrentAreaInfo()!.startWipe;
        // LoadAfter and StartProcess are iterators: the calls here only create them, and their
        // bodies run when OnStartLoad yields them. The scene option, however, is built at once, so
        // currentAreaIdx must be right before this line.
        HostComponent.Start(OnStartLoad(CreateSceneChangeOption(isFirstLoad), wipe, VorlanQuest.DisposeAreaSetup,
            LoadAfter(isFirstLoad), StartProcess(isFirstLoad)));
    }

    SceneChangeOption CreateSceneChangeOption(bool isFirstLoad)
    {
        var quest = vorlanQuest!;
        var option = new SceneChangeOption
        {
            sceneType = ScneType.Battle,
            loadType = isFirstLoad ? LoadType.ButtonWait : LoadType.Normal4,
            loadTipsInfo = quest.stageInfo?.questTips,
            vorlanLoadInfo = new(currentAreaIdx + 1, quest.areaInfoList.Count, GetCurrentAreaGoalPurposeText() ?? "",
                VorlanQuestSceneManager.Instance.MakeLoadLines(quest.stageInfo, currentAreaIdx)),
            downloadCallbackFunc = quest.DownloadQuestResources,
        };
        // Made a list because it is read twice, for the scenes and for their archives; ArchiveOf
        // turns "AreaA" into "areaa.bytes".
        var scenes = quest.GetUseSceneNameList(currentAreaIdx).ToList();
        option.AddSceneList(scenes);
        option.AddLoadAssetBundle(scenes.Select(BattleSceneUtil.ArchiveOf));
        return option;
    }

    /// <summary>The stage goes on behind him, but not before he lies.</summary>
    IEnumerator SeeFall(CharacterObject boss)
    {
        // Leaves Run first, or the next OnRun would meet the same success and start a second fall.
        Enter(BattleSceneState.Introduce, Mode.EndBattle);
        BattleManager.Instance.timeStopManager.EndAllTimeStop();
        yield return BattleSceneUtil.PlayBattleFinishCharaCut(boss, longExcelCamera: true);
        StartNextArea();
    }

    void StartNextArea()
    {
        // Raised before LoadArea, which takes the wipe, the scenes and the load screen's number
        // from it: from index 0 the player goes to index 1, shown as area 2.
        currentAreaIdx++;
        vorlanQuest?.Stop();
        BattleManager.Instance.SaveBattleBackup(isAreaBegin: true);
        LoadArea(isCovered: false, isFirstLoad: false);
    }

    // The fight

    protected override void OnRun()
    {
        base.OnRun();
        if (vorlanQuest is not { } quest)
            return;
        quest.Update();
        // Read in each frame after the update, so an answer has to leave Run or it would be given
        // again. The order of the successes matters: a fallen boss is shown before the next area,
        // the second case takes areas without one, and the last is reached only when no area
        // follows.
        switch (quest.BattleJudgeManager.LastJudgementState)
        {
            case VorlanJudgeState.Failure:
                Enter(BattleSceneState.Continue, Mode.EndBattle);
                BattleManager.Instance.SaveBattleBackup(isAreaBegin: false);
                PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
                GameSceneSetManager.Instance.AddScene(ContinueScene);
                break;
            case VorlanJudgeState.Success when quest.HasNextArea(currentAreaIdx) && FallenBoss is { } boss:
                HostComponent.Start(SeeFall(boss));
                break;
            case VorlanJudgeState.Success when quest.HasNextArea(currentAreaIdx):
                StartNextArea();
                break;
            case VorlanJudgeState.Success:
                Clear();
                break;
        }
    }

    protected override void Pause() => vorlanQuest?.Pause();
    protected override void Resume() => vorlanQuest?.Resume();

    /// <summary>
    /// OpenBattlePause asks this before it notes the wish, so a request during a load or under
    /// either scene is lost, not put off.
    /// </summary>
    public override bool IsEnableOpenBattlePause() => base.IsEnableOpenBattlePause()
        && !GameSceneSetManager.Instance.HasSceneSet(PauseScene) && !GameSceneSetManager.Instance.HasSceneSet(ContinueScene);

    protected override void OnOpenPauseUI()
    {
        // The base registers the pause and drops the wish, which keeps OnRun from opening the menu
        // again in the next frame.
        base.OnOpenPauseUI();
        var menu = new SceneChangeOption { AddHistory = false }; // it knows itself what back closes
        menu.AddScene(PauseScene);
        LoadingManager.Instance.StartAddSimpleLoad(menu);
    }

    // Out of it

    public override void Clean()
    {
        // AutoMode is read before base.Clean clears BattleManager. With no quest the block is
        // skipped, so the Clean at the start of StartQuest doesn't overwrite what statAutoMode
        // remembers.
        if (vorlanQuest is not null)
        {
            vorlanQuest.Stop();
            VorlanQuest.Dispose();
            statAutoMode = BattleManager.Instance.AutoMode;
            Choice.EndBattle();
        }
        vorlanQuest = null;
        currentAreaIdx = 0;
        base.Clean();
    }

    public void CleanAndDeleteSave()
    {
        // Clean itself doesn't ask for this, and a backup that stays is where Startup would take
        // the area from.
        SaveDataManager.Instance.DeleteBattleBackup();
        Clean();
    }
}
