using System.Collections;
using GwSystem.GwUI;
using Qov.dtbattle;

namespace Qov;

/// <summary>What the player has chosen on his way into a quest, carried from screen to screen.</summary>
public partial class VorlanQuestSceneManager : BaseSingleton<VorlanQuestSceneManager>
{
    /// <param name="battleGuideUIIntervalSec">Seconds between two hints.</param>
    public sealed record BattleSettings(bool isPlayerInvincible = false, bool isFinishLock = false, bool isResultSkip = false,
        string battleGuideUIName = "", float battleGuideUIIntervalSec = 0);

    /// <summary>What is about to be fought, or was fought last.</summary>
    public ChosenBattle Choice { get; private set; } = new();

    public BattleType CurrentBattleType => Choice.CurrentBattleType;
    public BattleMode CurrentBattleMode => Choice.CurrentBattleMode;
    public BattleSettings battleSettings => Choice.battleSettings;
    public VorlanCategoryType selectCategoryId => Choice.selectCategoryId;
    public ChapterInfo? selectedChapterInfo => Choice.selectedChapterInfo;
    public StageInfo? selectedStageInfo => Choice.selectedStageInfo;
    public List<AreaInfo> selectedAreaInfoList => Choice.selectedAreaInfoList;
    public RaidBossInfo? selectedRaidBossInfo => Choice.selectedRaidBossInfo;
    public UserInfo? startUserInfo => Choice.startUserInfo;
    public TeamInfo? selectedTeamInfo => Choice.selectedTeamInfo;
    public int selectedTeamInfoIndex => Choice.selectedTeamInfoIndex;
    public UserInfoMini? selectedSupportMemberInfo => Choice.selectedSupportMemberInfo;
    public string dungeonId => Choice.dungeonId;
    public int floorNum => Choice.floorNum;
    public DungeonStartFlg dungeonStartFlg => Choice.dungeonStartFlg;
    public int continueCount => Choice.continueCount;
    public int dtBattleSeed => Choice.dtBattleSeed;

    /// <summary>Carried from one turn battle to the next.</summary>
    public AutoMode backupAutoMode { get; set; }

    /// <summary>The start that was asked for last has failed, or hasn't been answered yet.</summary>
    public bool vorlanQuestError { get; private set; }

    /// <summary>Set by stories for the quest that follows: everybody is offered a stand-in as support.</summary>
    public BoolType useDummySupportMember { get; private set; }

    /// <summary>Set by stories: the campaign is left out.</summary>
    public BoolType useCampaignSkip { get; private set; }

    public void OfferStandIns() => useDummySupportMember = BoolType.True;
    public void LeaveOutCampaign() => useCampaignSkip = BoolType.True;

    // The running battle

    /// <summary>-1 outside a battle.</summary>
    public int GetCurrentAreaIndex() => RunningBattle.Current is { IsRunning: true } battle ? battle.AreaIndex : -1;

    public bool HasNextArea() => GetCurrentAreaIndex() < selectedAreaInfoList.Count - 1;

    public AreaInfo? GetCurrentAreaInfo() => selectedAreaInfoList.ElementAtOrDefault(GetCurrentAreaIndex());

    /// <summary>What is special about an area; null if nothing is.</summary>
    public VorlanEffectInfo? GetVorlanEffectInfo(int area)
    {
        string? effect = selectedAreaInfoList.ElementAtOrDefault(area)?.vorlanEffectId;
        return string.IsNullOrEmpty(effect) ? null : selectedStageInfo?.GetVorlanEffectInfo(area);
    }

    public VorlanEffectInfo? GetCurrentVorlanEffectInfo() => GetVorlanEffectInfo(Math.Max(0, GetCurrentAreaIndex()));

    public TarotInfo? GetSelectTarotInfo() => Choice.selectTarotList.FirstOrDefault();

    /// <summary>A lost battle in the dungeon costs a soul.</summary>
    public void DecreaseSoulPoint()
    {
        if (dungeonStartFlg == DungeonStartFlg.DungeonBattle && startUserInfo is { } player)
            player.soul = Math.Clamp(player.soul - 1, 0, 3);
    }

    public bool HasSoulPoint() => startUserInfo is { soul: not 0 };

