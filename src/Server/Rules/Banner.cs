namespace Qov.Server;

/// <summary>It hangs on the board at home.</summary>
public sealed class Banner : BannerInfo
{
    /// <summary>For how many of a new player's evenings; 0 for all.</summary>
    public int evenings;

    /// <summary>Not before he has cleared this stage; empty for all.</summary>
    [Names("stage")] public string after = "";
}
