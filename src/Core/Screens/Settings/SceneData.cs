/*
 * Tells for a screen number which scenes the screen shows, which archives it binds and how it
 * comes and goes. The archive arrays are computed first, by Archives, and the SceneSettings table
 * is then built from them. Its entries start from one of the helpers Screen, Show, Window or Bare,
 * where Show builds on Screen and Screen on Window, and change single properties through a with
 * expression. GetSceneSetting reads that table, and a smaller one leads from scene names to
 * screens. The resident scenes stand apart from both and are loaded and unloaded by their own pair
 * of methods.
 */
using GwSystem.GwFrameWork;
using static Qov.HistoryData;
using static Qov.ResourceConst;
using static Qov.SceneChangeParam.ScneType;
using static Qov.SceneData.SceneSetting.BgmChangeType;
using static Qov.SoundCueSheet.bgm;

namespace Qov;

/// <summary>What each screen is made of.</summary>
public static partial class SceneData
{
    /// <summary>
    /// Names are parted by exactly one space and carry no suffix, since Archives splits the text
    /// and appends ".bytes" to each piece. A doubled or trailing space would give an entry that is
    /// nothing but ".bytes".
    /// </summary>
    const string Desk = "scene_formation scene_formation_build_tree ui_formation ui_formation_build_tree";
    /// <summary>
    /// The second literal has to begin with its space, or effect_home_common and animation_union
    /// would run together into one name. Split, the text gives eight archives.
    /// </summary>
    const string Workshop = "scene_build scene_formation_build_tree ui_build ui_formation_build_tree effect_home_common"
        + " animation_union frameevents_union daiza";

