namespace Qov;

/// <summary>A login bonus campaign.</summary>
public partial class LoginBonusInfo : Record
{
    [Names("bonus")] public int loginBonusId;
    [Names("text")] public string name = "", detail = "";
    public LoginBonusType type;
    public BoolType loopFlg;
    public LoginBonusResetType resetType;
    public List<LoginBonus> loginBonusList = [];

    /// <summary>What today's login brought; missing when it brought nothing.</summary>
    public GetLoginBonus? getLoginBonusInfo;
}

/// <summary>A day of a campaign. Without an icon of its own it shows its first reward.</summary>
public partial class LoginBonus : Record
{
    public int day;
    public string icon = "";
    public int num;
    public List<BonusInfo> dataList = [];
}

public partial class GetLoginBonus : Record
{
    /// <summary>The day reached, from 1.</summary>
    public int day;

    public string popUpMessage = "";
    public List<BonusInfo> dataList = [];
}

public partial class BonusInfo : Record
{
    public ServerDataType dataType;
    public string dataId = "", name = "";
    public int count;
}

public enum LoginBonusType { LoginBonus = 1, LoginBonusCalendar = 3, LoginTotalBonus }
public enum LoginBonusResetType { NoReset, ContinueBrokenReset, TableEndReset }
