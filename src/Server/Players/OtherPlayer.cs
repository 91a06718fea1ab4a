namespace Qov.Server;

public sealed class OtherPlayer
{
    public string id = "", username = "", comment = "";
    public int userRank;
    public string statueId = "";
    public int level, clanId;

    /// <summary>What his statue carries.</summary>
    public List<string> minds = [];

    /// <summary>Follows everybody who is new.</summary>
    public bool greets;
}