    /// <summary>
    /// Has to stay above SceneSettings, as do the other arrays. Static fields get their values in
    /// the order of the text, so an array declared below the table would still be null when the
    /// table is built. Window turns null into an empty list, so the screen would lose its archives
    /// without any exception to show it.
    /// </summary>
    static readonly string[] mypage = Archives("scene_mypage ui_mypage", mypageBGAssetBundleNameList);
    /// <summary>
    /// The five Gasha screens, from GashaStage to GashaResultMind, use this one array, so a list
    /// added for one of them is bound for the others as well.
    /// </summary>
    static readonly string[] gasha = Archives("scene_gasha ui_gasha effect_gsh effect_home_common daiza", mindFrameAssetBundleNameList,
        costAssetBundleNameList);
    static readonly string[] shop = Archives("scene_shop ui_shop", costAssetBundleNameList);
    /// <summary>
    /// Shop3 takes the vorlan archives in place of scene_shop and ui_shop, which serve Shop1 and
    /// Shop2. Only the cost list is common to all three shops.
    /// </summary>
    static readonly string[] shop3 = Archives("scene_vorlan ui_vorlan", costAssetBundleNameList);
    static readonly string[] gallery = Archives("scene_gallery ui_gallery", pofudarinAssetBundleNameList);
    /// <summary>
    /// Starts from the same two gallery archives as the array above, but takes effect_home_common
    /// and daiza instead of the pofudarin list. Both dictionaries use it.
    /// </summary>
    static readonly string[] dictionary = Archives("scene_gallery ui_gallery effect_home_common daiza");
    static readonly string[] clanEntrance = Archives("scene_clan ui_clan");
    /// <summary>
    /// The entrance needs only the first two of these archives. The effects, instance objects and
    /// emblems come with the Clan screen itself.
    /// </summary>
    static readonly string[] clan = Archives("scene_clan ui_clan effect_clan", clanInstanceObjectBundleNameList,
        clanEmblemAssetBundleNameList);
    static readonly string[] option = Archives("scene_option ui_option");
    /// <summary>
    /// Serves FormationGrowth alone, which does without scene_formation and ui_formation; that is
    /// why the text doesn't begin with Desk.
    /// </summary>
    static readonly string[] growth = Archives("scene_formation_build_tree ui_formation_build_tree effect_home_common daiza",
        mindFrameAssetBundleNameList);
    /// <summary>
    /// Five entries of the table hold this very array, because Window stores the reference and
    /// makes no copy. Writing into the bundleNameList of one screen would change it for
    /// FormationTop, both StatueMind screens, FormationMindDetailUI and FormationSimpleTop
    /// together.
    /// </summary>
    static readonly string[] formation = Archives($"{Desk} effect_home_common daiza", mindFrameAssetBundleNameList);
    static readonly string[] mindSale = Archives($"{Desk} daiza");
    /// <summary>
    /// Equal to formation but for the mind frames, so it comes to six archives: four from Desk and
    /// two more.
    /// </summary>
    static readonly string[] statueDetail = Archives($"{Desk} effect_home_common daiza");
    static readonly string[] vorlan = Archives("scene_vorlan ui_vorlan");
    /// <summary>
    /// Used by Battle, whose entry also sets unReplaceCacheAB, so these archives come in beside
    /// what other screens have loaded and not in its place.
    /// </summary>
    static readonly string[] battle = Archives("scene_battle ui_battle image_effect", battleCutinAssetBundleNameList,
        kivakiAssetBundleNameLsit);
    /// <summary>
    /// Differs from battle only in leaving out kivakiAssetBundleNameLsit. A change to the named
    /// archives or the cut-ins of one usually has to be weighed for the other.
    /// </summary>
    static readonly string[] dtBattle = Archives("scene_battle ui_battle image_effect", battleCutinAssetBundleNameList);
    static readonly string[] build = Archives(Workshop);
    /// <summary>
    /// For the build screens that need mind frames as well: BuildMovie, MindBuildHome and
    /// MindBuildResult. The other build screens use the shorter array above.
    /// </summary>
    static readonly string[] buildWithFrames = Archives(Workshop, mindFrameAssetBundleNameList);
    /// <summary>
    /// Has to stand above awake, which copies it. Were it still null at that point, SelectMany
    /// would throw and the initialisation of the whole class would fail.
    /// </summary>
    static readonly string[] awakeOnOther = Archives("scene_awakening ui_awakening effect_home_common effect_awk daiza map_waking_yoru");
    /// <summary>
    /// Passes awakeOnOther as a list and not as names, because its entries already end in ".bytes"
    /// and would otherwise get the suffix twice. Two names and six copied entries make eight
    /// archives. AwakeMovie needs the two extra ones for the formation background, which
    /// AwakeMovieOnOtherScene does not open.
    /// </summary>
    static readonly string[] awake = Archives("scene_formation_build_tree ui_formation_build_tree", awakeOnOther);
    static readonly string[] evolution = Archives($"{Desk} effect_home_common effect_evo daiza map_waking_yoru");
    static readonly string[] tree = Archives("scene_tree scene_formation_build_tree ui_tree ui_formation_build_tree daiza");
    /// <summary>
    /// Holds only what is the same for all stories. The archives of the story to be played are
    /// added by AddScriptPacks, which the entry for Script names as its callback.
    /// </summary>
    static readonly string[] script = Archives("scene_script ui_script", scriptCutinAssetBundleNameList, effectTalkAssetBundleNameList);
    static readonly string[] pvp = Archives("scene_vs ui_vs");
    static readonly string[] vsBattle = Archives("scene_vs_battle ui_vs_battle image_effect", battleCutinAssetBundleNameList,
        kivakiAssetBundleNameLsit);
    /// <summary>
    /// DTVSBattle shows the same scene, DTBattleUI, as DTBattle. What sets them apart in the table
    /// is this array, which adds scene_vs_battle and ui_vs_battle.
    /// </summary>
    static readonly string[] dtVsBattle = Archives("scene_battle ui_battle scene_vs_battle ui_vs_battle image_effect",
        battleCutinAssetBundleNameList);
    static readonly string[] evolutionSelect = Archives($"{Desk} effect_home_common animation_union frameevents_union daiza");

