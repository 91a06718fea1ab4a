namespace Qov;

/// <summary>Carries the player whom the profile screen shows.</summary>
public class UserDataManager : BaseSingleton<UserDataManager>
{
    public UserInfoMini? userInfoMini { get; set; }

    /// <summary>Hears, when the profile closes, whether the player followed, blocked, or took that back.</summary>
    public Action<bool>? closeDetailEvent { get; set; }
}
