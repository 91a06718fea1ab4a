namespace Qov;

/// <summary>Log in with the device's identity.</summary>
public partial class LoginRequest() : RequestParam<LoginResponse>("/user/login")
{
    public string model = "", os = "", osVersion = "", backupId = "", ad_id = "";
}

public partial class LoginResponse : ResponseParamBase
{
    public TeamInfo? teamInfo;
    public int buyUncompleteFlg;
    public UserInfoMini? userInfoMini;
    public LoginResponeStatusPattern existStatus;
    public List<UserInfoMini> existUser = [];
    public int is_ca;
    public string ca_html = "";
}

/// <summary>One-time value for account creation.</summary>
public partial class GetNonceRequest() : RequestParam<GetNonceResponse>("/user/get_nonce");

public partial class GetNonceResponse : ResponseParamBase { public string nonce = ""; }

/// <summary>Create an account.</summary>
public partial class CreateUserRequest() : RequestParam<CreateUserResponse>("/user/create_user")
{
    public string nonce = "", signature = "", backupId = "", platform_user_id = "", ad_id = "";
}

public partial class CreateUserResponse : ResponseParamBase { public string user_id = "", uuId = ""; }

/// <summary>Choose one of several accounts found for the device; data_num is its index in the login reply's existUser.</summary>
public partial class UserSelectRequest() : RequestParam<UserSelectResponse>("/user/select") { public int data_num; }

public partial class UserSelectResponse : ResponseParamBase { public string user_id = "", uuid = ""; }

/// <summary>Confirm that the account moves to this device.</summary>
public partial class ChangeBackupIdRequest() : RequestParam<ChangeBackupIdResponse>("/user/change_backup_id");

public partial class ChangeBackupIdResponse : ResponseParamBase { public string user_id = "", uuid = ""; }

/// <summary>Issue an account-transfer password.</summary>
public partial class CreateDataMovePasswordRequest() : RequestParam<CreateDataMovePasswordResponse>("/user/create_data_move_password");

public partial class CreateDataMovePasswordResponse : ResponseParamBase { public string password = ""; }

/// <summary>Take an account over with its id and transfer password.</summary>
public partial class DataMoveRequest() : RequestParam<DataMoveResponse>("/user/data_move")
{
    public string user_id = "", password = "", backupId = "";
}

public partial class DataMoveResponse : ResponseParamBase { public string user_id = "", uuid = ""; }

/// <summary>Read the tutorial flags.</summary>
public partial class TutorialStepRequest() : RequestParam<TutorialStepResponse>("/user/get_tutorial_step");

public partial class TutorialStepResponse : ResponseParamBase { public List<BoolType> tutorialStep = []; }

/// <summary>Store the tutorial flags.</summary>
public partial class UpdateTutorialStepRequest() : RequestParam<UpdateTutorialStepResponse>("/user/tutorial")
{
    public List<BoolType> tutorialStep = [];
}

public partial class UpdateTutorialStepResponse : ResponseParamBase;

/// <summary>The player's record; the client sends id empty.</summary>
public partial class UserInfoRequest() : RequestParam<UserInfoResponse>("/user/user_info") { public string id = ""; }

public partial class UserInfoResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public int halt, backgroundId;
}

/// <summary>Another player's profile by user id.</summary>
public partial class UserInfoMiniRequest() : RequestParam<UserInfoMiniResponse>("/user/user_info_mini") { public string id = ""; }

public partial class UserInfoMiniResponse : ResponseParamBase { public UserInfoMini? userInfoMini; }

/// <summary>Rename the player (also from the name entry of the tutorial).</summary>
public partial class UpdateUserNameRequest() : RequestParam<UpdateUserNameResponse>("/user/update_username")
{
    public string username = "";
    public int tutorial;
}

public partial class UpdateUserNameResponse : ResponseParamBase { public UserInfo? userInfo; }

/// <summary>Change the profile comment.</summary>
public partial class UpdateCommentRequest() : RequestParam<UpdateCommentResponse>("/user/update_comment") { public string comment = ""; }

public partial class UpdateCommentResponse : ResponseParamBase { public UserInfo? userInfo; }

/// <summary>Refill stamina with stones or an item.</summary>
public partial class RecoverStaminaRequest() : RequestParam<RecoverStaminaResponse>("/user/recover_stamina") { public PayType payType; }

public partial class RecoverStaminaResponse : ResponseParamBase { public UserInfo? userInfo; }

/// <summary>Refill battle points (PvP).</summary>
public partial class RecoveryBattlePointRequest() : RequestParam<RecoveryBattlePointResponse>("/user/recover_battle_point")
{
    public int payType, itemId;
}

public partial class RecoveryBattlePointResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public List<ItemInfo> itemList = [];
}

/// <summary>The login bonuses of the day (home screen).</summary>
public partial class GetLoginBonusRequest() : RequestParam<GetLoginBonusResponse>("/user/get_loginbonus");

public partial class GetLoginBonusResponse : ResponseParamBase
{
    public List<LoginBonusInfo> loginBonusInfo = [];

    /// <summary>Today's login brought something that is still to be shown.</summary>
    public bool HasShowLoginBonusInfo => loginBonusInfo.Exists(bonus => bonus.getLoginBonusInfo != null);
}

/// <summary>What the server knows about the device and the account that logs in.</summary>
public enum LoginResponeStatusPattern
{
    /// <summary>Known.</summary>
    Patter1,

    /// <summary>One or two accounts belong to the device: the player chooses.</summary>
    Patter2,

    /// <summary>The account comes from another device.</summary>
    Patter3,

    /// <summary>As Patter2.</summary>
    Patter4,

    /// <summary>New.</summary>
    Patter5,

    Error1, Error2, Error3,
}
