using GwSystem.GwFrameWork;
using Qov.Content;
using Qov.Engine;
using static Qov.SceneChangeParam;

namespace Qov.Desktop;

/// <summary>Finds the way to any screen: answers what asks, taps what leads on, and opens the rest as its button would.</summary>
sealed class Road(Player player)
{
    const double Patience = 300;
    const string StorySkip = "ScriptUIController/skipButton", HintSkip = "ScriptUIController/skipHintButton";

    /// <summary>What a player taps when it shows up, whatever he is on the way to. The first one that answers is tapped.</summary>
    static readonly string[] answers =
    [
        "singleWindow/button", "multiWindow/yesButton", "daily/skipButton", "single/skipButton", "takeButton",
        "acceptButton", "firstAllEnterButton", "secondEnterButton", "uiBtn_Next",
        "touchUI", StorySkip, HintSkip, // films and stories
        "choice0", "touchEventScreen",
        "existingButton", // who was cut off before he had his key
    ];

    /// <summary>What he taps only if he didn't want to be there: at the title, and on notices that opened themselves.</summary>
    static readonly string[] onTheWay = ["skipButtonStatue", "TitleUIController/startButton", "InformationUIController/closeButton",
        "GashaResultController/doneButton"];

    /// <summary>Screens that show what was chosen before: where the play that chooses begins, and what it taps; with ? only if it can.
    /// </summary>
    static readonly Dictionary<string, string> plays = new()
    {
        ["Gasha"] = "Mypage buttonList/summon",
        ["GashaStage"] = "Gasha GashaGroupUIController[0] third/button gashaCheckEnter",
        ["GashaStageMind"] = "Gasha GashaGroupUIController[1] second/button gashaCheckEnter",
        ["GashaResult"] = "GashaStage skipButtonStatue",
        ["GashaResultStatue"] = "GashaResult cell0/button",
        ["GashaResultMind"] = "Gasha GashaGroupUIController[1] second/button gashaCheckEnter",
        ["UserDataUI"] = "Option myData",
        ["VorlanQuestChapterSelect"] = "VorlanQuestCategorySelect storyVorlanButton",
        ["ChapterLock"] = "VorlanQuestCategorySelect buttonEvent chapter[0]",
        ["StageList"] = "VorlanQuestChapterSelect chapter[0]",
        ["VorlanQuestStageSelect"] = "StageList mapButton",
        ["VorlanStageSelectInformationUI"] = "StageList stage[0]",
        ["VorlanSupportSelectUI"] = "VorlanStageSelectInformationUI startVorlanButton",
        ["DeskByHand"] = "VorlanQuestChapterSelect modeSwitch chapter[0] stage[0] startVorlanButton gotoFormationButton",
        ["DTBattle"] = "VorlanSupportSelectUI vorlanStartButton buttonWaitTouchArea skillButtonControllerList/button[0]",
        ["BattlePauseUI"] = "DTBattle pauseButton",
        ["BattleStatueAttribute"] = "BattlePauseUI areaInfoButton",
        ["PvpRing"] = "PvpHome ringButton",
        ["Rivals"] = "PvpHome sortieButton",
        ["RaidBattleResultUI"] = "VorlanQuestCategorySelect Guest/button",
        ["VorlanQuestChapterSelectEvent"] = "VorlanQuestCategorySelect leftArrow event1/buttonEvent",
        ["Shop3"] = "VorlanQuestChapterSelectEvent eventShopButton",
        ["EventPoints"] = "VorlanQuestCategorySelect leftArrow leftArrow event2/buttonEvent rewardCheckButton",
        ["EventRanking"] = "VorlanQuestCategorySelect leftArrow leftArrow event2/buttonEvent eventRankingButton",
        ["TowerFloor"] = "VorlanDungeonTop EnterButton",
        ["TowerEnd"] = "TowerFloor retireButton multiWindow/yesButton",
        ["VorlanDungeonReward"] = "VorlanDungeonTop rewardCheckButton",
        ["VorlanDungeonCardSelect"] = "TowerFloor nextButton multiWindow/yesButton",
        ["RankingUI"] = "PvpHome rankingPageButton",
        ["RankingRewardListUI"] = "RankingUI rewardCheckButton",
        ["VSPointRewardListUI"] = "PvpHome rewardPageButton",
        ["VSBattleVSCutUI"] = "Rivals rival[0] multiWindow/yesButton",
        ["VSBattleResultCutUI"] = "DTVSBattle autoButton",
        ["DTVSBattle"] = "Rivals rival[0] multiWindow/yesButton skillButtonControllerList/button[0]",
        ["BattleResultNews"] = "BattlePauseUI resumeButton speedButton autoButton newsUIController/yesButton",
        ["BattleResultUI"] = "BattleResultNews closeButton",
        ["UnitInfoUI"] = "StatueBuildSelect UnitThumb[0] detailButton",
        ["StatueBuildHome"] = "StatueBuildSelect UnitThumb[0] decideButton",
        ["UseMindSelectUI"] = "StatueBuildHome useMindButton selectMaterialButton UseMindSelectUIController/UnitThumb[0]",
        ["MindBuildHome"] = "MindBuildSelect UnitThumb[0] decideButton",
        ["StatueFavourite"] = "StatueBuildSelect UnitThumb[1] favoriteButton[1]",
        ["StatueSelectUI"] = "FormationStatueMind statueChangeButton",
        ["MindSelectUI"] = "FormationStatueMind mindChangeButton",
        ["AssistStatueSelectUI"] = "FormationStatueMind assistChangeButton",
        ["AssistAbilities"] = "AssistStatueSelectUI autsetButton autosetTypeButtonList/Button[0] abilityDetailButton",
        ["AssistAbilityInfoUI"] = "AssistAbilities assistDetailButton",
        ["DeskInfo"] = "FormationSimpleTop teamPanelGroupList[0]/placeButton infoButton",
        ["FormationStatueDetailUI"] = "FormationStatueMind infoButton",
        ["FormationMindDetailUI"] = "FormationMindSale mindSelectUI/UnitThumb[0] detailInfoButton",
        ["TeamsByHand"] = "FormationGrowth oldModeButtonEvents",
        ["MemberByHand"] = "TeamsByHand teamPanelGroupList[0]/placeButton",
        ["MindFavourites"] = "MindBuildSelect tidyButton UnitThumb[0] UnitThumb[1] favoriteButton[1]",
        ["BuildMovie"] = "StatueBuildHome plusButton[0] buildStartButton",
        ["StatueBuildResult"] = "BuildMovie skipButton",
        ["MindBuildResult"] = "MindBuildHome ?resetButton plusButton[0] buildStartButton skipButton",
        ["GrowthTreeBoard"] = "GrowthTree decideButton",
        ["AwakeMovie"] = "GashaResult doneButton",
        ["EvolutionDetail"] = "EvolutionSelect evoDetailButton",
        ["EvolutionQuestion"] = "EvolutionDetail preEvolutionButton",
        ["EvolutionMovie"] = "EvolutionQuestion doEvolutionButton",
        ["GrowthTreeSquare"] = "GrowthTreeBoard strike_02/tipButton",
        ["GrowthTreeOpened"] = "GrowthTreeSquare statueInfoOpenDecide masteryCheckDecide",
        ["Clan"] = "ClanEntrance applyButton",
        ["ClanDetailUI"] = "Clan detailButton",
        ["ClanPointListUI"] = "Clan eventPanel",
        ["ClanEditUI"] = "Clan deskButton",
        ["ClanDonationUI"] = "Clan foundationButton",
        ["ClanCheckPolicyUI"] = "Clan chatButton",
        ["ClanChat"] = "ClanCheckPolicyUI btnAgreement",
        ["SortUI"] = "StatueDictionary sortTypeButton",
        ["NarrowDownUI"] = "StatueDictionary narrowDownButton",
    };

