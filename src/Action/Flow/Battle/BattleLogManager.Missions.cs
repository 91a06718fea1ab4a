/*
 * Decides from the numbers in the battle log which missions were met. IsMet tries three ways in
 * turn: a table with a kind of log and the least value that is enough, a table of statues that
 * must be in the team, and a switch for conditions that fit neither. GetClearMissionListStr sends
 * the targets of a stage's stars through it and joins the numbers of those met with commas.
 */
using static Qov.BattleLogManager.LogType;
using static Qov.QuestMissionClearType;

namespace Qov;

// Which missions were met.
public partial class BattleLogManager
{
    /// <summary>The kind of log that a mission asks for, and the least that meets it.</summary>
    static readonly Dictionary<QuestMissionClearType, (LogType Log, int Least)> atLeast = new()
    {
        [QuestMissionClearType.UseSupport] = (LogType.UseSupport, 1),
        [QuestMissionClearType.UseStep] = (LogType.UseStep, 1),
        [QuestMissionClearType.UseAutoMode] = (LogType.UseAutoMode, 1),
        [QuestMissionClearType.UseKivakiMode] = (LogType.UseKivakiMode, 1),
        [Remain1Member] = (ClearMemberNum, 1), [Remain2Member] = (ClearMemberNum, 2),
        [Combo10] = (Combo, 10), [Combo20] = (Combo, 20), [Combo30] = (Combo, 30),
        [QuestMissionClearType.AbnormalStatus] = (LogType.AbnormalStatus, 1),
        [QuestMissionClearType.UseSkill] = (LogType.UseSkill, 1), [UseSkillOverTwice] = (LogType.UseSkill, 2),
        [QuestMissionClearType.UseSpSkill] = (LogType.UseSpSkill, 1), [UseSpSkillOverTwice] = (LogType.UseSpSkill, 2),
        [QuestMissionClearType.KillBossInKivaki] = (LogType.KillBossInKivaki, 1),
        [QuestMissionClearType.KillBossInSkill] = (LogType.KillBossInSkill, 1),
        [QuestMissionClearType.KillBossInSpSkill] = (LogType.KillBossInSpSkill, 1),
        [KillEnemy50Over] = (KillEnemy, 50), [KillEnemy60Over] = (KillEnemy, 60), [KillEnemy70Over] = (KillEnemy, 70),
        [KillEnemy80Over] = (KillEnemy, 80), [KillEnemy90Over] = (KillEnemy, 90), [KillEnemy100Over] = (KillEnemy, 100),
    };

    /// <summary>Who has to be there: a person and which of his statues.</summary>
    static readonly Dictionary<QuestMissionClearType, int> members = new()
    {
        [Tavrin2InTeam] = 200, [Tavrin3InTeam] = 301, [IlvaroInTeam] = 400, [BrenziInTeam] = 402, [MorpelInTeam] = 411,
        [Rumesk3InTeam] = 300, [Rumesk4InTeam] = 404, [GrisandelInTeam] = 304, [DafwinInTeam] = 401, [ZanmireInTeam] = 408,
        [UldwickInTeam] = 211, [HarvettiInTeam] = 102, [NobrezzoInTeam] = 201,
    };

    /// <summary>The log holds whole numbers of statues (4110), missions name them without their last digit (411).</summary>
    public bool CheckInTeam(int member) => member == (int)GetLogDataValue(Team1MemberIdData) / 10
        || member == (int)GetLogDataValue(Team2MemberIdData) / 10 || member == (int)GetLogDataValue(Team3MemberIdData) / 10;

    /// <summary>
    /// Reads the log as it stands, so the closing values must be in it first. What was never logged
    /// reads as 0, and a ClearTime of 0 would meet each of the time limits.
    /// </summary>
    public bool IsMet(QuestMissionClearType mission)
    {
        // The least value itself is enough: Combo20 is met by a logged 20, but not by 19.
        if (atLeast.TryGetValue(mission, out var asked))
            return GetLogDataValue(asked.Log) >= asked.Least;
        // MorpelInTeam asks for 411. A logged 4110 divided by 10 gives 411, and it doesn't matter
        // in which of the three places it stands.
        if (members.TryGetValue(mission, out int member))
            return CheckInTeam(member);
        // The time limits rest on the five values following one another in the enum: two places
        // after Within1Minutes gives 60 * 3, so 180 seconds are still in time and 181 are not. A
        // mission that nothing here knows is not met.
        return mission switch
        {
            >= Within1Minutes and <= Within5Minutes => GetLogDataValue(ClearTime) <= 60 * (mission - Within1Minutes + 1),
            NobodyDied => (int)GetLogDataValue(ClearMemberNum) == TeamManager.Instance.GetTeamMemberNum(),
            KillAllEnemy => (int)GetLogDataValue(KillEnemy) == (int)GetLogDataValue(EnemyNum),
            NotAbnormalStatus => GetLogDataValue(LogType.AbnormalStatus) <= 0,
            NoDamege => (int)GetLogDataValue(Damege) == 0,
            NoCondition => true,
            NoContinue => BattleManager.Instance.continueCount == 0,
            _ => false,
        };
    }

    /// <summary>The numbers of the stage's missions that were met, as the server reads them.</summary>
    public string GetClearMissionListStr(IEnumerable<StarInfo> checkStarList) =>
        string.Join(',', checkStarList.Select(static star => star.starTarget).Where(IsMet).Select(static mission => (int)mission));
}
