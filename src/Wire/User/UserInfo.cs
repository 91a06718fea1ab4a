namespace Qov;

/// <summary>The player's record, as the server last sent it.</summary>
public partial class UserInfo : Record
{
    /// <summary>Missing in an empty record.</summary>
    public string? username;

    public int userRank;
    public string birthday = "";
    public int exp, nextExp, clanId;
    public string clanName = "";

    /// <summary>The rank in the clan, and whether the player belongs to it: 1 has applied, 2 is a member.</summary>
    public int position, addStatus;

    /// <summary>Points at the time of the reply. They recover until the given moment on the server's clock.</summary>
    public int staminaPt, staminaMax;
    public string staminaUseTime = "", staminaMaxTime = "";
    public int battlePoint, battlePointMax;
    public string battlePointUseTime = "", battlePointMaxTime = "";
    public int raidPoint, raidPointMax;
    public string raidPointUseTime = "", raidPointMaxTime = "";

    public int statueNum, mindNum, mindMax, followNum, followMax, followerNum, followerMax, blockMax;
    public string comment = "";

    /// <summary>Premium stones, paid and free.</summary>
    public int stoneNum, stoneNumFree;

    /// <summary>The game's money.</summary>
    public long vm;

    public long mindGashaPoint;
    public string lastLoginAt = "";

    /// <summary>Lives and mental points in the dungeon.</summary>
    public int soul, mentality;
    public string mentalityUseTime = "";

    public BoolType apUnlimitedFlg;

    public LocalCalcTimeInfo staminaLocalInfo { get; } = new();
    public LocalCalcTimeInfo bpLocalInfo { get; } = new();
    public LocalCalcTimeInfo rpLocalInfo { get; } = new();

    public bool IsValid => username != null;
    public bool IsJoinClan => IsValid && clanId > 0 && addStatus == 2;
    public int GetStoneNum() => stoneNum + stoneNumFree;
}
