namespace Qov.Server;

/// <summary>How a player stands in the arena's season.</summary>
public partial class ArenaRecord : Record
{
    public string season = "";
    public int points, streak, wins, losses;

    /// <summary>What its place was worth has been given.</summary>
    public bool isAwarded;

    /// <summary>Both are full at 10000: the one doubles points for a while, the other wakes all teams.</summary>
    public int feverGauge, rallyGauge;

    public bool isRallyTold, isFeverExtended;
    public DateTime feverEnd;

    /// <summary>Those whose strength isn't as it was at first.</summary>
    public List<ArenaTeam> teams = [];

    /// <summary>When battle points were full, and teams had rested for it, the last time.</summary>
    public DateTime rested;

    public DateTime nextAttack;
    public List<ArenaAttack> attacks = [];

    /// <summary>The team that has gone out, and whom it may fight; 0 while all are in.</summary>
    public int outTeam;
    public List<ArenaOpponent> opponents = [];

    /// <summary>Those who wait in the open ring today; nobody has looked yet while there is no list.</summary>
    public List<ArenaOpponent>? ring;

    public ArenaMatch? match;

    /// <summary>Battles since all teams had rested.</summary>
    public int round;

    public int todaysPoints;
    public DateTime today;
}

/// <summary>A team's strength. It is out of breath at 0, until it has rested.</summary>
public partial class ArenaTeam : Record
{
    public const int Full = 10_000;

    public int teamNum, hp = Full, fatigue;
    public DateTime restsUntil;

    public void Hurt(int damage, DateTime now)
    {
        hp = Math.Max(0, hp - damage);
        if (hp == 0)
            restsUntil = now.AddMinutes(ArenaLife.RestMinutes);
    }
}

/// <summary>What the player hasn't been told yet: who came for one of his teams, or what his own battle has cost it.</summary>
public partial class ArenaAttack : Record
{
    public int teamNum, damage;
    public string name = "";
    public bool isOwnBattle;
}

public partial class ArenaOpponent : Record
{
    public string id = "";

    /// <summary>His statues' level, and their values in percent of it.</summary>
    public int level, strength;

    public int winPoints;
}

public partial class ArenaMatch : Record
{
    public int teamNum;
    public string opponent = "";
    public int winPoints;

    /// <summary>The other team's score, without what abilities add.</summary>
    public int power;

    /// <summary>In the open ring: the team that is out stays there.</summary>
    public bool isInRing;
}
