/*
 * Gathers what a battle is built from and turns it into teams, win and loss conditions and
 * starting effects. The abstract class does the common work; the stage, raid and PVP classes
 * choose the mode, the number in front and where the enemies come from. BattleManager reads mode,
 * dice and areas from it, and writes the auto mode back when the battle is destroyed. Order
 * matters: teams must be filled before the area judges are made, because these copy the member
 * handles, and characters must exist before their settings are applied.
 */
namespace Qov.dtbattle;

/// <summary>
/// The numbers are no speed factors: ResetBattleSpeed maps Stop, Normal and Double to time scales
/// of 0, 1 and 2. Normal is zero, so it is what speedMode holds until SetBattleSpeed is called.
/// </summary>
public enum SpeedMode { Stop = -1, Normal, Double }

/// <summary>
/// All that a battle gets from outside: teams, areas, dice. Whoever starts one makes this record, and finds in it what the battle leaves.
/// </summary>
public abstract partial class BattleSceneBaseControllerData(int randomSeed)
{
    public abstract BattleMode Mode { get; }
    /// <summary>
    /// One generator serves GetRandom and GetRandomInteger for the whole battle, so a draw added or
    /// left out shifts the results of those after it.
    /// </summary>
    public Random random { get; } = new(randomSeed);
    public Qov.TeamInfo? teamInfo { get; init; }
    public List<AreaInfo> areaInfoList { get; init; } = [];
    public UserInfoMini? SupportUserInfo { get; init; }
    public CharacterManager.CorrectionParameter? CharaCorrectionParameter { get; init; }
    public AbilityInfo? tarotAbilityInfo { get; init; }
    public IReadOnlyList<AbilityInfo> sallyAbilityInfoList { get; init; } = [];
    public int QuestCategoryId { get; init; }

    /// <summary>For guided battles: nobody of the team falls; only a special skill or the reversal finishes the boss.</summary>
    public bool isPlayerInvincible { get; init; }
    public bool isFinishLock { get; init; }

    /// <summary>How often the player has paid to go on.</summary>
    public int continueCount { get; set; }

    /// <summary>Carried from battle to battle.</summary>
    public AutoMode backupAutoMode { get; set; }

    public virtual StageInfo? GetStageInfo() => null;
    public virtual RaidBossInfo? raidBossInfo => null;

    public int GetAreaNum() => areaInfoList.Count;
    /// <summary>
    /// An index outside the list gives a new default area instead of null, so callers need no
    /// check; what is written to that object is not kept.
    /// </summary>
    public AreaInfo GetAreaInfo(int areaIdx) => areaInfoList.ElementAtOrDefault(areaIdx) ?? new();

    /// <summary>How many of the player's team begin in front.</summary>
    protected abstract int FrontNum { get; }

    public void CreateTeamInfoList(TeamManager teamManager) => CreateTeam(teamManager, teamInfo, TeamType.Player);

    protected void CreateTeam(TeamManager teamManager, Qov.TeamInfo? source, TeamType teamType)
    {
        var team = teamManager.GetTeamInfo(teamType);
        foreach (var role in GameConst.TeamMemberRoleList)
        {
            if (source?.GetStatueSetting(role) is not { IsExistsStatue: true } setting)
                continue;
            var member = TeamManager.CreateTeamCharacterInfo(role == TeamStatueRole.Leader ? InTeamAttribute.Leader : InTeamAttribute.None,
                setting.statueInfo!, setting, null);
            // TeamNum is read before the member is added. With FrontNum 2 and three members it is
            // 0, 1 and 2, so only the third begins at the back. A role without a statue was
            // skipped above and uses up no front place.
            member.TeamCharacterState.Init(isInitBack: team.TeamNum >= FrontNum);
            team.AddCharacter(member);
        }
        if (source?.GetStatueSetting(TeamStatueRole.Leader)?.GetLeaderAssistStatue() is { IsValid: true } assist)
        {
            // Set on the team directly, not through AddCharacter, and placed at the back whatever
            // FrontNum is.
            team.assistCharacter = TeamManager.CreateTeamCharacterInfo(InTeamAttribute.Assist, assist, null, null);
            team.assistCharacter.TeamCharacterState.Init(isInitBack: true);
        }
        team.vemoLinkList = source?.vemoLinkList ?? [];
    }

    public virtual void CreateEnemyTeamInfoList(int areaIdx, TeamManager teamManager)
    {
        var team = teamManager.GetTeamInfo(TeamType.Enemy);
        foreach (var enemy in GetAreaInfo(areaIdx).areaSettingList)
            if (enemy.enemyStatueInfo is { IsValid: true } statue)
                team.AddCharacter(TeamManager.CreateTeamCharacterInfo(enemy.bossFlag == BoolType.True
                    ? InTeamAttribute.Boss : InTeamAttribute.None, statue, null, enemy));
        team.RebuildPositionIdxInTeam();
    }

    /// <summary>The judges of the whole stage: endure so many turns, or win within so many.</summary>
    public void RegistStageJudges(BattleManager battle)
    {
        // Enduring is a success, a limit a failure: if both are 5, the fifth turn wins, since the
        // success list is asked first. Each judge logs its remaining turns as it is made, so
        // battleLogManager must exist by now.
        if (GetStageInfo() is { endureTurn: > 0 and var endure })
            battle.battleJudgeManager.RegistSuccessJudge(new BattleJudgeCheckTurn(battle, endure), AffectType.Stage);
        if (GetStageInfo() is { limitTurn: > 0 and var limit })
            battle.battleJudgeManager.RegistFailJudge(new BattleJudgeCheckTurn(battle, limit), AffectType.Stage);
    }

