namespace Qov;

/// <summary>Support candidates for the next stage.</summary>
public partial class SupportUserRequest() : RequestParam<SupportUserResponse>("/support/support_user_s")
{
    public BoolType dummyFlg;
    public BattleType stageType;
}

public partial class SupportUserResponse : ResponseParamBase
{
    /// <summary>Missing: the list stays as it was.</summary>
    public List<SupportUserInfoFrame>? supportUserList;

    public partial class SupportUserInfoFrame : Record { public SupportUserInfo? supportUserInfo; }
}
