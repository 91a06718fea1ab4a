namespace Qov;

/// <summary>How the player stands in an event against players.</summary>
public partial class PvpUserInfo : Record
{
    /// <summary>Negative when there are none.</summary>
    public int rankingPoint;

    public string feverEndDate = "";
    public int feverGauge, feverAddTime, feverAddFlag, feverRate;

    /// <summary>Below 1 without a place.</summary>
    public int rank;

    public int winningStreak, nextEventPoint;
    public ItemSetInfo? nextEventItem;
    public int tormalidPoint;
    public bool tormalidNotifyFlg;

    public bool IsValid => !string.IsNullOrEmpty(feverEndDate);
}

/// <summary>An opponent to choose.</summary>
public partial class PvpOpponentTeamInfo : Record
{
    public PvpTeamInfo? pvpTeamInfo;
    public string enemyName = "";
    public int enemyRank, enemyEventPoint, winPoints, enemyuId;
}

/// <summary>The opponent in a battle.</summary>
public partial class PvpEnemyInfo : Record
{
    public string enemyName = "";
    public int enemyRank, rank, enemyEventPoint;
    public string enemyComment = "";
}

public partial class BattleModeInfo : Record
{
    public PvpBattleType battleType;
    public int battleTimelimit, battleTurnlimit;
}

public partial class TeamPowerBasePoint : Record
{
    public string Rank = "";
    public int addPoint;
}

public partial class winningStreakPointRate : Record { public int winningStreakNum, pointRate; }

public enum PvpBattleType { Normal, Pvp, PvpAuto }