    /// <summary>Screens without an entry can't be opened by their number.</summary>
    public static readonly IReadOnlyDictionary<ScneType, SceneSetting> SceneSettings = new Dictionary<ScneType, SceneSetting>
    {
        [Logo] = Bare("HeadsUpUI"),
        [ScneType.InitialLoad] = Bare("InitialLoad"),
        [TitleMovie] = Bare("MoviePlayer") with { isShow = true },
        [Title] = Bare("TitleUI") with { bgmCueId = (int)BGM_TITLE },
        [ScneType.TitleLoad] = Bare("TitleLoad"),
        [Mypage] = Screen("MyPage MyPageUI HeaderUI FooterUI", mypage, BGM_MY_PAGE) with { historyType = HistoryType.None },
        [Giftbox] = Window("GiftBoxUI"),
        [StaminaRecovery] = Window("StaminaRecoveryUI"),
        [Gasha] = Screen("Gasha GashaBase GashaUI GashaTopUI HeaderUI FooterUI", gasha, BGM_GASYA_TOP),
        [GashaStage] = Show("Gasha GashaBase GashaStage GashaStageUI", gasha) with { historyType = HistoryType.None },
        [GashaResult] = Screen("Gasha GashaBase GashResultUI", gasha, BGM_GASYA_TOP),
        [GashaResultStatue] = Screen("Gasha GashaBase StatueResultInfoUI", gasha, BGM_GASYA_TOP),
        [GashaResultMind] = Screen("Gasha GashaBase MindResultInfoUI", gasha, BGM_GASYA_TOP),
        [Shop1] = Screen("Shop1UI HeaderUI FooterUI", shop, BGM_MY_PAGE),
        [Shop2] = Window("Shop2UI", shop),
        [Shop3] = Screen("Shop3UI HeaderUI FooterUI", shop3, BGM_MY_PAGE),
        [AdventureBook] = Screen("GalleryHomeUI HeaderUI FooterUI", gallery, BGM_MY_PAGE),
        [StatueDictionary] = Screen("StatueDictionaryUI", dictionary, BGM_MY_PAGE),
        [MindDictionary] = Screen("MindDictionaryUI", dictionary, BGM_MY_PAGE),
        [ClanEntrance] = Screen("ClanEntranceUI", clanEntrance, BGM_CLAN_HOME) with { bgmChangeType = BeforeLoading },
        [Clan] = Screen("ClanUI HeaderUI FooterUI", clan, BGM_CLAN_HOME) with { bgmChangeType = BeforeLoading },
        [Option] = Screen("OptionUI FooterUI", option),
        [Download] = Bare("MiniGame2") with { historyType = HistoryType.Scene, isScneChange = false },
        [FormationGrowth] = Screen("FormationShareBG FormationBase FormationTopUI FooterUI", growth, BGM_CUSTOMIZE),
        [FormationTop] = Screen("FormationShareBG FormationBase FormationUI FooterUI", formation, BGM_CUSTOMIZE),
        [FormationStatueMind] = Screen("FormationShareBG FormationBase StatueMindUI StatueInfoUI FooterUI", formation, BGM_CUSTOMIZE),
        [FormationStatueMindView] = Screen("FormationShareBG FormationBase StatueMindViewUI", formation, BGM_CUSTOMIZE),
        [FormationMindSale] = Screen("FormationShareBG MindSaleUI FooterUI", mindSale, BGM_CUSTOMIZE),
        [FormationStatueDetailUI] = Screen("FormationShareBG StatueDetailUI FormationBase FooterUI", statueDetail),
        [FormationMindDetailUI] = Screen("FormationShareBG MindDetailUI FormationBase FooterUI", formation),
        [FormationSimpleTop] = Screen("FormationShareBG FormationBase SimpleFormationUI FooterUI", formation, BGM_CUSTOMIZE),
        [VorlanQuestCategorySelect] = Screen("VorlanCategorySelectUI01 FooterUI", vorlan, BGM_MY_PAGE),
        [VorlanQuestChapterSelect] = Screen("VorlanChapterSelectUI HeaderUI FooterUI", vorlan, BGM_QUEST),
        [VorlanQuestChapterSelectEvent] = Screen("EventHomeUI HeaderUI FooterUI", vorlan),
        [VorlanQuestStageSelect] = Screen("VorlanStageSelectUI HeaderUI FooterUI", vorlan, BGM_QUEST),
        [VorlanDungeonTop] = Screen("VorlanDungeonTopUI HeaderUI FooterUI", vorlan, BGM_QUEST),
        [VorlanDungeonReward] = Screen("VorlanDungeonRewardUI HeaderUI FooterUI", vorlan, BGM_QUEST),
        [VorlanDungeonCardSelect] = Screen("VorlanDungeonCardSelectUI", vorlan, BGM_QUEST),
        [Battle] = Show("BattleUI", battle) with { historyType = HistoryType.None, unReplaceCacheAB = true },
        [DTBattle] = Show("DTBattleUI", dtBattle) with { historyType = HistoryType.None, unReplaceCacheAB = true },
        [StatueBuildSelect] = Screen("FormationShareBG Build StatueBuildSelectUI FooterUI", build, BGM_CUSTOMIZE),
        [StatueBuildHome] = Screen("FormationShareBG Build StatueBuildNEWUI FooterUI", build, BGM_CUSTOMIZE),
        [StatueBuildResult] = Screen("FormationShareBG Build StatueBuildResultUI", build) with { historyType = HistoryType.None },
        [BuildMovie] = Show("FormationShareBG Build BuildMovie StatueBuildMovieUI",
            buildWithFrames) with
        { historyType = HistoryType.None },
        [AwakeMovie] = Show("FormationShareBG AwakeMovie AwakeMovieUI", awake),
        [AwakeMovieOnOtherScene] = Window("AwakeMovie AwakeMovieUI", awakeOnOther),
        [EvolutionMovie] = Show("FormationShareBG EvolutionMovie EvolutionResultsUI", evolution),
        [MindBuildSelect] = Screen("FormationShareBG Build MindBuildSelectNewUI FooterUI", build, BGM_CUSTOMIZE),
        [MindBuildHome] = Screen("FormationShareBG Build MindBuildNEWUI FooterUI", buildWithFrames, BGM_CUSTOMIZE),
        [MindBuildResult] = Screen("FormationShareBG Build MindBuildResultUI", buildWithFrames) with { historyType = HistoryType.None },
        [GrowthTree] = Screen("FormationShareBG GrowthTreeSelectUI FooterUI", tree, BGM_CUSTOMIZE),
        [GrowthTreeBoard] = Screen("FormationShareBG GrowthTreeBoardUI", tree, BGM_CUSTOMIZE),
        [Script] = Show("ScriptUI", script) with
        {
            historyType = HistoryType.None,
            permanent = true,
            registAssetBundleCallbackFunc = AddScriptPacks
        },
        [PvpHome] = Screen("VSTopP2UI FooterUI", pvp, BGM_CLAN_MEETING),
        [PvpRing] = Screen("VSTopUI FooterUI", pvp, BGM_CLAN_MEETING),
        [VSBattle] = Show("VSBattleUI", vsBattle) with
        {
            historyType = HistoryType.None,
            unReplaceCacheAB = true
        },
        [DTVSBattle] = Show("DTBattleUI", dtVsBattle) with { historyType = HistoryType.None, unReplaceCacheAB = true },
        [EvolutionSelect] = Screen("FormationShareBG EvolveStatueUI FormationBase FooterUI", evolutionSelect, BGM_CUSTOMIZE),
        [ErrorScene] = Window("Error"),
    };

