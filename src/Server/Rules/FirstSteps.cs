namespace Qov.Server;

public sealed class BonusDay
{
    [Names("bonus")] public int loginBonusId;
    public int day;
    public List<Reward> gives = [];
}

/// <summary>A tutorial that new players have before them.</summary>
public sealed class Tutorial { public int id; }

public sealed class Notice
{
    public ForceNotifyType page;
    public DateTime since;

    /// <summary>Home shows it by itself, once.</summary>
    public bool opensItself;
}
