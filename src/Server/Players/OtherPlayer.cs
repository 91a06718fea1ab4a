namespace Qov.Server;

public sealed class OtherPlayer
{
    [Plain] public string id = "", username = "", comment = "";
    public int userRank;
    [Names("statue")] public string statueId = "";
    public int level;
    [Names("clan")] public int clanId;

    /// <summary>What his statue carries.</summary>
    [Names("mind")] public List<string> minds = [];

    /// <summary>Follows everybody who is new.</summary>
    public bool greets;
}
