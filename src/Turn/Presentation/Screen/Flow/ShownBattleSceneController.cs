/*
 * Leads a battle through all that is shown around its turns, as coroutines which the base class's
 * flow calls. An area loads behind a load screen that LoadReason holds closed, then the screen
 * opens, stories are told, a boss in front is introduced and the HUD is set up. After a defeat the
 * player is asked whether to go on. Subclasses decide how their kind of battle starts and ends,
 * and use Show and the end cuts for it. HUD mode, touch effects and time scale are shared with the
 * rest of the game, so steps that change them come in pairs.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>What the player sees between the turns of a battle, whatever it is about: load screens, introductions, its end.</summary>
public abstract class ShownBattleSceneController(BattleManager battle) : BaseBattleSceneController(battle)
{
    /// <summary>
    /// The load screen is held and released under this name, so both calls must use the same one.
    /// </summary>
    const string LoadReason = "BattleSceneController";

    /// <summary>
    /// Set only by the callback of a successful payment; OnContinueCheck clears it for each defeat
    /// and asks again while it is false.
    /// </summary>
    bool hasPaid;

    static LoadingManager Loading => LoadingManager.Instance;
    protected BattleSceneBaseControllerData Data => Battle.sceneControllData;

    /// <summary>The way into the current area. The first one waits for the player's touch.</summary>
    protected virtual SceneChangeOption CreateSceneChangeOption() => new()
    {
        sceneType = ScneType.DTBattle,
        loadType = sceneLoadCount == 0 ? LoadUIController.LoadType.ButtonWait : LoadUIController.LoadType.Normal4,
        loadTipsInfo = Data.GetStageInfo()?.questTips,
        vorlanLoadInfo = new(currentAreaIdx + 1, Data.GetAreaNum(), Data.GetGoalPurposeText(currentAreaIdx),
            VorlanQuestSceneManager.Instance.MakeLoadLines(Data.GetStageInfo(), currentAreaIdx)),
    };

    /// <summary>Also when an area was still loading.</summary>
    public override void Clean()
    {
        // Without this, leaving in the middle of a load would keep the load screen held with
        // nobody left to open it.
        Loading.RemoveLoadExtensionReson(LoadReason);
        BattleUIManager.Instance.EndField();
        VorlanQuestSceneManager.Instance.backupAutoMode = Data.backupAutoMode; // the next battle begins as the player left this one
    }

    // An area begins

    protected override IEnumerator OnBaseLoadWait()
    {
        CommonUIManager.Instance.CancelAllTextBox();
        CameraManagerProxy.Mode = CameraManagerProxy.CameraMode.DtBattle;
        // An earlier load must be over first, or its state would be taken for that of the load
        // started below.
        yield return Wait.Until(static () => !Loading.IsLoading, "the load before the battle");
        // Held before the load starts, so that the load comes to rest in LoadExtensionWait, the
        // state awaited below, instead of opening the screen by itself.
        Loading.AddLoadExtensionReason(LoadReason);
        var way = CreateSceneChangeOption();
        // Scenes whose archive isn't found are already left out, so the list can lack the map. The
        // same names, turned into archive names, say which bundles to load.
        var scenes = Data.GetSceneNameList(currentAreaIdx);
        way.AddSceneList(scenes);
        way.AddLoadAssetBundle(scenes.Select(BattleSceneBaseControllerData.ArchiveOf));
        way.downloadCallbackFunc = Data.DownloadResources;
        Loading.StartLoad(way);
        yield return Wait.Until(static () => Loading.State == LoadingManager.StateType.LoadExtensionWait, "the area's scenes");
        BattleUIManager.Instance.SetBattleUIManager();
        // The backdrop stands in exactly when the field isn't shown.
        BattleUIManager.Instance.battleUIManager?.ShowBackdrop(!BattleUIManager.Instance.Field.IsShown);
    }

    /// <summary>
    /// May be called twice for one area: the arena opens the screen early for its introduction, and
    /// OnAfterLoadWait calls it again.
    /// </summary>
    protected static void OpenLoadScreen() => Loading.RemoveLoadExtensionReson(LoadReason);

    protected internal override IEnumerator? OnStatueLoad(bool isFirst) => BattleUIManager.Instance.Field.LoadFigures(Battle, isFirst);

    protected override IEnumerator OnAfterLoadWait(bool isRestored)
    {
        Battle.Presentation.SetForcusCamera(); // a story may be told before anybody is shown: the room is seen from where one fights
        OpenLoadScreen();
        yield return Wait.While(static () => Loading.IsLoading, "the load screen to open");
        Battle.ShowHud(BattleUIEventType.InitMapSetting);
        // A restored battle doesn't tell the area's opening story again. The script of the stage's
        // effect, below, runs in either case.
        if (!isRestored && OnScriptRun(Battle.CurrentArea.areaEventId) is { } opening)
            yield return opening;
        if (Data.GetStageInfo()?.GetVorlanEffectInfo(currentAreaIdx) is { } effect)
            yield return OnScriptRun(effect.scriptId);
    }

    protected override IEnumerator OnLoadEndWait(bool isRestored, bool isStart)
    {
        PlayAreaBGM();
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOff, 0);
        // Only at the start of the battle, not on entering each later area.
        if (isStart)
            yield return Introduce(Battle.teamManager.GetBossTeamCharacterInfo());
        // The introduction leaves everybody but the boss hidden, so who is seen is settled again
        // from the formation, for both teams.
        Battle.UpdateFormationCharaShow(TeamType.Player);
        Battle.UpdateFormationCharaShow(TeamType.Enemy);
    }

    protected override IEnumerator OnStart(bool isStart)
    {
        // Tutorials run to their end before the HUD is set up and the start cut is shown.
        yield return TutorialManager.Instance.StartTutorials(TutorialFlagTable.LaunchType.AreaStart);
        Battle.ShowHud(BattleUIEventType.InitSetting);
        Battle.Presentation.SetForcusCamera();
        if (isStart)
            yield return OnBattleStartCut();
    }

    /// <summary>Says what the battle is about.</summary>
    protected virtual IEnumerator? OnBattleStartCut() => null;

    /// <summary>A boss who stands in front from the start is alone in the picture; a tap ends it.</summary>
    IEnumerator Introduce(TeamCharacterInfo? boss)
    {
        // No boss, or one who waits in the back, ends it here, before anybody's visibility is
        // touched.
        if (boss is not { IsFront: true })
            yield break;
        foreach (var member in Battle.teamManager.Members())
            Battle.ShowCharacter(member.handle, member == boss);
        yield return IntroduceAlone(boss);
    }

    /// <summary>Nobody else is seen.</summary>
    public IEnumerator IntroduceAlone(TeamCharacterInfo boss)
    {
        // Tap and coroutine share isRunning, so that only the first of them to end the
        // introduction has an effect: a second tap, or one that comes after the natural end, does
        // nothing. A tap removes the cut and asks the figure to skip, but the coroutine still
        // waits until the command is complete, and only then hides the touch area.
        GameSceneSetManager.Instance.AddScene(BossCut);
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(BossCut), "the boss's introduction");
        bool isRunning = true;
        Battle.ShowHud(BattleUIEventType.ShowTouchEventUI, new BattleUIEventCommand
        {
            onClickEventFunc = () =>
            {
                if (!isRunning)
                    return;
                isRunning = false;
                GameSceneSetManager.Instance.DeleteSceneSet(BossCut);
                Battle.Show(CharacterProxyEventType.BossIntroduceSkip, new BattleCharacterBaseCommand { handle = boss.handle });
            },
        });
        // Kept in a variable because its IsEventComplete is what the wait below reads; a skip goes
        // out as a command of its own.
        var introduction = new BattleCharacterBaseCommand { handle = boss.handle };
        Battle.Show(CharacterProxyEventType.BossIntroduce, introduction);
        yield return Wait.Until(() => introduction.IsEventComplete, "the boss's introduction");
        isRunning = false;
        // After a tap the scene has already been asked to go; this call covers the introduction
        // that ran to its end.
        GameSceneSetManager.Instance.DeleteSceneSet(BossCut);
        Battle.ShowHud(BattleUIEventType.HideTouchEventUI);
    }

    public const string BossCut = "BattleBossCutUI";

    public override IEnumerator OnScriptRun(string scriptPackName)
    {
        // Callers may pass the id of a story that doesn't exist: null or empty ends here, and HUD,
        // touch effects and speed stay as they are.
        if (string.IsNullOrEmpty(scriptPackName))
            yield break;
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOn, 0);
        TimeManager.TimeScale = 1; // a story has its own pace
        yield return Stories.Play(scriptPackName);
        // Undoes the time scale set for the story, so the battle goes on at its own speed and not
        // at 1.
        Battle.ResetBattleSpeed();
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOff, 0);
    }

    /// <summary>
    /// Null because there is nothing to wait for; only the music is brought back.
    /// </summary>
    protected override IEnumerator? OnStay()
    {
        PlayAreaBGM();
        return null;
    }

    protected void PlayAreaBGM()
    {
        // While a reversal is active its music takes the place of the area's, so a call in the
        // middle of one doesn't break it off.
        bool isReversed = Battle.reversalManager.IsActive();
        GameSoundUtil.PlayBGM(isReversed ? GameConst.DtBattleReversalBGMCueID : Battle.CurrentArea.bgmCueId);
    }

    // After a defeat

    protected override IEnumerator OnContinueCheck()
    {
        // Asks, pays and revives. Choosing anything but Stay leaves without payment or revival.
        // Staying starts the payment, and if that ends without its callback, the question is shown
        // again: hasPaid is still false and the loop goes round. Only a payment that went through
        // stores the new count and reaches the revival, which is awaited so that the battle
        // doesn't go on with the team still down.
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        PlayAreaBGM();
        hasPaid = false;
        do
        {
            yield return Show("BattleContinueUI", isForPlayer: true);
            if (Battle.nextSceneControllType != NextSceneControllType.Stay)
                yield break;
            yield return QuestEnd.PayContinue(count =>
            {
                hasPaid = true;
                Data.continueCount = count;
            });
        }
        while (!hasPaid);
        yield return BattleProxy.SendAndWaitEvent(BattleProxyEventType.ContinueRevive, new());
    }

    // The end

    /// <summary>Shows a scene over the battle until it takes itself off.</summary>
    protected static IEnumerator Show(string scene, bool isForPlayer = false, Action? loaded = null)
    {
        // The scene has to take itself off, since nothing here removes it. ForPlayer waits until
        // its condition is true and While as long as it is true, hence the negation in only one of
        // them. A scene that needs the player's hand goes through ForPlayer.
        GameSceneSetManager.Instance.AddScene(scene, () => loaded?.Invoke());
        yield return isForPlayer ? Wait.ForPlayer(() => !GameSceneSetManager.Instance.HasSceneSet(scene), $"{scene} to close")
            : Wait.While(() => GameSceneSetManager.Instance.HasSceneSet(scene), $"{scene} to end");
    }

    /// <summary>The one who won it stands alone, where the map wants him.</summary>
    protected IEnumerator BattleEndCut(ObjectHandle winner)
    {
        // All changes to the figures are made behind the closed wipe, which opens only at the end.
        yield return Wipe.Close();
        // Reversal and time actions are ended first, so that neither carries on into the picture
        // of the winner.
        Battle.reversalManager.EndMode(outPlay: false);
        Battle.timeActionManager.Reset();
        Battle.Show(CharacterProxyEventType.CharaBuffClear, winner);
        // In this order: hiding everybody afterwards would take the winner away as well.
        Battle.ShowAllCharacter(show: false);
        Battle.ShowCharacter(winner, true);
        if (Battle.GetCharacter(winner) is { } character)
        {
            // The winner may have fallen before the battle was decided, and has to be up again
            // before he is placed and takes his end pose.
            if (character.IsDead)
                Battle.Show(CharacterProxyEventType.ResurectionAction, winner);
            // On a map without this object he stays where he stood.
            if (Scenes.FindObject("ResultPivot") is { } place)
                Battle.Show(CharacterProxyEventType.SetPosCharacter,
                    new CharacterMoveCommand { handle = winner, pos = place.Position, rotate = place.Rotation });
            Battle.Play(CharacterManager.CreateActionSetCommand(winner, GameConst.BattleEndActionName, 0));
        }
        // Gives the new place and pose two frames to take effect before they can be seen.
        yield return Wait.Frames(2);
        yield return Wipe.Open();
    }

    /// <summary>And says a word.</summary>
    protected IEnumerator OnBattleResultCut()
    {
        // Asked once, so that the figure in the picture and the words under it belong to the same
        // person.
        var winner = Battle.battleLogManager.GetBattleSuccessPlayerHandle();
        yield return BattleEndCut(winner);
        yield return Show("BattleResultCutUI", loaded: () =>
        {
            // Looked up when the scene has loaded, so that it is there to receive the words. A
            // statue without a setting leaves the scene without any.
            string statue = Battle.teamManager.GetTeamCharacterInfo(winner)?.statueInfo.statueId ?? "";
            if (StatueSettingTable.GetSettingParametor(statue) is { } setting)
                CommonUIManager.Instance.PushEvent(new BattleResultCutUIController.EventData(setting.battleResultComment));
        });
    }
}