    /// <summary>Where a run that was started in one of these scenes goes after the title load.</summary>
    public static readonly IReadOnlyDictionary<string, ScneType> SceneMsgReasonTypeFromName = new Dictionary<string, ScneType>
    {
        ["Manager"] = Logo,
        ["Logo"] = Logo,
        ["TitleUI"] = Title,
        ["TitleLoad"] = ScneType.TitleLoad,
        ["MyPage"] = Mypage,
        ["VorlanCategorySelectUI01"] = VorlanQuestCategorySelect,
        ["Formation"] = FormationGrowth,
        ["Build"] = StatueBuildSelect,
        ["Gasha"] = Gasha,
        ["Tree"] = GrowthTree,
    };

    /// <summary>The archives of the story script that is to be played; told by the script player.</summary>
    public static Func<IEnumerable<string>>? ScriptPacks { get; set; }

    /// <summary>
    /// A number without an entry gives null and no exception, so callers have to handle null, for
    /// instance for Non.
    /// </summary>
    public static SceneSetting? GetSceneSetting(ScneType type) => SceneSettings.GetValueOrDefault(type);

    /// <summary>From the login on, over all screens.</summary>
    static readonly string[] resident = ["ResidentUI", "RewardUI"];

    /// <summary>
    /// Goes straight to GameSceneManager and makes no scene set. SceneSetManager.ScenesThatStay
    /// therefore counts these scenes, once loaded, among those that remain, unless a set that is
    /// going names them too.
    /// </summary>
    public static void LoadResidentScene() => Array.ForEach(resident, static scene => GameSceneManager.Instance.AddScene(scene, false));

