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

    /// <summary>Against whom the player is about to fight, and so whose teams he edits.</summary>
    public BattleMode CurrentBattleMode { get; set; } = BattleMode.Unknown;

    /// <summary>The player as the start of the battle left him.</summary>
    public UserInfo? startUserInfo { get; set; }

    public VorlanCategoryType selectCategoryId { get; set; }
    public ChapterInfo? selectedChapterInfo { get; set; }

    /// <summary>The chapter screen shows the one after it next time.</summary>
    public bool forcusNextChapter { get; set; }

    public StageInfo? selectedStageInfo { get; set; }

    /// <summary>The player has chosen it on the map of its wing.</summary>
    public bool isOnMap { get; set; }

    public TeamInfo? selectedTeamInfo { get; set; }

    /// <summary>Among all the player's teams; -1 for none.</summary>
    public int selectedTeamInfoIndex { get; set; } = -1;

    public UserInfoMini? selectedSupportMemberInfo { get; set; }
    public List<AreaInfo> selectedAreaInfoList { get; set; } = [];
    public int continueCount { get; set; }
    public List<TarotInfo> selectTarotList { get; set; } = [];
    public List<TarotInfo> usedTarotList { get; set; } = [];
    public string dungeonId { get; set; } = "";
    public int floorNum { get; set; } = -1;
    public DungeonStartFlg dungeonStartFlg { get; set; }
    public int dungeonClearFlag { get; set; }
    public int dungeonGameoverFlag { get; set; }
    public int dtBattleSeed { get; set; }

    /// <summary>Carried from one turn battle to the next.</summary>
    public AutoMode backupAutoMode { get; set; }

    public BattleType CurrentBattleType { get; set; } = BattleType.Unknown;
    public BattleSettings battleSettings { get; private set; } = new();

    /// <summary>The start that was asked for last has failed, or hasn't been answered yet.</summary>
    public bool vorlanQuestError { get; private set; }

    /// <summary>The player went to change his team and comes back to the quest.</summary>
    public bool toFormation { get; set; }

    /// <summary>He has not yet said no to an interrupted battle.</summary>
    public bool VorlanResumptionFlg { get; set; }

    /// <summary>All headers show the time to full stamina, not to the next point.</summary>
    public bool ApRecoveryFlg { get; set; }

    /// <summary>Set by stories for the quest that follows: everybody is offered a stand-in as support, the campaign is left out.</summary>
    public BoolType useDummySupportMember { get; set; }

    public BoolType useCampaignSkip { get; set; }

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

    public TarotInfo? GetSelectTarotInfo() => selectTarotList.FirstOrDefault();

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

    /// <summary>What the server started or kept for the player becomes his choice.</summary>
    public void Take(StageSessionResponse session)
    {
        startUserInfo = session.userInfo;
        selectCategoryId = (VorlanCategoryType)(session.chapterInfo?.category ?? 0);
        selectedChapterInfo = session.chapterInfo;
        selectedStageInfo = session.stageInfo;
        selectedTeamInfo = session.teamInfo;
        selectedTeamInfoIndex = (session.teamInfo?.teamNum ?? 1) - 1;
        selectedSupportMemberInfo = session.supportUserInfo;
        selectedAreaInfoList = session.areaList;
        continueCount = session.continueCount;
    }

    /// <summary>Forgets the choice, not the two flags of the menus.</summary>
    public void Clear()
    {
        startUserInfo = null;
        selectCategoryId = VorlanCategoryType.VORLAN_TYPE_NONE;
        selectedChapterInfo = null;
        selectedStageInfo = null;
        selectedTeamInfo = null;
        selectedSupportMemberInfo = null;
        selectedAreaInfoList = [];
        selectTarotList = [];
        usedTarotList = [];
        selectedTeamInfoIndex = floorNum = -1;
        continueCount = dtBattleSeed = dungeonClearFlag = dungeonGameoverFlag = 0;
        forcusNextChapter = toFormation = vorlanQuestError = isOnMap = false;
        supportUIType = SupportUIType.SupportSelect;
        CurrentBattleType = BattleType.Unknown;
        CurrentBattleMode = BattleMode.Unknown;
        dungeonId = "";
        dungeonStartFlg = DungeonStartFlg.NormalBattle;
        useDummySupportMember = useCampaignSkip = BoolType.False;
        ForgetScreens();
        RequestResponseManager.Instance.ClearResponseCache<VorlanStartResponse>();
    }
}
