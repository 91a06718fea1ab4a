namespace Qov.Server;

public sealed class Trophy : TrophyInfo
{
    /// <summary>The counter that it watches, or all whose names begin with this word.</summary>
    [Names("counter")] public string counts = "";

    /// <summary>When it begins anew.</summary>
    public TrophySpan span;

    public List<Reward> gives = [];
}

public enum TrophySpan { Ever, Day, Month }