    /// <summary>What only a start shows, what can't be left again, and what needs a reason: a battle by hand, somebody who wakes.</summary>
    static readonly ScneType[] passed =
    [
        ScneType.Logo, ScneType.InitialLoad, ScneType.TitleMovie, ScneType.TitleLoad, ScneType.Download, ScneType.Script,
        ScneType.ErrorScene, ScneType.Battle, ScneType.VSBattle, ScneType.AwakeMovie, ScneType.AwakeMovieOnOtherScene,
        ScneType.EvolutionMovie,
    ];

    /// <summary>Play by themselves, or hold the back key: they are never at rest.</summary>
    static readonly ScneType[] shows =
    [
        ScneType.GashaStage, ScneType.BuildMovie, ScneType.AwakeMovie, ScneType.EvolutionMovie, ScneType.VorlanDungeonCardSelect,
    ];

    /// <summary>Plays by itself, as often as one likes, and a tap would end it.</summary>
    const string Staged = "LoginBonusUI";

    /// <summary>Scenes that belong to others, or that no player opens.</summary>
    static readonly string[] parts =
    [
        "Manager", "ResidentUI", "RewardUI", "LoadUI", "LoadResidentUI", "TouchEffectUI", "transitionUI", "TutorialUI", "MultiWindowUI",
        "WebViewUI",
        "CheckVersionUI", "Gallery", "EffectGallery", "BattleBenchUI", "ModelViewer", "Playground", "MovieTest",
        "LoginBonusUI", "NameEntryUI", "ResourceDownloadTitleUI", "SelectSaveDataUI",
        "BattleStartCutUI", "BattleBossCutUI", "BattleFinishCutUI", "BattleFailedCutUI", "BattleResultCutUI", "BattleContinueUI",
        "DTSpecialSkill", "SpecialSkill", "BattleEvent", "VSBattleFinish", "ClanCheckPolicyUI",
        "RaidStartsCutINUI", "RaidBattleResultUI", "VSBattleVSCutUI", "VSBattleStartCutUI", "VSBattleFinishCutUI", "VSBattleResultCutUI",
    ];