    public void RegistAreaJudges(BattleManager battle, int areaIdx)
    {
        var (area, judges) = (GetAreaInfo(areaIdx), battle.battleJudgeManager);
        // The judge copies the handles when it is made: enemies added to the team later are not
        // watched, and an empty list counts as all defeated. Other values of clearAreaType add no
        // success judge here.
        if (area.clearAreaType is DTBattleClearAreaType.KILL_ALL or DTBattleClearAreaType.KILL_BOSS)
            judges.RegistSuccessJudge(new BattleJudgeKillEnemy(battle, battle.teamManager.Members(TeamType.Enemy)
                .Where(enemy => area.clearAreaType == DTBattleClearAreaType.KILL_ALL || enemy.attribute == InTeamAttribute.Boss)
                    .Select(static enemy => enemy.handle)), AffectType.Area);
        if (area.limitTurn > 0)
            judges.RegistFailJudge(new BattleJudgeCheckTurn(battle, area.limitTurn), AffectType.Area);
        // Added whatever the area's rule is. AreaClear removes it with the other area judges, so
        // it has to be registered again for the next area.
        judges.RegistFailJudge(new BattleJudgeKillEnemy(battle, battle.teamManager.Members(TeamType.Player)
            .Select(static member => member.handle)), AffectType.Area);
    }

    public void SetCharacterBattleSettings(BattleManager battle)
    {
        // Members without a character are passed over, so this has an effect only after the
        // characters have been made.
        foreach (var member in battle.teamManager.Members())
        {
            if (battle.GetCharacter(member.handle) is not { } character)
                continue;
            if (isPlayerInvincible && member.teamType == TeamType.Player)
                character.Affects.AddSkillAffect("DTAF_HP1", new int[GameConst.AffectParamCount], -1, durationTurns: -1);
            if (isFinishLock && member.attribute == InTeamAttribute.Boss)
                character.Affects.SetBuff(GameConst.DTFinishLockBuffID.hash, new(default, 1, DTBuffSourceType.System));
        }
    }

    /// <summary>The label of what the player has to do; empty without a stage.</summary>
    public string GetGoalPurposeText(int areaIdx)
    {
        if (GetStageInfo() is not { } stage)
            return "";
        var area = GetAreaInfo(areaIdx);
        // A stage with either turn rule hides the area's limit. With endureTurn 5, no stage limit
        // and an area limit of 10, the text gets limit 0 and endure 5; without both stage rules it
        // gets 10.
        int limit = stage.limitTurn > 0 || stage.endureTurn > 0 ? stage.limitTurn : area.limitTurn;
        return VorlanAreaRule.TextOf(limit, stage.endureTurn, isBossRule: area.clearAreaType == DTBattleClearAreaType.KILL_BOSS);
    }
}

/// <summary>A stage of a quest. Two fight, the third waits behind them.</summary>
public partial class BattleSceneControllerData(int randomSeed, StageInfo? stageInfo) : BattleSceneBaseControllerData(randomSeed)
{
    public override BattleMode Mode => BattleMode.Vorlan;
    protected override int FrontNum => 2;
    public override StageInfo? GetStageInfo() => stageInfo;
}

/// <summary>A raid: a stage whose areas are won with their boss.</summary>
public sealed partial class BattleSceneRaidControllerData : BattleSceneControllerData
{
    public BattleSceneRaidControllerData(int randomSeed, RaidStageInfo? stageInfo, List<AreaInfo> areas,
        RaidBossInfo? boss) : base(randomSeed, stageInfo)
    {
        // Changes the caller's own area objects, and the list itself is kept, not copied.
        // RegistAreaJudges then watches only enemies with the Boss attribute.
        areas.ForEach(static area => area.clearAreaType = DTBattleClearAreaType.KILL_BOSS);
        areaInfoList = areas;
        raidBossInfo = boss;
    }

    /// <summary>
    /// Not being Vorlan makes IsStored false: a raid is neither saved nor deleted as a backup, and
    /// a lost one ends as Failed without the ContinueCheck.
    /// </summary>
    public override BattleMode Mode => BattleMode.Raid;
    public override RaidBossInfo? raidBossInfo { get; }
}

/// <summary>Against another player's team: all three fight on both sides.</summary>
public sealed partial class BattleScenePVPControllerData(int randomSeed,
    Qov.TeamInfo? enemyTeamInfo) : BattleSceneBaseControllerData(randomSeed)
{
    public override BattleMode Mode => BattleMode.PVP;
    protected override int FrontNum => 3;
    public Qov.TeamInfo? enemyTeamInfo { get; } = enemyTeamInfo;
    /// <summary>
    /// The area index plays no part: the enemies are built by role like the player's team, with the
    /// same FrontNum and an assist of their own.
    /// </summary>
    public override void CreateEnemyTeamInfoList(int areaIdx, TeamManager teamManager) =>
        CreateTeam(teamManager, enemyTeamInfo, TeamType.Enemy);
}
