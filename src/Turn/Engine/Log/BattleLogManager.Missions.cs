/*
 * Judges a quest's missions by what the battle has left behind and turns the fulfilled ones into a
 * list or a string of numbers. Each mission goes through IsCleared, which compares its value with
 * the event counters, the Blackboard's totals or the present state of the player's team. Nothing
 * is written to the log here, so an answer holds for the moment of the call.
 */
using System.Globalization;
using static Qov.DTBattleQuestMissionClearType;

namespace Qov.dtbattle;

public sealed partial class BattleLogManager
{
    /// <summary>All damage that the player's team has dealt.</summary>
    public long AttackTotalDamage() => Total(TeamType.Player, static (_, info) => info.attackTotalDamage);

    /// <summary>
    /// Adds up what bosses have received, not what players have dealt, so hits on other enemies
    /// stay out.
    /// </summary>
    public long AttackTotalDamageToBoss() =>
        Total(TeamType.Enemy, static (member, info) => member.attribute == InTeamAttribute.Boss ? info.receiveTotalDamage : 0);
    public long MaxDamageToBoss() => Blackboard.MaxDamageToBoss;

    /// <summary>
    /// Asks only the team's present members; one without a record yet counts as 0.
    /// </summary>
    long Total(TeamType team, Func<TeamCharacterInfo, Blackboard.PrivateCharaInfo, long> of) =>
        battle.teamManager.Members(team, includeAssist: true)
            .Sum(member => Blackboard.GetPrivateCharaInfo(member.handle) is { } info ? of(member, info) : 0);

    bool IsCleared(DTBattleMissionClearData mission)
    {
        // Text that is not a whole number leaves 0 here. Kinds that don't compare with number need
        // no value.
        _ = int.TryParse(mission.value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number);
        var team = battle.teamManager.GetTeamInfo(TeamType.Player);
        // The limits include the value itself: with 10, DT_QM_010 accepts 10 turns and refuses 11.
        // DT_QM_003 subtracts revivals from deaths: areas of 3, 3 and 1 enemies need 7, which 8
        // deaths and 1 revival give.
        return mission.clearType switch
        {
            DT_QM_001 => battle.nextSceneControllType == NextSceneControllType.Result, // each area is a success of its own
            DT_QM_002 => team.characterList.TrueForAll(member => battle.GetCharacter(member.handle) is { IsDead: false }),
            DT_QM_003 =>
                (GetBattleLogEventInfo(BattleLogType.Dead)?.enemyTeamCount
                ?? 0) - (GetBattleLogEventInfo(BattleLogType.Resurrection)?.enemyTeamCount ?? 0)
                == battle.sceneControllData.areaInfoList.Sum(static area => area.areaSettingList.Count),
            DT_QM_004 => GetBattleLogEventInfo(BattleLogType.UseSkill) is { playerTeamCount: > 0 },
            DT_QM_005 => GetBattleLogEventInfo(BattleLogType.UseSPSkill) is { playerTeamCount: > 0 },
            DT_QM_006 => !CheckLog(BattleLogType.BattleContinue),
            DT_QM_007 => CheckLog(BattleLogType.KillBossWithReversal),
            DT_QM_008 => CheckLog(BattleLogType.KillBossWithSkill),
            DT_QM_009 => CheckLog(BattleLogType.KillBossWithSPSkill),
            DT_QM_010 => number >= Blackboard.ClearTurnNum,
            DT_QM_011 => Blackboard.MaxChainNum >= number,
            DT_QM_012 => AttackTotalDamage() >= number,
            DT_QM_013 => MaxDamageToBoss() >= number,
            DT_QM_014 => CheckLog(BattleLogType.UseReversal),
            DT_QM_015 => CheckLog(BattleLogType.ReversalOverKill),
            DT_QM_016 => number >= team.characterList.Sum(static member => member.statueInfo.rare),
            _ => false,
        };
    }

    /// <summary>
    /// Keeps the order of checkList, and a mission listed twice appears twice.
    /// </summary>
    public List<DTBattleQuestMissionClearType> GetClearMissionList(IEnumerable<DTBattleMissionClearData> checkList) =>
        [.. checkList.Where(IsCleared).Select(static mission => mission.clearType)];

    /// <summary>Their numbers as the server wants them: 1,3,10.</summary>
    public string GetClearMissionStr(IEnumerable<DTBattleMissionClearData> checkList) =>
        string.Join(',', GetClearMissionList(checkList).Select(static type => (int)type));

    /// <summary>
    /// A starTarget that matches no case in IsCleared is simply not cleared.
    /// </summary>
    public string GetClearMissionStr(IEnumerable<StarInfo> checkStarList) =>
        GetClearMissionStr(checkStarList.Select(static star =>
            new DTBattleMissionClearData { clearType = (DTBattleQuestMissionClearType)star.starTarget, value = star.param }));
}