    /// <summary>One battle brings them all, when everything else has been seen.</summary>
    static readonly string[] battles = ["DTBattle", "BattlePauseUI", "BattleResultUI", "DTVSBattle"];

    static string SceneFolder => Path.Combine(new ContentOptions().Source, "scenes");

    /// <summary>Then home leads straight in.</summary>
    static bool IsInClan => RequestResponseManager.Instance.responseCacheManager.userInfo is { IsJoinClan: true };

    static ScneType Here => GameSceneSetManager.Instance.CurrentSceneType;

    /// <summary>Every screen whose content is there: first those with a number, then the windows that buttons open by name.</summary>
    public static IEnumerable<string> All
    {
        get
        {
            var screens = SceneData.SceneSettings.Where(static pair => !passed.Contains(pair.Key) && Missing(pair.Value).Length == 0);
            var used = SceneData.SceneSettings.Values.SelectMany(static setting => setting.sceneNameList).Concat(parts).ToHashSet();
            var windows = Directory.EnumerateFiles(SceneFolder, "*.xml").Select(static file => Path.GetFileNameWithoutExtension(file))
                .Where(name => !used.Contains(name));
            string[] all = [.. screens.Select(static pair => $"{pair.Key}"), .. windows.Order(StringComparer.Ordinal)];
            return [.. all.Except(battles), .. battles];
        }
    }