    /// <summary>After a defeat: without a soul the climb is over.</summary>
    public IEnumerator TellWhetherClimbIsOver()
    {
        if (dungeonStartFlg != DungeonStartFlg.DungeonBattle || HasSoulPoint())
            yield break;
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "DUNGEON_DIALOG_006", "Client_Mes_OK");
        yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
    }

    // The choice

    public void ChooseCategory(VorlanCategoryType category) => Choice = Choice with { selectCategoryId = category };

    /// <param name="battle">How the player wants to fight there.</param>
    public void ChooseCategory(VorlanCategoryType category, BattleType battle) =>
        Choice = Choice with { selectCategoryId = category, CurrentBattleType = battle };

    public void ChooseChapter(ChapterInfo chapter) => Choice = Choice with { selectedChapterInfo = chapter };

    /// <summary>Its stages are shown.</summary>
    public void EnterChapter(ChapterInfo chapter) =>
        Choice = Choice with { selectedChapterInfo = chapter, CurrentBattleType = chapter.stageType };

    public void ChooseStage(StageInfo? stage) => Choice = Choice with { selectedStageInfo = stage };

    /// <param name="isOnMap">The player comes back to the map of its wing from the battle.</param>
    public void ChooseStage(StageInfo stage, bool isOnMap)
    {
        ChooseStage(stage);
        this.isOnMap = isOnMap;
    }

    /// <summary>An uninvited guest.</summary>
    public void ChooseRaid(StageInfo? stage, RaidBossInfo? boss) =>
        Choice = Choice with { selectedStageInfo = stage, selectedRaidBossInfo = boss };

    public void ChooseTeam(TeamInfo team) => Choice = Choice with { selectedTeamInfo = team };

    /// <param name="index">Among all the player's teams; -1 for none.</param>
    public void LookAtTeam(int index) => Choice = Choice with { selectedTeamInfoIndex = index };

    /// <summary>Whose teams the player edits.</summary>
    public void EditTeamsFor(BattleMode mode) => Choice = Choice with { CurrentBattleMode = mode };

    /// <summary>The next floor of a tower, and the card that goes with the player.</summary>
    public void ChooseFloor(string tower, int floor, StageInfo? stage, TeamInfo? team, TarotInfo card)
    {
        Clear();
        Choice = new()
        {
            dungeonStartFlg = DungeonStartFlg.DungeonBattle,
            dungeonId = tower,
            floorNum = floor,
            selectedStageInfo = stage,
            selectedTeamInfo = team,
            selectTarotList = [card],
        };
    }

    /// <summary>What the server started or kept for the player becomes his choice.</summary>
    public void Take(StageSessionResponse session, int seed = 0) => Choice = Choice with
    {
        startUserInfo = session.userInfo,
        selectCategoryId = (VorlanCategoryType)(session.chapterInfo?.category ?? 0),
        selectedChapterInfo = session.chapterInfo,
        selectedStageInfo = session.stageInfo,
        selectedTeamInfo = session.teamInfo,
        selectedTeamInfoIndex = (session.teamInfo?.teamNum ?? 1) - 1,
        selectedSupportMemberInfo = session.supportUserInfo,
        selectedAreaInfoList = session.areaList,
        continueCount = session.continueCount,
        dtBattleSeed = seed,
    };

    /// <summary>A battle that was interrupted, in a tower or not.</summary>
    public void TakeUp(VorlanResumptionResponse battle)
    {
        Clear();
        Take(battle, battle.seed);
        Choice = Choice with
        {
            // since the battle was asked for, the day's gifts have come
            startUserInfo = RequestResponseManager.Instance.responseCacheManager.userInfo ?? battle.userInfo,
            selectTarotList = battle.selectTarotList,
            usedTarotList = battle.usedTarotList,
            dungeonId = battle.dungeonId,
            floorNum = battle.floorNum,
            dungeonStartFlg = battle.dungeonId == "" ? DungeonStartFlg.NormalBattle : DungeonStartFlg.DungeonBattle,
        };
    }

    /// <summary>For trying things out: with these dice, and with a team that nobody has to own.</summary>
    /// <param name="area">The only one of the stage, from 1.</param>
    public void Try(int seed, TeamInfo? team, int? area = null) => Choice = Choice with
    {
        dtBattleSeed = seed,
        selectedTeamInfo = team ?? selectedTeamInfo,
        selectedAreaInfoList = area is { } number ? [selectedAreaInfoList[number - 1]] : selectedAreaInfoList,
    };

    /// <summary>Forgets the choice, not the two flags of the menus.</summary>
    public void Clear()
    {
        Choice = new();
        forcusNextChapter = toFormation = vorlanQuestError = isOnMap = false;
        supportUIType = SupportUIType.SupportSelect;
        useDummySupportMember = useCampaignSkip = BoolType.False;
        ForgetScreens();
        RequestResponseManager.Instance.ClearResponseCache<VorlanStartResponse>();
    }

    // What the battle reports

    /// <summary>The player has paid to go on so many times.</summary>
    public void CountContinues(int count) => Choice = Choice with { continueCount = count };

    /// <summary>Whether a tower's way goes on.</summary>
    public void TakeEnd(VorlanEndResponse end) =>
        Choice = Choice with { dungeonClearFlag = end.dungeonClearFlag, dungeonGameoverFlag = end.dungeonGameoverFlag };

    public void BeginMatch(BattleType type) =>
        Choice = Choice with { CurrentBattleType = type, CurrentBattleMode = BattleMode.PVP };

    public void EndBattle() => EditTeamsFor(BattleMode.Unknown);
}
