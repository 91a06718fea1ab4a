using Qov.dtbattle;

namespace Qov;

/// <summary>What is about to be fought, or was fought last: by whom, where, and against whom.</summary>
public sealed record ChosenBattle
{
    public BattleType CurrentBattleType { get; init; } = BattleType.Unknown;

    /// <summary>Against whom the player is about to fight, and so whose teams he edits.</summary>
    public BattleMode CurrentBattleMode { get; init; } = BattleMode.Unknown;

    // Where

    public VorlanCategoryType selectCategoryId { get; init; }
    public ChapterInfo? selectedChapterInfo { get; init; }
    public StageInfo? selectedStageInfo { get; init; }
    public List<AreaInfo> selectedAreaInfoList { get; init; } = [];
    public RaidBossInfo? selectedRaidBossInfo { get; init; }
    public RaidBattleSallyMode selectedRaidSallyMode { get; init; }

    /// <summary>The tower; empty for none.</summary>
    public string dungeonId { get; init; } = "";
    public int floorNum { get; init; } = -1;
    public DungeonStartFlg dungeonStartFlg { get; init; }

    // Who

    /// <summary>The player as the start of the battle left him.</summary>
    public UserInfo? startUserInfo { get; init; }

    public TeamInfo? selectedTeamInfo { get; init; }

    /// <summary>Among all the player's teams; -1 for none.</summary>
    public int selectedTeamInfoIndex { get; init; } = -1;

    public UserInfoMini? selectedSupportMemberInfo { get; init; }
    public List<TarotInfo> selectTarotList { get; init; } = [];
    public List<TarotInfo> usedTarotList { get; init; } = [];

    // How it goes

    public int dtBattleSeed { get; init; }
    public int continueCount { get; init; }
    public int dungeonClearFlag { get; init; }
    public int dungeonGameoverFlag { get; init; }
    public VorlanQuestSceneManager.BattleSettings battleSettings { get; init; } = new();
}