    public void To(string screen)
    {
        if (IsOn(screen) && !IsCovered(screen))
            return;
        if (screen == nameof(ScneType.Clan) && Here < ScneType.Mypage)
            GoHome(); // it isn't known before whether he has one
        if (IsStage(screen) && !screen.Contains(' '))
            ToStage(screen);
        else if (screen == nameof(ScneType.Clan) && IsInClan)
            Play(screen, [nameof(ScneType.Mypage), "clanButton"]);
        else if (plays.TryGetValue(screen, out string? play) || (play = screen).Contains(' '))
            Play(screen, play.Split(' '));
        else if (Enum.TryParse(screen, out ScneType goal) && SceneData.GetSceneSetting(goal) is { } setting)
        {
            if (Missing(setting) is [var missing, ..])
                throw new PlayerException($"its scene {missing} isn't written yet");
            if (goal == ScneType.Mypage)
                GoHome();
            else if (goal != ScneType.Title)
                Open(() => LoadingManager.Instance.StartLoad(goal, LoadUIController.LoadType.Normal));
            Walk(() => IsOn(screen));
        }
        else if (IsWritten(screen))
        {
            Open(() => LoadingManager.Instance.StartAddSceneLoad(screen, LoadUIController.LoadType.Blank));
            if (screen == Staged)
                player.Wait(() => IsOn(screen) && !LoadingManager.Instance.IsLoading, screen);
            else
                Walk(() => IsOn(screen));
        }
        else
            throw new PlayerException($"there is no screen '{screen}'");
    }

    public static bool IsStage(string? screen) => screen?.StartsWith("STAGE_", StringComparison.Ordinal) == true;

    /// <exception cref="PlayerException">There is none of this name.</exception>
    public static (Server.Stage Stage, Server.Chapter Chapter) StageOf(string id)
    {
        var world = Client.ReadWorld();
        var known = world.Stages.Select(static stage => stage.stageId);
        return world.Stages.FirstOrDefault(stage => stage.stageId == id) is { } stage ? (stage, world.Chapter(stage.chapterId))
            : throw new PlayerException($"there is no stage '{id}'{Spelling.Suggest(id, known)}");
    }

    /// <summary>The list of its chapter, at this stage.</summary>
    void ToStage(string id)
    {
        var (stage, chapter) = StageOf(id);
        GoHome();
        var quest = VorlanQuestSceneManager.Instance;
        quest.Clear();
        int category = VorlanCategory.IsDaily(chapter.category) // they go by the name of the day
            ? (int)VorlanCategory.VORLAN_TYPE_DAILY_START + (int)Clock.Now.DayOfWeek : chapter.category;
        quest.ChooseCategory((VorlanCategoryType)category, chapter.stageType);
        quest.ChooseChapter(chapter);
        quest.ChooseStage(stage);
        quest.GoToVorlanStageScene(createDummyHistory: true);
        player.Step();
        Walk(() => IsOn(nameof(ScneType.VorlanQuestChapterSelect)));
    }

    static string[] Missing(SceneData.SceneSetting setting) => [.. setting.sceneNameList.Where(static scene => !IsWritten(scene))];

    static bool IsWritten(string scene) => ContentOptions.IsCarried || File.Exists(Path.Combine(SceneFolder, scene + ".xml"));

    static bool IsOn(string screen) =>
        Enum.TryParse(screen, out ScneType type) && SceneData.GetSceneSetting(type) is { } setting
            ? GameSceneSetManager.Instance.GetLatestSceneSet()?.SceneSetName == SetName(type, setting)
            : GameSceneSetManager.Instance.GetSceneSet(screen) is not null;

    static string SetName(ScneType type, SceneData.SceneSetting setting) => setting.isScneChange ? $"{type}" : setting.sceneNameList[0];

    /// <summary>Another window was opened over it.</summary>
    static bool IsCovered(string window) =>
        GameSceneSetManager.Instance.GetSceneSet(window) is { } own && GameSceneSetManager.Instance.GetLatestSceneSet() != own;

    void GoHome()
    {
        if (Fight.IsRunning)
            ForgetBattle();
        if (Here >= ScneType.Mypage)
            LoadingManager.Instance.JumpLoad(ScneType.Mypage);
        Walk(static () => Here == ScneType.Mypage && !IsOn("InformationUI"));
    }

