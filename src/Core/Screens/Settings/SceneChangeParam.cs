/*
 * Numbers the screens, and the global using lets other code write ScneType without naming the
 * class around it. SceneData uses the values as keys of its table of settings, and
 * SceneChangeOption carries one as the destination of a change.
 */
global using static Qov.SceneChangeParam;

namespace Qov;

public static class SceneChangeParam
{
    /// <summary>Every screen by its number. Its name is also that of the scene set that shows it.</summary>
    public enum ScneType
    {
        /// <summary>
        /// Non is zero, so a new SceneChangeOption holds it until a screen is set, and Clear puts
        /// it back. It has no entry in SceneData, so looking it up gives null.
        /// </summary>
        Non = 0, Logo = 50,
        InitialLoad = 100, TitleMovie = 120,
        Title = 200, TitleLoad = 250,
        Mypage = 300, Giftbox = 301, StaminaRecovery = 302,
        Gasha = 400, GashaStage = 401, GashaResult = 402, GashaResultStatue = 403, GashaResultMind = 404,
        Shop1 = 500, Shop2 = 501, Shop3 = 502,
        AdventureBook = 600, StatueDictionary = 601, MindDictionary = 602,
        ClanEntrance = 700, Clan = 701,
        Option = 800, Download = 801,
        FormationGrowth = 900, FormationTop = 901, FormationStatueMind = 902, FormationStatueMindView = 903, FormationMindSale = 904,
        FormationStatueDetailUI = 905, FormationMindDetailUI = 906, FormationSimpleTop = 950,
        VorlanQuestCategorySelect = 1000, VorlanQuestChapterSelect = 1001, VorlanQuestChapterSelectEvent = 1002,
        VorlanQuestStageSelect = 1003, VorlanDungeonTop = 1004, VorlanDungeonReward = 1005, VorlanDungeonCardSelect = 1006, Battle = 1100,
        DTBattle = 1150, StatueBuildSelect = 1200, StatueBuildHome = 1201, StatueBuildResult = 1202, BuildMovie = 1203, AwakeMovie = 1250,
        AwakeMovieOnOtherScene = 1251, EvolutionMovie = 1280, MindBuildSelect = 1300, MindBuildHome = 1301, MindBuildResult = 1302,
        GrowthTree = 1400, GrowthTreeBoard = 1401, Script = 1500, PvpHome = 1600, PvpRing = 1601, VSBattle = 1610, DTVSBattle = 1620,
        /// <summary>
        /// SceneData has no entry for the three MiniGame1 values, so GetSceneSetting answers null
        /// for them.
        /// </summary>
        MiniGame1 = 2000, MiniGame1CharaSelect = 2001, MiniGame1Result = 2002, EvolutionSelect = 2100, ErrorScene = 9000,
    }
}
