/*
 * Starts the three kinds of turn battle and answers questions about the one that runs, so that
 * callers need only IBattle. Each start method packs its choices into its own controller data and
 * hands that to BattleProxy.StartBattle. Everything else goes through Battle, which is read from
 * BattleProxy at each use and is null while no battle runs; the queries then give neutral answers
 * such as 0, null or an empty list.
 */
using static Qov.EventRankingResultInfo;

namespace Qov.dtbattle;

/// <summary>The battle in turns, for those who don't know which battle it is.</summary>
sealed partial class TurnBattle : IBattle
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static BattleManager? Battle => BattleProxy.BattleManager;

    public bool IsRunning => Battle is not null;

    /// <summary>
    /// All of this is read from the quest manager at the moment of the call, so the stage, team,
    /// areas and settings must be chosen there before.
    /// </summary>
    public void StartQuest(bool fromScript) =>
        BattleProxy.StartBattle(new BattleSceneControllerData(Quest.dtBattleSeed, Quest.selectedStageInfo)
        {
            teamInfo = Quest.selectedTeamInfo,
            areaInfoList = Quest.selectedAreaInfoList,
            SupportUserInfo = Quest.selectedSupportMemberInfo,
            tarotAbilityInfo = UIUtil.ChosenCardEffect?.Invoke(),
            QuestCategoryId = (int)Quest.selectCategoryId,
            isPlayerInvincible = Quest.battleSettings.isPlayerInvincible,
            isFinishLock = Quest.battleSettings.isFinishLock,
            continueCount = Quest.continueCount,
            backupAutoMode = Quest.backupAutoMode,
        });

    /// <summary>
    /// Seed, both teams and the streak's rates come from the server's answer, but the areas are
    /// still those selected in the quest manager.
    /// </summary>
    public void StartMatch(PvpBattleStartResponse start) =>
        BattleProxy.StartBattle(new BattleScenePVPControllerData(start.seed, start.pvpEnemyTeamInfo)
        {
            areaInfoList = Quest.selectedAreaInfoList,
            teamInfo = start.pvpTeamInfo,
            CharaCorrectionParameter = new(start.winningStreakAtkRate, start.winningStreakDefRate),
        });

    /// <summary>
    /// Only the auto mode comes from the quest manager here; the rest is in the server's answer.
    /// </summary>
    public void StartRaid(RaidStartResponse start) =>
        BattleProxy.StartBattle(new BattleSceneRaidControllerData(start.seed, start.raidStageInfo, start.areaList, start.raidBossInfo)
        {
            teamInfo = start.teamInfo,
            sallyAbilityInfoList = start.sallyAbilityList,
            backupAutoMode = Quest.backupAutoMode,
        });

    /// <summary>
    /// Without a battle the index is 0 and the count 1, so a caller never sees a count of zero from
    /// here.
    /// </summary>
    public int AreaIndex => Battle?.battleSceneController.currentAreaIdx ?? 0;
    public int AreaCount => Battle?.sceneControllData.GetAreaNum() ?? 1;
    public string? Goal => Battle?.sceneControllData.GetGoalPurposeText(AreaIndex);

    /// <summary>
    /// Looks for the first enemy who is both flagged as a boss and dead. A living boss is passed
    /// over, so if the second of two has fallen, the second is named. Null if no boss is dead.
    /// </summary>
    public string? FallenBoss => Battle?.teamManager.Members(TeamType.Enemy).FirstOrDefault(static member =>
        member.enemyInfo is { bossFlag: BoolType.True } && Battle.GetCharacter(member.handle) is { IsDead: true })?.statueInfo?.name;

    public bool IsTimeStopped => Battle is { timeStopManager.TimeStopRunning: true };
    public IReadOnlyList<AbilityInfo> SortieAbilities => Battle?.sceneControllData.sallyAbilityInfoList ?? [];

    /// <summary>
    /// Made anew from the battle's running totals at each call, so a list taken earlier doesn't
    /// follow the fight.
    /// </summary>
    public IReadOnlyList<EventRankingData> Scores => Battle is not { } battle ? [] :
    [
        new() { mode = EventRankingMode.Turn, data = battle.Blackboard.TotalTurnNum },
        new() { mode = EventRankingMode.MaxDamage, data = battle.Blackboard.MaxDamageToBoss },
        new() { mode = EventRankingMode.TotalDamage, data = battle.battleLogManager.AttackTotalDamage() },
    ];

    /// <summary>An enemy who hides behind the others isn't told.</summary>
    public List<(BaseStatueInfo, string)> Describe(CharacterSide side)
    {
        var told = new List<(BaseStatueInfo, string)>();
        // An enemy marked as hidden is still told while he stands in front. Members without a
        // character are left out, and a dead one gets the word for the fallen instead of his
        // buffs.
        foreach (var member in Battle?.teamManager.Members(side == CharacterSide.Player ? TeamType.Player : TeamType.Enemy) ?? default)
            if (member is not { enemyInfo.hideEnemyInfo: BoolType.True, IsFront: false }
                && Battle?.GetCharacter(member.handle) is { } fighter)
                told.Add((member.statueInfo, fighter.IsDead ? TextManager.Instance.GetString("Battle_Fallen")
                    : TextConvertUtil.GetBuffTexts(fighter.Affects)));
        return told;
    }

    public void Pause() => Battle?.BattlePauseForMenu();
    public void Resume() => Battle?.BattleResumeForMenu();
    public void GiveUp() => BaseBattleUIManager.GiveUp();

    public void Answer(bool goesOn) =>
        BattleProxy.SendEvent(goesOn ? BattleProxyEventType.Continue : BattleProxyEventType.Retire);
}