    /// <summary>Neither this machine nor the server knows of it any more: home won't ask about it.</summary>
    void ForgetBattle()
    {
        dtbattle.BattleProxy.DisposeBattle();
        VorlanQuestManager.Instance.BreakOff();
        VorlanQuestSceneManager.ForgetInterruptedBattles();
        var reply = Api.Ask(new VorlanDestructionRequest { stageType = BattleType.DTBattle });
        player.Wait(() => !reply.IsConnecting, "the server to forget the battle");
    }

    void Open(Action open)
    {
        GoHome();
        open();
        player.Step();
    }

    void Play(string screen, string[] steps)
    {
        To(steps[0]);
        foreach (string button in steps[1..])
        {
            if (button.StartsWith('?'))
            {
                if (player.CanTap(button[1..]))
                    player.Tap(button[1..]);
                continue;
            }
            while (FirstStart.IsUnderWay() && !IsFree(button)) // a busy machine may make its content for long
                player.Step();
            AwaitBattle(button);
            player.Wait(() => IsFree(button), $"'{button}' on the way to {screen}");
            player.Tap(button);
        }
        bool isScreen = Enum.TryParse<ScneType>(screen, out _) || IsWritten(screen); // else a window inside one
        Walk(() => !isScreen || IsOn(screen));
    }

    /// <summary>A battle that plays itself takes longer than one waits for a button. After a defeat none comes.</summary>
    void AwaitBattle(string button)
    {
        for (double end = Clock.RealTime + Patience; Clock.RealTime < end && !IsFree(button); player.Step())
            if (Fight.Battle is not { IsAutoPlay: true, IsRunningBattleState: true } battle)
                return;
            else if (battle.nextSceneControllType == dtbattle.NextSceneControllType.ContinueCheck)
                throw new PlayerException("the battle was lost");
    }

    /// <summary>Whoever is somewhere for the first time is told a story before.</summary>
    bool IsFree(string button)
    {
        if (new[] { StorySkip, HintSkip }.FirstOrDefault(player.CanTap) is { } skip)
            player.Tap(skip);
        return player.CanTap(button);
    }

    static bool IsAtRest => shows.Contains(Here) ? !LoadingManager.Instance.IsLoading : !Idle.Held().Any();

    /// <summary>Lets what has just opened come to a stand.</summary>
    public void Rest()
    {
        if (shows.Contains(Here))
        {
            player.StepSeconds(2);
            return;
        }
        do
        {
            Walk(static () => true);
            player.StepSeconds(0.7); // nothing waits for what fades in, nor for the story of a first visit
        }
        while (Stories.IsRunning);
    }

    /// <summary>Answers all that asks until the screen is there and at rest.</summary>
    void Walk(Func<bool> isThere)
    {
        string said = "";
        for (double end = Clock.RealTime + Patience; !isThere() || !IsAtRest || Stories.IsRunning; player.Step())
        {
            if (Game.IsOver)
                throw new PlayerException("the game ended");
            if (FirstStart.IsUnderWay())
                end = Clock.RealTime + Patience; // a busy machine may make its content for long
            else if (Clock.RealTime > end)
                throw new PlayerException($"waited {Patience} s on {Here}; held are {string.Join(", ", Idle.Held())}{said}");
            if (answers.FirstOrDefault(player.CanTap) is { } answer)
            {
                if (answer.Split('/') is [var window, _] && window.EndsWith("Window", StringComparison.Ordinal))
                    said = $"; the game said \"{player.Read(window)}\"";
                player.Tap(HomeResumption.IsAsking ? "multiWindow/noButton" : answer); // an old battle leads elsewhere
            }
            else if (!isThere() && onTheWay.FirstOrDefault(player.CanTap) is { } next)
                player.Tap(next);
        }
    }
}
