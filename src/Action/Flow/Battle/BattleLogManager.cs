namespace Qov;

/// <summary>What was done in a battle, one number for each kind: the missions of its stage ask for it.</summary>
public partial class BattleLogManager : Record
{
    public enum LogType
    {
        None, UseSupport, UseStep, UseAutoMode, UseKivakiMode, KillEnemy, EnemyNum, ClearMemberNum, ClearTime, Combo, AbnormalStatus,
        UseSkill, UseSpSkill, Damege,
        KillBossInKivaki, KillBossInSkill, KillBossInSpSkill, Team1MemberIdData, Team2MemberIdData, Team3MemberIdData,
    }

    public partial class LogData : Record { public LogType logType; public float value; }

    /// <summary>Made ahead, so that logging takes no memory.</summary>
    readonly LogData[] kinds = [.. Enum.GetValues<LogType>().Select(static type => new LogData { logType = type })];

    /// <summary>As they were first logged.</summary>
    public List<LogData> logDataList = new(Enum.GetValues<LogType>().Length);

    public void SendLog(LogType logType, float num, bool isAdd)
    {
        if (Find(logType) is not { } log)
        {
            log = kinds[(int)logType];
            log.value = 0;
            logDataList.Add(log);
        }
        log.value = isAdd ? log.value + num : num;
    }

    public float GetLogDataValue(LogType logType) => Find(logType)?.value ?? 0;

    LogData? Find(LogType logType)
    {
        foreach (var log in logDataList)
            if (log.logType == logType)
                return log;
        return null;
    }

    public void Clear() => logDataList.Clear();
}
