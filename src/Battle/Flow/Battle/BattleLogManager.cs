/*
 * Keeps one running number per kind of log entry until Clear empties them all.
 */
namespace Qov;

/// <summary>What was done in a battle, for the missions of its stage.</summary>
public class BattleLogManager
{
    public enum LogType
    {
        None, UseSupport, UseStep, UseAutoMode, UseKivakiMode, KillEnemy, EnemyNum, ClearMemberNum, ClearTime, Combo, AbnormalStatus,
        UseSkill, UseSpSkill, Damege,
        KillBossInKivaki, KillBossInSkill, KillBossInSpSkill, Team1MemberIdData, Team2MemberIdData, Team3MemberIdData,
    }

    readonly Dictionary<LogType, float> logDataList = [];

    /// <summary>
    /// Adds to the stored number or replaces it: after 1 and 1 with isAdd the value is 2, and a 5
    /// without isAdd then makes it 5. A kind not yet logged reads as 0.
    /// </summary>
    public void SendLog(LogType logType, float num, bool isAdd) => logDataList[logType] = isAdd ? GetLogDataValue(logType) + num : num;
    public float GetLogDataValue(LogType logType) => logDataList.GetValueOrDefault(logType);
    public void Clear() => logDataList.Clear();
}
