namespace Qov.Server;

/// <summary>A player's way up a tower. It waits for him until he has come to its end, or gives it up.</summary>
public partial class ClimbRecord : Record
{
    public string dungeonId = "";

    /// <summary>Where he stands: above the top once he is through.</summary>
    public int floor = 1;

    /// <summary>So many battles he may still lose.</summary>
    public int souls = Climbs.Souls;

    /// <summary>The stage that cards lie on the table for, and the team that is to go in.</summary>
    public string stageId = "";

    public int teamNum;
    public List<DealtCard> dealt = [], used = [];

    /// <summary>He doesn't want to be led back to these cards.</summary>
    public bool isLeft;
}

public partial class DealtCard : Record
{
    public string tarotId = "";
    public TarotPosition position;
}