    /// <summary>
    /// Walks the same array as the load, so a scene added to resident is taken away again here
    /// without further change.
    /// </summary>
    public static void UnloadResidenScene() => Array.ForEach(resident, static scene => GameSceneManager.Instance.DeleteScene(scene));

    /// <summary>Replaces the screen before it; back returns to it.</summary>
    static SceneSetting Screen(string scenes, string[] archives, SoundCueSheet.bgm music = NOTUSE) => Window(scenes, archives) with
    {
        isScneChange = true,
        isMenu = true,
        bgmCueId = music == NOTUSE ? -1 : (int)music,
        bgmChangeType = AfterLoading,
        historyType = HistoryType.Scene,
    };

    /// <summary>A battle, a story, a film: something that one looks at, with its own way in and out.</summary>
    static SceneSetting Show(string scenes, string[] archives) => Screen(scenes, archives) with { isMenu = false, isShow = true };

    /// <summary>Opens on top.</summary>
    static SceneSetting Window(string scenes, string[]? archives = null) => new()
    {
        sceneNameList = scenes.Split(' '),
        loadResidentAssetBundle = true,
        bundleNameList = archives ?? [],
        historyType = HistoryType.Window,
    };

    /// <summary>Lives in the application itself and needs no archive.</summary>
    static SceneSetting Bare(string scenes) => new() { isScneChange = true, sceneNameList = [scenes] };

    /// <summary>
    /// Turns the short names into file names and puts the lists behind them unchanged: "scene_clan
    /// ui_clan" becomes scene_clan.bytes and ui_clan.bytes, while entries of a list must bring
    /// their suffix along. The result is a new array, so the lists passed in stay as they are.
    /// Duplicates are kept, and the order is that of the arguments.
    /// </summary>
    static string[] Archives(string names, params string[][] lists) =>
        [.. names.Split(' ').Select(name => name + ".bytes"), .. lists.SelectMany(list => list)];

    /// <summary>
    /// Reads ScriptPacks when it is called and not when the table is built, so the script player
    /// may set it long after this class is initialised, but before the archives for Script are
    /// gathered. With no function set, or with null from it, the list stays as it was.
    /// </summary>
    static void AddScriptPacks(List<string> archives) => archives.AddRange(ScriptPacks?.Invoke() ?? []);
}
